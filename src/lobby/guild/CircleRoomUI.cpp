/*
 * Fills the guild's hall and lets a newly won decoration be seen going up. CircleRoomUI::Enter
 * compares the guild's level with the level last stored on the device and tells the items what
 * they are to show and whether to play their opening. An item waits out its delay once activated,
 * then starts its view's animator, and the animation calls back into the view for the sounds. A
 * click leads through OutgameController to the detail popup.
 */
#include "lobby/guild/CircleRoomUI.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/guild/CircleText.h"

namespace Veltharn::Outgame {

// A decoration of the guild's hall. A new one is seen being put up.
class CircleRoomItemUI : public Presenter {
 public:
  float ItemOpenAnimationLength = 1.25f, ItemOpenStaticAnimationLength = 0.75f;
  bool _isStaticItem = false;  // hangs or lies: it unfolds instead of falling into its place
  FIELDS(Presenter, ItemOpenAnimationLength, ItemOpenStaticAnimationLength, _isStaticItem)

  bool Enter(int itemId, bool hasItem, float delay, bool showOpen, bool) {
    _itemId = itemId;
    _hasItem = hasItem;
    _delay = delay;
    _showOpen = showOpen;
    return Open();
  }
  bool HasItem() const { return _hasItem; }
  int ItemId() const { return _itemId; }
  void ShowRoomItemDetail() { Lobby().ShowCircleItemDetail(_itemId, _hasItem); }
  void OpenItemAnimation();

 protected:
  void Activated() override {
    // The flag is taken and cleared in one go, so the opening plays once per Enter and is not
    // repeated if the item is activated again.
    if (std::exchange(_showOpen, false)) After(_delay, [this] { OpenItemAnimation(); });
  }
  // Lifts the pause of OpenItemAnimation if the item goes off before the timer there has done so.
  void Deactivated() override { Resume(); }

 private:
  int _itemId = 0;
  float _delay = 0;
  bool _hasItem = false, _showOpen = false;
};

class CircleRoomItemView : public ViewOf<CircleRoomItemUI> {
 public:
  Ref<Animator> animator;
  Ref<Node> onObject, offObject;
  Ref<ClickButton> detailButton;
  FIELDS(View, animator, onObject, offObject, detailButton)

  void Initialized() override { Click(detailButton, &CircleRoomItemUI::ShowRoomItemDetail); }
  void UpdateUI() override {
    onObject->SetActive(_presenter->HasItem());
    offObject->SetActive(!_presenter->HasItem());
  }
  // Called by the animation.
  void PlayInstallSound() { SoundMngr::instance()->PlaySound(SoundType::RoomInstall); }
  void PlayInstallDoneSound() { SoundMngr::instance()->PlaySound(SoundType::RoomInstallDone); }
  void PlayCelebrateSound() { SoundMngr::instance()->PlaySound(SoundType::Celebrate); }
};

class CircleItemDetailUI : public ListedPresenter {
 public:
  int itemId = 0;
  bool hasItem = false;
  bool Enter(int id, bool has, bool) {
    // While the popup is up a further call is turned down, so the item on show is not swapped for
    // another.
    if (IsOn()) return false;
    itemId = id;
    hasItem = has;
    return Open();
  }
};

class CircleItemDetailView : public ViewOf<CircleItemDetailUI> {
 public:
  Ref<UiLabel> nameLabel, descLabel, conditionLabel;
  Ref<Image> itemImage;
  Ref<ExitButton> confirmButton, closeButton, backgroundButton;
  FIELDS(View, nameLabel, descLabel, conditionLabel, itemImage, confirmButton, closeButton, backgroundButton)

  void Initialized() override { ExitBy(confirmButton, closeButton, backgroundButton); }
  void UpdateUI() override {
    const int id = _presenter->itemId;
    nameLabel->SetText(UIHelper::GetCircleItemName(id));
    descLabel->SetText(UIHelper::GetCircleBenefitDesc(id));
    // The id also serves as the guild level that brings the item: the hall counts item i + 1 as
    // owned when i < level, that is, from level i + 1 on.
    conditionLabel->SetText(UIHelper::GetLocalText(3188, id));
    itemImage->SetSprite(UIHelper::GetCircleItemSprite(id));
    itemImage->material = _presenter->hasItem ? engine::ImageMaterial::None : engine::ImageMaterial::Grey;
  }
};

COMPONENT(CircleRoomUI)
COMPONENT(CircleRoomItemUI)
COMPONENT(CircleRoomItemView)
OPERATION(CircleRoomItemView, PlayInstallSound)
OPERATION(CircleRoomItemView, PlayInstallDoneSound)
OPERATION(CircleRoomItemView, PlayCelebrateSound)
COMPONENT(CircleItemDetailUI)
COMPONENT(CircleItemDetailView)

void CircleRoomItemUI::OpenItemAnimation() {
  const auto& animator = static_cast<CircleRoomItemView&>(*_view).animator;
  animator->SetBool("IsStatic_b", _isStaticItem);
  animator->SetTrigger("Start");
  Pause();
  // A timer ends the pause, not the animator, so these two lengths have to be kept in step with
  // the animations they stand for.
  After(_isStaticItem ? ItemOpenStaticAnimationLength : ItemOpenAnimationLength, [this] { Resume(); });
}

bool CircleRoomUI::Enter(bool) {
  constexpr float Pause = 0.25f;
  const int level = MyCircle().level();
  const int seen = LocalPrefs().GetInt(LocalPrefsKey::circleRoomItemKey, 0);
  // Ids start at 1, i at 0. With level 5 and 3 already seen, items 1 to 5 are owned, and items 4
  // and 5 open after 0.75 and 1 second.
  for (int i = 0; i < std::ssize(roomItems); ++i)
    roomItems[i]->Enter(i + 1, i < level, Pause * i, i < level && i >= seen, false);
  // The stored level only rises. A guild of a lower level leaves it as it is, and decorations up
  // to it do not open again.
  if (seen < level) LocalPrefsHelper::instance().SetInt(LocalPrefsKey::circleRoomItemKey, level);
  return Open();
}

void OutgameController::ShowCircleItemDetail(int itemId, bool hasItem) {
  Open<CircleItemDetailUI>({}, itemId, hasItem);
}

}  // namespace Veltharn::Outgame
