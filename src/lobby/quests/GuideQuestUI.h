#pragma once
#include "lobby/framework/Presenter.h"

namespace Veltharn::Outgame {

// The strip on the hub that leads a newcomer from one thing to the next. The hub opens it (`Open` also draws
// it anew) and closes it.
class GuideQuestUI : public Presenter {
 public:
  int Step() const;
  bool HasGuideQuest() const;  // false after the last step
  bool CanCompleteGuideQuest() const { return GetGuideQuestComplete(Step()); }

  static bool GetGuideQuestComplete(int step);
  static int CurrentCount(int step);
  static int TargetCount(int step);
  static void MoveQuestLocation(int step);  // to where it can be done

  void Exit(bool) override { Close(); }
  void UpdateUI() override;
  void OnCompleteQuest();
};

}  // namespace Veltharn::Outgame
