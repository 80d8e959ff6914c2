#pragma once
#include <string_view>

namespace Veltharn::Run {

// Elements of the in-race HUD that a tutorial shows, hides and points at.
enum class HudType {
  StatusBoard,
  Coin,
  Material,
  Time,
  Pause,
  Score,
  Jump,
  Dash,
  Inven,
  Inven1,
  Inven2,
  EquippedItem
};
constexpr int HudTypeSize = 12;
constexpr std::string_view EnumNames(HudType) {
  return "StatusBoard,Coin,Material,Time,Pause,Score,Jump,Dash,Inven,Inven1,Inven2,EquippedItem";
}

}  // namespace Veltharn::Run
