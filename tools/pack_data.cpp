// Turns the tables, texts and word lists under assets/ into the files that the game reads: pack_data FROM TO
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "core/CsvDbUtil.h"
#include "core/DbEncoder.h"
#include "engine/Json.h"

namespace fs = std::filesystem;
using namespace Veltharn;

namespace {

int faults = 0;

std::string Read(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

void Write(const fs::path& file, const std::string& bytes) {
  std::ofstream out(file, std::ios::binary);
  if (out << bytes && out.flush()) return;
  std::cerr << file.string() << ": cannot be written\n";
  ++faults;
}

// One bad cell can cost the game the packs of many rows, so it must not get that far.
void Check(const fs::path& file, const std::string& csv) {
  const auto lines = CsvDbUtil::GetLines(csv);
  const auto report = [&](size_t line, const std::string& what) {
    std::cerr << file.string() << ":" << line + 1 << ": " << what << "\n";
    ++faults;
  };
  if (lines.size() <= CsvDbUtil::ValueLineIndexMin) return report(0, "has no rows");
  const size_t columns = CsvDbUtil::GetLineValues(lines[CsvDbUtil::FieldNameLineIndex]).size();
  for (size_t i = CsvDbUtil::ValueLineIndexMin; i < lines.size(); ++i) {
    if (lines[i].empty()) continue;
    const auto cells = CsvDbUtil::GetLineValues(lines[i]);
    int32_t key;
    if (cells.size() != columns) report(i, "has another number of cells than the head");
    if (!CsvDbUtil::TryGetLineKey(cells, key)) report(i, "has no key");
    for (const auto cell : cells) {
      std::string text = CsvDbUtil::TrimFieldValue(cell);
      if (!text.starts_with('{') && !text.starts_with('[')) continue;
      for (size_t at = 0; (at = text.find("\"\"", at)) != text.npos;) text.erase(at++, 1);
      if (!engine::Json(text).ok()) report(i, "cannot be read: " + text);
    }
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::cerr << "pack_data FROM TO\n", 2;
  const fs::path from = arguments[1], to = fs::path(arguments[2]) / "DB";
  fs::remove_all(to);
  fs::create_directories(to);
  for (const auto& entry : fs::directory_iterator(from / "tables")) {
    const std::string csv = Read(entry.path());
    Check(entry.path(), csv);
    Write(to / ("db - " + entry.path().stem().string() + ".txt"), DbEncoder::Encode(csv));
  }
  for (const auto& entry : fs::directory_iterator(from / "forbidden"))
    Write(to / ("forbidden-" + entry.path().stem().string() + ".txt"), DbEncoder::Encode(Read(entry.path())));
  Write(to / "db - local.txt", Read(from / "texts.csv"));
  return faults > 0;
}
