#include <filesystem>
#include <fstream>

#include "engine/Animator.h"
#include "engine/App.h"
#include "engine/Painter.h"
#include "engine/WidgetAnimation.h"

using namespace Veltharn::engine;

namespace {

std::string trace;

class Rig : public Component {
 public:
  bool flying = false;
  int mode = 0, count = 0;
  float glow = 0;
  Vec2 spot;
  FIELDS(Component, flying, mode, count, glow, spot)
  void Hit() { trace += "hit" + std::to_string(mode) + " "; }
  void Hide() { node().SetActive(false); }
};
COMPONENT(Rig)
OPERATION(Rig, Hit)
OPERATION(Rig, Hide)

const char* const Controller = R"(<Controller>
  <Bool name="Air"/> <Int name="Hero" value="7"/> <Trigger name="Fly"/> <Trigger name="Hurt"/> <Trigger name="Vanish"/>
  <Follow parameter="Hero" field=":Rig.count" value="{2}"/>
  <Way to="Fly" when="Fly"/>
  <Way to="Hurt" when="Hurt"/>
  <Way to="Vanish" when="Vanish"/>
  <Way from="Run" to="Jump" when="Air Hero>3"/>
  <Way from="Jump" to="Run" atEnd="true" when="!Air"/>
  <Way from="Fly Hurt" to="Run" atEnd="true"/>
  <State name="Run" length="1" loop="true">
    <Pose node="leg" rot="0 40; 0.5 -40; 1 40" ease="Linear"/>
    <Set field=":Rig.mode" keys="0.2 1; 0.4 2"/>
    <Event at="0.3" call="Hit"/>
  </State>
  <State name="Jump" length="0.5">
    <Pose node="leg" pos="0 0 10"/>
    <Set field=":Rig.glow" keys="0 0; 0.5 8" ease="Linear"/>
    <Set field=":Rig.spot" keys="0 0 0; 0.5 2 4" ease="Linear"/>
  </State>
  <State name="Fly" length="1" drops="Hurt">
    <Set field=":Rig.flying" keys="1 false" fall="false"/>
    <Set field="leg:active" keys="0 false; 1 true" fall="true"/>
  </State>
  <State name="Hurt" length="0.1">
    <Set field=":Rig.count" keys="0 2" add="true"/>
  </State>
  <State name="Vanish">
    <Event call="Hide"/>
    <Event call="Hit"/>
  </State>
</Controller>)";

class AnimatorTest : public testing::Test {
 protected:
  AnimatorTest() {
    trace.clear();
    std::string error;
    controller = AnimController::Read("test", Controller, error);
    EXPECT_EQ(error, "");
    leg.SetLocalPosition(Vec2{3, 4});
    animator.controller = controller.get();
  }
  void Run(float seconds) { app.Frame(seconds, seconds); }
  bool In(const char* state) const {
    return animator.stateHash() == Animator::Hash(std::string("test/") + state);
  }

  std::unique_ptr<AnimController> controller;
  App app;
  Node& body = Node::Make("body");
  Node& leg = Node::Make("leg", &body);
  Rig& rig = body.Add<Rig>();
  Animator& animator = body.Add<Animator>();
};

TEST_F(AnimatorTest, KeysAndEventsHappenInOrderWhenPassed) {
  Run(0.25f);
  EXPECT_NEAR(leg.localRotation().Angle(), 0, 0.01f);
  EXPECT_EQ(rig.mode, 1);
  rig.mode = 5;  // left to the code until the next key
  Run(0.04f);
  EXPECT_EQ(rig.mode, 5);
  Run(0.21f);
  EXPECT_EQ(trace, "hit5 ");
  EXPECT_EQ(rig.mode, 2);
  Run(0.95f);  // over the end and into the next pass
  EXPECT_EQ(rig.mode, 2);
  Run(0.2f);
  EXPECT_EQ(trace, "hit5 hit1 ");
}

TEST_F(AnimatorTest, ParametersChooseStatesAndSurviveDeactivation) {
  EXPECT_EQ(rig.count, 0);
  Run(0.1f);
  EXPECT_EQ(rig.count, 7);
  animator.SetBool("Air", true);
  animator.SetBool("Nonsense", true);
  Run(0.25f);
  EXPECT_TRUE(In("Jump"));
  EXPECT_FLOAT_EQ(rig.glow, 4);
  EXPECT_EQ(rig.spot, (Vec2{1, 2}));
  EXPECT_EQ(leg.localPosition(), (Vec3{3, 14, 0}));
  EXPECT_NEAR(leg.localRotation().Angle(), 0, 0.01f);  // what the jump doesn't pose rests
  body.SetActive(false);
  animator.SetInteger("Hero", 2);
  body.SetActive(true);
  Run(0.1f);
  EXPECT_TRUE(In("Run"));
  EXPECT_TRUE(animator.GetBool(Animator::Hash("Air")));
  animator.SetInteger("Hero", 4);
  Run(0.1f);
  animator.SetBool("Air", false);
  Run(0.6f);
  EXPECT_TRUE(In("Run"));
  EXPECT_FLOAT_EQ(rig.glow, 8);  // the last key counts although no frame met it
}

