#pragma once
#include <array>

#include "engine/Fields.h"

namespace Veltharn {

// The runner of league races; holds for one season.
struct RizUde_Deck {
  static constexpr int HERO_ITEM_SIZE = 3;
  int hero_id = 0;
  std::array<int, HERO_ITEM_SIZE> items{};
  int seasonNum = 0;
  FIELDS(engine::NoBase, hero_id, items, seasonNum)

  void CopyTo(RizUde_Deck& to) const { to = *this; }
};

// Slots hold ids of heroes and items, 0 when empty. Hero slot k owns the item slots 3k to 3k + 2.
struct Deck {
  static constexpr int MAX_HERO_SIZE = 3, HERO_ITEM_SIZE = 3, MAX_ITEM_SIZE = 9, MAX_RIZUDE_ITEM_SIZE = 3,
                       MAX_EMOJI_SIZE = 9;
  std::array<int, MAX_HERO_SIZE> heros{};  // the first one runs the next race
  std::array<int, MAX_ITEM_SIZE> items{};
  RizUde_Deck rizUde;
  FIELDS(engine::NoBase, heros, items, rizUde)

  // The last slot that holds the id; -1 when none does.
  int GetHeroIndex(int hero_id) const;
  int GetItemIndex(int item_id) const;
  int GetRizUdeItemIndex(int item_id) const;
  void CopyTo(Deck& to) const { to = *this; }
  // The player owns all that it names.
  bool IsValid() const;
};

}  // namespace Veltharn
