#pragma once
#include "lobby/framework/Collectible.h"

namespace Veltharn::Outgame {

// A hero or an item on a card of its grade: lobby/card.
class CardUI : public Presenter {
 public:
  Signal<int> onSelected, onEquip, onInfo;  // with its id

  bool Enter(const Collectible& model, bool selected, bool) {
    _model = model;
    _isSelected = selected;
    return Open();
  }
  const Collectible& Model() const { return _model; }
  bool IsSelected() const { return _isSelected; }

 private:
  Collectible _model;
  bool _isSelected = false;
};

}  // namespace Veltharn::Outgame
