#pragma once
#include "engine/Node.h"

namespace Veltharn::Run::UI {

// A tutorial's speech balloon, and the mark that points at something.
class TutorialHud : public engine::Component {
 public:
  enum class HighlightType { None, Score, Jump, Dash, Inven1, Inven2, Obstacle };

  void ShowTalk(int localId);
  void HideTalk(bool withoutTween);
  void UpdateTalkPos(engine::Node* heroViewTr);
  void ShowHighlight(HighlightType type, engine::Node* pivot, bool setRotation);
  void HideHighlight();
  void UpdateObstacleHighlight(engine::Node* obstacleTr);
  void ResetHud();
};

}  // namespace Veltharn::Run::UI
