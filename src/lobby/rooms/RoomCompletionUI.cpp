/*
 * Tells the player that a room is finished and what it brought. It only shows the reward:
 * RoomDecorationUI has stored the answer before it opens this popup. Confirming closes the popup,
 * celebrates and redraws the lobby.
 */
#include "core/SoundMngr.h"
#include "core/tables/DbRoom.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

// The last piece of a room stands: a reward for that.
class RoomCompletionUI : public ListedPresenter {
 public:
  bool Enter(int room_id, bool) override {
    _room_id = room_id;
    return Open();
  }
  // Back counts as confirming, so that the celebration and the redraw of the lobby aren't skipped.
  void OnPressBackButton() override {
    if (CanInput()) OnConfirm();
  }
  void OnConfirm() {
    Exit(false);
    // The particles hang on the lobby's node, as this popup has just been told to close.
    OutgameHelper::ShowRecieveParticle(Lobby().node());
    SoundMngr::instance()->PlaySound(SoundType::BigCelebrate);
    Lobby().UpdateLobby();
  }
  int RoomId() const { return _room_id; }

 private:
  int _room_id = 0;
};

class RoomCompletionView : public ViewOf<RoomCompletionUI> {
 public:
  Ref<UiLabel> descLabel;
  Ref<Image> roomImage;
  Ref<ClickButton> confirmButton;
  FIELDS(View, descLabel, roomImage, confirmButton)

  void Initialized() override { Click(confirmButton, &RoomCompletionUI::OnConfirm); }
  void UpdateUI() override {
    const int room = _presenter->RoomId();
    const RewardPack* reward = DbRoom::instance().GetRewardPack(room);
    descLabel->SetText(UIHelper::GetLocalText(
        3134, UIHelper::GetColorText("#5AC50A", UIHelper::GetRoomName(room)), reward ? reward->gem : 0));
    roomImage->SetSprite(UIHelper::GetRoomFrame(room));
  }
};

COMPONENT(RoomCompletionUI)
COMPONENT(RoomCompletionView)

void OutgameController::ShowRoomCompletion(int room_id) { Show<RoomCompletionUI>({}, room_id); }
void OutgameController::HideRoomCompletion() { Hide<RoomCompletionUI>(); }

}  // namespace Veltharn::Outgame
