#pragma once
#include <deque>

#include "race/view/ItemView.h"

namespace Veltharn::Run::View {

// Views of items by in-race index. The first of each is the scene's own item object, further ones are copies.
class ItemViewMngr {
 public:
  explicit ItemViewMngr(Setting::ItemDataSet* dataSet) : _dataSet(dataSet) {}

  void MakePools();
  ItemView* MakeItemView(int itemIndex);  // null for an index without an item
  void DestroyItemView(int itemIndex, ItemView* view);

 private:
  struct Pool {
    bool exists = false;
    std::deque<ItemView*> free;
  };
  Pool* FindPool(int itemIndex);
  ItemView* Make(Setting::ItemData& data);

  Ref<Setting::ItemDataSet> _dataSet;
  std::vector<Pool> _poolSet;
  std::vector<std::unique_ptr<ItemView>> _views;  // all that were ever made
};

}  // namespace Veltharn::Run::View
