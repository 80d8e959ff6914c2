// Whoever pays or claims, and hears late of it, or not at all.
#include <set>
#include <thread>

#include "core/DbEncoder.h"
#include "core/ui/UIHelper.h"
#include "lobby/LobbyTest.h"
#include "lobby/SlowHttp.h"

namespace Veltharn {
namespace {

using engine::Key;
using Outgame::Lobby;

struct Change {
  const char* path;
  std::function<void()> open;
  const char* button;
  int nth = 0;
  bool asks = false;  // the button leads to a question
};

class LateAnswersTest : public LobbyTest {
 protected:
  LateAnswersTest() {
    auto slow = std::make_unique<SlowHttp>(std::move(services.http));
    http = slow.get();
    services.http = std::move(slow);
    SignIn();
    Lobby().ShowLobby();
  }
  static DataMngr& Data() { return *DataMngr::instance(); }
  static User& Me() { return *Data().user(); }
  static std::string Top() { return Lobby().Top() ? Lobby().Top()->info().name : ""; }
  // All that is ever paid or won.
  static std::string Belongings() {
    const User& me = Me();
    std::vector<int64_t> all{me.gold, me.gem, me.dust, me.mileage, me.box_key, me.exp, me.emoji_flag};
    const auto add = [&](const auto& list, auto describe) {  // in any order
      std::multiset<std::array<int64_t, 4>> things;
      for (const auto& thing : list) things.insert(describe(*thing));
      for (const auto& thing : things) all.insert(all.end(), thing.begin(), thing.end());
    };
    using Thing = std::array<int64_t, 4>;
    add(me.heros, [](const Hero& h) { return Thing{h.hero_id, h.token, h.GetLevel(), h.GetSkillLevel()}; });
    add(me.items, [](const Item& i) { return Thing{i.item_id, i.token, i.GetLevel()}; });
    add(me.elements, [](const Element& e) { return Thing{e.element_id, e.count}; });
    add(me.rooms, [](const Room& r) { return Thing{r.room_id, r.item_flag}; });
    add(me.quests, [](const Quest& q) { return Thing{q.type, q.current_step()}; });
    std::string text;
    for (const int64_t number : all) text += std::to_string(number) + " ";
    return text;
  }
  static std::vector<Change> Changes() {
    return {{"/hero/levelup/", [] { Lobby().ShowHeroDetail(3); }, "levelUpButton"},
            {"/item/levelup/", [] { Lobby().ShowItemDetail(3); }, "levelUpButton"},
            {"/hero/skillup/", [] { Lobby().ShowHeroSkillDetail(1); }, "levelUpButton"},
            {"/shop/buy/", [] { Lobby().ShowHeroGambleItemDetail(21); }, "confirmButton"},
            {"/shop/buy/", [] { Lobby().ShowItemGambleItemDetail(31); }, "confirmButton"},
            {"/shop/buy/", [] { Lobby().ShowGoodsDetail(51); }, "gemPurchaseButton"},
            {"/shop/buy/", [] { Lobby().ShowPackageDetail(1002); }, "buyButton"},
            {"/user/time_reward/", [] { Lobby().ShowTimeReward(); }, "confirmButton"},
            {"/user/season_reward/", [] { Lobby().ShowSeasonReward(); }, "confirmButton"},
            {"/box/open/", [] { Lobby().ShowRewardBoxExchange(); }, "boxOpenButton"},
            {"/room/buy/", [] { Lobby().ShowRoomUpgrade(false, 1, 101, 0); }, "upgradeButton"},
            {"/element/buy/",
             [] {
               Lobby().ShowElementPurchase(0, {{5, 1}});
             },
             "confirmedButton", 0, true},
            {"/circle/shop/", [] { Lobby().ShowCircleGoodsDetail(1); }, "confirmButton"}};
  }
  void Send(const Change& change) {
    change.open();
    if (change.asks) Tap(change.button, change.nth);
    Until([] { return true; });
    http->slow = change.path;
    const engine::Node* shown = Shown(change.asks ? "confirmButton" : change.button, change.nth);
    ASSERT_TRUE(shown);
    const auto* button = shown->Get<ClickButton>();
    for (int tap = 0; tap < 3; ++tap) button->onClicked();
    Until([] { return false; }, 1.5f);
    EXPECT_EQ(http->held(), 1u);
    http->slow.clear();
  }
  // Closes whatever is shown.
  bool GoesHome() {
    int frame = 0;
    return Until(
        [&] {
          if (Top() == "MainLobbyUI") return true;
          if (++frame % 10 == 0) Top() == "SystemDialogUI" ? Tap("confirmButton") : Press(Key::Escape);
          return false;
        },
        10);
  }
  void ExpectTruth() {
    const std::string belongings = Belongings();
    bool signedIn = false;
    Data().UserLogin([&](bool success) { signedIn = success; });
    ASSERT_TRUE(Until([&] { return signedIn; }));
    EXPECT_EQ(belongings, Belongings());
  }

