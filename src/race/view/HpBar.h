/*
 * Declares how one runner's bar is fed: the caller pushes in each value when it changes, and shows
 * and hides the extras in pairs of calls.
 */
#pragma once
#include <string>

#include "race/setup/RandomBoxData.h"

namespace Veltharn::Run::UI {

using engine::Node;
using engine::Ref;

// The bar over a runner's head. It follows its anchor.
class HpBar : public engine::Component {
 public:
  void SetAnchor(Node* anchor);
  void Show(bool onOff);
  void Clear();
  void SetHpRatio(float ratio);
  void SetSkillRatio(float ratio);
  void SetSkillCount(int count);
  void SetDashCount(int count);
  void SetCountry(const std::string& country);

  void SetEmoticon(int emojiId);
  void HideEmoticon();
  bool ShowRandomBoxItem(const Setting::RandomBoxData* iconData, int itemType);
  void HideRandomBoxItem();
  float GetItemButtonFxDelay() const;
};

}  // namespace Veltharn::Run::UI
