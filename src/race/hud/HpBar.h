/*
 * Declares the bar that hangs over a runner. Its owner gives it a view and an anchor, and then
 * sets health, skill, charges and flag as they change. OnPreDraw does the placing by itself.
 */
#pragma once
#include "engine/Camera.h"
#include "engine/ui/Slider.h"
#include "race/hud/IngameEmoji.h"
#include "race/hud/RandomBoxItemSequence.h"
#include "race/setup/RandomBoxData.h"

namespace Veltharn {
// The forward declaration is enough for the Ref below; HpBar.cpp includes the full type to use it.
class UiLabel;
}

namespace Veltharn::Run::UI {

using engine::Image;
using engine::Node;
using engine::Ref;

// The bar over a runner's head. It follows its anchor.
class HpBar : public engine::Component {
 public:
  Ref<Image> _hpImage;
  Ref<engine::Slider> _hpSlider, _skillSlider;  // 0..1
  Ref<UiLabel> _skillCount;
  // Lit from the front: with three marks, a count of 2 lights indices 0 and 1.
  std::vector<Ref<Image>> _dash;  // one for each charge
  Ref<Image> _emoticon, _emoticonBg;
  Ref<IngameEmoji> _emoji;
  Ref<Image> _randomBoxItem;
  Ref<RandomBoxItemSequence> _randomBoxItemFx;
  Ref<Image> _country;
  FIELDS(Component, _hpImage, _hpSlider, _skillSlider, _skillCount, _dash, _emoticon, _emoticonBg, _emoji,
         _randomBoxItem, _randomBoxItemFx, _country)

  void SetView(Ref<engine::Camera> camera, Node* canvasRect);  // what it needs to find its place
  // Takes effect at the next draw. With null the bar stops following and keeps its last place.
  void SetAnchor(Node* anchor) { _anchor = anchor; }
  void Show(bool onOff) { node().SetActive(onOff); }
  void Clear();
  void SetHpSprite(engine::SpriteRef sprite) { _hpImage->SetSprite(sprite); }
  void SetHpRatio(float ratio) { _hpSlider->SetValue(ratio); }
  void SetSkillRatio(float ratio) { _skillSlider->SetValue(ratio); }
  void SetSkillCount(int count);
  void SetDashCount(int count);
  void SetCountry(const std::string& country);

  // Ids of 0 and below are ignored; they do not hide an emoticon that is up.
  void SetEmoticon(int emojiId);
  void HideEmoticon();
  bool ShowRandomBoxItem(const Setting::RandomBoxData* iconData, int itemType);
  void HideRandomBoxItem() { _randomBoxItemFx->StopTween(); }
  float GetItemButtonFxDelay() const;

  void OnPreDraw() override;

 private:
  Ref<engine::Camera> _camera;
  Ref<Node> _canvasRect, _anchor;
  // No real count is -1, so the first call of each setter goes through even with 0.
  int _shownSkillCount = -1, _shownDashCount = -1;
};

}  // namespace Veltharn::Run::UI
