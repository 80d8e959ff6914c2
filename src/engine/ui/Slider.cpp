#include "engine/ui/Slider.h"

namespace Veltharn::engine {

WIDGET(Slider)

float Slider::Value() const {
  const float value = whole ? std::nearbyint(value_) : value_;
  return value > max_ ? std::max(min_, max_) : std::max(min_, value);
}

float Slider::Share() const { return max_ > min_ ? Clamp01((Value() - min_) / (max_ - min_)) : 1; }

void Slider::Change(float& field, float v) {
  if (!std::isfinite(v) || field == v) return;
  const float before = Value();
  field = v;
  value_ = Value();
  Place();
  if (value_ != before) onChanged(value_);
}

void Slider::SetInteractable(bool on) {
  interactable_ = on;
  if (Image* image = Get<Image>()) image->touchable = on;
}

void Slider::OnEnable() {
  SetInteractable(interactable_);
  Place();
}

void Slider::Follow(const PointerEvent& e) {
  if (!interactable_) return;
  // The knob's parent is the track: it may be shorter than the picture.
  const Node& track = knob && knob->parent() ? *knob->parent() : node();
  const Box box = track.box();
  if (box.size.x > 0) SetValue(Lerp(min_, std::max(min_, max_), (e.In(track).x - box.min.x) / box.size.x));
}

void Slider::Place() {
  const float share = Share();
  if (bar) {
    UiRect rect = bar->rect();
    rect.anchorMin.x = 0;
    rect.anchorMax.x = share;
    bar->SetRect(rect);
  }
  if (knob) {
    UiRect rect = knob->rect();
    rect.anchorMin.x = rect.anchorMax.x = share;
    knob->SetRect(rect);
  }
}

}  // namespace Veltharn::engine
