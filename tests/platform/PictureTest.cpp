// Pictures are drawn into memory and looked at pixel by pixel.
#include <algorithm>
#include <set>

#include "engine/Painter.h"
#include "platform/SdlMachine.h"

using namespace Veltharn::engine;
using namespace Veltharn::platform;

namespace {

// Draws into a picture of 320 by 180 without a window. A picture is begun before each test, and
// the tests end it before they look at pixels.
class PictureTest : public testing::Test {
 protected:
  void SetUp() override { machine.BeginPicture(); }
  // Leaves out alpha, so colors compare as red, green and blue.
  uint32_t At(int x, int y) { return machine.picture().Row(y)[x] & 0xffffff; }
  // Two triangles that share the diagonal from a to c, with the whole texture stretched over the
  // box.
  void Quad(const Texture* texture, Box box, Color color = {}, bool additive = false) {
    const Vec2 lo = box.min, hi = box.max();
    const Vertex a{lo, {0, 0}, color}, b{{hi.x, lo.y}, {1, 0}, color}, c{hi, {1, 1}, color},
        d{{lo.x, hi.y}, {0, 1}, color};
    const Vertex triangles[] = {a, b, c, a, c, d};
    machine.Draw(texture, triangles, additive);
  }
  // The picture of a text on black, for comparison with others.
  std::vector<uint32_t> Written(std::string_view text, FontStyle style = {}) {
    // Starts a new picture, so whatever was drawn before is gone and two texts can be compared
    // from the same corner.
    machine.BeginPicture();
    const Texture* texture = machine.Text(text, style);
    // An empty text has no texture, and the picture stays black.
    if (texture) Quad(texture, {{0, 0}, texture->size});
    machine.EndPicture();
    return machine.picture().data;
  }
  SdlMachine machine{SdlMachine::Show::Picture, {320, 180}, VELTHARN_SOURCE_DIR "/assets"};
};

TEST_F(PictureTest, AreasMeetWithoutGapAndOverlap) {
  // Two half-transparent quads side by side: a gap would stay black, an overlap come out brighter.
  Quad(nullptr, {{10.3f, 10}, {20.4f, 20}}, {1, 1, 1, 0.5f});
  // The shared edge at 30.7 falls inside pixel 30, so exactly one of the two quads has to paint
  // it.
  Quad(nullptr, {{30.7f, 10}, {20, 20}}, {1, 1, 1, 0.5f});
  Quad(nullptr, {{100, 10}, {20, 20}}, {1, 0.5f, 0, 1});
  // Added to the orange below, this gives 1, 1.5 and 1; green is held at 1.
  Quad(nullptr, {{100, 10}, {20, 20}}, {0, 1, 1, 1}, true);
  machine.EndPicture();
  // Pixels count by their centers: 10.5 is the first inside and 50.5 the last, as the right edge
  // is at 50.7.
  for (int x = 10; x < 51; ++x) ASSERT_EQ(At(x, 15), At(20, 15)) << x;
  EXPECT_NEAR(At(20, 15) & 255, 128, 1);
  EXPECT_EQ(At(9, 15), 0u);
  EXPECT_EQ(At(51, 15), 0u);
  EXPECT_EQ(At(110, 15), 0xffffffu);  // light adds up to white and no further
}

TEST_F(PictureTest, ClipHidesWhatLiesOutside) {
  const Box clip{{20, 20}, {10, 10}};
  machine.SetClip(&clip);
  Quad(nullptr, {{0, 0}, {320, 180}});
  // A null clip opens the whole picture again, which the small quad in the corner shows.
  machine.SetClip(nullptr);
  Quad(nullptr, {{0, 0}, {5, 5}});
  machine.EndPicture();
  const auto& pixels = machine.picture().data;
  // 100 pixels are left of the full-size quad, and the second quad adds 25.
  EXPECT_EQ(std::count(pixels.begin(), pixels.end(), 0xffffffffu), 10 * 10 + 5 * 5);
  EXPECT_EQ(At(29, 29), 0xffffffu);
  EXPECT_EQ(At(30, 30), 0u);
}

TEST_F(PictureTest, SpritesShowAtAnySizeAndMissingOnesAsStandIn) {
  const Sprite* button = machine.FindSprite("UI\\btn_blue");
  ASSERT_TRUE(machine.HasSprite("btn_blue"));
  // Asking twice gives the same sprite, not a second copy.
  EXPECT_EQ(button, machine.FindSprite("UI\\btn_blue"));
  EXPECT_EQ(button->size, (Vec2{96, 96}));
  Quad(button->texture, {{0, 0}, {96, 96}});
  Quad(button->texture, {{100, 0}, {24, 24}});
  EXPECT_FALSE(machine.HasSprite("no such thing"));
  // FindSprite gives a sprite for an unknown name as well, so its texture can be used without a
  // check; HasSprite tells the difference.
  Quad(machine.FindSprite("no such thing")->texture, {{200, 0}, {64, 64}});
  Quad(machine.Grey(button->texture), {{0, 100}, {48, 48}});
  machine.EndPicture();
  // The middle of the button at full size and at a quarter of it; the color must survive the
  // shrinking.
  for (const uint32_t c : {At(48, 50), At(112, 12)}) {
    EXPECT_NEAR(c >> 16, 0x3d, 2);
    EXPECT_NEAR(c >> 8 & 255, 0x82, 2);
    EXPECT_NEAR(c & 255, 0xe0, 2);
  }
  EXPECT_EQ(At(0, 0), 0u);  // round corner
  EXPECT_EQ(At(220, 4), 0xff00ffu);
  const uint32_t grey = At(24, 125);
  // Equal red and blue, and not black: the color is gone but the button is still there.
  EXPECT_TRUE(grey > 0 && (grey & 255) == (grey >> 16)) << std::hex << grey;
}

TEST_F(PictureTest, EveryLanguageHasLettersOfItsOwn) {
  const std::pair<const char*, const char*> samples[] = {{"english", "Race"},
                                                         {"korean", "달리기"},
                                                         {"indonesian", "Balapan"},
                                                         {"chinese_simplified", "赛跑"},
                                                         {"chinese_traditional", "賽跑"},
                                                         {"vietnamese", "Đường đua"},
                                                         {"thai", "การแข่งขัน"}};
  std::set<std::vector<uint32_t>> all;
  for (const auto& [language, text] : samples) {
    // Set before drawing, because a style without a font takes the one for the current language.
    machine.SetLanguage(language);
    const auto drawn = Written(text);
    EXPECT_GT(std::count_if(drawn.begin(), drawn.end(), [](uint32_t c) { return (c & 255) > 200; }), 60)
        << language;
    // A character that no font has shows as a box; so must nothing else.
    std::string boxes;
    // Bytes of the form 10xxxxxx continue a character and are skipped, so there is one box for
    // each character: the 9 bytes of the Korean sample give 3.
    for (const char c : std::string_view(text))
      if ((c & 0xc0) != 0x80) boxes += "\xf4\x8f\xbf\xbd";
    EXPECT_NE(drawn, Written(boxes)) << language;
    all.insert(drawn);
    // The layout relies on Measure, so it has to agree with the drawn width to within a pixel.
    EXPECT_NEAR(machine.Measure(text, {}).x, machine.Text(text, {})->size.x, 1);
  }
  EXPECT_EQ(all.size(), 7u);
  // The same character, written as each country does.
  EXPECT_NE(Written("骨", {.font = "chinese_simplified"}), Written("骨", {.font = "chinese_traditional"}));
  machine.SetLanguage("english");
  EXPECT_EQ(Written("骨 Ab"), Written("骨 Ab")) << "names of foreign players";
}

TEST_F(PictureTest, TextShowsWithoutItsFont) {
  Assets assets(VELTHARN_SOURCE_DIR "/assets");
  // The folder does not exist, so the usual font cannot be found there.
  Fonts fonts(assets, "/nowhere");
  testing::internal::CaptureStderr();
  const Pixels text = fonts.Render("ab", {});
  // An unknown font name falls back to the same letters as no name.
  EXPECT_EQ(text.data, fonts.Render("ab", {.font = "no such font"}).data);
  const std::string told = testing::internal::GetCapturedStderr();
  // Each missing font is reported on the error stream, the file with its full path.
  EXPECT_NE(told.find("/nowhere/truetype/noto/NotoSans-Regular.ttf"), told.npos);
  EXPECT_NE(told.find("missing font: no such font"), told.npos);
  EXPECT_EQ(text.width, fonts.Measure("ab", {}).x);
  // Enough white pixels to prove that letters were really drawn.
  EXPECT_GT(std::count(text.data.begin(), text.data.end(), 0xffffffffu), 100);
}

TEST_F(PictureTest, BrokenTextDoesNoHarm) {
  // Bytes that are no valid UTF-8, a sequence cut short, control characters, and a value beyond
  // the Unicode range. Getting through without a crash is the whole check.
  for (const char* text : {"\xff\xfe", "\xe0\x80", "a\x01\nb", "\xf4\x90\x80\x80"}) Written(text);
  // Callers have to expect null for an empty text.
  EXPECT_EQ(machine.Text("", {}), nullptr);
}

}  // namespace
