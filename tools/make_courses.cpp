// Lays out the courses of the race: make_courses ASSETS_FOLDER OUTPUT_FOLDER
//
// courses/pieces.txt draws the pieces, every other file there lists them for one world. Each becomes a scene
// file race/courses/NAME.xml with the component WaveDataSet "courses".
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <sstream>

#include "courses/WaveMakerObj.h"
#include "engine/App.h"
#include "engine/SceneReader.h"
#include "platform/FileMachine.h"

using namespace Veltharn;
using engine::Vec3;
namespace fs = std::filesystem;

namespace {

constexpr float Cell = 80, Ground = -280;
constexpr int FirstWave_x = -1600;  // some ground behind the start
constexpr float JumpLength = 490, JumpHeight = 260;
// What stands on something has its origin at its feet, the rest hangs in the air.
constexpr float Hanging = 60, MaceHeight = 55;

struct Sign {
  char sign;
  const char* objTemplate;
  float y;  // above the lower edge of its line
};
constexpr Sign Signs[] = {{'^', "race/mobs#spike", 0},
                          {'#', "race/mobs#block", 0},
                          {'m', "race/mobs#grump", 0},
                          {'v', "race/mobs#mace", MaceHeight},
                          {'o', "race/mobs#coin", Hanging},
                          {'a', "race/mobs#jelly1", Hanging},
                          {'b', "race/mobs#jelly2", Hanging},
                          {'c', "race/mobs#jelly3", Hanging},
                          {'?', "race/mobs#random_box", Hanging},
                          {'+', "race/mobs#potion", Hanging},
                          {'B', "race/mobs#booster", Hanging},
                          {'G', "race/mobs#giant", Hanging},
                          {'W', "race/mobs#wing", Hanging},
                          {'S', "race/mobs#siren", Hanging},
                          {'P', "race/mobs#pocket_c", Hanging}};

struct Fault {
  std::string text;
};

struct Line {
  std::string text;
  int number;
};

struct File {
  std::string name;
  std::vector<Line> lines;
  [[noreturn]] void Fail(int line, const std::string& cause) const {
    throw Fault{"assets/courses/" + name + ':' + std::to_string(line) + ": " + cause};
  }
};

File Read(const fs::path& path) {
  File file{path.filename().string(), {}};
  std::ifstream in(path);
  for (std::string line; std::getline(in, line);)
    file.lines.push_back(
        {line.substr(0, line.find_last_not_of(" \t\r") + 1), static_cast<int>(file.lines.size()) + 1});
  return file;
}

// -------------------------------------------------------------------------------------------------- pieces

struct Piece {
  std::vector<std::string> rows;  // from the ground up
};
using Pieces = std::map<std::string, Piece>;

Pieces ReadPieces(const File& file) {
  Pieces pieces;
  for (size_t i = 0; i < file.lines.size(); ++i) {
    if (!file.lines[i].text.starts_with("piece ")) continue;
    Piece& piece = pieces[file.lines[i].text.substr(6)];
    if (!piece.rows.empty()) file.Fail(file.lines[i].number, "this name is taken");
    while (++i < file.lines.size() && !file.lines[i].text.empty())
      piece.rows.insert(piece.rows.begin(), file.lines[i].text);
    const int last = file.lines[i - 1].number;
    if (piece.rows.empty()) file.Fail(last, "a piece without ground");
    const std::string& ground = piece.rows[0];
    if (ground.find_first_not_of("=_") != ground.npos) file.Fail(last, "the last line is ground, = and _");
    for (size_t row = 1; row < piece.rows.size(); ++row) {
      const int line = last - static_cast<int>(row);
      if (piece.rows[row].size() > ground.size()) file.Fail(line, "longer than its ground");
      for (const char c : piece.rows[row]) {
        const bool known =
            std::any_of(std::begin(Signs), std::end(Signs), [c](const Sign& s) { return s.sign == c; });
        if (!known && std::string_view(". -/").find(c) == std::string_view::npos)
          file.Fail(line, std::string("unknown sign ") + c);
      }
    }
  }
  return pieces;
}

// --------------------------------------------------------------------------------------------------- waves

// One wave, put together from pieces.
class Layout {
 public:
  void Add(const Piece& piece) {
    for (size_t row = 1; row < piece.rows.size(); ++row)
      for (size_t column = 0; column < piece.rows[row].size(); ++column)
        Put(piece.rows[row], column, static_cast<float>(ground_.size() + column) * Cell,
            Ground + static_cast<float>(row - 1) * Cell);
    ground_ += piece.rows[0];
  }
  int Length() const { return static_cast<int>(ground_.size() * Cell); }

  std::string Notes() {
    PutGround();
    maker_.WriteWaveData();
    std::ostringstream out;
    for (const Run::Setting::WaveNoteData& note : waves_[0].data->data.notes)
      out << "        <notes mobTemplate=\"" << names_[note.mobTemplate.get()] << "\" pos=\"" << note.pos.x
          << ' ' << note.pos.y << ' ' << note.pos.z << "\"/>\n";
    return out.str();
  }

 private:
  void Place(const std::string& name, float x, float y, float z) {
    engine::Node* objTemplate = engine::FindTemplate(name);
    if (!objTemplate) throw Fault{"there is no " + name};
    names_[objTemplate] = name;
    maker_.Place(*objTemplate, Vec3(x, y, z));
  }

