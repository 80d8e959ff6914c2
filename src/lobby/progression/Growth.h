// What heroes and items grow by, for the screens that exist for both.
#pragma once
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbItemLv.h"
#include "lobby/framework/Collectible.h"

namespace Veltharn::Outgame {

// Of widgets for the grades from 1 on, shows the one.
inline void ShowGrade(const std::vector<Ref<Node>>& byGrade, int grade) {
  for (size_t i = 0; i < byGrade.size(); ++i) byGrade[i]->SetActive(grade == static_cast<int>(i) + 1);
}

struct HeroGrowth : HeroKind {
  using Levels = DbHeroLv;
  static void LevelUp(int id, auto answer) { Data().HeroLevelUp(id, answer); }
  static void ShowLevelUp(int id, int had, int needed) { Lobby().ShowHeroLevelUp(id, had, needed); }
};

struct ItemGrowth : ItemKind {
  using Levels = DbItemLv;
  static void LevelUp(int id, auto answer) { Data().ItemLevelUp(id, answer); }
  static void ShowLevelUp(int id, int had, int needed) { Lobby().ShowItemLevelUp(id, had, needed); }
};

// One hero or item, owned or not, with the way to its next level.
template <class Kind>
class GrowthInfoUI : public ListedPresenter {
 public:
  int Id() const { return _id; }
  auto Model() const { return Kind::Find(_id); }  // null: not owned
  int DbGrade() const { return Kind::Table::instance().GetGrade(_id); }
  int Level() const { return Model() ? Model()->GetLevel() : 1; }
  int LevelUpPrice() const { return Kind::Levels::instance().GetGold(Level(), DbGrade()); }
  bool IsEnoughGold() const { return LevelUpPrice() <= Data().user()->gold; }

 protected:
  void Release() override { _id = 0; }
  void RequestLevelUp() {
    const auto model = Model();
    if (!model) return;
    Request([this](auto answer) { Kind::LevelUp(_id, answer); },
            [id = _id, had = model->GetCurrentToken(), needed = model->GetCurrentLevelUpToken()] {
              Lobby().Redraw();
              Kind::ShowLevelUp(id, had, needed);
              Lobby().OnContributionValueChanged();
              Lobby().OnUserMoneyChanged();
            });
  }

  int _id = 0;
};

// Its card, the tokens towards the next level, and the button with the price.
template <class P>
class GrowthInfoView : public ViewOf<P> {
 public:
  Ref<Image> cardImage;
  std::vector<Ref<Node>> rarityLabels;  // by grade
  Ref<GaugeHandler> levelGauge;
  Ref<UiLabel> levelUpCostLabel;
  Ref<ClickButton> levelUpButton, maxButton;
  Ref<ExitButton> backgroundButton;
  FIELDS(View, cardImage, rarityLabels, levelGauge, levelUpCostLabel, levelUpButton, maxButton,
         backgroundButton)

  void Initialized() override {
    this->ExitBy(backgroundButton);
    this->Click(levelUpButton, &P::OnLevelUp);
  }

 protected:
  void ShowGrowth(bool canLevelUp, bool max) {
    const P& screen = *this->_presenter;
    const auto own = screen.Model();
    const int grade = screen.DbGrade();
    cardImage->SetSprite(UIHelper::GetCardFrame(own ? grade : 0));
    ShowGrade(rarityLabels, grade);
    levelGauge->Set(own ? own->GetCurrentToken() : 0, own ? own->GetCurrentLevelUpToken() : 100, max);
    if (max) levelGauge->targetLabel->SetText("");  // nothing more to gather
    levelUpCostLabel->SetText(UIHelper::GetPriceText(screen.LevelUpPrice(), !screen.IsEnoughGold()));
    levelUpButton->SetInteractable(canLevelUp);
    levelUpButton->node().SetActive(!max);
    maxButton->node().SetActive(max);
  }
};

}  // namespace Veltharn::Outgame
