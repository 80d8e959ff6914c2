#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {

// Something that the status board shows at its place on the course.
class StatusBoardObj : public engine::Component {
 public:
  void SetOnBoard(bool onOff);
  void SetRealPos_x(float pos_x) { _realPos_x = pos_x; }

 protected:
  float _realPos_x = 0;
  bool _onBoard = false;
};

// A runner.
class StatusBoardPiece : public StatusBoardObj {
 public:
  void UpdateView(float realPos_x, bool dead, float hpRatio, bool knockDown, bool lockOn, bool siren);
  void ShowHitFx();
};

}  // namespace Veltharn::Run::View
