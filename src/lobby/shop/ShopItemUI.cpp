/*
 * Works out what a row of the shop table offers and costs, and carries out its purchase. Buy
 * checks the balance before it sends a request, and BuyBox builds on it to choose the box opening
 * that follows. The free functions serve other screens too, with WatchAd as the gate in front of
 * rewards paid by an ad.
 */
#include "lobby/shop/ShopItemUI.h"

#include "core/ResLoader.h"
#include "core/ServerTimeUtil.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// Item tokens are looked at only when there are no hero tokens. Duplicates are kept, and a row
// without a reward gives an empty list.
std::vector<int> ShopItemUI::GradeList() const {
  std::vector<int> grades;
  if (const RewardPack* reward = RewardModel())
    for (const RewardToken& token :
         reward->hero_tokens.empty() ? reward->item_token.info : reward->hero_tokens)
      grades.push_back(token.grade);
  return grades;
}

bool ShopItemUI::IsEnoughPrice() const {
  const RewardPack* cost = CostModel();
  if (!cost) return false;
  // A cost without gems is compared in gold, so a price of 0 can be met with an empty purse.
  return IsInGems() ? Data().user()->gem >= cost->gem : Data().user()->gold >= cost->gold;
}

// Needs an AdModel(), which is used unchecked; ask IsCooling() first.
std::string ShopItemUI::CoolingText() const {
  const auto ad = AdModel();
  return UIHelper::GetRestTimeText(
      ad->canRestCount() < 1 ? ServerTimeUtil::instance().GetPeriodRestTime(ad->period()) : ad->restTime());
}

void ShopItemUI::Buy(std::function<void(int shop_id)> done, std::function<void()> refused) {
  constexpr int NoGems = 3232, NoGold = 3242;
  if (!IsEnoughPrice()) return OfferShop(IsInGems() ? NoGems : NoGold);
  // The id is copied, so the callback doesn't depend on what this presenter shows by then.
  Request([this](auto answer) { Data().Buy(_itemId, answer); }, [done, id = _itemId] { done(id); }, refused);
}

void BoxUI::BuyBox() {
  Buy([this](int shop_id) {
    OutgameController& lobby = Lobby();
    lobby.Redraw();
    if (Data().GetRewards().empty()) return lobby.OnUserMoneyChanged();
    const RewardPack* reward = DbShop::instance().GetReward(shop_id);
    if (reward && reward->GetRewardType() == RewardType::ItemToken)
      lobby.ShowItemGambleBoxOpen(shop_id, true, reward->item_token.times > 1);
    else
      lobby.ShowHeroGambleBoxOpen(shop_id, true, false);
    onExit = {};  // these rewards fly when their own result closes
    Exit(false);
  });
}

std::string GetRangeText(int min, int max) {
  return min < max ? Format("x {0:#,0} ~ {1:#,0}", min, max) : UIHelper::GetGainAmountText(max);
}

void ShowGrades(const std::vector<Ref<Node>>& labels, const std::vector<int>& grades) {
  // Label i stands for grade i + 1: grades {1, 3} show the labels 0 and 2 and hide the rest.
  for (size_t i = 0; i < labels.size(); ++i)
    labels[i]->SetActive(std::ranges::find(grades, static_cast<int>(i) + 1) != grades.end());
}

void WatchAd(int ad_id, const std::function<void()>& watched, const DataMngr::Callback& answer) {
  constexpr int NoAd = 3508, NotFinished = 3509, NoneToday = 3510;
  if (Data().user()->ad_free) return watched();
  // Failures answer here. On success `answer` is left alone, so `watched` has to pass it on
  // itself.
  const auto fail = [answer](int text) {
    OutgameHelper::ShowWarningMessage(text);
    answer(false);
  };
  const auto ad = Data().GetUserAd(ad_id);
  if (ad && ad->canRestCount() < 1) return fail(NoneToday);
  if (!ad || !ad->isLoaded()) return fail(NoAd);
  Data().ShowAd(ad_id, [=](bool earned) { earned ? watched() : fail(NotFinished); });
}

Sprite GetRewardBoxSprite(bool open) {
  constexpr int Kinds = 4;
  // Tiers outside the pictures take the nearest: 0 becomes 1, 7 becomes 4.
  const int kind = std::clamp(Data().user()->tier, 1, Kinds);
  return ResLoader::instance().GetSprite("reward_box_" + std::to_string(kind) + (open ? "_open" : ""));
}

}  // namespace Veltharn::Outgame
