/*
 * Builds a small race for tests of Hero: a flat fake course, a shared hero template and settings,
 * and runners that are stepped together. AddHero makes the user's runner, whose run is recorded,
 * and AddOpponent one that replays a given run or runs by himself. Call Start after adding the
 * runners, then Steps or StepsUntil to move them on. A step first completes the movement of the
 * one before and then begins its own, so positions lag one step behind the count of steps begun.
 */
#pragma once
#include "engine/App.h"
#include "race/model/FakeMobMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/hero/Hero.h"
#include "race/model/shape/Field.h"
#include "race/view/HeroView.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {

constexpr float Step = 1.0f / 30;

// Flat ground with holes, and one obstacle that is there or not.
struct FakeCourse : FakeMobMngr {
  static constexpr float Ground = -280;
  std::vector<Vec2> holes;  // from x to x
  bool obstacle = false;
  int smashed = 0;

  bool TryGetLandingPos(VhRectSet* probe, Altimeter*, float& deltaToHit_y, engine::Quat&) override {
    deltaToHit_y = Ground - probe->GetMin_y();
    const float x = probe->GetMidPos().x;
    // The edges still count as ground: with a hole {1000, 2000}, x = 1000 is found and x = 1001 is
    // not. The distance is written in both cases.
    return std::none_of(holes.begin(), holes.end(), [x](Vec2 hole) { return x > hole.x && x < hole.y; });
  }
  // Unlike the landing query this refuses ground 0.1 or more above the probe. A lower edge at
  // -280.05 gives 0.05 and is accepted, one at -281 gives 1 and is not.
  bool TryGetGroundPos(VhRectSet* probe, Altimeter* altimeter, float, float& deltaToHit_y,
                       engine::Quat& rotAtHit) override {
    return TryGetLandingPos(probe, altimeter, deltaToHit_y, rotAtHit) && deltaToHit_y < 0.1f;
  }
  // Takes no account of the probe, so while the flag is set each runner touches the obstacle
  // wherever he is.
  bool DoesHitObstacle(VhRectSet*) override { return obstacle; }
  void HitObstacle(VhRectSet*, bool, SplitType, Node*) override { ++smashed; }
};

// Runners on a fake course, stepped as in a race with one frame per step. The game's speed is the user's.
class HeroTest : public testing::Test {
 protected:
  // The hero keeps the addresses of run and bonus, so tests may change the bonus after adding him.
  // He is declared last and therefore destroyed before them.
  struct Runner {
    Tool::PlayData run;
    Setting::OutgameBuffData::BuffSummary bonus;
    Hero hero;
  };

  HeroTest() {
    View::IngameView& views = field.Add<View::IngameView>();
    View::IngameView::SetInstance(&views);
    Field::instance().SetTr(&field);
    Field::instance().SetCenter({});

    heroTemplate.SetActive(false);
    Setting::HeroData& data = heroTemplate.Add<View::HeroView>().data;
    data.rectColliders.rects = {{{0, 60}, {80, 120}}};
    data.maxHp = 100;
    // Without drain, hit points change only by what a test does, and with a maximum of 100 a loss
    // of 10 is 0.1 of the ratio.
    data.damagePerSecond = 0;
    data.obstacleDamage = 10;
    data.screenOutDamage = 20;
    views.RegisterHeroView(&heroTemplate);
    views.RegisterVillainView(&heroTemplate);

    setting.moveData = field.Add<Setting::MoveData>();
    setting.moveData->hitInvincibleTime = 0.5f;
    // Start without these protections; a test that needs one sets it itself.
    setting.invincibleTime = setting.noDeathfallTime = 0;
  }
  ~HeroTest() override {
    // Runners go while the field is still set. Field and ModelArgs are shared instances that
    // outlive the fixture, so its node and queued arguments must not stay in them.
    runners.clear();
    Field::instance().SetTr(nullptr);
    ModelArgs::instance().ClearQ();
  }

