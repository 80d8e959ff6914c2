/*
 * Shows an item box with a grid of all items in the table and a tip for the one that was touched.
 * A cell only reports its id through onSelected; ItemGambleDetailUI keeps the one selected id,
 * marks the matching cell and has its view paint again. The view then places the tip by asking for
 * the selected cell's node. The id 0 stands for no selection all the way through, so closing the
 * tip is the same path as choosing an item.
 */
#include "core/tables/DbItem.h"
#include "core/ui/ScrollHelpers.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// One of the items that may be in the box.
class ItemGambleDetailItemUI : public Presenter {
 public:
  Signal<int> onSelected;

  bool Enter(int item_id, bool) override {
    _itemId = item_id;
    return Open();
  }
  void OnItemSelected() { onSelected(_itemId); }
  void SetActiveFrame(bool on);
  int ItemId() const { return _itemId; }

 private:
  int _itemId = 0;
};

class ItemGambleDetailItemView : public ViewOf<ItemGambleDetailItemUI> {
 public:
  Ref<Image> cardImage, itemImage;
  Ref<UiLabel> levelLabel;
  Ref<Node> selectObject;
  Ref<ClickButton> frameButton;
  FIELDS(View, cardImage, itemImage, levelLabel, selectObject, frameButton)

  void Initialized() override { Click(frameButton, &ItemGambleDetailItemUI::OnItemSelected); }
  void UpdateUI() override {
    const int id = _presenter->ItemId();
    const auto item = Data().GetUserItem(id);
    // An item the player doesn't own is shown at level 1.
    levelLabel->SetText(UIHelper::GetLevelText(item ? item->GetLevel() : 1, 17));
    itemImage->SetSprite(UIHelper::GetItemSprite(id));
    cardImage->SetSprite(UIHelper::GetCardFrame(DbItem::instance().GetGrade(id)));
  }
};

// An item box, and all that may be in it. A touch on an item tells what it does.
class ItemGambleDetailUI : public BoxUI {
 public:
  Ref<ItemGambleDetailItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  ItemGambleDetailUI() { _isListed = true; }
  void UpdateUI() override;
  void OnItemSelected(int id);
  void CloseToolTip() { OnItemSelected(0); }

  int SelectedItemId() const { return _selectedItemId; }
  // Needs a selected id that has a row. With no selection the id is 0, so test SelectedItemId()
  // before the call, as ShowToolTip does.
  Ref<Node> SelectedCell() const { return _uiDic[_selectedItemId]->node(); }
  int Times() const { return RewardModel() ? RewardModel()->item_token.times : 1; }

 protected:
  // Forgets the selection, so the screen doesn't come back with an old tip open.
  void Release() override { _selectedItemId = 0; }

 private:
  RowSet<int, ItemGambleDetailItemUI> _uiDic;
  int _selectedItemId = 0;
};

class ItemGambleDetailView : public ViewOf<ItemGambleDetailUI> {
 public:
  Ref<UiLabel> titleLabel, descLabel, costLabel, itemNameLabel, itemDescLabel;
  Ref<Image> itemImage, payTypeImage;
  Ref<ClickButton> confirmButton, toolTipButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> toolTipRect, arrowTopRect, arrowBottomRect;
  Ref<ScrollRectEventGetter> _scrollEventGetter;
  FIELDS(View, titleLabel, descLabel, costLabel, itemNameLabel, itemDescLabel, itemImage, payTypeImage,
         confirmButton, toolTipButton, closeButton, backgroundButton, toolTipRect, arrowTopRect,
         arrowBottomRect, _scrollEventGetter)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmButton, &BoxUI::BuyBox);
    const auto close = [this] { _presenter->CloseToolTip(); };
    On(toolTipButton->onClicked, close);
    // The tip is placed when the view paints and doesn't follow the scrolling cells, so the start
    // of a drag closes it.
    On(_scrollEventGetter->onBeginDrag, close);
  }
  void UpdateUI() override {
    titleLabel->SetText(_presenter->ItemName());
    descLabel->SetText(UIHelper::GetLocalText(3083, _presenter->Times()));
    itemImage->SetSprite(_presenter->ItemIcon());
    payTypeImage->SetSprite(_presenter->PayTypeIconSprite());
    payTypeImage->node().SetActive(_presenter->Price() > 0);
    costLabel->SetText(_presenter->PriceText());
    ShowToolTip(_presenter->SelectedItemId());
  }

 private:
  void ShowToolTip(int item);
};

