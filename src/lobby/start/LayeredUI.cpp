/*
 * Runs the strip about the last race. EndMatch() decides when to speak, Tell() stores the state
 * and opens the strip, and the view picks its text and enables the button by IsClaimable().
 */
#include "lobby/start/LayeredUI.h"

#include "core/ServerTimeUtil.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class LayeredView : public ViewOf<LayeredUI> {
 public:
  Ref<UiLabel> descLabel;
  Ref<ClickButton> frameButton;
  FIELDS(View, descLabel, frameButton)

  void Initialized() override { Click(frameButton, &LayeredUI::OnFrameSelected); }
  void UpdateUI() override {
    const bool claimable = _presenter->IsClaimable();
    descLabel->SetText(UIHelper::GetLocalText(claimable ? 3325 : 3324));
    frameButton->SetInteractable(claimable);
  }
};

COMPONENT(LayeredUI)
COMPONENT(LayeredView)

void LayeredUI::ShowLayered() {
  // An earlier run is stopped first, so two routines never drive the strip at once.
  endMatch.Stop();
  endMatch = StartRoutine(EndMatch());
}

engine::Routine LayeredUI::EndMatch() {
  constexpr int FirstRacesBehind = 5;  // step of the guide
  if (Data().user()->tutorial < FirstRacesBehind) co_return;
  // Read once and kept for the whole run. With an apply time of 1000 and a server time of 990, the
  // settling message shows for messageDuration, then TellClaimable() is tried every second until
  // it succeeds. At 1001 it is tried a single time.
  const bool settling = Records().MaxRewardableApplyTime() >= ServerTimeUtil::instance().GetServerUnixtime();
  if (settling) {
    Tell(false);
    co_await engine::Seconds{messageDuration};
    HideLayered();
  }
  while (!TellClaimable() && settling) co_await engine::Seconds{1};
}

bool LayeredUI::TellClaimable() {
  if (!Records().CanReceiveData() || Lobby().IsActiveRecordManage()) return false;
  Tell(true);
  return true;
}

void LayeredUI::Tell(bool claimable) {
  // Set before UpdateUI(), because the view reads it there.
  _claimable = claimable;
  UpdateUI();
  _layeredSequence->StartOpenTween();
}

void LayeredUI::OnFrameSelected() {
  Lobby().ShowRecordManage();
  HideLayered();
}

}  // namespace Veltharn::Outgame
