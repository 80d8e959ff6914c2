#include "lobby/framework/MoneyUI.h"

#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class MoneyView : public ViewOf<MoneyUI> {
 public:
  Ref<UiChangeDigit> gemDigit, goldDigit, dustDigit;
  Ref<ClickButton> gemButton, goldButton, dustButton;
  FIELDS(View, gemDigit, goldDigit, dustDigit, gemButton, goldButton, dustButton)

  void Initialized() override {
    Click(gemButton, &MoneyUI::OnGoodsTabShow);
    Click(goldButton, &MoneyUI::OnGoodsTabShow);
    Click(dustButton, &MoneyUI::OnAdTabShow);
  }
  void UpdateUI() override {
    const User& user = *Data().user();
    gemDigit->Count(user.gem);
    goldDigit->Count(user.gold);
    dustDigit->Count(user.dust);
  }
};

COMPONENT(MoneyUI)
COMPONENT(MoneyView)

void MoneyUI::Activated() {
  Open();
  for (Signal<>* changed : {&Lobby()._onChangeGem, &Lobby()._onChangeGold, &Lobby()._onChangeDust})
    _changes.push_back(changed->Connect([this] { UpdateUI(); }));
}

void MoneyUI::OnGoodsTabShow() { GoToShop(DbShop::GoodsOffers); }
void MoneyUI::OnAdTabShow() { GoToShop(DbShop::AdOffers); }

// The shop takes the place of whatever page the bar is on.
void MoneyUI::GoToShop(DbShop::Tab tab) {
  OutgameController& lobby = Lobby();
  lobby.HideSlideFrame();
  lobby.HideRooms();
  lobby.HideRizUdeLeague();
  lobby.HideMainLobby();
  lobby.ShowShop(tab);  // last: those that close bring their own place and music back
}

}  // namespace Veltharn::Outgame
