// Tabs of which one is chosen.
//
//   <Include file="ui/tabs" id="tabs"> <TabHandler/> <Include file="ui/tab" label="30201"/> .. </Include>
#pragma once
#include "core/ui/BaseButton.h"
#include "engine/Signal.h"

namespace Veltharn {

class TabButton : public BaseButton {
 public:
  engine::Ref<engine::Image> _targetImage;  // its own, unless set
  engine::Ref<engine::Node> _checkImage;    // shown while chosen
  engine::SpriteRef tabOnSprite = nullptr, tabOffSprite = nullptr;
  engine::ImageMaterial greyScale = engine::ImageMaterial::None;  // of one that is not chosen
  FIELDS(BaseButton, _targetImage, _checkImage, tabOnSprite, tabOffSprite, greyScale)

  int tabIndex = 0;
  engine::Signal<int> onClicked;
  void UpdateUI(int idx);

  void OnCreate() override;

 protected:
  void OnButtonClicked() override {
    if (_interactable) onClicked(tabIndex);
  }
};

class TabHandler : public engine::Component {
 public:
  std::vector<engine::Ref<TabButton>> group;  // the tabs below its node, unless set
  FIELDS(Component, group)

  engine::Signal<int> onNotify;  // the player chose a tab, perhaps the same again
  void UpdateUI(int idx);        // shows a choice without telling anybody
  void UpdateTabGroup(int idx);
  void SetInteractable(int idx, bool flag);

  void OnCreate() override { Initialized(); }

 private:
  void Initialized();
  bool _isEventSetting = false;
};

}  // namespace Veltharn
