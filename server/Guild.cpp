// Guilds. The player's own one is `user_.circle`; its changes are kept with SaveCircle.
#include "GameServer.h"
#include "core/SupportTool.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbCircleShop.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/Text.h"

namespace Veltharn::server {

namespace {

using enum CircleMembership;

template <class T>
void KeepLast(std::vector<T>& lines, size_t count) {
  // New lines come in at the back, so the oldest go: of 51 lines with a count of 50, the first
  // one.
  if (lines.size() > count) lines.erase(lines.begin(), lines.end() - static_cast<ptrdiff_t>(count));
}

// Changes the copy in memory, so the caller has to save it. A tag that nobody has leaves the list
// as it is.
void Remove(Circle_Base& circle, const std::string& tag) {
  std::erase_if(circle.members, [&](const auto& member) { return member->tag == tag; });
}

// What a member may do to another one.
bool CanSetRank(const Circle& circle, CircleMembership own, CircleMembership present,
                CircleMembership wanted) {
  constexpr int MaxOfficers = 3;
  // Counted before the change: with two officers a third may be named, with three no fourth.
  const auto officers = std::count_if(circle.members.begin(), circle.members.end(),
                                      [](const auto& member) { return member->rank == Officer; });
  // True for a full member below the one who acts. Equals have no power over each other, and one
  // who merely waits is not lower but a case of his own.
  const bool lower = present >= General && present < own;
  if (own < Officer) return false;
  switch (wanted) {
    case General:
      // Two ways lead here: one who waits is let in, for which a place must be free, or a member
      // of lower rank is set to General.
      return present == Reserved ? circle.rest_member_count() > 0 : lower;
    case Officer:
      return own == Leader && present == General && officers < MaxOfficers;
    case Leader:
      // The leader hands over his own rank; SetCircleRank then makes him a General.
      return own == Leader && lower;
    case Rejected:
      return present == Reserved;
    case Removed:
      return lower;
    default:
      return false;
  }
}

}  // namespace

// --- the guild and its members

void GameServer::LoadCircle() {
  // Put aside because the guild read from the table replaces user_.circle, and these points belong
  // to the player, with or without a guild.
  const int point = user_.circle.circle_point;
  Query row(db_, "SELECT circle FROM circle WHERE tag = ?", user_.circle.tag);
  Circle circle;
  // The guild may be gone, or have sent the player away.
  if (!row.Next() || !engine::FromJson(row.Text(0), circle) || !circle.GetCircleMember(user_.tag))
    circle = {};
  circle.circle_point = point;
  user_.circle = std::move(circle);
  // Neighbours act first, on the guild just read, and save it. What ShowToCircle changes
  // afterwards stays in memory until somebody calls SaveCircle.
  LiveOn();
  ShowToCircle();
}

// What the others see of the player.
void GameServer::ShowToCircle() {
  const auto own = user_.circle.user();
  if (!own) return;
  user_.GetCountry();  // filled in when it was empty
  // Overwrites the Player part alone; what Circle_Member adds to it is left as it was.
  static_cast<Player&>(*own) = user_;
  own->last_active_time = Now();
  own->rizude_past_ranking = user_.rizude.past_ranking;
  own->rizude_past_percent = user_.rizude.past_percent;
}

void GameServer::SaveCircle() {
  const Circle& circle = user_.circle;
  // The name column is not written, so it stays as it was when the row was inserted.
  db_.Run("UPDATE circle SET circle = ? WHERE tag = ?", engine::ToJson(circle), circle.tag);
}

std::shared_ptr<Circle_Member> GameServer::OwnMember() {
  return user_.circle.HasCircleInfo() ? user_.circle.user() : nullptr;
}

void GameServer::LogCircle(CircleLogAction action, const Circle_Member* target) {
  Circle_Log line{action, Now(), user_.tag, user_.name};
  if (target) {
    line.to_tag = target->tag;
    line.to_name = target->name;
    // The rank as it is at this moment, which is why SetCircleRank changes it before it writes the
    // line.
    line.rank = target->rank;
  }
  user_.circle.logs.push_back(std::move(line));
  KeepLast(user_.circle.logs, 50);
}

// The member's points, which the guild's shop takes, and the guild's growth.
void GameServer::Contribute(Circle_Member& member, int points) {
  // BuyAtCircle lowers the player's points but not those in his member entry. With 100 in the
  // entry and 30 spent, a contribution of 10 must give 80; without this line it would give 110.
  if (member.tag == user_.tag) member.circle_point = user_.circle.circle_point;  // less what he spent
  Add(member.circle_point, points);
  if (member.tag == user_.tag) user_.circle.circle_point = member.circle_point;
  Add(user_.circle.exp, points);
  Field(member, "contribution") = member.GetContribution() + points;
  member.contribution_timer = Now();
}

void GameServer::Ask(Circle_Member& member, CircleRequestType type) {
  const auto amount =
      type == CircleRequestType::Gold ? DbCircleLv_Int::donate_gold : DbCircleLv_Int::donate_dust;
  // Replaces an earlier request and starts it from nothing. The amount follows the guild's level
  // at this time and does not change when the guild grows later.
  member.request_type = type;
  member.request = DbCircleLv::instance().GetInt(user_.circle.level(), amount);
  member.donation = 0;
  member.request_timer = Now();
}

// One share of what was asked for.
void GameServer::Give(Circle_Member& donor, Circle_Member& target) {
  // Read before donation is raised below, so that what is handed over and what is counted are the
  // same amount. The donor's payment is not taken here: DonateCircle does it first, and neighbours
  // give without paying.
  const int amount = target.donation_share();
  const auto money = target.request_type == CircleRequestType::Gold ? &User::gold : &User::dust;
  // The player's own money lies in user_, that of another account has to be found and saved. When
  // Find has nobody, as for a neighbour, no money moves, but the donation still counts.
  if (target.tag == user_.tag) {
    Add(user_.*money, amount);
  } else if (auto receiver = Find(target.tag)) {
    Add((*receiver).*money, amount);
    Save(std::move(*receiver));
  }
  target.donation += amount;
  donor.donate_count = Circle_Member::MAX_DONATE_COUNT - donor.rest_donate_count() + 1;
  donor.donate_timer = Now();
  Contribute(donor, DbCircleLv::instance().GetInt(user_.circle.level(), DbCircleLv_Int::donate_point));
}

// Writes the log line itself, because LogCircle would name the player as the one who joined. The
// caller has made sure of a free place and saves the guild afterwards.
void GameServer::Admit(Circle_Member& member) {
  member.rank = General;
  user_.circle.logs.push_back({CircleLogAction::Join, Now(), member.tag, member.name});
  KeepLast(user_.circle.logs, 50);
}

// --- requests

// One who was sent away learns it here.
bool GameServer::GetCircle() {
  if (OwnMember()) SaveCircle();
  return true;
}

bool GameServer::CreateCircle() {
  const std::string name = Text("name");
  const int length = engine::Utf16Length(name);
  if (user_.circle.HasCircleInfo() || user_.level() < Enviroment_Variable::CIRCLE_LEADER_LV ||
      length < Circle::NAME_MIN_LENGTH || length > Circle::NAME_MAX_LENGTH ||
      engine::Utf16Length(Text("description")) > LongestLine)
    return false;
  // Answered, but without a guild: the name is taken.
  if (Query row(db_, "SELECT 1 FROM circle WHERE name = ?", name); row.Next()) {
    answer_ = "{}";
    return true;
  }
  // Paid after the name was looked up, so a name already taken costs nothing.
  if (!user_.Pay(0, Enviroment_Variable::CIRCLE_MAKE_COST)) return false;
  TakeBackRequest();
  Circle circle;
  circle.tag = NewTag(6);
  circle.name = name;
  ReadSettings(circle);
  circle.members.push_back(std::make_shared<Circle_Member>());
  circle.members.back()->tag = user_.tag;
  circle.members.back()->rank = Leader;
  db_.Run("INSERT INTO circle (tag, name, circle) VALUES (?, ?, ?)", circle.tag, name,
          engine::ToJson(circle));
  // Apply reckons from these rows. The founder's own makes the count 1 and the last time now, so
  // the first neighbour may ask after a minute.
  db_.Run("INSERT INTO applicant (circle, player, time) VALUES (?, ?, ?)", circle.tag, user_.tag, Now());
  // The tag is all that LoadCircle needs, as it reads the rest from the row just inserted. The log
  // line has to wait until after it, since loading replaces user_.circle.
  user_.circle.tag = circle.tag;
  LoadCircle();
  LogCircle(CircleLogAction::Join);
  SaveCircle();
  return true;
}

bool GameServer::UpdateCircle() {
  const auto own = OwnMember();
  if (!own || own->rank < Officer || engine::Utf16Length(Text("description")) > LongestLine) return false;
  ReadSettings(user_.circle);
  LogCircle(CircleLogAction::Update);
  SaveCircle();
  return true;
}

// What its leader and officers choose.
void GameServer::ReadSettings(Circle& circle) const {
  circle.badge = Int("badge");
  circle.description = Text("description", true);
  circle.join_type = Int("join_type");
  circle.point_limit = Int("point_limit");
}

// Nobody waits at two doors.
void GameServer::TakeBackRequest() {
  // Callers have made sure that the player is no member, so a tag that is still set stands for a
  // request that waits.
  if (user_.circle.tag.empty()) return;
  Remove(user_.circle, user_.tag);
  SaveCircle();
  // Cleared last, because SaveCircle finds the row by it.
  user_.circle.tag.clear();
}

bool GameServer::JoinCircle() {
  constexpr int Free = 0;
  if (OwnMember()) return false;
  // Comes before the guild is read: whoever asks again at the same one has his old entry removed
  // first and is not listed twice.
  TakeBackRequest();
  Query row(db_, "SELECT circle FROM circle WHERE tag = ?", Text("circle_tag"));
  Circle circle;
  if (!row.Next() || !engine::FromJson(row.Text(0), circle) || user_.point < circle.point_limit) return false;
  const bool free = circle.join_type == Free;
  // A full guild turns away those who would enter at once. A mere request takes no place yet, so
  // it may wait.
  if (free && circle.rest_member_count() < 1) return false;
  auto member = std::make_shared<Circle_Member>();
  member->tag = user_.tag;
  member->rank = free ? General : Reserved;
  circle.members.push_back(std::move(member));
  circle.circle_point = user_.circle.circle_point;
  db_.Run("UPDATE circle SET circle = ? WHERE tag = ?", engine::ToJson(circle), circle.tag);
  // LiveOn lets applicants in by this time, so asking anew starts the minute afresh.
  db_.Run("INSERT OR REPLACE INTO applicant (circle, player, time) VALUES (?, ?, ?)", circle.tag, user_.tag,
          Now());
  user_.circle.tag = circle.tag;
  LoadCircle();
  // One who has to wait gets his line from Admit, when he is let in.
  if (free) LogCircle(CircleLogAction::Join);
  SaveCircle();
  return true;
}

bool GameServer::LeaveCircle() {
  if (user_.circle.tag.empty()) return true;  // was sent away before
  if (!OwnMember() || !user_.circle.CanLeave()) return false;
  const int point = user_.circle.circle_point;
  LogCircle(CircleLogAction::Leave);
  Remove(user_.circle, user_.tag);
  // The last member takes the guild with him: its row is deleted instead of saved.
  if (user_.circle.member_count() > 0)
    SaveCircle();
  else
    db_.Run("DELETE FROM circle WHERE tag = ?", user_.circle.tag);
  user_.circle = {};
  user_.circle.circle_point = point;
  return true;
}

bool GameServer::SetCircleRank() {
  const auto own = OwnMember();
  const auto target = user_.circle.GetCircleMember(Text("user_tag"));
  const auto rank = static_cast<CircleMembership>(Int("rank"));
  if (!own || !target || target == own || !CanSetRank(user_.circle, own->rank, target->rank, rank))
    return false;
  // Must be known before the rank is overwritten in the next line.
  const bool joins = target->rank == Reserved && rank == General;
  target->rank = rank;
  // The giver steps down in the same request, so the guild does not end up with two leaders.
  if (rank == Leader) own->rank = General;
  if (joins)
    Admit(*target);
  else if (rank != Rejected)
    LogCircle(CircleLogAction::SetRank, target.get());
  // This answer still lists who was sent away.
  const auto answered = user_.circle.members;
  // Those rejected or removed have ranks below Reserved. They are missing from the saved guild,
  // while the list put back after saving still shows them.
  if (rank < Reserved) Remove(user_.circle, target->tag);
  SaveCircle();
  user_.circle.members = answered;
  return true;
}

bool GameServer::AttendCircle() {
  const auto own = OwnMember();
  if (!own || user_.circle.IsAreadyAttend()) return false;
  own->attend_timer = Now();
  Contribute(*own, DbCircleLv::instance().GetInt(user_.circle.level(), DbCircleLv_Int::attend_point));
  SaveCircle();
  return true;
}

bool GameServer::RequestCircle() {
  const auto own = OwnMember();
  if (!own || !own->canRequest()) return false;
  // Type 0 asks for gold, and whatever else is sent asks for dust.
  Ask(*own, Int("request_type") == 0 ? CircleRequestType::Gold : CircleRequestType::Dust);
  SaveCircle();
  return true;
}

bool GameServer::DonateCircle() {
  const auto own = OwnMember();
  const auto target = user_.circle.GetCircleMember(Text("member_tag"));
  if (!own || !target || target == own || own->rest_donate_count() < 1 || !target->HasRequest()) return false;
  const bool gold = target->request_type == CircleRequestType::Gold;
  // Give reads the same share again, before it raises the donation, so what the donor pays is what
  // the other one gets.
  const int amount = target->donation_share();
  if (!user_.Pay(gold ? amount : 0, 0, gold ? 0 : amount)) return false;
  Give(*own, *target);
  SaveCircle();
  return true;
}

bool GameServer::ChatCircle() {
  const std::string text = Text("text");
  if (!OwnMember() || text.empty() || engine::Utf16Length(text) > LongestLine) return false;
  user_.circle.chat_logs.push_back({Now(), user_.tag, user_.name, text});
  KeepLast(user_.circle.chat_logs, 100);
  SaveCircle();
  return true;
}

bool GameServer::BuyAtCircle() {
  const DbCircleShop& shop = DbCircleShop::instance();
  const int id = Int("shop_id"), cost = shop.GetInt(id, DbCircleShop_Int::cost_point);
  if (!shop.HasData(id) || user_.circle.circle_point < cost) return false;
  // Taken from the player's copy alone, without saving the guild; Contribute evens it out with his
  // member entry.
  Add(user_.circle.circle_point, -cost);
  user_.Grant(shop.GetReward(id));
  return true;
}

bool GameServer::FindCircle() {
  constexpr size_t Shown = 30;
  const std::string tag = Text("circle_tag"), name = engine::ToUpperAscii(Text("circle_name"));
  const bool joinable = Text("joinable") == "1";
  std::vector<Circle_Base> found;
  // The random order shows other guilds at each search. The size is tested first, so no row is
  // read once 30 are found.
  for (Query row(db_, "SELECT circle FROM circle ORDER BY random()"); found.size() < Shown && row.Next();) {
    Circle_Base circle;
    if (!engine::FromJson(row.Text(0), circle)) continue;
    if (!tag.empty() && circle.tag != tag) continue;
    // Part of a name is enough, and case is ignored for ASCII letters: "owls" finds "NightOwls".
    if (!name.empty() && engine::ToUpperAscii(circle.name).find(name) == std::string::npos) continue;
    if (joinable && (circle.rest_member_count() < 1 || user_.point < circle.point_limit)) continue;
    for (int i = 0; const auto& member : circle.members)  // they live on only while a player is with them
      if (++i; IsNeighbour(member->tag)) member->last_active_time = Now() - i * i * 11 * 60;
    found.push_back(std::move(circle));
  }
  answer_ = "{\"circles\":" + engine::ToJson(found) + "}";
  return true;
}

}  // namespace Veltharn::server
