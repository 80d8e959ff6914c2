/*
 * Declares the quest type table, whose rows hold the tab, icon and name and are read through the
 * inherited getters.
 */
#pragma once
#include "core/DbTable.h"

namespace Veltharn {

INT_COLUMNS(DbQuestType, tab)  // 1: daily
STR_COLUMNS(DbQuestType, icon)
LOCAL_COLUMNS(DbQuestType, name)
using DbQuestType_Record = DbRecord<DbQuestType_Int, DbQuestType_Str, DbQuestType_Local>;

class DbQuestType : public DbTable<DbQuestType, DbQuestType_Record> {
 public:
  static constexpr auto File = "quest_type";
};

}  // namespace Veltharn
