// Small things that several widgets of the HUD do alike.
#pragma once
#include "core/ui/UIHelper.h"
#include "engine/ui/Image.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::UI {

using engine::Image;
using engine::Node;
using engine::Ref;
using engine::SpriteRef;

// Unscaled seconds of the match clock: stands still during a pause.
inline float RaceTime() { return Setting::GlobalHandler::instance().GetTime(true); }

// Null outside the list.
template <class T>
const T* At(const std::vector<T>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? &list[index] : nullptr;
}

// Null for a missing widget.
template <class T>
Node* NodeOf(const Ref<T>& widget) {
  return widget ? &widget->node() : nullptr;
}

// How many of a row of marks are lit.
inline void ShowCount(const std::vector<Ref<Image>>& marks, int count) {
  for (int i = 0; i < static_cast<int>(marks.size()); ++i) marks[i]->SetEnabled(i < count);
}

inline void ShowFlag(Image& image, const std::string& country) {
  const SpriteRef flag = UIHelper::GetCountryIcon(country);
  if (flag) image.SetSprite(flag);
  image.SetEnabled(flag != nullptr);
}

}  // namespace Veltharn::Run::UI
