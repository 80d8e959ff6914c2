#pragma once
#include <random>

#include "core/user/User.h"

namespace Veltharn {

// Owns everything, and has recorded runs of opponents: 1 MB as text.
inline User LargeUser() {
  User user;
  const auto fill = []<class T>(std::vector<std::shared_ptr<T>>& list, int count) {
    for (int i = 0; i < count; ++i) list.push_back(std::make_shared<T>());
  };
  fill(user.heros, 24);
  fill(user.items, 24);
  fill(user.elements, 40);
  fill(user.records, 20);
  fill(user.best_records, 400);
  fill(user.quests, 30);
  std::mt19937 random(1);
  for (int i = 0; i < 5; ++i) {
    auto player = std::make_shared<StagePlayerRecord>();
    for (int n = 0; n < 180'000; ++n) player->play_data += "ABCDEFGHabcdefgh0123456789+/"[random() % 28];
    user.record.players.push_back(player);
  }
  return user;
}

}  // namespace Veltharn
