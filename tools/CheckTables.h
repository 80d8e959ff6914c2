#pragma once
#include <filesystem>
#include <functional>
#include <string>

namespace Veltharn {

// Reads the data tables and texts as the game does. Tells what is wrong as "file:line: column: fault".
void CheckTables(const std::filesystem::path& assets, const std::function<bool(std::string_view)>& hasSprite,
                 const std::function<void(const std::string&)>& report);

}  // namespace Veltharn
