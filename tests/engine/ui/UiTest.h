// A screen of 1920 x 1080 pixels with one canvas, and a hand that clicks and drags on it. Places count from
// the middle of the screen, y up, as widgets do.
#pragma once
#include "engine/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

namespace Veltharn::engine {

class UiTest : public testing::Test {
 protected:
  UiTest() {
    app.machine = &machine;
    canvas = &MakeCanvas(0);
  }
  Canvas& MakeCanvas(int order) {
    Node& node = Node::Make("Canvas");
    node.SetRect({});
    Canvas& made = node.Add<Canvas>();
    made.layer = order;
    return made;
  }
  template <class T>
  T& Make(Vec2 position, Vec2 size, Node* parent = nullptr) {
    Node& node = Node::Make("", parent ? parent : &canvas->node());
    node.SetRect({.position = position, .size = size});
    if constexpr (requires { T::Prepare(node); }) T::Prepare(node);
    return node.Add<T>();
  }
  void Frame(float seconds = 1.0f / 30) { app.Frame(seconds, seconds); }

  static Vec2 Pixel(Vec2 place) { return {960 + place.x, 540 - place.y}; }
  void Press(Vec2 place, int finger = 0) {
    Input::Feed({.kind = InputEvent::Press, .position = Pixel(place), .finger = finger});
    Frame();
  }
  void Move(Vec2 place, int finger = 0) {
    Input::Feed({.kind = InputEvent::Move, .position = Pixel(place), .finger = finger});
    Frame();
  }
  void Release(Vec2 place, int finger = 0) {
    Input::Feed({.kind = InputEvent::Release, .position = Pixel(place), .finger = finger});
    Frame();
  }
  void Click(Vec2 place) {
    Press(place);
    Release(place);
  }
  void Hit(Key key) {
    Input::Feed({.kind = InputEvent::KeyDown, .key = key});
    Input::Feed({.kind = InputEvent::KeyUp, .key = key});
    Frame();
  }
  void Type(std::string text) {
    Input::Feed({.kind = InputEvent::Text, .text = std::move(text)});
    Frame();
  }

  Machine machine;
  App app;
  Canvas* canvas;
};

}  // namespace Veltharn::engine
