// The game as it is played: without a picture, but with its own scenes and a server of its own.
#include "core/LocalPrefsKey.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "net/DataMngr.h"
#include "platform/LocalServer.h"
#include "platform/SdlMachine.h"
#include "platform/Services.h"
#include "race/model/IngameMaker.h"
#include "race/view/IngameResult.h"

namespace Veltharn {
namespace {

using engine::Key;
using platform::HttpAnswer;

// Loses the first answers to a request, though the server has them done.
class LossyHttp final : public platform::Http {
 public:
  LossyHttp(std::unique_ptr<Http> http, std::string path, int answers)
      : http_(std::move(http)), path_(std::move(path)), left_(answers) {}
  std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body) override {
    auto answer = http_->Post(address, std::move(body));
    if (!address.ends_with(path_) || left_-- <= 0) return answer;
    http_->Wait();
    return std::make_shared<HttpAnswer>(HttpAnswer{HttpAnswer::NetworkError, 0, {}});
  }
  void Update() override { http_->Update(); }
  void Wait() override { http_->Wait(); }

 private:
  std::unique_ptr<Http> http_;
  std::string path_;
  int left_;
};

class PlayTest : public testing::Test {
 protected:
  PlayTest() {
    app.machine = &machine;
    app.System<engine::Input>();
    app.System<engine::Screen>();
    platform::Settings settings;
    settings.server = server.Address();
    services.UseSystem(settings, "");
    services.http = std::make_unique<LossyHttp>(std::move(services.http), "/stage/result/", 2);
  }
  // Runs frames until the condition holds.
  bool Until(const std::function<bool()>& condition, float seconds) {
    constexpr float Step = 1.0f / 30;
    for (float t = 0; t < seconds; t += Step) {
      services.http->Wait();
      app.Frame(app.Scale(Step), Step);
      if (condition()) return true;
    }
    return false;
  }
  void Press(Key key) {
    engine::Input::Feed({.kind = engine::InputEvent::KeyDown, .key = key});
    engine::Input::Feed({.kind = engine::InputEvent::KeyUp, .key = key});
  }
  bool CanRace() const {
    bool shown = false;
    app.scenes()[0]->root().Walk(false, [&](engine::Node& node) { shown |= node.name == "race"; });
    return shown;
  }
  Run::Model::IngameMngr* Race() {
    const auto* maker = app.Find<Run::Control::IngameMaker>();
    return maker ? maker->GetIngameMngr() : nullptr;
  }
  bool Running() { return Race() && Race()->IsMoveStarted(); }
  int LeftMark() { return services.preferences.GetInt(LocalPrefsKey::isUserForceQuitKey); }

  platform::LocalServer server{VELTHARN_BINARY_DIR "/server/veltharn-server", "", true};
  platform::SdlMachine machine{platform::SdlMachine::Show::Nothing,
                               {1280, 720},
                               VELTHARN_SOURCE_DIR "/assets",
                               VELTHARN_BINARY_DIR "/assets"};
  engine::App app;
  platform::Services& services = app.System<platform::Services>();
};

TEST_F(PlayTest, OneRaceAfterAnother) {
  app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
  ASSERT_TRUE(app.LoadSceneNow("start"));
  ASSERT_TRUE(Until([&] { return CanRace(); }, 10));
  const auto data = DataMngr::instance();
  const int gold = data->user()->gold;

  Press(Key::Enter);
  ASSERT_TRUE(Until([&] { return Running(); }, 20));
  EXPECT_FALSE(CanRace());
  EXPECT_EQ(Race()->GetVillainMngr().GetVillains().size(), 5u);
  EXPECT_EQ(LeftMark(), 1);

  ASSERT_TRUE(Until([&] { return app.Find<Run::UI::IngameResult>() != nullptr; }, 200));
  EXPECT_EQ(LeftMark(), 0);
  const int coins = Race()->GetHero()->GetCoin();
  EXPECT_GT(coins, 0);
  EXPECT_TRUE(data->user()->records.empty());  // two answers are lost
  app.Find<Run::UI::IngameResult>()->OnOkClicked();
  ASSERT_TRUE(Until([&] { return CanRace(); }, 10));
  EXPECT_EQ(app.scenes().size(), 1u);
  ASSERT_EQ(data->user()->records.size(), 1u);
  EXPECT_GT(data->user()->records[0]->play_point, 0);
  EXPECT_EQ(data->user()->gold, gold + coins);

  // The window is closed during the next one.
  Press(Key::Enter);
  ASSERT_TRUE(Until([&] { return Running(); }, 20));
  app.Quit();
  EXPECT_EQ(LeftMark(), 1);
}

}  // namespace
}  // namespace Veltharn
