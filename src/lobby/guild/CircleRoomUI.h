#pragma once
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

class CircleRoomItemUI;

// The guild's hall, in which every level of the guild puts up another decoration.
class CircleRoomUI : public Presenter {
 public:
  std::vector<Ref<CircleRoomItemUI>> roomItems;  // by level
  FIELDS(Presenter, roomItems)

  CircleRoomUI() { _hasView = false; }
  bool Enter(bool) override;
  void UpdateUI() override {}
  void OnPressBackButton() override {}
};

}  // namespace Veltharn::Outgame
