#include "core/tables/JsonCell.h"

#include "engine/Text.h"

namespace Veltharn {

bool IsNullCell(std::string_view cell) { return cell.empty() || engine::EqualsIgnoreCase(cell, "null"); }

std::string UndoubleQuotes(std::string_view cell) {
  std::string text;
  text.reserve(cell.size());
  for (size_t i = 0; i < cell.size(); ++i) {
    text += cell[i];
    if (cell.substr(i, 2) == "\"\"") ++i;
  }
  return text;
}

}  // namespace Veltharn
