#pragma once
#include "race/model/shape/Altimeter.h"
#include "race/model/shape/Phy.h"
#include "race/model/shape/VhRectSet.h"
#include "race/setup/HeroData.h"
#include "race/setup/IngameSetting.h"

namespace Veltharn::Run::Model {

using engine::Node;
using engine::Quat;

// A runner's body with its shapes. It takes the velocity that the runner has chosen for a step and corrects
// it only where the runner lands.
class HeroPhy {
 public:
  static constexpr float RepositionStartPos_y = 1000;  // from here a landing place is looked for

  ~HeroPhy() { Clear(); }

  // `viewTr`: the node that the shapes follow. Without canStartFromSky the runner is put on the ground.
  void Set(const Setting::IngameSetting* ingameSetting, const Setting::HeroData* data,
           const Setting::MoveData* moveData, Node* viewTr, Vec2 initPos, bool hasRecordedData,
           bool canStartFromSky);
  void Clear();

  // hasMinPos_y: the step ends on the ground or on the floor. onDown: the runner moves down in it.
  void UpdatePhy(float interval, Vec2 moveSpeed, bool noDeathfall, bool& hasMinPos_y, bool& onDown);
  void UpdatePhy_Dash(float interval, Vec2 moveSpeed);  // a dash holds its height
  void UpdatePhy_NoMove(float interval, bool clearRot);
  void ApplyInput(float interval, Vec2 inputDir);
  void CountTimer(float elapsedTime);

  void UpdateCollider();
  void ChangeCollider(Vec2 lastViewPos);
  void RepositionAt(Vec2 pos);

  Vec2 GetPos() const { return _phy.GetPos(); }
  Vec2 GetPos(float timeAfterLastPhyUpdate) const { return _phy.GetPos(timeAfterLastPhyUpdate); }
  Vec2 GetTotalDeltaDist() const { return _phy.GetTotalDeltaDist(); }
  Vec2 GetMoveSpeed() const { return _phy.GetMoveSpeed(); }
  Quat GetRot() const { return _curRot; }
  VhRectSet* GetCollider() { return &_body->collider; }
  bool HasSkillTriggerArea() const { return _hasSkillTriggerArea; }
  VhRectSet* GetSkillTriggerArea() { return &_skillTriggerArea; }
  Vec2 ConvertToViewPos(Vec2 pos) { return _body->collider.ConvertRootPos(pos); }
  bool IsOnFalling() const { return GetPos().y - _lastPos.y < -engine::Tolerance; }

 private:
  struct Body {
    VhRectSet collider;
    VhRectSet nextMoveCollider;  // moved ahead to test a step before it is taken
  };

  bool _hasRecordedData = false;  // its heights come from a recording: no ground is looked for
  const Setting::IngameSetting* _ingameSetting = nullptr;
  Phy _phy;
  Vec2 _lastPos;  // before the last integration
  std::array<Body, 2> _bodies;
  bool _hasCollider2 = false;
  Body* _body = &_bodies[0];
  bool _hasSkillTriggerArea = false;
  VhRectSet _skillTriggerArea;
  Altimeter _altimeter;
  Quat _curRot, _nextRot;  // of the ground under the runner, now and after the step
};

}  // namespace Veltharn::Run::Model
