/*
 * Keeps a short list of heroes and finds one by the address of its id; Add removes first, so none
 * is listed twice.
 */
#include "race/model/HeroDic.h"

#include "race/model/hero/Hero.h"

namespace Veltharn::Run::Model {

bool HeroDic::TryGetValue(const HeroId* id, Hero*& hero) const {
  hero = nullptr;
  for (Hero* h : _heroes)
    if (h->GetId() == id) hero = h;
  return hero != nullptr;
}

void HeroDic::Add(Hero* hero) {
  if (!hero) return;
  Remove(hero);
  _heroes.push_back(hero);
}

void HeroDic::Remove(Hero* hero) { std::erase(_heroes, hero); }

}  // namespace Veltharn::Run::Model
