/*
 * Finds the slot that holds an id, and checks the ids of a deck against what the live user owns.
 */
#include "core/user/Deck.h"

#include "core/user/LiveUser.h"
#include "core/user/User.h"

namespace Veltharn {

namespace {
template <size_t N>
int LastIndex(const std::array<int, N>& slots, int id) {
  // Running backwards makes the last duplicate win. Looking for 0 finds the last empty slot: 4, 0,
  // 0 gives 2.
  for (int i = N - 1; i >= 0; --i)
    if (slots[i] == id) return i;
  return -1;
}
}  // namespace

int Deck::GetHeroIndex(int hero_id) const { return LastIndex(heros, hero_id); }
int Deck::GetItemIndex(int item_id) const { return LastIndex(items, item_id); }
int Deck::GetRizUdeItemIndex(int item_id) const { return LastIndex(rizUde.items, item_id); }

bool Deck::IsValid() const {
  const User* user = LiveUser();
  if (!user) return false;
  for (const int id : heros)
    if (id > 0 && !user->GetHero(id)) return false;
  for (const int id : items)
    if (id > 0 && !user->GetItem(id)) return false;
  return true;
}

}  // namespace Veltharn
