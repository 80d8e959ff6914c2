/*
 * Fills the cells that each show one reward of a result list. A view takes the reward from its
 * presenter, looks up the player's own hero, item or element of that id, and writes its widgets
 * from the two. The hero and item cells collect their grade, first level need and flags and pass
 * them to a shared method, which sets the gauge, the arrow and the switch between tokens and gold.
 * The element cell has no level and works alone. The player's record may be absent, and each cell
 * then falls back on level 1 or on the reward's own count.
 */
#include "lobby/progression/RewardItemUI.h"

#include "core/tables/DbElement.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"

namespace Veltharn::Outgame {

// Tokens of a hero or an item, or the gold that came for those above the maximum.
class TokenRewardView : public ViewOf<RewardItemUI> {
 public:
  Ref<Image> cardImage;
  Ref<UiLabel> exchangeCountLabel, countLabel;
  Ref<GaugeHandler> levelGauge;
  Ref<Node> arrowObject, exchangeObject;
  FIELDS(View, cardImage, exchangeCountLabel, countLabel, levelGauge, arrowObject, exchangeObject)

 protected:
  // `own`: the player's hero or item; without one, the tokens lead to its first level-up.
  void ShowTokens(const auto& own, int grade, int firstLevelToken, int amount, bool gold, bool full) {
    const int reward = _presenter->GetReward().count();
    // The gauge shows the total, not the gain. Without a record the reward is taken as the total:
    // 5 tokens against a first need of 10 read 5 of 10.
    const int current = own ? own->GetCurrentToken() : reward;
    const int needed = own ? own->GetCurrentLevelUpToken() : firstLevelToken;
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    countLabel->SetText(UIHelper::GetGainAmountText(amount));
    // The token count and the exchange object exclude each other: gold hides the first and shows
    // the second. The exchange label is filled in both cases, but its object decides whether it is
    // seen.
    countLabel->node().SetActive(!gold);
    exchangeCountLabel->SetText(UIHelper::GetGainAmountText(reward));
    exchangeObject->SetActive(gold);
    levelGauge->Set(current, needed, full);
    // The arrow depends on these two numbers alone; `full` goes to the gauge and does not affect
    // it.
    arrowObject->SetActive(current >= needed);
  }
};

class HeroRewardItemView : public TokenRewardView {
 public:
  Ref<UiLabel> heroNameLabel, heroLevelLabel;
  Ref<Image> heroTokenImage;
  Ref<Animator> heroAnimator;
  FIELDS(TokenRewardView, heroNameLabel, heroLevelLabel, heroTokenImage, heroAnimator)

  void UpdateUI() override {
    const Reward& reward = _presenter->GetReward();
    const auto hero = Data().GetUserHero(reward.id());
    const int grade = DbHero::instance().GetGrade(reward.id());
    heroNameLabel->SetText(UIHelper::GetHeroName(reward.id()));
    heroLevelLabel->SetText(UIHelper::GetLevelText(hero ? hero->GetLevel() : 1));
    heroTokenImage->SetSprite(UIHelper::GetHeroTokenFrameSprite(grade));
    heroAnimator->SetBool("IsIdle_b", false);
    heroAnimator->SetInteger("HeroId_n", reward.id());
    ShowTokens(hero, grade, DbHeroLv::instance().GetToken(1, grade), hero ? reward.count() : 0,
               reward.type() == RewardType::HeroTokenGold, hero && hero->IsMaxLevel());
  }
};

class ItemRewardItemView : public TokenRewardView {
 public:
  Ref<UiLabel> itemNameLabel, itemLevelLabel;
  Ref<Image> itemImage, itemTokenImage;
  FIELDS(TokenRewardView, itemNameLabel, itemLevelLabel, itemImage, itemTokenImage)

  void UpdateUI() override {
    const Reward& reward = _presenter->GetReward();
    const auto item = Data().GetUserItem(reward.id());
    const int grade = DbItem::instance().GetGrade(reward.id());
    // For items this one flag both switches to the exchange object and marks the gauge as full.
    // The hero cell keeps the two apart and takes fullness from the hero's level.
    const bool gold = reward.type() == RewardType::ItemTokenGold;
    itemNameLabel->SetText(UIHelper::GetItemName(reward.id()));
    itemLevelLabel->SetText(UIHelper::GetLevelText(item ? item->GetLevel() : 1));
    itemImage->SetSprite(UIHelper::GetItemSprite(reward.id()));
    itemTokenImage->SetSprite(UIHelper::GetItemTokenSprite(grade));
    ShowTokens(item, grade, DbItemLv::instance().GetToken(1, grade), reward.count(), gold, gold);
  }
};

class ElementRewardItemView : public ViewOf<RewardItemUI> {
 public:
  Ref<Image> cardImage, itemImage, itemIconImage;
  Ref<UiLabel> itemNameLabel, countLabel, userCountLabel;
  std::vector<Ref<Node>> gradeLabels;
  FIELDS(View, cardImage, itemImage, itemIconImage, itemNameLabel, countLabel, userCountLabel, gradeLabels)

  void UpdateUI() override {
    const Reward& reward = _presenter->GetReward();
    const auto own = Data().GetUserElement(reward.id());
    const int grade = DbElement::instance().GetInt(reward.id(), DbElement_Int::grade);
    cardImage->SetSprite(UIHelper::GetCardFrame(grade));
    itemImage->SetSprite(UIHelper::GetElementIcon(reward.id()));
    // Copies the sprite just set on itemImage, so it has to follow that line.
    itemIconImage->SetSprite(itemImage->sprite);
    itemNameLabel->SetText(UIHelper::GetElementName(reward.id(), false));
    countLabel->SetText(UIHelper::GetGainAmountText(reward.count()));
    // This is the player's total, next to the gain in countLabel. Without a record the gain is
    // also the total.
    userCountLabel->SetText(UIHelper::GetPriceText(own ? own->count : reward.count(), false));
    // Grades count from 1 and labels from 0, so grade 3 switches on gradeLabels[2]. A grade
    // outside the list leaves them all off.
    for (size_t i = 0; i < gradeLabels.size(); ++i)
      gradeLabels[i]->SetActive(grade == static_cast<int>(i) + 1);
  }
};

COMPONENT(HeroRewardItemUI)
COMPONENT(HeroRewardItemView)
COMPONENT(ItemRewardItemUI)
COMPONENT(ItemRewardItemView)
COMPONENT(ElementRewardItemUI)
COMPONENT(ElementRewardItemView)

}  // namespace Veltharn::Outgame
