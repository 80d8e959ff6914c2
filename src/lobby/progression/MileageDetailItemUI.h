#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// A slot or cell with a hero or an item, or with neither.
class MileageDetailItemUI : public Presenter {
 public:
  enum Mode { HeroMode, ItemMode };

  Ref<Node> selectFrame;
  FIELDS(Presenter, selectFrame)

  Signal<int> onClicked;  // with the hero's or item's id

  bool Enter(int item_id, int mode, bool forced);
  void SetActiveSelectFrame(bool flag) { selectFrame->SetActive(flag); }

  int ItemId() const { return _item_id; }
  bool IsItem() const { return _mode == ItemMode; }

 private:
  int _item_id = 0, _mode = HeroMode;
};

}  // namespace Veltharn::Outgame