  SlowHttp* http;
};

TEST_F(LateAnswersTest, AChangeThatIsAnsweredLateHappensOnce) {
  for (const Change& change : Changes()) {
    SCOPED_TRACE(std::string(change.path) + " " + change.button);
    const std::string before = Belongings();
    Send(change);
    EXPECT_EQ(Belongings(), before);
    http->Let(true);
    EXPECT_TRUE(Until([&] { return Belongings() != before; }));
    EXPECT_TRUE(GoesHome()) << Top();
    ExpectTruth();
  }
}

TEST_F(LateAnswersTest, AnAnswerThatGetsLostIsToldAndNothingElse) {
  for (const Change& change : Changes()) {
    SCOPED_TRACE(std::string(change.path) + " " + change.button);
    const std::string before = Belongings();
    Send(change);
    http->Let(false);
    EXPECT_TRUE(Until([&] { return Text("scrollDescLabel") == UIHelper::GetLocalText(3219); }));
    EXPECT_FALSE(Lobby().Find(*engine::ClassInfo::Find("SystemMessageUI"))->IsOn());
    Lobby().ExitAllOutgameUI();
    bool signedIn = false;
    Data().UserLogin([&](bool success) { signedIn = success; });  // as its button does
    ASSERT_TRUE(Until([&] { return signedIn; }));
    EXPECT_NE(Belongings(), before);  // it was carried out
    Lobby().ShowLobby();
  }
}

// The same player has been there before, in another window.
TEST_F(LateAnswersTest, ARefusedClaimIsToldAndLeadsHome) {
  constexpr int Speed = 1, Tier = 1, Map = 1, Hero = 1, First = 1;
  int done = 0;
  const auto count = [&](bool success) { done += success; };
  Data().StartStage(Speed, Tier, Map, Hero, false, count, true);
  ASSERT_TRUE(Until([&] { return done == 1; }));
  const std::string race = Lobby().ingameDataTool()->GetRecordTag();
  Data().ResultSoloStage(race, Tier, Speed, Map, Hero, First, "run", nullptr, 0, count);
  ASSERT_TRUE(Until([&] { return done == 2; }));
  Me().rizude.past_ranking = 1;  // so this window believes

  const auto showResult = [&] {
    Lobby().ShowSoloMatchingResult(
        std::make_shared<IngamePlayData>(IngamePlayData{.tag = race, .stageType = Speed, .mapType = Map}));
  };
  const std::tuple<const char*, const char*, std::function<void()>> claims[]{
      {"/rizude/reward/", "confirmButton", [] { Lobby().ShowRizUdeLeagueReward(); }},
      {"/stage/reward/", "confirmedButton", showResult},
      {"/user/season_reward/", "confirmButton", [] { Lobby().ShowSeasonReward(); }}};
  for (const auto& [path, button, show] : claims) {
    SCOPED_TRACE(path);
    show();
    const SimpleJsonPair claim[]{{"tag", Me().tag}, {"cert", Me().cert}, {"record_tag", race}};
    const auto elsewhere = services.http->Post(platform::WithPath(services.settings.server, path),
                                               DbEncoder::Encode(SimpleJson(claim)));
    Tap(button);
    EXPECT_TRUE(Until([&] { return Text("scrollDescLabel") == UIHelper::GetLocalText(31600); }));
    EXPECT_TRUE(GoesHome()) << Top();
    ExpectTruth();
  }
  EXPECT_TRUE(Me().records.back()->rewarded);
}

// Claims a quest, leaves, and pays for something else meanwhile.
TEST_F(LateAnswersTest, AnOlderAnswerDoesNotUndoANewerOne) {
  const auto level = [](int hero) { return Me().GetHero(hero)->GetLevel(); };
  for (const bool whole : {false, true}) {
    SCOPED_TRACE(whole);
    constexpr int Heroes = 24;  // that the player owns
    const int gem = Me().gem, hero = whole ? 4 : 3, step = Data().GetUserQuest(Heroes)->current_step();
    ASSERT_TRUE(Data().GetUserQuest(Heroes)->canRewarded());
    http->slow = "/quest/complete/";
    int claimed = -1, gained = 0;
    Data().CompleteQuest(Heroes, [&](bool success) {
      claimed = success;
      for (const Reward& reward : Data().GetRewards())
        if (reward.type() == RewardType::Gold) gained += reward.count();
    });
    http->Wait();
    std::this_thread::sleep_for(std::chrono::milliseconds(1100));  // answers bear the second
    const int before = level(hero);
    for (int i = 0; i < 2; ++i) Data().HeroLevelUp(hero, {});  // has not seen it happen
    ASSERT_TRUE(Until([&] { return level(hero) == before + 1; }));
    if (whole) {
      Data().Buy(51, {});
      ASSERT_TRUE(Until([&] { return Me().gem != gem; }));
    }
    http->Let(true);
    ASSERT_TRUE(Until([&] { return claimed >= 0; }));
    EXPECT_TRUE(claimed);
    EXPECT_EQ(gained, 0);  // what was paid is no reward
    EXPECT_EQ(level(hero), before + 1);
    EXPECT_EQ(Data().GetUserQuest(Heroes)->current_step(), step + 1);
    ExpectTruth();
  }
}

TEST_F(LateAnswersTest, OlderAnswersAboutSingleThingsDoNotUndoANewerOne) {
  constexpr int Hero = 12, Emoji = 2;
  for (const bool whole : {false, true}) {
    SCOPED_TRACE(whole);
    int done = 0, tokens = 0;
    const auto count = [&](bool success) { done += success; };
    const int other = 6 + whole;
    const auto level = [=] { return Me().GetHero(other)->GetLevel(); };
    http->slow = "/";
    const std::function<void()> changes[]{
        [&] { Data().HeroLevelUp(3 + whole, count); },
        [&] { Data().ItemLevelUp(3 + whole, count); },
        [&] { Data().HeroSkillLevelUp(1 + whole, count); },
        [&] {
          Data().BuyElement({{5, 1}}, true, count);
        },
        [&] {
          Data().SellElement({{6, 1}}, count);
        },
        [&] { Data().BuyRoomItem(1, whole, count); },
        [&] {
          Data().MileageToHeroToken(Hero, 1, [&](bool success) {
            count(success);
            for (const Reward& reward : Data().GetRewards())
              if (reward.type() == RewardType::HeroToken && reward.id() == Hero) tokens += reward.count();
          });
        },
        [&] { whole ? Data().GetTimeReward(false, count) : Data().BuyEmoji(Emoji, count); }};
    for (const auto& change : changes) change();
    ASSERT_EQ(http->held(), std::size(changes));
    http->Wait();
    http->slow.clear();
    std::this_thread::sleep_for(std::chrono::milliseconds(1100));  // answers bear the second
    const int before = level(), gems = Me().gem;
    Data().HeroLevelUp(other, {});
    ASSERT_TRUE(Until([&] { return level() == before + 1; }));
    if (whole) {
      Data().Buy(51, {});
      ASSERT_TRUE(Until([&] { return Me().gem != gems; }));
    }
    http->Let(true);
    EXPECT_TRUE(Until([&] { return done == std::ssize(changes); })) << done;
    EXPECT_EQ(level(), before + 1);
    EXPECT_EQ(tokens > 0, !whole);  // told once
    ExpectTruth();
  }
}

}  // namespace
}  // namespace Veltharn
