/*
 * Keeps the attack log's players by value; the number of coplayers must be set before their data,
 * because SetCoplayerData ignores an index without a slot and GetPlayerData answers null for it.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/Machine.h"

namespace Veltharn::Run::Setting {

// Names and pictures for the attack log: the user and one slot for each recorded opponent.
struct AttackLogData {
  struct Player {
    engine::SpriteRef icon = nullptr;
    std::string name;
    bool isUser = false, teamMember = false;
  };
  Player _user;
  std::vector<Player> _coplayers;

  void SetMyData(engine::SpriteRef icon, std::string name) { _user = {icon, std::move(name), true, true}; }
  // A negative count leaves no slots. Resizing can move them, so don't keep a pointer from
  // GetPlayerData across this call.
  void SetCoplayerCount(int count) { _coplayers.resize(count > 0 ? count : 0); }
  void SetCoplayerData(int index, engine::SpriteRef icon, std::string name, bool teamMember) {
    if (index >= 0 && index < static_cast<int>(_coplayers.size()))
      _coplayers[index] = {icon, std::move(name), false, teamMember};
  }
  const Player& GetMyData() const { return _user; }
  const Player* GetPlayerData(int index) const {
    return index >= 0 && index < static_cast<int>(_coplayers.size()) ? &_coplayers[index] : nullptr;
  }
};

}  // namespace Veltharn::Run::Setting
