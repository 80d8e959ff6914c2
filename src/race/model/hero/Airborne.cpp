#include "race/model/hero/Airborne.h"

#include "race/view/HeroView.h"

namespace Veltharn::Run::Model {

void Airborne::Set(View::HeroView* view) { _view = view; }

void Airborne::StartAirborne() {
  if (_onAirborne) return;
  _onAirborne = true;
  _needReposition = _viewStarted = _viewEnded = false;
}

void Airborne::UpdateView() {
  if (!_onAirborne || !_view) return;
  if (!_viewStarted) {
    _viewStarted = true;  // the view starts its animation in this frame only
  } else if (!_viewEnded && !_view->IsOnAirborne()) {
    _needReposition = _viewEnded = true;
  }
}

}  // namespace Veltharn::Run::Model
