/*
 * Looks up pocket templates by grade and swaps mob templates for speed battles, comparing
 * templates by node identity. Both classes also register the templates they can bring into a race.
 */
#include "race/setup/PocketData.h"

#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Setting {

COMPONENT(PocketData)
COMPONENT(SpeedBattleData)

bool PocketData::IsPocket(const Node* t) const {
  // The null test comes first so that null does not match a grade left empty.
  return t && (_pocketC == t || _pocketB == t || _pocketA == t || _pocketS == t);
}

Node* PocketData::GetPocketTemplate(int grade) const {
  const Template* const pockets[] = {&_pocketC, &_pocketB, &_pocketA, &_pocketS};
  // Grade 1 is C and grade 4 is S; any other grade gives null.
  return grade >= 1 && grade <= 4 ? pockets[grade - 1]->get() : nullptr;
}

void PocketData::ReadTemplates() const {
  for (int grade = 1; grade <= 4; ++grade)
    if (Node* pocket = GetPocketTemplate(grade)) TemplateRegister::instance().RegisterMobView(pocket);
}

Node* SpeedBattleData::GetTemplate(Node* t) {
  // The set is built once, at the first call, so later changes to _changedFrom have no effect
  // here.
  if (!_changedFromSetMade) {
    _changedFromSetMade = true;
    for (const Template& from : _changedFrom)
      if (from) _changedFromSet.insert(from.get());
  }
  return t && _changedFromSet.contains(t) ? _changedTo.get() : t;
}

void SpeedBattleData::ReadTemplate() const {
  if (_changedTo) TemplateRegister::instance().RegisterMobView(_changedTo.get());
}

}  // namespace Veltharn::Run::Setting
