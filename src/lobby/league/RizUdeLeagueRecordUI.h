#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// True, and says so, in a season's last minutes and after its end. Then the league closes.
bool IsSeasonShut();

// The player's last league race, as a part of the league's page: left, being settled, waiting to be looked
// at, or what came out.
class RizUdeLeagueRecordUI : public Presenter {
 public:
  void Exit(bool) override { Close(); }
  void ShowGameResultUI();

  std::shared_ptr<RizUde_League_Record> Record() const;  // null: none this season
  bool IsEndMatch() const;
  bool IsRewardable() const;  // its result has not been looked at yet
  int RestTime() const;       // until its result comes out
  IngamePlayData PlayData() const;
};

}  // namespace Veltharn::Outgame
