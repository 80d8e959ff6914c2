// A frame of the size that a race has, without drawing; and reading a large scene.
#include <benchmark/benchmark.h>

#include "engine/App.h"
#include "engine/Machine.h"
#include "engine/SceneReader.h"

using namespace Veltharn::engine;

namespace {

constexpr const char* Runner = R"(
<Controller>
  <Bool name="Air"/>
  <State name="Run" length="0.5" loop="true">
    <Pose node="leg1 leg2 arm1 arm2" rot="0 40; 0.25 -40; 0.5 40"/>
    <Pose node="body" pos="0 0 0; 0.25 0 6; 0.5 0 0"/>
  </State>
  <State name="Fall" length="0.5" loop="true"/>
  <Way from="Run" to="Fall" when="Air"/>
</Controller>)";

struct Files : Machine {
  std::string scene;
  bool ReadFile(std::string_view path, std::string& bytes) override {
    bytes = path.starts_with("anims/") ? Runner : scene;
    return true;
  }
};

// Reads places relative to the moving field, as collision shapes do.
class Collider : public Component {
 public:
  Ref<Node> field;
  Vec3 sum;
  FIELDS(Component, field)
  void OnFrame() override {
    const Node* frame = field.get();
    for (const Node* child : node().children()) sum += child->PoseIn(frame).position;
  }
};
COMPONENT(Collider)

// Moves the field, and with it everything in the race.
class Drive : public Component {
 public:
  void OnFrame() override { node().SetLocalPosition(node().localPosition() + Vec3(1, 0, 0)); }
};
COMPONENT(Drive)

std::string Repeat(int count, const std::string& text) {
  std::string all;
  for (int i = 0; i < count; ++i) all += text;
  return all;
}

// 50 runners of 24 nodes, 500 other nodes, 300 widgets in rows.
std::string Race(bool moving) {
  const std::string body = R"(<Node name="body"><Node name="leg1"/><Node name="leg2"/><Node name="arm1"/>
    <Node name="arm2"/>)" + Repeat(8, "<Node/>") +
                           "</Node>";
  const std::string runner = std::string("<Node>") +
                             (moving ? "<Animator controller=\"bench_runner\"/>" : "") + body +
                             "<Node><Collider field=\"#field\"/>" + Repeat(9, "<Node/>") + "</Node></Node>";
  return "<Node id=\"field\">" + std::string(moving ? "<Drive/>" : "") + Repeat(50, runner) +
         Repeat(500, "<Node/>") + "</Node><Canvas><Column>" +
         Repeat(25, "<Row>" + Repeat(6, "<Image/><Label text=\"score\"/>") + "</Row>") + "</Column></Canvas>";
}

void Frame(benchmark::State& state) {
  Files files;
  App app;
  app.machine = &files;
  files.scene = Race(state.range(0));
  app.LoadSceneNow("race");
  for (int i = 0; i < 3; ++i) app.Frame(1 / 60.0, 1 / 60.0);
  for (auto _ : state) app.Frame(1 / 60.0, 1 / 60.0);
}
BENCHMARK(Frame)->ArgName("moving")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void LoadScene(benchmark::State& state) {
  Files files;
  files.scene =
      Repeat(500, R"(<Rect size="100 50"><Drive/>)" +
                      Repeat(9, R"(<Image pos="10 20" size="40 40" color="#ff8800"/>)") + "</Rect>");
  for (auto _ : state) {
    App app;
    app.machine = &files;
    app.LoadSceneNow("scene");
  }
}
BENCHMARK(LoadScene)->Unit(benchmark::kMillisecond);

}  // namespace