TEST_F(AnimatorTest, FlagsFallHoweverTheirStateEnds) {
  const auto fly = [&] {
    rig.flying = true;
    animator.SetTrigger("Fly");
    Run(0.1f);
    EXPECT_TRUE(In("Fly") && rig.flying && !leg.active());
  };
  fly();
  Run(0.95f);
  EXPECT_FALSE(rig.flying);
  EXPECT_TRUE(leg.active() && In("Run"));
  fly();
  fly();  // again, while still flying
  animator.SetTrigger("Hurt");
  Run(0.1f);
  EXPECT_TRUE(In("Fly") && rig.flying);
  EXPECT_FALSE(animator.GetBool(Animator::Hash("Hurt")));
  body.SetActive(false);
  EXPECT_FALSE(rig.flying);
  EXPECT_EQ(animator.stateHash(), 0);
}

TEST_F(AnimatorTest, StandsStillWhenFrozenOrSwitchedOff) {
  Run(0.25f);
  animator.SetEnabled(false);
  animator.SetTrigger("Hurt");
  Run(0.3f);
  EXPECT_EQ(trace, "");
  EXPECT_TRUE(In("Run"));
  animator.SetEnabled(true);
  animator.speed = 0;
  Run(0.3f);
  EXPECT_TRUE(In("Hurt"));
  EXPECT_EQ(rig.count, 9);
  Run(0.3f);
  EXPECT_TRUE(In("Hurt"));
  animator.speed = 2;
  Run(0.1f);
  EXPECT_TRUE(In("Run"));
  rig.flying = true;
  animator.SetTrigger("Fly");
  Run(0.1f);
  animator.SetEnabled(false);
  body.SetActive(false);
  body.SetActive(true);  // begins anew although it was switched off meanwhile
  animator.SetEnabled(true);
  EXPECT_TRUE(In("Run") && !rig.flying);
}

TEST_F(AnimatorTest, AnEventMayHideItsOwnNode) {
  animator.SetTrigger("Vanish");
  Run(0.1f);
  EXPECT_FALSE(body.active());
  EXPECT_EQ(trace, "");  // nothing after it in a clip that is over
}

TEST(AnimControllerTest, MistakesAreNamedWithTheirLine) {
  const struct {
    const char *inside, *cause;
  } cases[] = {
      {"<State name='A'/><Way to='B' when='X'/>", "unknown state B"},
      {"<State name='A'/><Way state='A'/>", "unknown attribute state"},
      {"<State name='A'/><Way to='A' when='X'/>", "unknown parameter X"},
      {"<State name='A'><Set field=':Rig.speed' keys='0 1'/></State>", "Rig has no field speed"},
      {"<State name='A'><Set field=':Rig.mode' keys='0 fast'/></State>", "malformed value fast"},
      {"<State name='A'><Pose node='leg' rot='1 3; 0 3'/></State>", "malformed time in rot"},
      {"<State name='A' length='1'><Event at='2' call='Hit'/></State>", "has keys after its end"},
      {"<State name='A'><Sing/></State>", "unknown element Sing"},
      {"", "there is no State"},
  };
  for (const auto& c : cases) {
    std::string error;
    EXPECT_FALSE(
        AnimController::Read("bad", "<Controller>" + std::string(c.inside) + "</Controller>", error));
    EXPECT_EQ(error, "assets/anims/bad.xml:1: " + std::string(c.cause));
  }
  std::string error;
  EXPECT_FALSE(AnimController::Read("bad", "<Controller>\n <State>\n</Controller>", error));
  EXPECT_THAT(error, testing::StartsWith("assets/anims/bad.xml:3: "));
}

// Stands in for the race's own rig: only what its clips must lower.
class HeroAnim : public Component {
 public:
  bool onSkill = false, onAirborne = false;
  FIELDS(Component, onSkill, onAirborne)
};
COMPONENT(HeroAnim)

