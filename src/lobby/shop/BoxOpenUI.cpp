// Boxes that open: closed, shaking, light; then what was in them takes over. A tap skips ahead.
#include "core/ResLoader.h"
#include "lobby/shop/ShopItemUI.h"

namespace Veltharn::Outgame {

class BoxOpenUI : public ListedPresenter {
 public:
  float endTime = 2;
  FIELDS(Presenter, endTime)

  Sprite BoxItemSprite() const { return _closed; }
  Sprite BoxItemOpenSprite() const { return _opened; }

 protected:
  // A box that is already showing refuses a second one and keeps its sprites, so false here means
  // that nothing was replaced.
  bool Open(Sprite closed, Sprite opened) {
    if (_isOn) return false;
    _closed = closed;
    _opened = opened;
    return Presenter::Open();
  }
  // The box closes by itself after endTime, 2 seconds by default; the skip button merely gets
  // there sooner. Both ways end in the result screen.
  void Activated() override {
    After(endTime, [this] { Exit(false); });
  }

 private:
  Sprite _closed = nullptr, _opened = nullptr;
};

class BoxOpenView : public ViewOf<BoxOpenUI> {
 public:
  Ref<Image> boxImage, boxOpenImage;
  Ref<ExitButton> skipButton;
  FIELDS(View, boxImage, boxOpenImage, skipButton)

  void Initialized() override { ExitBy(skipButton); }
  void UpdateUI() override {
    boxImage->SetSprite(_presenter->BoxItemSprite());
    boxOpenImage->SetSprite(_presenter->BoxItemOpenSprite());
  }
};

class HeroGambleBoxOpenUI : public BoxOpenUI {
 public:
  // Circle shop ids have their own sprite lookups, so the flag must match the shop the id comes
  // from.
  bool Enter(int shopId, bool isCircleShop, bool) {
    return isCircleShop
               ? Open(UIHelper::GetCircleShopItemIconSprite(shopId),
                      UIHelper::GetCircleBoxOpenIconSprite(shopId))
               : Open(UIHelper::GetShopItemIconSprite(shopId), UIHelper::GetBoxOpenIconSprite(shopId));
  }
};

class ItemGambleBoxOpenUI : public BoxOpenUI {
 public:
  bool Enter(bool isTimes, bool) {
    // The opened sprite is named after the closed one plus "_2": with isTimes set, the pair is
    // shop_itembox_001 and shop_itembox_001_2.
    const std::string box = isTimes ? "shop_itembox_001" : "shop_itembox_002";
    return Open(ResLoader::instance().GetSprite(box), ResLoader::instance().GetSprite(box + "_2"));
  }
};

class RewardBoxOpenUI : public BoxOpenUI {
 public:
  bool Enter(bool) override { return Open(GetRewardBoxSprite(false), GetRewardBoxSprite(true)); }
};

// Covers the screen for a second.
class HeroGambleProductionUI : public Presenter {
 protected:
  void Activated() override { PlayProduction(); }

 private:
  void PlayProduction() {
    After(1, [this] { Exit(false); });
  }
};
class HeroGambleProductionView : public ViewOf<HeroGambleProductionUI> {};

COMPONENT(BoxOpenView)
COMPONENT(HeroGambleBoxOpenUI)
COMPONENT(ItemGambleBoxOpenUI)
COMPONENT(RewardBoxOpenUI)
COMPONENT(HeroGambleProductionUI)
COMPONENT(HeroGambleProductionView)

// What the box gave: another answer may come while it opens.
static std::function<void()> WithRewards(const std::function<void()>& showResult) {
  // The rewards are copied when the box is shown and put back just before the result, because the
  // result screen reads them from Data() when it is entered. Without this, an answer arriving
  // during the animation would replace what the box is said to contain.
  return [showResult, rewards = Data().GetRewards()] {
    Data().SetRewards(rewards);
    showResult();
  };
}

// isCircle affects only the look of the box; the result screen does not receive it.
void OutgameController::ShowHeroGambleBoxOpen(int shop_id, bool isShowReroll, bool isCircle) {
  Show<HeroGambleBoxOpenUI>(WithRewards([=, this] { ShowHeroGambleResult(shop_id, isShowReroll); }), shop_id,
                            isCircle);
}
// isTimes is used twice, for the look of the box and for the choice between the result with many
// cards and the one with a single item. Both must get the same value.
void OutgameController::ShowItemGambleBoxOpen(int shop_id, bool isShowReroll, bool isTimes) {
  Show<ItemGambleBoxOpenUI>(WithRewards([=, this] { ShowItemGambleResult(shop_id, isShowReroll, isTimes); }),
                            isTimes);
}
void OutgameController::ShowRewardBoxOpen() {
  Show<RewardBoxOpenUI>(WithRewards([this] { ShowRewardBoxResult(); }));
}

}  // namespace Veltharn::Outgame
