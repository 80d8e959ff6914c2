// A newcomer follows the guide and nothing else: every step leads to the right screen, and what the earlier
// ones brought is enough for it.
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/LobbyTest.h"
#include "lobby/quests/GuideQuestUI.h"

namespace Veltharn {

using Outgame::GuideQuestUI;
using Outgame::Lobby;
using namespace LocalPrefsKey;

class GuideTest : public LobbyTest {
 protected:
  GuideTest() : LobbyTest(false) {}

  static DataMngr& data() { return *DataMngr::instance(); }
  static User& user() { return *data().user(); }

  // Sends a request and waits for its answer.
  template <class... Parameters>
  bool Do(void (DataMngr::*request)(Parameters...), auto&&... arguments) {
    std::optional<bool> outcome;
    (data().*request)(arguments..., [&](bool success, auto&&...) { outcome = success; });
    Until([&] { return outcome.has_value(); });
    return outcome.value_or(false);
  }
  static void Mark(std::string_view key) { LocalPrefsHelper::instance().SetInt(key, 1); }

  // A race that went well. Its elements are those that every track has, in turn.
  void Race(int stageType, std::string_view mark = {}) {
    constexpr int Tier = 1, Map = 1, Hero = 1, First = 1;
    IngameActionCount count{.playPoint = 9000, .gold = 200, .elementIdCount = {{1, 1}, {5, 2}, {6, 2}}};
    if (++_races % 2 == 0) count.elementIdCount = {{1, 1}, {7, 3}, {8, 1}};
    count.jump = 40;
    count.dash = 10;
    ASSERT_TRUE(Do(&DataMngr::GetStageRecords, stageType, Tier, Map));
    ASSERT_TRUE(Do([&](auto done) { data().StartStage(stageType, Tier, Map, Hero, false, done, true); }));
    const std::string tag = data().ui()->ingameDataTool()->GetRecordTag();
    const bool team = stageType % 2 == 0;
    ASSERT_TRUE(
        team ? Do(&DataMngr::ResultTeamStage, tag, Tier, stageType, Map, Hero, true, "run", &count, 0)
             : Do(&DataMngr::ResultSoloStage, tag, Tier, stageType, Map, Hero, First, "run", &count, 0));
    ASSERT_TRUE(Do(&DataMngr::GetStageReward, tag, stageType, Map, false));
    if (!mark.empty()) Mark(mark);
  }
  bool Do(const std::function<void(DataMngr::Callback)>& ask) {
    std::optional<bool> outcome;
    ask([&](bool success) { outcome = success; });
    Until([&] { return outcome.has_value(); });
    return outcome.value_or(false);
  }
  Outgame::Ref<GuideQuestUI> Strip() { return Lobby().Screen<GuideQuestUI>(); }

