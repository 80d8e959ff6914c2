/*
 * Gathers the anchors below a root once, inactive nodes included, and passes updates with the
 * current owner, or a request for a new place, to each.
 */
#include "race/view/AnchorCtrl.h"

namespace Veltharn::Run::View {

AnchorCtrl::AnchorCtrl(const Node& root) {
  for (Anchor* anchor : root.Collect<Anchor>(true)) _anchors.push_back(anchor);
}

void AnchorCtrl::UpdateView() {
  for (size_t i = _anchors.size(); i-- > 0;)
    if (Anchor* anchor = _anchors[i].get()) anchor->UpdateView(_ownerId.get());
}

void AnchorCtrl::ResetAnchors() {
  for (const auto& anchor : _anchors) anchor->Reposition();
}

}  // namespace Veltharn::Run::View
