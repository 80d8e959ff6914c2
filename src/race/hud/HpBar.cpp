/*
 * Fills in the bar over a runner and keeps it in place. The setters for counts remember what is
 * shown and skip repeated values, while the position is worked out anew before each draw. Clear
 * brings the changing parts back to their start but leaves the flag and the health sprite.
 */
#include "race/hud/HpBar.h"

#include "core/ui/UiLabel.h"
#include "engine/ui/Canvas.h"
#include "race/hud/HudTools.h"

namespace Veltharn::Run::UI {

COMPONENT(HpBar)

void HpBar::SetView(Ref<engine::Camera> camera, Node* canvasRect) {
  _camera = std::move(camera);
  _canvasRect = canvasRect;
}

void HpBar::OnPreDraw() {
  // Without a camera, a canvas or an anchor the bar stays where it is.
  if (!_camera || !_canvasRect || !_anchor) return;
  const engine::Vec2 screen = _camera->ToScreen(_anchor->position());
  // The anchor's world position goes to the screen first and from there into the canvas, in whose
  // space the bar is placed.
  node().SetLocalPosition(engine::Vec3(engine::Canvas::ToLocal(*_canvasRect, screen)));
}

void HpBar::Clear() {
  SetHpRatio(1);
  SetSkillRatio(0);
  SetSkillCount(0);
  SetDashCount(0);
  HideEmoticon();
  HideRandomBoxItem();
}

void HpBar::SetSkillCount(int count) {
  if (std::exchange(_shownSkillCount, count) == count) return;
  // At zero the label is only hidden. Its old text stays, but any later count above zero either
  // differs from the 0 remembered here and is written, or is no change.
  if (count > 0) _skillCount->SetText(std::to_string(count));
  _skillCount->SetEnabled(count > 0);
}

void HpBar::SetDashCount(int count) {
  if (std::exchange(_shownDashCount, count) != count) ShowCount(_dash, count);
}

void HpBar::SetCountry(const std::string& country) { ShowFlag(*_country, country); }

void HpBar::SetEmoticon(int emojiId) {
  if (emojiId > 0) _emoji->Show(emojiId);
}

void HpBar::HideEmoticon() {
  _emoticon->SetEnabled(false);
  _emoticonBg->SetEnabled(false);
  _emoji->Hide();
}

bool HpBar::ShowRandomBoxItem(const Setting::RandomBoxData* iconData, int itemType) {
  if (!_randomBoxItem || !_randomBoxItemFx || !iconData) return false;
  const engine::SpriteRef icon = iconData->GetButtonIcon(static_cast<Setting::ItemType>(itemType));
  // An item without an icon starts no effect, and the caller learns it from the result.
  if (!icon) return false;
  _randomBoxItem->SetSprite(icon);
  _randomBoxItemFx->StartTween();
  return true;
}

float HpBar::GetItemButtonFxDelay() const {
  // A bar that lacks the widgets for the item has no effect to wait for, so the delay is 0.
  return _randomBoxItem && _randomBoxItemFx ? _randomBoxItemFx->itemButtonFxDelay : 0;
}

}  // namespace Veltharn::Run::UI
