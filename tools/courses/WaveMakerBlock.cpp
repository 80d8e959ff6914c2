#include "courses/WaveMakerBlock.h"

namespace Veltharn::Run::Tool {

COMPONENT(WaveMakerBlock)

int WaveMakerBlock::SizeInfo::UpdateSelected(std::vector<SizeInfo>& infos) {
  if (infos.empty()) return DefaultSize;
  const auto first = [&](auto&& test) { return std::find_if(infos.begin(), infos.end(), test); };
  auto selected = first([](const SizeInfo& i) { return i.on && !i._wasOn; });
  if (selected == infos.end()) selected = first([](const SizeInfo& i) { return i.on; });
  if (selected == infos.end()) selected = first([](const SizeInfo& i) { return i._wasOn; });
  if (selected == infos.end()) selected = infos.begin();
  for (auto i = infos.begin(); i != infos.end(); ++i) i->on = i->_wasOn = i == selected;
  return selected->size;
}

bool WaveMakerBlockMngr::IsBlockInfoDirty(const WaveMakerBlock::BlockInfo& b) const {
  const auto numbers = [](const WaveMakerBlock::BlockInfo& i) {
    return std::tie(i.size, i.areaMin_x, i.areaSize_x, i.areaMin_y, i.areaSize_y, i.mat.sprite, i.mat.color.r,
                    i.mat.color.g, i.mat.color.b, i.mat.color.a, i.mat.shader, i.mat.additive);
  };
  return numbers(b) != numbers(_blockInfo) || std::fabs(b.pos_z - _blockInfo.pos_z) > engine::Tolerance;
}

void WaveMakerBlockMngr::UpdateBlocks(const WaveMakerBlock::BlockInfo& blockInfo) {
  _blockInfo = blockInfo;
  Node* grid = _field.Find("_blocks");
  if (!grid) grid = &Node::Make("_blocks", &_field);
  grid->SetActive(true);
  grid->SetLocalPosition({0, 0, blockInfo.pos_z});

  const int half = blockInfo.size / 2, step = std::max(blockInfo.size, WaveMakerBlock::MinSize);
  const auto end = [half](int from, int size) { return static_cast<int64_t>(from) + size - half; };
  size_t next = 0;
  // Whatever else lies there is hidden, cells are used again.
  const auto nextCell = [&]() -> Node& {
    for (; next < grid->children().size(); grid->children()[next++]->SetActive(false))
      if (grid->children()[next]->Get<WaveMakerBlock>()) return *grid->children()[next++];
    Node& cell = Node::Make("cell", grid);
    cell.Add<WaveMakerBlock>();
    cell.Add<engine::MeshQuad>();
    ++next;
    return cell;
  };
  for (int64_t x = blockInfo.areaMin_x + half; x <= end(blockInfo.areaMin_x, blockInfo.areaSize_x); x += step)
    for (int64_t y = blockInfo.areaMin_y + half; y <= end(blockInfo.areaMin_y, blockInfo.areaSize_y);
         y += step) {
      Node& cell = nextCell();
      cell.SetActive(true);
      cell.SetLocalPosition({static_cast<float>(x), static_cast<float>(y), 0});
      cell.SetLocalRotation({});
      cell.SetLocalScale({static_cast<float>(step), static_cast<float>(step), 1});
      cell.Get<engine::MeshQuad>()->materials = {blockInfo.mat};
    }
  for (; next < grid->children().size(); ++next) grid->children()[next]->SetActive(false);
}

}  // namespace Veltharn::Run::Tool
