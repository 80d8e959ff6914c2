// Rules of the CSV texts that hold all static data. Three lines of notes, a line of column names, then rows:
//   memo,id,gold,name
//   ,7,100,10007
// Column 0 is a memo that nobody reads, column 1 holds the row's integer key.
#pragma once
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Veltharn::CsvDbUtil {

constexpr size_t FieldNameLineIndex = 3, ValueLineIndexMin = 4, KeyFieldIndex = 1, ValueFieldIndexMin = 1;

// A text that ends in a line break yields an empty last line.
std::vector<std::string_view> GetLines(std::string_view csvData);
// Cuts at commas outside quotes; the quotes stay in the cells.
std::vector<std::string_view> GetLineValues(std::string_view line);
// Takes the quotes off both ends; backslash and n become a line feed, other backslashes go.
std::string TrimFieldValue(std::string_view value);
// A row of two or more cells without a key is reported.
bool TryGetLineKey(std::span<const std::string_view> lineValues, int32_t& key);

// For each wanted column that the row reaches its untrimmed cell, for the others nothing (a null view).
using RowReader = std::function<void(int32_t key, std::span<const std::string_view> cells)>;
// False for a text without a line of column names. Of two columns with one name the left one counts.
bool ReadRows(std::string_view csvData, std::span<const std::string_view> columns, const RowReader& read);

}  // namespace Veltharn::CsvDbUtil
