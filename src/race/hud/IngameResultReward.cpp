/*
 * Fills the reward rows of a race result: gold first, then the elements, and hides the rows left
 * over. The same rows are filled again after an ad, now with the doubled amounts.
 */
#include "race/hud/IngameResultReward.h"

#include "core/tables/DbElement.h"
#include "core/ui/UIHelper.h"

namespace Veltharn::Run::UI {

COMPONENT(IngameResultReward)
COMPONENT(IngameResultRewardSet)

void IngameResultReward::ShowElementRow(int element_id, int count, bool ad) {
  const int grade = DbElement::instance().GetInt(element_id, DbElement_Int::grade);
  _mainFrame->SetSprite(UIHelper::GetElementBaseFrame(grade));
  _bannerFrame->SetSprite(UIHelper::GetElementBannerFrame(grade));
  _gradeLabel->SetText(UIHelper::GetElementGradeName(grade));
  ShowRow(UIHelper::GetElementIcon(element_id), count, true, ad);
}

void IngameResultReward::ShowRow(SpriteRef sprite, int count, bool element, bool ad) {
  _elementFrameObj->SetActive(element);
  _coinFrameObj->SetActive(!element);
  _adRewardObj->SetActive(ad);
  _icon->SetSprite(sprite);
  // A plain reward starts from a cleared label. For an ad the old figure stays, so the label goes
  // on from 3 to 6.
  if (!ad) _count->Clear();
  _count->SetValue(count);
  _count->SetColor(ad ? engine::Color{0, 1, 0, 1} : engine::Color{});
  node().SetActive(true);
}

void IngameResultReward::Hide() {
  node().SetActive(false);
  _adRewardObj->SetActive(false);
}

void IngameResultRewardSet::Show(int coin, const std::vector<std::pair<int, int>>& elementIdCount,
                                 bool isReceiveAdReward) {
  size_t next = 0;
  const auto nextRow = [&]() -> IngameResultReward* {
    // Null entries in _rewards are skipped and use up no reward.
    while (next < _rewards.size())
      if (IngameResultReward* row = _rewards[next++].get()) return row;
    return nullptr;
  };
  // Rows are handed out by the same rules both times. Doubling keeps zero at zero, so each ad
  // amount meets the row that holds its plain amount.
  if (coin > 0) {
    IngameResultReward* row = nextRow();
    if (!row) return;
    isReceiveAdReward ? row->ShowAdReward(_coinSprite, coin) : row->Show(_coinSprite, coin);
  }
  for (const auto& [element_id, count] : elementIdCount) {
    if (count < 1) continue;
    IngameResultReward* row = nextRow();
    if (!row) return;
    isReceiveAdReward ? row->ShowAdElement(element_id, count) : row->ShowElement(element_id, count);
  }
  while (IngameResultReward* row = nextRow()) row->Hide();
}

}  // namespace Veltharn::Run::UI
