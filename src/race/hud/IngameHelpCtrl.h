#pragma once
#include "engine/Node.h"

namespace Veltharn {

// What a help panel can show as a small race that runs by itself.
enum class IngameHelpType {
  ItemBattle,
  Booster,
  Supersizing,
  Wing,
  Siren,
  Missile1,
  Missile2,
  Thunderbolt,
  Snowball,
  UFO,
  SpeedBattle
};

class IIngameHelpPlayer {
 public:
  virtual ~IIngameHelpPlayer() = default;
  virtual void Play(IngameHelpType helpType) = 0;
  virtual void Stop() = 0;
};

// The place of the demo in a help panel. Its player registers when it is first shown.
class IngameHelpCtrl : public engine::Component {
 public:
  engine::Ref<engine::Node> _playerGo;
  FIELDS(Component, _playerGo)

  void Play(IngameHelpType helpType, engine::Node* viewRect);
  void Stop();
  IngameHelpType GetHelpType() const { return _helpType; }
  engine::Node* GetViewRect() const { return _viewRect.get(); }
  void SetPlayer(IIngameHelpPlayer* player) { _player = player; }

 private:
  IngameHelpType _helpType = IngameHelpType::ItemBattle;
  engine::Ref<engine::Node> _viewRect;
  engine::Ref<IIngameHelpPlayer> _player;
};

}  // namespace Veltharn
