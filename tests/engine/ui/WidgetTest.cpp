#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiParticles.h"
#include "engine/ui/UiTest.h"

namespace Veltharn::engine {
namespace {

using testing::ElementsAre;

class WidgetTest : public UiTest {};

TEST_F(WidgetTest, SliderStaysInRangeAndTellsOnlyRealChanges) {
  Slider& slider = Make<Slider>({0, 0}, {200, 40});
  slider.bar = Make<Image>({}, {0, 40}, &slider.node()).node();
  std::vector<float> heard;
  slider.onChanged.Add(&slider, [&](float v) {
    heard.push_back(v);
    if (v == 7) slider.SetValue(8);  // handlers may write again
  });
  slider.SetMax(10);
  slider.whole = true;
  for (const float v : {4.4f, 4.0f, 99.0f, -5.0f, NAN, 7.0f}) slider.SetValue(v);
  EXPECT_THAT(heard, ElementsAre(4, 10, 0, 7, 8));
  slider.SetMax(6);
  EXPECT_EQ(slider.Value(), 6);
  EXPECT_EQ(slider.bar->size().x, 200);
  slider.SetMin(6);  // the last level: an empty range, drawn full
  EXPECT_EQ(slider.Share(), 1);
  slider.SetMin(20);
  EXPECT_EQ(slider.Value(), 20);
  EXPECT_EQ(slider.Share(), 1);

  slider.SetMin(0);
  slider.SetMax(10);
  Frame();
  Press({-49, 0});
  EXPECT_EQ(slider.Value(), 3);
  Move({500, 300});
  EXPECT_EQ(slider.Value(), 10);
  Release({0, 0});
  slider.SetInteractable(false);
  Click({0, 0});
  EXPECT_EQ(slider.Value(), 10);
}

TEST_F(WidgetTest, ScrollViewMovesOnlyWhatDoesNotFitAndHidesTheRest) {
  canvas->node().SetActive(false);  // in a scene, the content is there when the view wakes up
  ScrollView& view = Make<ScrollView>({0, 0}, {200, 100});
  Node& content = Make<Image>({}, {200, 400}, &view.node()).node();
  view.horizontal = true;
  view.movement = ScrollMovement::Clamped;
  canvas->node().SetActive(true);
  Button& last = Make<Button>({0, -150}, {200, 100}, &content);
  int clicks = 0;
  last.onClicked.Add(&last, [&] { ++clicks; });
  Frame();
  EXPECT_EQ(view.Position(), (Vec2{0, 1}));
  Click({0, -300});  // the button lies there, outside the view
  EXPECT_EQ(clicks, 0);

  view.SetVertical(0);
  EXPECT_EQ(content.anchored(), (Vec2{0, 300}));
  Click({0, 0});
  EXPECT_EQ(clicks, 1);
  Press({0, 0});
  Move({90, -50});
  Move({90, -90});
  EXPECT_EQ(content.anchored(), (Vec2{0, 260}));
  Move({0, -2000});
  EXPECT_EQ(view.Position(), (Vec2{0, 1}));
  Release({0, 0});
  EXPECT_EQ(clicks, 1);

  view.movement = ScrollMovement::Elastic;
  Press({0, 0});
  Move({0, -20});
  Move({0, -120});
  const float pulled = -content.anchored().y;
  EXPECT_GT(pulled, 10);
  EXPECT_LT(pulled, 60);
  Release({0, -100});
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_EQ(view.Position(), (Vec2{0, 1}));

  view.SetVertical(0);
  content.SetSize({200, 50});  // rows were taken away
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_NEAR(content.anchored().y, 0, 60);
  EXPECT_EQ(view.Position(), (Vec2{0, 1}));
}

TEST_F(WidgetTest, InputFieldEditsWholeLettersWithinItsLimit) {
  InputField& field = Make<InputField>({0, 0}, {400, 60});
  Node& hint = Make<Label>({}, {400, 60}, &field.node()).node();
  field.hint = hint;
  field.limit = 6;
  std::vector<std::string> heard;
  field.onChanged.Add(&field, [&](const std::string& t) { heard.push_back(t); });
  Frame();
  Type("lost");  // nobody is typing yet
  Click({0, 0});
  EXPECT_TRUE(hint.active());
  Type("a\n한😀b\tcdef");
  EXPECT_EQ(field.text, "a한😀bc");  // a pair of UTF-16 units for the face
  EXPECT_FALSE(hint.active());
  Hit(Key::Left);
  Hit(Key::Left);
  Hit(Key::Backspace);
  EXPECT_EQ(field.text, "a한bc");
  Hit(Key::Home);
  Hit(Key::Delete);
  EXPECT_EQ(field.text, "한bc");
  field.SetText("한bc");
  field.SetText("new");
  EXPECT_THAT(heard, ElementsAre("a한😀bc", "a한bc", "한bc", "new"));

  Input::Feed({.kind = InputEvent::Compose, .text = "ㅎ"});
  Frame();
  Hit(Key::Backspace);  // belongs to the input method
  EXPECT_EQ(field.text, "new");
  EXPECT_EQ(field.Layout().plain(), "newㅎ");
  Type("하");
  EXPECT_EQ(field.text, "new하");

  Input::Feed({.kind = InputEvent::KeyDown, .key = Key::Escape});
  Frame();
  EXPECT_FALSE(Input::Get().back());  // leaves the field, not the screen
  EXPECT_FALSE(field.typing());
  Click({0, 0});
  field.node().SetActive(false);
  field.node().SetActive(true);
  EXPECT_FALSE(field.typing());
  EXPECT_EQ(field.text, "new하");
}

TEST_F(WidgetTest, InputFieldPutsTheCaretWhereItIsClicked) {
  InputField& field = Make<InputField>({0, 0}, {332, 200});
  field.size = 20;  // 10 units for each of these letters
  field.pad = {16, 0};
  field.row = TextRow::Top;
  field.lines = true;
  field.SetText("abcdef\nxyz");
  Frame();
  Click({-150 + 31, 95});
  Type("1");
  EXPECT_EQ(field.text, "abc1def\nxyz");
  Hit(Key::Down);
  Type("2");
  EXPECT_EQ(field.text, "abc1def\nxyz2");
  Hit(Key::Up);
  Hit(Key::Enter);
  EXPECT_EQ(field.text, "abc1\ndef\nxyz2");
}

TEST_F(WidgetTest, ParticlesComeAndGoWithoutTouchingTheGamesChance) {
  UiParticles& sparks = Make<UiParticles>({}, {10, 10});
  sparks.burst = 20;
  sparks.rate = 10;
  sparks.duration = 1;
  Random before = app.random;
  Frame(0.1f);
  EXPECT_EQ(sparks.Alive(), 21);
  for (int i = 0; i < 30; ++i) Frame(0.1f);
  EXPECT_EQ(sparks.Alive(), 0);
  sparks.Refresh();
  Frame(0.1f);
  EXPECT_EQ(sparks.Alive(), 21);
  EXPECT_EQ(before.Unit(), app.random.Unit());
}

}  // namespace
}  // namespace Veltharn::engine
