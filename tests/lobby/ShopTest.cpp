#include "core/ServerTimeUtil.h"
#include "core/tables/DbShop.h"
#include "core/ui/UIHelper.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using Outgame::Lobby;
using Outgame::Presenter;

class ShopTest : public LobbyTest {
 protected:
  DataMngr& Data() { return *DataMngr::instance(); }
  User& Player() { return *Data().user(); }

  template <class Call>
  bool Ask(Call call) {
    int answer = -1;
    call([&](bool success) { answer = success; });
    EXPECT_TRUE(Until([&] { return answer >= 0; }));
    return answer == 1;
  }
  bool Buy(int id) {
    return Ask([&](auto answer) { Data().Buy(id, answer); });
  }
  int Reward(RewardType type) {
    int count = 0;
    for (const Veltharn::Reward& reward : Data().GetRewards())
      if (reward.type() == type) count += reward.count();
    return count;
  }
  // Whether the last answer listed all that the row promises.
  void ExpectRewards(int id) {
    SCOPED_TRACE("shop row " + std::to_string(id));
    const RewardPack& pack = *DbShop::instance().GetReward(id);
    EXPECT_EQ(Reward(RewardType::Gem), pack.gem);
    EXPECT_EQ(Reward(RewardType::Gold), pack.gold);
    EXPECT_EQ(Reward(RewardType::Dust), pack.dust);
    int elements = 0;
    for (const Element& element : pack.elements) elements += element.count;
    EXPECT_EQ(Reward(RewardType::Element), elements);
    EXPECT_EQ(Reward(RewardType::HeroToken) + Reward(RewardType::HeroTokenGold) > 0,
              !pack.hero_tokens.empty());
    EXPECT_EQ(Reward(RewardType::ItemToken) + Reward(RewardType::ItemTokenGold) > 0,
              !pack.item_token.info.empty());
  }

  // A screen that need not be on the list of open ones.
  Presenter& Screen(const char* name) { return *Lobby().Find(*engine::ClassInfo::Find(name)); }
  void TapIn(Presenter& screen, const char* name) {
    Until([] { return true; });
    const engine::Node* node = screen.node().Find(name);
    ASSERT_TRUE(node && node->active()) << name;
    node->Get<ClickButton>()->OnPointerClick({});
  }
};

TEST_F(ShopTest, ADoubleClickOnAnOfferBuysNothing) {
  SignIn();
  constexpr int SmallBox = 21;
  const int gold = Player().gold;
  Lobby().ShowHeroGambleItemDetail(SmallBox);
  Until([] { return false; }, 1);
  const engine::Vec2 buy = PlaceOf(Shown("confirmButton"));
  Lobby().Top()->Exit(false);
  Lobby().ShowShop(DbShop::HeroBoxes);
  Until([] { return false; }, 1);
  for (int i = 0; i < 10; ++i) TapAt(buy);  // the first one opens the popup
  Until([] { return false; }, 1);
  EXPECT_EQ(Lobby().Top()->info().name, "HeroGambleDetailUI");
  EXPECT_EQ(Player().gold, gold);
  TapAt(buy);
  EXPECT_TRUE(Until([&] { return Player().gold < gold; }));
}

TEST_F(ShopTest, EveryRowGivesWhatItPromises) {
  SignIn();
  const DbShop& shop = DbShop::instance();
  for (const int id : shop.GetKeys()) {
    const RewardPack& cost = *shop.GetCost(id);
    const int gem = Player().gem, gold = Player().gold, ad = cost.ad;
    if (shop.GetInt(id, DbShop_Int::tab) == DbShop::AdOffers)
      EXPECT_TRUE(Ask([&](auto answer) { Data().GetAdReward(ad, answer); })) << id;
    else
      EXPECT_TRUE(Buy(id)) << id;
    ExpectRewards(id);
    EXPECT_EQ(Player().gem, gem - cost.gem + Reward(RewardType::Gem)) << id;
    EXPECT_GE(Player().gold, gold - cost.gold + Reward(RewardType::Gold)) << id;
  }
  for (const int once : {1001, 1005, 1006, 1007, 1008}) EXPECT_FALSE(Buy(once)) << once;
  EXPECT_TRUE(Player().ad_free);
  EXPECT_TRUE(Player().season_pass.has_pass);
}

TEST_F(ShopTest, ABoxOpensAndOpensAgain) {
  SignIn();
  Lobby().ShowShop(DbShop::HeroBoxes);
  Lobby().ShowHeroGambleItemDetail(21);
  const int gem = Player().gem;
  Tap("confirmButton");
  Presenter &opening = Screen("HeroGambleBoxOpenUI"), &result = Screen("HeroGambleResultUI");
  ASSERT_TRUE(Until([&] { return opening.IsOn(); }));
  Press(engine::Key::Escape);  // skips ahead
  ASSERT_TRUE(Until([&] { return result.IsOn(); }));
  TapIn(result, "rerollButton");
  ASSERT_TRUE(Until([&] { return opening.IsOn() && !result.IsOn(); }));
  ASSERT_TRUE(Until([&] { return result.IsOn(); }));
  EXPECT_EQ(Player().gem, gem - 2 * 120);
  TapIn(result, "confirmButton");
  EXPECT_FALSE(result.IsOn());
}

