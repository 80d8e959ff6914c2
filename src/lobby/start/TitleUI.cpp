/*
 * Holds the player on the title screen until loading has reached 1 and the sign-in has succeeded.
 * Progress comes in through OnLoadProgress and the sign-in result through LoginUser; a touch
 * closes the screen only when both are there.
 */
#include "lobby/start/TitleUI.h"

#include "core/ui/TitleButton.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class TitleView : public ViewOf<TitleUI> {
 public:
  Ref<engine::Slider> slider;
  Ref<TitleButton> startButton;
  Ref<ClickButton> enterButton;  // the whole screen
  FIELDS(View, slider, startButton, enterButton)

  void Initialized() override {
    Click(enterButton, &TitleUI::OnTouchTitle);
    On(startButton->onClicked, [this] { _presenter->OnTouchTitle(); });
  }
  void UpdateUI() override {
    const float progress = _presenter->Progress();
    slider->SetValue(progress);
    slider->node().SetActive(progress < 1);
    startButton->node().SetActive(progress >= 1);
  }
};

COMPONENT(TitleUI)
COMPONENT(TitleView)

void TitleUI::LoginUser() {
  // Cleared first, so that an earlier sign-in cannot let a touch through while a new one is under
  // way.
  _signedIn = false;
  if (Data().IsFirst()) return;
  Data().UserLogin(engine::Guard(this, [this](bool success) { _signedIn = success; }));
}

void TitleUI::OnLoadProgress(float progress) {
  _progress = progress;
  if (IsOn()) UpdateUI();
}

void TitleUI::OnTouchTitle() {
  if (IsReady() && CanInput()) Close();
}

void TitleUI::Exit(bool) {
  // Cleared before Close, so that leaving this way has no onExit left to run, unlike a touch.
  onExit = {};
  Close();
}

void TitleUI::Activated() { StartRoutine(WaitTitle()); }
void TitleUI::Deactivated() { SoundMngr::instance()->StopSound(SoundType::Start); }

// When loading was over before the screen came on, the loop ends without waiting a frame.
engine::Routine TitleUI::WaitTitle() {
  while (_progress < 1) co_await engine::NextFrame{};
  SoundMngr::instance()->PlaySound(SoundType::Start);
}

void TitleUI::OnPressBackButton() {
  Lobby().ShowMsgDialog(
      UIHelper::GetNotice(), UIHelper::GetLocalText(3222), [] { engine::App::Get().Quit(); }, {}, true);
}

void OutgameController::ShowTitle(const Action& onExit) { Open<TitleUI>(onExit); }

}  // namespace Veltharn::Outgame
