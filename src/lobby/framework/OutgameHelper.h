#pragma once
#include <functional>

#include "engine/Machine.h"
#include "engine/Node.h"

namespace Veltharn::Outgame {

class OutgameHelper {
 public:
  using Action = std::function<void()>;

  // Flies what the last answer gave to its counters, which count when it arrives; then `onArrived`.
  // `from` is where the player got it, and may close meanwhile.
  static void ShowRecieveParticle(const engine::Ref<engine::Node>& from, const Action& onArrived = {});
  // A question with a warning sound.
  static void ShowWarningMessage(int messageLocalId, const Action& confirm = {}, const Action& exit = {});
  static engine::SpriteRef GetSlotEmoticonSprite(int slot);  // null: none, or no longer owned
  static bool HasAdOffer();  // the shop gives something for an ad that can be watched now
  static void PlayRoomBgm();
};

}  // namespace Veltharn::Outgame
