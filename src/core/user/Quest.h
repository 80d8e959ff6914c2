#pragma once
#include "engine/Fields.h"

namespace Veltharn {

// How far the player is with one type of quest.
struct Quest {
  int type = 0;

  // A daily quest starts anew at midnight UTC+9, without an answer of the server.
  bool isDailyQuest() const;
  int current_step() const;
  int current_achieved() const;
  // Rows of the quest table; 0 when there is no such step.
  int quest_id() const { return QuestIdAt(0); }
  int prev_quest_id() const { return QuestIdAt(-1); }
  int next_quest_id() const { return QuestIdAt(1); }
  bool canRewarded() const;
  void CopyTo(Quest& to) const { to = *this; }

 private:
  int step = 0, achieved = 0;

 public:
  int timer = 0;  // of the last progress
  FIELDS(engine::NoBase, type, step, achieved, timer)

 private:
  bool HasExpired() const;
  int QuestIdAt(int offset) const;
};

}  // namespace Veltharn
