#pragma once
#include <vector>

#include "race/model/shape/VhRectSet.h"

namespace Veltharn::Run::Model {

// Finds the ground under a moving body among candidates that are listed anew for each question.
class Altimeter {
 public:
  void Clear() { _candidateList.clear(); }
  void AddCandidate(const VhRectSet* rectSet) {
    if (rectSet) _candidateList.push_back(rectSet);
  }

  // Straight down. The results are those of the ground search of `IMobMngr`.
  bool TryGetLandingPos(VhRectSet* nextMoveCollider, float& deltaToHit_y, Quat& rotAtHit) const;
  // During a step that moves the probe by `moveDelta_x`: it walks on from one piece of ground to the next.
  // Moves the probe and uses up candidates.
  bool TryGetGroundPos(VhRectSet* nextMoveCollider, float moveDelta_x, float& deltaToHit_y, Quat& rotAtHit);

 private:
  // Position in the list, -1 for none. The highest ground wins, then the candidate added last.
  int FindGroundTile(VhRectSet* nextMoveCollider, float& deltaToHit_y, bool& withRot) const;

  std::vector<const VhRectSet*> _candidateList;
};

}  // namespace Veltharn::Run::Model
