/*
 * Defines the item types that other settings share under the name ItemType, and keeps one icon for
 * each kind that can be drawn.
 */
#pragma once
#include "engine/Machine.h"
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Setting {

// The kinds of items that random boxes give, with their icons.
class RandomBoxData : public engine::Component {
 public:
  // The draw starts at 1 and is bounded by Size, so None has to stay first and Size last, with no
  // gaps between.
  enum class ItemType {
    None,
    Booster,
    Supersizing,
    Wing,
    Siren,
    Missile1,
    Missile2,
    Thunderbolt,
    Snowball,
    UFO,
    Size
  };
  // Follows the order of the enumerators; Size is left out as it is no kind.
  friend constexpr std::string_view EnumNames(ItemType) {
    return "None,Booster,Supersizing,Wing,Siren,Missile1,Missile2,Thunderbolt,Snowball,UFO";
  }
  // An icon left unset stays null, and GetButtonIcon then returns null even for a real kind.
  engine::SpriteRef _booster = nullptr, _supersizing = nullptr, _wing = nullptr, _siren = nullptr,
                    _missile1 = nullptr, _missile2 = nullptr, _thunderbolt = nullptr, _snowball = nullptr,
                    _ufo = nullptr;
  FIELDS(Component, _booster, _supersizing, _wing, _siren, _missile1, _missile2, _thunderbolt, _snowball,
         _ufo)

  engine::SpriteRef GetButtonIcon(ItemType type) const;
  static ItemType SelectRandomItemType();
};
using ItemType = RandomBoxData::ItemType;

}  // namespace Veltharn::Run::Setting
