// Draws in the frame of one node at a time: local units in, window pixels out.
#pragma once
#include <vector>

#include "engine/Machine.h"
#include "engine/Node.h"

namespace Veltharn::engine {

class Painter {
 public:
  // Units to pixels: a camera's or a canvas's view.
  struct View {
    Vec2 center;      // world point in the middle of `pixels`
    float scale = 1;  // pixels per unit
    Box pixels;       // where on the screen
    Vec2 ToScreen(Vec2 world) const {
      const Vec2 p = (world - center) * scale;
      return pixels.center() + Vec2{p.x, -p.y};
    }
    Vec2 ToWorld(Vec2 screen) const {
      const Vec2 p = screen - pixels.center();
      return scale > 0 ? center + Vec2{p.x, -p.y} * (1 / scale) : center;
    }
  };

  void SetView(const View& view) { view_ = view; }
  const View& view() const { return view_; }
  void SetPose(const Pose& pose) { pose_ = pose; }

  // `box` in the node's frame; a sprite with a border keeps it unstretched. Null: a plain white area.
  void Picture(const Sprite* sprite, Box box, Color color, bool additive = false);
  void Textured(const Texture* texture, Box box, Box uv, Color color, bool additive = false);
  // Only what lies in the box shows until PopClip. Clips nest.
  void PushClip(Box box);
  void PopClip();
  bool Visible(Box box) const;  // touches the clip and the view
  Box OnScreen(Box box) const;  // what surrounds it there, in pixels

 private:
  Vec2 ToScreen(Vec2 local) const { return view_.ToScreen(pose_.Apply(Vec3(local)).xy()); }
  View view_;
  Pose pose_;
  std::vector<Box> clips_;
};

// What looks at the world: a camera.
class ViewSource {
 public:
  virtual ~ViewSource() = default;
  virtual Painter::View view() const = 0;
};

// A component that can be seen.
class Graphic : public Component {
 public:
  Color color;
  bool touchable = true;  // takes the pointer events of what lies below it
  FIELDS(Component, color, touchable)
  // The painter's pose is set to the node's. Called only while active.
  virtual void Draw(Painter&) {}
  // Around the children of its node: clips and groups.
  virtual void DrawEnd(Painter&) {}
  // Children show, and can be touched, only inside the node's box.
  virtual bool ClipsChildren() const { return false; }
  // In the world, among others at the same depth. Canvases go by the order of their nodes.
  virtual int DrawingOrder() const { return 0; }
  void SetAlpha(float a) { color.a = a; }
};

}  // namespace Veltharn::engine
