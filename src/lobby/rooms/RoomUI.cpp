/*
 * Draws a room and its furniture. RoomUI looks up the pieces of the room in the table, checks each
 * against the player's room and enters a RoomItemUI for it. The item's view turns that state into
 * an installed or missing look with a matching button. After a purchase, OpenItemAnimation redraws
 * the room and then animates the one new piece.
 */
#include "lobby/rooms/RoomUI.h"

#include "core/ResLoader.h"
#include "core/SoundMngr.h"
#include "core/tables/DbRoom.h"

namespace Veltharn::Outgame {

class RoomItemView : public ViewOf<RoomItemUI> {
 public:
  Ref<Animator> itemAnimator;
  Ref<Image> onObject, offObject;
  Ref<Node> redDotObj;
  Ref<ClickButton> installButton, detailButton;
  FIELDS(View, itemAnimator, onObject, offObject, redDotObj, installButton, detailButton)

  void Initialized() override {
    Click(installButton, &RoomItemUI::ShowRoomItemDetail);
    Click(detailButton, &RoomItemUI::ShowRoomItemDetail);
  }
  void UpdateUI() override {
    const bool has = _presenter->HasItem(), buttons = _presenter->IsShowButton();
    // Both images get the same sprite, so the difference between installed and missing lies in the
    // image objects, of which exactly one is active.
    for (const auto& [look, shown] : {std::pair(onObject, has), std::pair(offObject, !has)}) {
      look->SetSprite(UIHelper::GetRoomItemSprite(_presenter->ItemId()));
      look->node().SetActive(shown);
    }
    // At most one of the two buttons is visible. They share a handler, which passes on whether the
    // piece is owned and so leads to the right screen.
    installButton->node().SetActive(buttons && !has);
    detailButton->node().SetActive(buttons && has);
    // The dot looks at elements only; gold may still be short.
    redDotObj->SetActive(_presenter->IsEnoughElement());
  }
  // The buttons are hidden during the animation, and the UpdateUI that OpenItemAnimation schedules
  // brings them back. The bool is set before the trigger, so the variant is known when the
  // animation starts.
  void OnAnimateItem(bool isStatic) {
    installButton->node().SetActive(false);
    detailButton->node().SetActive(false);
    itemAnimator->SetBool("IsStatic_b", isStatic);
    itemAnimator->SetTrigger("Start");
  }

  // Called by the animation.
  void PlayInstallSound() { Play(SoundType::RoomInstall); }
  void PlayInstallDoneSound() { Play(SoundType::RoomInstallDone); }
  void PlayCelebrateSound() { Play(SoundType::Celebrate); }

 private:
  static void Play(SoundType sound) { SoundMngr::instance()->PlaySound(sound); }
};

COMPONENT(RoomItemUI)
COMPONENT(RoomItemView)
OPERATION(RoomItemView, PlayInstallSound)
OPERATION(RoomItemView, PlayInstallDoneSound)
OPERATION(RoomItemView, PlayCelebrateSound)
COMPONENT(RoomUI)

bool RoomItemUI::Enter(int room_id, int item_id, int slot_id, bool hasItem, bool showButton, bool) {
  _roomId = room_id;
  _itemId = item_id;
  _slotId = slot_id;
  _hasItem = hasItem;
  _isShowButton = showButton;
  return Open();
}

void RoomItemUI::OpenItemAnimation() {
  static_cast<RoomItemView&>(*_view).OnAnimateItem(_isStaticItem);
  // The delay should cover the clip being played, by default 1.25 or 0.75 seconds; if it is
  // shorter, the buttons return in mid-animation.
  After(_isStaticItem ? ItemOpenStaticAnimationLength : ItemOpenAnimationLength, [this] { UpdateUI(); });
}

// A place without a needed amount counts as satisfied, so a piece that needs no elements gives
// true.
bool RoomItemUI::IsEnoughElement() const {
  return !MissingElements(_itemId, 0) && !MissingElements(_itemId, 1) && !MissingElements(_itemId, 2);
}

bool RoomUI::Enter(int room_id, bool showButton, bool) {
  _roomId = room_id;
  _isShowButton = showButton;
  return Open();
}

void RoomUI::UpdateUI() {
  const std::string& icon = DbRoom::instance().GetStr(_roomId, DbRoom_Str::icon);
  // Without a sprite for the icon, the background keeps the picture it had.
  if (const Sprite picture = ResLoader::instance().GetSprite(icon)) background->SetSprite(picture);

  const auto& table = DbRoomItem::instance();
  const std::vector<int> items = table.GetRoomItemIds(_roomId);
  // This may be null, and then every piece is entered as not owned.
  const auto room = Data().GetUserRoom(_roomId);
  // Table rows or scene objects left over on either side are skipped: with 6 rows and 5 objects, 5
  // are filled. Objects go by table order, while ownership is asked by the slot column.
  for (size_t i = 0; i < std::min(items.size(), roomItems.size()); ++i) {
    const int slot = table.GetInt(items[i], DbRoomItem_Int::slot);
    roomItems[i]->Enter(_roomId, items[i], slot, room && room->HasItem(slot), _isShowButton, false);
  }
}

// The slot is used directly as an index into roomItems, so slot numbers must run from 0 in the
// order of the table. Values outside the list are ignored.
void RoomUI::OpenItemAnimation(int slot) {
  if (slot < 0 || slot >= static_cast<int>(roomItems.size())) return;
  UpdateUI();  // the new piece stands there
  // This has to follow the redraw, which would otherwise show the buttons again that the animation
  // hides.
  roomItems[slot]->OpenItemAnimation();
}

}  // namespace Veltharn::Outgame
