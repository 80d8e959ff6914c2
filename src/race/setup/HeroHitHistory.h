#pragma once

namespace Veltharn::Run {

// Which runners one attack has already hit, so that an attack of several steps hits each of them once.
class HeroHitHistory {
 public:
  static constexpr int NullHeroKey = 0;

  static int MakeHeroKey(bool onUserControl, int nonUserControlIndex) {
    return onUserControl ? 1 : static_cast<int>(1u << ((nonUserControlIndex + 1u) % 32));
  }

  // Starts a new attack. Runners of the maker's side are never hit.
  void Init(int makerTeamId) {
    _makerTeamId = makerTeamId;
    _victimMask = 0;
  }
  void Clear() { Init(0); }

  bool CanAddHistory(int teamId, int heroKey) const {
    return heroKey != NullHeroKey && teamId != _makerTeamId && !HasHistroy(heroKey);
  }
  void AddHistory(int heroKey) { _victimMask |= heroKey; }
  bool HasHistroy(int heroKey) const { return (_victimMask & heroKey) != 0; }

 private:
  int _makerTeamId = 0, _victimMask = 0;
};

}  // namespace Veltharn::Run
