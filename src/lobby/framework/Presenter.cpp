#include "lobby/framework/Presenter.h"

#include <algorithm>

#include "engine/ui/Canvas.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

int Presenter::OrderInLayer() const {
  const engine::Canvas* canvas = engine::Canvas::Of(node());
  return canvas ? canvas->layer : 0;
}

bool Presenter::Open() {
  if (!_view) _view = Get<View>();
  if (_hasView && !_view) return false;
  if (!std::exchange(_isOn, true)) _view->Show(*this);
  UpdateUI();  // closes a screen that has nothing to show
  node().SetActive(_isOn);
  return _isOn;
}

void Presenter::Close() {
  if (!_isOn) return;
  _view->Hide();
  Release();
  std::exchange(onExit, {})(true);  // the screen still counts as shown and is listed
  _isOn = false;
  node().SetActive(false);
}

void Presenter::OnEnable() {
  if (_isListed) Lobby().Push(*this);
  Activated();
}

void Presenter::OnDisable() {
  if (_isListed) Lobby().Pop(*this);
  Deactivated();
  onExit = {};
  _waitResponse = false;
  ++_showing;
}

bool Presenter::CanSend() const {
  const Node* screen = &node();
  for (const Node* around = screen->parent(); around; around = around->parent())
    if (around->Get<Presenter>()) screen = around;
  return CanInput() && std::ranges::none_of(screen->Collect<Presenter>(), &Presenter::_waitResponse);
}

void Presenter::LeaveIfRefused() {
  if (!Data().IsRefused()) return;
  Request([](auto answer) { Data().UserLogin(answer); },
          [this] {
            Exit(false);
            Data().CheckPoint();
            Lobby().Redraw();
            Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(31600), {}, true);
            SoundMngr::instance()->PlaySound(SoundType::Warning);
          });
}

static engine::Routine Repeat(float seconds, std::function<void()> call) {
  for (;;) {
    call();
    co_await engine::Seconds{seconds};
  }
}
static engine::Routine Delay(float seconds, std::function<void()> call) {
  co_await engine::Seconds{seconds};
  call();
}
void Presenter::Every(float seconds, std::function<void()> call) {
  StartRoutine(Repeat(seconds, std::move(call)));
}
engine::RoutineHandle Presenter::After(float seconds, std::function<void()> call) {
  return StartRoutine(Delay(seconds, std::move(call)));
}

void Presenter::OfferShop(int text, std::function<void()> closeOthers, bool mayDecline) {
  const auto go = engine::Guard(this, [this, closeOthers] {
    if (closeOthers) closeOthers();
    Exit(true);
    Lobby().ShowShop(DbShop::GoodsOffers);  // last: those that close bring their own place and music back
  });
  const std::string title = UIHelper::GetNotice(), desc = UIHelper::GetLocalText(text);
  if (mayDecline)
    Lobby().ShowMsgDialog(title, desc, go, {}, true);
  else
    Lobby().ShowMsgDialog(title, desc, go, true);
}

}  // namespace Veltharn::Outgame
