#pragma once
#include "engine/Node.h"

namespace Veltharn::Outgame {

// Beside the endless list of the league's players: fills its rows with the best of them alone.
class RankItemControllerLimited : public engine::Component {
 public:
  int max = 30;
  FIELDS(Component, max)

  int MaxSize() const;
  void OnPostSetupItems();
  void OnUpdateItem(int itemCount, engine::Node& row) const;
};

}  // namespace Veltharn::Outgame
