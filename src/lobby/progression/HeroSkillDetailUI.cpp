#include "core/tables/DbHero.h"
#include "core/tables/DbHeroSkillLv.h"
#include "lobby/progression/ElementNeedItemUI.h"

namespace Veltharn::Outgame {

// A hero's skill item: made and raised with elements and gold, and some luck.
class HeroSkillDetailUI : public ListedPresenter {
 public:
  Ref<ElementNeedItemUI> itemTemplate;
  Ref<Node> contentRect;
  FIELDS(Presenter, itemTemplate, contentRect)

  bool Enter(int hero_id, bool) override {
    _heroId = hero_id;
    return Open();
  }
  void Exit(bool forced) override {
    if (forced || !_elementDic.HideAllToolTip()) Close();
  }
  void OnPressBackButton() override { Exit(true); }
  void UpdateUI() override {
    _elementDic.Set(itemTemplate, contentRect, DbHero::instance().GetSkillElements(_heroId),
                    [this](ElementNeedItemUI& row, int id) { row.Enter(id, 0, _heroId, 0, 0, false); });
    Presenter::UpdateUI();
  }
  void OnSkillLevelUp();
  void HideAllToolTip() { _elementDic.HideAllToolTip(); }

  int HeroId() const { return _heroId; }
  std::shared_ptr<Hero> Model() const { return Data().GetUserHero(_heroId); }  // null: not owned
  int Level() const { return Model() ? Model()->GetSkillLevel() : 0; }
  int LevelUpCost() const { return DbHeroSkillLv::instance().GetLevelUpCost(Level()); }
  bool IsEnoughGold() const { return Data().user()->gold >= LevelUpCost(); }

 protected:
  void Release() override { HideAllToolTip(); }

 private:
  int _heroId = 0;
  ElementRows _elementDic;
};

class HeroSkillDetailView : public ViewOf<HeroSkillDetailUI> {
 public:
  Ref<Image> itemImage, abilityIconImage;
  Ref<UiLabel> levelLabel, speedLabel, itemEffectLabel, itemDescLabel, itemNameLabel, itemLevelUpLabel,
      itemUpgradeLabel, percentageLabel;
  Ref<ClickButton> frameButton, levelUpButton, maxLevelButton;
  Ref<ExitButton> backgroundButton, exitButton;
  Ref<Node> levelGroupObj;
  FIELDS(View, itemImage, abilityIconImage, levelLabel, speedLabel, itemEffectLabel, itemDescLabel,
         itemNameLabel, itemLevelUpLabel, itemUpgradeLabel, percentageLabel, frameButton, levelUpButton,
         maxLevelButton, backgroundButton, exitButton, levelGroupObj)

  void Initialized() override {
    ExitBy(backgroundButton, exitButton);
    Click(frameButton, &HeroSkillDetailUI::HideAllToolTip);
    Click(levelUpButton, &HeroSkillDetailUI::OnSkillLevelUp);
  }
  void UpdateUI() override {
    const int id = _presenter->HeroId(), level = _presenter->Level();
    const auto hero = _presenter->Model();
    const bool max = hero && hero->IsMaxSkillLevel();
    levelLabel->SetText(UIHelper::GetLevelText(level, 32));
    levelGroupObj->SetActive(level > 0);
    speedLabel->SetText(level < 1 ? "-" : UIHelper::GetSkillAdditiveSpeedValueText(id, level));
    itemEffectLabel->SetText(level < 1 ? "-" : UIHelper::GetSkillAbilityValueText(id, level));
    itemDescLabel->SetText(UIHelper::GetHeroSkillItemDesc(id));
    itemNameLabel->SetText(UIHelper::GetHeroSkillItemName(id));
    itemImage->SetSprite(UIHelper::GetHeroSkillItemSprite(id));
    itemImage->material = hero ? engine::ImageMaterial::None : engine::ImageMaterial::Grey;
    abilityIconImage->SetSprite(UIHelper::GetHeroSkillItemAbilitySprite(id));
    itemLevelUpLabel->SetText(UIHelper::GetLocalText(level > 0 ? 3044 : 3043));
    itemUpgradeLabel->SetText(UIHelper::GetPriceText(_presenter->LevelUpCost(), !_presenter->IsEnoughGold()));
    levelUpButton->node().SetActive(!max);
    levelUpButton->SetInteractable(hero != nullptr);
    maxLevelButton->node().SetActive(max);
    percentageLabel->SetText(max ? UIHelper::GetLocalText(3035)
                                 : UIHelper::GetLocalText(4409, DbHeroSkillLv::instance().GetFloat(
                                                                    level, DbHeroSkillLv_Float::chance)));
  }
};

COMPONENT(HeroSkillDetailUI)
COMPONENT(HeroSkillDetailView)

void HeroSkillDetailUI::OnSkillLevelUp() {
  const auto hero = Model();
  if (!hero || hero->IsMaxSkillLevel()) return;
  if (!IsEnoughGold()) {
    const auto closeOthers = [] {
      Lobby().HideHeroDetail();
      Lobby().HideDeck();
    };
    return OfferShop(3242, closeOthers, false);
  }
  if (!hero->IsEnoughSkillLevelUpElement())
    return Lobby().ShowElementPurchase(_heroId, hero->GetSkillLevelUpElements());

  Request([this](auto answer) { Data().HeroSkillLevelUp(_heroId, answer); },
          [id = _heroId, before = Level()] {
            Lobby().Redraw();
            const auto now = Data().GetUserHero(id);
            Lobby().ShowHeroSkillLevelUpResult(id, now && now->GetSkillLevel() > before, before > 0);
            Lobby().OnUserMoneyChanged();
          });
}

void OutgameController::ShowHeroSkillDetail(int hero_id) { Show<HeroSkillDetailUI>({}, hero_id); }
void OutgameController::HideHeroSkillDetail() { Screen<HeroSkillDetailUI>()->Exit(true); }
void OutgameController::UpdateHeroSkillDetail() { Update<HeroSkillDetailUI>(); }

}  // namespace Veltharn::Outgame
