/*
 * Plain functions over the table singletons, for callers that want one number without including
 * the table headers. Nothing is kept here; each call goes straight to its table.
 */
#include "core/tables/DBHelper.h"

#include "core/tables/DbElement.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbRoomItem.h"

namespace Veltharn::Tool::DBHelper {

int GetHeroGrade(int heroTableId) { return DbHero::instance().GetGrade(heroTableId); }
// Ids below 1 count as grade 1 here, unlike those of heroes.
int GetItemGrade(int itemTableId) { return DbItem::instance().GetGrade(itemTableId); }
int GetElementGrade(int elementTableId) {
  return DbElement::instance().GetInt(elementTableId, DbElement_Int::grade);
}
// Grades outside 1 to 4 give 0.
int GetHeroSkillElementCount(int level, int grade) {
  return DbHeroSkillLv::instance().GetElementCount(level, grade);
}
int GetItemTokenPrice(int grade) { return DbGrade::instance().GetInt(grade, DbGrade_Int::item_token_gold); }
int GetRoomItemElementCount(int itemId, int slot) {
  return DbRoomItem::instance().GetItemElementAmount(itemId, slot);
}

}  // namespace Veltharn::Tool::DBHelper
