#pragma once
#include "race/hud/IngameHelpCtrl.h"
#include "race/hud/IngameUI.h"
#include "race/hud/TutorialHud.h"
#include "race/model/IngameMngr.h"
#include "race/view/CamIntoRect.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Control {

// Runs the small races that show items and modes in the lobby's help panels. Each topic has a course of its
// own; a tutorial's script plays it.
class IngameHelpPlayer : public engine::Component, public IIngameHelpPlayer {
 public:
  struct HelpTypeConverter {  // topic to map type
    int _itemBattle = 10, _booster = 1, _supersizing = 3, _wing = 2, _siren = 4, _missile1 = 5, _missile2 = 6,
        _thunderbolt = 7, _snowball = 8, _ufo = 9, _speedBattle = 11;
    FIELDS(engine::NoBase, _itemBattle, _booster, _supersizing, _wing, _siren, _missile1, _missile2,
           _thunderbolt, _snowball, _ufo, _speedBattle)
    int GetMapType(IngameHelpType helpType) const;
  };
  Ref<Setting::IngameSetting> _ingameSetting;
  Ref<View::IngameView> _ingameView;
  Ref<UI::IngameUI> _ingameUI;
  Ref<Setting::TutoData> _tutoData;
  Ref<UI::TutorialHud> _tutoHud;
  Ref<CamIntoRect> _camIntoRect;
  Ref<IngameHelpCtrl> _helpCtrl;
  HelpTypeConverter _helpTypeData;
  FIELDS(Component, _ingameSetting, _ingameView, _ingameUI, _tutoData, _tutoHud, _camIntoRect, _helpCtrl,
         _helpTypeData)

  void Play(IngameHelpType helpType) override;
  void Stop() override { node().SetActive(false); }
  const Model::IngameMngr* GetIngameMngr() const { return _ingameMngr.get(); }

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnAfterFrame() override;
  void OnAppPause(bool paused) override;
  void OnDestroy() override { _ingameMngr.reset(); }

 private:
  std::unique_ptr<Model::IngameMngr> _ingameMngr;  // stays from the first play on
  bool _startIngame = false;                       // since the last reset
};

}  // namespace Veltharn::Run::Control
