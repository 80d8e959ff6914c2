#pragma once
#include "core/user/IngameActionCount.h"
#include "engine/ui/Image.h"
#include "race/hud/ScoreLabel.h"

namespace Veltharn::Run::UI {

using engine::Image;
using engine::Node;
using engine::Ref;
using engine::SpriteRef;

// One reward of a race: gold, or an element in its frame.
class IngameResultReward : public engine::Component {
 public:
  Ref<Image> _icon, _mainFrame, _bannerFrame;
  Ref<UiLabel> _gradeLabel;
  Ref<ScoreLabel> _count;
  Ref<Node> _elementFrameObj, _coinFrameObj;
  Ref<Node> _adRewardObj;
  FIELDS(Component, _icon, _mainFrame, _bannerFrame, _gradeLabel, _count, _elementFrameObj, _coinFrameObj,
         _adRewardObj)

  // Those for an ad count on from what is shown.
  void Show(SpriteRef sprite, int count) { ShowRow(sprite, count, false, false); }
  void ShowAdReward(SpriteRef sprite, int count) { ShowRow(sprite, count, false, true); }
  void ShowElement(int element_id, int count) { ShowElementRow(element_id, count, false); }
  void ShowAdElement(int element_id, int count) { ShowElementRow(element_id, count, true); }
  void Hide();

 private:
  void ShowElementRow(int element_id, int count, bool ad);
  void ShowRow(SpriteRef sprite, int count, bool element, bool ad);
};

class IngameResultRewardSet : public engine::Component {
 public:
  SpriteRef _coinSprite = nullptr;
  std::vector<Ref<IngameResultReward>> _rewards;  // as many as fit
  FIELDS(Component, _coinSprite, _rewards)

  void Show(int coin, const std::vector<std::pair<int, int>>& elementIdCount, bool isReceiveAdReward);
};

}  // namespace Veltharn::Run::UI
