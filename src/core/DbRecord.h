// One row of a data table. Its columns are declared once, by kind, and bound to the text by name:
//
//   INT_COLUMNS(DbStage, tier, map_type)           // makes enum class DbStage_Int { tier, map_type }
//   STR_COLUMNS(DbStage, icon)
//   LOCAL_COLUMNS(DbStage, name)                   // numbers of texts
//   using DbStage_Record = DbRecord<DbStage_Int, DbStage_Str, DbStage_Local>;
#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/DbLocal.h"

#define VH_COLUMNS(Table, Suffix, ...)                                              \
  enum class Table##_##Suffix{__VA_ARGS__};                                         \
  constexpr std::string_view ColumnNames(Table##_##Suffix) { return #__VA_ARGS__; } \
  constexpr ::Veltharn::ColumnKind KindOf(Table##_##Suffix) { return ColumnKind::Suffix; }
#define INT_COLUMNS(Table, ...) VH_COLUMNS(Table, Int, __VA_ARGS__)
#define FLOAT_COLUMNS(Table, ...) VH_COLUMNS(Table, Float, __VA_ARGS__)
#define BOOL_COLUMNS(Table, ...) VH_COLUMNS(Table, Bool, __VA_ARGS__)
#define STR_COLUMNS(Table, ...) VH_COLUMNS(Table, Str, __VA_ARGS__)
#define INTARR_COLUMNS(Table, ...) VH_COLUMNS(Table, IntArr, __VA_ARGS__)
#define LOCAL_COLUMNS(Table, ...) VH_COLUMNS(Table, Local, __VA_ARGS__)

namespace Veltharn {

enum class ColumnKind { Int, Float, Bool, Str, IntArr, Local };

template <class E, ColumnKind kind>
concept ColumnOf = (KindOf(E{}) == kind);

// The text of one cell; turned into a number when that is first asked for. A cell that is missing or cannot
// be read gives the neutral value.
class DbCell {
 public:
  void SetRawStr(std::string text) {
    raw_ = std::move(text);
    number_ = Number::Unread;
  }
  int32_t GetInt() const;
  float GetFloat() const;
  bool GetBool() const { return !raw_.empty() && raw_ != "0"; }  // "false" is true
  const std::string& GetStr() const { return raw_; }
  std::vector<int32_t> GetIntArr() const;  // "3/5"; pieces that are no numbers are left out

 private:
  enum class Number : uint8_t { Unread, Int, Float };
  std::string raw_;
  mutable int32_t int_ = 0;
  mutable float float_ = 0;
  mutable Number number_ = Number::Unread;
};

template <class... Columns>
class DbRecord {
 public:
  int32_t GetKey() const { return key_; }

  template <ColumnOf<ColumnKind::Int> E>
  int32_t GetInt(E column) const {
    return Cell(column).GetInt();
  }
  template <ColumnOf<ColumnKind::Float> E>
  float GetFloat(E column) const {
    return Cell(column).GetFloat();
  }
  template <ColumnOf<ColumnKind::Bool> E>
  bool GetBool(E column) const {
    return Cell(column).GetBool();
  }
  template <ColumnOf<ColumnKind::Str> E>
  const std::string& GetStr(E column) const {
    return Cell(column).GetStr();
  }
  template <ColumnOf<ColumnKind::IntArr> E>
  std::vector<int32_t> GetIntArr(E column) const {
    return Cell(column).GetIntArr();
  }
  template <ColumnOf<ColumnKind::Local> E>
  int32_t GetLocalId(E column) const {
    return Cell(column).GetInt();
  }
  // In the current language.
  template <ColumnOf<ColumnKind::Local> E>
  const std::string& GetLocalStr(E column) const {
    return DbLocal::instance().GetStr(GetLocalId(column));
  }
  template <ColumnOf<ColumnKind::Local> E>
  bool TryGetLocalStr(E column, std::string& text) const {
    return DbLocal::instance().TryGetStr(GetLocalId(column), text);
  }

  // --- for the table
  static const std::vector<std::string_view>& Names() {
    static const std::vector<std::string_view> names = [] {
      std::vector<std::string_view> all;
      for (std::string_view list : {std::string_view(), ColumnNames(Columns{})...})
        while (!list.empty()) {
          const size_t end = std::min(list.find(','), list.size());
          all.push_back(list.substr(0, end));
          list.remove_prefix(std::min(list.size(), end + 2));  // ", "
        }
      return all;
    }();
    return names;
  }
  void SetKey(int32_t key) { key_ = key; }
  std::vector<DbCell>& cells() { return cells_; }

 private:
  static constexpr size_t Count(std::string_view names) {
    return names.empty() ? 0 : 1 + std::count(names.begin(), names.end(), ',');
  }
  template <class E>
  static constexpr size_t First() {
    size_t first = 0;
    bool found = false;
    ((found = found || std::is_same_v<E, Columns>, first += found ? 0 : Count(ColumnNames(Columns{}))), ...);
    return first;
  }
  template <class E>
  const DbCell& Cell(E column) const {
    static_assert((std::is_same_v<E, Columns> || ...), "a column of another table");
    return cells_[First<E>() + static_cast<size_t>(column)];
  }

  int32_t key_ = 0;
  std::vector<DbCell> cells_ = std::vector<DbCell>((0 + ... + Count(ColumnNames(Columns{}))));
};

}  // namespace Veltharn
