#pragma once
#include "race/view/Anchor.h"

namespace Veltharn::Run::View {

// All anchors below a view.
class AnchorCtrl {
 public:
  explicit AnchorCtrl(const Node& root);

  void SetOwner(HeroId* ownerId) { _ownerId = ownerId; }
  void UpdateView();
  void ResetAnchors();  // all take a new place

 private:
  Ref<HeroId> _ownerId;
  std::vector<Ref<Anchor>> _anchors;
};

}  // namespace Veltharn::Run::View
