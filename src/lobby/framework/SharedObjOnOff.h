// The busy indicator: shown while somebody holds a key that has come due.
#pragma once
#include <memory>
#include <vector>

#include "engine/Node.h"

namespace Veltharn {

class SharedObjOnOff : public engine::Component {
 public:
  static constexpr float DefaultDelay = 1;
  engine::Ref<engine::Node> _obj;  // what turns
  FIELDS(Component, _obj)

  // Dropping the key gives it back.
  using OnOffKey = std::shared_ptr<void>;
  OnOffKey Show(bool withDelay, float delay = DefaultDelay);

  void OnEnable() override { OnFrame(); }
  void OnFrame() override;

 private:
  std::vector<std::weak_ptr<double>> _keys;  // when each is due
};

}  // namespace Veltharn
