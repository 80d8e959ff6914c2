#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The heroes of the player's deck, standing in his room.
class LobbyHeroUI : public Presenter {
 public:
  static int SlotHeroID(int slot);  // 0: none
  void OnPressBackButton() override {}
};

class LobbyHeroView : public ViewOf<LobbyHeroUI> {
 public:
  struct Room {
    Ref<Node> heroGroup;
    std::vector<Ref<Animator>> heroAnimators;  // by slot of the deck
    std::vector<Ref<ClickButton>> heroButtons;
    FIELDS(engine::NoBase, heroGroup, heroAnimators, heroButtons)
  };
  std::vector<Room> rooms;  // by room, from 1 on
  FIELDS(View, rooms)

  void UpdateUI() override;
  void OnEnable() override;

 private:
  Room* CurrentRoom();
  engine::Routine ShowHeroes();
  engine::RoutineHandle _showing;
};

}  // namespace Veltharn::Outgame
