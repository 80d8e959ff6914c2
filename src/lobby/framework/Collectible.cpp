#include "lobby/framework/Collectible.h"

namespace Veltharn::Outgame {

void HeroKind::Draft(int id, int slot, bool league, DataMngr::Callback answer) {
  league ? Data().RizUdeHeroDraft(id, slot, answer) : Data().HeroDraft(id, slot, answer);
}

// Items move: the slot that held it becomes empty, and what was in the new one leaves the deck.
void ItemKind::Draft(int id, int slot, bool league, DataMngr::Callback answer) {
  if (league) return Data().RizUdeItemDraft(id, slot, answer);
  Deck deck = *Data().GetUserDeck();
  if (const int old = deck.GetItemIndex(id); old >= 0) deck.items[old] = 0;
  deck.items[slot] = id;
  Data().SetDeck(deck, answer);
}

}  // namespace Veltharn::Outgame
