#include "lobby/progression/Growth.h"

namespace Veltharn::Outgame {

// One hero, owned or not. From here he grows.
class HeroInfoUI : public GrowthInfoUI<HeroGrowth> {
 public:
  bool Enter(int hero_id, bool) override {
    if (hero_id < 1) return false;
    _id = hero_id;
    return Open();
  }
  void Exit(bool) override { Close(); }  // also while a level-up is under way

  void OnSkillItemShow() { Lobby().ShowHeroSkillDetail(_id); }
  void OnLevelUp() {
    if (IsEnoughGold()) return RequestLevelUp();
    OfferShop(3242, [] { Lobby().HideDeck(); });
  }
};

class HeroInfoView : public GrowthInfoView<HeroInfoUI> {
 public:
  Ref<UiLabel> heroName, heroPassiveNameLabel, heroPassiveDescLabel, skillLevelLabel, heroLevelLabel,
      heroHpLabel, heroAbilityLabel;
  Ref<Image> skillItemImage, abilityImage, skillDescImage;
  Ref<ExitButton> closeButton;
  Ref<ClickButton> skillItemButton;
  Ref<Animator> heroAnimator;
  Ref<Node> levelObject, redDotObj, upgradeArrowObj;
  FIELDS(GrowthInfoView, heroName, heroPassiveNameLabel, heroPassiveDescLabel, skillLevelLabel,
         heroLevelLabel, heroHpLabel, heroAbilityLabel, skillItemImage, abilityImage, skillDescImage,
         closeButton, skillItemButton, heroAnimator, levelObject, redDotObj, upgradeArrowObj)

  void Initialized() override {
    GrowthInfoView::Initialized();
    ExitBy(closeButton);
    Click(skillItemButton, &HeroInfoUI::OnSkillItemShow);
  }
  void UpdateUI() override;
};

COMPONENT(HeroInfoUI)
COMPONENT(HeroInfoView)

void HeroInfoView::UpdateUI() {
  const int id = _presenter->Id(), level = _presenter->Level();
  const std::shared_ptr<Hero> hero = _presenter->Model();
  const bool max = hero && hero->IsMaxLevel(), grows = hero && !max && hero->IsEnoughToken();
  ShowGrowth(grows, max);
  upgradeArrowObj->SetActive(grows);

  heroName->SetText(UIHelper::GetHeroName(id));
  heroAnimator->SetInteger("HeroId_n", id);
  heroLevelLabel->SetText(UIHelper::GetLevelText(level, 26));
  levelObject->SetActive(hero != nullptr);

  const std::string hp = UIHelper::GetHeroHpValueText(id, level), ability = UIHelper::GetLevelText(level);
  heroHpLabel->SetText(grows ? UIHelper::GetUpgradeText(hp, UIHelper::GetHeroHpValueText(id, level + 1))
                             : hp);
  heroAbilityLabel->SetText(grows ? UIHelper::GetUpgradeText(ability, UIHelper::GetLevelText(level + 1))
                                  : ability);
  heroPassiveNameLabel->SetText(UIHelper::GetHeroSkillName(id));
  heroPassiveDescLabel->SetText(UIHelper::GetHeroSkillDesc(id));
  abilityImage->SetSprite(UIHelper::GetHeroAbilityIconSprite(id));
  skillDescImage->SetSprite(UIHelper::GetHeroSkillDescIcon(id));

  const bool skill = hero && hero->HasSkill();
  skillItemImage->SetSprite(UIHelper::GetHeroSkillItemSprite(id));
  skillItemImage->material = skill ? engine::ImageMaterial::None : engine::ImageMaterial::Grey;
  skillLevelLabel->SetText(skill ? UIHelper::GetLevelText(hero->GetSkillLevel()) : "");
  redDotObj->SetActive(hero && !skill && hero->CanSkillLevelUp());
}

void OutgameController::ShowHeroDetail(int hero_id) { Show<HeroInfoUI>({}, hero_id); }
void OutgameController::HideHeroDetail() { Hide<HeroInfoUI>(); }
void OutgameController::UpdateHeroDetail() { Update<HeroInfoUI>(); }

}  // namespace Veltharn::Outgame
