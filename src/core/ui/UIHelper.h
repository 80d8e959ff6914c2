// Turns numbers, ids and records into what the player sees. Texts are empty and sprites null when there are
// none.
#pragma once
#include <string>

#include "core/DbLocal.h"
#include "engine/Format.h"
#include "engine/Machine.h"

namespace Veltharn {

enum class CircleMembership;
enum class CircleRequestType;
enum class RewardType;
struct RewardPack;

class UIHelper {
 public:
  using Sprite = engine::SpriteRef;

  // --- texts
  // Without arguments the text stays as it is, braces included.
  static std::string GetLocalText(int local_id) { return DbLocal::instance().GetStr(local_id); }
  template <class... Args>
  static std::string GetLocalText(int local_id, const Args&... arg) {
    return engine::Format(DbLocal::instance().GetStr(local_id), arg...);
  }
  static std::string GetNotice() { return GetLocalText(3158); }  // the title of most dialogs
  static std::string GetColorText(const std::string& colorCode, const std::string& text) {
    return "<color=" + colorCode + ">" + text + "</color>";
  }
  static std::string GetPriceText(int price, bool notEnough);
  static std::string GetGainAmountText(int amount) { return engine::Format("x {0:#,0}", amount); }
  static std::string GetLevelText(int level) { return "Lv " + std::to_string(level); }
  static std::string GetLevelText(int level, int fontSize) {
    return engine::Format("<size={0}>Lv </size>{1}", fontSize, level);
  }
  static std::string GetAddtivePercentText(int percent) { return engine::Format("+{0}%", percent); }
  static std::string GetAdditiveText(int price) { return engine::Format("+{0:#,0}", price); }
  static std::string GetSliderText(int curr, int max) {
    return engine::Format("{0:#,0} / {1:#,0}", curr, max);
  }
  // "275 > 280": what a level-up changes, on paper.
  static std::string GetUpgradeText(const std::string& now, const std::string& next) {
    return now + " " + GetColorText(GreenOnPaper, "> " + next);
  }
  static std::string GetSaleText(int tableId);
  static std::string GetRewardName(RewardType type);
  static std::string GetRewardAmountToString(const RewardPack* info);

  // --- times in seconds
  static std::string GetRestTimeText(int time);        // "01:05:09"
  static std::string GetElapseTimeText(int time);      // since a server time
  static std::string GetUserElapseTimeText(int time);  // the same, of a player's last visit

  // --- colours and amounts
  // Enough, more than before.
  static constexpr const char *Green = "#a5d84a", *GreenOnPaper = "#2b7a5b";
  // A red that can be read on green buttons.
  static std::string GetColorCode(bool possible) { return possible ? "#FFFFFF" : "#FFA79B"; }
  static std::string GetTierColorHashCode(int tier);
  static std::string GetElementGradeColor(int grade);  // without '#'
  static engine::Color GetHeroColor(int grade);
  static int GetCost(const RewardPack* info);  // -1: none
  static int GetRewardCount(RewardType type, const RewardPack* info);

  // --- sprites by grade or kind
  static Sprite GetCardFrame(int grade);  // 0: not owned
  static Sprite GetHeroTokenSprite(int grade);
  static Sprite GetHeroTokenFrameSprite(int grade);
  static Sprite GetItemTokenSprite(int grade);
  static Sprite GetRewardItemFrame(int grade) { return GetElementBaseFrame(grade); }
  static Sprite GetElementBaseFrame(int grade);
  static Sprite GetElementBannerFrame(int grade);
  static Sprite GetCircleChatHeroGradeFrame(int grade);
  static Sprite GetMatchRankIcon(int rank);  // 1: first
  static Sprite GetModeMiniFrame(int tableId);
  static Sprite GetRoomFrame(int tableId);
  static Sprite GetCircleMemberRankIcon(CircleMembership rank);
  static Sprite GetCircleRequestTypeIconSprite(CircleRequestType type);
  static Sprite GetPayTypeIconSprite(bool isGem);
  static Sprite GetTrophyIcon(bool active);
  static Sprite GetGoodsSprite(RewardType type);
  static Sprite GetGoodsFrameSprite(RewardType type);
  static Sprite GetSizeupSprite(RewardType rewardType);
  static Sprite GetSprite(RewardType rewardType, int grade, int dbKey);
  static Sprite GetRewardIconFrame(RewardType rewardType, int grade);
  static Sprite GetCostSprite(const RewardPack* info);
  static Sprite GetRewardSprite(const RewardPack* info);

