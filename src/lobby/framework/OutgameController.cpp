#include "lobby/framework/OutgameController.h"

#include <limits>

#include "engine/Input.h"
#include "engine/ui/Canvas.h"

namespace Veltharn::Outgame {

COMPONENT(OutgameController)

void OutgameController::OnFrame() {
  const engine::Input& input = engine::Input::Get();
  if (input.WentDown(engine::Key::Escape)) OnPressBackButton();
  if (input.WentDown(engine::Key::Enter)) PressGreenButton();
}

static bool TakesEnter(const BaseButton& button) {
  const auto* image = button.Get<engine::Image>();
  const bool green = image && image->sprite && image->sprite->name == "btn_green";
  return button.Interactable() && (green || button.enterKey);
}

// The one thing to do on the highest screen. Among several offers only a finger chooses.
void OutgameController::PressGreenButton() {
  BaseButton* found = nullptr;
  int layer = std::numeric_limits<int>::min();
  for (BaseButton* button : engine::App::Get().scenes()[0]->root().Collect<BaseButton>()) {
    const engine::Canvas* canvas = engine::Canvas::Of(button->node());
    if (!TakesEnter(*button) || canvas->layer < layer) continue;
    const engine::Vec3 middle(button->node().box().center());
    const Node* hit = engine::Pointer::Hit(canvas->view().ToScreen(button->node().ToWorld(middle).xy()));
    if (!hit || !hit->IsUnder(&button->node())) continue;  // covered
    found = canvas->layer > layer ? button : nullptr;
    layer = canvas->layer;
  }
  if (found) found->OnPointerClick({});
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
