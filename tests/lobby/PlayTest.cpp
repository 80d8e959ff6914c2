// The game as it is played: without a picture, but with its own scenes and a server of its own.
#include "core/LocalPrefsKey.h"
#include "lobby/LobbyTest.h"
#include "race/hud/IngameResult.h"
#include "race/model/IngameMaker.h"

namespace Veltharn {
namespace {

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

class PlayTest : public LobbyTest {
 protected:
  PlayTest() { services.http = std::make_unique<LossyHttp>(std::move(services.http), "/stage/result/", 2); }
  static bool CanRace() {
    const auto top = Outgame::Lobby().Top();
    return top && top->info().name == "MainLobbyUI";
  }
  Run::Model::IngameMngr* Race() {
    const auto* maker = app.Find<Run::Control::IngameMaker>();
    return maker ? maker->GetIngameMngr() : nullptr;
  }
  bool Running() { return Race() && Race()->IsMoveStarted(); }
  int LeftMark() { return services.preferences.GetInt(LocalPrefsKey::isUserForceQuitKey); }
};

TEST_F(PlayTest, OneRaceAfterAnother) {
  SignIn();
  Outgame::Lobby().ShowLobby();
  EXPECT_TRUE(CanRace());
  const auto data = DataMngr::instance();
  const int gold = data->user()->gold;

  StartRace({});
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
  StartRace({});
  ASSERT_TRUE(Until([&] { return Running(); }, 20));
  app.Quit();
  EXPECT_EQ(LeftMark(), 1);
}

}  // namespace
}  // namespace Veltharn
