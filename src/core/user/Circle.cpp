/*
 * Answers questions about a guild, its members and the player's place in it, from the lists held
 * here, the level table and the server clock. Daily and weekly counters are not reset when time
 * passes; they are ignored once their timer lies outside the current day or week. The player's own
 * values come from the member whose tag matches the live user, and fall back to None, 0 or false
 * without one.
 */
#include "core/user/Circle.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"
#include "engine/Text.h"

namespace Veltharn {

// Week numbers alone are compared, not years.
int Circle_Member::GetContribution() const {
  const ServerTimeUtil& clock = ServerTimeUtil::instance();
  return clock.GetYearOfWeek(contribution_timer) == clock.GetYearOfWeek() ? contribution : 0;
}
int Circle_Member::reward_id() const {
  return DbRizUdeReward::instance().GetId(rizude_past_ranking, rizude_past_percent);
}
int Circle_Member::rest_donate_count() const {
  // A count from an earlier day is void: 3 donations today leave 2, 3 from yesterday leave 5.
  return MAX_DONATE_COUNT - (ServerTimeUtil::instance().IsInDayLimit(donate_timer) ? donate_count : 0);
}
bool Circle_Member::canRequest() const { return !ServerTimeUtil::instance().IsInDayLimit(request_timer); }
int Circle_Member::TimeRemain() const { return ServerTimeUtil::instance().GetServerRestTimeToDayLimit(); }

std::shared_ptr<Circle_Member> Circle_Base::leader() const {
  return FindBy(members, &Circle_Member::rank, CircleMembership::Leader);
}

std::shared_ptr<Circle_Member> Circle_Base::GetCircleMember(std::string_view userTag) const {
  for (const auto& member : members)
    if (engine::EqualsIgnoreCase(member->tag, userTag)) return member;
  return nullptr;
}

// A new guild is at level 1 even before the tables are loaded.
int Circle_Base::level() const { return exp == 0 ? 1 : DbCircleLv::instance().GetLevel(exp); }

int Circle_Base::member_count() const {
  // Requests that wait for an answer sit in the same list, so its size would be too high.
  return static_cast<int>(
      std::count_if(members.begin(), members.end(), [](const auto& member) { return member->IsMember(); }));
}
int Circle_Base::max_member_count() const {
  return DbCircleLv::instance().GetInt(level(), DbCircleLv_Int::max_members);
}

void Circle_Base::SortMembers() {
  // Stable, so members of equal rank keep their order.
  std::stable_sort(members.begin(), members.end(),
                   [](const auto& a, const auto& b) { return a->rank > b->rank; });
}

void Circle_Base::Clear() {
  // Must be read before the assignment below resets it.
  const int joinType = join_type;
  *this = {};
  join_type = joinType;
}

void Circle_Base::CopyTo(Circle_Base& to) const {
  // The lists are separate but share their members: sorting touches only the target, while a
  // change to a member shows in both.
  to = *this;
  to.SortMembers();
}

std::shared_ptr<Circle_Member> Circle::user() const {
  const User* user = LiveUser();
  return user ? GetCircleMember(user->tag) : nullptr;
}
CircleMembership Circle::rank() const {
  const auto own = user();
  return own ? own->rank : CircleMembership::None;
}
int Circle::contribution() const {
  const auto own = user();
  return own ? own->GetContribution() : 0;
}
int Circle::attend_timer() const {
  const auto own = user();
  return own ? own->attend_timer : 0;
}
bool Circle::IsAreadyAttend() const { return ServerTimeUtil::instance().IsInDayLimit(attend_timer()); }

bool Circle::CanLeave() const {
  const auto own = user();
  // A leader leaves last.
  return own && (own->rank != CircleMembership::Leader || member_count() == 1);
}

// A tag alone is not enough, because a player whose request still waits has the rank Reserved.
bool Circle::HasCircleInfo() const { return !tag.empty() && rank() > CircleMembership::Reserved; }

int Circle::GetNewChatCount() const {
  const int lastRead = LocalPrefs().GetInt(LocalPrefsKey::userLastReadChatKey, 0);
  // Without a stored reading time nothing counts as new; otherwise the whole history would.
  if (lastRead == 0) return 0;
  const auto isNew = [&](const auto& line) { return line.time > lastRead; };
  const auto hasNewRequest = [&](const auto& member) {
    // A request that has been filled, such as 10 got of 10, is no longer news.
    return member->request >= 1 && member->request_timer > lastRead && member->HasRequest();
  };
  return static_cast<int>(std::count_if(chat_logs.begin(), chat_logs.end(), isNew) +
                          std::count_if(logs.begin(), logs.end(), isNew) +
                          std::count_if(members.begin(), members.end(), hasNewRequest));
}

void Circle::CopyTo(Circle& to, bool clearCircleInfo) const {
  // Clearing empties only the base part and keeps the target's own join_type. The points and logs
  // below are taken over either way.
  clearCircleInfo ? to.Clear() : Circle_Base::CopyTo(to);
  to.circle_point = circle_point;
  to.logs = logs;
  to.chat_logs = chat_logs;
}

void Circle::ClearCircleRoomItemCache() {
  LocalPrefsHelper::instance().DeleteKey(LocalPrefsKey::circleRoomItemKey);
}

}  // namespace Veltharn
