#pragma once
#include <vector>

#include "race/setup/HeroData.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::UI {
class EquippedItemSet;
}

namespace Veltharn::Run::Tool {

// Turns the player's data and the game's tables into the data of a race.
class UserDataReader {
 public:
  // Values of a runner by hero, level and skill level.
  static void InitHeroData(Setting::HeroData* heroData, const Setting::HeroLevelData* levelData,
                           const Setting::IngameSetting* ingameSetting);
  // The same for an equipped item; others stay.
  static void InitEquippedItemData(Setting::ItemData* itemData, const Setting::HeroLevelData* levelData);
  static void SetEquippedItemIcons(UI::EquippedItemSet* equippedItems,
                                   const Setting::HeroLevelData* levelData);
  static void ReadMyEmojis(std::vector<int>& emojis);  // the user's, by occasion
};

}  // namespace Veltharn::Run::Tool
