#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// One hero, owned or not. From here he grows.
class HeroInfoUI : public ListedPresenter {
 public:
  bool Enter(int hero_id, bool forced) override;
  void Exit(bool) override { Close(); }  // also while a level-up is under way

  void OnSkillItemShow() { Lobby().ShowHeroSkillDetail(_heroId); }
  void OnLevelUp();

  int HeroId() const { return _heroId; }
  std::shared_ptr<Hero> Model() const { return Data().GetUserHero(_heroId); }  // null: not owned
  int DbGrade() const { return DbHero::instance().GetGrade(_heroId); }
  int Level() const { return Model() ? Model()->GetLevel() : 1; }
  int LevelUpPrice() const { return DbHeroLv::instance().GetGold(Level(), DbGrade()); }
  bool IsEnoughGold() const { return LevelUpPrice() <= Data().user()->gold; }

 protected:
  void Release() override { _heroId = 0; }

 private:
  int _heroId = 0;
};

class HeroInfoView : public ViewOf<HeroInfoUI> {
 public:
  Ref<UiLabel> heroName, heroPassiveNameLabel, heroPassiveDescLabel, skillLevelLabel, heroLevelLabel,
      levelUpCostLabel, heroHpLabel, heroAbilityLabel;
  Ref<Image> skillItemImage, abilityImage, skillDescImage, cardImage;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  Ref<GaugeHandler> levelGauge;
  Ref<ExitButton> backgroundButton, closeButton;
  Ref<ClickButton> skillItemButton, levelUpButton, maxButton;
  Ref<Animator> heroAnimator;
  Ref<Node> levelObject, redDotObj, upgradeArrowObj;
  FIELDS(View, heroName, heroPassiveNameLabel, heroPassiveDescLabel, skillLevelLabel, heroLevelLabel,
         levelUpCostLabel, heroHpLabel, heroAbilityLabel, skillItemImage, abilityImage, skillDescImage,
         cardImage, rarityLabels, levelGauge, backgroundButton, closeButton, skillItemButton, levelUpButton,
         maxButton, heroAnimator, levelObject, redDotObj, upgradeArrowObj)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(skillItemButton, &HeroInfoUI::OnSkillItemShow);
    Click(levelUpButton, &HeroInfoUI::OnLevelUp);
  }
  void UpdateUI() override;
};

COMPONENT(HeroInfoUI)
COMPONENT(HeroInfoView)

// --------------------------------------------------------------------------------------------- the widgets

void HeroInfoView::UpdateUI() {
  const int id = _presenter->HeroId(), level = _presenter->Level(), grade = _presenter->DbGrade();
  const std::shared_ptr<Hero> hero = _presenter->Model();
  const bool max = hero && hero->IsMaxLevel(), grows = hero && hero->IsEnoughToken();

  heroName->SetText(UIHelper::GetHeroName(id));
  heroAnimator->SetInteger("HeroId_n", id);
  heroLevelLabel->SetText(UIHelper::GetLevelText(level, 26));
  levelObject->SetActive(hero != nullptr);
  cardImage->SetSprite(UIHelper::GetCardFrame(hero ? grade : 0));
  for (size_t i = 0; i < rarityLabels.size(); ++i)
    rarityLabels[i]->SetActive(grade == static_cast<int>(i) + 1);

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

  levelGauge->Set(hero ? hero->GetCurrentToken() : 0, hero ? hero->GetCurrentLevelUpToken() : 100, max);
  levelUpCostLabel->SetText(UIHelper::GetPriceText(_presenter->LevelUpPrice(), !_presenter->IsEnoughGold()));
  levelUpButton->SetInteractable(grows);
  levelUpButton->node().SetActive(!max);
  maxButton->node().SetActive(max);
  upgradeArrowObj->SetActive(grows && !max);
}

// ------------------------------------------------------------------------------------------ what it can do

bool HeroInfoUI::Enter(int hero_id, bool) {
  if (hero_id < 1) return false;
  _heroId = hero_id;
  return Open();
}

void HeroInfoUI::OnLevelUp() {
  if (!IsEnoughGold()) return OfferShop(3242, [] { Lobby().HideDeck(); });
  const auto hero = Model();
  if (!hero) return;
  Request([this](auto answer) { Data().HeroLevelUp(_heroId, answer); },
          [this, id = _heroId, had = hero->GetCurrentToken(), needed = hero->GetCurrentLevelUpToken()] {
            UpdateUI();
            OutgameController& lobby = Lobby();
            lobby.ShowHeroLevelUp(id, had, needed);
            lobby.UpdateDeck();
            lobby.UpdateLobby();
            lobby.UpdateDeckConfig();
            lobby.UpdateRizUdeDeckConfig();
            lobby.OnContributionValueChanged();
            lobby.OnUserMoneyChanged();
          });
}

void OutgameController::ShowHeroDetail(int hero_id) { Show<HeroInfoUI>({}, hero_id); }
void OutgameController::HideHeroDetail() { Hide<HeroInfoUI>(); }
void OutgameController::UpdateHeroDetail() { Update<HeroInfoUI>(); }

}  // namespace Veltharn::Outgame
