#pragma once
#include "core/ui/IconScaleSequence.h"
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// The marks on the hub's buttons: something can be claimed, improved or looked at there.
class MainLobbyRedDotUI : public engine::Component {
 public:
  Ref<Node> packageRedDot, shopRedDot, heroRedDot, rewardBoxRedDot, timeRewardRedDot, seasonPassRedDot,
      roomRedDot, questRedDot, circleRedDot, slideRedDot, emoticonRedDot, challengeRedDot, recordRedDot,
      rizudeRedDot;
  Ref<IconScaleSequence> recordSequence;
  FIELDS(Component, packageRedDot, shopRedDot, heroRedDot, rewardBoxRedDot, timeRewardRedDot,
         seasonPassRedDot, roomRedDot, questRedDot, circleRedDot, slideRedDot, emoticonRedDot,
         challengeRedDot, recordRedDot, rizudeRedDot, recordSequence)

  void UpdateUI();
  void UpdateRecordRedDot();
  void OnEnable() override;

 private:
  engine::Routine WatchLeague();
};

}  // namespace Veltharn::Outgame
