#pragma once

namespace Veltharn::Run {

// What a press in a race can ask for. Released scenes have buttons for few of them. Passed on as int.
namespace IngameBtnType {
enum : int {
  Jump,
  Dash,
  Booster,
  Supersizing,
  Wing,
  Siren,
  Airborne,
  Shock,
  Freeze,
  Slow,
  Shield,
  Change,
  Skill,
  Item0,
  Item9 = Item0 + 9,
  Inven1,
  Inven2,
  Restart,
  BigDamage,
  Pause,
  Missile1,
  Missile2,
  Thunderbolt,
  Snowball,
  UFO,
  GetRandomBox,
  None
};
}  // namespace IngameBtnType

}  // namespace Veltharn::Run
