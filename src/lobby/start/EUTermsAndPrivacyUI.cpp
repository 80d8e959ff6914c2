#include "lobby/framework/LobbyScreen.h"
#include "net/GdprMngr.h"

namespace Veltharn::Outgame {

// Asks players in the EU for their consent before the first race. It can be taken back in the settings.
class EUTermsAndPrivacyUI : public Presenter {
 public:
  void OpenGDPRLearnMoreUrl() { GdprMngr::instance()->goDetailView(); }
  void AgreeGdpr() {
    GdprMngr::instance()->setAgree();
    Exit(false);
  }
};

class EUTermsAndPrivacyView : public ViewOf<EUTermsAndPrivacyUI> {
 public:
  Ref<ClickButton> learnMoreButton, agreeButton;
  FIELDS(View, learnMoreButton, agreeButton)

  void Initialized() override {
    Click(learnMoreButton, &EUTermsAndPrivacyUI::OpenGDPRLearnMoreUrl);
    Click(agreeButton, &EUTermsAndPrivacyUI::AgreeGdpr);
  }
};

COMPONENT(EUTermsAndPrivacyUI)
COMPONENT(EUTermsAndPrivacyView)

void OutgameController::ShowEuTermsAndPrivacy() {
  Screen<EUTermsAndPrivacyUI>()->onExit.Add(this, [this] { ProcessIntro(); });
  Open<EUTermsAndPrivacyUI>({});
}

}  // namespace Veltharn::Outgame
