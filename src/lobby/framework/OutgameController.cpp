#include "lobby/framework/OutgameController.h"

#include "engine/Input.h"

namespace Veltharn::Outgame {

COMPONENT(OutgameController)

void OutgameController::OnFrame() {
  if (engine::Input::Get().WentDown(engine::Key::Escape)) OnPressBackButton();
}

void OutgameController::Push(Presenter& screen) {
  const auto lower = std::ranges::find_if(_orderUIList, [&](const Ref<Presenter>& other) {
    return other->OrderInLayer() < screen.OrderInLayer();
  });
  _orderUIList.insert(lower, screen);
}

void OutgameController::Pop(Presenter& screen) {
  const auto found = std::ranges::find(_orderUIList, Ref<Presenter>(screen));
  if (found != _orderUIList.end()) _orderUIList.erase(found);
}

void OutgameController::ExitAllOutgameUI() {
  constexpr int Enough = 100;  // for exit actions that keep opening screens
  for (int i = 0; i < Enough && Top(); ++i) {
    const Ref<Presenter> top = Top();
    top->Exit(false);
    if (top->IsOn()) top->Exit(false);  // the first may only have closed a tooltip
    Pop(*top);
  }
  _orderUIList.clear();
  HideLobby();
}

Presenter* OutgameController::Find(const engine::ClassInfo& info) {
  Ref<Presenter>& known = _screens[&info];
  if (!known)
    engine::App::Get().ForEachRoot([&](Node& root) {
      for (Presenter* screen : root.Collect<Presenter>(true))
        if (!known && &screen->info() == &info) known = screen;
    });
  return known.get();
}

void OutgameController::OnUserMoneyChanged() {
  OnUserGemValueChanged();
  OnUserGoldValueChanged();
  OnUserDustValueChanged();
}

void OutgameController::HideRooms() {
  HideRoomInfo();
  HideRoomCompletion();
  HideRoomUpgrade();
  HideRoomDetail();
  HideRoomDecoration();
}

}  // namespace Veltharn::Outgame
