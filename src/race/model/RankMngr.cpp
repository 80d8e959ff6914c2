/*
 * Orders the hero and the opponents and writes the order into them and onto the boards. Each
 * ranking pass collects the runners, sorts them by its own key, grades them and empties the list:
 * the key is the view's x during the race, then the final score, then the after-race score. The
 * ranks stored by one pass decide the slots in which the next one collects the runners. Nothing is
 * ranked before InitRanking.
 */
#include "race/model/RankMngr.h"

#include "net/DataMngr.h"
#include "race/hud/IngameUI.h"
#include "race/hud/Leaderboard.h"
#include "race/hud/ResultLeaderboard.h"
#include "race/model/course/TutoHandler.h"

namespace Veltharn::Run::Model {

void RankMngr::InitRanking() {
  _initd = true;
  _rankers.clear();
}

void RankMngr::UpdateRanking() {
  if (!_initd) return;
  ReadRankers();
  Sort([](const Hero& hero) { return hero.GetViewPos_x(); });
  Grade(false, Board::Live);
  // The slots are set to null but not removed, so the list keeps its size and old ranks still
  // index into it.
  ClearRankerList();
}

void RankMngr::UpdateAfterRaceRanking(bool timeOver) {
  if (!_initd) return;
  ReadRankers();
  // The scores are refreshed for all runners before sorting, because the sort key and the board
  // both read them.
  for (Hero* hero : _rankers)
    if (hero) hero->UpdateAfterRaceScore(timeOver);
  Sort([](const Hero& hero) { return hero.GetAfterRaceScore(); });
  Grade(timeOver, Board::AfterRace);
  ClearRankerList();
}

bool RankMngr::MakeResults(bool timeOver, Setting::IngameSetting* ingameSetting) {
  if (!_initd) return false;
  ReadRankers();
  for (Hero* hero : _rankers)
    if (hero) hero->UpdateFinalScore(timeOver);
  Sort([](const Hero& hero) { return hero.GetFinalScore(); });
  Grade(timeOver, Board::Final);

  Hero* me = _heroMngr->GetHero();
  // Outside team battles this reads the rank that Grade has just stored.
  const bool win = ingameSetting && ingameSetting->IsTeamBattle() ? IsMyTeamWin() : me && me->GetRank() == 0;
  const bool practice = Setting::GlobalHandler::instance().IsPracticeMode();
  if (!practice && !TutoHandler::instance().IsTutorialOn()) SaveResult(ingameSetting, win);
  // SaveResult walks the sorted list, so it can be emptied only now.
  ClearRankerList();
  return win;
}

// Each runner takes the place of its last rank, so that ties keep their order.
void RankMngr::ReadRankers() {
  SetToRankerList(_heroMngr->GetHero());
  const std::vector<Hero*>& villains = _villainMngr->GetVillains();
  for (size_t i = villains.size(); i-- > 0;) SetToRankerList(villains[i]);
}

void RankMngr::SetToRankerList(Hero* hero) {
  if (!hero) return;
  const int rank = hero->GetRank();
  // A rank outside the list is appended. If two runners share a rank, the later one is put in
  // front and the rest move back: with A in [null, A, null], a B of rank 1 gives [null, B, A,
  // null].
  if (rank < 0 || rank >= static_cast<int>(_rankers.size()))
    _rankers.push_back(hero);
  else if (_rankers[rank])
    _rankers.insert(_rankers.begin() + rank, hero);
  else
    _rankers[rank] = hero;
}

// Highest key first, empty places last.
template <class Key>
void RankMngr::Sort(Key key) {
  // This is an insertion sort whose strict comparison leaves equal keys in their order. A runner
  // also moves past empty slots: [A 10, null, B 30] becomes [B, A, null].
  for (size_t i = 1; i < _rankers.size(); ++i) {
    Hero* hero = _rankers[i];
    if (!hero) continue;
    size_t place = i;
    for (; place > 0 && (!_rankers[place - 1] || key(*_rankers[place - 1]) < key(*hero)); --place)
      _rankers[place] = _rankers[place - 1];
    _rankers[place] = hero;
  }
}

void RankMngr::Grade(bool timeOver, Board board) {
  const auto& ui = UI::IngameUI::instance();
  UI::Leaderboard* leaderboard = ui->GetLeaderboard();
  UI::ResultLeaderboard* results = board == Board::Live ? nullptr : ui->GetResultLeaderboard();
  for (size_t i = 0; i < _rankers.size(); ++i) {
    Hero* hero = _rankers[i];
    if (!hero) continue;
    // Sort has moved the empty slots to the end, so the index is a rank without gaps.
    const int rank = static_cast<int>(i);
    const bool finished = timeOver || hero->IsDead();
    hero->SetRank(rank, false);
    const int index = hero->GetNonUserControlIndex();
    if (leaderboard) {
      UI::Ranker* row =
          hero->IsOnUserControl() ? leaderboard->GetMyView() : leaderboard->GetRankerView(index);
      if (row) {
        row->SetHp(hero->GetHpRatio());
        row->SetFinished(hero->IsDead());  // who reached the end keeps his colours
        leaderboard->SetRanking(row, rank + 1);
      }
    }
    if (!results) continue;
    const bool after = board == Board::AfterRace;
    const int score = after ? hero->GetAfterRaceScore() : hero->GetFinalScore();
    const int dist = after ? hero->GetAfterRaceDistForUi() : hero->GetFinalTotalDistForUi();
    // The final board marks everyone as finished when time is over, otherwise only the dead. The
    // after-race board asks the runner himself.
    const bool playEnd = after ? hero->IsAfterRaceEnd() : finished;
    if (hero->IsOnUserControl())
      results->UpdateMyRank(rank + 1, score, dist, playEnd);
    else
      results->UpdateVillainRank(index, rank + 1, score, dist, playEnd);
  }
}

bool RankMngr::IsMyTeamWin() const {
  Hero* me = _heroMngr->GetHero();
  if (!me) return false;
  // The sums are 64 bits wide, so adding several int scores cannot overflow.
  int64_t mine = me->GetFinalScore(), others = 0;
  for (Hero* hero : _villainMngr->GetVillains())
    (hero->GetId()->teamId() == me->GetId()->teamId() ? mine : others) += hero->GetFinalScore();
  // Equal sums count as a win for the user's team.
  return mine >= others;
}

void RankMngr::SaveResult(Setting::IngameSetting* ingameSetting, bool win) const {
  const auto dataMngr = DataMngr::instance();
  IngameDataTool* races = dataMngr->Races();
  if (!races) return;
  const User& user = *dataMngr->user();
  const bool teamBattle = ingameSetting && ingameSetting->IsTeamBattle();
  const bool rizUde = ingameSetting && ingameSetting->IsRizUdeLeague();
  races->ClearResults();
  for (size_t i = 0; i < _rankers.size(); ++i) {
    Hero* hero = _rankers[i];
    if (!hero) continue;
    const int rank = static_cast<int>(i) + 1;
    std::string tag, name;
    int heroId = 0;
    if (hero->IsOnUserControl()) {
      tag = user.tag;
      name = user.name;
      heroId = rizUde ? dataMngr->GetUserRizUdeHeroId() : dataMngr->GetUserDeckHeroId(0);
    } else {
      const auto& players = user.record.players;
      const auto index = static_cast<size_t>(hero->GetNonUserControlIndex());
      // A negative index becomes a huge size_t and fails this test as well. Without a player
      // record the row is still stored, with empty texts and hero id 0.
      if (index < players.size() && players[index]) {
        tag = players[index]->tag;
        name = players[index]->name;
        heroId = players[index]->hero_id;
      }
    }
    const bool mySide = hero->GetId()->teamId() == HeroId::UserControlledTeamId;
    const int teamType = !teamBattle ? IngameUserData::TeamType_Solo
                         : mySide    ? IngameUserData::TeamType_Blue
                                     : IngameUserData::TeamType_Red;
    // In a team battle the last flag is true for the winning side: after a defeat the user's side
    // gets false and the others true. Otherwise only rank 1 gets true.
    races->AddResult(tag, name, hero->GetCountry(), heroId, rank, hero->GetFinalScore(),
                     hero->GetBonusScore(), hero->GetFinalTotalDistForUi(), teamType,
                     teamBattle ? mySide == win : rank == 1);
  }
  races->SaveResults();
}

}  // namespace Veltharn::Run::Model
