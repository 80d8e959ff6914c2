// A signed-in player, with a server that answers from memory and a lobby that only takes notes.
#pragma once
#include "core/CoreTest.h"
#include "core/DbEncoder.h"
#include "net/DataMngr.h"

namespace Veltharn {

// Stands in for the network: Post keeps what was sent, in plain text, and hands out the queued
// answers in the order they were added. So a test queues its answer before it makes the request.
class FakeHttp final : public platform::Http {
 public:
  struct Request {
    std::string path, body;
  };
  std::shared_ptr<const platform::HttpAnswer> Post(const std::string& address, std::string body) override {
    // The search starts at 8, past the slashes of the scheme. With the server set in NetTest it
    // finds the slash at 16, right after the host name, and the path begins there.
    requests.push_back({address.substr(address.find('/', 8)), DbEncoder::Decode(std::move(body))});
    auto answer = std::make_shared<platform::HttpAnswer>();
    if (!answers.empty()) {
      *answer = answers.front();
      answers.erase(answers.begin());
    }
    return answer;  // runs for ever without one
  }
  void Answer(std::string_view text) {
    answers.push_back({platform::HttpAnswer::Success, 200, DbEncoder::Encode(text)});
  }
  void Fail(platform::HttpAnswer::Result how) { answers.push_back({how, 0, {}}); }

  std::vector<Request> requests;
  std::vector<platform::HttpAnswer> answers;
};

// Notes the calls in order, each word with a space after it, so a test can compare `log` as a
// whole.
class FakeLobby final : public engine::Object, public DataMngr::IDataMngrUI {
 public:
  void Restart() override { log += "Restart "; }
  void ShowInternetNotReachable() override { log += "NotReachable "; }
  void ShowNetworkError() override { log += "NetworkError "; }
  void ShowHttpError() override { log += "HttpError "; }
  void ShowLoginError() override { log += "LoginError "; }
  void ShowVersionError() override { log += "VersionError "; }
  void ShowServerMaintenance(int, int end) override { log += "Maintenance:" + std::to_string(end) + " "; }
  void ShowMsgDialog(const std::string&, const std::string&, std::function<void()> confirm, bool) override {
    log += "Dialog ";
    confirmed = std::move(confirm);
  }
  RequestingKey ShowRequesting(bool) override {
    // The key carries the step back down, so `busy` counts the keys still held.
    ++busy;
    return {this, [](FakeLobby* lobby) { --lobby->busy; }};
  }
  IngameDataTool* ingameDataTool() override { return &races; }
  void UpdateLobby() override {}
  void UpdateRecordManage() override {}
  void CreatePointParticle(engine::Node&, int point) override {
    log += "Point:" + std::to_string(point) + " ";
  }

  std::string log;
  std::function<void()> confirmed;
  int busy = 0;
  IngameDataTool races;
};

class NetTest : public CoreTest {
 protected:
  NetTest() {
    auto own = std::make_unique<FakeHttp>();
    // `services` owns the fake from here on; `http` only points at it.
    http = own.get();
    services.http = std::move(own);
    services.settings.server = "http://localhost";
    data = engine::Node::Make("DataMngr").Add<DataMngr>();
    data->SetDataMngrUI(&lobby);
    app.Frame(0, 0);
  }

  // The player, as the server would send him. `json` is added to what every player has.
  void SignIn(const std::string& json = "") {
    // Queued first, because the login takes its answer when it posts. What the login sent and
    // logged is then dropped, so a test sees only its own requests.
    http->Answer(Player(json));
    data->UserLogin({});
    http->requests.clear();
    lobby.log.clear();
  }
  // `json` is a list of fields without braces, such as `"gold":5`; the comma before it is added
  // here.
  static std::string Player(const std::string& json = "") {
    return R"({"tag":"T7","cert":"key","version":"1.0.0","serverTime":)" + std::to_string(Now()) +
           (json.empty() ? "" : "," + json) + "}";
  }
  static int Now() { return ServerTimeUtil::instance().GetServerUnixtime(); }

  // What the last answer gave: "Gem 5, Element:7 2".
  std::string Rewards() const {
    // Indexed by the number of the reward type, so the order must follow that type: 2 is Gem, 14
    // is Element. A new type needs its name at the same place.
    constexpr const char* Names[]{"Exp",       "Gold",      "Gem",           "BoxKey",        "Dust",
                                  "Point",     "Mileage",   "SeasonPass",    "Emoji",         "RoomItem",
                                  "HeroToken", "ItemToken", "HeroTokenGold", "ItemTokenGold", "Element"};
    std::string text;
    for (const Reward& reward : data->GetRewards()) {
      if (!text.empty()) text += ", ";
      text += Names[static_cast<int>(reward.type())];
      if (reward.id()) text += ":" + std::to_string(reward.id());
      text += " " + std::to_string(reward.count());
    }
    return text;
  }

  // Takes note of how often a callback ran, and with what.
  DataMngr::Callback Note() {
    // Each run adds a word, so `yes yes ` would show a callback that ran twice, and an empty
    // `calls` one that never ran.
    calls.clear();
    return [this](bool success) { calls += success ? "yes " : "no "; };
  }

  platform::Services& services = platform::Services::Get();
  FakeHttp* http;
  engine::Ref<DataMngr> data;
  FakeLobby lobby;
  std::string calls;
};

}  // namespace Veltharn