  // --- sprites by id
  static Sprite GetCircleBadgeSprite(int badgeId);
  static Sprite GetCircleItemSprite(int itemId);
  static Sprite GetModeStageFrame(int tableId);
  static Sprite GetCountryIcon(const std::string& code);
  static Sprite GetTierSprite(int tier);
  static Sprite GetHeroSprite(int heroTableId);
  static Sprite GetEmblemHeroIcon(int heroId);
  static Sprite GetHeroAbilityIconSprite(int heroId);
  static Sprite GetHeroSkillDescIcon(int heroTableId);
  static Sprite GetHeroSkillItemSprite(int heroId);
  static Sprite GetHeroSkillItemAbilitySprite(int heroId);
  static Sprite GetItemSprite(int itemId);
  static Sprite GetElementIcon(int elementTableId);
  static Sprite GetShopItemIconSprite(int shopId);
  static Sprite GetBoxOpenIconSprite(int shopId);
  static Sprite GetCircleShopItemIconSprite(int shopId);
  static Sprite GetCircleBoxOpenIconSprite(int shopId);
  static Sprite GetEmoticonSprite(int emoticonId);
  static Sprite GetQuestTypeIconSprite(int type);
  static Sprite GetRoomItemSprite(int item_id);
  static Sprite GetRoomItemIcon(int item_id);
  static Sprite GetEmblemBackFrame(int tableId);
  static Sprite GetModeStageIcon(int mapTier, int mapType);
  static Sprite GetStageIcon(int mapTier) { return GetModeStageIcon(mapTier, 1); }

  // --- names and descriptions
  static std::string GetTierName(int tier);
  static std::string GetItemName(int itemId);
  static std::string GetItemDesc(int itemId, int level);
  static std::string GetItemUpgradeDesc(int itemId, int level);
  static std::string GetRewardBoxName(int boxId);
  static std::string GetShopItemName(int shopId);
  static std::string GetRoomName(int roomId);
  static std::string GetRoomItemName(int itemId);
  static std::string GetRoomItemTypeName(int itemId);
  static std::string GetRoomItemValue(int itemId);
  static std::string GetGuideQuestName(int step) { return GetLocalText(3350, step); }
  static std::string GetGuideQuesDesc(int step);
  static std::string GetElementName(int elementTableId, bool fillColor);
  static std::string GetElementGradeName(int grade);
  static std::string GetRankName(int rank);
  static std::string GetLanguageName(Localization local);

  static std::string GetHeroName(int heroTableId);
  static std::string GetHeroSkillName(int heroTableId);  // of the ability that a hero has from the start
  static std::string GetHeroSkillDesc(int heroTableId);
  static std::string GetHeroSkillItemName(int heroTableId);
  static std::string GetHeroSkillItemDesc(int heroTableId);
  static std::string GetHeroHpText(int heroId, int level);
  static std::string GetHeroHpValueText(int heroTableId, int level);
  static std::string GetHeroAbilityText(int heroId, int level);
  static std::string GetHeroSkillAbilityText(int heroId, int level);
  static std::string GetSkillItemSpeedText(int heroId, int level);
  static std::string GetSkillAdditiveSpeedValueText(int heroTableId, int level);
  static std::string GetSkillAbilityValueText(int heroTableId, int level);

  static std::string GetStageName(int mapTier);
  static std::string GetStageName(int mapTier, int mapType);
  static std::string GetStageName(int mapTier, int mapType, bool rizUde);
  static std::string GetRizUdeLeagueStageName(int mapType);
  static std::string GetTutorialStageName(int tutorialNumber);
  static std::string GetRizudeSeasonName(int seasonHeroId) {
    return GetLocalText(5009, GetHeroName(seasonHeroId));
  }

  static std::string GetCircleItemName(int circleLvl);
  static std::string GetCircleRankName(CircleMembership membership);
  static std::string GetCircleBenefitDesc(int circleLv);
};

}  // namespace Veltharn
