/*
 * Checks the data files in an asset folder and reports each fault as a line of text with its
 * place, then goes on. One Checker runs through the texts, the tables and the scenes in that
 * order, because the first step collects the text ids that the other two look up. The tables are
 * loaded together before their cells are checked, since a cell may name a row of another table.
 * Loading and the loops over rows and cells keep the current file, line and column in members,
 * from which a fault takes its place.
 */
#include "CheckTables.h"

#include <fstream>
#include <map>
#include <optional>
#include <set>

#include "core/ResLoader.h"
#include "core/tables/DbAd.h"
#include "core/tables/DbBestRecord.h"
#include "core/tables/DbBox.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbCircleShop.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/tables/DbMapType.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRizUdeReward.h"
#include "core/tables/DbRizUdeTier.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbSeasonPass.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbStage.h"
#include "core/tables/DbStageSolo.h"
#include "core/tables/DbStageTeam.h"
#include "core/tables/DbStageType.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbTimeReward.h"
#include "core/tables/DbTutorial.h"
#include "core/tables/DbUserLv.h"
#include "engine/Format.h"

namespace Veltharn {

namespace {

using engine::JsonItems;
using engine::JsonValue;

// The game leaves out keys that it does not know; here they are typing errors.
template <class T>
std::string UnknownKey(JsonValue json) {
  // Follows the type and the JSON side by side: a type with fields has its keys compared and its
  // fields searched, a list has its entries searched, and other types end the search. Empty means
  // that nothing unknown was found. With fields a and b, {"a":1,"c":2} gives c. Strings have a
  // value_type as well and must be kept out of the list branch.
  std::string unknown;
  if constexpr (requires(T t) { t.VisitFields([](auto, auto&) {}); }) {
    std::set<std::string_view> known;
    T().VisitFields([&]<class F>(std::string_view name, F&) {
      known.insert(name);
      if (unknown.empty()) unknown = UnknownKey<F>(json[name]);
    });
    // A key unknown at this level replaces one found deeper down.
    for (JsonItems members(json, JsonItems::Object); members.Next();)
      if (!known.contains(members.key)) unknown = members.key;
  } else if constexpr (requires { typename T::value_type; } && !std::is_same_v<T, std::string>) {
    for (JsonItems entries(json, JsonItems::List); entries.Next();)
      if (unknown.empty()) unknown = UnknownKey<typename T::value_type>(entries.value);
  }
  return unknown;
}

class Checker {
 public:
  using Rule = std::function<void(const std::string& cell)>;
  using Rules = std::map<std::string_view, Rule>;

  Checker(std::filesystem::path assets, std::function<bool(std::string_view)> hasSprite,
          std::function<void(const std::string&)> report)
      : assets_(std::move(assets)), hasSprite_(std::move(hasSprite)), report_(std::move(report)) {}

  void CheckTexts();
  void CheckAllTables();
  void CheckLabelsOfScenes();

 private:
  // Goes through the rows of a file.
  void ForEachRow(const std::string& file,
                  const std::function<void(const std::vector<std::string>& cells)>& check);
  // Gives for example "tables/a.csv:7: cost: no text 12"; the column is left out while column_ is
  // empty.
  void Fault(const std::string& fault) const {
    report_(file_ + ":" + std::to_string(line_) + ": " + (column_.empty() ? "" : column_ + ": ") + fault);
  }
  std::string Load(const std::string& file);

  template <class Table>
  void Check(Rules rules = {});
  // The pointer is never followed, it just lets the compiler deduce the columns. A column type may
  // stand for several names, and each of them gets its kind.
  template <class... Columns>
  static std::map<std::string_view, ColumnKind> KindsOf(const DbRecord<Columns...>*) {
    std::map<std::string_view, ColumnKind> kinds;
    (
        [&] {
          for (const std::string_view name : DbRecord<Columns>::Names()) kinds[name] = KindOf(Columns());
        }(),
        ...);
    return kinds;
  }

  template <class T>
  bool ReadJson(const std::string& cell, T& value);

