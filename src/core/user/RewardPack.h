// What a box, a quest step or a shop row gives, or what it costs; written as JSON in cells of the data
// tables.
#pragma once
#include <string_view>
#include <vector>

#include "core/user/Hero.h"
#include "core/user/Reward.h"

namespace Veltharn {

// Random tokens of heroes or items of one grade.
struct RewardToken {
  int grade = 0, split = 1;
  float chance = 1;
  int min = 0, max = 0, count = 0;
  FIELDS(engine::NoBase, grade, split, chance, min, max, count)
};

// `times` draws from `info`.
struct RewardItemToken {
  int times = 0;
  std::vector<RewardToken> info;
  FIELDS(engine::NoBase, times, info)

  // Takes over what `item` holds; its entries join those that are here.
  void CopyTo(const RewardItemToken& item) {
    times = item.times;
    info.insert(info.end(), item.info.begin(), item.info.end());
  }
};

struct RewardHeroSkillToken {
  int split = 1;
  float chance = 1;
  int min = 0, max = 0;
  FIELDS(engine::NoBase, split, chance, min, max)
};

// Random elements of one type.
struct RewardElement {
  int type = 0, min = 0, max = 0;
  FIELDS(engine::NoBase, type, min, max)
};

struct RewardPack {
  int month_premium = 0;  // in a cost: the premium must be held
  bool season_pass = false;
  int dust = 0, gold = 0, gem = 0, box_key = 0;
  int ad = 0;  // in a cost: the ad slot whose viewing pays
  std::vector<Hero> heros;
  std::vector<Item> items;
  std::vector<Element> elements;
  std::vector<int> emojis, roomItems;
  int gold_min = 0, gold_max = 0, gem_min = 0, gem_max = 0, dust_min = 0, dust_max = 0;
  RewardHeroSkillToken hero_skill_token;
  std::vector<RewardToken> hero_tokens, item_tokens;
  RewardItemToken item_token;
  std::vector<RewardElement> type_elements;
  FIELDS(engine::NoBase, month_premium, season_pass, dust, gold, gem, box_key, ad, heros, items, elements,
         emojis, roomItems, gold_min, gold_max, gem_min, gem_max, dust_min, dust_max, hero_skill_token,
         hero_tokens, item_tokens, item_token, type_elements)

  // Null for a cell that holds none and for one that cannot be read; only the latter clears `readable`.
  static std::shared_ptr<const RewardPack> MakeFromDbJson(std::string_view dbJson, bool* readable = nullptr);
  // The kind that stands for the whole pack in lists and icons.
  RewardType GetRewardType() const;
};

}  // namespace Veltharn
