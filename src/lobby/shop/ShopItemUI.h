// Whatever shows one row of the shop's table: its card in a list, its popup, the result of buying it.
#pragma once
#include "core/tables/DbShop.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class ShopItemUI : public Presenter {
 public:
  bool Enter(int item_id, bool) override {
    _itemId = item_id;
    return Open();
  }

  int ItemId() const { return _itemId; }
  std::string ItemName() const { return UIHelper::GetShopItemName(_itemId); }
  Sprite ItemIcon() const { return UIHelper::GetShopItemIconSprite(_itemId); }

  // Null when the table has none.
  const RewardPack* CostModel() const { return DbShop::instance().GetCost(_itemId); }
  const RewardPack* RewardModel() const { return DbShop::instance().GetReward(_itemId); }
  std::vector<int> GradeList() const;  // of the tokens that may come
  Sprite CardFrame() const {           // of the best of them
    const std::vector<int> grades = GradeList();
    return UIHelper::GetCardFrame(grades.empty() ? 1 : std::ranges::max(grades));
  }

  // --- what it costs; -1: no money
  int Price() const { return UIHelper::GetCost(CostModel()); }
  std::string PriceText(bool warns = true) const {
    constexpr int Free = 30803;
    return AdModel() ? UIHelper::GetLocalText(Free)
                     : UIHelper::GetPriceText(Price(), warns && !IsEnoughPrice());
  }
  Sprite PayTypeIconSprite() const { return UIHelper::GetCostSprite(CostModel()); }
  bool IsInGems() const { return CostModel() && CostModel()->gem > 0; }
  bool IsEnoughPrice() const;

  // --- or the place whose ads pay for it; null: none
  std::shared_ptr<Ad> AdModel() const { return CostModel() ? Data().GetUserAd(CostModel()->ad) : nullptr; }
  bool CanRewarded() const { return AdModel() && AdModel()->canRewarded(); }
  bool IsCooling() const { return AdModel() && !AdModel()->canRewarded(); }
  std::string CoolingText() const;  // until the next ad; after the last one until the next day

 protected:
  // Buys it, or leads to where money is to be had.
  void Buy(
      std::function<void(int shop_id)> done, std::function<void()> refused = [] {});

  int _itemId = 0;
};

// A box: what comes out of it is a show of its own.
class BoxUI : public ShopItemUI {
 public:
  void BuyBox();
};

std::string GetRangeText(int min, int max);  // "x 1 ~ 2", or "x 2"

// Of the widgets for the four grades those that are in the list show.
void ShowGrades(const std::vector<Ref<Node>>& labels, const std::vector<int>& grades);

// Shows an ad and goes on when it was watched to its end; at once for players without ads. Otherwise it says
// why nothing comes, and answers false.
void WatchAd(int ad_id, const std::function<void()>& watched, const DataMngr::Callback& answer);

Sprite GetRewardBoxSprite(bool open);  // of the player's tier

}  // namespace Veltharn::Outgame
