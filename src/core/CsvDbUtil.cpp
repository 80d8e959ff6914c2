#include "core/CsvDbUtil.h"

#include <algorithm>

#include "engine/Fields.h"
#include "engine/Log.h"

namespace Veltharn::CsvDbUtil {

std::vector<std::string_view> GetLines(std::string_view csvData) {
  std::vector<std::string_view> lines;
  for (;;) {
    const size_t end = csvData.find_first_of("\r\n");
    lines.push_back(csvData.substr(0, end));
    if (end == csvData.npos) return lines;
    // CR LF and LF CR are one break, equal characters are two.
    const bool pair = end + 1 < csvData.size() && csvData[end] + csvData[end + 1] == '\r' + '\n';
    csvData.remove_prefix(end + (pair ? 2 : 1));
  }
}

std::vector<std::string_view> GetLineValues(std::string_view line) {
  std::vector<std::string_view> cells;
  auto quotesLeft = std::count(line.begin(), line.end(), '"');
  size_t start = 0;
  for (size_t i = 0; i < line.size(); ++i) {
    if (line[i] == '"') --quotesLeft;
    if (line[i] != ',' || quotesLeft % 2 != 0) continue;
    cells.push_back(line.substr(start, i - start));
    start = i + 1;
  }
  cells.push_back(line.substr(start));
  return cells;
}

std::string TrimFieldValue(std::string_view value) {
  while (value.starts_with('"')) value.remove_prefix(1);
  while (value.ends_with('"')) value.remove_suffix(1);
  std::string text;
  text.reserve(value.size());
  for (size_t i = 0; i < value.size(); ++i) {
    if (value[i] != '\\') {
      text += value[i];
    } else if (i + 1 < value.size() && value[i + 1] == 'n') {
      text += '\n';
      ++i;
    }
  }
  return text;
}

bool TryGetLineKey(std::span<const std::string_view> lineValues, int32_t& key) {
  key = 0;
  if (lineValues.size() <= KeyFieldIndex) return false;
  if (engine::ParseField(lineValues[KeyFieldIndex], key)) return true;
  std::string line;
  for (const std::string_view cell : lineValues) (line += cell) += ' ';
  engine::Log(line + " failed to add in DB");
  return false;
}

bool ReadRows(std::string_view csvData, std::span<const std::string_view> columns, const RowReader& read) {
  const auto lines = GetLines(csvData);
  if (lines.size() <= FieldNameLineIndex) return false;
  const auto names = GetLineValues(lines[FieldNameLineIndex]);
  std::vector<size_t> places;
  for (const std::string_view column : columns)
    places.push_back(std::find(names.begin(), names.end(), column) - names.begin());

  std::vector<std::string_view> wanted(columns.size());
  for (size_t line = ValueLineIndexMin; line < lines.size(); ++line) {
    const auto cells = GetLineValues(lines[line]);
    int32_t key;
    if (!TryGetLineKey(cells, key)) continue;
    const size_t end = std::min(cells.size(), names.size());
    for (size_t i = 0; i < places.size(); ++i)
      wanted[i] = places[i] >= ValueFieldIndexMin && places[i] < end ? cells[places[i]] : std::string_view();
    read(key, wanted);
  }
  return true;
}

}  // namespace Veltharn::CsvDbUtil
