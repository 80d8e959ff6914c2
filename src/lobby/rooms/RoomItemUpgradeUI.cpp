/*
 * Shows one piece of furniture, either just to look at or to buy, with the buying screen and view
 * derived from the plain ones. ShowRoomUpgrade picks the screen; Enter stores room, item and slot,
 * and the views read them back through their presenter on each redraw. The buying path checks gold
 * first, then elements, and sends the request only when both suffice. Its success handler passes
 * the new piece on to the lobby and closes the screen.
 */
#include "core/tables/DbRoomItem.h"
#include "lobby/progression/ElementNeedItemUI.h"
#include "lobby/rooms/RoomUI.h"

namespace Veltharn::Outgame {

// A piece of furniture and what it brings.
class RoomItemDetailUI : public ListedPresenter {
 public:
  bool Enter(int room_id, int item_id, int slot_id, bool) {
    _roomId = room_id;
    _itemId = item_id;
    _slotId = slot_id;
    return Open();
  }
  void OnConfirm() { Exit(false); }

  int RoomId() const { return _roomId; }
  int ItemId() const { return _itemId; }

 protected:
  int _roomId = 0, _itemId = 0, _slotId = 0;
};

class RoomItemDetailView : public ViewOf<RoomItemDetailUI> {
 public:
  Ref<UiLabel> titleLabel, descLabel;
  Ref<Image> infoImage, itemImage;  // its room; the piece itself
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<ClickButton> confirmedButton;
  FIELDS(View, titleLabel, descLabel, infoImage, itemImage, closeButton, backgroundButton, confirmedButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmedButton, &RoomItemDetailUI::OnConfirm);
  }
  void UpdateUI() override {
    const int item = _presenter->ItemId();
    const auto& table = DbRoomItem::instance();
    titleLabel->SetText(UIHelper::GetRoomItemName(item));
    // The reward value is handed over as an argument for the localized description, so the text
    // and the number from the table stay together.
    descLabel->SetText(
        UIHelper::GetLocalText(table.GetLocalId(item, DbRoomItem_Local::desc), table.GetItemReward(item)));
    infoImage->SetSprite(UIHelper::GetRoomFrame(_presenter->RoomId()));
    itemImage->SetSprite(UIHelper::GetRoomItemSprite(item));
  }
};

// One that is still to be bought, for gold and elements.
class RoomItemUpgradeUI : public RoomItemDetailUI {
 public:
  Ref<ElementNeedItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  void Exit(bool) override {  // an open tooltip closes first
    // A call that finds a tooltip open only hides it; the screen itself stays until the next call.
    // While input is blocked, nothing happens at all, not even to the tooltip.
    if (CanInput() && !HideAllToolTip()) Close();
  }
  void UpdateUI() override;
  void OnUpdateRoomItem();
  bool HideAllToolTip() { return _uiDic.HideAllToolTip(); }

  int NeedGold() const { return DbRoomItem::instance().GetInt(_itemId, DbRoomItem_Int::gold); }
  // Having exactly the price is enough: with 500 gold and a price of 500, 500 < 500 is false and
  // the purchase may go on.
  bool IsNotEnoughGold() const { return Data().user()->gold < NeedGold(); }

 private:
  ElementRows _uiDic;
};

class RoomItemUpgradeView : public RoomItemDetailView {
 public:
  Ref<UiLabel> priceLabel;
  Ref<ClickButton> upgradeButton, frameButton;
  FIELDS(RoomItemDetailView, priceLabel, upgradeButton, frameButton)

  void Initialized() override {
    RoomItemDetailView::Initialized();
    // The view is typed on the base presenter, so handlers receive a RoomItemDetailUI and have to
    // go through Upgrade to reach the buying methods.
    Click(upgradeButton, [](RoomItemDetailUI& screen) { Upgrade(screen).OnUpdateRoomItem(); });
    Click(frameButton, [](RoomItemDetailUI& screen) { Upgrade(screen).HideAllToolTip(); });
  }
  void UpdateUI() override {
    RoomItemDetailView::UpdateUI();
    const RoomItemUpgradeUI& screen = Upgrade(*_presenter);
    priceLabel->SetText(UIHelper::GetPriceText(screen.NeedGold(), screen.IsNotEnoughGold()));
  }

