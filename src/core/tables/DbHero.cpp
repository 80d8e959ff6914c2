/*
 * Turns the list cells of a hero row into vectors of ints. The table's methods find the row by id
 * and leave the parsing to the record.
 */
#include "core/tables/DbHero.h"

#include "core/tables/JsonCell.h"

namespace Veltharn {

std::vector<int> DbHero_Record::GetSkillElements() const {
  return ReadListCell<int>(GetStr(DbHero_Str::skill_elements));
}
std::vector<int> DbHero_Record::GetHeroScripts() const {
  return ReadListCell<int>(GetStr(DbHero_Str::hero_scripts));
}

// The cell is parsed on each call; an unknown id gives an empty list.
std::vector<int> DbHero::GetSkillElements(int id) const {
  const DbHero_Record* hero = GetRecord(id);
  return hero ? hero->GetSkillElements() : std::vector<int>();
}
std::vector<int> DbHero::GetHeroScripts(int id) const {
  const DbHero_Record* hero = GetRecord(id);
  return hero ? hero->GetHeroScripts() : std::vector<int>();
}

}  // namespace Veltharn
