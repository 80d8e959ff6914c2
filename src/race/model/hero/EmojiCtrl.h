#pragma once
#include <vector>

#include "engine/Object.h"

namespace Veltharn::Run::UI {
class HpBar;
}

namespace Veltharn::Run::Model {

// Emoticons over a runner's hp bar. The player has chosen one for each occasion.
class EmojiCtrl {
 public:
  void Set(const std::vector<int>* emojis, UI::HpBar* hpBar);
  void Clear() { Set(nullptr, nullptr); }

  int GetEmojiId(int slot) const;
  bool ShowEmoji(int slot);  // false: nothing to show

  bool GameStart() { return ShowEmoji(0); }
  bool AttackSuccess() { return ShowEmoji(1); }
  bool AttackFail() { return ShowEmoji(2); }
  bool TakeAttack() { return ShowEmoji(3); }
  bool DefenseSucess() { return ShowEmoji(4); }
  bool TakingLead() { return ShowEmoji(5); }
  bool OvertakingSucess() { return ShowEmoji(6); }
  bool Overtaking() { return ShowEmoji(7); }
  bool Dead() { return ShowEmoji(8); }

 private:
  const std::vector<int>* _emojis = nullptr;  // by occasion; belongs to the runner's run
  engine::Ref<UI::HpBar> _hpBar;
};

}  // namespace Veltharn::Run::Model
