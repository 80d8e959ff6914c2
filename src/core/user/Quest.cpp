/*
 * Works out a quest's step and progress at the moment of asking. The stored step and achieved are
 * never changed here: an expired daily quest merely reads as step 1 with 0 achieved, so step 3
 * with 5 achieved reads as 1 and 0 on the next day.
 */
#include "core/user/Quest.h"

#include "core/ServerTimeUtil.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"

namespace Veltharn {

bool Quest::isDailyQuest() const { return DbQuestType::instance().GetInt(type, DbQuestType_Int::tab) == 1; }

bool Quest::HasExpired() const {
  return isDailyQuest() && ServerTimeUtil::instance().GetServerElapsedDays(timer) != 0;
}

int Quest::current_step() const { return HasExpired() ? 1 : step; }

// Types counted from the live user ignore the stored count and the expiry, and give 0 without a
// user.
int Quest::current_achieved() const {
  const User* user = LiveUser();
  switch (type) {  // some are counted on the device
    case 17:
      return user ? user->GetEmojiCount() : 0;
    case 24:
      return user ? static_cast<int>(user->heros.size()) : 0;
    case 25:
      return user ? static_cast<int>(user->items.size()) : 0;
    case DbQuest::TIER_QUEST_ID:
      return std::max(achieved, 1);
    case 33:
      return user ? user->level() : 0;
    case 34:
      return user ? user->GetCompleteRoomCount() : 0;
    default:
      return HasExpired() ? 0 : achieved;
  }
}

int Quest::QuestIdAt(int offset) const { return DbQuest::instance().GetId(type, current_step() + offset); }

// Id 0 means the step has no row, so nothing can be claimed past the last step.
bool Quest::canRewarded() const {
  const int id = quest_id();
  return id != 0 && current_achieved() >= DbQuest::instance().GetInt(id, DbQuest_Int::value);
}

}  // namespace Veltharn
