// A race of the real game without window or server: its scenes, tables and runners, frame after frame.
#pragma once
#include "engine/App.h"
#include "net/DataMngr.h"
#include "platform/FileMachine.h"
#include "race/model/IngameMaker.h"

namespace Veltharn::Run {

struct Racer {
  int hero_id = 1, level = 1, skillLevel = 0;
  std::vector<int> items;  // up to three
};

struct GameFiles : platform::FileMachine {
  GameFiles() : FileMachine(VELTHARN_SOURCE_DIR "/assets", VELTHARN_BINARY_DIR "/assets") {}
};

class WholeRace {
 public:
  static constexpr float StepTime = 1.0f / 30;

  WholeRace(const std::string& scene, const Racer& racer, Setting::RaceRequest request, uint64_t seed = 1,
            engine::Machine* machine = nullptr);
  ~WholeRace();

  void AddOpponent(int hero_id, const std::string& play_data);  // before the scene is loaded
  void Load();
  void Start();  // loads when that has not been done
  void Frame();  // one step, however fast the race goes

  bool IsOver() { return match().IsPlayEnd(); }
  std::string GetPlayData() { return match().GetHeroMngr().GetPlayData(); }
  Control::IngameMaker& maker() { return *_maker; }
  Model::IngameMngr& match() { return *_maker->GetIngameMngr(); }
  Model::Hero& hero() { return *match().GetHero(); }
  Setting::IngameSetting& setting() { return *_maker->GetIngameSetting(); }

 private:
  GameFiles _files;

 public:
  engine::App app;

 private:
  std::string _scene;
  Setting::RaceRequest _request;
  DataMngr& _data;
  Control::IngameMaker* _maker = nullptr;
};

}  // namespace Veltharn::Run
