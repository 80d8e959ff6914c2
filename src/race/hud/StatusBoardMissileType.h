#pragma once

namespace Veltharn::Run::View {

// What the status board marks on its way. `Size`: nothing.
enum class StatusBoardMissileType { Missile1, Missile2, Thunderbolt, Snowball, Ufo, Size };

}  // namespace Veltharn::Run::View
