#include "lobby/progression/MileageDetailItemUI.h"

#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"

namespace Veltharn::Outgame {

class MileageDetailItemView : public ViewOf<MileageDetailItemUI> {
 public:
  Ref<UiLabel> levelLabel;
  Ref<Image> heroImage, itemImage;
  Ref<ClickButton> frameButton;
  std::vector<Ref<Node>> backFrames;  // by grade, the first for an empty slot
  Ref<Node> lockObject;
  FIELDS(View, levelLabel, heroImage, itemImage, frameButton, backFrames, lockObject)

  void Initialized() override {
    Click(frameButton, [](MileageDetailItemUI& cell) { cell.onClicked(cell.ItemId()); });
  }
  void UpdateUI() override {
    const int id = _presenter->ItemId();
    const bool item = _presenter->IsItem();
    const int grade = id < 1 ? 0 : item ? DbItem::instance().GetGrade(id) : DbHero::instance().GetGrade(id);
    for (size_t i = 0; i < backFrames.size(); ++i) backFrames[i]->SetActive(grade == static_cast<int>(i));

    ShowSprite(itemImage, item ? UIHelper::GetItemSprite(id) : nullptr);
    ShowSprite(heroImage, item ? nullptr : UIHelper::GetHeroSprite(id));

    const int level = item ? LevelOf(Data().GetUserItem(id)) : LevelOf(Data().GetUserHero(id));
    lockObject->SetActive(id > 0 && level < 1);
    levelLabel->SetText(UIHelper::GetLevelText(level));
    levelLabel->node().SetActive(level > 0);
  }

 private:
  static int LevelOf(const auto& own) { return own ? own->GetLevel() : 0; }
};

COMPONENT(MileageDetailItemUI)
COMPONENT(MileageDetailItemView)

bool MileageDetailItemUI::Enter(int item_id, int mode, bool) {
  _item_id = item_id;
  _mode = mode;
  return Open();
}

}  // namespace Veltharn::Outgame
