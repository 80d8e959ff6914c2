// JSON in cells of the data tables. Quotes stand doubled there, as CSV wants it.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/JsonHelper.h"

namespace Veltharn {

// Empty, or the word null in any case.
bool IsNullCell(std::string_view cell);
std::string UndoubleQuotes(std::string_view cell);

// Empty for a cell without a readable list.
template <class T>
std::vector<T> ReadListCell(std::string_view cell) {
  if (IsNullCell(cell)) return {};
  return JsonHelper::getJsonArray<T>(UndoubleQuotes(cell));
}

}  // namespace Veltharn
