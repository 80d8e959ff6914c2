#include "lobby/progression/Growth.h"

namespace Veltharn::Outgame {

// One item, owned or not.
class ItemInfoUI : public GrowthInfoUI<ItemGrowth> {
 public:
  bool Enter(int item_id, bool) override {
    _id = item_id;
    return Open();
  }
  void OnLevelUp() {
    if (IsEnoughGold()) return RequestLevelUp();
    OfferShop(3232);
  }
};

class ItemInfoView : public GrowthInfoView<ItemInfoUI> {
 public:
  Ref<UiLabel> nameLabel, descLabel, levelLabel;
  Ref<Image> itemImage;
  Ref<ExitButton> cancelButton;
  Ref<Node> arrowObject;
  FIELDS(GrowthInfoView, nameLabel, descLabel, levelLabel, itemImage, cancelButton, arrowObject)

  void Initialized() override {
    GrowthInfoView::Initialized();
    ExitBy(cancelButton);
  }
  void UpdateUI() override {
    const int id = _presenter->Id(), level = _presenter->Level();
    const std::shared_ptr<Item> item = _presenter->Model();
    const bool grows = item && item->CanLevelUp();
    ShowGrowth(grows, item && item->IsMaxLevel());
    arrowObject->SetActive(grows);
    itemImage->SetSprite(UIHelper::GetItemSprite(id));
    nameLabel->SetText(UIHelper::GetItemName(id));
    levelLabel->SetText(UIHelper::GetLevelText(level, 32));
    // What an item does every few seconds is not said by the text with both values.
    const bool repeats = DbItem::instance().GetInt(id, DbItem_Int::type) == 1;
    const std::string now = UIHelper::GetItemDesc(id, level), next = UIHelper::GetItemUpgradeDesc(id, level);
    descLabel->SetText(!grows ? now : repeats ? now + "\n\n" + next : next);
  }
};

COMPONENT(ItemInfoUI)
COMPONENT(ItemInfoView)

void OutgameController::ShowItemDetail(int item_id) { Show<ItemInfoUI>({}, item_id); }
void OutgameController::UpdateItemDetail() { Update<ItemInfoUI>(); }

}  // namespace Veltharn::Outgame
