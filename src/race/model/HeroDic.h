#pragma once
#include <vector>

namespace Veltharn::Run {
class HeroId;
}

namespace Veltharn::Run::Model {

class Hero;

// The runners of a match by identity.
class HeroDic {
 public:
  bool TryGetValue(const HeroId* id, Hero*& hero) const;
  void Add(Hero* hero);
  void Remove(Hero* hero);

 private:
  std::vector<Hero*> _heroes;  // a handful: faster than a map
};

}  // namespace Veltharn::Run::Model
