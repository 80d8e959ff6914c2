/*
 * Puts a tutorial's speech balloon and pointing mark onto other nodes. Both go through Place,
 * which turns the target's world position into the space of the moved node's parent and adds a set
 * offset. The balloon is then held inside this node's box, the mark is not. No target is
 * remembered, so callers pass it again whenever it has moved.
 */
#include "race/hud/TutorialHud.h"

namespace Veltharn::Run::UI {

COMPONENT(TutorialHud)

// On another node, wherever the two hang. It keeps its own depth.
static void Place(Node& object, const Node& pivot, Vec2 offset) {
  const Vec2 place =
      object.parent() ? object.parent()->ToLocal(pivot.position()).xy() : pivot.position().xy();
  object.SetLocalPosition(place + offset);
}

void TutorialHud::OnCreate() {
  HideTalk(true);
  HideHighlight();
}

void TutorialHud::HideTalk(bool withoutTween) {
  if (withoutTween)
    _talk->node().SetActive(false);
  else
    _talk->Exit();
}

void TutorialHud::UpdateTalkPos(Node* heroViewTr) {
  if (!_talk || !_talk->node().active()) return;
  if (!heroViewTr || !heroViewTr->active()) return _talk->Exit();
  Node& talk = _talk->node();
  Place(talk, *heroViewTr, _talkOffset);
  // A jump must not carry it out of the window.
  constexpr Vec2 Margin{20, 20};
  const engine::Box window = node().box();
  // These limits are for the balloon's origin, not its edges. With a window from -400 to 400 and a
  // balloon box from -100 to 100, low is -280 and high is 280, so a place of 350 becomes 280.
  const Vec2 low = window.min + Margin - talk.box().min, high = window.max() - Margin - talk.box().max(),
             place = talk.localPosition().xy();
  // A balloon too big for the window makes low exceed high, which std::clamp forbids; raising high
  // to low pins it to the low edge.
  talk.SetLocalPosition(Vec2{std::clamp(place.x, low.x, std::max(low.x, high.x)),
                             std::clamp(place.y, low.y, std::max(low.y, high.y))});
}

const TutorialHud::HighlightOffset& TutorialHud::OffsetOf(HighlightType type) const {
  static const HighlightOffset none;
  switch (type) {
    case HighlightType::Score:
      return _scoreHighlightOffset;
    case HighlightType::Jump:
      return _jumpHighlightOffset;
    case HighlightType::Dash:
      return _dashHighlightOffset;
    case HighlightType::Inven1:
      return _invenHighlightOffset1;
    case HighlightType::Inven2:
      return _invenHighlightOffset2;
    case HighlightType::Obstacle:
      return _obstacleHighlightOffset;
    default:
      return none;
  }
}

void TutorialHud::ShowHighlight(HighlightType type, Node* pivot, bool setRotation) {
  if (!_highlight) return;
  if (!pivot || !pivot->active()) return HideHighlight();
  const HighlightOffset& place = OffsetOf(type);
  Place(*_highlight, *pivot, place.offset);
  // Otherwise the mark keeps the angle it had last.
  if (setRotation && type != HighlightType::None)
    _highlight->SetLocalRotation(engine::Quat::AboutZ(place.angle_z));
  _highlight->SetActive(true);
}

// Moves the mark that is showing without asking for its type, and leaves its angle alone.
void TutorialHud::UpdateObstacleHighlight(Node* obstacleTr) {
  if (_highlight && _highlight->active() && obstacleTr)
    Place(*_highlight, *obstacleTr, _obstacleHighlightOffset.offset);
}

void TutorialHud::ResetHud() {
  HideTalk(false);
  HideHighlight();
}

}  // namespace Veltharn::Run::UI
