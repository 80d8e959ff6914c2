/*
 * Checks what the user sees and hears around the runners: the camera, the backgrounds with their
 * black fades, the race music and a blinking sprite. Run and Pass move the clock before they call
 * the update, so the expected numbers follow from the time or distance passed. The music tests
 * also watch which listener is on, the race's or the lobby's.
 */
#include "core/SoundMngr.h"
#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

class FieldViewTest : public ViewTest {
 protected:
  // One frame of the hero's run; the course's own body, which the camera follows, runs `lead` ahead.
  void Run(float speed, float lead = 500, bool jump = false, bool escape = false) {
    // A power of two is exact in a float: at speed 640 the hero moves exactly 10 a frame, and the
    // distance itself brings in no rounding.
    constexpr float dt = 1.0f / 64;
    hero_x += speed * dt;
    userTr.SetLocalPosition(Vec2{hero_x, 0});
    Frame(dt);
    view.UpdateView(dt, {hero_x + lead, 99}, jump, escape, 0.3f);
  }
  float OnScreen() const { return hero_x - view.GetFieldPos().x; }

  FieldView& view = *registry._fieldView;
  float hero_x = 0;
};

TEST_F(FieldViewTest, HoldsARunnerOfSteadySpeed) {
  view.ResetView();
  for (int i = 0; i < 300; ++i) Run(640);
  const float held = OnScreen();
  for (int i = 0; i < 20; ++i) {
    Run(640);
    EXPECT_FLOAT_EQ(OnScreen(), held);
  }
  EXPECT_EQ(field.localPosition().xy(), view.GetFieldPos() * -1);
  EXPECT_EQ(Model::Field::instance().viewPos(), view.GetFieldPos());
  // 645 is 0.8 % above 640 and the hero holds its place; 660 is 3 % above and the hero moves
  // forward on the screen.
  Run(645);  // within a hundredth
  EXPECT_NEAR(OnScreen(), held, 0.001f);
  Run(660);
  EXPECT_GT(OnScreen(), held + 0.1f);
}

TEST_F(FieldViewTest, AJumpingRunnerNeverSlidesBack) {
  view.ResetView();
  for (int i = 0; i < 30; ++i) Run(640);  // the camera still catches up
  const float before = OnScreen();
  // The camera takes the hero's own speed during a jump, while it would otherwise gain on the
  // hero. The escape flag outranks the jump.
  Run(640, 500, true);
  EXPECT_FLOAT_EQ(OnScreen(), before);
  Run(640, 500, true, true);
  EXPECT_LT(OnScreen(), before - 0.1f) << "but the course's body has to get away from it";
}

TEST_F(FieldViewTest, BackgroundsFollowOneAnother) {
  auto& bgs = Node::Make("backgrounds", &field).Add<BgMngr>();
  // Entry 0 stays empty, so shown can use 0 for no background, and two at once would give a number
  // such as 12.
  bgs._bgs.push_back({});
  for (const int start : {0, 10000, 20000}) {
    Node& node = Node::Make("bg", &bgs.node());
    node.SetLocalScale({2000, 1000, 1});
    node.Add<engine::MeshQuad>().materials.resize(1);
    auto& anims = node.Add<UVAnimCtrl>();
    anims._anims = {node.Add<UVAnimation>(), nullptr};
    auto& bg = node.Add<BgView>();
    bg._anim = anims;
    bgs._bgs.push_back({start, bg});
  }
  auto& black = Node::Make("black", &bgs.node()).Add<BgBlack>();
  auto& quad = black.node().Add<engine::MeshQuad>();
  quad.materials.resize(1);
  bgs._bgBlack = black;
  const auto shown = [&] {
    int found = 0;
    for (size_t i = 1; i < bgs._bgs.size(); ++i)
      if (bgs._bgs[i].view->node().active()) found = found * 10 + static_cast<int>(i);
    return found;
  };
  const auto blackness = [&] { return black.node().active() ? quad.materials[0].color.a : -1; };
  const auto scroll = [&] {
    return bgs._bgs[shown()].view->Get<engine::MeshQuad>()->materials[0].main.offset.x;
  };

  bgs.ResetMngr(nullptr);
  // Black rises to 1 over the 2000 before a change and falls over the 2000 after it: at 9000, 1 -
  // 1000 / 2000 = 0.5. The first background has no such change. Scroll is the fraction of the
  // middle divided by the width: at 11500, 12500 / 2000 = 6.25 gives 0.25.
  struct {
    float left;
    int bg;
    float black, scroll;
  } cases[] = {{0, 1, -1, 0.5f},  {9000, 1, 0.5f, 0},       {10000, 2, 1, 0.5f}, {11500, 2, 0.25f, 0.25f},
               {13000, 2, -1, 0}, {19500, 2, 0.75f, 0.25f}, {21000, 3, 0.5f, 0}};
  for (const auto& c : cases) {
    bgs.UpdateView({c.left + 1000, 0}, c.left, 0.3f, nullptr);
    EXPECT_EQ(shown(), c.bg) << c.left;
    EXPECT_FLOAT_EQ(blackness(), c.black) << c.left;
    EXPECT_NEAR(scroll(), c.scroll, 1e-5f) << c.left;
    EXPECT_EQ(bgs.GetPos().x, c.left + 1000);
  }
  bgs.ResetMngr(nullptr);
  EXPECT_EQ(shown(), 1);
  EXPECT_EQ(scroll(), 0);
}

