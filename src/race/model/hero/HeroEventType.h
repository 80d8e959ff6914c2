#pragma once

namespace Veltharn::Run::Model {

// Everything that a runner can start, started through one number. From ItemMin on: its in-race items by
// index.
namespace HeroEventType {
enum : int {
  None,
  Start,
  Reposition,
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
  Skill,
  Change,
  Inven1,
  Inven2,
  ItemMin = 100
};
}  // namespace HeroEventType

}  // namespace Veltharn::Run::Model
