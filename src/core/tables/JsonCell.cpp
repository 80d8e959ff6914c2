#include "core/tables/JsonCell.h"

namespace Veltharn {

bool IsNullCell(std::string_view cell) {
  if (cell.empty()) return true;
  if (cell.size() != 4) return false;
  for (size_t i = 0; i < 4; ++i)
    if ((cell[i] | 0x20) != "null"[i]) return false;
  return true;
}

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
