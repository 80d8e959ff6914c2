#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// Covers the lobby while a race comes or goes.
class LoadingUI : public ListedPresenter {
 public:
  Ref<Animator> loadingAc;
  FIELDS(Presenter, loadingAc)

  LoadingUI() { _hasView = false; }
  bool Enter(bool) override { return Open(); }
  void OnPressBackButton() override {}

 protected:
  void Activated() override { loadingAc->SetBool("IsIdle_b", false); }
};

COMPONENT(LoadingUI)

void OutgameController::ShowLoading() { Open<LoadingUI>({}); }
void OutgameController::HideLoading() { Hide<LoadingUI>(); }

}  // namespace Veltharn::Outgame
