/*
 * Turns an occasion's slot into an emoticon id and hands it to the hp bar; an unset list or bar, a
 * slot out of range or an id of 0 or less shows nothing.
 */
#include "race/model/hero/EmojiCtrl.h"

#include "race/hud/HpBar.h"

namespace Veltharn::Run::Model {

void EmojiCtrl::Set(const std::vector<int>* emojis, UI::HpBar* hpBar) {
  _emojis = emojis;
  _hpBar = hpBar;
}

int EmojiCtrl::GetEmojiId(int slot) const {
  return _emojis && slot >= 0 && slot < static_cast<int>(_emojis->size()) ? (*_emojis)[slot] : 0;
}

bool EmojiCtrl::ShowEmoji(int slot) {
  const int id = GetEmojiId(slot);
  if (!_hpBar || id <= 0) return false;
  _hpBar->SetEmoticon(id);
  return true;
}

}  // namespace Veltharn::Run::Model
