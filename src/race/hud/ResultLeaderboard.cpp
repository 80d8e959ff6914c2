/*
 * Fills the rows of the final ranking and keeps them in order. The Make methods choose a row, a
 * first rank and a background, and pass them through SetUp; later updates go through UpdateRank,
 * which also moves the row in the tree. Show stores how to leave the match, and the ok button uses
 * that up through LeaveIngame.
 */
#include "race/hud/ResultLeaderboard.h"

#include "core/tables/DbHero.h"
#include "race/hud/HudTools.h"
#include "race/hud/LeaveIngame.h"

namespace Veltharn::Run::UI {

COMPONENT(ResultRanker)
COMPONENT(ResultLeaderboard)

// --- rows

void ResultRanker::Set(int heroId, const std::string& username, int rank, bool isMyHero,
                       const std::vector<SpriteRef>& backFrames, const std::string& country) {
  int part = 0;
  for (const auto& frame : {_backFrame1, _backFrame2, _backFrame3}) {
    // A list with fewer than three sprites leaves the remaining parts with a null sprite.
    const SpriteRef* sprite = At(backFrames, part++);
    frame->SetSprite(sprite ? *sprite : nullptr);
  }
  _username->SetText(engine::WithoutTags(username));
  SetHero(heroId);
  SetCountry(country);
  // A row starts with zero score and distance and with the effect of a runner still on the way.
  UpdateRanker(rank, 0, 0, false);
  _myHeroFx->SetActive(isMyHero);
  Show(true);
}

void ResultRanker::UpdateRanker(int rank, int score, int dist, bool playEnd) {
  SetRank(rank);
  SetScore(score);
  SetDistance(dist);
  _playEndFx->SetActive(playEnd);
  _playingFx->SetActive(!playEnd);
}

void ResultRanker::SetRank(int rank) {
  // exchange stores the new rank and hands back the old one; an empty optional differs from any
  // number, so the first call always sets the sprite.
  if (std::exchange(_shownRank, rank) != rank) _rank->SetSprite(UIHelper::GetMatchRankIcon(rank));
}
void ResultRanker::SetScore(int score) {
  if (std::exchange(_shownScore, score) != score) _score->SetText(engine::FormatNumber(score, "N0"));
}
void ResultRanker::SetDistance(int dist) {
  if (std::exchange(_shownDist, dist) != dist) _dist->SetText(engine::FormatNumber(dist, "N0") + "m");
}
void ResultRanker::SetHero(int heroId) { _hero->SetSprite(UIHelper::GetHeroSprite(heroId)); }
void ResultRanker::SetCountry(const std::string& country) { ShowFlag(*_country, country); }

// --- the panel

void ResultLeaderboard::OnCreate() {
  // Closes the panel alone; the stored way out stays for the ok button.
  _resultButton->onClicked.Add(this, [this] { Hide(); });
  _okButton->onClicked.Add(this, [this] {
    // Both values are taken out before leaving begins, so a callback runs at most once for each
    // Show that stored it.
    LeaveIngame(std::exchange(_onIngameEnd, nullptr), std::exchange(_restartIngame, false));
  });
}

void ResultLeaderboard::HideAllRankers() {
  for (const auto& ranker : _rankers) ranker->Show(false);
}

ResultRanker* ResultLeaderboard::GetVillainRanker(int index) const {
  // With four rows, 0 to 2 are opponents and 3 is refused, being the user's. The size is cast
  // before the subtraction, so that an empty list gives -1 and not a huge unsigned number.
  return index >= 0 && index < static_cast<int>(_rankers.size()) - 1 ? _rankers[index].get() : nullptr;
}

ResultRanker* ResultLeaderboard::SetUp(ResultRanker* ranker, int heroId, const std::string& username,
                                       int rank, bool isMyHero, const std::vector<SpriteRef>& backFrames,
                                       const std::string& country) {
  if (!ranker) return nullptr;
  // Grade 1 takes colour 0. A grade without a colour leaves the frame as it was.
  if (const Color* color = At(_heroFrameColors, DbHero::instance().GetGrade(heroId) - 1))
    ranker->SetHeroFrameColor(*color);
  ranker->Set(heroId, username, rank, isMyHero, backFrames, country);
  // Ranks count from 1 and places in the tree from 0.
  ranker->node().SetIndex(rank - 1);
  return ranker;
}

ResultRanker* ResultLeaderboard::MakeMyView(int heroId, const std::string& username, bool teamBattle,
                                            const std::string& country) {
  // The user starts in the last place: with four rows at rank 4, behind opponents at 1 to 3, so no
  // two rows begin with the same rank.
  return SetUp(GetMyRanker(), heroId, username, static_cast<int>(_rankers.size()), true,
               teamBattle ? _teamBackFrames : _soloBackFrames, country);
}

ResultRanker* ResultLeaderboard::MakeTeamView(int index, int heroId, const std::string& username,
                                              const std::string& country) {
  return SetUp(GetVillainRanker(index), heroId, username, index + 1, false, _teamBackFrames, country);
}

ResultRanker* ResultLeaderboard::MakeEnemyView(int index, int heroId, const std::string& username,
                                               bool teamBattle, const std::string& country) {
  return SetUp(GetVillainRanker(index), heroId, username, index + 1, false,
               teamBattle ? _enemyBackFrames : _soloBackFrames, country);
}

void ResultLeaderboard::UpdateRank(ResultRanker* ranker, int rank, int score, int dist, bool playEnd) {
  // Callers pass on the row they looked up unchecked; an index without a row ends here.
  if (!ranker) return;
  ranker->UpdateRanker(rank, score, dist, playEnd);
  ranker->node().SetIndex(rank - 1);
}

void ResultLeaderboard::UpdateMyRank(int rank, int score, int dist, bool playEnd) {
  UpdateRank(GetMyRanker(), rank, score, dist, playEnd);
}

void ResultLeaderboard::UpdateVillainRank(int index, int rank, int score, int dist, bool playEnd) {
  UpdateRank(GetVillainRanker(index), rank, score, dist, playEnd);
}

void ResultLeaderboard::Show(int mapTier, const std::string& stageName, std::function<void()> onIngameEnd,
                             bool restartIngame) {
  _restartIngame = restartIngame;
  _onIngameEnd = std::move(onIngameEnd);
  // A tier outside the list, or an empty entry in it, keeps the present frame.
  if (const SpriteRef* frame = At(_stageFrameSprites, mapTier - 1); frame && *frame)
    _stageFrame->SetSprite(*frame);
  _stageName->SetText(stageName);
  Show(true);
}

}  // namespace Veltharn::Run::UI
