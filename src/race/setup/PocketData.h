/*
 * Declares two components that work on mob templates: one holds a pocket for each grade, the other
 * a list of mobs and their single replacement. The scene fills the fields, and the lookup set is
 * derived from them at run time.
 */
#pragma once
#include <unordered_set>

#include "race/setup/RectSetData.h"

namespace Veltharn::Run::Setting {

// Pockets with upgrade elements, by grade.
class PocketData : public engine::Component {
 public:
  Template _pocketC, _pocketB, _pocketA, _pocketS;
  FIELDS(Component, _pocketC, _pocketB, _pocketA, _pocketS)
  bool IsPocket(const Node* templateNode) const;
  Node* GetPocketTemplate(int grade) const;
  void ReadTemplates() const;
};

// What a speed battle changes.
class SpeedBattleData : public engine::Component {
 public:
  std::vector<Template> _changedFrom;  // mobs replaced in a speed battle
  Template _changedTo;
  float timeScaleRatio = 1.5f, damagePerSecondUp = 1;
  int obstacleDamageUp = 10, screenOutDamageUp = 20;
  FIELDS(Component, _changedFrom, _changedTo, timeScaleRatio, damagePerSecondUp, obstacleDamageUp,
         screenOutDamageUp)
  Node* GetTemplate(Node* templateNode);
  void ReadTemplate() const;

 private:
  // The keys own nothing; they stand for the nodes that _changedFrom refers to.
  std::unordered_set<const Node*> _changedFromSet;
  // A flag of its own, since the set can be built and still be empty.
  bool _changedFromSetMade = false;
};

}  // namespace Veltharn::Run::Setting
