#include "engine/App.h"
#include "engine/Screen.h"
#include "engine/ui/Canvas.h"

using namespace Veltharn::engine;

namespace {

struct Window : Machine {
  Vec2 size{1920, 1080};
  Vec2 ScreenSize() const override { return size; }
};

std::string drawn;
class Mark : public Graphic {
 public:
  void Draw(Painter&) override { drawn += node().name + " "; }
  void DrawEnd(Painter&) override { drawn += "/" + node().name + " "; }
};

class CanvasTest : public testing::Test {
 protected:
  CanvasTest() { app.machine = &window; }
  Canvas& Make(std::string name, int layer = 0, Node* parent = nullptr) {
    Canvas& canvas = Node::Make(std::move(name), parent).Add<Canvas>();
    canvas.layer = layer;
    canvas.node().Add<Mark>();
    return canvas;
  }
  Window window;
  App app;
};

TEST_F(CanvasTest, FitsTheScreenByTheSideThatMatches) {
  Canvas& canvas = Make("c");
  Node& corner = Node::Make("corner", &canvas.node());
  corner.SetRect({{1, 1}, {1, 1}, {1, 1}, {-20, -10}, {100, 50}});
  const struct {
    Vec2 screen;
    float match;
    Vec2 size;
  } cases[] = {{{1920, 1080}, 1, {1920, 1080}},
               {{1440, 1080}, 1, {1440, 1080}},
               {{1440, 1080}, 0, {1920, 1440}},
               {{480, 270}, 0.5f, {1920, 1080}},
               {{0, 0}, 0.5f, {1920, 1080}}};  // minimised: as it was
  for (const auto& c : cases) {
    window.size = c.screen;
    canvas.match = c.match;
    app.Frame(0, 0);
    EXPECT_NEAR(canvas.node().size().x, c.size.x, 0.01f);
    EXPECT_NEAR(canvas.node().size().y, c.size.y, 0.01f);
    if (c.screen.x == 0) continue;
    EXPECT_NEAR(corner.PoseIn(&canvas.node()).position.x, c.size.x / 2 - 20, 0.01f);
    const Vec2 pixels = canvas.view().ToScreen(corner.position().xy());
    const float unit = c.screen.x / c.size.x;
    EXPECT_NEAR(pixels.x, c.screen.x - 20 * unit, 0.01f);
    EXPECT_NEAR(pixels.y, 10 * unit, 0.01f);
    EXPECT_NEAR(Canvas::ToLocal(corner, pixels).Length(), 0, 0.01f);
  }
}

TEST_F(CanvasTest, DrawsByLayerThenByPlaceInTheTree) {
  Canvas& second = Make("b");
  Canvas& first = Make("a");
  first.node().SetIndex(0);
  Make("inner", 0, &first.node());
  Make("top", 7, &first.node());
  Node::Make("leaf", &first.node()).Add<Mark>();
  Make("under", -1);
  Node::Make("hidden", &second.node()).Add<Mark>().node().SetActive(false);
  drawn.clear();
  app.System<Screen>().Draw();
  EXPECT_EQ(drawn, "under /under a leaf /leaf /a inner /inner b /b top /top ");
}

}  // namespace
