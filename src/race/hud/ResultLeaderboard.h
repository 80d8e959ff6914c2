/*
 * Declares the final ranking: a panel that owns the list of rows, and the row itself, which
 * remembers what it shows. Rows are addressed by opponent index and not by rank, so an index keeps
 * its row while the order on screen changes. The panel also holds the callback that leaves the
 * match and refreshes the remaining time on its own frame.
 */
#pragma once
#include "core/ui/ClickButton.h"
#include "race/hud/PlayTime.h"

namespace Veltharn::Run::UI {

using engine::Color;
using engine::Image;
using engine::Node;
using engine::Ref;
using engine::SpriteRef;

// One runner's row in the final ranking.
class ResultRanker : public engine::Component {
 public:
  // The three back frames take the entries of the list given to Set in this order.
  Ref<Image> _backFrame1, _backFrame2, _backFrame3, _rank;
  Ref<UiLabel> _username, _score;
  Ref<Image> _hero, _heroFrame;
  Ref<UiLabel> _dist;
  // UpdateRanker keeps exactly one of the first two active; the third marks the user's row and
  // changes in Set alone.
  Ref<Node> _playingFx, _playEndFx, _myHeroFx;
  Ref<Image> _country;
  FIELDS(Component, _backFrame1, _backFrame2, _backFrame3, _rank, _username, _score, _hero, _heroFrame, _dist,
         _playingFx, _playEndFx, _myHeroFx, _country)

  void Set(int heroId, const std::string& username, int rank, bool isMyHero,
           const std::vector<SpriteRef>& backFrames, const std::string& country);
  void UpdateRanker(int rank, int score, int dist, bool playEnd);
  void SetHeroFrameColor(Color color) { _heroFrame->color = color; }
  void SetRank(int rank);
  void SetScore(int score);
  void SetDistance(int dist);
  void SetHero(int heroId);
  void SetCountry(const std::string& country);
  void Show(bool onOff) { node().SetActive(onOff); }

 private:
  // Empty until the first write, so that a first score of 0 is written too.
  std::optional<int> _shownRank, _shownScore, _shownDist;
};

// The final ranking; goes on while recorded opponents finish.
class ResultLeaderboard : public engine::Component {
 public:
  std::vector<Ref<ResultRanker>> _rankers;    // by opponent; the last one is the user's
  std::vector<Color> _heroFrameColors;        // from grade 1 on
  std::vector<SpriteRef> _stageFrameSprites;  // from world 1 on
  Ref<Image> _stageFrame;
  // Three parts of a row's background
  std::vector<SpriteRef> _soloBackFrames, _teamBackFrames, _enemyBackFrames;
  Ref<UiLabel> _stageName;
  Ref<PlayTime> _playTime;
  Ref<ClickButton> _okButton, _resultButton;
  FIELDS(Component, _rankers, _heroFrameColors, _stageFrameSprites, _stageFrame, _soloBackFrames,
         _teamBackFrames, _enemyBackFrames, _stageName, _playTime, _okButton, _resultButton)

  void HideAllRankers();
  // Null where there is no such row.
  ResultRanker* MakeMyView(int heroId, const std::string& username, bool teamBattle,
                           const std::string& country);
  ResultRanker* MakeTeamView(int index, int heroId, const std::string& username, const std::string& country);
  // Outside a team battle an opponent gets the solo background, the same as the user's row.
  ResultRanker* MakeEnemyView(int index, int heroId, const std::string& username, bool teamBattle,
                              const std::string& country);
  void UpdateMyRank(int rank, int score, int dist, bool playEnd);
  void UpdateVillainRank(int index, int rank, int score, int dist, bool playEnd);
  // `onIngameEnd` leaves the match, unless that starts the race again.
  void Show(int mapTier, const std::string& stageName, std::function<void()> onIngameEnd, bool restartIngame);
  // Changes visibility alone; the stored callback and restart flag stay as they are.
  void Show(bool onOff) { node().SetActive(onOff); }
  void Hide() { Show(false); }

  void OnCreate() override;
  // Runs each frame, but PlayTime formats a new text just when the second changes.
  void OnFrame() override { _playTime->UpdateView(); }

 private:
  // The user's row is found by its place at the end, so opponents must be listed before it.
  ResultRanker* GetMyRanker() const { return _rankers.empty() ? nullptr : _rankers.back().get(); }
  // Null for the last index too, since that row is the user's.
  ResultRanker* GetVillainRanker(int index) const;
  ResultRanker* SetUp(ResultRanker* ranker, int heroId, const std::string& username, int rank, bool isMyHero,
                      const std::vector<SpriteRef>& backFrames, const std::string& country);
  static void UpdateRank(ResultRanker* ranker, int rank, int score, int dist, bool playEnd);

  // Empty once the ok button has taken it; LeaveIngame answers an empty one with a restart.
  std::function<void()> _onIngameEnd;
  bool _restartIngame = false;
};

}  // namespace Veltharn::Run::UI
