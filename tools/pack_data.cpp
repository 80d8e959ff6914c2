// Turns the tables, texts and word lists under assets/ into the files that the game reads: pack_data FROM TO
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>

#include "core/DbEncoder.h"

namespace fs = std::filesystem;
using namespace Veltharn;

namespace {

// Set by Write and returned by main, so one failed output doesn't stop the others but still gives
// exit status 1.
bool failed = false;

std::string Read(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

void Write(const fs::path& file, const std::string& bytes) {
  std::ofstream out(file, std::ios::binary);
  // Flushing here brings out errors on buffered bytes, such as a full disk, which the stream's
  // destructor would swallow.
  if (out << bytes && out.flush()) return;
  std::cerr << file.string() << ": cannot be written\n";
  failed = true;
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 3) return std::cerr << "pack_data FROM TO\n", 2;
  const fs::path from = arguments[1], to = fs::path(arguments[2]) / "DB";
  // Only the DB subfolder is emptied, so outputs whose source is gone don't linger and the rest of
  // TO stays.
  fs::remove_all(to);
  fs::create_directories(to);
  for (const auto& entry : fs::directory_iterator(from / "tables"))
    Write(to / ("db - " + entry.path().stem().string() + ".txt"), DbEncoder::Encode(Read(entry.path())));
  for (const auto& entry : fs::directory_iterator(from / "forbidden"))
    if (entry.path().extension() == ".txt")
      Write(to / ("forbidden-" + entry.path().stem().string() + ".txt"),
            DbEncoder::Encode(Read(entry.path())));
  // Unlike the tables and word lists, the texts are copied byte for byte, without DbEncoder.
  Write(to / "db - local.txt", Read(from / "texts.csv"));
  return failed;
}
