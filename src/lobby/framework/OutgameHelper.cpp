#include "lobby/framework/OutgameHelper.h"

#include "core/tables/DbShop.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

void OutgameHelper::ShowRecieveParticle(const Ref<Node>& from, const Action& onArrived) {
  const auto arrived = [onArrived] {
    Lobby().OnUserMoneyChanged();
    if (onArrived) onArrived();
  };
  const std::vector<Reward> rewards = Data().GetRewards();
  if (rewards.empty()) arrived();
  for (const Reward& reward : rewards) Lobby().SpreadParticles(reward.type(), from, reward.count(), arrived);
}

void OutgameHelper::ShowWarningMessage(int messageLocalId, const Action& confirm, const Action& exit) {
  Lobby().ShowMsgDialog(UIHelper::GetNotice(), UIHelper::GetLocalText(messageLocalId), confirm, exit, true);
  SoundMngr::instance()->PlaySound(SoundType::Warning);
}

Sprite OutgameHelper::GetSlotEmoticonSprite(int slot) {
  for (const EmojiSlotData& data : Data().EmojiList())
    if (data.slotId == slot && data.emojiId > 0 && Data().user()->HasEmoji(data.emojiId))
      return UIHelper::GetEmoticonSprite(data.emojiId);
  return nullptr;
}

bool OutgameHelper::HasAdOffer() {
  return std::ranges::any_of(DbShop::instance().GetShopItemId(DbShop::AdOffers), [](int id) {
    const RewardPack* cost = DbShop::instance().GetCost(id);
    const auto ad = cost ? Data().GetUserAd(cost->ad) : nullptr;
    return ad && ad->canRewarded() && ad->canRestCount() > 0;
  });
}

void OutgameHelper::PlayRoomBgm() {
  const int room = Data().CurrentRoomId();
  SoundMngr::instance()->PlayBgm(room >= 2 && room <= 5 ? static_cast<EBgmType>(room - 1) : EBgmType::Room1);
}

}  // namespace Veltharn::Outgame