// -------------------------------------------------------------------------------------------------- music

class RaceMusic : public ViewTest {
 protected:
  RaceMusic() {
    clip.seconds = 60;
    for (int i = 0; i < 2; ++i) {
      auto& source = Node::Make("music", &field).Add<engine::AudioSource>();
      source.clip = &clip;
      source.loop = true;
      source.volume = 0.6f;
      tracks.push_back(&source);
    }
    Node& node = Node::Make("player", &field);
    // Inactive until its tracks and listener are set, so that the player finds them when it wakes.
    node.SetActive(false);
    player = &node.Add<BgmPlayer>();
    listener = &node.Add<engine::AudioListener>();
    player->_bgmAudioSources = {tracks[0], tracks[1], nullptr};
    player->_listener = listener;
    node.SetActive(true);
  }
  void Pass(float seconds) {
    Frame(seconds);
    player->UpdateBgm();
  }
  engine::SoundClip clip;
  std::vector<engine::AudioSource*> tracks;
  BgmPlayer* player;
  engine::AudioListener* listener;
};

TEST_F(RaceMusic, StartsWithTheRaceAndFadesFromTrackToTrack) {
  EXPECT_FALSE(listener->enabled());
  player->ResetMngr();
  EXPECT_TRUE(listener->enabled());
  player->PlayBgm(1);
  EXPECT_FALSE(tracks[1]->isPlaying()) << "the race has not started";
  player->PlayBgm();
  // A fade takes 3 s for the full 0.6, or 0.2 a second, and half the time gives 0.3.
  Pass(1.5f);
  EXPECT_FLOAT_EQ(tracks[0]->volume, 0.3f);
  Pass(1.5f);
  EXPECT_FLOAT_EQ(tracks[0]->volume, 0.6f);

  player->PlayBgm(2);  // an empty one
  player->PlayBgm(7);
  player->PlayBgm(1);
  Pass(1);
  EXPECT_FLOAT_EQ(tracks[0]->volume, 0.4f);
  EXPECT_FLOAT_EQ(tracks[1]->volume, 0.2f);
  // Turning back starts from the present volumes: 0.4 + 0.1 and 0.2 - 0.1 after half a second. A
  // track that reaches zero is stopped.
  player->PlayBgm(0);  // turns back half-way
  Pass(0.5f);
  EXPECT_FLOAT_EQ(tracks[0]->volume, 0.5f);
  EXPECT_FLOAT_EQ(tracks[1]->volume, 0.1f);
  Pass(0.6f);
  EXPECT_FALSE(tracks[1]->isPlaying());
  EXPECT_TRUE(tracks[0]->isPlaying());
  player->DisableListener();
  EXPECT_FALSE(listener->enabled());
}

TEST_F(RaceMusic, ObeysTheSwitchForSounds) {
  auto& lobby = Node::Make("lobby").Add<SoundMngr>();
  auto& lobbyListener = lobby.node().Add<engine::AudioListener>();
  lobby.listener = lobbyListener;
  // Switching music off leaves the race tracks unmuted; the switch for sounds is what mutes them.
  lobby.SetMusicOn(false, false);
  player->PlayBgm();
  player->ResetMngr();
  // The two listeners take turns: the lobby's goes off for the race and comes back with
  // DisableListener.
  EXPECT_FALSE(lobbyListener.enabled());
  EXPECT_FALSE(tracks[0]->mute);
  lobby.SetSoundOn(false, false);
  player->ResetMngr();
  player->PlayBgm(1);
  EXPECT_TRUE(tracks[1]->mute);
  player->DisableListener();
  EXPECT_TRUE(lobbyListener.enabled());
}

TEST_F(ViewTest, ABlinkKeepsItsRhythm) {
  auto& sprite = userTr.Add<engine::SpriteView>();
  auto& blink = userTr.Add<SpriteBlink>();
  blink._renderer = sprite;
  blink.StartBlink();
  std::vector<float> alphas;
  // Sums to 0.1, 0.29, 0.31, 0.51 and 0.66 s; full alpha shows at 0.31 alone. StopBlink restores
  // it even from the dim half.
  for (const float passed : {0.1f, 0.19f, 0.02f, 0.2f, 0.15f}) {
    Frame(passed);
    alphas.push_back(sprite.color.a);
  }
  EXPECT_EQ(alphas, (std::vector{0.5f, 0.5f, 1.0f, 0.5f, 0.5f}));
  blink.StopBlink();
  EXPECT_EQ(sprite.color.a, 1);
}

}  // namespace
}  // namespace Veltharn::Run::View
