#pragma once
#include "race/model/HeroMngr.h"
#include "race/model/VillainMngr.h"

namespace Veltharn::Run::Model {

// Ranks the runners: by place during the race, by score at its end, and by growing scores while recorded
// opponents run on behind the result.
class RankMngr {
 public:
  RankMngr(HeroMngr* heroMngr, VillainMngr* villainMngr) : _heroMngr(heroMngr), _villainMngr(villainMngr) {}

  void InitRanking();
  void UpdateRanking();
  void UpdateAfterRaceRanking(bool timeOver);
  // The final order, stored among the player's races. Tells whether the user's side won.
  bool MakeResults(bool timeOver, Setting::IngameSetting* ingameSetting);

 private:
  enum class Board { Live, Final, AfterRace };

  void ReadRankers();
  void ClearRankerList() { std::fill(_rankers.begin(), _rankers.end(), nullptr); }
  void SetToRankerList(Hero* hero);
  template <class Key>
  void Sort(Key key);
  void Grade(bool timeOver, Board board);
  bool IsMyTeamWin() const;
  void SaveResult(Setting::IngameSetting* ingameSetting, bool win) const;

  HeroMngr* _heroMngr;
  VillainMngr* _villainMngr;
  std::vector<Hero*> _rankers;  // by rank; slots may be empty
  bool _initd = false;
};

}  // namespace Veltharn::Run::Model
