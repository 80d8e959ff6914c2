#include "core/ui/TabHandler.h"

namespace Veltharn {

WIDGET(TabButton)
COMPONENT(TabHandler)

void TabButton::OnCreate() {
  BaseButton::OnCreate();
  if (!_targetImage) _targetImage = Get<engine::Image>();
}

void TabButton::UpdateUI(int idx) {
  const bool on = idx == tabIndex;
  if (const engine::SpriteRef sprite = on ? tabOnSprite : tabOffSprite) _targetImage->SetSprite(sprite);
  _targetImage->material = on ? engine::ImageMaterial::None : greyScale;
  _checkImage->SetActive(on);
}

void TabHandler::Initialized() {
  if (std::exchange(_isEventSetting, true)) return;
  if (group.empty())
    for (TabButton* tab : node().Collect<TabButton>(true)) group.push_back(tab);
  for (size_t i = 0; i < group.size(); ++i) {
    group[i]->tabIndex = static_cast<int>(i);
    group[i]->onClicked.Add(this, [this](int idx) { UpdateTabGroup(idx); });
  }
}

void TabHandler::UpdateUI(int idx) {
  Initialized();
  for (const auto& tab : group) tab->UpdateUI(idx);
}

void TabHandler::UpdateTabGroup(int idx) {
  UpdateUI(idx);
  onNotify(idx);
}

void TabHandler::SetInteractable(int idx, bool flag) {
  Initialized();
  if (idx >= 0 && idx < std::ssize(group)) group[idx]->SetInteractable(flag);
}

}  // namespace Veltharn
