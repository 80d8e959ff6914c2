/*
 * Declares the component that owns a match's race manager and holds the scene objects it needs.
 * ResetIngame lays the race out anew and lets it start again.
 */
#pragma once
#include "race/hud/IngameUI.h"
#include "race/hud/TutorialHud.h"
#include "race/model/IngameMngr.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Control {

// Drives the race of a match scene.
class IngameMaker : public engine::Component {
 public:
  Ref<Setting::IngameSetting> _ingameSetting;
  Ref<View::IngameView> _ingameView;
  Ref<UI::IngameUI> _ingameUI;
  Ref<Setting::TutoData> _tutoData;  // outside tutorials missing or off
  Ref<UI::TutorialHud> _tutoHud;
  FIELDS(Component, _ingameSetting, _ingameView, _ingameUI, _tutoData, _tutoHud)

  Setting::IngameSetting* GetIngameSetting() const { return _ingameSetting.get(); }
  // Null before OnStart and after OnDestroy, so callers must check.
  Model::IngameMngr* GetIngameMngr() const { return _ingameMngr.get(); }
  void ResetIngame();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnAfterFrame() override;
  void OnAppPause(bool paused) override;
  void OnDestroy() override;

 private:
  // Destroyed explicitly in OnDestroy, before the time scale is put back to 1.
  std::unique_ptr<Model::IngameMngr> _ingameMngr;
  bool _startIngame = false;  // since the last reset
};

}  // namespace Veltharn::Run::Control
