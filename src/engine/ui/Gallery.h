// Shows every widget at work: ./play --scene gallery
#pragma once
#include "engine/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiParticles.h"

namespace Veltharn::engine {

class Gallery : public Component {
 public:
  // Found by the names that the scene gives them.
  Ref<Button> like, row;
  Ref<Label> likes, level, greeting, bubble;
  Ref<Slider> volume;
  Ref<InputField> name;
  Ref<ScrollView> list;
  Ref<UiParticles> sparks;
  Ref<Node> hero, wheel;
  Ref<Graphic> glow;
  FIELDS(Component, like, row, likes, level, greeting, bubble, volume, name, list, sparks, hero, wheel, glow)

  void OnStart() override;

 private:
  int count_ = 0;
};

}  // namespace Veltharn::engine
