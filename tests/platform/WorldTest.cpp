// Worlds drawn by cameras, and the intro film.
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "engine/SpriteView.h"
#include "engine/VideoPlayer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "platform/SdlMachine.h"

using namespace Veltharn::engine;
using namespace Veltharn::platform;

namespace {

class WorldTest : public testing::Test {
 protected:
  // 1 unit is 1 pixel.
  WorldTest() {
    app.machine = &machine;
    app.System<Screen>();
    camera = &Node::Make("camera").Add<Camera>();
    // The picture is 200 pixels high, so half of it is 100 units. World (0, 0) lands on pixel
    // (200, 100), and x runs from -200 to 200.
    camera->halfHeight = 100;
  }
  void Draw() {
    machine.BeginPicture();
    // Game time stands still while 0.1 s of real time passes, so a picture doesn't depend on game
    // time, yet a film still moves on.
    app.Frame(0, 0.1);
    machine.EndPicture();
  }
  // Drops the top byte and leaves 0xRRGGBB, with rows counted from the top.
  uint32_t At(int x, int y) { return machine.picture().Row(y)[x] & 0xffffff; }
  MeshQuad& Quad(Vec3 position, Vec2 size, Color color, Node* parent = nullptr) {
    Node& node = Node::Make("quad", parent);
    node.SetLocalPosition(position);
    node.SetLocalScale({size.x, size.y, 1});
    MeshQuad& quad = node.Add<MeshQuad>();
    quad.materials.push_back({.color = color});
    return quad;
  }
  // Declared before app, so it is destroyed after it: app keeps a pointer to the machine.
  SdlMachine machine{SdlMachine::Show::Picture, {400, 200}, VELTHARN_SOURCE_DIR "/assets"};
  App app;
  Camera* camera;
  const Color red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};
};

TEST_F(WorldTest, FartherThingsLieBehindThenOrderDecides) {
  Quad({0, 0, -5}, {10, 10}, red);
  Quad({0, 0, 5}, {40, 40}, green);
  // Blue covers pixels 190 to 210 and beats green by its order, yet red, with the lower order 0,
  // still covers it from 195 to 205 because it is nearer. The white quad has green's size and
  // depth and must vanish behind it.
  Quad({0, 0, 5}, {20, 20}, blue).order = 1;
  Quad({0, 0, 5}, {40, 40}, {1, 1, 1}).order = -1;
  Draw();
  EXPECT_EQ(At(200, 100), 0xff0000u);
  EXPECT_EQ(At(208, 100), 0x0000ffu);
  EXPECT_EQ(At(215, 100), 0x00ff00u);
  EXPECT_EQ(At(225, 100), 0u);
}

TEST_F(WorldTest, ScreensLieOverTheWorldAndAreDrawnOnce) {
  Node& screen = Node::Make("screen");
  screen.Add<ScreenCanvas>();
  Image& image = Node::Make("image", &screen).Add<Image>();
  image.sprite = machine.FindSprite("white");
  image.color = {1, 0, 0, 0.5f};
  // Larger than the picture, so the probed pixel is covered wherever the canvas puts its centre.
  image.node().SetRect({.size = {5000, 5000}});
  Draw();
  EXPECT_NEAR(At(200, 100) >> 16, 128, 2);  // twice would be three quarters
}

TEST_F(WorldTest, CameraShowsItsPartOfTheWorldInItsPartOfTheWindow) {
  Node& demo = Node::Make("demo");
  Quad({0, 0}, {1000, 1000}, green, &demo);
  Quad({0, 0}, {1000, 1000}, red);
  Camera& small = Node::Make("small").Add<Camera>();
  small.main = false;
  small.layer = 5;
  small.halfHeight = 50;
  small.root = &demo;
  // Measured from the bottom left: x from 0.5 * 400 = 200 to 300, and the lower half, which is
  // rows 100 to 199.
  small.viewport = {{0.5f, 0}, {0.25f, 0.5f}};
  Node& canvas = Node::Make("canvas");
  canvas.Add<Canvas>();
  Image& image = Node::Make("image", &canvas).Add<Image>();
  image.sprite = machine.FindSprite("white");
  image.color = blue;
  image.node().SetRect({.size = {5000, 20}});
  Draw();
  EXPECT_EQ(At(10, 10), 0xff0000u);
  EXPECT_EQ(At(10, 100), 0x0000ffu);   // the canvas lies on the main camera's picture
  EXPECT_EQ(At(201, 101), 0x00ff00u);  // and below the other one's
  EXPECT_EQ(At(299, 199), 0x00ff00u);
  EXPECT_EQ(At(301, 150), 0xff0000u);

  EXPECT_EQ(Camera::Main(), camera);
  // Screen y grows downwards: x = 200 - 100 = 100 and y = 100 - 50 = 50.
  EXPECT_EQ(camera->ToScreen({-100, 50}), (Vec2{100, 50}));
  EXPECT_EQ(camera->ToWorld({100, 50}), (Vec3{-100, 50}));
  // Viewport y grows upwards, unlike screen y: (100 + 200) / 400 and (50 + 100) / 200 are both
  // 0.75.
  EXPECT_EQ(camera->ToViewport({100, 50}), (Vec2{0.75f, 0.75f}));
  EXPECT_EQ(camera->HalfWidth(), 200);
  camera->node().SetActive(false);
  EXPECT_FALSE(Camera::Main());
}

