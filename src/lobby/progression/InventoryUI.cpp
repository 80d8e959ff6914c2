#include "core/tables/DbElement.h"
#include "engine/ui/ScrollView.h"
#include "lobby/progression/ElementNeedItemUI.h"

namespace Veltharn::Outgame {

// One stack of elements.
class InventoryItemUI : public Presenter {
 public:
  Ref<Node> selectFrame, checkImage;
  FIELDS(Presenter, selectFrame, checkImage)

  Signal<int> onNotify;  // with the element's id

  bool Enter(int element_id, bool) override {
    _itemId = element_id;
    return Open();
  }
  void SetActiveSelectFrame(bool flag) { selectFrame->SetActive(flag); }
  void SetActiveCheck(bool flag) { checkImage->SetActive(flag); }
  int ItemId() const { return _itemId; }

 private:
  int _itemId = 0;
};

class InventoryItemView : public ViewOf<InventoryItemUI> {
 public:
  Ref<UiLabel> gradeLabel, amountLabel;
  Ref<Image> itemImage, frameImage, bannerImage;
  Ref<ClickButton> selectButton;
  FIELDS(View, gradeLabel, amountLabel, itemImage, frameImage, bannerImage, selectButton)

  void Initialized() override {
    Click(selectButton, [](InventoryItemUI& row) { row.onNotify(row.ItemId()); });
  }
  void UpdateUI() override {
    const auto own = Data().GetUserElement(_presenter->ItemId());
    ShowElement(_presenter->ItemId(), itemImage, frameImage, bannerImage, gradeLabel);
    amountLabel->SetText(UIHelper::GetGainAmountText(own ? own->count : 0));
  }
};

// A whole stack that is to be crushed with others.
class ExtractionItemUI : public Presenter {
 public:
  Ref<UiLabel> countLabel, gradeLabel;
  Ref<Image> itemImage, itemFrameImage, itemBannerImage;
  FIELDS(Presenter, countLabel, gradeLabel, itemImage, itemFrameImage, itemBannerImage)

  ExtractionItemUI() { _hasView = false; }
  bool Enter(int element_id, int count, bool) {
    ShowElement(element_id, itemImage, itemFrameImage, itemBannerImage, gradeLabel);
    countLabel->SetText(Format("x{0:#,0}", count));
    return Open();
  }
  void UpdateUI() override {}
};

// All elements of the player. Here they are crushed into dust: some of one kind, or several whole stacks.
class InventoryUI : public ListedPresenter {
 public:
  enum EMode { Unselected, Single, Batch };
  static constexpr size_t MAX_BATCH_ITEM_COUNT = 8;

  Ref<InventoryItemUI> inventoryItemTemplate;
  Ref<engine::ScrollView> myScrollRect;
  Ref<Node> inventoryRect, emptyObject, batchContent;
  Ref<ExtractionItemUI> batchItemTemplate;
  FIELDS(Presenter, inventoryItemTemplate, myScrollRect, inventoryRect, emptyObject, batchContent,
         batchItemTemplate)

  void UpdateUI() override;
  void OnItemSelected(int id);
  void OnModeSingleToBatch() { Choose(Batch); }
  void OnModeBatchToSingle() { Choose(Unselected); }
  void SetExtractionCount(int count) {
    _extractionCount = std::clamp(count, 0, ElementCount(_itemSelectedId));
    _view->UpdateUI();
  }
  void IncreaseExtrationAmount() { SetExtractionCount(_extractionCount + 1); }
  void DecreaseExtrationAmount() { SetExtractionCount(_extractionCount - 1); }
  void OnElementSell();

  EMode Mode() const { return _mode; }
  int ItemSelectedId() const { return _itemSelectedId; }
  int ExtractionCount() const { return _extractionCount; }
  int ElementCount(int id) const {
    const auto own = Data().GetUserElement(id);
    return own ? own->count : 0;
  }
  std::vector<Element> ElementSellList() const;  // what a press on the button would crush
  int64_t DustResultCount() const {
    int64_t dust = 0;
    for (const Element& element : ElementSellList())
      dust += int64_t{element.count} * DbElement::instance().GetInt(element.element_id, DbElement_Int::dust);
    return dust;
  }

 protected:
  void Activated() override { myScrollRect->SetVertical(1); }
  void Release() override { Clear(); }

 private:
  void Clear() {
    _mode = Unselected;
    _itemSelectedId = _extractionCount = 0;
    _batchItemIdList.clear();
  }
  void Choose(EMode mode) {
    Clear();
    _mode = mode;
    UpdateUI();
  }

