// What tables work out from their rows, and the searches that several of them share.
#pragma once
#include <map>

#include "core/DbTable.h"
#include "core/tables/JsonCell.h"
#include "core/user/RewardPack.h"

namespace Veltharn {

// Made from a table's rows when first asked for, and again after another read.
template <class T>
class Derived {
 public:
  template <class Table, class Make>
  const T& Get(const Table& table, Make make) const {
    if (reads_ != table.GetReadCount()) {
      value_ = make();
      reads_ = table.GetReadCount();
    }
    return value_;
  }

 private:
  mutable T value_{};
  mutable int reads_ = -1;
};

// The largest key whose cell is at most `value`; 0 when there is none.
template <class Table, class Column>
int HighestReached(const Table& table, Column column, int64_t value) {
  const auto& keys = table.GetKeys();
  for (auto key = keys.rbegin(); key != keys.rend(); ++key)
    if (table.GetInt(*key, column) <= value) return *key;
  return 0;
}

// The key at a place in ascending order, counted from 1; 0 outside, where no row stands.
template <class Table>
int KeyAt(const Table& table, int place) {
  const auto& keys = table.GetKeys();
  return place >= 1 && place <= static_cast<int>(keys.size()) ? keys[place - 1] : 0;
}

// The packs in a column of JSON cells, by key.
class PackMap {
 public:
  enum OnUnreadable { Stop, Skip };  // goes from the largest key down

  template <class Table, class Column>
  const RewardPack* Get(const Table& table, Column column, int key, OnUnreadable onUnreadable = Stop) const {
    const auto& packs = All(table, column, onUnreadable);
    const auto found = packs.find(key);
    return found == packs.end() ? nullptr : found->second.get();
  }
  template <class Table, class Column>
  const std::map<int, std::shared_ptr<const RewardPack>>& All(const Table& table, Column column,
                                                              OnUnreadable onUnreadable = Stop) const {
    return packs_.Get(table, [&] {
      std::map<int, std::shared_ptr<const RewardPack>> packs;
      const auto& keys = table.GetKeys();
      for (auto key = keys.rbegin(); key != keys.rend(); ++key) {
        bool readable;
        if (auto pack = RewardPack::MakeFromDbJson(table.GetStr(*key, column), &readable))
          packs[*key] = std::move(pack);
        if (!readable && onUnreadable == Stop) break;
      }
      return packs;
    });
  }

 private:
  Derived<std::map<int, std::shared_ptr<const RewardPack>>> packs_;
};

// Which row's list names an id; of several rows the smallest key.
class UnlockMap {
 public:
  template <class Table, class Column>
  int Get(const Table& table, Column column, int id) const {
    const auto& rows = rows_.Get(table, [&] {
      std::map<int, int> rows;
      for (const int key : table.GetKeys())
        for (const int listed : ReadListCell<int>(table.GetStr(key, column)))
          if (listed > 0) rows.emplace(listed, key);
      return rows;
    });
    const auto found = rows.find(id);
    return found == rows.end() ? 0 : found->second;
  }

 private:
  Derived<std::map<int, int>> rows_;
};

}  // namespace Veltharn
