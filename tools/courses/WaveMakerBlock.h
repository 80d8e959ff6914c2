// For who lays out a course by hand: a grid to place things on, and the palettes of cell sizes and templates.
#pragma once
#include "engine/Renderer.h"
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Tool {

using engine::Node;
using Setting::Template;

// One cell of the grid.
class WaveMakerBlock : public engine::Component {
 public:
  static constexpr int MinSize = 10;

  struct BlockInfo {
    engine::Material mat;
    int size = 100;
    int areaMin_x = -850, areaSize_x = 5000, areaMin_y = -450, areaSize_y = 1000;
    float pos_z = -9;
    FIELDS(engine::NoBase, mat, size, areaMin_x, areaSize_x, areaMin_y, areaSize_y, pos_z)
  };
  // An entry of the size palette; one is selected at a time.
  struct SizeInfo {
    static constexpr int DefaultSize = 100;
    bool on = false;
    int size = DefaultSize;
    bool _wasOn = false;
    static int UpdateSelected(std::vector<SizeInfo>& infos);  // the selected size
  };
  FIELDS(Component)
};

class WaveMakerBlockMngr {
 public:
  explicit WaveMakerBlockMngr(Node& field) : _field(field) {}
  bool IsBlockInfoDirty(const WaveMakerBlock::BlockInfo& blockInfo) const;
  void UpdateBlocks(const WaveMakerBlock::BlockInfo& blockInfo);

 private:
  Node& _field;
  WaveMakerBlock::BlockInfo _blockInfo;
};

}  // namespace Veltharn::Run::Tool
