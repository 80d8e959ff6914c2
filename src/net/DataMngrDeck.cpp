// Who and what races, and changes to it.
#include "net/DataMngr.h"
#include "net/Packets.h"

namespace Veltharn {

namespace {

// Gives -1 for a slot outside the array, so callers may pass any number. With four slots, 0 to 3
// are read, and 4 or -1 gives -1.
template <size_t N>
int At(const std::array<int, N>& slots, int slot) {
  return slot >= 0 && slot < static_cast<int>(N) ? slots[slot] : -1;
}

// The first match counts if an id occurs twice; -1 means it is absent.
template <size_t N>
int FirstSlot(const std::array<int, N>& slots, int id) {
  const auto found = std::find(slots.begin(), slots.end(), id);
  return found == slots.end() ? -1 : static_cast<int>(found - slots.begin());
}

bool Contains(const std::vector<int>& ids, int id) {
  return std::find(ids.begin(), ids.end(), id) != ids.end();
}

}  // namespace

int DataMngr::GetUserDeckHeroId(int slot) const { return At(_user->deck.heros, slot); }
int DataMngr::GetUserDeckItemId(int slot) const { return At(_user->deck.items, slot); }

// Returns copies, so later changes to the player's records do not reach the caller. Without a
// match the list is empty.
std::vector<StageBestRecord> DataMngr::GetStageBestRecord(int stageType, int mapTier, int mapType) const {
  std::vector<StageBestRecord> found;
  for (const auto& best : _user->best_records)
    if (best->stage_type == stageType && best->tier == mapTier && best->map_type == mapType)
      found.push_back(*best);
  return found;
}

// --- the league deck. A race without a lobby drops what the season does not allow.

bool DataMngr::HasSeasonDeck() const { return _user->deck.rizUde.seasonNum == _user->rizude.season_num; }

int DataMngr::GetUserRizUdeHeroId() {
  if (!HasSeasonDeck()) return -1;
  // A reference, so the -1 below is written into the player's deck and stays there for later
  // calls. That is why this getter is not const.
  int& hero_id = _user->deck.rizUde.hero_id;
  if (!_ui && !Contains(_user->rizude.heros(), hero_id)) hero_id = -1;
  return hero_id;
}

int DataMngr::GetUserRizUdeDeckItemId(int slot) {
  auto& items = _user->deck.rizUde.items;
  // The slot is checked before items[slot] is touched; a deck of another season counts as empty.
  if (!HasSeasonDeck() || slot < 0 || slot >= static_cast<int>(items.size())) return -1;
  if (!_ui && !Contains(_user->rizude.items(), items[slot])) items[slot] = -1;
  return items[slot];
}

bool DataMngr::IsHeroInUserRizUdeDeck(int hero_id) {
  const auto hero = GetUserRizUdeDeckHero();
  return hero && hero->hero_id == hero_id;
}

// Unlike the two getters above, this one checks the season's list whether or not there is a lobby,
// and leaves the deck unchanged.
int DataMngr::GetUserRizUdeItemDeckIndex(int item_id) const {
  return HasSeasonDeck() && Contains(_user->rizude.items(), item_id) ? _user->deck.GetRizUdeItemIndex(item_id)
                                                                     : -1;
}

// --- changes. The deck itself changes with the answer.

void DataMngr::SetDeck(const Deck& deck, Callback callback) {
  // The drafts below all end here with an edited copy. _user->deck is not touched before the
  // answer is merged, so a failed request needs no undoing.
  if (!deck.IsValid()) return Tell(callback, false);
  DeckPacket packet;
  packet.deck = deck;
  Post({.path = "/user/deck/",
        .body = Body(std::move(packet)),
        .merge = [this](Answer& a) { return Copy(a, &User::deck); },
        .clearRewards = false},
       std::move(callback));
}

// The two heroes swap when both are in the deck.
void DataMngr::HeroDraft(int hero_id, int slot, Callback callback) {
  if (slot < 0 || slot >= Deck::MAX_HERO_SIZE) return Tell(callback, false);
  Deck deck = _user->deck;
  const int from = FirstSlot(deck.heros, hero_id);
  // Already in place: a success without a request. A hero outside the deck has `from` -1, which no
  // valid slot equals.
  if (from == slot) return Tell(callback, true);
  // Must come before the slot is overwritten. Moving hero 9 to slot 0 of {7, 8, 9}: `from` is 2,
  // slot 2 gets 7, then slot 0 gets 9, giving {9, 8, 7}.
  if (from >= 0) deck.heros[from] = deck.heros[slot];
  deck.heros[slot] = hero_id;
  SetDeck(deck, std::move(callback));
}

// The league deck holds a single hero, so the slot plays no part. A deck from another season is
// emptied first, so its items are not carried over.
void DataMngr::RizUdeHeroDraft(int hero_id, int /*slot*/, Callback callback) {
  Deck deck = _user->deck;
  if (!HasSeasonDeck())
    deck.rizUde = {};
  else if (deck.rizUde.hero_id == hero_id)
    return Tell(callback, true);
  deck.rizUde.hero_id = hero_id;
  // Without the present season's number, HasSeasonDeck would go on treating the deck as out of
  // date.
  deck.rizUde.seasonNum = _user->rizude.season_num;
  SetDeck(deck, std::move(callback));
}

// The item moves; one that was in the slot leaves the deck.
void DataMngr::RizUdeItemDraft(int item_id, int slot, Callback callback) {
  if (slot < 0 || slot >= Deck::MAX_RIZUDE_ITEM_SIZE) return Tell(callback, false);
  Deck deck = _user->deck;
  if (!HasSeasonDeck()) deck.rizUde = {};
  // HasSeasonDeck looks at _user, not at the copy, so it still tells the old state after the reset
  // above. An emptied deck has nothing to move, hence -1.
  const int from = HasSeasonDeck() ? FirstSlot(deck.rizUde.items, item_id) : -1;
  if (from == slot) return Tell(callback, true);
  // No swap here, unlike HeroDraft. Moving item 6 to slot 0 of {5, 6, 0} clears slot 1 and gives
  // {6, 0, 0}; item 5 is out.
  if (from >= 0) deck.rizUde.items[from] = 0;
  deck.rizUde.items[slot] = item_id;
  deck.rizUde.seasonNum = _user->rizude.season_num;
  SetDeck(deck, std::move(callback));
}

}  // namespace Veltharn