TEST_F(ShopTest, CountDownsFollowTheServersClock) {
  SignIn();
  ServerTimeUtil& clock = ServerTimeUtil::instance();
  const int midnight = clock.GetServerUnixtime() + clock.GetServerRestTimeToDayLimit();

  constexpr int Gold = 6;  // the first offer: five a day, ten minutes apart
  EXPECT_TRUE(Ask([&](auto answer) { Data().GetAdReward(Gold, answer); }));
  Player().GetAd(Gold)->timer = midnight - 60;
  clock.SetServerTime(midnight - 60);
  Lobby().ShowShop(DbShop::AdOffers);
  const auto offer = [](const char* page) {
    const engine::Node* rows = Lobby().Top()->node().Find(page)->Find("contentRect");
    return rows->children()[0]->Find("price")->Get<UiLabel>()->text;
  };
  EXPECT_THAT(offer("ads"), testing::AnyOf("01:00", "00:59"));  // a second may pass meanwhile
  constexpr int FreeBox = 4;                                    // two a day, an hour apart; both were opened
  Player().GetAd(FreeBox)->timer = midnight - 4000;
  Player().GetAd(FreeBox)->count = 2;
  Lobby().ShowShop(DbShop::HeroBoxes);
  EXPECT_THAT(offer("heroes"), testing::AnyOf("01:00", "00:59", "00:58"));
  clock.SetServerTime(midnight);
  Lobby().ShowShop(DbShop::AdOffers);
  EXPECT_TRUE(Until([&] { return offer("ads") == UIHelper::GetLocalText(3280); }, 2));
  Press(engine::Key::Escape);

  Player().time_reward_timer = midnight - 3590;
  Lobby().ShowTimeReward();
  EXPECT_FALSE(Shown("confirmButton"));
  clock.SetServerTime(midnight + 10);
  EXPECT_TRUE(Until([&] { return Shown("confirmButton") != nullptr; }, 2));
}

TEST_F(ShopTest, PassStepsAreClaimedOnce) {
  SignIn();
  Lobby().ShowSeasonPass();
  ASSERT_TRUE(Until([&] { return !Player().season_pass.infos.empty(); }));
  const int gold = Player().gold;
  const auto& cells = Lobby().Top()->node().Find("freeContentRect")->children();
  for (const int step : {0, 0, 1})  // one at a time
    cells[step]->Find("confirmedButton")->Get<ClickButton>()->OnPointerClick({});
  ASSERT_TRUE(Until([&] { return Player().gold > gold; }));
  Until([] { return false; }, 0.5f);
  EXPECT_EQ(Player().gold, gold + 500);
  EXPECT_TRUE(Player().season_pass.IsReceiveReward(1, true));
  EXPECT_FALSE(Player().season_pass.IsReceiveReward(2, true));
}

TEST_F(ShopTest, WhoeverIsShortOfMoneyIsLedToTheGoldAndBackToTheHub) {
  SignIn();
  Lobby().ShowLobby();
  const auto top = [] { return std::string(Lobby().Top()->info().name); };
  const struct {
    std::function<void()> open;
    const char* button;
  } cases[] = {{[] { Lobby().ShowHeroGambleItemDetail(21); }, "confirmButton"},
               {[] { Lobby().ShowItemGambleItemDetail(31); }, "confirmButton"},
               {[] { Lobby().ShowGoodsDetail(51); }, "gemPurchaseButton"},
               {[] {
                  Lobby().ShowPackageShop();
                  Lobby().ShowPackageDetail(1002);
                },
                "buyButton"},
               {[] { Lobby().ShowRewardBoxExchange(); }, "boxBuyButton"}};
  Player().gold = Player().gem = 0;
  Player().box_timer = ServerTimeUtil::instance().GetServerUnixtime() + 80000;
  for (const auto& c : cases) {
    c.open();
    SCOPED_TRACE(top());
    Tap(c.button);
    Tap("confirmButton");  // the question
    EXPECT_EQ(top(), "ShopUI");
    EXPECT_TRUE(Shown("coinContentRect"));
    Press(engine::Key::Escape);
    EXPECT_EQ(top(), "MainLobbyUI");
  }
}

TEST_F(ShopTest, WithoutANetworkOnlyThatIsSaid) {
  SignIn();
  Lobby().ShowPackageShop();
  Lobby().ShowPackageDetail(1001);
  services.reachability = std::make_unique<platform::Reachability>();
  services.reachability->reachable = false;
  Tap("buyButton");
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(3220));
  EXPECT_FALSE(Screen("SystemMessageUI").IsOn());
}

TEST_F(ShopTest, AnImpatientPlayerPaysOnce) {
  SignIn();
  Lobby().ShowPackageShop();
  Lobby().ShowPackageDetail(1001);
  const int gem = Player().gem;
  const auto* button = Shown("buyButton")->Get<ClickButton>();
  for (int tap = 0; tap < 3; ++tap) button->onClicked();
  Lobby().OnPressBackButton();  // not while the answer is awaited
  EXPECT_TRUE(Screen("PackageDetailUI").IsOn());
  ASSERT_TRUE(Until([&] { return !Screen("PackageDetailUI").IsOn(); }));
  EXPECT_EQ(Player().gem, gem - 500 + 100);

  const engine::Node* premium = Shown("redDotObj");  // the first day's gems wait
  ASSERT_TRUE(premium);
  const auto* claim = premium->parent()->Find("buy")->Get<ClickButton>();
  for (int tap = 0; tap < 3; ++tap) claim->onClicked();
  ASSERT_TRUE(Until([&] { return !Shown("redDotObj"); }));
  EXPECT_EQ(Player().gem, gem - 500 + 100 + 30);
}

}  // namespace Veltharn
