#pragma once
#include <string>

#include "core/user/Deck.h"

namespace Veltharn {

// What other players see of somebody.
struct Player {
  virtual ~Player() = default;

  bool banned = false;
  std::string tag, name;  // the tag identifies the account
  int exp = 0, point = 0, tier = 0;
  Deck deck;

  int level() const;
  virtual const std::string& GetCountry() { return country; }

 protected:
  std::string country;
  FIELDS(engine::NoBase, banned, tag, name, exp, point, tier, deck, country)
};

}  // namespace Veltharn
