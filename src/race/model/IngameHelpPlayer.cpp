/*
 * Plays a help topic by turning it into a map type, loading that into the setting and resetting a
 * race manager that is kept between topics. Enabling the node points the shared tutorial, view and
 * HUD instances at this panel and then plays its topic. The frame callbacks start and step the
 * race.
 */
#include "race/model/IngameHelpPlayer.h"

#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run::Control {

COMPONENT(IngameHelpPlayer)

int IngameHelpPlayer::HelpTypeConverter::GetMapType(IngameHelpType helpType) const {
  switch (helpType) {
    case IngameHelpType::Booster:
      return _booster;
    case IngameHelpType::Supersizing:
      return _supersizing;
    case IngameHelpType::Wing:
      return _wing;
    case IngameHelpType::Siren:
      return _siren;
    case IngameHelpType::Missile1:
      return _missile1;
    case IngameHelpType::Missile2:
      return _missile2;
    case IngameHelpType::Thunderbolt:
      return _thunderbolt;
    case IngameHelpType::Snowball:
      return _snowball;
    case IngameHelpType::UFO:
      return _ufo;
    case IngameHelpType::SpeedBattle:
      return _speedBattle;
    // ItemBattle and unknown topics both end here, which gives 10 unless the field was changed.
    default:
      return _itemBattle;
  }
}

void IngameHelpPlayer::OnCreate() {
  if (_helpCtrl) _helpCtrl->SetPlayer(this);
}

// Whatever race came last has left its own views and HUD behind.
void IngameHelpPlayer::OnEnable() {
  // These shared instances must be in place before Play, because the manager reads the tutorial
  // data and uses the views and HUD while it initializes and resets.
  Model::TutoHandler::instance().SetTutoData(_tutoData.get(), _ingameUI.get(), _tutoHud.get());
  View::IngameView::SetInstance(_ingameView.get());
  UI::IngameUI::SetInstance(_ingameUI.get());
  if (_camIntoRect && _helpCtrl && _helpCtrl->GetViewRect()) _camIntoRect->SetRect(_helpCtrl->GetViewRect());
  Play(_helpCtrl ? _helpCtrl->GetHelpType() : IngameHelpType::ItemBattle);
}

void IngameHelpPlayer::Play(IngameHelpType helpType) {
  if (!node().active()) return node().SetActive(true);  // which plays the panel's topic
  // Goes first, since Init and ReInit read wave data and templates from this setting.
  if (_ingameSetting) _ingameSetting->InitStageDataToHelpMode(_helpTypeData.GetMapType(helpType));
  if (_ingameMngr) {
    _ingameMngr->ReInit();
  } else {
    _ingameMngr = std::make_unique<Model::IngameMngr>(_ingameSetting.get());
    _ingameMngr->Init();
  }
  _ingameMngr->ResetIngame();
  // The race starts in the next OnFrame, not here.
  _startIngame = false;
}

void IngameHelpPlayer::OnFrame() {
  if (!_ingameMngr) return;
  if (!std::exchange(_startIngame, true)) {
    Setting::GlobalHandler::instance().PlayBgm();
    _ingameMngr->StartIngame();
  }
  _ingameMngr->UpdateIngame();
}

void IngameHelpPlayer::OnAfterFrame() {
  if (_ingameMngr) _ingameMngr->FrameEndUpdateIngame();
}

void IngameHelpPlayer::OnAppPause(bool paused) {
  if (_ingameMngr && paused) _ingameMngr->Pause();
}

// UpdateIngame sets the global time scale from the hero's speed, and that would otherwise stay on
// after the panel closes.
void IngameHelpPlayer::OnDisable() { engine::App::Get().SetTimeScale(1); }

}  // namespace Veltharn::Run::Control
