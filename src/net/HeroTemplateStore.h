#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::View {

// Which object shows which hero in a race. Kept by the lobby.
class HeroTemplateStore : public engine::Component {
 public:
  struct Pair {
    int hero_id = 0;
    engine::Ref<engine::Node> viewTemplate;
    FIELDS(engine::NoBase, hero_id, viewTemplate)
  };
  std::vector<Pair> _pairs;
  FIELDS(Component, _pairs)

  engine::Node* GetTemplate(int hero_id) const;  // the last entry of an id counts; null when there is none
};

}  // namespace Veltharn::Run::View
