/*
 * Lets the player look through the rooms, move the lobby into one of his own or open a new one.
 * The selected id steers the screen: UpdateUI rebuilds the cards and the furniture rows for it and
 * then redraws the view. A tapped card reports its id through onSelected, which changes the
 * selection and starts the same redraw. Cards, conditions and button share the lock functions at
 * the top, so they agree with each other. A newly opened room goes on to RoomOpenUI.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/ui/ScrollHelpers.h"
#include "lobby/rooms/RoomUI.h"

namespace Veltharn::Outgame {

// What keeps a room shut.
static bool FirstLockCondition(int room_id) {  // the player's tier, also when the room is his already
  // A room of his own skips the tier checks, and only CanShowRoom can still shut it. Otherwise
  // both the player's max_tier and the progress of his tier quest must reach the room's tier: for
  // tier 5, a max_tier of 5 with a progress of 4 isn't enough. A missing tier quest counts as not
  // reached.
  const int tier = DbRoom::instance().GetInt(room_id, DbRoom_Int::tier);
  const auto reached = Data().GetUserQuest(DbQuest::TIER_QUEST_ID);
  return !CanShowRoom(room_id) ||
         (!Data().GetUserRoom(room_id) &&
          (Data().user()->max_tier < tier || !reached || reached->current_achieved() < tier));
}
static bool SecondLockCondition(int room_id) {  // the room before it
  // Takes the ids to run without gaps. Room 4 needs room 3 to be his and complete; room 1 is never
  // shut by this.
  const auto previous = Data().GetUserRoom(room_id - 1);
  return room_id >= 2 && (!previous || !previous->complete);
}
static bool IsLock(int room_id) { return FirstLockCondition(room_id) || SecondLockCondition(room_id); }

// Moves the lobby into that room.
static void SelectRoom(int room_id) {
  if (!DbRoom::instance().HasData(room_id)) return;
  // Stored before the redraws, because they show whatever room is the current one by then. An id
  // that the table lacks changes nothing.
  LocalPrefsHelper::instance().SetInt(LocalPrefsKey::roomTypeKeyName, room_id);
  Lobby().UpdateMainLobbyRoom();
  Lobby().Redraw();
}

// --------------------------------------------------------------------------------------- cards and rows

class RoomInfoSkinItemUI : public Presenter {
 public:
  Signal<int> onSelected;

  bool Enter(int room_id, bool) override {
    _roomId = room_id;
    return Open();
  }
  void OnSelectItem() { onSelected(_roomId); }
  int RoomId() const { return _roomId; }
  bool selected = false;

 private:
  int _roomId = 0;
};

class RoomInfoSkinItemView : public ViewOf<RoomInfoSkinItemUI> {
 public:
  Ref<Image> roomImage;
  Ref<Node> checkImage, selectedObject, lockImage, redDotObject;
  Ref<ClickButton> selectedButton;
  FIELDS(View, roomImage, checkImage, selectedObject, lockImage, redDotObject, selectedButton)

  void Initialized() override { Click(selectedButton, &RoomInfoSkinItemUI::OnSelectItem); }
  void UpdateUI() override {
    const int room = _presenter->RoomId();
    const bool lock = IsLock(room);
    roomImage->SetSprite(UIHelper::GetRoomFrame(room));
    roomImage->material = lock ? engine::ImageMaterial::Grey : engine::ImageMaterial::None;
    checkImage->SetActive(room == Data().CurrentRoomId());
    lockImage->SetActive(lock);
    selectedObject->SetActive(_presenter->selected);
    // Marks a room that he could open right now.
    redDotObject->SetActive(!lock && !Data().GetUserRoom(room));
  }
};

// What a piece of furniture adds in races.
class RoomInfoItemUI : public Presenter {
 public:
  bool Enter(int room_id, int slot_id, bool) {
    // Room and slot become the item's id once, here, so the view looks everything up by that one
    // key.
    _itemId = DbRoomItem::instance().GetId(room_id, slot_id);
    return Open();
  }
  int ItemId() const { return _itemId; }

 private:
  int _itemId = 0;
};

class RoomInfoItemView : public ViewOf<RoomInfoItemUI> {
 public:
  Ref<UiLabel> nameLabel, amountLabel, typeLabel;
  Ref<Image> itemImage;
  FIELDS(View, nameLabel, amountLabel, typeLabel, itemImage)

  void UpdateUI() override {
    const int item = _presenter->ItemId();
    nameLabel->SetText(UIHelper::GetRoomItemName(item));
    amountLabel->SetText(UIHelper::GetRoomItemValue(item));
    typeLabel->SetText(UIHelper::GetRoomItemTypeName(item));
    itemImage->SetSprite(UIHelper::GetRoomItemIcon(item));
  }
};

// --------------------------------------------------------------------------------------------- the screen

// All rooms: what they take, what they bring, and which one the lobby is in.
class RoomInfoUI : public ListedPresenter {
 public:
  Ref<ScrollRectEnsureVisible> visible;
  Ref<RoomInfoSkinItemUI> skinItemTemplate;
  Ref<RoomInfoItemUI> infoItemTemplate;
  Ref<Node> skinContentRect, infoContentRect;
  FIELDS(Presenter, visible, skinItemTemplate, infoItemTemplate, skinContentRect, infoContentRect)

  bool Enter(int selectedRoomId, bool) override {
    _selectedRoomId = selectedRoomId;
    return Open();
  }
  void Exit(bool) override { Close(); }
  void UpdateUI() override;

  // Both buttons stop at the ends and don't wrap: with 11 rooms, next on room 11 stays there. This
  // takes the ids to run from 1 up to the number of rooms.
  void OnSelectPrevItem() { OnSelectedItem(std::max(_selectedRoomId - 1, 1)); }
  void OnSelectNextItem() { OnSelectedItem(std::min(_selectedRoomId + 1, RoomCount())); }
  void OnSelectedItem(int room_id) {
    _selectedRoomId = room_id;
    // Comes before the centring, as it sets up the card whose node is read next. The id must
    // therefore be one of the table's keys.
    UpdateUI();
    visible->CenterOnItem(_skinDic[room_id]->node());
  }
  void OnSelectRoom();

  int SelectedRoomId() const { return _selectedRoomId; }

 protected:
  // A later selection can centre at once, because the cards are laid out by then; only the first
  // time has to wait.
  void Activated() override { StartRoutine(CenterOnSelected()); }

 private:
  static int RoomCount() { return static_cast<int>(DbRoom::instance().GetKeys().size()); }
  engine::Routine CenterOnSelected() {  // once the cards have their places
    co_await engine::EndOfFrame{};
    visible->CenterOnItem(_skinDic[_selectedRoomId]->node());
  }

  RowSet<int, RoomInfoSkinItemUI> _skinDic;
  RowSet<int, RoomInfoItemUI> _infoDic;  // by slot
  int _selectedRoomId = 1;
};

class RoomInfoView : public ViewOf<RoomInfoUI> {
 public:
  Ref<UiLabel> roomNameLabel, descLabel, rewardLabel, firstUnlockConditionLabel, secondUnlockConditionLabel,
      selectLabel;
  Ref<Image> roomFrameImage;
  Ref<Node> firstConditionCompleteImage, firstConditionNotCompleteImage, secondConditionCompleteImage,
      secondConditionNotCompleteImage, lockObject;
  Ref<ClickButton> prevButton, nextButton, selectButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, roomNameLabel, descLabel, rewardLabel, firstUnlockConditionLabel, secondUnlockConditionLabel,
         roomFrameImage, firstConditionCompleteImage, firstConditionNotCompleteImage,
         secondConditionCompleteImage, secondConditionNotCompleteImage, lockObject, prevButton, nextButton,
         selectButton, selectLabel, closeButton, backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(prevButton, &RoomInfoUI::OnSelectPrevItem);
    Click(nextButton, &RoomInfoUI::OnSelectNextItem);
    Click(selectButton, &RoomInfoUI::OnSelectRoom);
  }
  void UpdateUI() override;
};

// The popup after a room was opened, which the lobby moves into at once.
class RoomOpenUI : public ListedPresenter {
 public:
  bool Enter(int room_id, bool forced) override {
    _roomId = room_id;
    SelectRoom(room_id);
    return Presenter::Enter(forced);
  }
  // The lobby has moved by the time the popup is up, so there is nothing left to do but close.
  void OnConfirm() { Exit(false); }
  int RoomId() const { return _roomId; }

 private:
  int _roomId = 0;
};

class RoomOpenView : public ViewOf<RoomOpenUI> {
 public:
  Ref<Image> roomImage;
  Ref<UiLabel> titleLabel, descLabel;
  Ref<ClickButton> confirmButton;
  FIELDS(View, roomImage, titleLabel, descLabel, confirmButton)

  void Initialized() override { Click(confirmButton, &RoomOpenUI::OnConfirm); }
  void UpdateUI() override {
    const std::string name = UIHelper::GetRoomName(_presenter->RoomId());
    roomImage->SetSprite(UIHelper::GetRoomFrame(_presenter->RoomId()));
    titleLabel->SetText(name);
    descLabel->SetText(UIHelper::GetLocalText(3141, name));
  }
};

COMPONENT(RoomInfoSkinItemUI)
COMPONENT(RoomInfoSkinItemView)
COMPONENT(RoomInfoItemUI)
COMPONENT(RoomInfoItemView)
COMPONENT(RoomInfoUI)
COMPONENT(RoomInfoView)
COMPONENT(RoomOpenUI)
COMPONENT(RoomOpenView)

void RoomInfoView::UpdateUI() {
  const int room = _presenter->SelectedRoomId();
  const auto& table = DbRoom::instance();
  const int tier = table.GetInt(room, DbRoom_Int::tier);
  // May be null; the amount is then shown as 0.
  const RewardPack* reward = table.GetRewardPack(room);
  roomNameLabel->SetText(UIHelper::GetRoomName(room));
  descLabel->SetText(UIHelper::GetLocalText(3135, tier));
  rewardLabel->SetText(
      UIHelper::GetGainAmountText(reward ? UIHelper::GetRewardCount(reward->GetRewardType(), reward) : 0));
  roomFrameImage->SetSprite(UIHelper::GetRoomFrame(room));

  // Asked one by one and not through IsLock, since each condition has its own pair of images.
  const bool first = FirstLockCondition(room), second = SecondLockCondition(room);
  firstConditionCompleteImage->SetActive(!first);
  firstConditionNotCompleteImage->SetActive(first);
  secondConditionCompleteImage->SetActive(!second);
  secondConditionNotCompleteImage->SetActive(second);
  lockObject->SetActive(first || second);
  firstUnlockConditionLabel->SetText(UIHelper::GetLocalText(3138, UIHelper::GetTierName(tier)));
  // Room 5 names room 4. Room 1 has none before it and names itself, but its second condition is
  // met anyway.
  secondUnlockConditionLabel->SetText(
      UIHelper::GetLocalText(1026, UIHelper::GetRoomName(std::max(room - 1, 1))));
  selectButton->SetInteractable(!first && !second);
  constexpr int InUse = 30505, MoveIn = 31400, OpenRoom = 31005;
  // The order matters: the current room may also be one of his own and would otherwise be offered
  // as a move.
  selectLabel->SetText(UIHelper::GetLocalText(room == Data().CurrentRoomId() ? InUse
                                              : Data().GetUserRoom(room)     ? MoveIn
                                                                             : OpenRoom));
}

void RoomInfoUI::UpdateUI() {
  // One card for each room. `selected` is set ahead of Enter, which draws the card with it.
  _skinDic.Set(skinItemTemplate, skinContentRect, DbRoom::instance().GetKeys(),
               [this](RoomInfoSkinItemUI& card, int room) {
                 card.onSelected.Set(this, [this](int id) { OnSelectedItem(id); });
                 card.selected = room == _selectedRoomId;
                 card.Enter(room, false);
               });
  // The rows stand for slots 0 to 4 and stay the same; a new selection only enters them again with
  // another room.
  _infoDic.Set(infoItemTemplate, infoContentRect, std::array{0, 1, 2, 3, 4},
               [this](RoomInfoItemUI& row, int slot) { row.Enter(_selectedRoomId, slot, false); });
  // The view is drawn last, when the cards and rows match the selection.
  Presenter::UpdateUI();
}

void RoomInfoUI::OnSelectRoom() {
  const int room = _selectedRoomId;
  // The cases go from the cheapest on: the current room only closes the screen, and another of his
  // own is entered without a request.
  if (room == Data().CurrentRoomId()) return Exit(false);
  if (Data().GetUserRoom(room)) return SelectRoom(room);
  // Tested afresh, as the button shows only what held at the last redraw.
  if (IsLock(room)) return;
  // The room is captured by value because the player may select another card before the answer
  // arrives; the popup must still show the one that was opened.
  Request([room](auto answer) { Data().OpenRoom(room, answer); }, [room] { Lobby().ShowRoomOpenUI(room); });
}

void OutgameController::ShowRoomInfo(int room_id) { Show<RoomInfoUI>({}, room_id); }
void OutgameController::HideRoomInfo() { Hide<RoomInfoUI>(); }
void OutgameController::ShowRoomOpenUI(int roomId) { Show<RoomOpenUI>({}, roomId); }
void OutgameController::HideRoomOpenUI() { Hide<RoomOpenUI>(); }

}  // namespace Veltharn::Outgame
