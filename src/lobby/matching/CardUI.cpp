/*
 * Draws one hero or item as a card and passes presses on to whoever listens. At each update the
 * presenter's model and selected flag decide what is shown. The buttons send the model's id
 * through the presenter's signals, so what a press means is up to the list that holds the card.
 */
#include "lobby/matching/CardUI.h"

#include "engine/Tween.h"

namespace Veltharn::Outgame {

class CardView : public ViewOf<CardUI> {
 public:
  Ref<UiLabel> nameLabel, levelLabel;
  Ref<GaugeHandler> gaugeHandler;
  Ref<Image> cardImage, picture;
  Ref<ClickButton> selectButton, equipButton, infoButton;
  Ref<Node> unlockGroup, lockGroup, equipObj, selectObject, maxObject, upgradeArrowObj, redDotObj;
  FIELDS(View, nameLabel, levelLabel, gaugeHandler, cardImage, picture, selectButton, equipButton, infoButton,
         unlockGroup, lockGroup, equipObj, selectObject, maxObject, upgradeArrowObj, redDotObj)

  void Initialized() override {
    Click(selectButton, [](CardUI& card) { card.onSelected(card.Model().id); });
    Click(equipButton, [](CardUI& card) { card.onEquip(card.Model().id); });
    Click(infoButton, [](CardUI& card) { card.onInfo(card.Model().id); });
  }
  void UpdateUI() override {
    const Collectible& thing = _presenter->Model();
    nameLabel->SetText(thing.name);
    levelLabel->SetText(UIHelper::GetLevelText(thing.level));
    gaugeHandler->Set(thing.tokens, thing.needed, thing.isMax);
    // A thing not owned gets frame 0 whatever its grade, a grey picture, and the lock instead of
    // the gauge and the equip button.
    cardImage->SetSprite(UIHelper::GetCardFrame(thing.owned ? thing.grade : 0));
    picture->SetSprite(thing.picture);
    picture->material = thing.owned ? engine::ImageMaterial::None : engine::ImageMaterial::Grey;

    unlockGroup->SetActive(thing.owned);
    gaugeHandler->node().SetActive(thing.owned);
    lockGroup->SetActive(!thing.owned);
    equipObj->SetActive(thing.inDeck);
    Select(_presenter->IsSelected());
    equipButton->node().SetActive(thing.owned);
    maxObject->SetActive(thing.isMax);
    upgradeArrowObj->SetActive(thing.grows);
    redDotObj->SetActive(thing.hasNews);
  }

 private:
  void Select(bool on) {
    // The object's own state serves as the memory of the last call. Without this test each update
    // of the list would start the scaling again.
    if (selectObject->activeSelf() == on) return;
    selectObject->SetActive(on);
    // A scaling still under way would otherwise run on and could leave a card that was let go at
    // 1.05.
    engine::StopTweens(&node());
    if (on)
      engine::ScaleTo(node(), Vec2{1.05f, 1.05f}, 0.1f).SetEase(engine::Ease::Linear);
    else
      node().SetLocalScale(1);
  }
};

COMPONENT(CardUI)
COMPONENT(CardView)

}  // namespace Veltharn::Outgame
