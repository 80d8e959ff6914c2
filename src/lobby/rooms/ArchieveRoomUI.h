#pragma once
#include "core/ui/TabHandler.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame::Archieve {

// A room as a list of its furniture: each tab leads to one piece.
class RoomUI : public Presenter {
 public:
  struct Piece {
    int item_id, slot;
  };
  Ref<Node> background;
  FIELDS(Presenter, background)

  bool Enter(int room_id, bool forced) override;
  const std::vector<Piece>& Pieces() const { return _pieces; }  // the latest first
  bool HasItem(int index) const;
  void OnItemSelected(int index);

 protected:
  void Release() override { background->SetActive(false); }

 private:
  int _roomId = 0;
  std::vector<Piece> _pieces;
};

class RoomView : public ViewOf<RoomUI> {
 public:
  std::vector<Ref<UiLabel>> labels;  // one for each piece
  Ref<TabHandler> tabs;
  FIELDS(View, labels, tabs)

  void Initialized() override;
  void UpdateUI() override;
};

}  // namespace Veltharn::Outgame::Archieve
