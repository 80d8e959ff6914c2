#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The maker's sign, for a moment, before anything else.
class CorporateIdentityUI : public Presenter {
 public:
  CorporateIdentityUI() { _hasView = false; }
  void Activated() override {
    After(1, [this] { Exit(false); });
  }
};

COMPONENT(CorporateIdentityUI)

void OutgameController::ShowCI() {
  Screen<CorporateIdentityUI>()->onExit.Add(this, [this] { ProcessTermsAndPrivacy(); });
  Open<CorporateIdentityUI>({});
}

}  // namespace Veltharn::Outgame
