// A picture plane for widgets. Its node is as large as the screen, in units of the reference size.
#pragma once
#include <vector>

#include "engine/Painter.h"

namespace Veltharn::engine {

class Canvas : public Component {
 public:
  int order = 0;      // higher ones lie on top
  bool input = true;  // its widgets take pointer events
  Vec2 reference{1920, 1080};
  float match = 1;  // which side of the reference always fits: 0 width, 1 height
  FIELDS(Component, order, input, reference, match)

  void OnCreate() override { Fit(); }
  void OnEnable() override;
  void OnDisable() override;
  void OnLayout() override { Fit(); }

  float scale() const { return scale_; }  // pixels per unit
  Painter::View view() const;
  void Draw(Painter& painter) const;
  // The topmost touchable node there, or none.
  Node* Hit(Vec2 pixels) const;

  // All active ones, the lowest first; of equal order, the one shown last lies on top.
  static std::vector<Canvas*> All();
  static Canvas* Of(const Node& node);  // the one that draws a node, or none

 private:
  void Fit();
  float scale_ = 1;
};

}  // namespace Veltharn::engine