  // --- rules for cells
  void Text(int id) {
    // 0 means that there is no text, so it passes.
    if (id != 0 && !texts_.contains(id)) Fault("no text " + std::to_string(id));
  }
  void Sprite(const std::string& name) {
    if (!name.empty() && !hasSprite_(name)) Fault("no sprite \"" + name + "\"");
  }
  template <class Table>
  void Row(int id) {
    // Looks in the loaded table, so the tables must have been read before. Unlike in Text, 0 gets
    // no exemption here.
    if (!Table::instance().HasData(id))
      Fault(std::string("no row ") + std::to_string(id) + " in " + Table::File);
  }
  template <class Table>
  Rule Id() {
    return [this](const std::string& cell) { Row<Table>(std::atoi(cell.c_str())); };
  }
  template <class Table>
  Rule Ids() {
    return [this](const std::string& cell) {
      std::vector<int> ids;
      if (ReadJson(cell, ids))
        for (const int id : ids) Row<Table>(id);
    };
  }
  Rule Pack() {
    return [this](const std::string& cell) { CheckPack(cell); };
  }
  // Hero boxes have a second picture, opened.
  Rule BoxIcon(std::string_view column, std::string_view text) {
    // Looks up the other column in the same row, which ForEachRow has stored in row_. A cell "box"
    // whose other column contains the text needs the sprites "box" and "box_2". Without such a
    // column, place is the size of row_ and the first sprite alone is checked. The two views are
    // kept in the rule, so what they point to must outlive it; the callers pass literals.
    return [=, this](const std::string& cell) {
      Sprite(cell);
      const size_t place = std::find(names_.begin(), names_.end(), column) - names_.begin();
      if (place < row_.size() && row_[place].find(text) != std::string::npos) Sprite(cell + "_2");
    };
  }
  Rule Rising(bool mayRest = false) {
    // The rule remembers the value of the row before, so one rule must serve one column of one
    // table. 10, 20, 20 fails at the third row unless mayRest is set. The value is kept even after
    // a fault: in 10, 5, 7 just the 5 is reported.
    return [this, mayRest, last = std::optional<int>()](const std::string& cell) mutable {
      const int value = std::atoi(cell.c_str());
      if (last && (mayRest ? value < *last : value <= *last))
        Fault(mayRest ? "below the row before" : "not above the row before");
      last = value;
    };
  }
  void CheckPack(const std::string& cell);

  std::filesystem::path assets_;
  std::function<bool(std::string_view)> hasSprite_;
  std::function<void(const std::string&)> report_;
  std::set<int> texts_;

