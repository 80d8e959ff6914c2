/*
 * Converts between node positions and the frame of the field's node, on which the view offsets
 * also rest. Reading and placing both go through `ReadPose`, so they work for nodes inside and
 * outside that node's tree.
 */
#include "race/model/shape/Field.h"

namespace Veltharn::Run::Model {

Field& Field::instance() {
  static Field field;
  return field;
}

engine::Pose Field::ReadPose(const Node& node, const Node& fieldTr) {
  if (&node == &fieldTr) return {};
  if (node.IsUnder(&fieldTr)) return node.PoseIn(&fieldTr);
  const engine::Pose &world = node.world(), &field = fieldTr.world();
  // A field scale no greater than the tolerance yields 1 instead of a division by about zero.
  const auto ratio = [](float a, float b) { return b > engine::Tolerance ? a / b : 1; };
  return {field.Undo(world.position),
          field.rotation.Inverse() * world.rotation,
          {ratio(world.scale.x, field.scale.x), ratio(world.scale.y, field.scale.y),
           ratio(world.scale.z, field.scale.z)}};
}

bool Field::TryGetInFieldOffset(const Node* posTr, Vec2& offset) const {
  const bool found = posTr && _tr;
  // A node at x 1200 with the view at 1000 has offset 200. Without a node the offset is zero, so
  // the return value must be checked.
  offset = found ? ReadPose(*posTr, *_tr).position.xy() - _viewPos : Vec2();
  return found;
}

bool Field::SetPosTo(Node* posTr, Vec2 inFieldPos) const {
  if (!posTr || !_tr) return false;
  const Vec3 pos(inFieldPos, ReadPose(*posTr, *_tr).position.z);
  // A local position is relative to the parent, so the target is taken into the parent's frame.
  // Without a parent, local and world are the same.
  posTr->SetLocalPosition(posTr->parent() ? ReadPose(*posTr->parent(), *_tr).Undo(pos) : _tr->ToWorld(pos));
  return true;
}

}  // namespace Veltharn::Run::Model
