/*
 * Declares the tutorial overlay as two independent parts, a talk that enters and exits and a mark
 * that is simply switched on or off. ShowTalk and ShowHighlight bring them up, the two update
 * methods keep them on moving targets, and ResetHud puts both away.
 */
#pragma once
#include "core/ui/TutorialTalkingCloudUI.h"

namespace Veltharn::Run::UI {

using engine::Node;
using engine::Ref;
using engine::Vec2;

// A tutorial's speech balloon, and the mark that points at something.
class TutorialHud : public engine::Component {
 public:
  enum class HighlightType { None, Score, Jump, Dash, Inven1, Inven2, Obstacle };
  // The offset is added in the space of the mark's parent, after the target's position has been
  // brought there.
  struct HighlightOffset {
    Vec2 offset;
    float angle_z = 0;  // degrees
    FIELDS(engine::NoBase, offset, angle_z)
  };
  Ref<TutorialTalkingCloudUI> _talk;
  Ref<Node> _highlight;
  Vec2 _talkOffset;  // from the hero
  HighlightOffset _scoreHighlightOffset, _jumpHighlightOffset, _dashHighlightOffset, _invenHighlightOffset1,
      _invenHighlightOffset2, _obstacleHighlightOffset;
  FIELDS(Component, _talk, _highlight, _talkOffset, _scoreHighlightOffset, _jumpHighlightOffset,
         _dashHighlightOffset, _invenHighlightOffset1, _invenHighlightOffset2, _obstacleHighlightOffset)

  void ShowTalk(int localId) { _talk->Enter(localId); }
  void HideTalk(bool withoutTween);
  void UpdateTalkPos(Node* heroViewTr);
  void ShowHighlight(HighlightType type, Node* pivot, bool setRotation);
  void HideHighlight() { _highlight->SetActive(false); }
  void UpdateObstacleHighlight(Node* obstacleTr);
  void ResetHud();

  void OnCreate() override;

 private:
  // Gives a zero offset and angle for None, so a caller needs no check.
  const HighlightOffset& OffsetOf(HighlightType type) const;
};

}  // namespace Veltharn::Run::UI
