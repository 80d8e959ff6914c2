// The guild. Answers are copied into the player's own guild, which also takes its members' changes.
#include "core/ServerTimeUtil.h"
#include "core/SupportTool.h"
#include "core/tables/DbCircleShop.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/Text.h"
#include "net/DataMngr.h"
#include "net/Packets.h"

namespace Veltharn {

namespace {

// Both bounds are allowed. Length counts UTF-16 units, not bytes or visible characters: a
// character outside the basic plane, as many emoji are, counts as two.
bool HasLength(std::string_view text, int min, int max) {
  const int length = engine::Utf16Length(text);
  return length >= min && length <= max;
}

}  // namespace

// Fails when the player is no member.
bool DataMngr::CopyCircle(const Answer& answer) {
  if (!answer.user->circle.user()) return false;
  answer.user->circle.CopyTo(_user->circle, false);
  return true;
}

// The common way for requests about the player's guild. Without a merge of its own, a request uses
// CopyCircle and so fails when the answer does not show the player in the guild.
void DataMngr::PostCircle(const char* path, std::initializer_list<SimpleJsonPair> pairs, Callback callback,
                          std::function<bool(Answer&)> merge) {
  if (!merge) merge = [this](Answer& a) { return CopyCircle(a); };
  Post({.path = path,
        .body = Body(pairs),
        .needs = "circle",
        .merge = std::move(merge),
        .clearRewards = false},
       std::move(callback));
}

// Also tells one who has asked to join whether he may.
void DataMngr::GetCircle(Callback callback) {
  const Circle& circle = _user->circle;
  const auto own = circle.user();
  if (!own) return Tell(callback, false);
  PostCircle("/circle/get/", {{"circle_tag", circle.tag}}, std::move(callback), [this, own](Answer& a) {
    // Compares the membership object of now with the one from when the request was sent. If the
    // two differ, this answer is out of date and is not copied; the result then just tells whether
    // the player is in a guild now.
    if (const auto now = _user->circle.user(); now != own)
      return now != nullptr;  // a newer answer overtook it
    if (CopyCircle(a)) return true;
    // CopyCircle has refused the answer because the player is not in it. His old guild must still
    // go, so the answer is copied another way, and the call reports false.
    LoseCircle(a);  // sent away
    return false;
  });
}

// The counterpart of CopyCircle for a player who is out: it copies the answer's guild without
// asking for membership, and clears the room items cached for the old one.
void DataMngr::LoseCircle(const Answer& answer) {
  Circle::ClearCircleRoomItemCache();
  answer.user->circle.CopyTo(_user->circle, true);
}

void DataMngr::CreateCircle(int badge, const std::string& name, const std::string& description, int join_type,
                            int point_limit, std::function<void(bool success, bool isExist)> callback) {
  // Set by merge and read by `done`. It separates a refusal by the server from a request that got
  // no usable answer.
  const auto wasRead = std::make_shared<bool>(false);
  const Callback done = [callback = std::move(callback), wasRead](bool success) {
    // isExist is true when an answer was read but gave no guild. A failed check below, or no
    // answer at all, gives false for both values.
    if (callback) callback(success, *wasRead && !success);
  };
  // Level and gems equal to the limits are enough; the name is measured by HasLength.
  if (_user->circle.HasCircleInfo() || _user->level() < Enviroment_Variable::CIRCLE_LEADER_LV ||
      _user->gem < Enviroment_Variable::CIRCLE_MAKE_COST ||
      !HasLength(name, Circle::NAME_MIN_LENGTH, Circle::NAME_MAX_LENGTH))
    return done(false);
  Post({.path = "/circle/create/",
        .body = Body({{"badge", badge},
                      {"name", name},
                      {"description", description},
                      {"join_type", join_type},
                      {"point_limit", point_limit}}),
        .merge =
            [this, wasRead](Answer& a) {
              *wasRead = true;
              const Circle& circle = a.user->circle;
              const auto leader = circle.leader();
              // The new guild must have this player as its leader. Otherwise neither the guild nor
              // the gem count is taken.
              if (circle.tag.empty() || !leader || !engine::EqualsIgnoreCase(leader->tag, _user->tag))
                return false;
              _user->gem = a.user->gem;
              return CopyCircle(a);
            },
        .clearRewards = false},
       done);
}

void DataMngr::UpdateCircle(int badge, const std::string& description, int join_type, int point_limit,
                            Callback callback) {
  const Circle& circle = _user->circle;
  // Relies on the order of CircleMembership: ranks below Officer may not change the guild.
  if (!circle.HasCircleInfo() || circle.rank() < CircleMembership::Officer) return Tell(callback, false);
  PostCircle("/circle/update/",
             {{"circle_tag", circle.tag},
              {"badge", badge},
              {"description", description},
              {"join_type", join_type},
              {"point_limit", point_limit}},
             std::move(callback));
}

void DataMngr::JoinCircle(const std::string& circle_tag, Callback callback) {
  if (_user->circle.HasCircleInfo()) return Tell(callback, false);
  PostCircle("/circle/join/", {{"circle_tag", circle_tag}}, std::move(callback), [this](Answer& a) {
    if (!CopyCircle(a)) return false;
    // Cleared after the copy has succeeded, so a failed attempt to join leaves the cache alone.
    Circle::ClearCircleRoomItemCache();
    return true;
  });
}

void DataMngr::LeaveCircle(Callback callback) {
  const Circle& circle = _user->circle;
  if (!circle.HasCircleInfo() || !circle.CanLeave()) return Tell(callback, false);
  PostCircle("/circle/leave/", {{"circle_tag", circle.tag}}, std::move(callback), [this](Answer& a) {
    // Success is turned round here: finding the player in the answer means he has not left. The
    // copy still brings his guild up to date.
    if (CopyCircle(a)) return false;  // still a member
    LoseCircle(a);
    return true;
  });
}

// For managers of the guild.
bool DataMngr::CanSetRank(const Circle_Member& target, CircleMembership rank) const {
  using enum CircleMembership;
  // `own` is the rank of the player who acts. lowerMember holds for a full member ranked below
  // him: an Officer acting on another Officer gets false, since their ranks are equal.
  const CircleMembership own = _user->circle.rank();
  const bool lowerMember = target.rank >= General && target.rank < own;
  switch (rank) {
    case General:
      // Two cases share this rank. Admitting an applicant (Reserved) needs a free place; for
      // someone already in the guild it needs lowerMember.
      return target.rank == Reserved ? _user->circle.rest_member_count() > 0 : lowerMember;
    case Officer:
    case Leader:
      // A Leader alone gives these ranks, and to full members, not to applicants.
      return own == Leader && target.rank >= General;
    case Rejected:
      // Applicants are rejected, members are removed; neither rank can stand in for the other.
      return target.rank == Reserved;
    case Removed:
      return lowerMember;
    default:
      return false;
  }
}

void DataMngr::SetCircleMemberRank(const std::string& user_tag, CircleMembership rank, Callback callback) {
  const Circle& circle = _user->circle;
  const auto target = circle.GetCircleMember(user_tag);
  // `target` is tested for null before CanSetRank takes it by reference, so the order of these
  // conditions matters.
  if (!circle.HasCircleInfo() || circle.rank() < CircleMembership::Officer || !target ||
      !CanSetRank(*target, rank))
    return Tell(callback, false);
  PostCircle("/circle/set_rank/", {{"circle_tag", circle.tag}, {"user_tag", user_tag}, {"rank", rank}},
             std::move(callback), [this, user_tag, rank](Answer& a) {
               // The answer must list the member with the rank asked for. This goes for Rejected
               // and Removed too: such a member is expected in the list with that rank, not
               // missing from it.
               const auto changed = a.user->circle.GetCircleMember(user_tag);
               const bool done = a.overtaken || (changed && changed->rank == rank);  // or he has gone since
               return done && CopyCircle(a);
             });
}

// For actions that change the guild's points. The callback gets the change, or 0 on failure.
// `paid` tells whether the player's gold and dust changed as well.
void DataMngr::PostForPoints(const char* path, std::initializer_list<SimpleJsonPair> pairs, bool paid,
                             PointCallback callback) {
  const auto points = std::make_shared<int>(0);
  const auto done = [callback = std::move(callback), points](bool success) {
    if (callback) callback(success, *points);
  };
  PostCircle(path, pairs, done, [this, paid, points](Answer& a) {
    // Read before CopyCircle overwrites it. With 120 points before and 150 in the answer, the
    // callback gets 30.
    const int before = _user->circle.circle_point;
    if (!CopyCircle(a)) return false;
    if (paid) {
      // A donation is paid in one of the two, but both are taken, so the kind need not be known
      // here.
      _user->gold = a.user->gold;
      _user->dust = a.user->dust;
    }
    *points = _user->circle.circle_point - before;
    return true;
  });
}

// Attending costs nothing, so `paid` is false. A player without a guild, or who has attended
// already, gets false and 0 points without a request.
void DataMngr::AttendCircle(PointCallback callback) {
  const Circle& circle = _user->circle;
  if (circle.HasCircleInfo() && !circle.IsAreadyAttend())
    PostForPoints("/circle/attend/", {{"circle_tag", circle.tag}}, false, std::move(callback));
  else if (callback)
    callback(false, 0);
}

// Needs a donation left to the player and an open request of the target. The cost is one share of
// that request: for a share of 50 dust, 50 is enough and 49 is not.
bool DataMngr::CanDonate(const Circle_Member& target) const {
  const auto own = _user->circle.user();
  if (!own || own->rest_donate_count() < 1 || !target.HasRequest()) return false;
  const int cost = target.donation_share();
  switch (target.request_type) {
    case CircleRequestType::Gold:
      return _user->gold >= cost;
    case CircleRequestType::Dust:
      return _user->dust >= cost;
  }
  // Reached for a request type other than the two above.
  return false;
}

void DataMngr::DonateCircle(const std::string& member_tag, PointCallback callback) {
  const Circle& circle = _user->circle;
  const auto target = circle.GetCircleMember(member_tag);
  // The currency sent is the one the target asked for, the same that CanDonate has just checked.
  if (target && CanDonate(*target))
    PostForPoints(
        "/circle/donate/",
        {{"circle_tag", circle.tag}, {"member_tag", member_tag}, {"donate_type", target->request_type}}, true,
        std::move(callback));
  else if (callback)
    callback(false, 0);
}

void DataMngr::RequestCircle(CircleRequestType type, Callback callback) {
  const Circle& circle = _user->circle;
  const auto own = circle.user();
  // `own` is null for a player who is no member, so it is tested first.
  if (!own || !own->canRequest()) return Tell(callback, false);
  PostCircle("/circle/request/", {{"circle_tag", circle.tag}, {"request_type", type}}, std::move(callback));
}

void DataMngr::ChatCircle(const std::string& text, Callback callback) {
  // An empty text is no message but a way to refresh the guild. It skips the check below, as
  // GetCircle has its own.
  if (text.empty()) return GetCircle(std::move(callback));
  const Circle& circle = _user->circle;
  if (!circle.HasCircleInfo()) return Tell(callback, false);
  PostCircle("/circle/chat/", {{"circle_tag", circle.tag}, {"text", text}}, std::move(callback));
}

void DataMngr::BuyAtCircle(int shop_id, Callback callback) {
  const DbCircleShop& shop = DbCircleShop::instance();
  // The shop entry must exist before its price is read. Points equal to the price are enough.
  if (!shop.HasData(shop_id) ||
      _user->circle.circle_point < shop.GetInt(shop_id, DbCircleShop_Int::cost_point))
    return Tell(callback, false);
  Post({.path = "/circle/shop/", .body = Body({{"shop_id", shop_id}}), .needs = "circle"},
       std::move(callback));
}

// --- search

void DataMngr::FindCircleWithTag(const std::string& circle_tag, FindCallback callback) {
  const std::string tag = SupportTool::ValidateTag(circle_tag);
  // The length is tested after ValidateTag, since what is sent is its result and not the raw
  // input.
  if (tag.size() < Circle::TAG_MIN_LENTH) {
    if (callback) callback(false, {});
    return;
  }
  SearchCircle({"circle_tag", tag}, std::move(callback));
}

void DataMngr::FindCircleWithName(const std::string& circle_name, FindCallback callback) {
  // Searching has its own lower limit, apart from the one for naming a guild in CreateCircle; the
  // upper limit is the same.
  if (!HasLength(circle_name, Circle::NAME_FIND_MIN_LENGTH, Circle::NAME_MAX_LENGTH)) {
    if (callback) callback(false, {});
    return;
  }
  SearchCircle({"circle_name", circle_name}, std::move(callback));
}

void DataMngr::FindCircle(bool joinable, FindCallback callback) {
  // Both values are sent, so false goes out as "0" and is not left away.
  SearchCircle({"joinable", joinable ? "1" : "0"}, std::move(callback));
}

// The common end of the three searches. The result goes to the callback and nothing in _user is
// changed, as the guilds found are not the player's own.
void DataMngr::SearchCircle(const SimpleJsonPair& wanted, FindCallback callback) {
  const auto found = std::make_shared<Circle_List>();
  Post({.path = "/circle/find/",
        .body = Body({wanted}),
        .merge =
            [found](Answer& a) {
              // An answer without the list counts as a failure, not as a search that found
              // nothing.
              if (!a.json.Has("circles") || !a.json.Read(*found)) return false;
              for (Circle_Base& circle : found->circles) circle.SortMembers();
              return true;
            },
        .clearRewards = false,
        .about = About::Other},
       [callback = std::move(callback), found](bool success) {
         // On failure the callback gets an empty list, even if part of an answer had been read
         // into `found`.
         if (callback) callback(success, success ? found->circles : std::vector<Circle_Base>());
       });
}

}  // namespace Veltharn
