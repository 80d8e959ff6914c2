/*
 * Shows the dash charges, the gauge and the charge effect. Set takes the whole state at once, and
 * a rise in the count starts the effect and the pulse. OnFrame later hides the effect by the race
 * clock.
 */
#include "race/hud/DashButton.h"

#include "engine/Tween.h"
#include "race/hud/HudTools.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

COMPONENT(DashSequence)
WIDGET(DashButton)

void DashSequence::StartTween() {
  engine::Sequence()
      .Append(engine::ScaleTo(_myRtf, _toScale, _toDuration).SetEase(_toEase))
      .Append(engine::ScaleTo(_myRtf, _fromScale, _fromDuration).SetEase(_fromEase))
      .Play();
}

void DashSequence::StopTween() {
  engine::StopTweens(_myRtf.get());
  // A tween stopped halfway would leave the node at some size in between, so the resting scale is
  // put back by hand.
  _myRtf->SetLocalScale({_fromScale, _myRtf->localScale().z});
}

void DashButton::Set(int chargedCount, float chargedRatio, bool fullCharged) {
  _gauge->fill = chargedRatio;
  SetCount(chargedCount);
  _fullFx->SetActive(fullCharged);
}

void DashButton::SetCount(int count) {
  // This needs the old count and so comes before the exchange: from 1 to 2 starts the effect, from
  // 2 to 1 does not.
  if (count > _count) StartChargedFx();
  // _count starts at 0, so a first count of 0 would look unchanged. The empty text lets it
  // through.
  if (std::exchange(_count, count) == count && !TextValue().empty()) return;
  ShowCount(_on, count);
  SetTextValue(std::to_string(count));
}

void DashButton::StartChargedFx() {
  _chargedFxEndTime = RaceTime() + _chargedFxTime;
  _chargedFx->SetActive(true);
  _countFx->StartTween();
}

void DashButton::StopChargedFx() {
  _chargedFx->SetActive(false);
  _countFx->StopTween();
}

void DashButton::OnFrame() {
  if (_chargedFx && _chargedFx->activeSelf() && _chargedFxEndTime <= RaceTime()) _chargedFx->SetActive(false);
}

}  // namespace Veltharn::Run::UI
