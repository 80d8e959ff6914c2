#pragma once
#include "engine/Math.h"

namespace Veltharn::Run::Setting {
class IngameSetting;
}

namespace Veltharn::Run::Model {

using engine::Vec2;

// A body that moves by the velocity chosen for each step. Bounds count for one step, and for what is drawn
// until its end.
class Phy {
 public:
  void Set(Vec2 initPos) {
    Clear();
    _initPos = initPos;
  }
  void Clear() {  // keeps the start position
    _moveSpeed = _totalDeltaDist = {};
    ClearBounds();
  }
  void ClearMoveSpeed() { _moveSpeed = {}; }

  Vec2 GetPos() const { return _initPos + _totalDeltaDist; }
  Vec2 GetPos(float timeAfterLastPhyUpdate) const {
    return _initPos + GetTotalDeltaDist(timeAfterLastPhyUpdate);
  }
  Vec2 GetTotalDeltaDist() const { return _totalDeltaDist; }
  Vec2 GetTotalDeltaDist(float timeAfterLastPhyUpdate) const {
    Vec2 dist = _totalDeltaDist + _moveSpeed * timeAfterLastPhyUpdate;
    if (_hasTotalDeltaDistMin_y && dist.y < _totalDeltaDistMin_y) dist.y = _totalDeltaDistMin_y;
    if (_hasTotalDeltaDistMax_x && dist.x > _totalDeltaDistMax_x) dist.x = _totalDeltaDistMax_x;
    return dist;
  }
  Vec2 GetMoveSpeed() const { return _moveSpeed; }
  void SetMoveSpeed(Vec2 speed) { _moveSpeed = speed; }
  void SetMoveSpeed(float speed_x, float speed_y) { _moveSpeed = {speed_x, speed_y}; }
  void SetPos(Vec2 pos) { _totalDeltaDist = pos - _initPos; }
  void SetTotalDeltaDist(Vec2 dist) { _totalDeltaDist = dist; }

  void SetTotalDeltaDistMin_y(float dist_y) {
    _hasTotalDeltaDistMin_y = true;
    _totalDeltaDistMin_y = dist_y;
  }
  void SetPosMin_y(float pos_y) { SetTotalDeltaDistMin_y(pos_y - _initPos.y); }
  void SetTotalDeltaDistMax_x(float dist_x) {
    _hasTotalDeltaDistMax_x = true;
    _totalDeltaDistMax_x = dist_x;
  }
  void SetPosMax_x(float pos_x) { SetTotalDeltaDistMax_x(pos_x - _initPos.x); }

  void CountTimer(float elapsedTime) {
    _totalDeltaDist = GetTotalDeltaDist(elapsedTime);
    ClearBounds();
  }

 private:
  void ClearBounds() { _hasTotalDeltaDistMin_y = _hasTotalDeltaDistMax_x = false; }

  Vec2 _initPos, _moveSpeed, _totalDeltaDist;
  bool _hasTotalDeltaDistMin_y = false, _hasTotalDeltaDistMax_x = false;
  float _totalDeltaDistMin_y = 0, _totalDeltaDistMax_x = 0;
};

// Moves the visible window over the course. When the user's hero falls behind it, the window slows down until
// he is back in place.
class FieldPhy : public Phy {
 public:
  using Phy::SetMoveSpeed;
  float GetMoveSpeed_x(float heroSpeed_x, float heroTotalDeltaDist_x,
                       const Setting::IngameSetting* ingameSetting, float phyUpdateInterval,
                       bool& onEscape) const;
  void SetMoveSpeed(float heroSpeed_x, float heroTotalDeltaDist_x,
                    const Setting::IngameSetting* ingameSetting, float phyUpdateInterval, bool& onEscape) {
    Phy::SetMoveSpeed(
        GetMoveSpeed_x(heroSpeed_x, heroTotalDeltaDist_x, ingameSetting, phyUpdateInterval, onEscape), 0);
  }
};

}  // namespace Veltharn::Run::Model
