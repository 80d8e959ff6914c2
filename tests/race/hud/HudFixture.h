// The HUD as it is in the game's files, a clock set by hand and the runners' identities.
#pragma once
#include "core/CoreTest.h"
#include "engine/Camera.h"
#include "platform/SdlMachine.h"
#include "race/hud/IngameUI.h"
#include "race/model/FakeIngameMngr.h"

namespace Veltharn::Run::UI {

class HudTest : public CoreTest, public Setting::ITimeMngr {
 protected:
  HudTest() {
    static platform::SdlMachine machine(platform::SdlMachine::Show::Nothing, {1920, 1080},
                                        VELTHARN_SOURCE_DIR "/assets");
    app.machine = &machine;
    app.report = [](const std::string& fault) { ADD_FAILURE() << fault; };
    Setting::GlobalHandler::instance().SetTimeMngr(this);
    Node::Make("camera").Add<engine::Camera>();
    app.LoadSceneNow("hud");
    ui = app.Find<IngameUI>();
    IngameUI::SetInstance(ui);
    ui->Init(nullptr, [this] { ++exits; });
    ui->ResetUI();
    Frame(0);
  }
  ~HudTest() override { Setting::GlobalHandler::instance().Withdraw(this); }

  void Frame(float seconds = 1.0f / 30) {
    now += seconds;
    app.Frame(seconds, seconds);
    ui->UpdateView();
  }
  void Frames(float seconds) {
    for (const float end = now + seconds - 0.001f; now < end;) Frame();
  }
  float GetTime(bool) override { return now; }
  int GetPlayRestTime() override { return restTime; }

  IngameHud& hud() { return *ui->GetIngameHud(); }
  static bool IsShown(const engine::Component& widget) { return widget.node().active(); }

  float now = 0;
  int restTime = 180, exits = 0;
  IngameUI* ui = nullptr;
};

}  // namespace Veltharn::Run::UI
