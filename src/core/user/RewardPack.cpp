/*
 * Parses reward cells of the tables and picks one kind to represent a pack.
 */
#include "core/user/RewardPack.h"

#include "core/tables/JsonCell.h"

namespace Veltharn {

// An empty cell returns null with readable still true, so callers can tell it from a damaged one.
std::shared_ptr<const RewardPack> RewardPack::MakeFromDbJson(std::string_view dbJson, bool* readable) {
  if (readable) *readable = true;
  if (IsNullCell(dbJson)) return nullptr;
  auto pack = std::make_shared<RewardPack>();
  if (engine::FromJson(UndoubleQuotes(dbJson), *pack)) return pack;
  if (readable) *readable = false;
  return nullptr;
}

// The first match wins, so the order is the priority: a pack of 100 gold and a hero shows as Gold.
// BoxKey is also the answer for a pack with none of the kinds tested.
RewardType RewardPack::GetRewardType() const {
  if (season_pass) return RewardType::SeasonPass;
  if (gold_max > 0 || gold > 0) return RewardType::Gold;
  if (gem_max > 0 || gem > 0) return RewardType::Gem;
  if (dust_max > 0 || dust > 0) return RewardType::Dust;
  if (!hero_tokens.empty() || !heros.empty()) return RewardType::HeroToken;
  if (!item_tokens.empty() || !item_token.info.empty() || !items.empty()) return RewardType::ItemToken;
  if (!type_elements.empty() || !elements.empty()) return RewardType::Element;
  if (!emojis.empty()) return RewardType::Emoji;
  if (!roomItems.empty()) return RewardType::RoomItem;
  return RewardType::BoxKey;
}

}  // namespace Veltharn
