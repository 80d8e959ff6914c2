// What the player does with fingers, mouse and keys. The window layer hands every event to Input::Feed; a
// frame takes up all that came before it, then its state stands still.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/App.h"

namespace Veltharn::engine {

// Printable keys carry their lower-case ASCII code.
enum class Key : int32_t {
  None = 0,
  Enter = 13,
  Space = ' ',
  Escape = 256,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  Shift
};

struct InputEvent {
  enum Kind {
    Press,    // position, finger
    Move,     // position, finger; also of a mouse without a button held
    Release,  // position, finger
    Cancel,   // the system took the finger away: releases without a click
    Wheel,    // position, wheel
    KeyDown,  // key; repeats of a held key too
    KeyUp,    // key
    Text,     // text: typed or pasted
    Compose   // text: still being put together by the input method; empty ends it
  };
  Kind kind = Move;
  Vec2 position;   // pixels from the top left corner of the window
  int finger = 0;  // 0: the mouse's left button or the first finger
  Vec2 wheel;      // notches; up and right count positive
  Key key = Key::None;
  std::string text = {};
};

enum class TouchPhase { None, Began, Held, Ended };

class Input {
 public:
  explicit Input(App& app);
  static Input& Get() { return App::Get().System<Input>(); }
  static void Feed(InputEvent event) { Get().queue_.push_back(std::move(event)); }

  // The first finger only. A touch shorter than a frame still shows as Began once and Ended once.
  struct Touch {
    Vec2 position;
    TouchPhase phase = TouchPhase::None;
  };
  const Touch& touch() const { return touch_; }
  // The back key went down in this frame.
  bool back() const { return WentDown(Key::Escape); }
  bool WentDown(Key key) const;
  bool Held(Key key) const;

 private:
  void Update();
  void Track(const InputEvent& event);

  std::vector<InputEvent> queue_, now_;
  std::vector<Key> held_, down_;
  Touch touch_;
  int finger_ = -1;
  bool ending_ = false;
};

}  // namespace Veltharn::engine
