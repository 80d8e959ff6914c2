/*
 * Pops an emoticon up and takes it away again. The work hangs on the node being switched on and
 * off, so Hide also ends a show halfway.
 */
#include "race/hud/IngameEmoji.h"

#include "engine/Tween.h"

namespace Veltharn::Run::UI {

using engine::Vec3;

COMPONENT(IngameEmoji)

void IngameEmoji::Show(int emojiId) {
  // Stored first, because switching the node on runs OnEnable, which passes the id to the
  // animator.
  _emojiId = emojiId;
  node().SetActive(true);
}

void IngameEmoji::OnCreate() { _myRtf->SetLocalScale(0); }

void IngameEmoji::OnEnable() {
  engine::ScaleTo(_myRtf, Vec3(1, 1, 1), tweenDuration).SetEase(tweenEase);
  _emojiAnimator->SetInteger(emojiPlayKey, _emojiId);
  StartRoutine(HideLater());
}

engine::Routine IngameEmoji::HideLater() {
  // With the defaults it shrinks after 1.7 s and is gone after 1.9 s.
  co_await engine::Seconds(tweenDuration + emojiDuration);
  engine::ScaleTo(_myRtf, Vec3(), tweenDuration);
  co_await engine::Seconds(tweenDuration);
  Hide();
}

void IngameEmoji::OnDisable() {
  engine::StopTweens(_myRtf.get());
  // The next show has to grow from nothing again.
  _myRtf->SetLocalScale(0);
}

}  // namespace Veltharn::Run::UI
