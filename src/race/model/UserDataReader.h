#pragma once
#include <string>
#include <vector>

#include "race/setup/AttackLogData.h"
#include "race/setup/HeroData.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn {
struct User;
}
namespace Veltharn::Run::UI {
class EquippedItemSet;
class Leaderboard;
class ResultLeaderboard;
}  // namespace Veltharn::Run::UI

namespace Veltharn::Run::Tool {

// Turns the player's data and the game's tables into the data of a race. What is missing is left out.
class UserDataReader {
 public:
  using BuffSummary = Setting::OutgameBuffData::BuffSummary;
  static constexpr int TeamMemberCount = 3;  // of each side, the user included
  static constexpr int HeroItemCount = 3, EmojiSlotCount = 9;

  // Once per match: the user's hero, items and bonuses, and the recorded opponents. HUD lists may be null.
  static void ReadData(Setting::IngameSetting* ingameSetting, Setting::AttackLogData* attackLogData,
                       UI::Leaderboard* leaderboard, UI::ResultLeaderboard* resultLeaderboard);

  // Values of a runner by hero, level and skill level.
  static void InitHeroData(Setting::HeroData* heroData, const Setting::HeroLevelData* levelData,
                           const Setting::IngameSetting* ingameSetting);
  // The same for an equipped item; others stay.
  static void InitEquippedItemData(Setting::ItemData* itemData, const Setting::HeroLevelData* levelData);
  static void SetEquippedItemIcons(UI::EquippedItemSet* equippedItems,
                                   const Setting::HeroLevelData* levelData);
  static void ReadMyEmojis(std::vector<int>& emojis);  // the user's, by occasion

  static engine::Node* GetHeroTemplate(int hero_id);

 private:
  struct Huds {
    Setting::AttackLogData* attackLogData;
    UI::Leaderboard* leaderboard;
    UI::ResultLeaderboard* resultLeaderboard;
  };
  static void ReadMyHero(Setting::IngameSetting& ingameSetting);
  static void ReadMyItems(Setting::IngameSetting& ingameSetting);
  static void ReadMyBuff(Setting::IngameSetting& ingameSetting);
  static void ReadAccountBuff(const User& user, BuffSummary& summary);
  static void ReadRoomBuff(const User& user, BuffSummary& summary);
  static void ReadCircleBuff(const User& user, BuffSummary& summary);
  static void SetMyHeroIconName(const Huds& huds, int hero_id, bool teamBattle);
  static void ReadVillainDatas(const Huds& huds, bool teamBattle);
  static void AddVillainToUI(const Huds& huds, int playDataIndex, const std::string& username, int hero_id,
                             bool teamBattle, bool myTeam, const std::string& country);
};

}  // namespace Veltharn::Run::Tool
