#pragma once
#include "core/ui/LayeredSequence.h"
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// A strip in the hub that tells what became of the last race: first that its result is being settled, then
// that it can be claimed.
class LayeredUI : public Presenter {
 public:
  Ref<LayeredSequence> _layeredSequence;
  float messageDuration = 4;
  FIELDS(Presenter, _layeredSequence, messageDuration)

  void Exit(bool) override { Close(); }
  void ShowLayered();
  void HideLayered() { _layeredSequence->StartCloseTween(); }
  void OnFrameSelected();
  bool IsClaimable() const { return _claimable; }

 protected:
  void Activated() override { ShowLayered(); }
  void Release() override { HideLayered(); }

 private:
  engine::Routine EndMatch();
  bool TellClaimable();
  void Tell(bool claimable);

  bool _claimable = false;
  engine::RoutineHandle endMatch;
};

}  // namespace Veltharn::Outgame
