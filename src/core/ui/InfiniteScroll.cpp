#include "core/ui/InfiniteScroll.h"

namespace Veltharn {

COMPONENT(InfiniteScroll)

void InfiniteScroll::UpdateItemData(int entries) {
  if (!itemPrototype || itemScale() <= 0) return;
  _entries = std::max(entries, 0);
  node().SetSize({node().size().x, static_cast<float>(_entries) * itemScale()});
  node().parent()->Get<engine::ScrollView>()->StopMovement();
  node().SetAnchored({node().anchored().x, 0});
  while (std::ssize(itemList) < instantateItemCount)
    itemList.push_back({itemPrototype->Instantiate(&node())});
  for (Item& item : itemList) {
    item.entry = -1;
    item.row->SetActive(false);
  }
  Shift();
}

void InfiniteScroll::Shift() {
  if (itemList.empty()) return;
  const int rows = static_cast<int>(itemList.size());
  const int above = static_cast<int>(node().anchored().y / itemScale()) - 1;  // one stays ready
  const int first = std::clamp(above, 0, std::max(_entries - rows, 0));
  for (int entry = first; entry < std::min(first + rows, _entries); ++entry) {
    Item& item = itemList[entry % rows];
    if (std::exchange(item.entry, entry) == entry) continue;
    const engine::Ref<engine::Node> row = item.row;
    row->SetAnchored({row->anchored().x, -static_cast<float>(entry) * itemScale()});
    row->SetActive(true);
    onUpdateItem(entry, *row);
  }
}

}  // namespace Veltharn
