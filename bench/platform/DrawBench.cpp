// Time for one picture drawn by the processor: a race's backgrounds and crowd, and the gallery of widgets.
#include <benchmark/benchmark.h>

#include "engine/App.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "engine/SpriteView.h"
#include "platform/SdlMachine.h"

using namespace Veltharn::engine;
using Veltharn::platform::SdlMachine;

namespace {

void DrawFrames(benchmark::State& state, App& app, SdlMachine& machine) {
  for (auto _ : state) {
    machine.BeginPicture();
    app.Frame(1.0 / 60, 1.0 / 60);
    machine.EndPicture();
  }
}

void DrawRace(benchmark::State& state) {
  SdlMachine machine(SdlMachine::Show::Picture, {1280, 720}, VELTHARN_SOURCE_DIR "/assets");
  App app;
  app.machine = &machine;
  app.System<Screen>();
  Node::Make("camera").Add<Camera>();
  for (const char* name : {"race/bg1_far", "race/bg1_mid", "race/bg1_near"}) {
    Node& node = Node::Make(name);
    node.SetLocalScale({2400, 1080, 1});
    MeshQuad& quad = node.Add<MeshQuad>();
    quad.materials.push_back({.sprite = machine.FindSprite(name), .main = {.offset = {0.3f, 0}}});
  }
  for (int i = 0; i < 500; ++i) {
    Node& node = Node::Make("hero");
    node.SetLocalPosition(
        {static_cast<float>(i * 37 % 1900 - 950), static_cast<float>(i * 61 % 900 - 450), -1});
    node.SetLocalRotation(Quat::AboutZ(static_cast<float>(i % 3 * 20)));
    node.Add<SpriteView>().sprite = machine.FindSprite(i % 2 ? "race/hero01_body" : "race/coin");
  }
  DrawFrames(state, app, machine);
}
BENCHMARK(DrawRace)->Unit(benchmark::kMillisecond)->UseRealTime();

void DrawGallery(benchmark::State& state) {
  SdlMachine machine(SdlMachine::Show::Picture, {1920, 1080}, VELTHARN_SOURCE_DIR "/assets");
  App app;
  app.machine = &machine;
  app.System<Screen>();
  if (!app.LoadSceneNow("gallery")) return state.SkipWithError("no scene \"gallery\"");
  DrawFrames(state, app, machine);
}
BENCHMARK(DrawGallery)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
