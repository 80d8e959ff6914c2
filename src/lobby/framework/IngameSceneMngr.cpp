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
      return Load({practice, teamBattle, stageType, mapTier, mapType, false, 0, std::move(onFinished)},
                  entry.sceneName);
  return false;
}

bool IngameSceneMngr::LoadRizUdeStage(bool teamBattle, int stageType, int mapTier, int mapType,
                                      Callback onFinished) {
  for (const MapTypeSceneName& entry : _rizUdeSceneNames)
    if (entry.mapType == mapType)
      return Load({false, teamBattle, stageType, mapTier, mapType, true, 0, std::move(onFinished)},
                  entry.sceneName);
  return false;
}

bool IngameSceneMngr::LoadTutorialStage(int tutorialIndex, Callback onFinished) {
  if (tutorialIndex < 0 || tutorialIndex >= static_cast<int>(_tutoSceneNames.size())) return false;
  _matchingFinished = true;
  const SceneNameMapType& entry = _tutoSceneNames[tutorialIndex];
  return Load({true, false, 0, 0, entry.mapType, false, tutorialIndex, std::move(onFinished)},
              entry.sceneName);
}

void IngameSceneMngr::UnloadStage(Callback onFinished) {
  _nextSceneLoadingData.SetUnloading(std::move(onFinished));
  StartLoading();
}

bool IngameSceneMngr::Load(Run::Setting::RaceRequest race, const std::string& sceneName) {
  _nextSceneLoadingData.SetLoading(std::move(race), sceneName);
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
  Callback onFinished;
  do {
    do {
      for (size_t i = 1; i < app.scenes().size(); ++i) app.UnloadScene(app.scenes()[i].get());
      co_await engine::NextFrame{};  // also lets the lobby show that it is busy
    } while (app.scenes().size() > 1);
    scene = nullptr;
    const SceneLoadingData request = std::exchange(_nextSceneLoadingData, {});
    onFinished = request.onFinished;
    if (!request.loading) break;

    _curSceneData = request;
    _curSceneData.onFinished = engine::Guard(this, [this] { UnloadStage(); });
    scene = app.LoadSceneNow(request.sceneName);
    do co_await engine::NextFrame{};
    while (scene && !_matchingFinished && !_nextSceneLoadingData.valid);
  } while (_nextSceneLoadingData.valid);

  // From here on a callback may ask for the next scene.
  _onLoadingUnloading = false;
  app.SetActiveScene(scene ? scene : app.scenes().front().get());
  if (scene) {
    Call(onFinished);
    Call(_onIngameSceneLoaded);
    const auto settings = scene->root().Collect<IngameSetting>();
    if (!settings.empty()) settings.front()->StartIngame();
  } else {  // also when there was no such file
    Call(_onIngameSceneUnloaded);
    Call(onFinished);
  }
}

}  // namespace Veltharn
