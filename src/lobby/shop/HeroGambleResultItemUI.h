/*
 * Carries one hero id and the amount gained from the caller to the view. The presenter only keeps
 * the two numbers; the view looks up the name, pictures and level when it paints.
 */
#pragma once
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// What the player gained of one hero.
class HeroGambleResultItemUI : public Presenter {
 public:
  // Both numbers are stored before Open(), so whatever it paints finds them in place.
  bool Enter(int hero_id, int amount, bool) {
    _heroId = hero_id;
    _amount = amount;
    return Open();
  }
  int HeroId() const { return _heroId; }
  int Amount() const { return _amount; }

 private:
  int _heroId = 0, _amount = 0;
};

class HeroGambleResultItemView : public ViewOf<HeroGambleResultItemUI> {
 public:
  Ref<UiLabel> heroNameLabel, heroLevelLabel, countLabel;
  Ref<Image> heroImage, heroTokenImage;
  Ref<GaugeHandler> levelGauge;
  Ref<Node> arrowObject;
  FIELDS(View, heroNameLabel, heroLevelLabel, countLabel, heroImage, heroTokenImage, levelGauge, arrowObject)

  void UpdateUI() override;
};

}  // namespace Veltharn::Outgame
