// The plain button: a picture that is clicked. An element <Button sprite=".."> brings its picture along.
#pragma once
#include "engine/Signal.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

class Button : public Component, public IPointerDown, public IPointerUp, public IPointerClick {
 public:
  Signal<> onClicked;
  Signal<> onPressed;  // at once, for controls that cannot wait for the release
  bool interactable = true;
  FIELDS(Component, interactable)
  static void Prepare(Node& node) { node.GetOrAdd<Image>(); }

  bool held() const { return held_; }
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override { held_ = false; }
  void OnPointerClick(const PointerEvent&) override;

 private:
  bool held_ = false;
};

}  // namespace Veltharn::engine