  Hero& AddHero() {
    // Steps writes the user's speed into the time scale, so a runner added after an earlier one
    // would otherwise begin with the old scale.
    app.SetTimeScale(1);
    return Add(true, HeroId::UserControlledTeamId, std::make_unique<Runner>(), true);
  }
  // Without heights the opponent has no run and runs by himself.
  Hero& AddOpponent(Tool::PlayData run = {}, int teamId = 2) {
    auto runner = std::make_unique<Runner>();
    runner->run = std::move(run);
    // Has to be read before the runner is moved into Add.
    const bool hasRun = !runner->run.pos_y.empty();
    return Add(false, teamId, std::move(runner), hasRun);
  }
  Hero& Add(bool userControl, int teamId, std::unique_ptr<Runner> runner, bool hasRun) {
    ModelArgs& modelArgs = ModelArgs::instance();
    SpawnHeroArgs* args = userControl ? modelArgs.spawnHero.MakeArgs() : modelArgs.spawnVillain.MakeArgs();
    args->viewTemplate = heroTemplate;
    args->pos = {0, FakeCourse::Ground, 0};
    args->onUserControl = userControl;
    args->teamId = teamId;
    args->playDataIndex = 0;
    // These addresses stay valid while the vector grows because each Runner has its own
    // allocation.
    runner->hero.Set(args, &setting, levelData, &runner->bonus, userControl ? &fieldPhy : nullptr, &itemPool,
                     hasRun ? &runner->run : nullptr, nullptr);
    runners.push_back(std::move(runner));
    return runners.back()->hero;
  }
  Tool::PlayData& RunOf(Hero& hero) {
    for (auto& runner : runners)
      if (&runner->hero == &hero) return runner->run;
    throw std::logic_error("no such runner");
  }
  void Start() {
    for (auto& runner : runners) runner->hero.StartMove();
    Steps(1);
  }

  void Steps(int count) {
    while (count-- > 0) {
      // Real time shrinks as the game speeds up: at a scale of 2 a step of 1/30 lasts 1/60 in real
      // time. It is read anew each time round because the end of the loop changes the scale.
      const float realStep = Step / app.time.scale;
      // Each phase runs for all runners before the next begins, so that they meet each other in
      // the same state. Only the user's runner gets the physics body.
      const auto each = [this](auto operation) {
        for (auto& runner : runners)
          operation(runner->hero, runner->hero.IsOnUserControl() ? &fieldPhy : nullptr);
      };
      // Completes the previous step, which the very first one does not have. The flag stays set
      // when a test clears its runners and adds others.
      if (started) {
        each([](Hero& hero, FieldPhy*) { hero.UpdateCollider(); });
        each([](Hero& hero, FieldPhy*) { hero.CheckCollide(); });
        each([&](Hero& hero, FieldPhy* body) { hero.CountTimer(Step, realStep, body); });
        Field::instance().SetCenter(fieldPhy.GetPos());
      }
      started = true;
      each([](Hero& hero, FieldPhy*) { hero.UpdateAI(); });
      each([](Hero& hero, FieldPhy* body) { hero.UpdatePhy(Step, body); });
      each([&](Hero& hero, FieldPhy*) { hero.UpdateView(Step, realStep, 0, 0); });
      each([&](Hero& hero, FieldPhy*) {
        if (hero.IsOnUserControl()) app.SetTimeScale(hero.GetSpeed());
      });
    }
  }
  // Returns the number of steps taken, 0 if the condition already holds. The limit, 200 seconds of
  // game time, makes a condition that never comes true fail the test instead of hanging it.
  template <class F>
  int StepsUntil(F reached, int limit = 6000) {
    int steps = 0;
    while (!reached() && steps < limit) {
      Steps(1);
      ++steps;
    }
    EXPECT_LT(steps, limit);
    return steps;
  }

  engine::App app;
  FakeCourse course;
  Node& field = Node::Make("field");
  Node& heroTemplate = Node::Make("hero template");
  Setting::IngameSetting& setting = field.Add<Setting::IngameSetting>();
  Setting::HeroLevelData levelData;
  FieldPhy fieldPhy;
  ClassPool<Item> itemPool;
  std::vector<std::unique_ptr<Runner>> runners;
  bool started = false;
};

}  // namespace Veltharn::Run::Model