 private:
  int _races = 0;
};

TEST_F(GuideTest, ANewcomerGetsThroughAllSteps) {
  constexpr int SpeedSolo = 1, SpeedTeam = 2, ItemSolo = 3, ItemTeam = 4;
  struct Step {
    const char* leadsTo;  // null: nowhere
    std::function<void()> task;
  };
  const auto nothing = [] {};
  const auto races = [this](int type, int count) {
    return [=, this] {
      for (int i = 0; i < count; ++i) Race(type);
    };
  };
  const auto reach = [&](int point) {
    return [=, this] {
      while (user().point < point) Race(ItemSolo);
    };
  };
  const Step steps[] = {
      {nullptr, nothing},
      {nullptr, [&] { Mark(userTutorialRecordKey); }},
      {"RewardBoxExchangeUI", [&] { EXPECT_TRUE(Do(&DataMngr::OpenBox)); }},
      {"DeckUI", [&] { EXPECT_TRUE(Do(&DataMngr::HeroLevelUp, 1)); }},
      {"HeroDeckConfigUI", [&] { Race(ItemSolo, userRandomBoxUseKey); }},
      {"ShopUI", [&] { EXPECT_TRUE(Do(&DataMngr::Buy, 21)); }},
      {"HeroDeckConfigUI", races(ItemSolo, 3)},
      {"ShopUI", [&] { EXPECT_TRUE(Do(&DataMngr::Buy, 31)); }},
      {"HeroDeckConfigUI",
       [&] {
         Deck deck = user().deck;
         deck.items[0] = user().items.front()->item_id;
         EXPECT_TRUE(Do(&DataMngr::SetDeck, deck));
       }},
      {"HeroDeckConfigUI", races(ItemSolo, 2)},
      {"DeckUI", [&] { EXPECT_TRUE(Do(&DataMngr::ItemLevelUp, 1)); }},
      {"HeroDeckConfigUI", [&] { EXPECT_TRUE(Do(&DataMngr::HeroDraft, 2, 0)); }},
      {"HeroDeckConfigUI", [&] { Race(ItemSolo, userGamePlayKey); }},
      {"HeroSkillDetailUI", [&] { EXPECT_TRUE(Do(&DataMngr::HeroSkillLevelUp, 1)); }},
      {"HeroSkillDetailUI", [&] { EXPECT_TRUE(Do(&DataMngr::HeroSkillLevelUp, 1)); }},
      {"ModeSelectUI", [&] { Race(SpeedSolo, userGamePlayKey); }},
      {"RoomDecorationUI", [&] { EXPECT_TRUE(Do(&DataMngr::BuyRoomItem, 1, 0)); }},
      {"EmoticonUI",
       [&] {
         EXPECT_TRUE(Do(&DataMngr::BuyEmoji, 1));
         data().EmojiList()[0].emojiId = 1;
       }},
      {"HeroDeckConfigUI", [&] { Race(ItemSolo, userGamePlayKey); }},
      {"SeasonPassUI", [&] { EXPECT_TRUE(Do(&DataMngr::GetSeasonPass, true, 1)); }},
      {"TimeRewardUI", [&] { Mark(timeRewardRecvKey); }},
      {"ModeSelectUI", [&] { Race(ItemTeam, userGamePlayKey); }},
      {"HeroSkillDetailUI", [&] { EXPECT_TRUE(Do(&DataMngr::HeroSkillLevelUp, 1)); }},
      {"ModeSelectUI", [&] { Race(SpeedTeam, userGamePlayKey); }},
      {"InventoryUI",
       [&] {
         Element element;
         element.element_id = 8;
         element.count = 1;
         EXPECT_TRUE(Do(&DataMngr::SellElement, std::vector{element}));
       }},
      {"HeroDeckConfigUI", reach(200)},
      {"CircleJoinUI",
       [&] {
         EXPECT_TRUE(Do([&](auto done) {
           data().CreateCircle(1, "Racers", "We race", 0, 0, [done](bool ok, bool) { done(ok); });
         }));
       }},
      {nullptr, [&] { EXPECT_TRUE(Do(&DataMngr::AttendCircle)); }},
      {"CircleUI",
       [&] {
         EXPECT_TRUE(Do(&DataMngr::BuyAtCircle, 1));
         Mark(circleShopBuyItemKey);
       }},
      {"HeroDeckConfigUI", races(SpeedSolo, 3)},
      {"HeroDeckConfigUI", races(ItemSolo, 3)},
      {"HeroDeckConfigUI", reach(1000)},
      {"RoomDecorationUI",
       [&] {
         for (int slot = 1; slot < 5; ++slot) EXPECT_TRUE(Do(&DataMngr::BuyRoomItem, 1, slot)) << slot;
         EXPECT_TRUE(Do(&DataMngr::CompleteRoom, 1));
       }},
      {"RizUdeLeagueUI", [&] { Mark(userRizUdeGamePlayKey); }},
  };

  SignIn();
  Lobby().ShowLobby();
  int number = 0;
  for (const Step& step : steps) {
    SCOPED_TRACE(++number);
    ASSERT_EQ(Strip()->Step(), number);
    ASSERT_TRUE(Strip()->IsOn());
    if (step.leadsTo && !Strip()->CanCompleteGuideQuest()) {
      Tap("guide");
      ASSERT_TRUE(Lobby().Top());
      EXPECT_EQ(Lobby().Top()->info().name, step.leadsTo);
      Lobby().ExitAllOutgameUI();
      Lobby().ShowLobby();
    }
    step.task();
    ASSERT_TRUE(Strip()->CanCompleteGuideQuest());
    Tap("guide");
    ASSERT_TRUE(Until([&] { return Strip()->Step() == number + 1; }));
    Until([] { return false; }, 3);  // a box opens, or coins fly
    for (const char* show : {"RewardBoxResultUI", "ItemGambleResultUI", "ItemGamble10TimesResultUI"})
      if (Lobby().Find(*engine::ClassInfo::Find(show))->IsOn()) Press(engine::Key::Enter);
  }
  EXPECT_FALSE(Strip()->IsOn());
}

}  // namespace Veltharn
