#pragma once

namespace Veltharn {

// Seasons change on the 1st and the 16th at midnight UTC+9.
bool IsInThisHalfMonth(int time);

}  // namespace Veltharn
