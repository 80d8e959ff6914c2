#pragma once
#include "engine/Node.h"

namespace Veltharn {

// Where each hero's picture lies in a portrait slot, and how large it is.
struct HeroTransformData {
  int heroTableId = 0;
  engine::Vec2 heroPosition;
  engine::Vec3 heroScale{1, 1, 1};
  engine::Vec2 heroDeltaSize;
  FIELDS(engine::NoBase, heroTableId, heroPosition, heroScale, heroDeltaSize)
};

class HeroTransformAsset : public engine::Component {
 public:
  std::vector<HeroTransformData> datas;
  FIELDS(Component, datas)

  engine::Vec2 GetPosition(int tableId) const { return Find(tableId).heroPosition; }
  engine::Vec2 GetSizeDelta(int tableId) const { return Find(tableId).heroDeltaSize; }

 private:
  HeroTransformData Find(int tableId) const {
    for (const HeroTransformData& data : datas)
      if (data.heroTableId == tableId) return data;
    return {};
  }
};

}  // namespace Veltharn
