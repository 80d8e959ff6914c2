#pragma once
#include "engine/Fields.h"

namespace Veltharn {

enum class RewardType {
  Exp,
  Gold,
  Gem,
  BoxKey,
  Dust,
  Point,
  Mileage,
  SeasonPass,
  Emoji,
  RoomItem,
  HeroToken,
  ItemToken,
  HeroTokenGold,
  ItemTokenGold,
  Element,
  CirclePoint,
  Size
};

// One thing that the player got.
class Reward {
 public:
  Reward() = default;
  Reward(RewardType type, int id, int count) : _type(type), _id(id), _count(count) {}

  RewardType type() const { return _type; }
  int id() const { return _id; }  // of the emoticon, hero, item and so on; 0 for currencies
  int count() const { return _count; }
  void AddCount(int change) {
    if (change > 0) _count += change;
  }

 private:
  RewardType _type = RewardType::Exp;
  int _id = 0, _count = 0;
  FIELDS(engine::NoBase, _type, _id, _count)
};

}  // namespace Veltharn
