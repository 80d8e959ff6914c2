/*
 * Fills the rows of the race's leaderboard and keeps them in order. The user has a row of their
 * own; the other runners take theirs by index, with the backgrounds of their side. Callers keep
 * the returned row to update it, and ranks are given only to rows that are shown.
 */
#include "race/hud/Leaderboard.h"

#include "race/hud/HudTools.h"

namespace Veltharn::Run::UI {

COMPONENT(Ranker)
COMPONENT(Leaderboard)

void Ranker::Set(SpriteRef hero, const std::string& name, float hpRatio, bool finished) {
  _hero->SetSprite(hero);
  _name->SetText(engine::WithoutTags(name));
  SetHp(hpRatio);
  SetFinished(finished);
  Show(true);
}

void Ranker::SetBackgrounds(SpriteRef heroBg, SpriteRef frameBg) {
  _heroBg->SetSprite(heroBg);
  _frameBg->SetSprite(frameBg);
}

void Ranker::SetRanking(int rank) {
  // The text is rebuilt only when the rank changes, but the position is set each time, as other
  // rows may have moved. Rank 1 goes to index 0.
  if (std::exchange(_rank, rank) != rank) _ranking->SetText(std::to_string(rank));
  node().SetIndex(rank - 1);
}

void Leaderboard::HideAllRankers() {
  _myRank->Show(false);
  for (const auto& ranker : _rankers) ranker->Show(false);
}

Ranker* Leaderboard::MakeMyView(SpriteRef hero, const std::string& name) {
  _myRank->Set(hero, name, 1, false);
  return _myRank.get();
}

Ranker* Leaderboard::MakeEnemyView(int index, SpriteRef hero, const std::string& name) {
  Ranker* view = GetRankerView(index);
  if (!view) return nullptr;
  // Set on each use, because the same row may have served a teammate before.
  view->SetBackgrounds(_enemyHeroBg, _enemyFrameBg);
  view->Set(hero, name, 1, false);
  return view;
}

Ranker* Leaderboard::MakeTeamView(int index, SpriteRef hero, const std::string& name) {
  Ranker* view = GetRankerView(index);
  if (!view) return nullptr;
  view->SetBackgrounds(_teamHeroBg, _teamFrameBg);
  view->Set(hero, name, 1, false);
  return view;
}

Ranker* Leaderboard::GetRankerView(int index) const {
  const auto* ranker = At(_rankers, index);
  return ranker ? ranker->get() : nullptr;
}

bool Leaderboard::SetRanking(Ranker* view, int rank) {
  if (!view || !view->IsShown()) return false;
  view->SetRanking(rank);
  return true;
}

void Leaderboard::ResetLeaderboard() {
  int rank = 1;
  // Adds 1 only for a shown row. With the user shown, the first ranker hidden and the second
  // shown, the ranks are 1 and 2, without a gap.
  rank += SetRanking(_myRank.get(), rank);
  for (const auto& ranker : _rankers) rank += SetRanking(ranker.get(), rank);
}

}  // namespace Veltharn::Run::UI
