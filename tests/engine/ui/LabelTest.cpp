#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/UiTest.h"

namespace Veltharn::engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> Lines(const TextLayout& layout) {
  std::vector<std::string> lines;
  for (const TextLayout::Line& line : layout.lines()) {
    lines.emplace_back();
    for (uint32_t r = line.firstRun; r < line.endRun; ++r) {
      const TextLayout::Run& run = layout.runs()[r];
      lines.back() += layout.plain().substr(run.begin, run.end - run.begin);
    }
  }
  return lines;
}

// Letters are half as wide as they are high, those of other scripts as wide as high.
TextLayout Wrapped(const std::string& text, float width, float size = 20) {
  TextLayout layout;
  layout.Update(text, {.font = {.size = size}, .wrap = true, .box = {width, 0}});
  return layout;
}

TEST(TextLayoutTest, TagsNestAndMalformedOnesAreText) {
  TextLayout layout;
  layout.Update("a<color=#ff0000>b<size=10>c<color=#00ff0080>d</color>e</size></color>f<b><size=x></size>g",
                {});
  EXPECT_EQ(layout.plain(), "abcdef<b><size=x></size>g");
  std::vector<std::string> runs;
  for (const TextLayout::Run& r : layout.runs())
    runs.push_back(layout.plain().substr(r.begin, r.end - r.begin) + " " +
                   std::to_string(RoundToInt(r.font.size)) +
                   (r.coloured ? " " + std::to_string(RoundToInt(r.color.r * 255)) : "") +
                   (r.color.a < 1 ? " clear" : ""));
  EXPECT_THAT(runs, ElementsAre("a 32", "b 32 255", "c 10 255", "d 10 0 clear", "e 10 255",
                                "f<b><size=x></size>g 32"));
  EXPECT_EQ(layout.size().y, 32);

  const std::string name = "<color=#ff0000>Bob";
  layout.Update(name, {.tags = false});
  EXPECT_EQ(layout.plain(), name);
  layout.Update("<color=#00ff00>" + WithoutTags(name) + "</color> won", {});
  EXPECT_EQ(layout.plain(), name + " won");
  ASSERT_EQ(layout.runs().size(), 2u);
  EXPECT_EQ(layout.runs()[0].color.g, 1);
}

TEST(TextLayoutTest, LinesBreakAsEachScriptWants) {
  EXPECT_THAT(Lines(Wrapped("one two  three\n\nfour ", 80)), ElementsAre("one two", "three", "", "four"));
  EXPECT_THAT(Lines(Wrapped("abcdefghijk no", 50)), ElementsAre("abcde", "fghij", "k no"));
  // Chinese breaks between any two letters, but no line begins with a full stop.
  EXPECT_THAT(Lines(Wrapped("我们一起赛跑。好", 120)), ElementsAre("我们一起赛", "跑。好"));
  EXPECT_THAT(Lines(Wrapped("아직 달리지 않았습니다.", 160)), ElementsAre("아직 달리지", "않았습니다."));
  // Thai has no blanks: its words are in a dictionary.
  EXPECT_THAT(Lines(Wrapped("สวัสดีประเทศไทย", 200)), ElementsAre("สวัสดี", "ประเทศไทย"));
  EXPECT_EQ(Wrapped("", 80).size().y, 20);  // an empty label keeps the height of a line
}

TEST(TextLayoutTest, LettersShrinkUntilAllFits) {
  TextLayout layout;
  TextStyle style{.font = {.size = 40}, .fit = true, .minSize = 8, .box = {100, 40}};
  layout.Update("0123456789", style);  // 5 sizes wide
  EXPECT_EQ(layout.runs()[0].font.size, 20);
  style.wrap = true;
  layout.Update("aaaa bbbb", style);
  EXPECT_EQ(layout.runs()[0].font.size, 22);  // one line is better than two of 20
  style.box = {5, 5};
  layout.Update("aaaa", style);
  EXPECT_EQ(layout.runs()[0].font.size, 8);
}

struct Pen : Machine {
  struct Word : Texture {};
  std::map<std::string, Word> words;
  std::vector<std::string> drawn;
  mutable int measured = 0;
  const Texture* Text(std::string_view text, const FontStyle& style) override {
    Word& word = words[std::string(text)];
    word.size = Machine::Measure(text, style);
    drawn.emplace_back(text);
    return &word;
  }
  Vec2 Measure(std::string_view text, const FontStyle& style) const override {
    ++measured;
    return Machine::Measure(text, style);
  }
  void Draw(const Texture*, std::span<const Vertex> v, bool) override {
    left = std::min(left, v[0].position.x);
    right = std::max(right, v[2].position.x);
  }
  float left = 1e6, right = 0;
};

class LabelTest : public UiTest {
 protected:
  LabelTest() { app.machine = &pen; }
  void Paint() {
    pen.drawn.clear();
    pen.left = 1e6;
    pen.right = 0;
    Frame();
    Painter painter;
    canvas->Draw(painter);
  }
  Pen pen;
};

TEST_F(LabelTest, IsLaidOutOnlyWhenSomethingChanged) {
  Label& label = Make<Label>({}, {300, 100});
  label.wrap = true;
  label.SetText("one two");
  Paint();
  EXPECT_THAT(pen.drawn, ElementsAre("one two"));
  const int before = pen.measured;
  Paint();
  EXPECT_EQ(pen.measured, before);
  label.node().SetSize({60, 100});
  Paint();
  EXPECT_THAT(pen.drawn, ElementsAre("one", "two"));
}

TEST_F(LabelTest, TypedTextNeverShowsHalfATag) {
  Label& label = Make<Label>({}, {400, 40});
  label.align = TextAlign::Left;
  label.SetText("ab<color=#ff0000>한글</color>");  // 16, 16, 32 and 32 units wide
  EXPECT_EQ(label.Letters(), 4);
  EXPECT_EQ(label.Length(), 27);
  const float widths[] = {0, 16, 32, 64, 96, 96};
  for (int shown = 0; shown < 6; ++shown) {
    label.shown = shown;
    Paint();
    EXPECT_EQ(std::max(0.0f, pen.right - 760), widths[shown]);
  }
  Tween typing = engine::Type(label, "<size=10>abcd</size>", 0.4f).SetDelay(0.1f);
  Frame(0.05f);
  EXPECT_EQ(label.Letters(), 4);
  EXPECT_EQ(label.Length(), 27);  // not begun yet
  Frame(0.25f);
  EXPECT_EQ(label.shown, 2);
  Frame(0.2f);
  EXPECT_EQ(label.shown, -1);
}

TEST_F(LabelTest, GivesRowsItsSizeAndWrapsWhenCapped) {
  Node& column = Make<Column>({}, {400, 400}).node();
  column.SetSize({400, 400});
  Label& label = Make<Label>({}, {}, &column);
  label.wrap = true;
  label.size = 20;
  label.SetText("one two three");
  Frame();
  EXPECT_EQ(label.node().size(), (Vec2{130, 20}));
  label.node().Add<LayoutElement>().preferredWidth = 80;
  Frame();
  EXPECT_EQ(label.node().size(), (Vec2{80, 40}));
  label.SetText("one");
  Frame();
  EXPECT_EQ(label.node().size().y, 20);
}

}  // namespace
}  // namespace Veltharn::engine
