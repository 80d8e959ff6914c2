// A value between two ends, shown by a bar and a knob and dragged by the player. It works without either.
#pragma once
#include "engine/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

class Slider : public Component, public IPointerDown, public IDrag {
 public:
  Signal<float> onChanged;  // at once, and only when the value has become another one
  Ref<Node> bar, knob;      // children: the bar reaches up to the value, the knob stands on it
  bool whole = false;       // whole steps only

  float Min() const { return min_; }
  float Max() const { return max_; }
  float Value() const;  // always in range; of an empty range its minimum
  float Share() const;  // 0..1; an empty range is full
  bool Interactable() const { return interactable_; }
  void SetMin(float v) { Change(min_, v); }
  void SetMax(float v) { Change(max_, v); }
  void SetValue(float v) { Change(value_, v); }
  void SetInteractable(bool on);  // a gauge that is not lets touches through to what is around it

  static void Prepare(Node& node) { node.GetOrAdd<Image>(); }
  void OnEnable() override;
  void OnPointerDown(const PointerEvent& e) override { Follow(e); }
  void OnDrag(const PointerEvent& e) override { Follow(e); }

  template <class Visitor>
  void VisitFields(Visitor&& v) {
    VisitBase<Component>(*this, v);
    v("min", min_);
    v("max", max_);
    v("value", value_);
    v("whole", whole);
    v("interactable", interactable_);
    v("bar", bar);
    v("knob", knob);
  }

 private:
  void Change(float& field, float v);
  void Follow(const PointerEvent& e);
  void Place();

  float min_ = 0, max_ = 1, value_ = 0;
  bool interactable_ = true;
};

}  // namespace Veltharn::engine
