/*
 * Fills a runner's card at the start of its use and empties it at the end, keeping the static
 * pointer to the user's hero in step.
 */
#include "race/setup/HeroId.h"

namespace Veltharn::Run {

void HeroId::Set(bool onUserControl, int nonUserControlIndex, int teamId, Node* viewTr,
                 Node* snowLaunchAnchor, std::function<bool()> showAtkSuccessEmoji,
                 std::function<bool()> showAtkFailEmoji) {
  _onUserControl = onUserControl;
  _nonUserControlIndex = nonUserControlIndex;
  _teamId = teamId;
  _viewTr = viewTr;
  _snowLaunchAnchor = snowLaunchAnchor;
  _showAtkSuccessEmoji = std::move(showAtkSuccessEmoji);
  _showAtkFailEmoji = std::move(showAtkFailEmoji);
  _alive = true;
  // The user's runner gets key 1; index 0 of the others gets 2, index 1 gets 4, so each is one bit
  // of a hit mask.
  _key = HeroHitHistory::MakeHeroKey(onUserControl, nonUserControlIndex);
  _hitEnemyScore = _atkSuccessCount = 0;
  if (onUserControl) _userControlled = this;
}

void HeroId::Clear() {
  _alive = false;
  _viewTr = nullptr;
  _key = HeroHitHistory::NullHeroKey;
  _hitEnemyScore = _atkSuccessCount = 0;
  // Drops whatever the callbacks captured; the emoji calls then return false.
  _showAtkSuccessEmoji = _showAtkFailEmoji = nullptr;
  ForgetUserControlled();
}

}  // namespace Veltharn::Run