TEST(RunnerClips, KnockUpsAndSkillsEndByThemselves) {
  std::ifstream in(VELTHARN_SOURCE_DIR "/assets/anims/runner.xml");
  std::string error;
  const auto clips =
      AnimController::Read("runner", std::string(std::istreambuf_iterator<char>(in), {}), error);
  App app;
  Node& node = Node::Make("runner");
  HeroAnim& rig = node.Add<HeroAnim>();
  Animator& animator = node.Add<Animator>();
  animator.controller = clips.get();
  const auto frames = [&](const bool& flag) {
    int count = 0;
    for (; flag && count < 99; ++count) app.Frame(1.0 / 30, 1.0 / 30);
    return count;
  };
  rig.onSkill = true;
  animator.SetTrigger("StartSkill");
  EXPECT_NEAR(frames(rig.onSkill), 24, 1);
  // A blow that throws the runner up also hurts, and breaks off a skill of the same moment.
  rig.onSkill = rig.onAirborne = true;
  for (const char* trigger : {"StartSkill", "StartHit", "StartAirborne"}) animator.SetTrigger(trigger);
  EXPECT_EQ(frames(rig.onSkill), 1);
  EXPECT_NEAR(frames(rig.onAirborne), 29, 1);
  rig.onAirborne = true;
  animator.SetTrigger("StartAirborne");
  app.Frame(0.1, 0.1);
  animator.SetTrigger("StartDie");
  EXPECT_EQ(frames(rig.onAirborne), 1);
  EXPECT_EQ(animator.stateHash(), Animator::Hash("runner/Die"));
}

// Every controller of the game must read, with the parts that the engine itself knows.
TEST(AnimControllerTest, AssetsAreSound) {
  int read = 0;
  for (const auto& file : std::filesystem::directory_iterator(VELTHARN_SOURCE_DIR "/assets/anims")) {
    std::ifstream in(file.path());
    const std::string xml(std::istreambuf_iterator<char>(in), {});
    std::string error;
    EXPECT_TRUE(AnimController::Read(file.path().stem(), xml, error)) << error;
    ++read;
  }
  EXPECT_GT(read, 0);
}

// ----------------------------------------------------------------------------------------------- tweens

class TweenTest : public testing::Test {
 protected:
  void Run(float seconds) { app.Frame(seconds, seconds); }
  float Scale() const { return node.localScale().x; }
  App app;
  Node& node = Node::Make("node");
};

TEST_F(TweenTest, StartsFromWhatItFindsAfterItsDelay) {
  ScaleTo(node, Vec2{3, 3}, 1).SetEase(Ease::Linear).SetDelay(0.5f).OnComplete([] { trace = "done"; });
  trace.clear();
  Run(0.25f);
  node.SetLocalScale(Vec3{1, 1, 5});
  Run(0.75f);
  EXPECT_EQ(node.localScale(), (Vec3{2, 2, 5}));
  node.SetActive(false);  // doesn't stop it
  EXPECT_EQ(trace, "");
  Run(1);
  EXPECT_EQ(Scale(), 3);
  EXPECT_EQ(trace, "done");
}

TEST_F(TweenTest, Loops) {
  const auto at = [&](Loop loop, float time) {
    node.SetLocalScale(Vec3{1, 1, 1});
    Tween t = ScaleTo(node, Vec2{2, 2}, 1).SetEase(Ease::Linear).SetLoops(3, loop);
    for (float run = 0; run < time; run += 0.25f) Run(0.25f);
    t.Stop();
    return Scale();
  };
  EXPECT_FLOAT_EQ(at(Loop::Restart, 1.25f), 1.25f);
  EXPECT_FLOAT_EQ(at(Loop::BackAndForth, 1.25f), 1.75f);
  EXPECT_FLOAT_EQ(at(Loop::Incremental, 1.25f), 2.25f);
  EXPECT_FLOAT_EQ(at(Loop::Incremental, 9), 4);
  TurnBy(node, {0, 0, 360}, 1).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
  for (int i = 0; i < 9; ++i) Run(0.25f);
  EXPECT_NEAR(node.localRotation().Angle(), 90, 0.01f);
}

TEST_F(TweenTest, StopsForItsTargetOnly) {
  Node& other = Node::Make("other");
  trace.clear();
  const auto done = [] { trace += "done "; };
  ScaleTo(node, Vec2{5, 5}, 0).OnComplete(done);
  ScaleTo(other, Vec2{5, 5}, 0).OnComplete(done);
  Tween lost = ScaleTo(Node::Make("lost"), Vec2{5, 5}, 1).OnComplete(done);
  app.activeScene().root().Find("lost")->Destroy();
  EXPECT_FALSE(lost.Running());
  StopTweens(&node);
  Run(2);
  EXPECT_EQ(Scale(), 1);
  EXPECT_EQ(other.localScale().x, 5);
  EXPECT_EQ(trace, "done ");
  ScaleTo(Ref<Node>(), Vec2{5, 5}, 0).SetDelay(1).OnComplete(done).Stop();
}

