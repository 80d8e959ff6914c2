#include <fstream>
#include <iterator>

#include "engine/ui/Gallery.h"
#include "engine/ui/UiTest.h"

namespace Veltharn::engine {
namespace {

struct Disk : Machine {
  Vec2 screen{1920, 1080};
  Vec2 ScreenSize() const override { return screen; }
  bool ReadFile(std::string_view path, std::string& bytes) override {
    std::ifstream file(VELTHARN_SOURCE_DIR "/assets/" + std::string(path));
    if (!file) return false;
    bytes.assign(std::istreambuf_iterator<char>(file), {});
    return true;
  }
};

class GalleryTest : public UiTest {
 protected:
  GalleryTest() {
    app.machine = &disk;
    app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
  }
  void Load() {
    ASSERT_TRUE(app.LoadSceneNow("gallery"));
    gallery = app.Find<Gallery>();
    ASSERT_TRUE(gallery);
    for (int i = 0; i < 3; ++i) Frame();
  }
  // Where a widget is on the screen, as the player sees it.
  Vec2 At(const Node& node, Vec2 share = {0.5f, 0.5f}) {
    const Box box = node.box();
    return node.ToWorld(box.min + box.size * share).xy();
  }
  Vec2 Screen(Vec2 world) { return Canvas::Of(gallery->node())->view().ToScreen(world); }
  void Feed(InputEvent::Kind kind, Vec2 world) {
    Input::Feed({.kind = kind, .position = Screen(world)});
    Frame();
  }
  void Tap(Vec2 world) {
    Feed(InputEvent::Press, world);
    Feed(InputEvent::Release, world);
  }
  Disk disk;
  Gallery* gallery = nullptr;
};

TEST_F(GalleryTest, AnswersClicksDragsAndTypingInWindowsOfAllShapes) {
  for (const Vec2 screen : {Vec2{1920, 1080}, Vec2{1024, 768}, Vec2{2560, 1080}}) {
    disk.screen = screen;
    Load();
    Tap(At(gallery->like->node()));
    EXPECT_EQ(gallery->likes->text, "Liked 1");

    const Node& volume = gallery->volume->node();
    Feed(InputEvent::Press, At(volume, {0.5f, 0.5f}));
    Feed(InputEvent::Move, At(volume, {0.9f, 3}));
    Feed(InputEvent::Release, At(volume, {0.9f, 3}));
    EXPECT_EQ(gallery->level->text, "Volume 9");

    Tap(At(gallery->name->node()));
    Type("<b>Bö");
    EXPECT_EQ(gallery->greeting->text, "Hello, <b>Bö");

    // Scroll to the end of the list and choose what is there.
    const Node& list = gallery->list->node();
    for (int i = 0; i < 30; ++i) {
      Input::Feed({.kind = InputEvent::Wheel, .position = Screen(At(list)), .wheel = {0, -2}});
      Frame();
    }
    Tap(At(list, {0.5f, 0.05f}));
    for (int i = 0; i < 40; ++i) Frame();
    EXPECT_EQ(gallery->bubble->Layout().plain(), "You chose row 30 of this list.");
    EXPECT_EQ(gallery->bubble->shown, -1);
    app.UnloadScene(app.scenes().back().get());
    Frame();
  }
}

}  // namespace
}  // namespace Veltharn::engine
