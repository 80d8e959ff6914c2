#pragma once
#include "engine/ui/Pointer.h"
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// Shows what a box held, one after another. The best come last, after a breath, and larger. A tap on its node
// shows all at once.
class Reveal : public engine::Component, public engine::IPointerClick {
 public:
  struct Card {
    Ref<Node> node;
    bool best = false;
  };
  void Play(std::vector<Card> cards);
  void OnPointerClick(const engine::PointerEvent&) override { Finish(); }
  bool TapThrough() const override { return true; }
  void OnDisable() override { Finish(); }

 private:
  void Finish();
  std::vector<Card> _cards;  // still to come
};

}  // namespace Veltharn::Outgame
