/*
 * Shows the player's profile, filled from the user record and the level tables of users and
 * guilds. The presenter keeps no state and just opens other screens or closes itself; the view
 * reads Data().user() afresh on every UpdateUI(). ShowLevel() is a template so that user and guild
 * experience share one calculation, and ShowBonus() takes a pointer to a table getter so that
 * three bonuses share one layout.
 */
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbUserLv.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

// The player's own profile, and the way to another name or to the guild.
class AccountInfoUI : public ListedPresenter {
 public:
  void Exit(bool) override { Close(); }
  // The profile stays open meanwhile: ShowUserNameChange() passes a closing action that calls
  // UpdateAccountDetail(), which draws the new name here.
  void OpenNicknameSettingUI() { Lobby().ShowUserNameChange(); }
  void OpenCircleUI() {
    // The guild page takes the profile's place, so the profile closes itself right after opening
    // it.
    Lobby().ShowCirclePage();
    Exit(false);
  }
};

class AccountInfoView : public ViewOf<AccountInfoUI> {
 public:
  Ref<Image> countryCodeImage, userTierImage, circleBadgeImage, emblemBackFrameImage, emblemHeroImage;
  Ref<UiLabel> userNameLabel, userLevelLabel, userNextLevelLabel, userTierLabel, circleNameLabel,
      circleLevelLabel, circleNextLevelLabel, currScoreLabel, nextScoreLabel, currCoinLabel, nextCoinLabel,
      currShieldLabel, nextShieldLabel;
  Ref<GaugeHandler> userExpGauge, circleExpGauge;
  Ref<ClickButton> nicknameButton, circleButton;
  Ref<ExitButton> closeButton, backgroundButton;
  Ref<Node> joinObject, unsignedObject;
  FIELDS(View, countryCodeImage, userTierImage, circleBadgeImage, emblemBackFrameImage, emblemHeroImage,
         userNameLabel, userLevelLabel, userNextLevelLabel, userTierLabel, circleNameLabel, circleLevelLabel,
         circleNextLevelLabel, currScoreLabel, nextScoreLabel, currCoinLabel, nextCoinLabel, currShieldLabel,
         nextShieldLabel, userExpGauge, circleExpGauge, nicknameButton, circleButton, closeButton,
         backgroundButton, joinObject, unsignedObject)

  void Initialized() override {
    ExitBy(closeButton, backgroundButton);
    Click(nicknameButton, &AccountInfoUI::OpenNicknameSettingUI);
    Click(circleButton, &AccountInfoUI::OpenCircleUI);
  }
  void UpdateUI() override;

 private:
  // How far the experience has come within its level. Returns what is missing to the next one.
  template <class Table>
  static std::string ShowLevel(const Table& table, int level, int exp, const Ref<UiLabel>& label,
                               const Ref<GaugeHandler>& gauge);
  void ShowBonus(const Ref<UiLabel>& now, const Ref<UiLabel>& next,
                 float (DbUserLv::*bonus)(int) const) const;
};

COMPONENT(AccountInfoUI)
COMPONENT(AccountInfoView)

template <class Table>
std::string AccountInfoView::ShowLevel(const Table& table, int level, int exp, const Ref<UiLabel>& label,
                                       const Ref<GaugeHandler>& gauge) {
  const int next = table.GetExp(level + 1);
  const bool max = table.IsMaxLevel(level);
  // The last level has no step after it, so the gauge borrows the size of the step before. With
  // 100 for level 3 and 250 for level 4, a level 3 player with 180 gets 80 of 150 on the gauge and
  // 70 missing. If level 4 is the last, the size is again 250 - 100 = 150.
  const int begin = table.GetExp(level), size = max ? begin - table.GetExp(level - 1) : next - begin;
  label->SetText(std::to_string(level));
  gauge->Set(exp - begin, size, max);
  // Experience past the next threshold gives 0 here instead of a negative number.
  return Format("{0} {1:#,0}", UIHelper::GetLocalText(3008), std::max(next - exp, 0));
}

void AccountInfoView::ShowBonus(const Ref<UiLabel>& now, const Ref<UiLabel>& next,
                                float (DbUserLv::*bonus)(int) const) const {
  const auto& table = DbUserLv::instance();
  const int level = Data().user()->level();
  const auto text = [&](int title, int at) {
    // The getters return fractions, so 0.25 is shown as 25 before the percent sign.
    return Format("{0} {1}<size=23>%</size>", UIHelper::GetLocalText(title), (table.*bonus)(at)*100);
  };
  now->SetText(text(3014, level));
  next->SetText(text(3015, level + 1));
  // The text for level + 1 is set in any case; at the last level its label is then hidden.
  next->node().SetActive(!table.IsMaxLevel(level));
}

void AccountInfoView::UpdateUI() {
  User& user = *Data().user();
  const auto& levels = DbUserLv::instance();
  userNameLabel->SetText(user.name + " #" + user.tag);
  userTierLabel->SetText(std::to_string(user.point));
  userTierImage->SetSprite(UIHelper::GetTierSprite(user.tier));
  // ShowLevel() fills the level label and the gauge as a side effect; its result is the text of
  // the missing experience.
  userNextLevelLabel->SetText(ShowLevel(levels, user.level(), user.exp, userLevelLabel, userExpGauge));
  userNextLevelLabel->node().SetActive(!levels.IsMaxLevel(user.level()));

  const Sprite emblem = UIHelper::GetEmblemBackFrame(user.rizude.reward_id());
  emblemBackFrameImage->SetSprite(emblem);
  // The sprite doubles as a flag: without one the node is hidden, so no blank image appears. The
  // country icon is handled alike.
  emblemBackFrameImage->node().SetActive(emblem);
  emblemHeroImage->SetSprite(UIHelper::GetEmblemHeroIcon(user.rizude.past_hero));
  const Sprite country = UIHelper::GetCountryIcon(user.GetCountry());
  countryCodeImage->SetSprite(country);
  countryCodeImage->node().SetActive(country);

  ShowBonus(currScoreLabel, nextScoreLabel, &DbUserLv::GetIncreaseScorePercent);
  ShowBonus(currCoinLabel, nextCoinLabel, &DbUserLv::GetIncreaseCoinPercent);
  ShowBonus(currShieldLabel, nextShieldLabel, &DbUserLv::GetDecreaseDamagePercent);

  const Circle& circle = user.circle;
  circleNameLabel->SetText(circle.name + " #" + circle.tag);
  circleNextLevelLabel->SetText(
      ShowLevel(DbCircleLv::instance(), circle.level(), circle.exp, circleLevelLabel, circleExpGauge));
  circleBadgeImage->SetSprite(UIHelper::GetCircleBadgeSprite(circle.badge));
  // Exactly one of these two nodes is shown. The guild labels above are filled either way.
  joinObject->SetActive(circle.HasCircleInfo());
  unsignedObject->SetActive(!circle.HasCircleInfo());
}

void OutgameController::ShowAccountDetail() { Show<AccountInfoUI>({}); }
void OutgameController::HideAccountDetail() { Hide<AccountInfoUI>(); }
void OutgameController::UpdateAccountDetail() { Update<AccountInfoUI>(); }

}  // namespace Veltharn::Outgame
