#include "engine/ui/ScrollView.h"

#include "engine/ui/Layout.h"

namespace Veltharn::engine {

WIDGET(ScrollView)

namespace {

constexpr float WheelStep = 90;      // units for one notch
constexpr float SpeedKept = 0.135f;  // share left after a second of gliding
constexpr float ReturnTime = 0.1f;   // of stretched content

// Content pulled over the edge follows the finger less and less.
float Rubber(float over, float view) {
  const float stretched = 1 - 1 / (std::fabs(over) * 0.55f / view + 1);
  return std::copysign(stretched * view, over);
}

}  // namespace

// Content hangs from the top left corner, so that it grows away from it, and is as long as what it holds.
void ScrollView::OnCreate() {
  Node* c = Content();
  if (!c || movement == ScrollMovement::Free) return;
  UiRect rect = c->rect();
  if (vertical) {
    if (rect.anchorMin.y != rect.anchorMax.y) rect.size.y = 0;
    rect.anchorMin.y = rect.anchorMax.y = rect.pivot.y = 1;
    rect.position.y = 0;
  }
  if (horizontal) {
    if (rect.anchorMin.x != rect.anchorMax.x) rect.size.x = 0;
    rect.anchorMin.x = rect.anchorMax.x = rect.pivot.x = 0;
    rect.position.x = 0;
  }
  c->SetRect(rect);
  if (c->Get<LayoutGroup>() && !c->Get<SizeFitter>()) {
    SizeFitter& fitter = c->Add<SizeFitter>();
    fitter.horizontal = horizontal && rect.fitWidth;
    fitter.vertical = vertical && rect.fitHeight;
  }
}

Node* ScrollView::Content() const {
  if (content) return content.get();
  return node().children().empty() ? nullptr : node().children().front();
}

Box ScrollView::ContentBox() const {
  const Node* c = Content();
  if (!c) return {};
  const Box box = c->box();
  const Vec2 min = node().ToLocal(c->ToWorld(box.min)).xy();
  return {min, node().ToLocal(c->ToWorld(box.max())).xy() - min};
}

Vec2 ScrollView::Hidden() const {
  const Vec2 more = ContentBox().size - node().size();
  return {horizontal && more.x > Tolerance ? more.x : 0, vertical && more.y > Tolerance ? more.y : 0};
}

Vec2 ScrollView::Position() const {
  const Vec2 hidden = Hidden(), past = node().box().min - ContentBox().min;
  return {hidden.x > 0 ? past.x / hidden.x : 0, hidden.y > 0 ? past.y / hidden.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
  StopMovement();
  Move((Position() - position) * Hidden());
}

void ScrollView::Move(Vec2 by) {
  Node* c = Content();
  if (c && !(by == Vec2())) c->SetLocalPosition(c->localPosition().xy() + by);
}

Vec2 ScrollView::Excess() const {
  const Box view = node().box(), box = ContentBox();
  const Vec2 low = view.min - box.min, high = view.max() - box.max();
  // Larger content must cover the view, smaller content must stay inside.
  auto back = [](float low, float high) {
    return std::max(0.0f, std::min(low, high)) + std::min(0.0f, std::max(low, high));
  };
  return {horizontal ? back(low.x, high.x) : 0, vertical ? back(low.y, high.y) : 0};
}

void ScrollView::OnBeginDrag(const PointerEvent& e) {
  dragging_ = true;
  StopMovement();
  // Where the content would be without the elastic pull.
  grabbed_ = e.In(node()) - ContentBox().min;
}

void ScrollView::OnDrag(const PointerEvent& e) {
  if (!dragging_) return;
  const Vec2 hidden = Hidden(), size = node().size();
  Vec2 by = e.In(node()) - grabbed_ - ContentBox().min;
  by = {hidden.x > 0 ? by.x : 0, hidden.y > 0 ? by.y : 0};
  Move(by);
  if (movement == ScrollMovement::Free) return;
  const Vec2 back = Excess();
  Move(back);
  if (movement == ScrollMovement::Elastic)
    Move({back.x != 0 ? -Rubber(back.x, size.x) : 0, back.y != 0 ? -Rubber(back.y, size.y) : 0});
}

void ScrollView::OnWheel(const PointerEvent& e) {
  Vec2 by{-e.wheel.x, -e.wheel.y};
  if (horizontal && !vertical && by.x == 0) by.x = -by.y;
  const Vec2 hidden = Hidden();
  StopMovement();
  Move({hidden.x > 0 ? by.x * WheelStep : 0, hidden.y > 0 ? by.y * WheelStep : 0});
  if (movement != ScrollMovement::Free) Move(Excess());
}

void ScrollView::OnDisable() {
  dragging_ = false;
  StopMovement();
}

void ScrollView::OnAfterFrame() {
  const float time = App::Get().time.unscaledDelta;
  const Vec2 at = ContentBox().min;
  if (dragging_) {  // the speed at which it will glide on
    if (time > 0) speed_ = Lerp(speed_, (at - last_) * (1 / time), time * 10);
  } else {
    if (speed_.Length() > 1) {
      speed_ = speed_ * std::pow(SpeedKept, time);
      Move(speed_ * time);
    } else {
      speed_ = {};
    }
    if (movement != ScrollMovement::Free) {
      const Vec2 back = Excess();
      if (!(back == Vec2())) {
        const bool near = back.Length() < 0.5f || movement == ScrollMovement::Clamped;
        Move(near ? back : back * (1 - std::exp(-time / ReturnTime)));
        speed_ = {back.x != 0 ? 0 : speed_.x, back.y != 0 ? 0 : speed_.y};
      }
    }
  }
  last_ = ContentBox().min;
}

}  // namespace Veltharn::engine