TEST_F(TweenTest, SequencesRepeatRewindAndRestart) {
  trace.clear();
  Sequence pulse;
  pulse.Append(ScaleTo(node, Vec2{3, 3}, 1).SetEase(Ease::Linear))
      .Join(MoveTo(node, {10, 0}, 0.5f).SetEase(Ease::Linear))
      .Wait(0.5f)
      .Append(ScaleTo(node, Vec2{1, 1}, 0.5f).SetEase(Ease::Linear))
      .OnStart([&] {
        trace += "start ";
        node.SetAnchored({2, 0});
      })
      .SetDelay(0.5f)
      .SetLoops(-1);
  Run(1);
  EXPECT_EQ(Scale(), 1);  // made paused
  pulse.Play();
  Run(0.75f);
  EXPECT_FLOAT_EQ(Scale(), 1.5f);
  EXPECT_FLOAT_EQ(node.anchored().x, 6);
  Run(1);  // 1.25 into the pass: the pause
  EXPECT_FLOAT_EQ(Scale(), 3);
  Run(0.5f);
  EXPECT_FLOAT_EQ(Scale(), 2);
  Run(0.5f);  // the second pass
  EXPECT_FLOAT_EQ(Scale(), 1.5f);
  EXPECT_EQ(trace, "start ");
  pulse.Restart();
  EXPECT_FLOAT_EQ(Scale(), 1);
  Run(0.25f);
  EXPECT_EQ(trace, "start ");
  Run(0.5f);
  EXPECT_EQ(trace, "start start ");
  StopTweens(&node);
  EXPECT_FALSE(pulse);
  Run(0.5f);
  EXPECT_FLOAT_EQ(Scale(), 1.5f);
}

TEST_F(TweenTest, AFinishedSequenceCanRunAgain) {
  int ends = 0;
  Sequence s;
  s.Append(ScaleTo(node, Vec2{2, 2}, 0.5f)).OnComplete([&] { ++ends; });
  s.Play();
  for (int i = 0; i < 4; ++i) Run(0.5f);
  EXPECT_EQ(ends, 1);
  s.Restart();
  EXPECT_EQ(Scale(), 1);
  Run(0.5f);
  EXPECT_EQ(Scale(), 2);
  EXPECT_EQ(ends, 2);
  s.Free();
  s.Restart();
}

TEST(CurveTest, EasesMeetTheirEndsAndKeysParse) {
  for (int e = 0; e <= static_cast<int>(Ease::InOutBounce); ++e) {
    const Ease ease = static_cast<Ease>(e);
    EXPECT_NEAR(Apply(ease, 1e-5f), 0, 2e-2f) << e;
    EXPECT_NEAR(Apply(ease, 1 - 1e-5f), 1, 2e-2f) << e;
    if (e % 3 == 0) {
      EXPECT_NEAR(Apply(ease, 0.5f), 0.5f, 1e-3f) << e;
    }
  }
  EXPECT_GT(Apply(Ease::OutBack, 0.7f), 1);
  Curve curve;
  ASSERT_TRUE(ParseField("OutQuad", curve));
  EXPECT_FLOAT_EQ(curve.At(0.5f), 0.75f);
  ASSERT_TRUE(ParseField("0 0; 0.5 2; 1 1", curve));
  EXPECT_FLOAT_EQ(curve.At(0.25f), 1);
  EXPECT_FLOAT_EQ(curve.At(2), 1);
  for (const char* bad : {"", "Fast", "99", "1 0; 0 0", "0 0 0; 1 1 1"})
    EXPECT_FALSE(ParseField(bad, curve)) << bad;
}

class Fade : public WidgetAnimation {
 public:
  float value = -1;
  void Progress(float f) override { value = f; }
};

TEST_F(TweenTest, WidgetAnimationsPlayThereAndBack) {
  Fade& fade = WidgetAnimation::Start<Fade>(node, 1, 0.5f);
  int ends = 0;
  fade.finished.Add(&fade, [&] { ++ends; });
  Run(0.25f);
  EXPECT_EQ(fade.value, -1);
  Run(0.5f);
  EXPECT_FLOAT_EQ(fade.value, 0.25f);
  node.SetActive(false);
  Run(3);
  EXPECT_FLOAT_EQ(fade.value, 0.25f);
  node.SetActive(true);
  Run(3);
  EXPECT_EQ(fade.value, 1);
  EXPECT_FALSE(fade.enabled());
  EXPECT_EQ(ends, 1);
  fade.delay = 0;
  fade.Play(false);
  Run(0.25f);
  EXPECT_FLOAT_EQ(fade.value, 0.75f);
  Run(1);
  EXPECT_EQ(fade.value, 0);
  EXPECT_EQ(ends, 2);
  EXPECT_EQ(&WidgetAnimation::Start<Fade>(node, 1), &fade);
  EXPECT_TRUE(fade.enabled() && fade.forward());
}

}  // namespace
