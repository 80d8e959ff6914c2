// The guild: what searches list of it, and all that its members see.
#pragma once
#include <memory>
#include <vector>

#include "core/user/Player.h"

namespace Veltharn {

enum class CircleMembership {
  None = -3,
  Rejected = -2,
  Removed = -1,
  Reserved = 0,  // waits for an answer
  General = 1,
  Officer = 2,
  Leader = 3
};
enum class CircleRequestType { Gold, Dust };
enum class CircleLogAction { None, Join, Leave, Update, SetRank };

struct Circle_Member : Player {
  static constexpr int MAX_DONATE_COUNT = 5;  // a day

  CircleMembership rank = CircleMembership::Reserved;
  int circle_point = 0;

 private:
  int contribution = 0;

 public:
  int contribution_timer = 0, attend_timer = 0, last_active_time = 0;
  int donate_timer = 0, donate_count = 0;  // what the member gave
  int request_timer = 0;                   // what the member asks for
  CircleRequestType request_type = CircleRequestType::Gold;
  int request = 0, donation = 0;  // amount asked for and got so far
  int rizude_past_ranking = 0, rizude_past_percent = 0;
  FIELDS(Player, rank, circle_point, contribution, contribution_timer, attend_timer, last_active_time,
         donate_timer, donate_count, request_timer, request_type, request, donation, rizude_past_ranking,
         rizude_past_percent)

  bool IsMember() const { return rank > CircleMembership::Reserved; }
  int GetContribution() const;  // of this week
  int reward_id() const;        // league reward of the last season
  bool HasRequest() const { return donation < request; }
  int rest_request() const { return request - donation; }
  int rest_donate_count() const;
  // What one donor gives: a fifth of what was asked for.
  int donation_share() const { return static_cast<int>(static_cast<float>(request) * 0.2f); }
  bool canRequest() const;
  int TimeRemain() const;  // seconds to the next day of requests and donations
};

struct Circle_Log {
  CircleLogAction action = CircleLogAction::None;
  int time = 0;
  std::string tag, name, to_tag, to_name;  // who acted, and on whom
  CircleMembership rank = CircleMembership::None;
  FIELDS(engine::NoBase, action, time, tag, name, to_tag, to_name, rank)
};

struct Circle_ChatLog {
  int time = 0;
  std::string tag, name, text;
  FIELDS(engine::NoBase, time, tag, name, text)
};

struct Circle_Base {
  static constexpr int NAME_MIN_LENGTH = 3, NAME_MAX_LENGTH = 10, NAME_FIND_MIN_LENGTH = 2, TAG_MIN_LENTH = 3;

  std::string tag;
  int badge = 0;
  std::string name, description;
  int join_type = 0, point_limit = 0, exp = 0;
  std::vector<std::shared_ptr<Circle_Member>> members;  // requests to join included
  FIELDS(engine::NoBase, tag, badge, name, description, join_type, point_limit, exp, members)

  std::shared_ptr<Circle_Member> leader() const;
  std::shared_ptr<Circle_Member> GetCircleMember(std::string_view userTag) const;
  int level() const;
  int member_count() const;
  int max_member_count() const;
  int rest_member_count() const { return max_member_count() - member_count(); }
  void SortMembers();  // highest rank first
  void Clear();        // the way of joining stays
  void CopyTo(Circle_Base& to) const;
};

// The player's own guild.
struct Circle : Circle_Base {
  int circle_point = 0;
  std::vector<Circle_Log> logs;
  std::vector<Circle_ChatLog> chat_logs;
  FIELDS(Circle_Base, circle_point, logs, chat_logs)

  std::shared_ptr<Circle_Member> user() const;
  CircleMembership rank() const;
  int contribution() const;
  int attend_timer() const;
  bool IsAreadyAttend() const;
  bool CanLeave() const;
  bool HasCircleInfo() const;
  int GetNewChatCount() const;
  // Takes over an answer. `clearCircleInfo` when the player is in no guild any more.
  void CopyTo(Circle& to, bool clearCircleInfo) const;
  static void ClearCircleRoomItemCache();
};

}  // namespace Veltharn
