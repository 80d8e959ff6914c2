/*
 * Shows whether an attempt to make or raise a hero's skill item succeeded. The screen stores the
 * outcome it was entered with and plays a matching sound when activated, but reads the skill level
 * from the player's data. The view combines the two to choose its texts and to show either the
 * step between two levels or the present level alone.
 */
#include "core/SoundMngr.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// How an attempt at a hero's skill item came out.
class SkillItemLevelUpResultUI : public ListedPresenter {
 public:
  bool Enter(int hero_id, bool success, bool beforeHasSkill, bool) {
    _heroId = hero_id;
    _isSuccess = success;
    _beforeHasSkill = beforeHasSkill;
    return Open();
  }
  void OnConfirm() { Exit(false); }

  int HeroId() const { return _heroId; }
  bool IsSuccess() const { return _isSuccess; }
  // Looked up at each call instead of being stored in Enter(), so the data must already hold the
  // result of the attempt when the view draws. A hero the player does not own counts as level 1.
  int SkillLevel() const {
    const auto hero = Data().GetUserHero(_heroId);
    return hero ? hero->GetSkillLevel() : 1;
  }
  // Level 1 alone is not enough: a failed attempt can leave an item that was there before at level
  // 1, and _beforeHasSkill rules that out.
  bool IsMade() const { return SkillLevel() == 1 && !_beforeHasSkill; }

 protected:
  void Activated() override {
    SoundMngr::instance()->PlaySound(_isSuccess ? SoundType::BigCelebrate : SoundType::Fail);
  }

 private:
  int _heroId = 0;
  bool _isSuccess = false, _beforeHasSkill = false;
};

class SkillItemLevelUpResultView : public ViewOf<SkillItemLevelUpResultUI> {
 public:
  Ref<UiLabel> titleLabel, resultDescLabel, skillDescLabel, levelLabel, firstAbilityLabel, secondAbilityLabel;
  Ref<Image> itemImage, abilityImage;
  Ref<ClickButton> confirmedButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> successEffect;
  FIELDS(View, titleLabel, resultDescLabel, skillDescLabel, levelLabel, firstAbilityLabel, secondAbilityLabel,
         itemImage, abilityImage, confirmedButton, closeButton, backgroundButton, successEffect)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(confirmedButton, &SkillItemLevelUpResultUI::OnConfirm);
  }
  void UpdateUI() override {
    const int id = _presenter->HeroId(), level = _presenter->SkillLevel();
    const bool success = _presenter->IsSuccess(), made = _presenter->IsMade();
    // On success the level is already the new one, so the old value is that of the level below: at
    // level 3 the label joins text(2) and text(3). After a failure it shows text(3) alone.
    const auto show = [&](const Ref<UiLabel>& label, auto text) {
      label->SetText(success ? UIHelper::GetUpgradeText(text(level - 1), text(level)) : text(level));
    };
    titleLabel->SetText(UIHelper::GetLocalText(made ? 3045 : 3046));
    // `made` is tested first, because a first making has its own text and would otherwise get the
    // one for a raised level.
    resultDescLabel->SetText(UIHelper::GetLocalText(made ? 3049 : success ? 3047 : 3048));
    resultDescLabel->color =
        success ? engine::Color{0.17f, 0.48f, 0.36f} : engine::Color{0.35f, 0.29f, 0.41f};
    skillDescLabel->SetText(UIHelper::GetHeroSkillItemDesc(id));
    show(levelLabel, [](int at) { return UIHelper::GetLevelText(at); });
    show(firstAbilityLabel, [id](int at) { return UIHelper::GetSkillAdditiveSpeedValueText(id, at); });
    show(secondAbilityLabel, [id](int at) { return UIHelper::GetSkillAbilityValueText(id, at); });
    itemImage->SetSprite(UIHelper::GetHeroSkillItemSprite(id));
    abilityImage->SetSprite(UIHelper::GetHeroAbilityIconSprite(id));
    successEffect->SetActive(success);
  }
};

COMPONENT(SkillItemLevelUpResultUI)
COMPONENT(SkillItemLevelUpResultView)

void OutgameController::ShowHeroSkillLevelUpResult(int hero_id, bool success, bool beforeHasSkill) {
  Show<SkillItemLevelUpResultUI>({}, hero_id, success, beforeHasSkill);
  // Runs after a failure as well as a success.
  UpdateHeroDetail();
}

}  // namespace Veltharn::Outgame
