#pragma once
#include <algorithm>

#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// The rows of a list: one per key, in the order of the keys. A key keeps its row; a row whose key has gone
// closes and serves a later one. Rows live as long as their parent, so an answer or a handler always finds
// its row.
template <class Key, class Row>
class RowSet {
 public:
  struct Item {
    Key key;
    Ref<Row> from, row;
  };

  // `from` is the template, or a function that chooses one by key. `fill` enters the row.
  template <class From, class Keys, class Fill>
  void Set(const From& from, const Ref<Node>& parent, const Keys& keys, Fill fill) {
    std::vector<Item> old = std::exchange(_rows, {});
    for (const Key& key : keys) {
      if (std::ranges::find(_rows, key, &Item::key) != _rows.end()) continue;
      Ref<Row> item;
      if constexpr (std::invocable<From, const Key&>)
        item = from(key);
      else
        item = from;
      _rows.push_back({key, item, Take(old, [&](const Item& i) { return i.key == key && i.from == item; })});
    }
    for (const Item& gone : old) {
      gone.row->Close();
      _spare.push_back(gone);
    }
    for (size_t i = 0; i < _rows.size(); ++i) {
      Item& item = _rows[i];
      if (!item.row) item.row = Take(_spare, [&](const Item& s) { return s.from == item.from; });
      if (!item.row) item.row = item.from->node().template Instantiate<Row>(parent.get());
      item.row->node().SetIndex(static_cast<int>(i));
    }
    for (const Item& item : std::vector(_rows)) fill(*item.row, item.key);
  }
  template <class From, class Keys>
  void Set(const From& from, const Ref<Node>& parent, const Keys& keys) {
    Set(from, parent, keys, [](Row& row, const Key& key) { row.Enter(key, false); });
  }

  Ref<Row> operator[](const Key& key) const {  // missing for an unknown key
    const auto found = std::ranges::find(_rows, key, &Item::key);
    return found == _rows.end() ? Ref<Row>() : found->row;
  }
  bool empty() const { return _rows.empty(); }
  auto begin() const { return _rows.begin(); }
  auto end() const { return _rows.end(); }

 private:
  template <class Test>
  static Ref<Row> Take(std::vector<Item>& items, Test test) {
    const auto found = std::ranges::find_if(items, test);
    if (found == items.end()) return {};
    Ref<Row> row = std::move(found->row);
    items.erase(found);
    return row;
  }

  std::vector<Item> _rows, _spare;
};

}  // namespace Veltharn::Outgame
