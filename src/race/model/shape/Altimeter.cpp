/*
 * Looks for the ground under a probe by asking it for its standing position on each candidate and
 * keeping the highest. The landing search asks once, where the probe is. The step search repeats
 * this while moving the probe along the ground, and removes every piece it has used, so it ends
 * after at most one round per candidate.
 */
#include "race/model/shape/Altimeter.h"

namespace Veltharn::Run::Model {

int Altimeter::FindGroundTile(VhRectSet* nextMoveCollider, float& deltaToHit_y, bool& withRot) const {
  deltaToHit_y = 0;
  withRot = false;
  int found = -1;
  if (!nextMoveCollider) return found;
  for (int i = static_cast<int>(_candidateList.size()); i-- > 0;) {
    float delta_y;
    bool rot;
    if (!_candidateList[i] || !nextMoveCollider->TryGetStandingPos(_candidateList[i], delta_y, rot)) continue;
    // Walking backwards with a strict comparison lets the later candidate win a tie. For offsets
    // -5, 3 and 3, the last is taken first and neither of the others replaces it.
    if (found >= 0 && !(delta_y > deltaToHit_y)) continue;
    found = i;
    deltaToHit_y = delta_y;
    withRot = rot;
  }
  return found;
}

bool Altimeter::TryGetLandingPos(VhRectSet* nextMoveCollider, float& deltaToHit_y, Quat& rotAtHit) const {
  bool withRot;
  const int tile = FindGroundTile(nextMoveCollider, deltaToHit_y, withRot);
  // The index is valid here, as `withRot` can be true only when a tile was found.
  rotAtHit = withRot ? _candidateList[tile]->GetRot().GetRot() : Quat();
  return tile >= 0;
}

bool Altimeter::TryGetGroundPos(VhRectSet* nextMoveCollider, float moveDelta_x, float& deltaToHit_y,
                                Quat& rotAtHit) {
  deltaToHit_y = 0;
  rotAtHit = {};
  if (!nextMoveCollider) return false;
  nextMoveCollider->DoClearRot();
  // Kept because the probe moves in the loop, while the step's end and the result are measured
  // from where it began.
  const float startBottom = nextMoveCollider->GetMin_y(), startLeft = nextMoveCollider->GetMin_x();
  for (;;) {
    float delta_y;
    bool withRot;
    const int tile = FindGroundTile(nextMoveCollider, delta_y, withRot);
    if (tile < 0) return false;
    const VhRectSet* ground = std::exchange(_candidateList[tile], nullptr);
    // Only the right end of a piece is compared, so the walk follows the ground towards growing x.
    if (startLeft + moveDelta_x <= ground->GetMax_x()) {
      // Includes the climb so far. If the bottom starts at 10, a first piece lifts it to 12 and
      // the next lies 1 lower, the result is 1.
      deltaToHit_y = nextMoveCollider->GetMin_y() + delta_y - startBottom;
      if (withRot) rotAtHit = ground->GetRot().GetRot();
      return true;
    }
    // The step leads beyond this piece: go on from its top right corner.
    nextMoveCollider->MoveRects({ground->GetMax_x() - nextMoveCollider->GetMin_x(),
                                 ground->GetMax_y() - nextMoveCollider->GetMin_y()},
                                true);
  }
}

}  // namespace Veltharn::Run::Model
