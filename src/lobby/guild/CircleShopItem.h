/*
 * Turns the id of a shop good into what the screens show of it. Nothing but the id is stored; the
 * rest is looked up at each call.
 */
#pragma once
#include "core/tables/DbCircleShop.h"
#include "core/user/RewardPack.h"
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// One good of the guild's shop, by its id.
struct CircleShopItem {
  int id = 0;

  const RewardPack* Pack() const { return DbCircleShop::instance().GetReward(id); }
  int Cost() const { return DbCircleShop::instance().GetInt(id, DbCircleShop_Int::cost_point); }
  std::string Name() const { return DbCircleShop::instance().GetLocalStr(id, DbCircleShop_Local::name); }
  Sprite Icon() const { return UIHelper::GetCircleShopItemIconSprite(id); }
  Sprite TokenIcon() const {
    return Pack() && !Pack()->hero_tokens.empty()
               ? UIHelper::GetHeroTokenSprite(Pack()->hero_tokens.front().grade)
               : nullptr;
  }
  // An id without a reward pack counts as Dust, so callers need no null check to ask for the type.
  RewardType Type() const { return Pack() ? Pack()->GetRewardType() : RewardType::Dust; }
  int Amount() const { return UIHelper::GetRewardCount(Type(), Pack()); }
  // Having exactly the price is enough: 100 points buy a good that costs 100.
  bool IsNotEnoughCost() const { return MyCircle().circle_point < Cost(); }
  std::string PriceText() const { return UIHelper::GetPriceText(Cost(), IsNotEnoughCost()); }
};

}  // namespace Veltharn::Outgame