COMPONENT(ItemGambleDetailItemUI)
COMPONENT(ItemGambleDetailItemView)
COMPONENT(ItemGambleDetailUI)
COMPONENT(ItemGambleDetailView)

void ItemGambleDetailItemUI::SetActiveFrame(bool on) {
  // The cast relies on the cell being paired with ItemGambleDetailItemView; another kind of view
  // here would be undefined behaviour.
  static_cast<ItemGambleDetailItemView&>(*_view).selectObject->SetActive(on);
}

// The finest items first, of one grade the newest.
void ItemGambleDetailUI::UpdateUI() {
  const DbItem& table = DbItem::instance();
  std::vector<int> ids(table.GetKeys().rbegin(), table.GetKeys().rend());
  // The keys are reversed first and the sort is stable, so within a grade the later key stays
  // ahead. Keys 1, 2, 3 with grades 2, 3, 2 become 3, 2, 1 and then 2, 3, 1.
  std::ranges::stable_sort(ids, std::greater(), [&](int id) { return table.GetGrade(id); });
  _uiDic.Set(itemTemplate, contentRect, ids, [this](ItemGambleDetailItemUI& cell, int id) {
    cell.onSelected.Set(this, [this](int item) { OnItemSelected(item); });
    cell.Enter(id, false);
    // A refill keeps the mark on the selected item, since the cells are set up anew here.
    cell.SetActiveFrame(id == _selectedItemId);
  });
  // Comes after the rows are set, because painting the tip asks for the selected cell.
  BoxUI::UpdateUI();
}

// Moves the mark and the tip without building the rows again. An id of 0 matches no cell, so it
// clears each mark and hides the tip.
void ItemGambleDetailUI::OnItemSelected(int id) {
  _selectedItemId = id;
  for (const auto& cell : _uiDic) cell.row->SetActiveFrame(cell.key == id);
  _view->UpdateUI();
}

// Below its item, or above one of the lower half; the arrow points at it.
void ItemGambleDetailView::ShowToolTip(int item) {
  toolTipRect->SetActive(item > 0);
  if (item < 1) return;
  itemNameLabel->SetText(UIHelper::GetItemName(item));
  itemDescLabel->SetText(UIHelper::GetItemDesc(item, 1));
  const Ref<Node> cell = _presenter->SelectedCell();
  const Node& window = *toolTipRect->parent();
  // The cell's place is measured from the middle of the window, so the sign of y tells the upper
  // half from the lower.
  const Vec2 at = window.ToLocal(cell->position()).xy() - window.box().center(), tip = toolTipRect->size();
  const bool below = at.y > 0;
  // Keeps the tip inside the window's sides. With a window 600 wide and a tip of 300 the room is
  // 150 either way, so a cell at 250 gets its tip at 150. The tip must not be wider than the
  // window, or the bounds of the clamp cross.
  const float room = (window.size().x - tip.x) / 2, x = std::clamp(at.x, -room, room);
  // Half of each height plus a gap of 8 sets the two edge to edge: a cell of 100 and a tip of 160
  // lie 138 apart.
  const float y = (cell->size().y + tip.y) / 2 + 8;
  toolTipRect->SetAnchored({x, at.y + (below ? -y : y)});
  arrowTopRect->SetActive(below);
  arrowBottomRect->SetActive(!below);
  // The arrow makes up for what the clamp took: with the cell at 250 and the tip at 150 it moves
  // 100 to the right and still points at the cell. Its height stays as laid out.
  arrowTopRect->SetAnchored({at.x - x, arrowTopRect->anchored().y});
  arrowBottomRect->SetAnchored({at.x - x, arrowBottomRect->anchored().y});
}

void OutgameController::ShowItemGambleItemDetail(int item_id) { Show<ItemGambleDetailUI>({}, item_id); }

}  // namespace Veltharn::Outgame
