#pragma once
#include "engine/Signal.h"
#include "engine/ui/ScrollView.h"

namespace Veltharn {

// A list of any length with only a few rows: one that leaves the window at an end comes back at the other
// with the next entry. It is the content of a scroll view.
//
//   <ScrollView stretch="xy">
//     <Rect stretch="x" anchor="0.5 1" pivot="0.5 1"> <InfiniteScroll itemPrototype="#row" gap="12"/>
//       <Include file="ui/row" id="row" anchor="0.5 1" pivot="0.5 1" active="0"> .. </Include>
class InfiniteScroll : public engine::Component {
 public:
  engine::Ref<engine::Node> itemPrototype;
  int instantateItemCount = 9;  // rows; more than the window shows by two
  float gap = 0;
  FIELDS(Component, itemPrototype, instantateItemCount, gap)

  engine::Signal<int, engine::Node&> onUpdateItem;  // a row shows an entry from now on

  // Back to the top, with this many entries and every row filled anew.
  void UpdateItemData(int entries);

  void OnFrame() override { Shift(); }

 private:
  float itemScale() const { return itemPrototype->size().y + gap; }
  void Shift();

  struct Item {
    engine::Ref<engine::Node> row;
    int entry = -1;
  };
  std::vector<Item> itemList;  // an entry's row is the one at its number modulo theirs
  int _entries = 0;
};

}  // namespace Veltharn
