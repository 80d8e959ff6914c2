// From the first picture to the hub, with a new player on a server of his own.
#include "core/DbEncoder.h"
#include "core/ui/CheckButton.h"
#include "core/ui/UIHelper.h"
#include "engine/ui/InputField.h"
#include "lobby/LobbyTest.h"
#include "race/hud/IngameResult.h"

namespace Veltharn {
namespace {

using Outgame::Lobby;
using platform::HttpAnswer;

// Answers sign-ins in place of the server, as long as it has something to say.
class FaultyHttp final : public platform::Http {
 public:
  explicit FaultyHttp(std::unique_ptr<Http> http) : http_(std::move(http)) {}
  std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body) override {
    if (fault && address.ends_with("/user/login/")) return std::make_shared<HttpAnswer>(*fault);
    return http_->Post(address, std::move(body));
  }
  void Update() override { http_->Update(); }
  void Wait() override { http_->Wait(); }
  std::optional<HttpAnswer> fault;

 private:
  std::unique_ptr<Http> http_;
};

class StartTest : public LobbyTest {
 protected:
  StartTest() : LobbyTest(false) {}
  bool Shows(std::string_view screen) {
    const engine::ClassInfo* info = engine::ClassInfo::Find(screen);
    const auto* ui = info ? Lobby().Find(*info) : nullptr;
    return ui && ui->IsOn();
  }
  bool Reaches(std::string_view screen, float seconds = 10) {
    return Until([&] { return Shows(screen); }, seconds);
  }
  void Begin(const std::string& country = "") {
    Outgame::OutgameController::begin = {};
    services.device->country = country;
    ASSERT_TRUE(app.LoadSceneNow("lobby"));
  }
  // Through the first race to a name.
  void BecomePlayer() {
    Begin();
    ASSERT_TRUE(Reaches("IntroUI"));
    Press(engine::Key::Enter);
    for (int i = 0; i < 600 && !Shows("NicknameSettingUI"); ++i) {  // does as it is told, sooner or later
      Press(i % 3 ? engine::Key::Space : engine::Key::Shift);
      Until([] { return false; }, 0.4f);
      if (const auto* result = app.Find<Run::UI::IngameResult>())
        const_cast<Run::UI::IngameResult*>(result)->OnOkClicked();
    }
    ASSERT_TRUE(Shows("NicknameSettingUI"));
    Press(engine::Key::Escape);
    Until([] { return false; }, 0.1f);
    EXPECT_TRUE(Shows("NicknameSettingUI"));  // there is no way round it
    auto& field = *const_cast<engine::Node*>(Shown("nicknameField"))->Get<engine::InputField>();
    // Written, and the refusal; written, yes, and the welcome.
    for (const auto& [name, answers] : {std::pair("Run ner", 2), {"Runner", 3}}) {
      engine::Pointer::Get().Focus(&field);
      field.SetText(name);
      for (int i = 0; i < answers; ++i) {
        Press(engine::Key::Enter);
        Until([] { return false; }, 1);
      }
      EXPECT_EQ(field.typing(), Shows("NicknameSettingUI")) << name;
    }
    EXPECT_FALSE(Shows("NicknameSettingUI"));
    EXPECT_TRUE(Shows("MainLobbyUI"));
    EXPECT_EQ(DataMngr::instance()->user()->name, "Runner");
  }
};

TEST_F(StartTest, ANewcomerComesHomeWithANameAndNextTimeWithOneTap) {
  BecomePlayer();
  Lobby().Restart();
  EXPECT_FALSE(Reaches("TitleUI", 5));  // the movie takes its time
  EXPECT_FALSE(SoundMngr::instance()->bgm->isPlaying());
  ASSERT_TRUE(Reaches("TitleUI"));
  EXPECT_FALSE(Shows("MainLobbyUI"));
  Until([] { return false; }, 1);
  Press(engine::Key::Enter);
  EXPECT_TRUE(Shows("MainLobbyUI"));
  EXPECT_FALSE(Shows("TitleUI"));
  EXPECT_TRUE(SoundMngr::instance()->bgm->isPlaying());
}

// The box gives him a missile, and the missile the lead.
TEST_F(StartTest, TheFirstItemRaceCanBeWon) {
  constexpr int Lead = 21105;
  SignIn();
  Lobby().LoadTutorialStage(1, {});
  const auto told = [&] {
    bool found = false;
    app.ForEachRoot([&](engine::Node& root) {
      root.Walk(false, [&](const engine::Node& node) {
        const auto* label = node.Get<engine::Label>();
        found |= label && label->text == UIHelper::GetLocalText(Lead);
      });
    });
    return found;
  };
  ASSERT_TRUE(Until([&] { return app.time.scale < 0.1f; }, 30));  // waits for the button
  Press(static_cast<engine::Key>('1'));
  EXPECT_TRUE(Until(told, 15));
}

TEST_F(StartTest, EveryTroubleIsToldAndHasAWayOn) {
  BecomePlayer();
  auto& http =
      static_cast<FaultyHttp&>(*(services.http = std::make_unique<FaultyHttp>(std::move(services.http))));
  const auto player = [](const std::string& more) {
    return HttpAnswer{HttpAnswer::Success, 200, DbEncoder::Encode(R"({"cert":"c","tag":"T",)" + more + "}")};
  };
  services.reachability = std::make_unique<platform::Reachability>();
  services.reachability->reachable = false;
  Lobby().Restart();
  ASSERT_TRUE(Reaches("SystemDialogUI"));
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(3220));
  services.reachability->reachable = true;

