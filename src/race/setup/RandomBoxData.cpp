/*
 * Maps an item type to its icon and draws a random item type.
 */
#include "race/setup/RandomBoxData.h"

#include "engine/App.h"

namespace Veltharn::Run::Setting {

COMPONENT(RandomBoxData)

engine::SpriteRef RandomBoxData::GetButtonIcon(ItemType type) const {
  switch (type) {
    case ItemType::Booster:
      return _booster;
    case ItemType::Supersizing:
      return _supersizing;
    case ItemType::Wing:
      return _wing;
    case ItemType::Siren:
      return _siren;
    case ItemType::Missile1:
      return _missile1;
    case ItemType::Missile2:
      return _missile2;
    case ItemType::Thunderbolt:
      return _thunderbolt;
    case ItemType::Snowball:
      return _snowball;
    case ItemType::UFO:
      return _ufo;
    default:
      // None, Size and values without a case have no icon, so callers have to expect null.
      return nullptr;
  }
}

ItemType RandomBoxData::SelectRandomItemType() {
  // Starting at 1 leaves out None; Size is passed as the upper bound, so a kind added before it
  // enters the draw.
  return static_cast<ItemType>(engine::App::Get().random.Range(1, static_cast<int>(ItemType::Size)));
}

}  // namespace Veltharn::Run::Setting