TEST_F(WorldTest, TexturesRepeatAndScrollWithoutSeams) {
  MeshQuad& quad = Quad({0, 0}, {400, 200}, {});
  quad.materials[0].sprite = machine.FindSprite("race/bg1_far");
  Draw();
  const auto still = machine.picture().data;
  quad.SetTextureOffset(0, "_MainTex", {0.25f, 0});
  // A texture name other than _MainTex and a material index past the end must both be ignored.
  // Otherwise the picture would move by something other than a quarter of 400, which is the 100
  // pixels compared below.
  quad.SetTextureOffset(0, "_Mask", {0.5f, 0});
  quad.SetTextureOffset(3, "_MainTex", {0.5f, 0});
  Draw();
  int different = 0;
  for (int y = 10; y < 190; y += 7)
    for (int x = 0; x < 400; x += 3)
      different += still[y * 400 + (x + 100) % 400] != machine.picture().Row(y)[x];
  EXPECT_LT(different, 120);  // of 3480; edges of the drawing may come out a little differently
  quad.SetAlpha(0, 0);
  Draw();
  EXPECT_EQ(At(200, 20), 0u);
}

TEST_F(WorldTest, TurnedSpritesAreMirrored) {
  SpriteView& arrow = Node::Make("arrow").Add<SpriteView>();
  arrow.sprite = machine.FindSprite("arrow_right");
  Draw();
  const auto right = machine.picture().data;
  arrow.node().SetLocalRotation(Quat::AboutY(180));
  Draw();
  arrow.SetAlpha(0.5f);
  int different = 0, drawn = 0;
  for (int y = 70; y < 130; ++y)
    for (int x = 170; x < 230; ++x) {
      // Turning by 180 degrees about Y swaps left and right, so column x is compared with column
      // 399 - x, in the blue channel.
      const int a = right[y * 400 + x] & 255, b = At(399 - x, y) & 255;
      drawn += a > 100;
      different += std::abs(a - b) > 40;
    }
  // Two empty pictures would mirror each other perfectly, so enough bright pixels must exist. The
  // last check makes sure that the turn changed something at all.
  EXPECT_GT(drawn, 100);
  EXPECT_LT(different, 10);
  EXPECT_NE(right, machine.picture().data);
}

TEST_F(WorldTest, FilmRunsToItsEndAndBrokenOnesEndAtOnce) {
  VideoPlayer& player = Node::Make("film").Add<VideoPlayer>();
  player.source = &player.node().Add<AudioSource>();
  player.file = "ZOVar_Intro.mp4";
  player.Prepare();
  player.Play();
  ASSERT_TRUE(player.isPlaying() && player.texture());
  EXPECT_GT(player.texture()->size.x, 100);
  player.Pause();
  Draw();
  EXPECT_FALSE(player.isPlaying());
  player.Play();
  int frames = 0;
  // The limit turns a film that never ends into a failure instead of a hang. 1000 frames are 100 s
  // of real time.
  for (; player.isPlaying() && frames < 1000; ++frames) Draw();
  EXPECT_GT(frames, 10);
  EXPECT_LT(frames, 1000);

  player.file = "no such film";
  player.Prepare();
  player.Play();
  // A missing file must not leave the player waiting, or a scene that waits for the end of its
  // film would never go on.
  EXPECT_FALSE(player.isPlaying());
}

}  // namespace
