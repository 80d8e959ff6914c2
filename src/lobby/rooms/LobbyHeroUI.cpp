/*
 * Shows the heroes of the deck idling in the current room. A redraw and a fresh enable both lead
 * to ShowHeroes, and each start stops the run before it, so only the latest one sets the
 * animators.
 */
#include "lobby/rooms/LobbyHeroUI.h"

namespace Veltharn::Outgame {

COMPONENT(LobbyHeroUI)
COMPONENT(LobbyHeroView)

int LobbyHeroUI::SlotHeroID(int slot) {
  constexpr int Slots = 3;
  return slot >= 0 && slot < Slots ? std::max(Data().GetUserDeckHeroId(slot), 0) : 0;
}

LobbyHeroView::Room* LobbyHeroView::CurrentRoom() {
  constexpr int Last = 10;
  // Ids start at 1 and the vector at 0, so room 3 is rooms[2], and ids above 11 share index 10. A
  // null result hides every group.
  const int index = std::clamp(Data().CurrentRoomId() - 1, 0, Last);
  return index < std::ssize(rooms) ? &rooms[index] : nullptr;
}

void LobbyHeroView::UpdateUI() {
  const Room* current = CurrentRoom();
  for (const Room& room : rooms) room.heroGroup->SetActive(&room == current);
  if (active()) OnEnable();
}

void LobbyHeroView::OnEnable() {
  _showing.Stop();
  _showing = StartRoutine(ShowHeroes());
}

engine::Routine LobbyHeroView::ShowHeroes() {
  co_await engine::EndOfFrame{};  // animators of a group that was just shown are ready by then
  const Room* room = CurrentRoom();
  if (!room) co_return;
  for (int slot = 0; slot < std::ssize(room->heroAnimators); ++slot) {
    room->heroAnimators[slot]->SetBool("IsIdle_b", true);
    room->heroAnimators[slot]->SetInteger("HeroId_n", LobbyHeroUI::SlotHeroID(slot));
  }
}

}  // namespace Veltharn::Outgame
