#pragma once
#include "race/model/shape/RectRange.h"
#include "race/model/shape/VhRect.h"
#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Model {

using engine::Node;
using engine::Ref;

// A collision shape: rectangles around a pivot that follows a node of the object's view. All places are in
// the frame of the field's node.
//
// A shape knows where it is, where it was one step ago and the point half-way. Two shapes hit when they
// overlap at any of the three, so that nothing fast passes through something thin.
class VhRectSet {
 public:
  static constexpr int FinalDataIndex = 0, MaxDataIndex = 2, Precision = 3;
  static constexpr float AltitudeToler = 0.1f;  // a probe this deep in the ground still stands on it
  using RectSetData = Setting::RectSetData;
  using RectPool = ClassPool<VhRect>;

  VhRectSet();
  VhRectSet(const VhRectSet&) = delete;
  VhRectSet& operator=(const VhRectSet&) = delete;

  // Placed where the pivot is.
  void Set(Node* rootTr, const RectSetData* data, Node* fieldTr, RectPool* rectPool);
  // Placed for a body whose root stands at `unscaledRootPos`.
  void Set(Node* rootTr, Vec2 unscaledRootPos, const RectSetData* data, Node* fieldTr, RectPool* rectPool);
  // Not placed yet: hits nothing.
  void Set(Node* rootTr, const RectSetData* data, Node* fieldTr, RectPool* rectPool, Vec2& scale);
  void Clear(RectPool* rectPool);
  void CopyTo(VhRectSet* dst, RectPool* rectPool) const;

  // Follow the nodes. `resetPos`: a new place, nothing lies between it and the last one. False: nothing has
  // changed.
  bool UpdateRects(bool resetPos) { return !Rests() && Follow(resetPos); }
  // It stands, and so do its nodes.
  bool Rests() const {
    const Node* pivot = _pivotTr.get();
    return _still && _stamp && _inField && pivot && pivot->active() == _pivotActive &&
           pivot->Stamp(_fieldTr.get()) == _stamp;
  }
  void UpdateRects(Vec2 unscaledRootPos, bool resetPos);
  void MoveRects(Vec2 delta, bool resetPos);

  // Where a view's root must be for a body: a scaled object keeps its bottom where it would be unscaled.
  Vec2 ConvertRootPos(Vec2 unscaledRootPos) const;
  // Grows with every change of the nodes that the shape follows.
  uint64_t GetNodeStamp() const {
    const Node *pivot = _pivotTr.get(), *field = _fieldTr.get();
    if (!pivot || !field) return 0;
    return _inField ? pivot->Stamp(field) : std::max(pivot->Stamp(), field->Stamp());
  }

  // Not while the object is hidden.
  bool CanReadPivotPos() const { return _pivotTr && _pivotTr.get()->active(); }
  Vec2 GetPivotPos(int dataIndex = FinalDataIndex) const { return _pivotPos[dataIndex]; }
  float GetMin_x() const { return _range[FinalDataIndex].GetMin_x(); }
  float GetMax_x() const { return _range[FinalDataIndex].GetMax_x(); }
  float GetMin_y() const { return _range[FinalDataIndex].GetMin_y(); }
  float GetMax_y() const { return _range[FinalDataIndex].GetMax_y(); }
  Vec2 GetMidPos() const { return _range[FinalDataIndex].GetMid(); }
  const RectRot& GetRot() const { return _rot; }
  // Another shape of the same object, such as its probe.
  bool IsTwinOf(const VhRectSet& set) const { return _rootTr && _rootTr == set._rootTr; }
  // Over all three places; inside out when it can hit nothing.
  void GetSweptRange_x(float& min_x, float& max_x) const;

  bool DoesHit(const VhRectSet* set) const;

  // --- ground search: this shape is a probe and counts as upright from here on
  bool IsOnNextMoveRange_x(const VhRectSet* set, float moveDelta_x);
  // `deltaToHit_y`: how far the probe must rise (negative: drop) to rest on `set`. `withRot`: it takes that
  // ground's tilt.
  bool TryGetStandingPos(const VhRectSet* set, float& deltaToHit_y, bool& withRot);
  void DoClearRot();

 private:
  // Half axes of one shape's rectangles in the frame of another.
  struct Norms {
    Vec2 x, y;
    bool made = false;
    void Make(const RectRot& of, const RectRot& in);
  };

  bool Follow(bool resetPos);
  bool MakeRects(size_t count, RectPool* rectPool);
  void DestroyRects(RectPool* rectPool);

  Vec2 ReadPivotPos(const engine::Pose& pivot, Vec2 newUnscaledRootPos) const;
  static Vec2 ConvertRootPos(Vec2 unscaledRootPos, Vec2 unscaledPivotToBottom, Vec2 scale) {
    return unscaledRootPos + (Vec2{1, 1} - scale) * unscaledPivotToBottom;
  }
  Vec2 RotatedBottom(Quat rot) const { return rot.Rotate(_range[FinalDataIndex].GetLocalBottom()).xy(); }

  void SetPivotPos(Vec2 pos, bool resetPos);
  void UpdatePivotPosAndScale(Vec2 pivotPos, Vec2 scale, bool resetPos);

  Vec2 TransformPoint(int dataIndex, Vec2 localPos) const {
    return _pivotPos[dataIndex] + _rot.RotatePos(localPos);
  }
  bool DoesOverlap(int dataIndex, const VhRect& rectA, const VhRectSet& setB, const VhRect& rectB,
                   Norms& normBtoA) const;

  Ref<Node> _pivotTr, _rootTr, _fieldTr;
  uint64_t _stamp = 0;        // of the nodes when the shape last followed them; 0: it has been moved since
  bool _pivotActive = false;  // at that time
  bool _inField = false;      // the pivot lies below the field's node
  bool _hasPivotPos = false, _rotCleared = true;
  bool _still = true;         // all three places are the same
  Vec2 _pivotPos[Precision];  // now, one step ago, half-way
  VhRect* _head = nullptr;
  RectRot _rot;
  RectRange _range[Precision];
};

}  // namespace Veltharn::Run::Model
