#include "core/SoundMngr.h"
#include "lobby/framework/OutgameHelper.h"
#include "lobby/progression/Growth.h"

namespace Veltharn::Outgame {

// A level gained: the tokens that it took run out, then a clip lets the new values appear.
class LevelUpUI : public ListedPresenter {
 public:
  Ref<Animator> levelUpAc;  // its trigger "Start"
  float gaugeDuration = 0.5f;
  FIELDS(Presenter, levelUpAc, gaugeDuration)

  bool Enter(int id, int maxToken, int currToken, bool forced);
  void UpdateUI() override {}  // what is shown goes on
  void Skip() { _time = gaugeDuration; }

  int Id() const { return _id; }
  int MaxToken() const { return _maxToken; }

 protected:
  void Activated() override { StartRoutine(StartLevelUp()); }
  void Deactivated() override { levelUpAc->ResetTrigger("Start"); }

 private:
  engine::Routine StartLevelUp();
  int _id = 0, _maxToken = 0;
  float _time = 0;
};

class LevelUpView : public ViewOf<LevelUpUI> {
 public:
  Ref<UiLabel> gaugeAmountLabel;
  Ref<engine::Slider> levelGauge;
  Ref<ClickButton> skipButton;
  Ref<ExitButton> closeButton;
  Ref<Image> cardImage;
  FIELDS(View, gaugeAmountLabel, levelGauge, skipButton, closeButton, cardImage)

  void Initialized() override {
    ExitBy(closeButton);
    Click(skipButton, &LevelUpUI::Skip);
  }
  void UpdateUI() override {
    const auto max = static_cast<float>(_presenter->MaxToken());
    levelGauge->SetMin(0);
    levelGauge->SetMax(max);
    UpdateGaugeAmount(max);
  }
  void UpdateGaugeAmount(float amount) {
    gaugeAmountLabel->SetText(UIHelper::GetSliderText(static_cast<int>(amount), _presenter->MaxToken()));
    levelGauge->SetValue(amount);
  }
};

bool LevelUpUI::Enter(int id, int maxToken, int, bool) {
  _id = id;
  _maxToken = maxToken;
  if (!Open()) return false;
  _view->UpdateUI();
  return true;
}

engine::Routine LevelUpUI::StartLevelUp() {
  if (!levelUpAc) co_return;
  const Ref<LevelUpView> view = Get<LevelUpView>();
  view->skipButton->node().SetActive(true);
  co_await engine::EndOfFrame{};
  SoundMngr::instance()->PlaySound(SoundType::BigCelebrate);
  for (_time = 0; _time < gaugeDuration; _time += engine::App::Get().time.delta) {
    view->UpdateGaugeAmount(static_cast<float>(_maxToken) * (1 - _time / gaugeDuration));
    co_await engine::NextFrame{};
  }
  view->UpdateGaugeAmount(0);
  levelUpAc->SetTrigger("Start");
  view->skipButton->node().SetActive(false);
}

// ------------------------------------------------------------------------------------------------- of a hero

class HeroLevelUpUI : public LevelUpUI {};

class HeroLevelUpView : public LevelUpView {
 public:
  Ref<Animator> heroAnimator;
  Ref<Image> abilityIcon;
  Ref<UiLabel> heroNameLabel, levelLabel, hpLabel, abilityLabel;
  std::vector<Ref<Node>> rarityGroup;
  FIELDS(LevelUpView, heroAnimator, abilityIcon, heroNameLabel, levelLabel, hpLabel, abilityLabel,
         rarityGroup)

  void UpdateUI() override {
    LevelUpView::UpdateUI();
    const int id = _presenter->Id(), grade = DbHero::instance().GetGrade(id);
    heroNameLabel->SetText(UIHelper::GetHeroName(id));
    levelLabel->SetText(UIHelper::GetLevelText(Level() - 1, 41));
    hpLabel->SetText(Hp(Level() - 1));
    abilityLabel->SetText(UIHelper::GetLevelText(Level() - 1));
    abilityIcon->SetSprite(UIHelper::GetHeroAbilityIconSprite(id));
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    ShowGrade(rarityGroup, grade);
    heroAnimator->SetInteger("HeroId_n", id);
  }

  // called by the clip
  void ShowNextLevel() {
    levelLabel->SetText(UIHelper::GetLevelText(Level(), 32));
    heroAnimator->SetTrigger("Action");
  }
  void ShowNextHp() { hpLabel->SetText(UIHelper::GetUpgradeText(Hp(Level() - 1), Hp(Level()))); }
  void ShowNextAbility() {
    abilityLabel->SetText(
        UIHelper::GetUpgradeText(UIHelper::GetLevelText(Level() - 1), UIHelper::GetLevelText(Level())));
  }

 private:
  int Level() const { return Describe<HeroKind>(_presenter->Id()).level; }
  std::string Hp(int level) const { return UIHelper::GetHeroHpValueText(_presenter->Id(), level); }
};

// ------------------------------------------------------------------------------------------------ of an item

class ItemLevelUpUI : public LevelUpUI {};

class ItemLevelUpView : public LevelUpView {
 public:
  Ref<UiLabel> itemNameLabel, itemLevelLabel, itemDescLabel;
  Ref<Image> itemImage;
  std::vector<Ref<Node>> rarityLabels;
  FIELDS(LevelUpView, itemNameLabel, itemLevelLabel, itemDescLabel, itemImage, rarityLabels)

  void UpdateUI() override {
    LevelUpView::UpdateUI();
    const int id = _presenter->Id(), grade = DbItem::instance().GetGrade(id);
    itemNameLabel->SetText(UIHelper::GetItemName(id));
    itemLevelLabel->SetText(UIHelper::GetLevelText(Level() - 1, 41));
    itemDescLabel->SetText(UIHelper::GetItemDesc(id, Level() - 1));
    itemImage->SetSprite(UIHelper::GetItemSprite(id));
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    ShowGrade(rarityLabels, grade);
  }

  void ShowNextLevel() { itemLevelLabel->SetText(UIHelper::GetLevelText(Level(), 41)); }
  void ShowNextDesc() { itemDescLabel->SetText(UIHelper::GetItemUpgradeDesc(_presenter->Id(), Level() - 1)); }

 private:
  int Level() const { return Describe<ItemKind>(_presenter->Id()).level; }
};

COMPONENT(HeroLevelUpUI)
COMPONENT(HeroLevelUpView)
OPERATION(HeroLevelUpView, ShowNextLevel)
OPERATION(HeroLevelUpView, ShowNextHp)
OPERATION(HeroLevelUpView, ShowNextAbility)
COMPONENT(ItemLevelUpUI)
COMPONENT(ItemLevelUpView)
OPERATION(ItemLevelUpView, ShowNextLevel)
OPERATION(ItemLevelUpView, ShowNextDesc)

void OutgameController::ShowHeroLevelUp(int hero_id, int currToken, int maxToken) {
  Show<HeroLevelUpUI>([this] { OutgameHelper::ShowRecieveParticle(node()); }, hero_id, maxToken, currToken);
}
void OutgameController::ShowItemLevelUp(int item_id, int currToken, int maxToken) {
  Show<ItemLevelUpUI>([this] { OutgameHelper::ShowRecieveParticle(node()); }, item_id, maxToken, currToken);
}

}  // namespace Veltharn::Outgame
