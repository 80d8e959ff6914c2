#pragma once
#include <unordered_set>

#include "race/model/shape/VhRectSet.h"
#include "race/setup/HeroId.h"
#include "race/setup/ZoneDataSet.h"

namespace Veltharn::Run::Model {

// An area that acts on the course and on other runners while its node is shown.
class Zone {
 public:
  ~Zone() { Clear(); }

  void Set(const Setting::ZoneData* data, Node* zoneTr);
  void Clear();
  void ColliderHit(HeroId* ownerId);
  void CountTimer(HeroId* ownerId) { ColliderHit(ownerId); }

 private:
  const Setting::ZoneData* _data = nullptr;
  VhRectSet _collider;
  HeroHitHistory _heroHitHistory;
  std::unordered_set<const Node*> _changeFromSet;
  bool _hasChangeFromSet = false;
  bool _wasZoneOn = false;
};

}  // namespace Veltharn::Run::Model
