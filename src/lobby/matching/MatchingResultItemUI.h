// Rows that show how one runner did in a past race. Templates: lobby/result_rows and result_cells.
#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

class MatchingResultItemUI : public Presenter {
 public:
  bool Enter(const IngameUserData& data, bool) {
    _model = data;
    return Open();
  }
  const IngameUserData& Model() const { return _model; }

 private:
  IngameUserData _model;
};

std::string GetResultText(bool win);

// A past race with all its runners or, when the device does not have it, with the player alone.
IngamePlayData RaceOf(const StageUserRecord& record, bool league);

class SoloMatchingResultItemUI : public MatchingResultItemUI {};
class TeamMatchingResultItemUI : public MatchingResultItemUI {};

}  // namespace Veltharn::Outgame
