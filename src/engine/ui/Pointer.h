// Sends presses, clicks and drags to the widgets under the pointer. A widget takes part by implementing the
// interfaces below; an event goes to the topmost graphic that is touchable and rises to the nearest node
// whose component handles that kind of event. An empty handler therefore swallows it.
//
// The second click of a double click is meant for what the first one hit, not for what has opened beneath the
// pointer since. That gets clicks once the finger has rested for a moment.
#pragma once
#include <vector>

#include "engine/Input.h"

namespace Veltharn::engine {

struct PointerEvent {
  Vec2 position;  // pixels from the top left corner of the window
  Vec2 delta;     // since the last event of this finger
  Vec2 start;     // where the finger went down
  Vec2 wheel;
  int finger = 0;
  // In the frame of a node on a canvas, in its units.
  Vec2 In(const Node& node) const;
};

class IPointerDown {
 public:
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(const PointerEvent&) = 0;
};
class IPointerUp {  // follows every down, also when the finger has left the widget
 public:
  virtual ~IPointerUp() = default;
  virtual void OnPointerUp(const PointerEvent&) = 0;
};
class IPointerClick {  // pressed and released on the same widget; comes after up
 public:
  virtual ~IPointerClick() = default;
  virtual void OnPointerClick(const PointerEvent&) = 0;
  // For what only leads on: an impatient finger need not rest to get through.
  virtual bool TapThrough() const { return false; }
};
class IDrag {
 public:
  virtual ~IDrag() = default;
  virtual void OnBeginDrag(const PointerEvent&) {}
  virtual void OnDrag(const PointerEvent&) {}
  virtual void OnEndDrag(const PointerEvent&) {}
};
class IWheel {
 public:
  virtual ~IWheel() = default;
  virtual void OnWheel(const PointerEvent&) = 0;
};
// Gets all keys and text while it has the focus. A press anywhere else takes the focus away.
class ITyping {
 public:
  virtual ~ITyping() = default;
  virtual void OnKey(Key) = 0;
  virtual void OnText(const std::string& text) = 0;
  virtual void OnCompose(const std::string& text) = 0;
  virtual void OnFocusLost() = 0;
};

class Pointer {
 public:
  explicit Pointer(App& app);
  static Pointer& Get() { return App::Get().System<Pointer>(); }

  // The topmost touchable node at a place on the screen, or none.
  static Node* Hit(Vec2 pixels);

  void Focus(Component* typing);  // null: none
  Component* focused() const { return focus_.get(); }

 private:
  friend class Input;
  struct Finger {
    PointerEvent event;
    Ref<Node> down, up, click, drag;  // whose components get which event
    bool dragging = false;
  };
  void Handle(const InputEvent& event);
  void Press(const InputEvent& event);
  void Move(Finger& finger, const InputEvent& event);
  void Release(Finger finger, const InputEvent& event);
  void LetGo(Finger& finger);
  void Type(const InputEvent& event);
  bool Hurries(const Finger& finger);

  std::vector<Finger> fingers_;  // those that are down
  double seen_ = 0;              // for how long the player has looked at pictures
  struct {
    Ref<Node> widget;
    Vec2 position;
    double clicked = -1;
    double tapped = -1;  // the last tap that came at once after this click or another such tap
  } last_;
  Ref<Component> focus_;
};

}  // namespace Veltharn::engine
