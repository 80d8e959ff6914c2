// Brings a race's scene in beside the lobby and takes it away again.
//
// The scene loads while the lobby still shows its matching, and waits there until that has finished. A newer
// request takes the place of one under way.
#pragma once
#include "lobby/framework/SceneLoadingData.h"

namespace Veltharn {

class IngameSceneMngr : public engine::Component {
 public:
  using Callback = std::function<void()>;

  struct MapTierSceneName {
    int mapTier = 0;
    std::string sceneName;
    FIELDS(engine::NoBase, mapTier, sceneName)
  };
  struct MapTypeSceneName {
    int mapType = 0;
    std::string sceneName;
    FIELDS(engine::NoBase, mapType, sceneName)
  };
  struct SceneNameMapType {
    std::string sceneName;
    int mapType = 0;
    FIELDS(engine::NoBase, sceneName, mapType)
  };
  std::vector<MapTierSceneName> _sceneNames;
  std::vector<MapTypeSceneName> _rizUdeSceneNames;
  std::vector<SceneNameMapType> _tutoSceneNames;  // by number of the tutorial
  FIELDS(Component, _sceneNames, _rizUdeSceneNames, _tutoSceneNames)

  // Run once a race is shown, and once all are gone.
  void SetHandlers(Callback onIngameSceneLoaded, Callback onIngameSceneUnloaded);
  void SetMatchingFinished(bool onOff) { _matchingFinished = onOff; }
  const SceneLoadingData* GetCurSceneData() const { return _curSceneData.valid ? &_curSceneData : nullptr; }

  // False when there is no such scene; then nothing happens at all.
  bool LoadStage(bool practice, bool teamBattle, int stageType, int mapTier, int mapType,
                 Callback onFinished);
  bool LoadRizUdeStage(bool teamBattle, int stageType, int mapTier, int mapType, Callback onFinished);
  bool LoadTutorialStage(int tutorialIndex, Callback onFinished);
  void UnloadStage(Callback onFinished = {});

  void OnCreate() override;
  void OnDestroy() override;

 private:
  bool Load(Run::Setting::RaceRequest race, const std::string& sceneName, Callback onFinished);
  void StartLoading();
  engine::Routine SceneLoadingUnloading();

  Callback _onIngameSceneLoaded, _onIngameSceneUnloaded;
  bool _matchingFinished = false;
  SceneLoadingData _curSceneData, _nextSceneLoadingData;
  bool _onLoadingUnloading = false;
};

}  // namespace Veltharn
