/*
 * Carries who a runner is, its team, nodes, hit key and attack tallies, so that other code can
 * refer to it without the runner itself. Set makes the card live, SetDead only marks the runner
 * dead, and Clear withdraws it. A static pointer, shared by all cards, names the one under user
 * control. It owns nothing, so Clear and the destructor both take care to drop it.
 */
#pragma once
#include <functional>

#include "engine/Node.h"
#include "race/setup/HeroHitHistory.h"

namespace Veltharn::Run {

using engine::Node;
using engine::Ref;

// A runner's identity card, for everything that must name a runner without holding it. Compared by address.
class HeroId : public engine::Object {
 public:
  // A cleared HeroHitHistory has maker team 0, so it accepts no runner that still has NullTeamId.
  static constexpr int NullTeamId = 0, UserControlledTeamId = 1;

  ~HeroId() override { ForgetUserControlled(); }

  // The user's hero of the current race; null between races.
  static HeroId* userControlled() { return _userControlled; }
  // Null both when there is no user's hero and when that hero's view reference is empty, so
  // callers need one check.
  static Node* userControlledTr() { return _userControlled ? _userControlled->viewTr() : nullptr; }
  static void ClearUserControlled() { _userControlled = nullptr; }

  void Set(bool onUserControl, int nonUserControlIndex, int teamId, Node* viewTr, Node* snowLaunchAnchor,
           std::function<bool()> showAtkSuccessEmoji, std::function<bool()> showAtkFailEmoji);
  void SetDead() { _alive = false; }
  void Clear();

  void AddHitEnemyScore(int score) { _hitEnemyScore += score; }
  // Reads and zeroes in one step, so points are handed over once: after adding 5 and 3 it returns
  // 8, then 0.
  int PopHitEnemyScore() { return std::exchange(_hitEnemyScore, 0); }
  void IncAtkSuccessCount() { ++_atkSuccessCount; }
  int GetAtkSuccessCount() const { return _atkSuccessCount; }
  // False when no callback is set, otherwise the callback's own answer.
  bool ShowAtkSuccessEmoji() const { return _showAtkSuccessEmoji && _showAtkSuccessEmoji(); }
  bool ShowAtkFailEmoji() const { return _showAtkFailEmoji && _showAtkFailEmoji(); }

  bool onUserControl() const { return _onUserControl; }
  int nonUserControlIndex() const { return _nonUserControlIndex; }
  int teamId() const { return _teamId; }
  Node* viewTr() const { return _viewTr.get(); }
  Node* snowLaunchAnchor() const { return _snowLaunchAnchor.get(); }
  bool alive() const { return _alive; }
  int key() const { return _key; }

 private:
  void ForgetUserControlled() {
    // Another card may have taken the place already; clearing an old card must not remove the
    // newer one.
    if (_userControlled == this) _userControlled = nullptr;
  }

  static inline HeroId* _userControlled = nullptr;

  bool _onUserControl = false;
  int _nonUserControlIndex = 0;
  int _teamId = NullTeamId;
  Ref<Node> _viewTr, _snowLaunchAnchor;
  bool _alive = false;
  int _key = HeroHitHistory::NullHeroKey;
  int _hitEnemyScore = 0;  // not yet taken by the runner's stats
  int _atkSuccessCount = 0;
  std::function<bool()> _showAtkSuccessEmoji, _showAtkFailEmoji;
};

}  // namespace Veltharn::Run
