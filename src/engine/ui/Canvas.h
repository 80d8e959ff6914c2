// A picture plane for widgets. Canvases are drawn by layer, above all that cameras show.
//
// One that lies in no other canvas fits itself to the screen: its node is scaled so that the reference size
// fits, and made as large as the screen unless it was given a size. All of them share one space, in which the
// middle of the screen is the origin and 1 unit is 1 pixel of a screen 1080 high.
#pragma once
#include <vector>

#include "engine/Painter.h"

namespace Veltharn::engine {

class Canvas : public Component {
 public:
  int layer = 0;      // higher ones lie on top, whatever canvas they are in; equal ones follow the tree
  bool input = true;  // its widgets take pointer events
  Vec2 reference{1920, 1080};
  float match = 1;         // which side of the reference always fits: 0 width, 1 height
  Ref<ViewSource> camera;  // draws it; without one it keeps to the screen
  FIELDS(Component, layer, input, reference, match, camera)
  static void Prepare(Node& node);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnParentChanged() override;
  void OnLayout() override { Fit(); }

  Painter::View view() const;
  Vec2 pixelSize() const { return view().pixels.size; }
  void Draw(Painter& painter) const;
  // The topmost touchable node there, or none.
  Node* Hit(Vec2 pixels) const;

  // All active ones, the lowest first. Changed by activation: look, but run no handlers meanwhile.
  static const std::vector<Canvas*>& All();
  static bool Is(const Component& component);  // a Screen too
  static Canvas* Of(const Node& node);         // the one that draws a node, or none
  // A point of the screen in the frame of a node on a canvas.
  static Vec2 ToLocal(const Node& node, Vec2 pixels);

 private:
  void Fit();
  Ref<Canvas> outer_;
};

// Root of a screen's own file.
class ScreenCanvas : public Canvas {};

}  // namespace Veltharn::engine
