#pragma once
#include "race/view/BgMngr.h"

namespace Veltharn::Run::View {

// Everything that lies in the field hangs below this node. The camera stands still: following the race means
// moving the field the other way.
class FieldView : public ObjView {
 public:
  Ref<BgMngr> _bgMngr;
  Ref<BgmPlayer> _bgmPlayer;
  FIELDS(ObjView, _bgMngr, _bgmPlayer)

  void ResetView();
  void UpdateView(float elapsedTime, Vec2 pos, bool heroOnJump, bool heroOnEscape, float smoothTime);

  void SetFieldPos(Vec2 pos);
  Vec2 GetFieldPos() const { return GetPos() * -1 - _inputMoveDist; }
  BgmPlayer* GetBgmPlayer() const { return _bgmPlayer.get(); }

 private:
  float Follow(float target_x, bool heroOnJump, bool heroOnEscape, float smoothTime);

  float _velocity_x = 0;
  bool _hasLastHeroPos_x = false;
  float _lastHeroPos_x = 0;
  float _lastTargetPos_x = 0;
  Vec2 _inputMoveDist;
  // While the hero keeps its speed the camera keeps the hero in its place on the screen.
  bool _hasLastPivotSpeed_x = false;
  float _lastPivotSpeed_x = 0, _pivotSpeedToler = 0;
};

}  // namespace Veltharn::Run::View
