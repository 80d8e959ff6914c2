#include <benchmark/benchmark.h>

#include "engine/App.h"
#include "race/model/course/MobMngr.h"
#include "race/model/course/ModelArgs.h"
#include "race/model/shape/Field.h"
#include "race/view/IngameView.h"
#include "race/view/MobView.h"

using namespace Veltharn;
using namespace Veltharn::Run::Model;
using Run::Setting::MobData;

namespace {

// A step of six runners among 150 mobs, with the frame that moves their views.
void Course(benchmark::State& state) {
  engine::App app;
  Node& field = Node::Make("field");
  Run::View::IngameView::SetInstance(&field.Add<Run::View::IngameView>());
  Field::instance().SetTr(&field);
  Field::instance().Clear();
  MobMngr mobs(nullptr);
  ModelArgs& args = ModelArgs::instance();
  args.spawnMob.SetHandler([&](SpawnMobArgs* a) { mobs.Spawn(a); }, &mobs);

  const auto make = [&](MobData data, int count, float distance, float y) {
    Node& node = Node::Make("template");
    node.SetActive(false);
    data.rectColliders.rects = {{{}, {distance, 100}}};
    node.Add<Run::View::MobView>().data = data;
    Run::View::IngameView::instance()->RegisterMobView(&node);
    for (int i = 0; i < count; ++i)
      args.spawnMob.Enqueue(&node,
                            {(static_cast<float>(i) - static_cast<float>(count) / 2) * distance, y, 0});
    args.HandleQ();
  };
  MobData ground, obstacle, treasure;
  ground.ground = obstacle.obstacle = treasure.treasure = true;
  make(ground, 50, 160, -50);
  make(obstacle, 20, 400, 1000);
  make(treasure, 80, 100, 2000);
  mobs.UpdateView(0);

  Run::Setting::RectSetData body{{}, {{{0, 60}, {80, 120}}}};
  struct Runner {
    Node* node;
    VhRectSet collider, probe;
    Altimeter altimeter;
  };
  std::vector<std::unique_ptr<Runner>> runners;
  for (int i = 0; i < 6; ++i) {
    runners.push_back(std::make_unique<Runner>());
    Runner& r = *runners.back();
    r.node = &Node::Make("runner", &field);
    r.collider.Set(r.node, &body, &field, &args.rectPool);
    r.probe.Set(r.node, &body, &field, &args.rectPool);
  }

  float x = 0;
  for (auto _ : state) {
    x = x > 2000 ? -2000 : x + 20;
    field.SetLocalPosition(engine::Vec2{-x, 0});
    mobs.CountTimer(1.0f / 30);
    for (auto& r : runners) {
      r->node->SetLocalPosition(engine::Vec2{x, 0});
      r->collider.UpdateRects(false);
      benchmark::DoNotOptimize(mobs.DoesHitObstacle(&r->collider));
      mobs.HitTreasure(&r->collider);
    }
    mobs.DestroyOutField();
    float rise;
    Quat rot;
    runners[0]->probe.UpdateRects(engine::Vec2{x, 0}, true);
    benchmark::DoNotOptimize(mobs.TryGetGroundPos(&runners[0]->probe, &runners[0]->altimeter, 20, rise, rot));
    mobs.UpdatePhy(1.0f / 30);
    mobs.UpdateView(0);
    mobs.UpdateViewWithField(1.0f / 30, 1);
  }
  mobs.DestroyAll();
  args.spawnMob.RemoveHandler(&mobs);
  Run::View::IngameView::SetInstance(nullptr);
}
BENCHMARK(Course)->Name("race/course");

}  // namespace
