// What the last answer gave.
#include "core/SoundMngr.h"
#include "core/tables/DbRoomItem.h"
#include "net/DataMngr.h"

namespace Veltharn {

// Builds _rewards, the list of what an answer gave, by comparing the user before with the user
// after. AddRewards walks through both and passes each difference to AddReward, which drops losses
// and joins entries of the same kind. It adds to whatever the list already holds, while AddPoint
// empties the list first and leaves one entry.
void DataMngr::AddPoint(int count) {
  _rewards.clear();
  _rewards.emplace_back(RewardType::Point, 0, count);
}

void DataMngr::AddReward(RewardType type, int id, int count) {
  // Only points may go down: -3 points are kept, -3 gold is dropped.
  if (count == 0 || (count < 0 && type != RewardType::Point)) return;
  // This relies on the order of RewardType: types from Emoji on are told apart by id, earlier ones
  // are joined by type alone.
  const bool hasId = type >= RewardType::Emoji;
  if (hasId && id < 1) return;
  const auto found = std::find_if(_rewards.begin(), _rewards.end(), [&](const Reward& reward) {
    return reward.type() == type && (!hasId || reward.id() == id);
  });
  if (found != _rewards.end())
    found->AddCount(count);
  else
    _rewards.emplace_back(type, id, count);
}

void DataMngr::AddNewFlags(uint32_t before, uint32_t after, const std::function<void(int bit)>& add) {
  // Only bits that are newly set count, highest first. From 0101 to 1101 just bit 3 is reported; a
  // cleared bit is ignored.
  for (int bit = 31; bit >= 0; --bit)
    if ((after & ~before) >> bit & 1) add(bit);
}

// Bit 0 is emoji 1, because AddReward refuses ids below 1.
void DataMngr::AddNewEmojis(const User& before, const User& after) {
  AddNewFlags(before.emoji_flag, after.emoji_flag,
              [&](int bit) { AddReward(RewardType::Emoji, bit + 1, 1); });
}
void DataMngr::AddNewRoomItems(const Room& before, const Room& after) {
  AddNewFlags(before.item_flag, after.item_flag, [&](int bit) {
    AddReward(RewardType::RoomItem, DbRoomItem::instance().GetId(after.room_id, bit), 1);
  });
}
void DataMngr::AddElements(const User& before, const User& after) {
  for (size_t i = after.elements.size(); i-- > 0;) {
    const Element& element = *after.elements[i];
    const auto old = before.GetElement(element.element_id);
    // An element the player did not have before counts from 0.
    AddReward(RewardType::Element, element.element_id, element.count - (old ? old->count : 0));
  }
}

void DataMngr::AddRewards(const User& before, const User& after) {
  AddReward(RewardType::Exp, 0, after.exp - before.exp);
  AddReward(RewardType::Gem, 0, after.gem - before.gem);
  AddReward(RewardType::BoxKey, 0, after.box_key - before.box_key);
  AddReward(RewardType::Dust, 0, after.dust - before.dust);
  AddReward(RewardType::Mileage, 0, after.mileage - before.mileage);
  AddNewEmojis(before, after);
  if (before.level() < after.level()) SoundMngr::instance()->PlaySound(SoundType::BigCelebrate);

  // Gold for surplus tokens has entries of its own.
  int tokenGold = 0;
  const auto addTokens = [&](const auto& list, auto id, const auto& oldList, RewardType token,
                             RewardType gold) {
    for (size_t i = list.size(); i-- > 0;) {
      const auto& thing = *list[i];
      const auto old = FindBy(oldList, id, thing.*id);
      AddReward(token, thing.*id, thing.token - (old ? old->token : 0));
      if (thing.token_gold <= 0) continue;
      // token_gold is taken whole, not as a difference from before.
      AddReward(gold, thing.*id, thing.token_gold);
      tokenGold += thing.token_gold;
    }
  };
  addTokens(after.heros, &Hero::hero_id, before.heros, RewardType::HeroToken, RewardType::HeroTokenGold);
  addTokens(after.items, &Item::item_id, before.items, RewardType::ItemToken, RewardType::ItemTokenGold);

  AddElements(before, after);
  for (size_t i = after.rooms.size(); i-- > 0;)
    if (const auto old = before.GetRoom(after.rooms[i]->room_id)) AddNewRoomItems(*old, *after.rooms[i]);
  // This must follow both addTokens calls, which fill tokenGold. If gold goes from 100 to 180 and
  // 30 came from tokens, 50 is listed here.
  AddReward(RewardType::Gold, 0, after.gold - tokenGold - before.gold);
}

}  // namespace Veltharn