  std::string file_, column_;
  size_t line_ = 0;
  std::vector<std::string> names_, row_;  // of the columns; their cells
};

// Also sets the place for faults to the first line without a column. A file that cannot be opened
// is reported and comes back as an empty text.
std::string Checker::Load(const std::string& file) {
  file_ = file;
  line_ = 1;
  column_.clear();
  std::ifstream in(assets_ / file, std::ios::binary);
  if (!in) Fault("cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

void Checker::ForEachRow(const std::string& file,
                         const std::function<void(const std::vector<std::string>&)>& check) {
  const std::string text = Load(file);
  const auto lines = CsvDbUtil::GetLines(text);
  if (lines.size() <= CsvDbUtil::FieldNameLineIndex) return Fault("no names of columns");
  const auto names = CsvDbUtil::GetLineValues(lines[CsvDbUtil::FieldNameLineIndex]);
  names_.assign(names.begin(), names.end());
  std::set<int> keys;
  for (size_t i = CsvDbUtil::ValueLineIndexMin; i < lines.size(); ++i) {
    if (lines[i].empty()) continue;
    // Empty lines are skipped but still counted, so that the number fits the file. The column is
    // cleared because the row before left its last one there.
    line_ = i + 1;
    column_.clear();
    const auto cells = CsvDbUtil::GetLineValues(lines[i]);
    if (std::count(lines[i].begin(), lines[i].end(), '"') % 2) Fault("a quote is missing");
    // A row of the wrong length is still checked; the resize below cuts it or fills it with empty
    // cells, so that an index into names_ also fits row_.
    if (cells.size() != names_.size())
      Fault(std::to_string(cells.size()) + " cells for " + std::to_string(names_.size()) + " columns");
    // The second column holds the key. A row without a number there, or with a key seen before, is
    // reported and its cells are not checked.
    int key;
    if (cells.size() < 2 || !engine::ParseField(cells[1], key))
      Fault("no number in the second column");
    else if (!keys.insert(key).second)
      Fault("row " + std::to_string(key) + " stands twice");
    else {
      row_.clear();
      for (const std::string_view cell : cells) row_.push_back(CsvDbUtil::TrimFieldValue(cell));
      row_.resize(names_.size());
      check(row_);
    }
  }
}

// The {0} and {1:#,0} of a text.
std::multiset<std::string> Placeholders(const std::string& text) {
  // Order does not matter but number does: "{0} {1}" equals "{1} {0}", while "{0} {0}" differs
  // from "{0}". If the closing brace is missing, npos + 1 becomes 0 and the length wraps round to
  // a huge one, so the rest of the text is taken.
  std::multiset<std::string> found;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
    found.insert(text.substr(at, text.find('}', at) + 1 - at));
  return found;
}

void Checker::CheckTexts() {
  ForEachRow("texts.csv", [&](const std::vector<std::string>& cells) {
    // Entered before the checks, so a text with a fault is not reported as missing wherever it is
    // used.
    texts_.insert(std::atoi(cells[1].c_str()));
    const auto english = Placeholders(cells[2]);
    // Starts with the column that the others are compared with, as its own placeholders must be
    // readable too.
    for (size_t i = 2; i < cells.size(); ++i) {
      column_ = names_[i];
      std::string out;
      const engine::FormatArg arguments[] = {1, 1, 1, 1};
      if (cells[i].empty())
        Fault("no text");
      else if (!engine::TryFormat(cells[i], arguments, out))
        Fault("a placeholder cannot be read");
      else if (Placeholders(cells[i]) != english)
        Fault("other placeholders than in " + names_[2]);
    }
  });
}

template <class T>
bool Checker::ReadJson(const std::string& cell, T& value) {
  // No fault: the callers skip such a cell because of the false.
  if (IsNullCell(cell)) return false;
  const engine::Json json(UndoubleQuotes(cell));
  if (!json.Read(value)) return Fault("not the JSON that belongs here"), false;
  // The value has been read all the same, so the result stays true and the caller goes on to check
  // the ids in it.
  const std::string unknown = UnknownKey<T>(json);
  if (!unknown.empty()) Fault("unknown key \"" + unknown + "\"");
  return true;
}

void Checker::CheckPack(const std::string& cell) {
  RewardPack pack;
  if (!ReadJson(cell, pack)) return;
  // 0 stands for no ad, whereas an id in the lists below must have a row.
  if (pack.ad) Row<DbAd>(pack.ad);
  for (const Hero& hero : pack.heros) Row<DbHero>(hero.hero_id);
  for (const Item& item : pack.items) Row<DbItem>(item.item_id);
  for (const Element& element : pack.elements) Row<DbElement>(element.element_id);
  for (const int id : pack.emojis) Row<DbEmoji>(id);
  for (const int id : pack.roomItems) Row<DbRoomItem>(id);
}

template <class Table>
void Checker::Check(Rules rules) {
  using Record = std::remove_cvref_t<decltype(*Table::instance().GetRecord(0))>;
  const auto kinds = KindsOf(static_cast<const Record*>(nullptr));
  const std::string file = std::string("tables/") + Table::File + ".csv";
  // A column that the game does not know is reported once, at the first row checked, and not again
  // for each row.
  bool first = true;
  ForEachRow(file, [&](const std::vector<std::string>& cells) {
    // The first two columns are passed over; ForEachRow has already looked at the key.
    for (size_t i = 2; i < cells.size(); ++i) {
      const std::string& cell = cells[i];
      column_ = names_[i];
      const auto kind = kinds.find(column_);
      if (kind == kinds.end()) {
        if (first) Fault("the game knows no such column");
        continue;
      }
      int number = 0;
      float fraction;
      const bool isNumber = kind->second == ColumnKind::Int || kind->second == ColumnKind::Local;
      // After this fault the cell is left alone, so that no rule works on the 0 that atoi would
      // make of it.
      if ((isNumber && !engine::ParseField(cell, number)) ||
          (kind->second == ColumnKind::Float && !engine::ParseField(cell, fraction))) {
        Fault("\"" + cell + "\" is no number");
        continue;
      }
      if (kind->second == ColumnKind::Local) Text(number);
      // A rule takes the place of the usual sprite check, so a rule for an icon column has to
      // check the sprite itself, as BoxIcon and furniture do.
      if (const auto rule = rules.find(column_); rule != rules.end())
        rule->second(cell);
      else if (kind->second == ColumnKind::Str && column_.find("icon") != column_.npos)
        Sprite(cell);
    }
    first = false;
  });
}

void Checker::CheckAllTables() {
  constexpr std::string_view Resource = "DB/db - ";
  // The fixed beginning of the path is cut off: "DB/db - Hero" is read from "tables/Hero.csv".
  // This loop must be finished before the first Check, because Row asks the loaded tables.
  for (IDbTable* table : ResLoader::GetClientDbTables())
    table->Read(Load("tables/" + table->GetClientFilePath().substr(Resource.size()) + ".csv"), true);

  const Rule texts = [&](const std::string& cell) {
    std::vector<int> ids;
    if (ReadJson(cell, ids))
      for (const int id : ids) Text(id);
  };
  const Rule drops = [&](const std::string& cell) {
    std::vector<DbStage_Record::ElementFromJson> entries;
    if (!ReadJson(cell, entries)) return;
    // An entry needs a grade for which an element can be drawn, and a count from at least 1 up to
    // no less than min: 3 to 3 passes, 2 to 1 does not.
    for (const auto& entry : entries)
      if (int id; !DbElement::instance().TrySelectRandomElement(entry.grade, id) || entry.min < 1 ||
                  entry.max < entry.min)
        Fault("a drop without a grade or count");
  };
  const Rule world = [&](const std::string& cell) {
    // This one value may stand without a row in DbMapType.
    if (cell != std::to_string(DbStage::RIZUDE_MAP_TIER)) Row<DbMapType>(std::atoi(cell.c_str()));
  };
  const Rule furniture = [&](const std::string& cell) {
    // Two pictures are needed: for "chair" also "ico_chair".
    Sprite(cell);
    Sprite("ico_" + cell);
  };
  // The text of the next level stands 500 further on.
  const Rule effect = [&](const std::string& cell) { Text(std::atoi(cell.c_str()) + 500); };

  Check<DbAd>({{"reward", Pack()}});
  Check<DbBestRecord>({{"point", Rising()}});
  Check<DbBox>({{"reward", Pack()}});
  Check<DbCircleLv>({{"exp", Rising()}});
  Check<DbCircleShop>({{"icon", BoxIcon("reward", "hero_tokens")}, {"reward", Pack()}});
  // Without rules there are still the checks of column names, numbers, texts and icons.
  Check<DbElement>();
  Check<DbEmoji>({{"cost", Pack()}});
  Check<DbGrade>();
  Check<DbHero>({{"skill_elements", Ids<DbElement>()}, {"hero_scripts", texts}});
  // Each column gets a Rising of its own; a shared one would compare the tokens with each other.
  Check<DbHeroLv>({{"token1", Rising(true)},
                   {"token2", Rising(true)},
                   {"token3", Rising(true)},
                   {"token4", Rising(true)}});
  Check<DbHeroSkillLv>();
  Check<DbItem>({{"info", effect}});
  Check<DbItemLv>({{"token1", Rising(true)}, {"token2", Rising(true)}, {"token3", Rising(true)}});
  Check<DbMapType>();
  Check<DbQuest>({{"type", Id<DbQuestType>()}, {"reward", Pack()}});
  Check<DbQuestType>();
  Check<DbRizUdeReward>();
  Check<DbRizUdeTier>({{"point", Rising()}});
  Check<DbRoom>({{"reward", Pack()}, {"hero_ids", Ids<DbHero>()}, {"emoji_ids", Ids<DbEmoji>()}});
  Check<DbRoomItem>({{"room_id", Id<DbRoom>()},
                     {"elem_id1", Id<DbElement>()},
                     {"elem_id2", Id<DbElement>()},
                     {"elem_id3", Id<DbElement>()},
                     {"icon", furniture}});
  Check<DbSeasonPass>({{"point", Rising()}, {"free_reward", Pack()}, {"pass_reward", Pack()}});
  Check<DbShop>({{"icon", BoxIcon("tab", "1")}, {"cost", Pack()}, {"reward", Pack()}});
  Check<DbStage>({{"tier", world}, {"element_json", drops}});
  Check<DbStageSolo>();
  Check<DbStageTeam>();
  Check<DbStageType>();
  Check<DbTier>({{"point", Rising()},
                 {"box_id", Id<DbBox>()},
                 {"hero_ids", Ids<DbHero>()},
                 {"emoji_ids", Ids<DbEmoji>()}});
  Check<DbTimeReward>();
  Check<DbTutorial>({{"reward", Pack()}});
  Check<DbUserLv>({{"exp", Rising()}});
}

void Checker::CheckLabelsOfScenes() {
  constexpr std::string_view Label = "localId=\"";
  std::error_code none;
  // With the error code nothing is thrown: if the folder cannot be opened or read on, the loop
  // ends.
  for (std::filesystem::recursive_directory_iterator i(assets_ / "scenes", none), end; i != end;
       i.increment(none)) {
    if (i->path().extension() != ".xml") continue;
    const std::string text = Load(i->path().lexically_relative(assets_).generic_string());
    for (const std::string_view line : CsvDbUtil::GetLines(text)) {
      // atoi stops at the closing quote, so localId="12" gives 12. The search goes on behind each
      // find, as a line may hold several labels.
      for (size_t at = line.find(Label); at != line.npos; at = line.find(Label, at + 1))
        Text(std::atoi(line.data() + at + Label.size()));
      // Load has set line_ to 1, so it is raised after the line has been searched.
      ++line_;
    }
  }
}

}  // namespace

void CheckTables(const std::filesystem::path& assets, const std::function<bool(std::string_view)>& hasSprite,
                 const std::function<void(const std::string&)>& report) {
  Checker checker(assets, hasSprite, report);
  // Has to come first: while texts_ is empty, each text id other than 0 would be reported as
  // missing.
  checker.CheckTexts();
  checker.CheckAllTables();
  checker.CheckLabelsOfScenes();
}

}  // namespace Veltharn
