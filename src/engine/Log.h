// One line for whoever runs the game from a terminal. Never pass it what a player would want kept secret.
#pragma once
#include <string_view>

namespace Veltharn::engine {

void Log(std::string_view line);

}  // namespace Veltharn::engine
