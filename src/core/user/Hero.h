#pragma once
#include <vector>

#include "core/user/Element.h"
#include "core/user/Item.h"

namespace Veltharn {

class DbHero_Record;
class DbHeroLv_Record;
class DbHeroSkillLv_Record;

struct Hero_Base {
  virtual ~Hero_Base() = default;

  int hero_id = 0;

  virtual int GetLevel() const { return std::max(level, 1); }
  virtual int GetSkillLevel() const { return skill_level; }  // 0: no skill yet
  int GetGrade() const;
  const DbHero_Record* GetInfo() const;
  const DbHeroLv_Record* GetLevelInfo() const;
  const DbHeroSkillLv_Record* GetSkillLevelInfo() const;
  bool IsMaxLevel() const;
  bool IsMaxSkillLevel() const;
  int GetHp() const;

  // The element that stands for the hero's skill.
  static int GetSkillElementId(int hero_id);
  int GetSkillElementId() const { return GetSkillElementId(hero_id); }
  // What the next skill level consumes.
  std::vector<Element> GetSkillLevelUpElements() const;

 protected:
  int level = 0, skill_level = 0;
  int GetUsedToken() const;  // spent to reach the current level
  FIELDS(engine::NoBase, hero_id, level, skill_level)
};

// A hero that the player owns.
struct Hero : Hero_Base {
  int token = 0;       // every one received, spent ones included
  int token_gold = 0;  // paid out for tokens above the maximum
  FIELDS(Hero_Base, token, token_gold)

  int GetLevel() const override { return token < 1 ? 1 : Hero_Base::GetLevel(); }
  // Tokens towards the next level, and how many it takes.
  int GetCurrentToken() const { return token - GetUsedToken(); }
  int GetCurrentLevelUpToken() const { return GetLevelUpToken() - GetUsedToken(); }
  int GetMaxToken() const;
  int GetLevelUpCost() const;
  bool CanLevelUp() const;
  bool IsEnoughToken() const;
  bool IsEnoughGold(int gold) const;
  void ClearTokenGold();

  bool HasSkill() const { return GetSkillLevel() > 0; }
  int GetSkillLevelUpCost() const;
  bool CanSkillLevelUp() const { return IsEnoughSkillLevelUpGold() && IsEnoughSkillLevelUpElement(); }
  bool IsEnoughSkillLevelUpGold() const;
  bool IsEnoughSkillLevelUpElement() const;

  void CopyTo(Hero& to) const;  // levels and tokens

 private:
  int GetLevelUpToken() const;
};

struct PlayerHero : Hero_Base {
  Item_Base item;
  FIELDS(Hero_Base, item)
};

}  // namespace Veltharn
