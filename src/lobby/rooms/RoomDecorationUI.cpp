/*
 * Runs the mode in which the player furnishes his current room. Opening it takes away the hub and
 * the walking heroes and asks the room for its button; the function handed to Show puts all that
 * back. CheckRoomComplete runs on each activation and on a call through the controller, and leads
 * a finished room to its completion popup.
 */
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "lobby/rooms/RoomUI.h"

namespace Veltharn::Outgame {

// The player's room without the hub before it: every piece of furniture leads to its screen.
class RoomDecorationUI : public ListedPresenter {
 public:
  void ShowRoomInfo() { Lobby().ShowRoomInfo(Data().CurrentRoomId()); }
  void CheckRoomComplete();
  bool CanCompleteRoom() const;  // whether another room can be opened

 protected:
  void Activated() override { CheckRoomComplete(); }
};

class RoomDecorationView : public ViewOf<RoomDecorationUI> {
 public:
  Ref<UiLabel> roomNameLabel;
  Ref<ClickButton> infoButton;
  Ref<ExitButton> backButton;
  Ref<Node> redDotObject;
  FIELDS(View, roomNameLabel, infoButton, backButton, redDotObject)

  void Initialized() override {
    ExitBy(backButton);
    Click(infoButton, &RoomDecorationUI::ShowRoomInfo);
  }
  void UpdateUI() override {
    roomNameLabel->SetText(UIHelper::GetRoomName(Data().CurrentRoomId()));
    redDotObject->SetActive(_presenter->CanCompleteRoom());
  }
};

COMPONENT(RoomDecorationUI)
COMPONENT(RoomDecorationView)

void RoomDecorationUI::CheckRoomComplete() {
  // The id is read once and captured by value, so the answer still goes to the room it was asked
  // for if the current one changes in the meantime.
  const int id = Data().CurrentRoomId();
  const auto room = Data().GetUserRoom(id);
  if (!room || !room->CanComplete()) return;
  Request([id](auto answer) { Data().CompleteRoom(id, answer); },
          [id] {
            OutgameController& lobby = Lobby();
            lobby.HideRoomInfo();
            lobby.HideRoomDetail();
            lobby.HideRoomUpgrade();
            lobby.UpdateRoomDecoration();
            lobby.ShowRoomCompletion(id);
          });
}

bool RoomDecorationUI::CanCompleteRoom() const {
  const auto tier = Data().GetUserQuest(DbQuest::TIER_QUEST_ID);
  const auto& table = DbRoom::instance();
  // The player's own record of the room before in the table, null if he lacks it. With room 2
  // complete and room 3 not his and asking for tier 4, a tier progress of 5 gives true. The first
  // room can't count, having none before it.
  std::shared_ptr<Room> previous;
  for (const int id : table.GetKeys()) {
    const auto room = Data().GetUserRoom(id);
    if (!room && previous && previous->complete && CanShowRoom(id) && tier &&
        tier->current_achieved() >= table.GetInt(id, DbRoom_Int::tier))
      return true;
    previous = room;
  }
  return false;
}

void OutgameController::ShowRoomDecoration() {
  HideMainLobby();
  HideLobbyHero();
  ShowRoom(true);
  Show<RoomDecorationUI>([this] {
    ShowMainLobby();
    ShowLobbyHero();
    ShowRoom(false);
  });
}
void OutgameController::HideRoomDecoration() { Hide<RoomDecorationUI>(); }
void OutgameController::UpdateRoomDecoration() { Update<RoomDecorationUI>(); }
void OutgameController::CheckRoomComplete() { Screen<RoomDecorationUI>()->CheckRoomComplete(); }

}  // namespace Veltharn::Outgame
