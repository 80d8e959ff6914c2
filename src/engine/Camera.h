// Looks at the world: everything that lies under no canvas. It sees 540 units above and below its middle.
#pragma once
#include <string>
#include <vector>

#include "engine/Painter.h"

namespace Veltharn::engine {

class Camera : public Component, public ViewSource {
 public:
  float halfHeight = 540;
  std::vector<std::string> shows{"World"};  // "UI" for one that only measures canvases
  Ref<Node> root;                           // draws only what lies below; missing: everything
  Box viewport{{0, 0}, {1, 1}};             // shares of the window, from its bottom left corner
  int layer = -1000;  // among those of the canvases; of equal ones the canvas lies on top
  bool main = true;
  Color background{0, 0, 0, 0};
  FIELDS(Component, halfHeight, shows, root, layer, main, background)

  // The active one that came last, since a race comes on top of the lobby. Missing when there is none.
  static Ref<Camera> Main();
  static std::vector<Camera*> All();  // active ones, in the order in which they draw
  bool Shows(std::string_view what) const;

  Painter::View view() const override;
  Vec2 ToScreen(Vec3 world) const { return view().ToScreen(world.xy()); }  // pixels from the top left corner
  Vec3 ToWorld(Vec2 pixels) const { return {view().ToWorld(pixels), 0}; }
  Vec2 ToViewport(Vec3 world) const;  // 0 to 1 across what it shows, from the bottom left corner
  float HalfWidth() const;            // units

  void Draw(Painter& painter) const;

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace Veltharn::engine
