// A small course: the field's node with its views, mobs from templates made by a test, and one runner.
#pragma once
#include "engine/App.h"
#include "race/model/course/MobMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/HeroId.h"
#include "race/view/IngameView.h"
#include "race/view/MobView.h"

namespace Veltharn::Run::Model {

using Setting::GlobalHandler;
using Setting::MobData;
using Setting::RectData;
using Setting::RectSetData;

// Thirty steps make a second: a speed of 300 moves a mob by 10 a step, and 0.5 s last 15 steps.
inline constexpr float StepTime = 1.0f / 30;

// The tests set its falling and air state by hand; it writes down damage and scores instead of
// acting on them.
struct CourseRunner : Setting::IHero {
  HeroId id;
  VhRectSet shape;
  // Centre, then size: with the node at its feet the body spans x from -20 to 20 and y from 0 to
  // 100.
  RectSetData rects{{}, {{{0, 50}, {40, 100}}}};
  Node* node;
  bool falling = false, inAir = false;
  std::vector<int> hits, drops;  // damage, score

  CourseRunner(Node& field, int index, int teamId, Vec2 pos = {}) : node(&Node::Make("hero", &field)) {
    id.Set(index < 0, index, teamId, node, nullptr, {}, {});
    node->SetLocalPosition(pos);
    shape.Set(node, &rects, &field, &ModelArgs::instance().rectPool);
  }
  void MoveTo(Vec2 pos) {
    node->SetLocalPosition(pos);
    shape.UpdateRects(true);
  }
  HeroId* GetId() override { return &id; }
  VhRectSet* GetCollider() override { return &shape; }
  bool IsOnFalling() override { return falling; }
  bool IsOnAir() override { return inAir; }
  int GetRank() override { return 1; }
  void AddMaxHp(int) override {}
  void AddHp(int) override {}
  void AddMobDrop(const MobData& data, HeroId*) override { drops.push_back(data.score); }
  void AddShield(int) override {}
  void ApplyHitEnemyData(const Setting::HitEnemyData& data, HeroId*) override { hits.push_back(data.damage); }
};

class Course : public testing::Test, public Setting::IMobDropHandler {
 protected:
  // Members are built in this order and destroyed in reverse: the engine must exist before nodes
  // are made, and setting before mobs takes its address.
  engine::App app;
  Node& field = Node::Make("field");
  Setting::IngameSetting& setting = Node::Make("setting").Add<Setting::IngameSetting>();
  MobMngr mobs{&setting};
  std::vector<int> drops;  // scores
  std::vector<std::pair<MobData::TreasureType, int>> treasures;

  void SetUp() override {
    View::IngameView::SetInstance(&field.Add<View::IngameView>());
    Field::instance().SetTr(&field);
    Field::instance().Clear();
    GlobalHandler::instance().SetMobMngr(&mobs);
    GlobalHandler::instance().SetMobDropHandler(this);
    // The queue belongs to a singleton that outlives a test, so requests left by an earlier one
    // are dropped first.
    ModelArgs::instance().ClearQ();
    ModelArgs::instance().spawnMob.SetHandler([this](SpawnMobArgs* args) { mobs.Spawn(args); }, this);
    app.Frame(0, 0);
  }
  void TearDown() override {
    // The handler captures this fixture, so it has to go before the fixture dies. The mobs are
    // destroyed while the view instance is still set.
    ModelArgs::instance().spawnMob.RemoveHandler(this);
    GlobalHandler::instance().Withdraw(this);
    GlobalHandler::instance().Withdraw(&mobs);
    mobs.DestroyAll();
    View::IngameView::SetInstance(nullptr);
  }
  void AddMobDrop(const MobData& data, HeroId*) override { drops.push_back(data.score); }
  void HandleTreasure(MobData::TreasureType type, int value) override { treasures.emplace_back(type, value); }

  // The data is copied into the view, so changing the argument later leaves this template as it
  // is.
  Node* Template(const MobData& data) {
    Node& node = Node::Make("template");
    node.SetActive(false);
    node.Add<View::MobView>().data = data;
    View::IngameView::instance()->RegisterMobView(&node);
    return &node;
  }
  // The mobs asked for so far appear, the last one is returned.
  Mob* Appear() {
    ModelArgs::instance().HandleQ();
    // If nothing new was spawned this is still the older mob at the end of the list, and null when
    // there is none.
    return mobs.GetMobCount() ? mobs.GetMob(mobs.GetMobCount() - 1) : nullptr;
  }
  Mob* Make(Node* mobTemplate, Vec2 pos, HeroId* makerId = nullptr) {
    ModelArgs::instance().spawnMob.Enqueue(mobTemplate, pos, makerId, Setting::ItemType::None);
    Mob* mob = Appear();
    mobs.UpdateView(0);
    return mob;
  }
  Mob* Make(const MobData& data, Vec2 pos) { return Make(Template(data), pos); }
  // Requests made by timers and triggers are handled before the physics, so their mobs are already
  // there for it in the same step.
  void Step(Setting::IHero* hero = nullptr) {
    mobs.CountTimer(StepTime);
    mobs.UpdateTriggers(hero);
    ModelArgs::instance().HandleQ();
    mobs.UpdatePhy(StepTime);
    mobs.UpdateView(0);
  }

  // Boxes of 100 x 100 around their root.
  static MobData Box(int score = 0) {
    MobData data;
    data.score = score;
    // From -50 to 50 on both axes: with roots at the same height it meets a runner's body when
    // their x differ by less than 50 + 20 = 70.
    data.rectColliders.rects = {{{}, {100, 100}}};
    return data;
  }
  static MobData Obstacle(int score = 0) {
    MobData data = Box(score);
    data.obstacle = true;
    return data;
  }
  static MobData Treasure(int score = 0) {
    MobData data = Box(score);
    data.treasure = true;
    return data;
  }
  static MobData Ground() {
    MobData data = Box();
    data.ground = true;
    return data;
  }
};

}  // namespace Veltharn::Run::Model
