// A course on which nothing is ever hit or found; tests override what they are about.
#pragma once
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Model {

// Registers itself as the course when made and withdraws when destroyed, so it must live as long
// as the code that looks the course up. Hits and treasures are accepted and dropped without a
// trace; a test that wants to count them overrides the method.
class FakeMobMngr : public Setting::IMobMngr {
 public:
  FakeMobMngr() { Setting::GlobalHandler::instance().SetMobMngr(this); }
  ~FakeMobMngr() override { Setting::GlobalHandler::instance().Withdraw(this); }

  bool DoesHitObstacle(VhRectSet*) override { return false; }
  bool DoesHitObstacleEnemy(Setting::IHero*) override { return false; }
  void HitObstacle(VhRectSet*, bool, SplitType, Node*) override {}
  void HitObstacleEnemy(Setting::IHero*, bool) override {}
  void HitTreasure(VhRectSet*, const Setting::ZoneData&, Node*,
                   const std::unordered_set<const Node*>&) override {}
  void HitTreasure(VhRectSet*) override {}
  // With false the height and the rotation stay as the caller left them, so they must not be read.
  bool TryGetGroundPos(VhRectSet*, Altimeter*, float, float&, engine::Quat&) override { return false; }
  bool TryGetLandingPos(VhRectSet*, Altimeter*, float&, engine::Quat&) override { return false; }
  void UpdateMobAltimeter(Altimeter*, VhRectSet*, float) override {}
  void SetTutoHighlightedObstacle(float, float) override {}
  Node* GetTutoHighlightedObstacleTr() override { return nullptr; }
};

}  // namespace Veltharn::Run::Model
