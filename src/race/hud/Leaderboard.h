#pragma once
#include "core/ui/UiLabel.h"
#include "engine/ui/Slider.h"

namespace Veltharn::Run::UI {

using engine::Ref;
using engine::SpriteRef;

// One runner's row in the live ranking.
class Ranker : public engine::Component {
 public:
  Ref<UiLabel> _ranking;
  Ref<engine::Image> _hero, _heroBg, _frameBg;
  Ref<UiLabel> _name;
  Ref<engine::Slider> _hpSlider;  // 0..1
  Ref<engine::Image> _finished;
  FIELDS(Component, _ranking, _hero, _heroBg, _frameBg, _name, _hpSlider, _finished)

  void Set(SpriteRef hero, const std::string& name, float hpRatio, bool finished);
  void SetBackgrounds(SpriteRef heroBg, SpriteRef frameBg);
  void SetRanking(int rank);
  void SetHp(float ratio) { _hpSlider->SetValue(ratio); }
  void SetFinished(bool onOff) { _finished->SetEnabled(onOff); }
  void Show(bool onOff) { node().SetActive(onOff); }
  bool IsShown() const { return node().activeSelf(); }

 private:
  int _rank = 0;  // as shown
};

// Its rows lie below one another by their place in the tree.
class Leaderboard : public engine::Component {
 public:
  Ref<Ranker> _myRank;
  std::vector<Ref<Ranker>> _rankers;  // by opponent
  SpriteRef _enemyHeroBg = nullptr, _enemyFrameBg = nullptr, _teamHeroBg = nullptr, _teamFrameBg = nullptr;
  FIELDS(Component, _myRank, _rankers, _enemyHeroBg, _enemyFrameBg, _teamHeroBg, _teamFrameBg)

  void HideAllRankers();
  Ranker* MakeMyView(SpriteRef hero, const std::string& name);
  // Null for an index without a row.
  Ranker* MakeEnemyView(int index, SpriteRef hero, const std::string& name);
  Ranker* MakeTeamView(int index, SpriteRef hero, const std::string& name);
  Ranker* GetMyView() const { return _myRank.get(); }
  Ranker* GetRankerView(int index) const;
  bool SetRanking(Ranker* view, int rank);  // 1: first
  void ResetLeaderboard();
};

}  // namespace Veltharn::Run::UI
