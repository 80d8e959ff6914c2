#include "engine/Node.h"

namespace Veltharn::Outgame {

// Marks one of the league's rules. It shows nothing by itself.
class RizUdeLeagueRuleItemUI : public engine::Component {
 public:
  int _itemId = 0;
  FIELDS(Component, _itemId)
};
COMPONENT(RizUdeLeagueRuleItemUI)

}  // namespace Veltharn::Outgame
