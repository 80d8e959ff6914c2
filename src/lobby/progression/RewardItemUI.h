// Cells of a result list. Each shows one reward of the last answer, and how far it has brought the player.
//
//   RowSet<int, RewardItemUI> cells;  // by place in the list
//   cells.Set(chooseTemplate, content, places,
//             [&](RewardItemUI& cell, int i) { cell.Enter(rewards[i], false); });
//
// Their templates are `lobby/hero_reward`, `lobby/item_reward` and `lobby/element_reward`.
#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class RewardItemUI : public Presenter {
 public:
  bool Enter(const Reward& reward, bool) {
    _reward = reward;
    return Open();
  }
  const Reward& GetReward() const { return _reward; }

 private:
  Reward _reward;
};

class HeroRewardItemUI : public RewardItemUI {};
class ItemRewardItemUI : public RewardItemUI {};
class ElementRewardItemUI : public RewardItemUI {};

}  // namespace Veltharn::Outgame
