// Name, deck, guide, quests, timed rewards, shop and season pass.
#include "GameServer.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTutorial.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/Text.h"

namespace Veltharn::server {

bool GameServer::ChangeName() {
  const std::string name = Text("name");
  if (name == user_.name) return true;  // has been paid; the answer to the first try is still on its way
  if (name.empty() || engine::Utf16Length(name) > LongestName ||
      !user_.Pay(0, Enviroment_Variable::NAME_CHANGE_GEM_COST))
    return false;
  user_.name = name;
  return true;
}

bool GameServer::SetDeck() { return request_["deck"].Read(user_.deck) && user_.deck.IsValid(); }

// Most steps are things done on the device; only their order can be checked here.
bool GameServer::Tutorial() {
  const DbTutorial& steps = DbTutorial::instance();
  if (Int("tutorial") != user_.tutorial || !steps.HasData(user_.tutorial)) return false;
  user_.Grant(steps.GetReward(user_.tutorial++));
  return true;
}

bool GameServer::CompleteQuest() {
  const auto quest = user_.GetQuest(Int("quest_type"));
  if (!quest || !quest->canRewarded()) return false;
  user_.Grant(DbQuest::instance().GetReward(quest->quest_id()));
  ++Field(*quest, "step");
  quest->timer = Now();
  return true;
}

bool GameServer::BuyEmoji() {
  const DbEmoji& table = DbEmoji::instance();
  const int id = Int("emoji");
  if (!table.IsSold(id) || user_.HasEmoji(id) || !user_.Pay(0, table.GetCost(id))) return false;
  RewardPack pack;
  pack.emojis.push_back(id);
  user_.Grant(&pack);
  return true;
}

bool GameServer::TimeReward() {
  const bool ad = Flag("ad");
  if (!user_.CanGetTimeReward() || (ad && !(user_.WatchAd(DbAd::TIME_REWARD) || user_.ad_free))) return false;
  int gold, gem, dust, element;
  user_.GetTimeReward(gold, gem, dust, element);
  const int times = ad ? 2 : 1;
  Add(user_.gold, times * gold);
  Add(user_.gem, times * gem);
  Add(user_.dust, times * dust);
  for (int i = 0; i < times * element; ++i) {
    constexpr int Common = 1, Fine = 2;
    int id;
    if (DbElement::instance().TrySelectRandomElement(Draw(0, 3) ? Common : Fine, id)) user_.AddElement(id, 1);
  }
  user_.time_reward_timer = Now();
  return true;
}

bool GameServer::SeasonReward() {
  if (!user_.CanGetSeasonReward()) return false;
  Add(user_.gem, DbTier::instance().GetInt(user_.past_tier, DbTier_Int::reward_gem));
  user_.season_reward_timer = Now();
  user_.tier_rewards.push_back(user_.past_season);
  return true;
}

bool GameServer::Ad() {
  const int id = Int("ad_id");
  if (!user_.WatchAd(id)) return false;
  const DbShop& shop = DbShop::instance();
  for (const int offer : shop.GetShopItemId(DbShop::AdOffers))
    if (const RewardPack* cost = shop.GetCost(offer); cost && cost->ad == id)
      user_.Grant(shop.GetReward(offer));
  user_.Grant(DbAd::instance().GetCachedRewardPack(id));
  return true;
}

// --- shop

bool GameServer::Buy() {
  constexpr int OpenedHeroBoxes = 27, OpenedItemBoxes = 28;
  constexpr int GemMileage = 10, GoldForMileage = 5, PremiumDays = 30;
  const DbShop& shop = DbShop::instance();
  const int id = Int("shop_id"), tab = shop.GetInt(id, DbShop_Int::tab);
  const RewardPack* cost = shop.GetCost(id);
  if (!cost || !user_.Pay(cost->gold, cost->gem, cost->dust) || (cost->ad > 0 && !user_.WatchAd(cost->ad)))
    return false;
  if (cost->month_premium > 0) {
    if (user_.GetMonthPremiumCount() < 1) return false;
    --user_.month_premium;
  }
  if (id == DbShop::MONTH_PACKAGE_ID) {
    if (user_.month_premium > 0) return false;  // the present one goes first
    user_.month_premium = PremiumDays;
    user_.month_premium_timer = Now();
    std::erase_if(user_.taken_back, [](const TakenBackTime& known) { return known.what == "premium"; });
    user_.season_pass.has_pass = true;  // nothing else sells the pass
  }
  if (id >= DbShop::AD_REMOVE_PACKAGE_ID && id <= DbShop::SECOND_GEM_PACKAGE_ID) {
    if (std::find(user_.packages.begin(), user_.packages.end(), id) != user_.packages.end()) return false;
    user_.packages.push_back(id);
    if (id == DbShop::AD_REMOVE_PACKAGE_ID) user_.ad_free = true;
  }

  const RewardPack* reward = shop.GetReward(id);
  user_.Grant(reward);
  if (tab == DbShop::HeroBoxes) user_.AddProgress(OpenedHeroBoxes, 1);
  if (tab == DbShop::ItemBoxes && reward)
    user_.AddProgress(OpenedItemBoxes, std::max(reward->item_token.times, 1));
  if (tab == DbShop::HeroBoxes || tab == DbShop::ItemBoxes)
    Add(user_.mileage, int64_t{cost->gem} * GemMileage + cost->gold / GoldForMileage);
  return true;
}

// --- season pass

bool GameServer::GetSeasonPass() {
  const DbSeasonPass& steps = DbSeasonPass::instance();
  SeasonPass pass = user_.season_pass;
  for (const int id : steps.GetKeys())
    pass.infos.push_back({id, steps.GetInt(id, DbSeasonPass_Int::point),
                          steps.GetStr(id, DbSeasonPass_Str::free_reward),
                          steps.GetStr(id, DbSeasonPass_Str::pass_reward)});
  answer_ = engine::ToJson(pass);
  return true;
}

bool GameServer::SeasonPassFree() {
  const int id = Int("pass_id");
  if (!user_.season_pass.CanFreeReward(id)) return false;
  Field<uint32_t>(user_.season_pass, "free_flag") |= 1u << (id - 1);
  user_.Grant(DbSeasonPass::instance().GetFreeReward(id));
  return true;
}

bool GameServer::SeasonPassPaid() {
  const int id = Int("pass_id");
  if (!user_.season_pass.CanPassReward(id)) return false;
  Field<uint32_t>(user_.season_pass, "pass_flag") |= 1u << (id - 1);
  user_.Grant(DbSeasonPass::instance().GetPassReward(id));
  return true;
}

}  // namespace Veltharn::server
