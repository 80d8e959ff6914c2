/*
 * Lends out item views by index and takes them back for reuse. Each pool starts with the scene's
 * own object, and MakeItemView copies it when none is free. `_views` owns the views, while the
 * pools hold bare pointers to the free ones.
 */
#include "race/view/ItemViewMngr.h"

namespace Veltharn::Run::View {

void ItemViewMngr::MakePools() {
  if (!_dataSet || !_poolSet.empty()) return;
  // An empty item keeps its slot, so that indices match the data set: of {A, null, B}, index 1 has
  // no pool and index 2 gives B.
  _poolSet.resize(_dataSet->items.size());
  for (size_t i = 0; i < _poolSet.size(); ++i)
    if (Setting::ItemData* data = _dataSet->items[i].get()) {
      _poolSet[i].exists = true;
      _poolSet[i].free.push_back(Make(*data));
    }
}

ItemViewMngr::Pool* ItemViewMngr::FindPool(int itemIndex) {
  const bool valid = itemIndex >= 0 && itemIndex < static_cast<int>(_poolSet.size());
  return valid && _poolSet[itemIndex].exists ? &_poolSet[itemIndex] : nullptr;
}

ItemView* ItemViewMngr::Make(Setting::ItemData& data) {
  _views.push_back(std::make_unique<ItemView>(data));
  // A new view starts hidden, like one that comes back through DestroyItemView.
  _views.back()->ShowItemZone(false, nullptr);
  return _views.back().get();
}

ItemView* ItemViewMngr::MakeItemView(int itemIndex) {
  Pool* pool = FindPool(itemIndex);
  if (!pool) return nullptr;
  if (!pool->free.empty()) {
    ItemView* view = pool->free.front();
    pool->free.pop_front();
    return view;
  }
  const Setting::ItemData* original = _dataSet->GetItemData(itemIndex);
  if (!original) return nullptr;
  auto* copy = original->node().Instantiate<Setting::ItemData>(original->node().parent());
  copy->SetItemType(original->GetItemType());  // known to its parts as well
  return Make(*copy);
}

void ItemViewMngr::DestroyItemView(int itemIndex, ItemView* view) {
  if (!view) return;
  view->ShowItemZone(false, nullptr);
  // With an index that has no pool the view is hidden but not lent out again.
  if (Pool* pool = FindPool(itemIndex)) pool->free.push_back(view);
}

}  // namespace Veltharn::Run::View