  EMode _mode = Unselected;
  int _itemSelectedId = 0, _extractionCount = 0;
  std::vector<int> _batchItemIdList;
  RowSet<int, InventoryItemUI> _inventoryDic;
  RowSet<int, ExtractionItemUI> _extracionDic;
};

class InventoryView : public ViewOf<InventoryUI> {
 public:
  Ref<UiLabel> elementNameLabel, elementGradeLabel, extrationAmountLabel, dustResultCountLabel;
  Ref<Image> elementItemImage, elementFrameImage, elementBannerImage;
  Ref<engine::Slider> amountSlider;
  Ref<ClickButton> singleExtractButton, batchButton, extractionButton, plusButton, minusButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> unselectedGroup, selectedGroup, singleGroup, batchGroup;
  FIELDS(View, elementNameLabel, elementGradeLabel, extrationAmountLabel, dustResultCountLabel,
         elementItemImage, elementFrameImage, elementBannerImage, amountSlider, singleExtractButton,
         batchButton, extractionButton, plusButton, minusButton, closeButton, backgroundButton,
         unselectedGroup, selectedGroup, singleGroup, batchGroup)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(plusButton, &InventoryUI::IncreaseExtrationAmount);
    Click(minusButton, &InventoryUI::DecreaseExtrationAmount);
    Click(extractionButton, &InventoryUI::OnElementSell);
    Click(singleExtractButton, &InventoryUI::OnModeBatchToSingle);
    Click(batchButton, &InventoryUI::OnModeSingleToBatch);
    On(amountSlider->onChanged, [this](float amount) {
      if (_presenter->Mode() == InventoryUI::Single)
        _presenter->SetExtractionCount(engine::RoundToInt(amount));
    });
  }
  void UpdateUI() override {
    const InventoryUI::EMode mode = _presenter->Mode();
    const bool batch = mode == InventoryUI::Batch, single = mode == InventoryUI::Single;
    unselectedGroup->SetActive(mode == InventoryUI::Unselected);
    selectedGroup->SetActive(single || batch);
    singleGroup->SetActive(single);
    batchGroup->SetActive(batch);
    batchButton->node().SetActive(!batch);
    singleExtractButton->node().SetActive(batch);

    const int id = _presenter->ItemSelectedId(), count = _presenter->ExtractionCount();
    ShowElement(id, elementItemImage, elementFrameImage, elementBannerImage, elementGradeLabel);
    elementNameLabel->SetText(UIHelper::GetElementName(id, false));
    amountSlider->SetMax(static_cast<float>(std::max(_presenter->ElementCount(id), 1)));
    amountSlider->SetValue(static_cast<float>(count));
    extrationAmountLabel->SetText(batch ? UIHelper::GetLocalText(3501) : Format("{0:#,0}", count));
    dustResultCountLabel->SetText(Format("+{0:#,0}", _presenter->DustResultCount()));
    extractionButton->SetInteractable(!_presenter->ElementSellList().empty());
  }
};

// Crushing many at once is part of the inventory; this screen is empty.
class BatchExtractionUI : public ListedPresenter {};
class BatchExtractionView : public ViewOf<BatchExtractionUI> {};

COMPONENT(InventoryItemUI)
COMPONENT(InventoryItemView)
COMPONENT(ExtractionItemUI)
COMPONENT(InventoryUI)
COMPONENT(InventoryView)
COMPONENT(BatchExtractionUI)
COMPONENT(BatchExtractionView)

void InventoryUI::UpdateUI() {
  std::vector<std::pair<int, int>> sorted;  // by grade, then by id, the highest first
  for (const auto& element : Data().user()->elements)
    if (element->count > 0) sorted.emplace_back(element->GetGrade(), element->element_id);
  std::ranges::sort(sorted, std::greater{});
  std::vector<int> ids;
  for (const auto& [grade, id] : sorted) ids.push_back(id);

  emptyObject->SetActive(ids.empty());

  _inventoryDic.Set(inventoryItemTemplate, inventoryRect, ids, [this](InventoryItemUI& row, int id) {
    row.onNotify.Set(this, [this](int element) { OnItemSelected(element); });
    row.Enter(id, false);
    row.SetActiveSelectFrame(id == _itemSelectedId);
    row.SetActiveCheck(std::ranges::count(_batchItemIdList, id) > 0);
  });
  _extracionDic.Set(batchItemTemplate, batchContent, _batchItemIdList,
                    [this](ExtractionItemUI& row, int id) { row.Enter(id, ElementCount(id), false); });
  Presenter::UpdateUI();
}

void InventoryUI::OnItemSelected(int id) {
  if (!CanInput()) return;
  _extractionCount = 0;
  if (_mode == Batch) {
    if (std::erase(_batchItemIdList, id) == 0 && _batchItemIdList.size() < MAX_BATCH_ITEM_COUNT)
      _batchItemIdList.push_back(id);
  } else {
    _itemSelectedId = id == _itemSelectedId ? 0 : id;
    _mode = _itemSelectedId ? Single : Unselected;
  }
  UpdateUI();
}

std::vector<Element> InventoryUI::ElementSellList() const {
  std::vector<Element> list;
  if (_extractionCount > 0) list.emplace_back(_itemSelectedId, _extractionCount);
  for (const int id : _batchItemIdList) list.emplace_back(id, ElementCount(id));
  return list;
}

void InventoryUI::OnElementSell() {
  const std::vector<Element> elements = ElementSellList();
  if (elements.empty()) return;
  Request([&](auto answer) { Data().SellElement(elements, answer); },
          [this, dust = DustResultCount()] {
            const auto fly = engine::Guard(this, [this, dust] {
              Lobby().SpreadParticles(RewardType::Dust, node(), static_cast<int>(dust),
                                      [] { Lobby().OnUserDustValueChanged(); });
            });
            Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(3257, dust), fly, true);
            Clear();
            Lobby().Redraw();  // a screen beneath may need what was crushed
          });
}

void OutgameController::ShowInventory() { Show<InventoryUI>({}); }
void OutgameController::HideInventory() { Hide<InventoryUI>(); }
void OutgameController::UpdateInventory() { Update<InventoryUI>(); }
void OutgameController::ShowBatchExtraction() { Show<BatchExtractionUI>({}); }
void OutgameController::HideBatchExtraction() { Hide<BatchExtractionUI>(); }
void OutgameController::UpdateBatchExtraction() { Update<BatchExtractionUI>(); }

}  // namespace Veltharn::Outgame
