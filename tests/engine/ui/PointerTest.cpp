#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTest.h"

namespace Veltharn::engine {
namespace {

// Writes down what it gets. `wants` picks the kinds that it handles at all.
std::string heard;
std::function<void(std::string)> onHeard;
void Hear(const Component& c, const char* what) {
  heard += c.node().name + what + ' ';
  if (onHeard) onHeard(c.node().name + what);
}
struct Ear : Component, IPointerDown, IPointerUp, IPointerClick {
  void OnPointerDown(const PointerEvent&) override { Hear(*this, ".down"); }
  void OnPointerUp(const PointerEvent&) override { Hear(*this, ".up"); }
  void OnPointerClick(const PointerEvent&) override { Hear(*this, ".click"); }
};
struct PatientEar : Ear {
  bool TapThrough() const override { return true; }
};
struct DragEar : Component, IDrag {
  void OnBeginDrag(const PointerEvent&) override { Hear(*this, ".begin"); }
  void OnDrag(const PointerEvent&) override { Hear(*this, ".drag"); }
  void OnEndDrag(const PointerEvent&) override { Hear(*this, ".end"); }
};

class PointerTest : public UiTest {
 protected:
  PointerTest() { heard.clear(); }
  ~PointerTest() override { onHeard = {}; }
  template <class... Ears>
  Node& Area(const char* name, Vec2 at, Vec2 size, Node* parent = nullptr) {
    Node& node = Make<Image>(at, size, parent).node();
    node.name = name;
    (node.Add<Ears>(), ...);
    return node;
  }
  void Rest() {
    for (int i = 0; i < 17; ++i) Frame();
  }
  std::string Heard() { return std::exchange(heard, ""); }
};

TEST_F(PointerTest, TheTopmostGraphicGetsTheClickAndOthersNothing) {
  Area<Ear>("low", {0, 0}, {200, 200});
  Node& top = Area<Ear>("top", {50, 0}, {200, 200});
  Canvas& above = MakeCanvas(5);
  Node& cover = Area<Ear>("cover", {0, 0}, {200, 200}, &above.node());
  Frame();
  Click({0, 0});
  EXPECT_EQ(Heard(), "cover.down cover.up cover.click ");
  above.input = false;
  Rest();
  Click({0, 0});
  EXPECT_EQ(Heard(), "top.down top.up top.click ");
  above.input = true;
  cover.SetActive(false);
  Rest();
  Click({-80, 0});
  EXPECT_EQ(Heard(), "low.down low.up low.click ");
  top.SetLocalScale(0);  // shrunk away: nothing to touch
  Rest();
  Click({0, 0});
  EXPECT_EQ(Heard(), "low.down low.up low.click ");
  top.SetLocalScale(1);
  top.Get<Image>()->touchable = false;
  Click({0, 0});
  EXPECT_EQ(Heard(), "low.down low.up low.click ");
}

TEST_F(PointerTest, EachKindRisesToItsOwnHandlerAndADragTakesTheClick) {
  Node& list = Area<DragEar>("list", {0, 0}, {400, 400});
  Node& row = Area<Ear>("row", {0, 0}, {400, 100}, &list);
  Area<>("icon", {0, 0}, {50, 50}, &row);
  Frame();
  Click({0, 0});
  EXPECT_EQ(Heard(), "row.down row.up row.click ");
  Press({0, 0});
  Move({0, 5});
  EXPECT_EQ(Heard(), "row.down ");  // a trembling finger is no drag
  Move({0, 60});
  Release({0, 0});
  EXPECT_EQ(Heard(), "row.up list.begin list.drag list.end ");
}

TEST_F(PointerTest, EveryDownGetsItsUpAndAClickNeedsTheSameWidget) {
  Node& a = Area<Ear>("a", {-200, 0}, {100, 100});
  Area<Ear>("b", {200, 0}, {100, 100});
  Frame();
  Press({-200, 0});
  Release({200, 0});
  EXPECT_EQ(Heard(), "a.down a.up ");
  Press({-200, 0}, 0);
  Press({200, 0}, 1);
  Release({-200, 0}, 0);
  Release({200, 0}, 1);
  EXPECT_EQ(Heard(), "a.down b.down a.up a.click b.up b.click ");
  Press({-200, 0});
  a.SetActive(false);  // closed under the finger
  Release({-200, 0});
  EXPECT_EQ(Heard(), "a.down a.up ");
  a.SetActive(true);
  Press({-200, 0});
  Press({-200, 0});  // the release got lost
  Input::Feed({.kind = InputEvent::Cancel});
  Frame();
  EXPECT_EQ(Heard(), "a.down a.up a.down a.up ");
}

TEST_F(PointerTest, AHurriedFingerTapsForWhatItHitFirst) {
  Area<Ear>("offer", {0, 0}, {100, 100});
  Node& pay = Area<Ear>("pay", {0, 0}, {100, 100});
  Node& show = Area<PatientEar>("show", {0, 0}, {100, 100});
  Area<Ear>("other", {200, 0}, {100, 100});
  Node* opens = &pay;
  onHeard = [&](const std::string& event) {
    if (event == "offer.click") opens->SetActive(true);
  };
  const auto clicks = [&](const std::string& widget) {
    int count = 0;
    const std::string all = Heard();
    for (size_t at = 0; (at = all.find(widget + ".click", at)) != all.npos; ++at) ++count;
    return count;
  };
  const auto hammer = [&](Node& on) {
    opens = &on;
    pay.SetActive(false);
    show.SetActive(false);
    Rest();
    for (int i = 0; i < 30; ++i) Click({static_cast<float>(i % 5), 0});  // a trembling finger, for 2 s
  };
  hammer(pay);
  EXPECT_EQ(clicks("pay"), 0);
  Click({200, 0});
  EXPECT_EQ(clicks("other"), 1);
  Click({0, 0});
  EXPECT_EQ(clicks("pay"), 1);

  hammer(pay);
  Frame(1);  // opening it took long
  Click({0, 0});
  EXPECT_EQ(clicks("pay"), 0);

  hammer(show);
  EXPECT_GT(clicks("show"), 20);
  hammer(pay);
  Heard();
  pay.SetActive(false);  // the offer itself takes every tap
  Click({0, 0});
  pay.SetActive(false);
  Click({0, 0});
  EXPECT_EQ(clicks("offer"), 2);
  Rest();
  Click({0, 0});
  EXPECT_EQ(clicks("pay"), 1);
}

TEST_F(PointerTest, HandlersMayDestroyWhatIsCallingThem) {
  for (const std::string at : {"a.down", "a.up", "a.click", "a.begin", "a.drag", "a.end"}) {
    Node& a = Area<Ear, Ear, DragEar, DragEar>("a", {0, 0}, {100, 100});
    Frame();
    onHeard = [&](const std::string& event) {
      if (event == at) a.Destroy();
    };
    Press({0, 0});
    Move({0, 40});
    Move({0, 45});
    Release({0, 0});
    const std::string all = Heard();
    EXPECT_EQ(all.find(at), all.rfind(at)) << all;
    EXPECT_EQ(canvas->node().children().size(), 0u);
    onHeard = {};
  }
}

TEST_F(PointerTest, TheFirstTouchShowsEachPhaseInOneFrame) {
  const Input& input = Input::Get();
  Input::Feed({.kind = InputEvent::Press, .position = {5, 6}, .finger = 3});
  Input::Feed({.kind = InputEvent::Press, .position = {9, 9}, .finger = 4});
  Input::Feed({.kind = InputEvent::Release, .position = {5, 7}, .finger = 3});
  Input::Feed({.kind = InputEvent::KeyDown, .key = Key::Escape});
  Frame();
  EXPECT_EQ(input.touch().phase, TouchPhase::Began);
  EXPECT_EQ(input.touch().position, (Vec2{5, 7}));
  EXPECT_TRUE(input.back());
  Input::Feed({.kind = InputEvent::KeyDown, .key = Key::Escape});  // still held
  Frame();
  EXPECT_EQ(input.touch().phase, TouchPhase::Ended);
  EXPECT_FALSE(input.back());
  Frame();
  EXPECT_EQ(input.touch().phase, TouchPhase::None);
  Press({0, 0});
  Frame();
  EXPECT_EQ(input.touch().phase, TouchPhase::Held);
}

}  // namespace
}  // namespace Veltharn::engine
