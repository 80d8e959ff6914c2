// Small things that several guild screens show alike.
#pragma once
#include "core/SoundMngr.h"
#include "engine/ui/TextLayout.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// Dereferenced without a check, so the data must be loaded first. The object has to exist even for
// a player without a guild; callers ask its HasCircleInfo for that.
inline const Circle& MyCircle() { return *Data().GetCircleData(); }
// After a refusal: others have changed the guild meanwhile.
inline void AskForNews() {
  // The answer is ignored: the screens are redrawn whether the fetch succeeded or not.
  Data().GetCircle([](bool) { Lobby().UpdateCircle(); });
}

// "Members (3/20)"
inline std::string MemberCountText(const Circle_Base& circle) {
  return UIHelper::GetLocalText(3167) + " " +
         Format("(<color={2}>{0}</color>/{1})", circle.member_count(), circle.max_member_count(),
                UIHelper::Green);
}
inline std::string TierText(int tier) {
  return UIHelper::GetColorText(UIHelper::GetTierColorHashCode(tier), UIHelper::GetTierName(tier));
}
// An index outside the list, such as -1, hides them all.
inline void ShowOnly(const std::vector<Ref<Node>>& objects, int shown) {
  for (size_t i = 0; i < objects.size(); ++i) objects[i]->SetActive(static_cast<int>(i) == shown);
}

inline void Tell(const std::string& text) { Lobby().ShowMsgDialog(UIHelper::GetNotice(), text, {}, true); }
inline void Warn(const std::string& text) {
  Tell(text);
  SoundMngr::instance()->PlaySound(SoundType::Warning);
}
// The callback is moved into the dialog and may run after the caller has returned, so it must not
// refer to the caller's locals.
inline void Confirm(const std::string& text, std::function<void()> confirm) {
  Lobby().ShowMsgDialog(UIHelper::GetNotice(), text, std::move(confirm), {}, true);
}

}  // namespace Veltharn::Outgame
