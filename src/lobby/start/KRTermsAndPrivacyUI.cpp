/*
 * Collects two required consents and one free choice before the intro. Each required box sets a
 * flag in the presenter, and CheckAllCondition() ends the screen once both flags are set. The
 * night choice goes straight to Data() and never holds the player up.
 */
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ui/CheckButton.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// Players in Korea agree to the terms of use and to the privacy terms; messages at night are up to them.
class KRTermsAndPrivacyUI : public Presenter {
 public:
  bool Enter(bool forced) override {
    // The flags are cleared just when the screen is not on yet, so a second Enter() on the open
    // screen keeps what was ticked.
    if (!IsOn()) _isTermsAgree = _isPrivacyAgree = false;
    return Presenter::Enter(forced);
  }
  void PressTermsAgreeButton(bool flag) {
    _isTermsAgree = flag;
    CheckAllCondition();
  }
  void PressPrivacyAgreeButton(bool flag) {
    _isPrivacyAgree = flag;
    CheckAllCondition();
  }
  void PressNightAlramRecvButton(bool flag) {
    Data().SetNightNotification(flag);
    TellNightChoice({});
  }

 private:
  void TellNightChoice(const OutgameController::Action& then) {
    // The text follows the stored value and not the button's flag, so SetNightNotification() has
    // to run before this.
    Lobby().ShowMsg(UIHelper::GetLocalText(DataMngr::GetNightNotificationAgreed() ? 3271 : 3272), 1, then);
  }
  void CheckAllCondition() {
    if (!_isTermsAgree || !_isPrivacyAgree) return;
    LocalPrefsHelper::instance().SetInt(LocalPrefsKey::krTermsOfServiceKeyName, 1);
    // The consent is already stored at this point. The request is answered when the message about
    // the night choice is done, and the screen exits after that, which leads on to ProcessIntro().
    Request([this](auto answer) { TellNightChoice([answer] { answer(true); }); }, [this] { Exit(false); });
  }

  bool _isTermsAgree = false, _isPrivacyAgree = false;
};

class KRTermsAndPrivacyView : public ViewOf<KRTermsAndPrivacyUI> {
 public:
  Ref<CheckButton> termsOfUseAgreeButton, privacyOfUseAgreeButton, nightAlramRecvAgreeButton;
  FIELDS(View, termsOfUseAgreeButton, privacyOfUseAgreeButton, nightAlramRecvAgreeButton)

  void Initialized() override {
    // The starting values are set before the handlers are attached, so setting them cannot reach
    // the presenter as a choice of the player.
    termsOfUseAgreeButton->SetValue(false);
    privacyOfUseAgreeButton->SetValue(false);
    nightAlramRecvAgreeButton->SetValue(DataMngr::GetNightNotificationAgreed());
    Check(termsOfUseAgreeButton, &KRTermsAndPrivacyUI::PressTermsAgreeButton);
    Check(privacyOfUseAgreeButton, &KRTermsAndPrivacyUI::PressPrivacyAgreeButton);
    Check(nightAlramRecvAgreeButton, &KRTermsAndPrivacyUI::PressNightAlramRecvButton);
  }

 private:
  void Check(const Ref<CheckButton>& box, void (KRTermsAndPrivacyUI::*handler)(bool)) {
    On(box->onClicked, [this, handler](bool flag) {
      if (_presenter->CanInput()) ((*_presenter).*handler)(flag);
    });
  }
};

COMPONENT(KRTermsAndPrivacyUI)
COMPONENT(KRTermsAndPrivacyView)

void OutgameController::ShowKrTermsAndPrivacy() {
  Screen<KRTermsAndPrivacyUI>()->onExit.Add(this, [this] { ProcessIntro(); });
  Open<KRTermsAndPrivacyUI>({});
}

}  // namespace Veltharn::Outgame
