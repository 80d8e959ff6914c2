#include "lobby/progression/ElementNeedItemUI.h"

#include "core/tables/DBHelper.h"
#include "engine/Tween.h"

namespace Veltharn::Outgame {

using namespace Tool;

void ShowElement(int element_id, const Ref<Image>& icon, const Ref<Image>& frame, const Ref<Image>& band,
                 const Ref<UiLabel>& grade) {
  const int value = DBHelper::GetElementGrade(element_id);
  icon->SetSprite(UIHelper::GetElementIcon(element_id));
  frame->SetSprite(UIHelper::GetElementBaseFrame(value));
  band->SetSprite(UIHelper::GetElementBannerFrame(value));
  grade->SetText(UIHelper::GetElementGradeName(value));
}

class ElementNeedItemView : public ViewOf<ElementNeedItemUI> {
 public:
  Ref<Image> bannerGradeImage, gradeFrameImage, elementItemImage;
  Ref<UiLabel> gradeLabel, itemNameLabel, itemCountLabel, toolTipNameLabel;
  Ref<ClickButton> frameButton;
  FIELDS(View, bannerGradeImage, gradeFrameImage, elementItemImage, gradeLabel, itemNameLabel, itemCountLabel,
         toolTipNameLabel, frameButton)

  void Initialized() override {
    Click(frameButton, [](ElementNeedItemUI& row) { row.onSelected(row.ElementId()); });
  }
  void UpdateUI() override {
    const int id = _presenter->ElementId(), have = _presenter->ElementHaveAmount();
    ShowElement(id, elementItemImage, gradeFrameImage, bannerGradeImage, gradeLabel);
    itemNameLabel->SetText(UIHelper::GetElementName(id, false));
    toolTipNameLabel->SetText(UIHelper::GetElementName(id, true));
    const std::string colour = _presenter->HasEnough() ? UIHelper::Green : UIHelper::GetColorCode(have > 0);
    const int need = _presenter->ElementNeedAmount();
    itemCountLabel->SetText(need < 1 ? UIHelper::GetLocalText(3035)
                                     : UIHelper::GetColorText(colour, std::to_string(have)) + " / " +
                                           std::to_string(need));
  }
};

COMPONENT(ElementNeedItemUI)
COMPONENT(ElementNeedItemView)

bool ElementNeedItemUI::Enter(int element_id, int amount, int hero_id, int room_item_id, int slot, bool) {
  _itemId = element_id;
  _needAmount = amount;
  _heroId = hero_id;
  _roomItemId = room_item_id;
  _slotId = slot;
  return Open();
}

void ElementNeedItemUI::Release() {
  onSelected = {};
  HideToolTip();
}

int ElementNeedItemUI::ElementHaveAmount() const {
  const auto own = Data().GetUserElement(_itemId);
  return own ? own->count : 0;
}

int ElementNeedItemUI::ElementNeedAmount() const {
  if (_heroId < 1) return DBHelper::GetRoomItemElementCount(_roomItemId, _slotId);
  const auto hero = Data().GetUserHero(_heroId);
  return DBHelper::GetHeroSkillElementCount(hero ? hero->GetSkillLevel() : 0,
                                            DBHelper::GetElementGrade(_itemId));
}

bool ElementNeedItemUI::HasEnough() const {
  return ElementHaveAmount() >= (_heroId < 1 ? _needAmount : ElementNeedAmount());
}

void ElementNeedItemUI::ShowToolTip() {
  toolTipObj->SetActive(true);
  engine::ScaleTo(toolTipObj, Vec2{1, 1}, 0.15f).SetEase(engine::Ease::InOutBounce);
}

void ElementNeedItemUI::HideToolTip() {
  engine::StopTweens(toolTipObj.get());
  toolTipObj->SetLocalScale({});
  toolTipObj->SetActive(false);
}

bool ElementRows::HideAllToolTip() {
  const bool open = std::ranges::any_of(*this, [](const Item& item) { return item.row->ToolTipActive(); });
  for (const Item& item : *this) item.row->HideToolTip();
  return open;
}

void ElementRows::Select(int key) {
  const bool open = (*this)[key]->ToolTipActive();
  HideAllToolTip();
  if (!open) (*this)[key]->ShowToolTip();
}

}  // namespace Veltharn::Outgame
