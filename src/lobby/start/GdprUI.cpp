/*
 * Lets the player read about, confirm or withdraw consent. Withdrawal takes two steps: the first
 * button swaps beforeObject for afterObject, and the yes button there stores the refusal and
 * restarts the game. The view just wires the buttons to the presenter, which owns both panels.
 */
#include "lobby/framework/LobbyScreen.h"
#include "net/GdprMngr.h"

namespace Veltharn::Outgame {

// Consent given at the start can be looked at and taken back here. Whoever takes it back is asked again.
class GdprUI : public ListedPresenter {
 public:
  Ref<Node> beforeObject, afterObject;
  FIELDS(Presenter, beforeObject, afterObject)

  void OnGdprDetail() { GdprMngr::instance()->goDetailView(); }
  void OnAgreeGdpr() {
    GdprMngr::instance()->setAgree();
    Exit(false);
  }
  void OnDisagreeSelect() { AskAgain(true); }
  void OnCancel() { AskAgain(false); }
  void OnDisagreeGdpr() {
    // The refusal is stored before the restart. The panels are put back first too, so the question
    // isn't left standing when the screen closes.
    GdprMngr::instance()->setDisAgree();
    AskAgain(false);
    Exit(false);
    Data().GameRestart();
  }

 private:
  // The two panels exclude each other: true shows the question, false the first page.
  void AskAgain(bool on) {
    beforeObject->SetActive(!on);
    afterObject->SetActive(on);
  }
};

class GdprView : public ViewOf<GdprUI> {
 public:
  Ref<ClickButton> learnMoreButton, agreeButton, disagreeButton, yesButton, noButton;
  Ref<ExitButton> closeButton, backgroundButton;
  FIELDS(View, learnMoreButton, agreeButton, disagreeButton, yesButton, noButton, closeButton,
         backgroundButton)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(learnMoreButton, &GdprUI::OnGdprDetail);
    Click(agreeButton, &GdprUI::OnAgreeGdpr);
    Click(disagreeButton, &GdprUI::OnDisagreeSelect);
    Click(yesButton, &GdprUI::OnDisagreeGdpr);
    Click(noButton, &GdprUI::OnCancel);
  }
};

COMPONENT(GdprUI)
COMPONENT(GdprView)

void OutgameController::ShowGdprDetailUI() { Show<GdprUI>({}); }

}  // namespace Veltharn::Outgame
