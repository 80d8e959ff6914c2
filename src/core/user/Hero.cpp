/*
 * Combines a hero's levels and tokens with the hero tables to tell what the next level takes and
 * whether the live user can pay for it. Tokens are compared as running totals, gold and elements
 * as what the user holds now. The checks themselves spend nothing.
 */
#include "core/user/Hero.h"

#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/user/LiveUser.h"
#include "core/user/User.h"

namespace Veltharn {

int Hero_Base::GetGrade() const { return DbHero::instance().GetGrade(hero_id); }
const DbHero_Record* Hero_Base::GetInfo() const { return DbHero::instance().GetRecord(hero_id); }
const DbHeroLv_Record* Hero_Base::GetLevelInfo() const { return DbHeroLv::instance().GetRecord(level); }
const DbHeroSkillLv_Record* Hero_Base::GetSkillLevelInfo() const {
  return DbHeroSkillLv::instance().GetRecord(skill_level);
}

bool Hero_Base::IsMaxLevel() const { return level >= DbHeroLv::instance().GetMaxLevel(GetGrade()); }
bool Hero_Base::IsMaxSkillLevel() const { return GetSkillLevel() >= DbHeroSkillLv::instance().GetMaxLevel(); }
int Hero_Base::GetHp() const { return DbHero::instance().GetHpValue(hero_id, GetLevel()); }
// The table holds totals, so the entry of the level below is what was spent. With 10 at level 1
// and 30 at level 2, a level 2 hero with 25 tokens has 15 of the 20 it takes.
int Hero_Base::GetUsedToken() const { return DbHeroLv::instance().GetToken(level - 1, GetGrade()); }

int Hero_Base::GetSkillElementId(int hero_id) {
  // The first element of type 1 is taken; 0 means that there is none.
  for (const int id : DbHero::instance().GetSkillElements(hero_id))
    if (DbElement::instance().GetInt(id, DbElement_Int::type) == 1) return id;
  return 0;
}

std::vector<Element> Hero_Base::GetSkillLevelUpElements() const {
  std::vector<Element> elements;
  for (const int id : DbHero::instance().GetSkillElements(hero_id))
    elements.emplace_back(id,
                          DbHeroSkillLv::instance().GetElementCount(skill_level, Element(id, 0).GetGrade()));
  return elements;
}

int Hero::GetLevelUpToken() const { return DbHeroLv::instance().GetToken(GetLevel(), GetGrade()); }
int Hero::GetMaxToken() const { return DbHeroLv::instance().GetMaxToken(GetGrade()); }
int Hero::GetLevelUpCost() const { return DbHeroLv::instance().GetGold(GetLevel(), GetGrade()); }

bool Hero::CanLevelUp() const {
  const User* user = LiveUser();
  return user && IsEnoughGold(user->gold) && IsEnoughToken();
}
bool Hero::IsEnoughToken() const {
  const int need = GetLevelUpToken();
  // A need of 0 means that no level can be bought, not that it is free.
  return need >= 1 && token >= need;
}
bool Hero::IsEnoughGold(int gold) const {
  const int cost = GetLevelUpCost();
  return cost >= 1 && gold >= cost;
}

void Hero::ClearTokenGold() {
  token_gold = 0;
  // This sets the total instead of capping it, so a hero below the maximum would gain tokens.
  token = GetMaxToken();
}

int Hero::GetSkillLevelUpCost() const { return DbHeroSkillLv::instance().GetLevelUpCost(GetSkillLevel()); }

bool Hero::IsEnoughSkillLevelUpGold() const {
  const User* user = LiveUser();
  const int cost = GetSkillLevelUpCost();
  return user && GetInfo() && GetSkillLevelInfo() && cost > 0 && user->gold >= cost;
}

bool Hero::IsEnoughSkillLevelUpElement() const {
  const User* user = LiveUser();
  const auto needed = GetSkillLevelUpElements();
  // The test for an empty list matters, because all_of accepts one and the level would seem to
  // need no elements.
  return user && !needed.empty() && std::all_of(needed.begin(), needed.end(), [&](const Element& need) {
           const auto owned = user->GetElement(need.element_id);
           return owned && owned->count >= need.count;
         });
}

void Hero::CopyTo(Hero& to) const {
  // The id and token_gold of the target stay, so it should be an entry of the same hero.
  to.level = level;
  to.skill_level = skill_level;
  to.token = token;
}

}  // namespace Veltharn
