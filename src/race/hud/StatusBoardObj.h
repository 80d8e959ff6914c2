/*
 * Marks for the status board: a plain one with a real position, and a runner's piece that adds
 * portrait, health and effects. Owners write the real position; the board reads it and sets the
 * local one.
 */
#pragma once
#include "core/ScenePool.h"
#include "core/ui/ImageBlink.h"

namespace Veltharn::Run::View {

using engine::Node;
using engine::Ref;

// Something that the status board shows at its place on the course. A plain one marks a missile.
class StatusBoardObj : public engine::Component, public IScenePooled {
 public:
  FIELDS(Component)

  void SetOnBoard(bool onOff);
  bool IsOnBoard() const { return _onBoard; }
  void SetRealPos_x(float pos_x) { _realPos_x = pos_x; }
  float GetRealPos_x() const { return _realPos_x; }
  void ShowAt(float localPos_x);
  // Leaves _onBoard alone, so a mark out of view is still in use.
  void Hide() { node().SetActive(false); }

 protected:
  float _realPos_x = 0;
  // Once false, a missile goes back to its pool at the next sweep.
  bool _onBoard = false;
};

// A runner.
class StatusBoardPiece : public StatusBoardObj {
 public:
  Ref<engine::Image> _hero, _frame, _hp;
  Ref<ImageBlink> _hitFx;
  Ref<Node> _knockDownFx, _lockOnFx, _sirenFx, _grey;
  FIELDS(StatusBoardObj, _hero, _frame, _hp, _hitFx, _knockDownFx, _lockOnFx, _sirenFx, _grey)

  void Set(int heroId, engine::SpriteRef frame, engine::SpriteRef hp);
  void UpdateView(float realPos_x, bool dead, float hpRatio, bool knockDown, bool lockOn, bool siren);
  void ShowHitFx();
  void HideHitFx() { _hitFx->node().SetActive(false); }
  bool IsDead() const { return _dead; }

 private:
  // Decides whether the piece counts for the living stretch.
  bool _dead = false;
};

}  // namespace Veltharn::Run::View
