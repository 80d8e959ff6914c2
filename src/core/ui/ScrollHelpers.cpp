#include "core/ui/ScrollHelpers.h"

#include "engine/Tween.h"

namespace Veltharn {

COMPONENT(ScrollRectEnsureVisible)
COMPONENT(ScrollRectCustomPosition)
COMPONENT(ScrollRectEventGetter)
COMPONENT(EventThief)

using engine::Vec2;
using engine::Vec3;

void ScrollRectEnsureVisible::CenterOnItem(const engine::Ref<engine::Node>& target) {
  auto* view = Get<engine::ScrollView>();
  if (!target || !view) return;
  const engine::Node& content = view->content ? *view->content : *node().children().front();
  const engine::Node& mask = MaskTransform ? *MaskTransform : node();
  const auto middle = [&](const engine::Node& of) {
    return node().ToLocal(of.ToWorld(Vec3(of.box().center()))).xy();
  };
  const Vec2 way = middle(mask) - middle(*target), hidden = content.size() - node().size();
  const Vec2 from = view->Position();
  const auto place = [](float now, float by, float range) {
    return range > 0 ? std::clamp(now - by / range, 0.0f, 1.0f) : now;
  };
  const Vec2 to(view->horizontal ? place(from.x, way.x, hidden.x) : from.x,
                view->vertical ? place(from.y, way.y, hidden.y) : from.y);
  engine::StopTweens(view);
  view->StopMovement();
  if (Snap || AnimTime <= 0) return view->SetPosition(to);
  engine::Change(
      *view, [] { return 0; },
      [=](double part) { view->SetPosition(from + (to - from) * static_cast<float>(part)); }, 1, AnimTime)
      .SetEase(engine::Ease::Linear);
}

}  // namespace Veltharn
