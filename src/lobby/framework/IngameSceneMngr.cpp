#include "lobby/framework/IngameSceneMngr.h"

#include "engine/App.h"
#include "engine/Signal.h"

namespace Veltharn {

COMPONENT(IngameSceneMngr)

using Run::Setting::IngameSetting;

static void Call(const IngameSceneMngr::Callback& callback) {
  if (callback) callback();
}

void IngameSceneMngr::OnCreate() {
  IngameSetting::currentRequest = [this] { return GetCurSceneData(); };
}
void IngameSceneMngr::OnDestroy() { IngameSetting::currentRequest = nullptr; }

void IngameSceneMngr::SetHandlers(Callback onIngameSceneLoaded, Callback onIngameSceneUnloaded) {
  _onIngameSceneLoaded = std::move(onIngameSceneLoaded);
  _onIngameSceneUnloaded = std::move(onIngameSceneUnloaded);
}

bool IngameSceneMngr::LoadStage(bool practice, bool teamBattle, int stageType, int mapTier, int mapType,
                                Callback onFinished) {
  for (const MapTierSceneName& entry : _sceneNames)
    if (entry.mapTier == mapTier)
      return Load({practice, teamBattle, stageType, mapTier, mapType}, entry.sceneName,
                  std::move(onFinished));
  return false;
}

bool IngameSceneMngr::LoadRizUdeStage(bool teamBattle, int stageType, int mapTier, int mapType,
                                      Callback onFinished) {
  for (const MapTypeSceneName& entry : _rizUdeSceneNames)
    if (entry.mapType == mapType)
      return Load({false, teamBattle, stageType, mapTier, mapType, true}, entry.sceneName,
                  std::move(onFinished));
  return false;
}

bool IngameSceneMngr::LoadTutorialStage(int tutorialIndex, Callback onFinished) {
  if (tutorialIndex < 0 || tutorialIndex >= static_cast<int>(_tutoSceneNames.size())) return false;
  _matchingFinished = true;
  const SceneNameMapType& entry = _tutoSceneNames[tutorialIndex];
  return Load({true, false, 0, 0, entry.mapType, false, tutorialIndex}, entry.sceneName,
              std::move(onFinished));
}

void IngameSceneMngr::UnloadStage(Callback onFinished) {
  _nextSceneLoadingData = {{}, true, false, {}, std::move(onFinished)};
  StartLoading();
}

bool IngameSceneMngr::Load(Run::Setting::RaceRequest race, const std::string& sceneName,
                           Callback onFinished) {
  race.onFinished = engine::Guard(this, [this] { UnloadStage(); });
  _nextSceneLoadingData = {std::move(race), true, true, sceneName, std::move(onFinished)};
  StartLoading();
  return true;
}

void IngameSceneMngr::StartLoading() {
  if (!_onLoadingUnloading) StartRoutine(SceneLoadingUnloading());
}

engine::Routine IngameSceneMngr::SceneLoadingUnloading() {
  engine::App& app = engine::App::Get();
  _onLoadingUnloading = true;
  engine::Scene* scene;
  Callback onDone;
  do {
    do {
      for (size_t i = 1; i < app.scenes().size(); ++i) app.UnloadScene(app.scenes()[i].get());
      co_await engine::NextFrame{};  // also lets the lobby show that it is busy
    } while (app.scenes().size() > 1);
    scene = nullptr;
    SceneLoadingData request = std::exchange(_nextSceneLoadingData, {});
    onDone = std::exchange(request.onDone, {});
    if (!request.loading) break;

    _curSceneData = std::move(request);
    scene = app.LoadSceneNow(_curSceneData.sceneName);
    do co_await engine::NextFrame{};
    while (scene && !_matchingFinished && !_nextSceneLoadingData.valid);
  } while (_nextSceneLoadingData.valid);

  // From here on a callback may ask for the next scene.
  _onLoadingUnloading = false;
  app.SetActiveScene(scene ? scene : app.scenes().front().get());
  if (scene) {
    Call(onDone);
    Call(_onIngameSceneLoaded);
    const auto settings = scene->root().Collect<IngameSetting>();
    if (!settings.empty()) settings.front()->StartIngame();
  } else {  // also when there was no such file
    Call(_onIngameSceneUnloaded);
    Call(onDone);
  }
}

}  // namespace Veltharn
