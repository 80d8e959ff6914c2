#include "core/tables/DbHeroSkillLv.h"
#include "core/ui/UIHelper.h"
#include "engine/ui/Slider.h"
#include "lobby/LobbyTest.h"
#include "lobby/start/MainLobbyUI.h"

namespace Veltharn {

using Outgame::Lobby;

class ProgressionTest : public LobbyTest {
 protected:
  static User& Me() { return *DataMngr::instance()->user(); }
  // A widget of any screen in sight, also of one that is not on the list.
  std::string TextOf(std::string_view screen, std::string_view name) {
    std::string text;
    app.ForEachRoot([&](engine::Node& root) {
      root.Walk(false, [&](engine::Node& node) {
        if (node.name != screen) return;
        if (const engine::Node* found = node.Find(name); found && found->active())
          if (const auto* label = found->Get<engine::Label>()) text = label->text;
      });
    });
    return text;
  }
  static std::string TopScreen() { return Lobby().Top() ? Lobby().Top()->info().name : ""; }
  // Answers the question that was asked.
  void Confirm() { Tap("confirmButton"); }
};

TEST_F(ProgressionTest, ALevelGainedIsShownStepByStep) {
  SignIn();
  Lobby().ShowHeroDetail(3);
  Tap("levelUpButton");
  EXPECT_TRUE(Until([&] { return TextOf("HeroLevelUp", "level") == "<size=41>Lv </size>1"; }));
  EXPECT_TRUE(Until([&] { return TextOf("HeroLevelUp", "level") == "<size=32>Lv </size>2"; }));
  Lobby().Redraw();  // a late answer
  EXPECT_EQ(TextOf("HeroLevelUp", "level"), "<size=32>Lv </size>2");
}

TEST_F(ProgressionTest, AShortageLeadsToTheShopAndBack) {
  SignIn();
  Lobby().ShowLobby();
  const struct {
    std::function<void()> open;
    const char *button, *back;
  } cases[] = {{[] { Lobby().ShowHeroDetail(3); }, "levelUpButton", "MainLobbyUI"},
               {[] { Lobby().ShowHeroSkillDetail(1); }, "levelUpButton", "MainLobbyUI"},
               {[] { Lobby().ShowItemDetail(3); }, "levelUpButton", "DeckUI"},
               {[] {
                  Lobby().ShowHeroSkillDetail(1);
                  Lobby().ShowElementPurchase(0, {{5, 1}});
                },
                "confirmedButton", "HeroSkillDetailUI"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.back);
    Me().gold = Me().gem = 1000000;
    Lobby().ShowDeck(0);
    c.open();
    Me().gold = Me().gem = 0;
    Tap(c.button);
    Confirm();
    EXPECT_EQ(TopScreen(), "ShopUI");
    EXPECT_FALSE(Lobby().Screen<Outgame::MainLobbyUI>()->IsOn());
    Press(engine::Key::Escape);
    EXPECT_EQ(TopScreen(), c.back);
    EXPECT_TRUE(Lobby().Screen<Outgame::MainLobbyUI>()->IsOn());
  }
}

TEST_F(ProgressionTest, ALateAnswerIsShownForItsHero) {
  SignIn();
  Lobby().ShowHeroDetail(3);
  Shown("levelUpButton")->Get<ClickButton>()->onClicked();
  Lobby().HideHeroDetail();
  Lobby().ShowHeroDetail(7);
  EXPECT_TRUE(Until([&] { return TextOf("HeroLevelUp", "title") == UIHelper::GetHeroName(3); }));
  EXPECT_EQ(TextOf("HeroInfo", "title"), UIHelper::GetHeroName(7));
}

TEST_F(ProgressionTest, TwoTapsPayForOneAttempt) {
  SignIn();
  const int gold = Me().gold, price = DbHeroSkillLv::instance().GetLevelUpCost(0);
  Lobby().ShowHeroSkillDetail(1);
  const auto* button = Shown("levelUpButton")->Get<ClickButton>();
  button->onClicked();
  button->onClicked();
  EXPECT_TRUE(Until([&] { return Text("resultDescLabel") == UIHelper::GetLocalText(3049); }));
  EXPECT_EQ(Me().gold, gold - price);
  Press(engine::Key::Escape);
  EXPECT_EQ(Text("label"), UIHelper::GetLocalText(3044));
}

TEST_F(ProgressionTest, MissingElementsAreBoughtOnTheWay) {
  SignIn();
  const int needed = DbHeroSkillLv::instance().GetElementCount(0, 1);
  Me().GetElement(5)->count = needed - 1;
  Lobby().ShowHeroSkillDetail(1);
  Tap("levelUpButton");
  EXPECT_EQ(Text("count"), "x 1");
  Tap("confirmedButton");
  Confirm();
  EXPECT_TRUE(Until([&] { return Me().GetElement(5)->count >= needed; }));
}

TEST_F(ProgressionTest, ElementsBecomeDust) {
  SignIn();
  Lobby().ShowInventory();
  EXPECT_FALSE(Shown("amountSlider"));
  const int dust = Me().dust, count = Me().GetElement(16)->count;  // the first in the list
  Tap("inventoryItemTemplate");
  Tap("plusButton");
  Tap("plusButton");
  Tap("minusButton");
  EXPECT_EQ(Text("cost"), "+150");
  Tap("extractionButton");
  EXPECT_TRUE(Until([&] { return Me().dust == dust + 150; }));
  EXPECT_EQ(Me().GetElement(16)->count, count - 1);
}

TEST_F(ProgressionTest, ItemsTellTheirValuesWithoutFloatErrors) {
  SignIn();
  EXPECT_EQ(UIHelper::GetItemDesc(11, 3), UIHelper::GetLocalText(14111, 0.06f));
  EXPECT_EQ(UIHelper::GetItemDesc(2, 6), UIHelper::GetLocalText(14102, 16.2f));
  EXPECT_EQ(UIHelper::GetItemDesc(14, 2), UIHelper::GetLocalText(14114, 0.165f));
}

TEST_F(ProgressionTest, MileageBuysTokensByTheHundred) {
  SignIn();
  Me().mileage = 25099;
  Lobby().ShowMileageHeroDetail();
  Tap("itemTemplate");
  for (int i = 0; i < 3; ++i) Tap("increaseButton");
  EXPECT_EQ(Text("mileageUseAmountLabel"), "200");
  Tap("confirmButton");
  const int token = Me().GetHero(24)->token;  // the first in the list
  Confirm();
  EXPECT_TRUE(Until([&] { return Me().GetHero(24)->token == token + 2; }));
}

}  // namespace Veltharn
