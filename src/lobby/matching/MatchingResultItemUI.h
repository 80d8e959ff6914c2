// Rows that show how one runner did in a past race. Their templates: lobby/result_rows#solo and #team.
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

class SoloMatchingResultItemUI : public MatchingResultItemUI {};
class TeamMatchingResultItemUI : public MatchingResultItemUI {};

}  // namespace Veltharn::Outgame
