#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {
class HeroView;
}

namespace Veltharn::Run::Model {

// The knock-up after a hit. It lasts as long as the runner's view plays it; then the runner must be put back.
class Airborne {
 public:
  void Set(View::HeroView* view);
  void StartAirborne();
  void StopAirborne() { _onAirborne = _needReposition = false; }
  bool IsOnAirborne() const { return _onAirborne; }
  bool PopNeedReposition() { return std::exchange(_needReposition, false); }
  void UpdateView();
  void Clear() { *this = {}; }

 private:
  engine::Ref<View::HeroView> _view;
  bool _onAirborne = false, _needReposition = false;
  bool _viewStarted = false, _viewEnded = false;
};

}  // namespace Veltharn::Run::Model
