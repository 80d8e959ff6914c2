#pragma once
#include "race/model/shape/Altimeter.h"
#include "race/model/shape/FreefallSimulator.h"
#include "race/model/shape/Phy.h"
#include "race/setup/MobData.h"

namespace Veltharn::Run::Model {

// The body of a mob. It stands, or moves at one speed: straight on, or over the ground and down its edges.
class MobPhy {
 public:
  void Set(const Setting::IngameSetting* ingameSetting, const Setting::MobData* data, Node* viewTr,
           Vec2 initPos);
  void Clear();
  bool CountTimer(float elapsedTime);  // false: the shape has not changed
  void UpdatePhy(float interval, bool canMove);

  Vec2 GetPos() const { return _phy.GetPos(); }
  Vec2 GetPos(float timeAfterLastPhyUpdate) const { return _phy.GetPos(timeAfterLastPhyUpdate); }
  Quat GetRot() const { return _curRot; }
  VhRectSet* GetCollider() { return &_collider; }
  Vec2 ConvertToViewPos(Vec2 pos) const { return _collider.ConvertRootPos(pos); }
  bool HasMoveParam() const { return _hasMoveParam; }
  bool IsOnMove() const { return _onMove; }

 private:
  void UpdateMoveParameter();
  void ClearMove();
  bool FollowGround(float interval, Vec2 baseSpeed);

  const Setting::IngameSetting* _ingameSetting = nullptr;
  const Setting::MobData* _data = nullptr;
  Phy _phy;
  bool _hasMoveParam = false, _followGround = false, _onMove = false;
  Vec2 _moveSpeed;
  Quat _curRot, _nextRot;
  FreefallSimulator _freefall;
  VhRectSet _collider, _nextMoveCollider;
  Altimeter _altimeter;
};

}  // namespace Veltharn::Run::Model
