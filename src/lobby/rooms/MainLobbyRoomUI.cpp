/*
 * Keeps the rooms behind the hub and shows the one the player chose. UpdateUI enters that room and
 * closes the others, handing on whether its button is wanted. The controller's functions at the
 * end lead here from the other screens.
 */
#include "core/SoundMngr.h"
#include "core/tables/DbRoom.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/rooms/RoomUI.h"

namespace Veltharn::Outgame {

// The place behind the hub: the room that the player chose.
class MainLobbyRoomUI : public Presenter {
 public:
  std::vector<Ref<RoomUI>> rooms;  // in the order of the table
  FIELDS(Presenter, rooms)

  MainLobbyRoomUI() { _hasView = false; }
  bool Enter(bool showButton, bool forced) {
    _showButton = showButton;
    // The screen may be open already when decorating starts or ends; this brings the new flag to
    // the room that is shown.
    if (IsOn()) UpdateUI();
    OutgameHelper::PlayRoomBgm();
    return Presenter::Enter(forced);
  }
  void UpdateUI() override {
    const int shown = Data().CurrentRoomId();
    const std::vector<int>& ids = DbRoom::instance().GetKeys();
    // Room i belongs to key i of the table; the shorter of the two sets the limit.
    for (size_t i = 0; i < std::min(ids.size(), rooms.size()); ++i)
      if (ids[i] == shown)
        rooms[i]->Enter(shown, _showButton, false);
      else
        rooms[i]->Close();
  }
  void UpgradeRoomItem(int roomId, int slotId) {
    for (const auto& room : rooms)
      if (room->RoomId() == roomId) room->OpenItemAnimation(slotId);
  }

 private:
  bool _showButton = false;  // while the player decorates
};

COMPONENT(MainLobbyRoomUI)

void OutgameController::ShowRoom(bool showButton) { Open<MainLobbyRoomUI>({}, showButton); }
void OutgameController::HideRoom() { Hide<MainLobbyRoomUI>(); }
void OutgameController::UpdateMainLobbyRoom() { Update<MainLobbyRoomUI>(); }
void OutgameController::UpgradeRoomItem(int room_id, int slot_id) {
  Screen<MainLobbyRoomUI>()->UpgradeRoomItem(room_id, slot_id);
}

}  // namespace Veltharn::Outgame
