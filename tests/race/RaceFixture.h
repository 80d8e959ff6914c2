// A match scene with everything behind it: tests/race/match.xml, a player, recorded opponents and a server
// that answers when a test wants it to.
#pragma once
#include <fstream>

#include "core/DbEncoder.h"
#include "engine/Machine.h"
#include "net/DataMngr.h"
#include "platform/Services.h"
#include "race/model/IngameMaker.h"
#include "race/setup/IngameBtnType.h"

namespace Veltharn::Run {

constexpr float StepTime = 1.0f / 30;

// Serves the match scene alone. Other paths count as missing, so a race here can't come to depend
// on the game's real assets.
struct Disk : engine::Machine {
  bool ReadFile(std::string_view path, std::string& bytes) override {
    if (path != "scenes/match.xml") return false;
    std::ifstream file(VELTHARN_SOURCE_DIR "/tests/race/match.xml");
    bytes.assign(std::istreambuf_iterator<char>(file), {});
    return true;
  }
};

// Post hands out an empty answer and keeps a share of it. Answer fills in that same object later,
// so the game sees the reply arrive between frames. A further Post replaces the kept share, so a
// test can answer just the latest request.
struct Server : platform::Http {
  std::vector<std::string> asked;  // paths
  std::shared_ptr<platform::HttpAnswer> answer;

  std::shared_ptr<const platform::HttpAnswer> Post(const std::string& address, std::string) override {
    asked.push_back(address.substr(address.find('/', address.find("//") + 2)));
    return answer = std::make_shared<platform::HttpAnswer>();
  }
  // Needs an earlier Post, since there is no answer to fill before it.
  void Answer(const std::string& json) {
    answer->body = DbEncoder::Encode(json);
    answer->result = platform::HttpAnswer::Success;
  }
  void Confirm() { Answer(R"({"record":{"tag":"race 1"}})"); }
};

struct Lobby : DataMngr::IDataMngrUI, engine::Object {
  IngameDataTool races;
  std::shared_ptr<int> busy = std::make_shared<int>();
  std::vector<std::function<void()>> dialogs;

  // Keys from ShowRequesting share ownership of busy. One owner is the lobby itself, so a count
  // above 1 means that somebody still holds a key.
  bool IsBusy() const { return busy.use_count() > 1; }
  void Restart() override {}
  void ShowInternetNotReachable() override {}
  void ShowNetworkError() override {}
  void ShowHttpError() override {}
  void ShowLoginError() override {}
  void ShowVersionError() override {}
  void ShowServerMaintenance(int, int) override {}
  void ShowMsgDialog(const std::string&, const std::string&, std::function<void()> confirm, bool) override {
    // Kept instead of called, so a test decides when the user confirms.
    dialogs.push_back(std::move(confirm));
  }
  RequestingKey ShowRequesting(bool) override { return busy; }
  IngameDataTool* ingameDataTool() override { return &races; }
  void UpdateLobby() override {}
  void UpdateRecordManage() override {}
  void CreatePointParticle(engine::Node&, int) override {}
};

// Runs one match in the order Load, Start, server answer, frames; Run does the whole sequence. It
// sets up global services and the current request, so two races must not live at the same time.
class Race {
 public:
  explicit Race(Setting::RaceRequest request = {.mapType = 1}) : _request(std::move(request)) {
    _request.onFinished = [this] { ++left; };
    app.machine = &disk;
    app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
    auto http = std::make_unique<Server>();
    // Services takes ownership below; this plain pointer lets tests look at the server.
    server = http.get();
    platform::Services::Get().http = std::move(http);
    platform::Services::Get().settings.server = "http://localhost";
    data.SetDataMngrUI(&lobby);
    Setting::IngameSetting::currentRequest = [this] { return &_request; };
  }
  // The callback holds this, so it must not outlive the race.
  ~Race() { Setting::IngameSetting::currentRequest = nullptr; }

  void AddOpponent(const std::string& play_data, int hero_id = 1) {
    auto record = std::make_shared<StagePlayerRecord>();
    record->play_data = play_data;
    record->hero_id = hero_id;
    data.user()->record.players.push_back(std::move(record));
  }
  void Load() {
    engine::Scene* scene = app.LoadSceneNow("match");
    auto& heroes = engine::Node::Make("heroes").Add<View::HeroTemplateStore>();
    engine::Node* heroTemplate = scene->root().Find("hero");
    // Written into the template before the first frame, so heroHp has to be set before Load.
    heroTemplate->Get<View::HeroView>()->data.maxHp = heroHp;
    heroes._pairs = {{1, heroTemplate}};
    data.heroTemplateStore = heroes;
    maker = app.Find<Control::IngameMaker>();
    Frame(0);
  }
  void Start() {
    maker->GetIngameSetting()->StartIngame();
    Frame();
  }
  void Run() {
    Load();
    Start();
    server->Confirm();
    Frame();
    // A failed ASSERT leaves Run but not the test that called it.
    ASSERT_TRUE(match().IsMoveStarted());
  }
  // A frame of one step, however fast the race goes.
  void Frame(float scaled = StepTime) {
    // The real time is worked out backwards: at scale 2 a step of 1/30 s takes 1/60 s. At scale 0
    // the division is avoided and the step is passed as it is.
    app.Frame(scaled, app.time.scale > 0 ? scaled / app.time.scale : scaled);
  }
  void Frames(int count) {
    while (count-- > 0) Frame();
  }
  void Press(int btnType) { match().AddButtonInput(btnType); }

  // The accessors go through maker, which is null until Load.
  Model::IngameMngr& match() { return *maker->GetIngameMngr(); }
  Model::Hero& hero() { return *match().GetHero(); }
  Model::Hero& opponent(int index) { return *match().GetVillainMngr().GetVillain(index); }

  engine::App app;
  Disk disk;
  Server* server;
  Lobby lobby;
  DataMngr& data = engine::Node::Make("data").Add<DataMngr>();
  Control::IngameMaker* maker = nullptr;
  int heroHp = 200;
  int left = 0;  // times that the race asked to leave its scene

 private:
  Setting::RaceRequest _request;
};

}  // namespace Veltharn::Run
