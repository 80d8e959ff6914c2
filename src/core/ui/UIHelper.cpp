#include "core/ui/UIHelper.h"

#include <cmath>

#include "core/ServerTimeUtil.h"
#include "core/tables/DbBox.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTutorial.h"
#include "core/user/Circle.h"
#include "core/user/RewardPack.h"

namespace Veltharn {

using engine::Format;

constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

// ------------------------------------------------------------------------------------- numbers and times

std::string UIHelper::GetPriceText(int price, bool notEnough) {
  return price < 0 ? "Buy" : GetColorText(GetColorCode(!notEnough), Format("{0:#,0}", price));
}

std::string UIHelper::GetSaleText(int tableId) {
  const int sale = DbShop::instance().GetInt(tableId, DbShop_Int::sale);
  return sale > 0 ? Format("{0}<size=27>%</size>\n<size=31>OFF</size>", sale) : "";
}

std::string UIHelper::GetRewardName(RewardType type) {
  return type == RewardType::Gold     ? GetLocalText(3)
         : type == RewardType::Gem    ? GetLocalText(2)
         : type == RewardType::Dust   ? GetLocalText(4)
         : type == RewardType::BoxKey ? GetLocalText(30818)
         : type == RewardType::Emoji  ? GetLocalText(30209)
                                      : "";
}

std::string UIHelper::GetRewardAmountToString(const RewardPack* info) {
  if (!info) return "";
  for (const int amount : {info->gem, info->gold, info->dust, info->box_key})
    if (amount >= 1) return GetPriceText(amount, false);
  if (!info->item_token.info.empty()) return GetLocalText(info->item_token.times == 1 ? 3279 : 3278);
  if (!info->elements.empty()) {
    int count = 0;
    for (const Element& element : info->elements) count += element.count;
    const int grade = info->elements[0].GetRewardGrade();
    return GetLocalText(grade == 2 ? 3291 : grade == 3 ? 3292 : 3290, count);
  }
  if (!info->hero_tokens.empty()) return GetLocalText(info->hero_tokens.size() == 3 ? 3275 : 3276);
  return "";
}

std::string UIHelper::GetRestTimeText(int time) {
  const std::string hours = time >= Hour ? Format("{0:D2}:", time / Hour) : "";
  return hours + Format("{0:D2}:{1:D2}", time % Hour / Minute, time % Minute);
}

std::string UIHelper::GetElapseTimeText(int time) {
  const int elapsed = std::max(0, ServerTimeUtil::instance().GetServerElapsedTime(time));
  if (elapsed >= 31 * Day) return GetLocalText(3328);
  if (elapsed >= Day) return GetLocalText(3262, elapsed / Day);
  if (elapsed >= Hour) return GetLocalText(3263, elapsed / Hour);
  return elapsed < Minute ? GetLocalText(3505) : GetLocalText(3264, elapsed / Minute);
}

std::string UIHelper::GetUserElapseTimeText(int time) {
  const int elapsed = std::max(0, ServerTimeUtil::instance().GetServerElapsedTime(time));
  if (elapsed >= 31 * Day) return GetLocalText(3328);
  if (elapsed >= Day) return GetLocalText(3262, elapsed / Day);
  return elapsed >= Hour / 2 ? GetLocalText(3263, elapsed / Hour) : GetLocalText(3329);
}

// ----------------------------------------------------------------------------------- colours and amounts

std::string UIHelper::GetTierColorHashCode(int tier) {
  constexpr const char* Colors[] = {"#FF9D3C", "#D1D1D1", "#FFE117", "#80D3EC",
                                    "#25FFBE", "#00DBFF", "#FF0065", "#6800FF"};
  return tier >= 1 && tier <= std::ssize(Colors) ? Colors[tier - 1] : "#FFFFFF";
}

std::string UIHelper::GetElementGradeColor(int grade) {
  return grade == 2 ? "0EA4FF" : grade == 3 ? "FF38FF" : grade == 4 ? "FF1D39" : "80E83E";
}

engine::Color UIHelper::GetHeroColor(int grade) {
  switch (grade) {
    case 2:
      return {0.145f, 0.608f, 1, 1};
    case 3:
      return {0.761f, 0.333f, 1, 1};
    case 4:
      return {1, 0.247f, 0.337f, 1};
    default:
      return {0.502f, 0.816f, 0.365f, 1};
  }
}

int UIHelper::GetCost(const RewardPack* info) {
  if (info)
    for (const int cost : {info->month_premium, info->gem, info->gold, info->dust, info->box_key})
      if (cost >= 1) return cost;
  return -1;
}

int UIHelper::GetRewardCount(RewardType type, const RewardPack* info) {
  if (!info) return 0;
  const auto range = [](int min, int plain, int max) {
    return max >= 1 ? max : min >= 1 ? min : std::max(plain, 0);
  };
  const auto sure = [](const std::vector<RewardToken>& tokens) {
    int sum = 0;
    for (const RewardToken& token : tokens)
      if (token.chance == 1) sum += token.max;
    return sum;
  };
  switch (type) {
    case RewardType::Gold:
      return range(info->gold_min, info->gold, info->gold_max);
    case RewardType::Gem:
      return range(info->gem_min, info->gem, info->gem_max);
    case RewardType::Dust:
      return range(info->dust_min, info->dust, info->dust_max);
    case RewardType::BoxKey:
      return info->box_key;
    case RewardType::HeroToken:
      return sure(info->hero_tokens);
    case RewardType::ItemToken: {
      if (info->items.empty()) return sure(info->item_tokens);
      int sum = 0;
      for (const Item& item : info->items) sum += item.token;
      return sum;
    }
    default:
      return 0;
  }
}

// ----------------------------------------------------------------------------------- names from the tables

std::string UIHelper::GetTierName(int tier) {
  return GetLocalText(DbTier::instance().GetLocalId(tier, DbTier_Local::name));
}
std::string UIHelper::GetItemName(int itemId) {
  return GetLocalText(DbItem::instance().GetLocalId(itemId, DbItem_Local::name));
}

// Rounded up to three decimals, but not for an error of the last bits.
static float SkillValue(int itemId, int level) {
  return std::ceil(DbItem::instance().GetItemSkillValue(itemId, level) * 1000 - 0.01f) / 1000;
}
std::string UIHelper::GetItemDesc(int itemId, int level) {
  return GetLocalText(DbItem::instance().GetLocalId(itemId, DbItem_Local::info), SkillValue(itemId, level));
}
std::string UIHelper::GetItemUpgradeDesc(int itemId, int level) {
  constexpr int Upgraded = 500;  // from an item's own text to that with both values
  return GetLocalText(DbItem::instance().GetLocalId(itemId, DbItem_Local::info) + Upgraded,
                      SkillValue(itemId, level), "2b7a5b", SkillValue(itemId, level + 1));
}

std::string UIHelper::GetRewardBoxName(int boxId) {
  return GetLocalText(DbBox::instance().GetLocalId(boxId, DbBox_Local::name));
}
std::string UIHelper::GetShopItemName(int shopId) {
  return GetLocalText(DbShop::instance().GetLocalId(shopId, DbShop_Local::name));
}
std::string UIHelper::GetRoomName(int roomId) {
  return GetLocalText(DbRoom::instance().GetLocalId(roomId, DbRoom_Local::name));
}
std::string UIHelper::GetRoomItemName(int itemId) {
  return GetLocalText(DbRoomItem::instance().GetLocalId(itemId, DbRoomItem_Local::name));
}
std::string UIHelper::GetRoomItemTypeName(int itemId) {
  const int type = DbRoomItem::instance().GetInt(itemId, DbRoomItem_Int::reward_type);
  return type >= 1 && type <= 5 ? GetLocalText(3281 + type) : "";
}
std::string UIHelper::GetRoomItemValue(int itemId) {
  const auto& table = DbRoomItem::instance();
  constexpr int Hp = 5;  // all others are shares
  return Format(table.GetInt(itemId, DbRoomItem_Int::reward_type) == Hp ? "+ {0}" : "+ {0:P1}",
                table.GetItemReward(itemId));
}
std::string UIHelper::GetGuideQuesDesc(int step) {
  return GetLocalText(DbTutorial::instance().GetLocalId(step, DbTutorial_Local::info));
}

std::string UIHelper::GetElementName(int elementTableId, bool fillColor) {
  if (elementTableId <= 0) return "";
  const auto& table = DbElement::instance();
  const std::string name = GetLocalText(table.GetLocalId(elementTableId, DbElement_Local::name));
  if (!fillColor) return name;
  return GetColorText('#' + GetElementGradeColor(table.GetInt(elementTableId, DbElement_Int::grade)), name);
}
std::string UIHelper::GetElementGradeName(int grade) {
  return grade == 2 ? "B" : grade == 3 ? "A" : grade == 4 ? "S" : "C";
}
std::string UIHelper::GetRankName(int rank) {
  return rank >= 1 && rank <= 6 ? GetLocalText(3142 + rank) : "";
}

std::string UIHelper::GetLanguageName(Localization local) {
  switch (local) {
    case Localization::english:
      return "English";
    case Localization::korean:
      return "한국어";
    case Localization::indonesian:
      return "Bahasa Indonesia";
    case Localization::chinese_simplified:
      return "中文(簡體)";
    case Localization::chinese_traditional:
      return "中文(繁體)";
    case Localization::vietnamese:
      return "tiếng Việt";
    case Localization::thai:
      return "ภาษาไทย";
    default:
      return "None";
  }
}

// ------------------------------------------------------------------------------------------------ heroes

static std::string HeroText(int heroId, DbHero_Local column) {
  return heroId > 0 ? UIHelper::GetLocalText(DbHero::instance().GetLocalId(heroId, column)) : "";
}
std::string UIHelper::GetHeroName(int heroTableId) { return HeroText(heroTableId, DbHero_Local::name); }
std::string UIHelper::GetHeroSkillName(int heroTableId) {
  return HeroText(heroTableId, DbHero_Local::abil_name);
}
std::string UIHelper::GetHeroSkillDesc(int heroTableId) {
  return HeroText(heroTableId, DbHero_Local::abil_info);
}
std::string UIHelper::GetHeroSkillItemName(int heroTableId) {
  return HeroText(heroTableId, DbHero_Local::skill_name);
}
std::string UIHelper::GetHeroSkillItemDesc(int heroTableId) {
  return HeroText(heroTableId, DbHero_Local::skill_info);
}

std::string UIHelper::GetHeroHpText(int heroId, int level) {
  return Format("{0} : {1}", GetLocalText(3038), DbHero::instance().GetHpValue(heroId, level));
}
std::string UIHelper::GetHeroHpValueText(int heroTableId, int level) {
  return Format("{0:#,0}", DbHero::instance().GetHpValue(heroTableId, level));
}
std::string UIHelper::GetHeroAbilityText(int heroId, int level) {
  return GetHeroSkillName(heroId) + GetLocalText(3041, level);
}
std::string UIHelper::GetHeroSkillAbilityText(int heroId, int level) {
  return GetLocalText(DbHero::instance().GetLocalId(heroId, DbHero_Local::skill_info),
                      DbHero::instance().GetSkillAbilityValue(heroId, level));
}
std::string UIHelper::GetSkillItemSpeedText(int heroId, int level) {
  return Format("{0} : {1}", GetLocalText(3039), DbHero::instance().GetSpeedValue(heroId, level));
}
std::string UIHelper::GetSkillAdditiveSpeedValueText(int heroTableId, int level) {
  return Format("{0:#,0}", DbHero::instance().GetSpeedValue(heroTableId, level));
}
std::string UIHelper::GetSkillAbilityValueText(int heroTableId, int level) {
  const int text = DbHero::instance().GetLocalId(heroTableId, DbHero_Local::skill_info);
  const bool plain = text == 704 || text == 705 || text == 707;  // all others are shares
  return Format(plain ? "{0}" : "{0:P1}", DbHero::instance().GetSkillAbilityValue(heroTableId, level));
}

// ------------------------------------------------------------------------------------------------ stages

std::string UIHelper::GetStageName(int mapTier) {
  std::string name;
  DbStage::instance().TryGetMapNameLocalStr(mapTier, 1, name);
  return name;
}
std::string UIHelper::GetStageName(int mapTier, int mapType) {
  return GetStageName(mapTier) + " - " + std::to_string(mapType);
}
std::string UIHelper::GetStageName(int mapTier, int mapType, bool rizUde) {
  return rizUde ? GetRizUdeLeagueStageName(mapType) : GetStageName(mapTier, mapType);
}
std::string UIHelper::GetRizUdeLeagueStageName(int mapType) {
  std::string name;
  DbStage::instance().TryGetMapNameLocalStr(DbStage::RIZUDE_MAP_TIER, mapType, name);
  return name;
}
std::string UIHelper::GetTutorialStageName(int tutorialNumber) {
  constexpr int TutorialText = 3512;
  return GetLocalText(TutorialText) + " - " + std::to_string(tutorialNumber);
}

// ------------------------------------------------------------------------------------------------- guild

std::string UIHelper::GetCircleItemName(int circleLvl) {
  constexpr int Texts[] = {927, 926, 929, 928, 930, 931, 932, 933};
  return circleLvl >= 1 && circleLvl <= std::ssize(Texts) ? GetLocalText(Texts[circleLvl - 1]) : "";
}

std::string UIHelper::GetCircleRankName(CircleMembership membership) {
  return membership == CircleMembership::Officer  ? GetColorText("#65CAFC", GetLocalText(3197))
         : membership == CircleMembership::Leader ? GetColorText("#FEDB0E", GetLocalText(3196))
                                                  : GetColorText("#FFFFFF", GetLocalText(3198));
}

std::string UIHelper::GetCircleBenefitDesc(int circleLv) {
  const auto bonus = [&](int text, DbCircleLv_Float column) {
    return GetLocalText(text) + "   " +
           GetColorText(Green, Format("+{0:P1}", DbCircleLv::instance().GetFloat(circleLv, column)));
  };
  switch (circleLv) {
    case 1:
    case 5:
      return bonus(3193, DbCircleLv_Float::spd_up) + "\n" + bonus(3194, DbCircleLv_Float::coin_up) + "\n" +
             bonus(3195, DbCircleLv_Float::point_up);
    case 2:
    case 6:
      return GetLocalText(3190);
    case 3:
    case 7:
      return GetLocalText(3189);
    case 4:
    case 8:
      return GetLocalText(3191) + "\n" + GetLocalText(3192);
    default:
      return "";
  }
}

}  // namespace Veltharn
