/*
 * Declares shortcuts to single numbers in the game tables.
 */
#pragma once

namespace Veltharn::Tool::DBHelper {

int GetHeroGrade(int heroTableId);
int GetItemGrade(int itemTableId);
int GetElementGrade(int elementTableId);
int GetHeroSkillElementCount(int level, int grade);
int GetItemTokenPrice(int grade);  // gold for one
// `slot` is the element's index, 0 to 2, not a place in the room.
int GetRoomItemElementCount(int itemId, int slot);

}  // namespace Veltharn::Tool::DBHelper
