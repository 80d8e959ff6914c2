#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {

using engine::Node;
using engine::Quat;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

// Base of what the race shows. Places are local: pooled views lie below the field view, whose frame is that
// of the race.
class ObjView : public engine::Component {
 public:
  virtual void SetPos(Vec3 pos) { node().SetLocalPosition(pos); }
  virtual void SetPos(Vec2 pos) { node().SetLocalPosition(pos); }
  Vec2 GetPos() const { return node().localPosition().xy(); }
  void SetPos_x(float x) { node().SetLocalPosition(Vec2{x, node().localPosition().y}); }
  void SetRot(Quat rot) { node().SetLocalRotation(rot); }
  void Show(bool onOff) { node().SetActive(onOff); }
  Node* GetTr() const { return &node(); }
};

}  // namespace Veltharn::Run::View
