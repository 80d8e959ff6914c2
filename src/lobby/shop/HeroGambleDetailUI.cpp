/*
 * Shows what a hero box gives before it is bought. The presenter splits the hero tokens of the
 * reward in two: those with a chance of 1 are added up for each grade, those below 1 are looked up
 * one for each grade with their odds. The view paints one row for each grade in both lists, and
 * its confirm button goes straight to BoxUI::BuyBox.
 */
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

// What a hero box holds for sure, and its price.
class HeroGambleDetailUI : public BoxUI {
 public:
  HeroGambleDetailUI() { _isListed = true; }

  // Adds up the upper ends of the sure tokens: two of grade 2 with a max of 30 and 10 give 40.
  // Without a reward it is 0.
  int GetPieceAmount(int rarity) const {
    int pieces = 0;
    if (const RewardPack* reward = RewardModel())
      for (const RewardToken& token : reward->hero_tokens)
        if (token.chance == 1 && token.grade == rarity) pieces += token.max;
    return pieces;
  }
  // What else of a rarity may come, and how likely; null: nothing.
  const RewardToken* GetChance(int rarity) const {
    if (const RewardPack* reward = RewardModel())
      for (const RewardToken& token : reward->hero_tokens)
        if (token.chance < 1 && token.grade == rarity) return &token;
    return nullptr;
  }
};

class HeroGambleDetailView : public ViewOf<HeroGambleDetailUI> {
 public:
  struct TokenObject {
    Ref<Node> root;
    Ref<UiLabel> amountLabel;
    FIELDS(engine::NoBase, root, amountLabel)
  };
  Ref<UiLabel> nameLabel, totalLabel, priceLabel;
  Ref<Image> cardImage, boxIcon, costIcon;
  Ref<ClickButton> confirmButton;
  Ref<ExitButton> cancelButton, backgroundButton;
  std::vector<TokenObject> tokenObjects, chanceObjects;  // by grade
  FIELDS(View, nameLabel, totalLabel, priceLabel, cardImage, boxIcon, costIcon, confirmButton, cancelButton,
         backgroundButton, tokenObjects, chanceObjects)

  void Initialized() override {
    ExitBy(cancelButton, backgroundButton);
    Click(confirmButton, &BoxUI::BuyBox);
  }
  void UpdateUI() override {
    nameLabel->SetText(_presenter->ItemName());
    boxIcon->SetSprite(_presenter->ItemIcon());
    costIcon->SetSprite(_presenter->PayTypeIconSprite());
    // A box with a price of 0 shows no pay icon.
    costIcon->node().SetActive(_presenter->Price() > 0);
    int total = 0;
    // Row i stands for grade i + 1, so the order of the rows in the list matters. The total
    // gathers just the grades that have a row here.
    for (int i = 0; i < std::ssize(tokenObjects); ++i) {
      const int pieces = _presenter->GetPieceAmount(i + 1);
      tokenObjects[i].root->SetActive(pieces > 0);
      tokenObjects[i].amountLabel->SetText(UIHelper::GetGainAmountText(pieces));
      total += pieces;
    }
    for (int i = 0; i < std::ssize(chanceObjects); ++i) {
      const RewardToken* token = _presenter->GetChance(i + 1);
      chanceObjects[i].root->SetActive(token);
      // A null token hides the row above and must not be read here. A chance of 0.125 reads as
      // 12.5%, followed by the range of pieces.
      if (token)
        chanceObjects[i].amountLabel->SetText(Format("{0:0.##}%  ", token->chance * 100) +
                                              GetRangeText(token->min, token->max));
    }
    totalLabel->SetText(UIHelper::GetGainAmountText(total));
    cardImage->SetSprite(_presenter->CardFrame());
    priceLabel->SetText(_presenter->PriceText(false));
  }
};

COMPONENT(HeroGambleDetailUI)
COMPONENT(HeroGambleDetailView)

void OutgameController::ShowHeroGambleItemDetail(int item_id) { Show<HeroGambleDetailUI>({}, item_id); }

}  // namespace Veltharn::Outgame