  const std::pair<HttpAnswer, int> troubles[] = {
      {{HttpAnswer::NetworkError}, 3219},
      {{HttpAnswer::HttpError, 401}, 0},
      {player(R"("version":"")"), 3224},
  };
  for (const auto& [fault, text] : troubles) {
    http.fault = fault;
    Lobby().Restart();
    ASSERT_TRUE(Reaches("SystemDialogUI")) << text;
    EXPECT_EQ(Text("scrollDescLabel"), text ? UIHelper::GetLocalText(text) : "HTTP Error");
    http.fault = {};
    Press(engine::Key::Enter);  // starts anew
    Press(engine::Key::Enter);  // skips the movie
    ASSERT_TRUE(Shows("TitleUI"));
    Until([] { return false; }, 1);
    Press(engine::Key::Enter);
    EXPECT_TRUE(Shows("MainLobbyUI"));
  }

  http.fault = player(R"("version":"9.0.0")");
  Lobby().Restart();
  ASSERT_TRUE(Reaches("SystemDialogUI"));
  Press(engine::Key::Enter);
  EXPECT_EQ(services.links->last, services.settings.storePage);
  EXPECT_TRUE(Shows("SystemDialogUI"));

  http.fault = player(R"("version":"0.0.0","serverCheckEndTime":300)");  // five past nine in Korea
  Lobby().Restart();
  ASSERT_TRUE(Until([&] { return Text("scrollDescLabel") == UIHelper::GetLocalText(3226, "9:5"); }));
  Press(engine::Key::Escape);
  EXPECT_TRUE(Shows("SystemDialogUI"));

  http.fault = player(R"("version":"1.0.0","banned":true)");
  Lobby().Restart();
  ASSERT_TRUE(Until([&] { return Text("scrollDescLabel") == UIHelper::GetLocalText(4408); }));
  Press(engine::Key::Enter);
  EXPECT_TRUE(app.quitting());
}

TEST_F(StartTest, EuropeansAgreeFirst) {
  Begin("de");
  ASSERT_TRUE(Reaches("EUTermsAndPrivacyUI"));
  Press(engine::Key::Escape);
  EXPECT_TRUE(Shows("EUTermsAndPrivacyUI"));
  Press(engine::Key::Enter);
  EXPECT_TRUE(Shows("IntroUI"));
  EXPECT_EQ(services.preferences.GetInt("GDPR_AGREE"), 1);
}

TEST_F(StartTest, KoreansTickBothTermsAndChooseAboutTheNight) {
  Begin("kr");
  ASSERT_TRUE(Reaches("KRTermsAndPrivacyUI"));
  const auto boxes =
      Lobby().Find(*engine::ClassInfo::Find("KRTermsAndPrivacyUI"))->node().Collect<CheckButton>();
  ASSERT_EQ(boxes.size(), 3u);
  for (const int box : {0, 0, 2, 1}) boxes[box]->OnPointerClick({});  // the first one not after all
  Until([] { return false; }, 3);
  EXPECT_TRUE(Shows("KRTermsAndPrivacyUI"));
  EXPECT_FALSE(DataMngr::GetNightNotificationAgreed());
  boxes[0]->OnPointerClick({});
  EXPECT_TRUE(Reaches("IntroUI"));
  EXPECT_FALSE(Shows("KRTermsAndPrivacyUI"));
}

}  // namespace
}  // namespace Veltharn
