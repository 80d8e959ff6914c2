/*
 * Keeps the state of the marks and applies it to their nodes. Being on the board and being visible
 * are separate: the board decides each frame, through ShowAt and Hide, which marks are seen.
 */
#include "race/hud/StatusBoardObj.h"

#include "core/ui/UIHelper.h"

namespace Veltharn::Run::View {

COMPONENT(StatusBoardObj)
COMPONENT(StatusBoardPiece)

void StatusBoardObj::SetOnBoard(bool onOff) {
  _onBoard = onOff;
  // Going on the board shows nothing yet; that is left to ShowAt.
  if (!onOff) Hide();
}

void StatusBoardObj::ShowAt(float localPos_x) {
  const engine::Vec3 now = node().localPosition();
  node().SetLocalPosition(engine::Vec3(localPos_x, now.y, now.z));
  node().SetActive(true);
}

void StatusBoardPiece::Set(int heroId, engine::SpriteRef frame, engine::SpriteRef hp) {
  // Clears what the last race left, but not the real position or the place on the board.
  _dead = false;
  _hero->SetSprite(UIHelper::GetHeroSprite(heroId));
  _frame->SetSprite(frame);
  _hp->SetSprite(hp);
  _hp->fill = 1;
  for (const auto& mark : {_knockDownFx, _lockOnFx, _sirenFx, _grey}) mark->SetActive(false);
  HideHitFx();
}

void StatusBoardPiece::UpdateView(float realPos_x, bool dead, float hpRatio, bool knockDown, bool lockOn,
                                  bool siren) {
  _realPos_x = realPos_x;
  _dead = dead;
  _hp->fill = hpRatio;
  _knockDownFx->SetActive(knockDown);
  _lockOnFx->SetActive(lockOn);
  _sirenFx->SetActive(siren);
  _grey->SetActive(dead);
}

void StatusBoardPiece::ShowHitFx() {
  _hitFx->StartBlink();
  _hitFx->node().SetActive(true);
}

}  // namespace Veltharn::Run::View
