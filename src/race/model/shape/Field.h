#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::Model {

using engine::Node;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

// The stretch of the course that the race looks at. All positions of the race lie in the frame of its node.
class Field {
 public:
  static constexpr float HalfSize_x = 3800, HalfSize_y = 540;

  static Field& instance();

  void SetCenter(Vec2 center) {
    _min_x = center.x - HalfSize_x;
    _max_x = center.x + HalfSize_x;
    _min_y = center.y - HalfSize_y;
    _max_y = center.y + HalfSize_y;
  }
  void Clear() {  // keeps the node
    SetCenter({});
    _viewPos = {};
  }
  void SetTr(Node* tr) { _tr = tr; }
  void SetViewPos(Vec2 viewPos) { _viewPos = viewPos; }

  float min_x() const { return _min_x; }
  float max_x() const { return _max_x; }
  float min_y() const { return _min_y; }
  float max_y() const { return _max_y; }
  Node* tr() const { return _tr.get(); }
  Vec2 viewPos() const { return _viewPos; }  // what the camera shows

  // A node's pose in the frame of the field's node. Cheap for nodes below it.
  static engine::Pose ReadPose(const Node& node, const Node& fieldTr);

  // Offsets from what the camera shows: places on the screen that stay while the course goes by.
  bool TryGetInFieldOffset(const Node* posTr, Vec2& offset) const;
  Vec2 ConvertInFieldOffsetToPos(Vec2 offset) const { return _viewPos + offset; }
  bool SetPosTo(Node* posTr, Vec2 inFieldPos) const;  // keeps its depth
  bool SetOffsetTo(Node* posTr, Vec2 offset) const {
    return SetPosTo(posTr, ConvertInFieldOffsetToPos(offset));
  }

 private:
  float _min_x = -HalfSize_x, _max_x = HalfSize_x, _min_y = -HalfSize_y, _max_y = HalfSize_y;
  Ref<Node> _tr;
  Vec2 _viewPos;
};

}  // namespace Veltharn::Run::Model
