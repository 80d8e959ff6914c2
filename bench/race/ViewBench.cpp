// One frame of a full course's views, as a race pushes them: six runners and the mobs around them.
#include <benchmark/benchmark.h>

#include <fstream>

#include "engine/App.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::View {
namespace {

constexpr float Interval = 1.0f / 30;

std::unique_ptr<engine::AnimController> ReadController(const std::string& name) {
  std::ifstream file(VELTHARN_SOURCE_DIR "/assets/anims/" + name + ".xml");
  std::string error;
  return engine::AnimController::Read(name, std::string(std::istreambuf_iterator(file), {}), error);
}

template <class View, class Rig>
Node* MakeTemplate(Node& templates, const engine::AnimController& controller) {
  Node& node = Node::Make("template", &templates);
  auto& view = node.Add<View>();
  Node& rig = Node::Make("rig", &node);
  rig.Add<engine::Animator>().controller = &controller;
  view.anim = rig.Add<Rig>();
  for (const char* part : {"figure", "body", "head", "leg1", "leg2", "arm1", "arm2"}) Node::Make(part, &rig);
  return &node;
}

// Argument: number of mobs.
void race_Views(benchmark::State& state) {
  const auto runner = ReadController("runner"), mob = ReadController("mob");
  engine::App app;
  auto& registry = Node::Make("views").Add<IngameView>();
  registry._fieldView = Node::Make("field").Add<FieldView>();
  IngameView::SetInstance(&registry);
  registry.Init(nullptr);
  Node& templates = Node::Make("templates");
  templates.SetActive(false);
  Node* heroTemplate = MakeTemplate<HeroView, HeroAnim>(templates, *runner);
  Node* mobTemplate = MakeTemplate<MobView, MobAnim>(templates, *mob);
  registry.RegisterHeroView(heroTemplate);
  registry.RegisterMobView(mobTemplate);

  std::vector<HeroView*> heroes;
  for (int i = 0; i < 6; ++i) {
    heroes.push_back(registry.MakeHeroView(heroTemplate));
    heroes.back()->InitView();
    heroes.back()->Show(true);
    heroes.back()->ResetAnim();
  }
  std::vector<MobView*> mobs;
  for (int i = 0; i < state.range(0); ++i) {
    mobs.push_back(registry.MakeMobView(mobTemplate));
    mobs.back()->Show(true);
    mobs.back()->ResetAnim();
  }
  float x = 0;
  int frame = 0;
  for (auto _ : state) {
    const bool jump = ++frame % 50 < 25;
    x += 20;
    for (HeroView* view : heroes) {
      view->SetPos(Vec2{x, 0});
      view->SetAnim(HeroView::AnimType::Air, jump);
      view->SetAnim(HeroView::AnimType::Jump, jump);
      view->UpdateView(false);
      view->ShowBoosterFx(false);
      view->ShowShieldFx(false);
      view->SetAnimSpeed(1);
    }
    for (MobView* view : mobs) {
      view->SetAnim(MobView::AnimType::Die, false);
      view->SetAnim(MobView::AnimType::HitFly, false);
      view->UpdateView();
    }
    registry.UpdateView(Interval, {x, 0}, jump, false, 0.3f);
    for (HeroView* view : heroes) view->UpdateAnchors();
    registry.DestroyOutField();
    app.Frame(Interval, Interval);
  }
}
BENCHMARK(race_Views)->Arg(0)->Arg(150);

}  // namespace
}  // namespace Veltharn::Run::View