 private:
  // The cast is unchecked: this view must only be paired with a RoomItemUpgradeUI, otherwise the
  // behaviour is undefined.
  static RoomItemUpgradeUI& Upgrade(RoomItemDetailUI& screen) {
    return static_cast<RoomItemUpgradeUI&>(screen);
  }
};

COMPONENT(RoomItemDetailUI)
COMPONENT(RoomItemDetailView)
COMPONENT(RoomItemUpgradeUI)
COMPONENT(RoomItemUpgradeView)

void RoomItemUpgradeUI::UpdateUI() {
  // `needs` holds the places 0 to 2 in the item's table row, not element ids, because both the id
  // and the amount are looked up by place. Places with no amount get no row: amounts 5, 0, 2 give
  // {0, 2} and so two rows.
  const auto& table = DbRoomItem::instance();
  std::vector<int> needs;
  for (int i = 0; i < 3; ++i)
    if (table.GetItemElementAmount(_itemId, i) > 0) needs.push_back(i);
  _uiDic.Set(itemTemplate, contentRect, needs, [&](ElementNeedItemUI& row, int i) {
    row.Enter(table.GetNeedElementId(_itemId, i), table.GetItemElementAmount(_itemId, i), 0, _itemId, i,
              false);
  });
  Presenter::UpdateUI();
}

void RoomItemUpgradeUI::OnUpdateRoomItem() {
  // Exit closes the screen only if it finds no open tooltip, so they are cleared before a purchase
  // that ends with Exit.
  HideAllToolTip();
  // Lack of gold ends the attempt here, so missing elements are not looked at until the gold
  // suffices.
  if (IsNotEnoughGold()) return OfferShop(3242, [] { Lobby().HideRooms(); });
  std::vector<Element> missing;
  // Unused places need no test of their own, as an amount of 0 can never be short. With 5 needed
  // and 3 owned, the entry asks for 2.
  for (int i = 0; i < 3; ++i)
    if (const int count = MissingElements(_itemId, i)) {
      Element& element = missing.emplace_back();
      element.element_id = DbRoomItem::instance().GetNeedElementId(_itemId, i);
      element.count = count;
    }
  // All shortages are collected first so that they are offered together; the piece itself is not
  // bought in this call.
  if (!missing.empty()) return Lobby().ShowElementPurchase(0, missing);
  // Room and slot are copied into the second callback when the request is made, so the lobby is
  // told about the place that was paid for even if this screen's fields have changed by then.
  Request([this](auto answer) { Data().BuyRoomItem(_roomId, _slotId, answer); },
          [this, room = _roomId, slot = _slotId] {
            Lobby().UpgradeRoomItem(room, slot);
            Lobby().Redraw();
            Lobby().OnUserMoneyChanged();
            Exit(false);
          });
}

// Both screens take the same three ids. Only the buying screen gets a callback, since only there
// can a room become complete.
void OutgameController::ShowRoomUpgrade(bool hasItem, int room_id, int item_id, int slot_id) {
  if (hasItem)
    Show<RoomItemDetailUI>({}, room_id, item_id, slot_id);
  else
    Show<RoomItemUpgradeUI>([this] { CheckRoomComplete(); }, room_id, item_id, slot_id);
}
void OutgameController::HideRoomDetail() { Hide<RoomItemDetailUI>(); }
void OutgameController::HideRoomUpgrade() { Hide<RoomItemUpgradeUI>(); }
void OutgameController::UpdateRoomUpgrade() { Update<RoomItemUpgradeUI>(); }

}  // namespace Veltharn::Outgame
