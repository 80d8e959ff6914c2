#pragma once
#include "core/tables/DbRoomItem.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One piece of furniture in its place. While the player decorates, a button on it leads to its screen.
class RoomItemUI : public Presenter {
 public:
  float ItemOpenAnimationLength = 1.25f, ItemOpenStaticAnimationLength = 0.75f;  // seconds
  bool _isStaticItem = false;  // hangs or lies: it appears instead of landing
  FIELDS(Presenter, ItemOpenAnimationLength, ItemOpenStaticAnimationLength, _isStaticItem)

  bool Enter(int room_id, int item_id, int slot_id, bool hasItem, bool showButton, bool forced);
  void OpenItemAnimation();
  void ShowRoomItemDetail() { Lobby().ShowRoomUpgrade(_hasItem, _roomId, _itemId, _slotId); }

  int ItemId() const { return _itemId; }
  bool HasItem() const { return _hasItem; }
  bool IsShowButton() const { return _isShowButton; }
  bool IsEnoughElement() const;

 private:
  int _roomId = 0, _itemId = 0, _slotId = 0;
  bool _hasItem = false, _isShowButton = false;
};

// One room with its furniture.
class RoomUI : public Presenter {
 public:
  Ref<Image> background;
  std::vector<Ref<RoomItemUI>> roomItems;  // in the order of the table
  FIELDS(Presenter, background, roomItems)

  RoomUI() { _hasView = false; }
  bool Enter(int room_id, bool showButton, bool forced);
  void UpdateUI() override;
  void OpenItemAnimation(int slot);
  int RoomId() const { return _roomId; }  // 0 while hidden

 protected:
  void Release() override { _roomId = 0; }

 private:
  int _roomId = 0;
  bool _isShowButton = false;
};

// Whoever falls back a tier leaves its room until he has risen again.
inline bool CanShowRoom(int room_id) {
  return room_id <= std::min(Data().user()->tier, Data().user()->max_tier);
}

// How many of an element the player lacks for a piece; `idx` 0 to 2.
inline int MissingElements(int item_id, int idx) {
  const auto& table = DbRoomItem::instance();
  const auto own = Data().GetUserElement(table.GetNeedElementId(item_id, idx));
  return std::max(table.GetItemElementAmount(item_id, idx) - (own ? own->count : 0), 0);
}

}  // namespace Veltharn::Outgame