  void Put(const std::string& row, size_t column, float x, float y) {
    const char sign = row[column];
    const float middle = x + Cell / 2;
    if (sign == '-') {
      if ((column - row.find_last_not_of('-', column) - 1) % 4 == 0)
        Place("race/ground#platform", x + 2 * Cell, y + Cell - 20, 140);
    } else if (sign == '/') {
      for (int i = 1; i < 10; ++i) {
        const float s = static_cast<float>(i) / 10;
        Place("race/mobs#coin", std::round(middle + JumpLength * s),
              std::round(y + Hanging + 4 * JumpHeight * s * (1 - s)), 130);
      }
    } else {
      for (const Sign& s : Signs)
        if (s.sign == sign) Place(s.objTemplate, middle, y + s.y, 130);
    }
  }

  // As few pieces of ground as there can be.
  void PutGround() {
    constexpr int Widths[] = {20, 8, 4, 2, 1};
    constexpr const char* Names[] = {"ground10", "ground4", "ground2", "ground1", "ground0"};
    for (size_t column = ground_.find('='); column != ground_.npos; column = ground_.find('=', column)) {
      const size_t end = std::min(ground_.find('_', column), ground_.size());
      int i = 0;
      while (column + Widths[i] > end) ++i;
      const float width = static_cast<float>(Widths[i]) * Cell;
      Place(std::string("race/ground#") + Names[i], static_cast<float>(column) * Cell + width / 2,
            Ground - 100, 150);
      column += Widths[i];
    }
  }

  engine::Node field_;  // never active: nothing here runs
  engine::Node layout_;
  std::vector<Run::Setting::WaveDataOffset> waves_{{0, layout_.Add<Run::Setting::WaveDataContainer>()}};
  Run::Tool::WaveMakerObjMngr maker_{field_, waves_};
  std::map<const engine::Node*, std::string> names_;
  std::string ground_;
};

// -------------------------------------------------------------------------------------------------- courses

// Writes the courses of one file:
//
//   world 2                          which look the ground has
//   course 1 itemHelp="1"            a map type, and further fields of its WaveDataSet.Data
//   start:  flat hop gap             a wave; more of its pieces may follow on indented lines
//   hard:   wide islands             the last wave repeats without end
class CourseWriter {
 public:
  CourseWriter(const File& file, const Pieces& pieces) : file_(file), pieces_(pieces) {}

  std::string Write() {
    for (const Line& line : file_.lines)
      if (!line.text.empty() && line.text[0] != '#') Read(line);
    EndCourse();
    return "<Scene>\n  <Include file=\"race/ground\" world=\"" + world_ +
           "\"/>\n  <Node id=\"courses\">\n    <WaveDataSet>\n" + courses_ +
           "    </WaveDataSet>\n  </Node>\n" + waves_ + "</Scene>\n";
  }

 private:
  void Read(const Line& line) {
    std::istringstream words(line.text);
    std::string word;
    if (line.text[0] != ' ') {
      words >> word;
      if (word == "world") {
        words >> world_;
        return;
      }
      if (word == "course") return BeginCourse(words);
      if (!word.ends_with(':') || course_.empty())
        file_.Fail(line.number, "neither a world, a course nor a stretch of one");
      EndWave();
      wave_ = std::make_unique<Layout>();
    }
    if (!wave_) file_.Fail(line.number, "pieces without a stretch");
    while (words >> word) {
      const auto piece = pieces_.find(word);
      if (piece == pieces_.end()) file_.Fail(line.number, "there is no piece " + word);
      wave_->Add(piece->second);
    }
  }

  void BeginCourse(std::istream& words) {
    EndCourse();
    offset_ = FirstWave_x;
    std::string mapType, more;
    words >> mapType;
    std::getline(words, more);
    course_ = "mapType=\"" + mapType + '"' + more;
  }

  void EndWave() {
    if (!wave_) return;
    const std::string id = "wave" + std::to_string(++waveCount_);
    places_ += "        <waves offset_x=\"" + std::to_string(offset_) + "\" data=\"#" + id + "\"/>\n";
    waves_ += "  <Node id=\"" + id + "\">\n    <WaveDataContainer>\n      <data>\n" + wave_->Notes() +
              "      </data>\n    </WaveDataContainer>\n  </Node>\n";
    length_ = wave_->Length();
    offset_ += length_;
    wave_.reset();
  }

  void EndCourse() {
    EndWave();
    if (course_.empty()) return;
    courses_ += "      <_dataArr " + course_ + " waveLoop=\"1\" waveLoopDist_x=\"" + std::to_string(length_) +
                "\">\n" + places_ + "      </_dataArr>\n";
    course_.clear();
    places_.clear();
  }

  const File& file_;
  const Pieces& pieces_;
  std::string world_ = "1", courses_, waves_;  // for the scene file
  std::string course_, places_;                // the course being read: its fields, where its waves begin
  std::unique_ptr<Layout> wave_;               // being put together
  int offset_ = 0, length_ = 0, waveCount_ = 0;
};

}  // namespace

int main(int count, char** arguments) try {
  if (count != 3) return std::fprintf(stderr, "make_courses ASSETS_FOLDER OUTPUT_FOLDER\n"), 2;
  const fs::path folder = fs::path(arguments[1]) / "courses",
                 out = fs::path(arguments[2]) / "scenes/race/courses";
  platform::FileMachine machine(arguments[1]);
  engine::App app;
  app.machine = &machine;
  fs::create_directories(out);
  const Pieces pieces = ReadPieces(Read(folder / "pieces.txt"));
  for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
    if (entry.path().filename() == "pieces.txt") continue;
    const File file = Read(entry.path());
    const std::string xml = CourseWriter(file, pieces).Write();
    const fs::path path = out / entry.path().filename().replace_extension(".xml");
    if (std::ofstream scene(path, std::ios::binary); !(scene << xml) || !scene.flush())
      throw Fault{path.string() + " cannot be written"};
  }
  return 0;
} catch (const Fault& fault) {
  return std::fprintf(stderr, "%s\n", fault.text.c_str()), 1;
}
