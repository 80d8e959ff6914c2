#include "lobby/framework/OutgameController.h"

#include "engine/Input.h"
#include "engine/ui/Canvas.h"

namespace Veltharn::Outgame {

COMPONENT(OutgameController)

void OutgameController::OnFrame() {
  const engine::Input& input = engine::Input::Get();
  if (input.WentDown(engine::Key::Escape)) OnPressBackButton();
  if (input.WentDown(engine::Key::Enter)) PressEnterKey();
}

// Only what the highest screen marks for the key. Every screen covers the middle; toasts and counters don't.
void OutgameController::PressEnterKey() {
  const Node* top = engine::Pointer::Hit(engine::TheMachine().ScreenSize() * 0.5f);
  const engine::Canvas* screen = top ? engine::Canvas::Of(*top) : nullptr;
  if (!screen) return;
  const auto buttons = screen->node().Collect<BaseButton>();
  const auto marked = std::ranges::find_if(
      buttons, [](const BaseButton* button) { return button->enterKey && button->Interactable(); });
  if (marked != buttons.end()) (*marked)->OnPointerClick({});
}

void OutgameController::Push(Presenter& screen) {
  const auto lower = std::ranges::find_if(_orderUIList, [&](const Ref<Presenter>& other) {
    return other->OrderInLayer() < screen.OrderInLayer();
  });
  _orderUIList.insert(lower, screen);
  if (Top() == &screen) engine::Pointer::Get().Focus(nullptr);  // no typing into what it covers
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

void OutgameController::Redraw() {
  for (const Ref<Presenter>& screen : std::vector(_orderUIList))  // some have nothing left to show and close
    if (screen->IsOn()) screen->UpdateUI();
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
