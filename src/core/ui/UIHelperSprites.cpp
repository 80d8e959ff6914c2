#include "core/ResLoader.h"
#include "core/tables/DbCircleShop.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbTier.h"
#include "core/ui/UIHelper.h"
#include "core/user/Circle.h"
#include "core/user/RewardPack.h"
#include "engine/Text.h"

namespace Veltharn {

using Sprite = UIHelper::Sprite;

static Sprite Find(std::string_view name) { return ResLoader::instance().GetSprite(name); }

// The four grades are called alike wherever they have frames of their own.
static Sprite FindForGrade(const std::string& name, int grade) {
  return Find(name + (grade == 2 ? "Rare" : grade == 3 ? "Epic" : grade == 4 ? "Legend" : "Normal"));
}
static Sprite FindForGrade(int grade, std::initializer_list<const char*> names, const char* other) {
  return Find(grade >= 1 && grade <= std::ssize(names) ? names.begin()[grade - 1] : other);
}

// -------------------------------------------------------------------------------------- by grade or kind

Sprite UIHelper::GetCardFrame(int grade) { return Find("card_" + std::to_string(std::clamp(grade, 0, 4))); }
Sprite UIHelper::GetHeroTokenSprite(int grade) {
  return FindForGrade(
      grade, {"ico_hero_piece_normal", "ico_hero_piece_rare", "ico_hero_piece_epic", "ico_hero_piece_legend"},
      "ico_hero_piece");
}
Sprite UIHelper::GetHeroTokenFrameSprite(int grade) {
  return grade >= 1 && grade <= 4 ? FindForGrade("Ico_Frame_Hero_Piece_", grade) : Find("ico_hero_piece");
}
Sprite UIHelper::GetItemTokenSprite(int grade) {
  return FindForGrade(grade, {"ico_item_piece_normal", "ico_item_piece_rare", "ico_item_piece_epic"},
                      "ico_item_piece");
}
Sprite UIHelper::GetElementBaseFrame(int grade) { return FindForGrade("Frame_Element_", grade); }
Sprite UIHelper::GetElementBannerFrame(int grade) { return FindForGrade("Frame_Banner_Element_", grade); }
Sprite UIHelper::GetCircleChatHeroGradeFrame(int grade) { return FindForGrade("Frame_Chat_Hero_", grade); }
Sprite UIHelper::GetMatchRankIcon(int rank) {
  return Find("Ico_Rank_" + std::to_string(rank >= 1 && rank <= 5 ? rank : 6));
}
Sprite UIHelper::GetModeMiniFrame(int tableId) {
  if (tableId == DbStage::RIZUDE_MAP_TIER) return Find("Frame_Stage_06");
  return Find("Frame_Stage_0" + std::to_string(tableId >= 2 && tableId <= 5 ? tableId : 1));
}
Sprite UIHelper::GetRoomFrame(int tableId) {
  return FindForGrade(
      tableId,
      {"BG_Info_Brimhollow", "BG_Info_Horticulture", "BG_Info_Comic", "BG_Info_Game", "BG_Info_Occult"},
      "BG_Info_Brimhollow");
}
Sprite UIHelper::GetCircleMemberRankIcon(CircleMembership rank) {
  return Find(rank == CircleMembership::Officer  ? "Ico_Circle_Officer"
              : rank == CircleMembership::Leader ? "Ico_Circle_Master"
                                                 : "Ico_Circle_Member");
}
Sprite UIHelper::GetCircleRequestTypeIconSprite(CircleRequestType type) {
  return Find(type == CircleRequestType::Gold   ? "ico_coin"
              : type == CircleRequestType::Dust ? "ico_fortunestone"
                                                : "");
}
Sprite UIHelper::GetPayTypeIconSprite(bool isGem) { return Find(isGem ? "ico_gem" : "ico_coin"); }
Sprite UIHelper::GetTrophyIcon(bool active) { return Find(active ? "ico_trophy" : "Ico_trophy_deactive"); }
Sprite UIHelper::GetGoodsSprite(RewardType type) {
  return Find(type == RewardType::Gem       ? "icon_goods_gem"
              : type == RewardType::Dust    ? "icon_goods_fortunestone"
              : type == RewardType::Element ? "icon_goods_element"
                                            : "icon_goods_coin");
}
Sprite UIHelper::GetGoodsFrameSprite(RewardType type) {
  const bool black = type == RewardType::Element || type == RewardType::Dust;
  return Find(type == RewardType::Gem ? "Frame_Solid_Red" : black ? "Frame_Solid_Black" : "Frame_Solid_Grey");
}
Sprite UIHelper::GetSizeupSprite(RewardType rewardType) {
  return Find(rewardType == RewardType::Gold      ? "ico_coin_128"
              : rewardType == RewardType::Gem     ? "ico_gem_128"
              : rewardType == RewardType::Dust    ? "ico_fortunestone_128"
              : rewardType == RewardType::Element ? "ico_element_128"
                                                  : "");
}

static Sprite FindPocket(int grade) {
  return Find(grade == 2 ? "ico_pocket_b" : grade == 1 ? "ico_pocket_c" : "ico_pocket_a");
}

Sprite UIHelper::GetSprite(RewardType rewardType, int grade, int dbKey) {
  switch (rewardType) {
    case RewardType::Exp:
      return Find("ico_user_level");
    case RewardType::Gold:
    case RewardType::HeroTokenGold:
    case RewardType::ItemTokenGold:
      return Find("ico_coin");
    case RewardType::Gem:
      return Find("ico_gem");
    case RewardType::BoxKey:
      return Find("ico_badge");
    case RewardType::Dust:
      return Find("ico_fortunestone");
    case RewardType::Point:
      return Find("ico_trophy");
    case RewardType::Mileage:
      return Find("ico_mileage");
    case RewardType::HeroToken:
      return GetHeroTokenSprite(grade);
    case RewardType::ItemToken:
      return GetItemTokenSprite(grade);
    case RewardType::Element:
      return FindPocket(DbElement::instance().GetInt(dbKey, DbElement_Int::grade));
    case RewardType::CirclePoint:
      return Find("ico_circle_point");
    default:
      return nullptr;
  }
}
Sprite UIHelper::GetRewardIconFrame(RewardType rewardType, int grade) {
  const bool graded = rewardType == RewardType::HeroToken || rewardType == RewardType::ItemToken ||
                      rewardType == RewardType::Element;
  return graded ? GetRewardItemFrame(grade) : Find("Frame_Solid_LightPurple");
}
Sprite UIHelper::GetCostSprite(const RewardPack* info) {
  if (!info) return nullptr;
  return Find(info->gem >= 1    ? "ico_gem"
              : info->gold >= 1 ? "ico_coin"
              : info->dust >= 1 ? "ico_fortunestone"
                                : "");
}
Sprite UIHelper::GetRewardSprite(const RewardPack* info) {
  if (!info) return nullptr;
  if (info->gem >= 1) return Find("ico_gem_128");
  if (info->gold >= 1) return Find("ico_coin_128");
  if (info->dust >= 1) return Find("ico_fortunestone_128");
  if (info->box_key >= 1) return Find("ico_badge");
  if (!info->emojis.empty()) return GetEmoticonSprite(info->emojis[0]);
  if (!info->item_token.info.empty())
    return Find(info->item_token.times == 1 ? "shop_itembox_002" : "shop_itembox_001");
  if (!info->elements.empty()) return FindPocket(info->elements[0].GetRewardGrade());
  if (!info->hero_tokens.empty())
    return Find(info->hero_tokens.size() == 3 ? "shop_Herobox_001" : "shop_Herobox_002");
  return nullptr;
}

// ------------------------------------------------------------------------------------------------- by id

Sprite UIHelper::GetCircleBadgeSprite(int badgeId) { return Find("circle_badge" + std::to_string(badgeId)); }
Sprite UIHelper::GetCircleItemSprite(int itemId) { return Find("circle00" + std::to_string(itemId)); }
Sprite UIHelper::GetModeStageFrame(int tableId) {
  return Find(engine::Format("Frame_Mode_Stage_{0:00}", tableId));
}
Sprite UIHelper::GetCountryIcon(const std::string& code) { return Find(engine::ToUpperAscii(code)); }

// The picture that a table's row names.
template <class Table, class Column>
static Sprite Find(const Table& table, int id, Column column) {
  return Find(table.GetStr(id, column));
}

Sprite UIHelper::GetTierSprite(int tier) { return Find(DbTier::instance(), tier, DbTier_Str::icon); }
Sprite UIHelper::GetHeroSprite(int heroTableId) {
  return Find(DbHero::instance(), heroTableId, DbHero_Str::icon);
}
Sprite UIHelper::GetEmblemHeroIcon(int heroId) {
  return Find(DbHero::instance(), heroId, DbHero_Str::emblem_icon);
}
Sprite UIHelper::GetHeroAbilityIconSprite(int heroId) {
  return Find(DbHero::instance(), heroId, DbHero_Str::abil_icon);
}
Sprite UIHelper::GetHeroSkillDescIcon(int heroTableId) {
  return Find(DbHero::instance(), heroTableId, DbHero_Str::abil_desc_icon);
}
Sprite UIHelper::GetHeroSkillItemSprite(int heroId) {
  return Find(DbHero::instance(), heroId, DbHero_Str::skill_icon);
}
Sprite UIHelper::GetHeroSkillItemAbilitySprite(int heroId) {
  return Find(DbHero::instance(), heroId, DbHero_Str::skill_abil_icon);
}
Sprite UIHelper::GetItemSprite(int itemId) { return Find(DbItem::instance(), itemId, DbItem_Str::icon); }
Sprite UIHelper::GetElementIcon(int elementTableId) {
  return Find(DbElement::instance(), elementTableId, DbElement_Str::icon);
}
Sprite UIHelper::GetShopItemIconSprite(int shopId) {
  return Find(DbShop::instance(), shopId, DbShop_Str::icon);
}
Sprite UIHelper::GetBoxOpenIconSprite(int shopId) {
  return Find(DbShop::instance().GetStr(shopId, DbShop_Str::icon) + "_2");
}
Sprite UIHelper::GetCircleShopItemIconSprite(int shopId) {
  return Find(DbCircleShop::instance(), shopId, DbCircleShop_Str::icon);
}
Sprite UIHelper::GetCircleBoxOpenIconSprite(int shopId) {
  return Find(DbCircleShop::instance().GetStr(shopId, DbCircleShop_Str::icon) + "_2");
}
Sprite UIHelper::GetEmoticonSprite(int emoticonId) {
  return Find(DbEmoji::instance(), emoticonId, DbEmoji_Str::icon);
}
Sprite UIHelper::GetQuestTypeIconSprite(int type) {
  return Find(DbQuestType::instance(), type, DbQuestType_Str::icon);
}
Sprite UIHelper::GetRoomItemSprite(int item_id) {
  return Find(DbRoomItem::instance(), item_id, DbRoomItem_Str::icon);
}
Sprite UIHelper::GetRoomItemIcon(int item_id) {
  return Find("ico_" + DbRoomItem::instance().GetStr(item_id, DbRoomItem_Str::icon));
}
Sprite UIHelper::GetEmblemBackFrame(int tableId) {
  return Find(DbRizUdeReward::instance(), tableId, DbRizUdeReward_Str::icon_back);
}
Sprite UIHelper::GetModeStageIcon(int mapTier, int mapType) {
  std::string icon;
  DbStage::instance().TryGetMapIconStr(mapTier, mapType, icon);
  return Find(icon);
}

}  // namespace Veltharn
