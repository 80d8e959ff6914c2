/*
 * Shows a room's furniture as tabs. Enter builds the list of pieces, and labels, ownership and
 * taps all go by its index, so one index means the same piece until the next Enter.
 */
#include "lobby/rooms/ArchieveRoomUI.h"

#include "core/tables/DbRoomItem.h"

namespace Veltharn::Outgame::Archieve {

// Another class is called RoomUI in scenes.
using ArchieveRoomUI = RoomUI;
using ArchieveRoomView = RoomView;
COMPONENT(ArchieveRoomUI)
COMPONENT(ArchieveRoomView)

bool RoomUI::Enter(int room_id, bool) {
  const auto& table = DbRoomItem::instance();
  _roomId = room_id;
  _pieces.clear();
  for (const int item : table.GetRoomItemIds(room_id))
    _pieces.push_back({item, table.GetInt(item, DbRoomItem_Int::slot)});
  std::ranges::reverse(_pieces);
  background->SetActive(true);
  return Open();
}

// The index isn't checked here: OnItemSelected tests it first, and the view stays below the number
// of pieces.
bool RoomUI::HasItem(int index) const {
  const auto room = Data().GetUserRoom(_roomId);
  return room && room->HasItem(_pieces[index].slot);
}

void RoomUI::OnItemSelected(int index) {
  if (!CanInput() || index < 0 || index >= std::ssize(_pieces)) return;
  Lobby().ShowRoomUpgrade(HasItem(index), _roomId, _pieces[index].item_id, _pieces[index].slot);
}

void RoomView::Initialized() {
  On(tabs->onNotify, [this](int index) { _presenter->OnItemSelected(index); });
}

void RoomView::UpdateUI() {
  // The smaller count keeps both vectors in range; labels beyond it keep their old text.
  const int count = static_cast<int>(std::min(labels.size(), _presenter->Pieces().size()));
  for (int i = 0; i < count; ++i) labels[i]->SetText(_presenter->HasItem(i) ? "업그레이드" : "정보");
}

}  // namespace Veltharn::Outgame::Archieve
