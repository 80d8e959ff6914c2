#pragma once
#include "race/setup/MobData.h"

namespace Veltharn::Run::View {

using engine::Node;
using engine::Ref;
using engine::Vec2;
using engine::Vec3;

// What a view moves of a mob, by offsets from what the camera shows: the pivot of its shape, else all of it.
class MobBody {
 public:
  MobBody(const Setting::MobData& data, Node* rootTr);

  explicit operator bool() const { return static_cast<bool>(_tr); }
  void Restore();  // back to where the pivot was at first
  // Reads the place where a movement begins. True once that is known; until then nothing may move.
  bool HasPos();
  void ForgetPos() { _badPos = true; }
  void SetPos(Vec2 pos);
  Vec2 GetPos() const { return _pos; }

 private:
  Ref<Node> _tr;
  Vec3 _startPos;
  bool _hasStartPos = false;
  bool _badPos = false;
  Vec2 _pos;
};

}  // namespace Veltharn::Run::View
