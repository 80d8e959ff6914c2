/*
 * Ties a race manager to the life of a scene: it is built in OnStart, stepped in OnFrame, closed
 * off after each frame and destroyed with the component. The race is laid out at once but starts
 * only when the setting gives leave.
 */
#include "race/model/IngameMaker.h"

#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run::Control {

COMPONENT(IngameMaker)

void IngameMaker::OnCreate() {
  engine::App::Get().frameRate = 60;
  // Set before OnStart, because the manager asks TutoHandler about the time limit as early as its
  // constructor.
  Model::TutoHandler::instance().SetTutoData(_tutoData.get(), _ingameUI.get(), _tutoHud.get());
}

void IngameMaker::OnStart() {
  View::IngameView::SetInstance(_ingameView.get());
  UI::IngameUI::SetInstance(_ingameUI.get());
  _ingameMngr = std::make_unique<Model::IngameMngr>(_ingameSetting.get());
  _ingameMngr->Init();
  ResetIngame();
}

void IngameMaker::ResetIngame() {
  if (!_ingameMngr) return;
  _ingameMngr->ResetIngame();
  _startIngame = false;
}

void IngameMaker::OnFrame() {
  if (!_ingameMngr) return;
  if (!_startIngame && _ingameSetting && _ingameSetting->IsStartIngame()) {
    _startIngame = true;
    Setting::GlobalHandler::instance().PlayBgm();
    _ingameMngr->StartIngame();
  }
  // Runs before the start too, so the waiting race is already stepped.
  _ingameMngr->UpdateIngame();
}

void IngameMaker::OnAfterFrame() {
  if (_ingameMngr) _ingameMngr->FrameEndUpdateIngame();
}

void IngameMaker::OnAppPause(bool paused) {
  if (_ingameMngr && paused) _ingameMngr->Pause();
}

void IngameMaker::OnDestroy() {
  _ingameMngr.reset();
  engine::App::Get().SetTimeScale(1);  // the lobby's
}

}  // namespace Veltharn::Run::Control
