#include "lobby/framework/SlideUI.h"

namespace Veltharn::Outgame {

COMPONENT(SlideUI)
COMPONENT(SlideView)
OPERATION(SlideView, Notify)

void SlideUI::SlideObject::Prepare() {
  if (std::exchange(isCached, true)) return;
  cachedTweenPosition = targetObject->Get<UiTweenPosition>();
  if (const auto fades = targetObject->Collect<UiTweenAlpha>(true); !fades.empty())
    cachedTweenAlpha = fades[0];

  engine::Vec2 start = from->anchored(), end = to->anchored();
  if (isFixPositionY) start.y = end.y = targetObject->anchored().y;
  cachedTweenPosition->from = start;
  cachedTweenPosition->to = end;
  cachedTweenPosition->curve = openMethodType;
  cachedTweenPosition->duration = cachedTweenAlpha->duration = duration;
  cachedTweenAlpha->from = 0;
  cachedTweenAlpha->to = 1;
}

void SlideUI::SlideObject::Slide(bool in) {
  Prepare();
  cachedTweenPosition->delay = cachedTweenAlpha->delay = in ? delay : reverseDelay;
  cachedTweenPosition->Play(in);
  cachedTweenAlpha->Play(in);
}

void SlideUI::Exit(bool) {
  if (!CanInput()) return;
  _view->Hide();
  _isOn = false;
  std::exchange(onExit, {})(true);
}

void SlideView::Initialized() {
  Click(closeButton, [](SlideUI& ui) { ui.Exit(false); });
  closeButton->node().SetActive(true);
  for (auto& part : slideObjects) part.Slide(true);
}

void SlideView::Hide() {
  View::Hide();
  closeButton->node().SetActive(false);
  for (auto& part : slideObjects) part.Slide(false);
}

void SlideView::Notify() {
  if (++_finishedCount < std::ssize(slideObjects)) return;
  _finishedCount = 0;
  onFinished();
}

}  // namespace Veltharn::Outgame
