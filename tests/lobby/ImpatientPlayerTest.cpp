#include "engine/ui/InputField.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {
namespace {

using engine::InputEvent;
using engine::Key;
using engine::Random;
using platform::HttpAnswer;

// Answers late, or not at all.
class MoodyHttp final : public platform::Http {
 public:
  explicit MoodyHttp(std::unique_ptr<Http> http) : http_(std::move(http)) {}
  std::shared_ptr<const HttpAnswer> Post(const std::string& address, std::string body) override {
    const auto answer = http_->Post(address, std::move(body));
    if (!moody) return answer;
    const auto late = std::make_shared<HttpAnswer>();
    late_.push_back({random_.Range(0, 90), answer, late});
    return late;
  }
  void Update() override {
    http_->Update();
    http_->Wait();
    std::erase_if(late_, [&](Late& l) {
      if (moody && --l.frames > 0) return false;
      *l.answer = moody && random_.Unit() < 0.1f ? HttpAnswer{HttpAnswer::NetworkError, 0, {}} : *l.real;
      return true;
    });
  }
  void Wait() override { http_->Wait(); }
  bool moody = false;

 private:
  struct Late {
    int frames;
    std::shared_ptr<const HttpAnswer> real;
    std::shared_ptr<HttpAnswer> answer;
  };
  std::unique_ptr<Http> http_;
  std::vector<Late> late_;
  Random random_{7};
};

class ImpatientPlayerTest : public LobbyTest, public testing::WithParamInterface<int> {
 protected:
  ImpatientPlayerTest() {
    auto moody = std::make_unique<MoodyHttp>(std::move(services.http));
    http = moody.get();
    services.http = std::move(moody);
    services.links = std::make_unique<platform::Links>();  // opens nothing
  }
  static std::string Top() {
    const auto top = Outgame::Lobby().Top();
    return top ? top->info().name : "";
  }
  std::vector<BaseButton*> Buttons() {
    std::vector<BaseButton*> buttons;
    app.ForEachRoot([&](engine::Node& root) {
      for (BaseButton* button : root.Collect<BaseButton>())
        if (engine::Canvas::Of(button->node())) buttons.push_back(button);
    });
    return buttons;
  }
  void TapAt(engine::Vec2 at) {
    engine::Input::Feed({.kind = InputEvent::Press, .position = at});
    engine::Input::Feed({.kind = InputEvent::Release, .position = at});
  }
  void Tap(const BaseButton& button) {
    const engine::Vec3 middle(button.node().box().center());
    TapAt(engine::Canvas::Of(button.node())->view().ToScreen(button.node().ToWorld(middle).xy()));
  }
  void Key(engine::Key key) {
    engine::Input::Feed({.kind = InputEvent::KeyDown, .key = key});
    engine::Input::Feed({.kind = InputEvent::KeyUp, .key = key});
  }
  void DoSomething(Random& random) {
    const float what = random.Unit();
    const std::vector<BaseButton*> buttons = Buttons();
    if (what < 0.1f)
      Key(Key::Escape);
    else if (what < 0.15f)
      Key(Key::Enter);
    else if (auto* field = app.Find<engine::InputField>(); field && what < 0.2f)
      field->SetText("Quick" + std::to_string(random.Range(10, 99)));
    else if (what < 0.3f || buttons.empty())
      TapAt({random.Range(0.0f, 1280.0f), random.Range(0.0f, 720.0f)});
    else
      Tap(*buttons[random.Range(0, static_cast<int>(buttons.size()))]);
  }

  MoodyHttp* http;
};

TEST_P(ImpatientPlayerTest, AlwaysFindsTheWayBack) {
  SignIn();
  Outgame::Lobby().ShowLobby();
  Random random(GetParam());
  std::string road;  // where the player was last
  for (int round = 0; round < 12; ++round) {
    http->moody = true;
    for (int i = 0; i < 250; ++i) {
      DoSomething(random);
      Until([] { return true; });
      if (const std::string top = Top(); !road.ends_with(top + " ")) road += top + " ";
    }
    // Then he wants to go home: back, or whatever there is to press.
    http->moody = false;
    int tries = 0;
    const bool home = Until(
        [&] {
          if (Top() == "MainLobbyUI" && app.scenes().size() == 1) return true;
          if (++tries % 10 == 0) tries % 50 ? DoSomething(random) : Key(Key::Escape);
          return false;
        },
        400);
    ASSERT_TRUE(home) << "stranded on '" << Top() << "' " << Text("scrollDescLabel") << " after "
                      << road.substr(std::max<int>(0, road.size() - 600));
  }
}

INSTANTIATE_TEST_SUITE_P(Days, ImpatientPlayerTest, testing::Range(1, 5));

}  // namespace
}  // namespace Veltharn
