#include <httplib.h>

#include "core/DbEncoder.h"
#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "engine/ui/InputField.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {
namespace {

using Outgame::Lobby;

// Ann plays; Bob has a client of his own on the same server.
class GuildTest : public LobbyTest {
 protected:
  GuildTest() {
    SignIn();
    Ask("/user/new/", R"("uuid":"bob","name":"Bob")");
  }
  bool Ask(const std::string& path, const std::string& pairs) {
    httplib::Client http(server.Address());
    const std::string body = R"({"tag":")" + bob.tag + R"(","cert":")" + bob.cert + "\"," + pairs + "}";
    const auto answer = http.Post(path, DbEncoder::Encode(body), "text/plain");
    if (!answer || answer->body.empty()) return false;
    bob = User();
    return engine::FromJson(DbEncoder::Decode(answer->body), bob);
  }
  std::string Guild() const { return R"("circle_tag":")" + bob.circle.tag + '"'; }
  std::string About(const std::string& tag) const { return Guild() + R"(,"user_tag":")" + tag + '"'; }
  static const User& Ann() { return *DataMngr::instance()->user(); }
  void Type(std::string_view field, const std::string& text) {
    const_cast<engine::Node*>(Shown(field))->Get<engine::InputField>()->SetText(text);
  }
  void Write(const std::string& text) {  // on the keyboard
    engine::Input::Feed({.kind = engine::InputEvent::Text, .text = text});
    Press(engine::Key::Enter);
  }
  bool Reads(const std::string& text) {  // anywhere on the topmost screen
    bool found = false;
    Lobby().Top()->node().Walk(false, [&](const engine::Node& node) {
      const auto* label = node.Get<engine::Label>();
      found = found || (label && label->text.find(text) != std::string::npos);
    });
    return found;
  }
  static constexpr float Refresh = 31;

  User bob;
};

TEST_F(GuildTest, WhatALeaderDoesReachesTheMember) {
  ASSERT_TRUE(Ask("/circle/create/", R"("badge":2,"name":"Rockets","description":"Fast","join_type":0)"));
  Lobby().ShowCirclePage();
  Type("searchField", "rock");
  Tap("searchButton");
  ASSERT_TRUE(Until([&] { return Text("circleNameLabel") == "Rockets"; }));
  Tap("itemTemplate");
  Tap("joinButton");
  ASSERT_TRUE(Until([&] { return Text("circleMemberCountLabel") == "( 2 / 20 )"; }));

  ASSERT_TRUE(Ask("/circle/chat/", Guild() + R"(,"text":"<b>hello</b>")"));
  ASSERT_TRUE(Ask("/circle/request/", Guild() + R"(,"request_type":0)"));
  const int gold = bob.gold, points = Ann().circle.circle_point;
  Tap("slideButton");
  EXPECT_TRUE(Until([&] { return Reads("<b>hello</b>") && Reads("0 / 500"); }, Refresh));
  Tap("sendButton");
  EXPECT_TRUE(Until([&] { return Reads("100 / 500"); }));
  EXPECT_EQ(Ann().circle.circle_point, points + 5);
  ASSERT_TRUE(Ask("/circle/get/", Guild()));
  EXPECT_EQ(bob.gold, gold + 100);

  Press(engine::Key::Escape);  // the chat alone
  Tap("circleInfoButton");
  EXPECT_FALSE(Shown("manageButton"));
  EXPECT_FALSE(Lobby().Top()->node().Find("settingButton")->Get<ClickButton>()->Interactable());
  ASSERT_TRUE(Ask("/circle/set_rank/", About(Ann().tag) + R"(,"rank":2)"));
  EXPECT_TRUE(
      Until([&] { return Lobby().Top()->node().Find("settingButton")->Get<ClickButton>()->Interactable(); },
            Refresh));
  ASSERT_TRUE(Ask("/circle/set_rank/", About(Ann().tag) + R"(,"rank":-1)"));
  EXPECT_TRUE(Until([&] { return Shown("joinButton") != nullptr; }, Refresh));
  Press(engine::Key::Escape);
  EXPECT_TRUE(Shown("searchButton"));  // who was sent away may look for another guild
}

TEST_F(GuildTest, AnApplicantLearnsTheAnswerAndGetsWhatSheAsksFor) {
  ASSERT_TRUE(Ask("/circle/create/", R"("badge":2,"name":"Rockets","description":"Fast","join_type":1)"));
  const auto apply = [&] {
    Type("searchField", "rock");
    Tap("searchButton");
    ASSERT_TRUE(Until([&] { return Text("circleNameLabel") == "Rockets"; }));
    Tap("itemTemplate");
    Tap("joinButton");
    ASSERT_TRUE(Until([&] { return Shown("searchButton") != nullptr; }));
    EXPECT_EQ(Ann().circle.rank(), CircleMembership::Reserved);
    EXPECT_TRUE(Lobby().Find(*engine::ClassInfo::Find("SystemMessageUI"))->IsOn());
  };
  Lobby().ShowCirclePage();
  apply();
  Press(engine::Key::Escape);
  ASSERT_TRUE(Ask("/circle/set_rank/", About(Ann().tag) + R"(,"rank":-2)"));
  Lobby().ShowCirclePage();
  EXPECT_TRUE(Until([&] { return Ann().circle.tag.empty(); }));
  apply();  // she may ask again

  // Accepted while she is about to found a guild of her own
  Tap("createButton");
  ASSERT_TRUE(Shown("nameField"));
  ASSERT_TRUE(Ask("/circle/set_rank/", About(Ann().tag) + R"(,"rank":1)"));
  ASSERT_TRUE(Until([&] { return Text("circleMemberCountLabel") == "( 2 / 20 )"; }, Refresh));

  Tap("slideButton");
  Tap("requestButton");
  Tap("requestCoinButton");
  ASSERT_TRUE(Until([&] { return Reads("0 / 500"); }));
  const int gold = Ann().gold;
  const std::string donate = Guild() + R"(,"member_tag":")" + Ann().tag + R"(","donate_type":0)";
  ASSERT_TRUE(Ask("/circle/donate/", donate));
  bool bought = false;
  DataMngr::instance()->BuyAtCircle(1, [&](bool success) { bought = success; });
  ASSERT_TRUE(Until([&] { return bought; }));
  EXPECT_EQ(Ann().gold, gold + 1000 + 100);
  EXPECT_EQ(DataMngr::instance()->GetRewards()[0].count(), 1000);  // the gift was not for sale
  ASSERT_TRUE(Ask("/circle/donate/", donate));
  ASSERT_TRUE(Until([&] { return Reads("200 / 500"); }, Refresh));
  EXPECT_EQ(Ann().gold, gold + 1000 + 200);
}

TEST_F(GuildTest, AFounderDecidesWhoStays) {
  Lobby().ShowCirclePage();
  Tap("createButton");
  Type("nameField", "My club");
  Type("descField", "Welcome!");
  Tap("createButton");
  EXPECT_TRUE(Until([&] { return Shown("confirmButton") != nullptr; }));  // no blanks in a name
  Tap("confirmButton");
  Type("nameField", "Myclub");
  Tap("next");  // by application
  EXPECT_EQ(Text("joinTypeLabel"), "By application");
  Tap("createButton");
  ASSERT_TRUE(Until([&] { return Text("circleNameLabel") == "Myclub"; }));

  ASSERT_TRUE(Ask("/circle/join/", R"("circle_tag":")" + Ann().circle.tag + '"'));
  EXPECT_EQ(bob.circle.GetCircleMember(bob.tag)->rank, CircleMembership::Reserved);
  Tap("circleInfoButton");
  Tap("settingButton");
  ASSERT_TRUE(Until([&] { return Reads("Bob"); }, Refresh));
  for (const char* button : {"acceptButton", "saveButton"})  // one after the other
    Shown(button)->Get<ClickButton>()->onClicked();
  EXPECT_TRUE(Until([&] { return !Reads("Bob"); }));
  Tap("saveButton");
  EXPECT_TRUE(Until([&] { return !Shown("saveButton") && Reads("Bob"); }));  // among the members now

  Tap("manageButton");
  Tap("expelButton");
  EXPECT_TRUE(Reads("Bob"));  // or whom?
  Tap("closeButton");
  Tap("promoteButton");
  Tap("confirmButton");
  EXPECT_TRUE(
      Until([&] { return Ann().circle.GetCircleMember(bob.tag)->rank == CircleMembership::Officer; }));
}

TEST_F(GuildTest, EnterSendsAndSearchesButNeverPays) {
  ASSERT_TRUE(Ask("/circle/create/", R"("badge":2,"name":"Rockets","description":"Fast","join_type":0)"));
  ASSERT_TRUE(Ask("/circle/request/", Guild() + R"(,"request_type":0)"));
  const int gold = Ann().gold, gem = Ann().gem;
  Lobby().ShowCirclePage();
  Press(engine::Key::Enter);
  EXPECT_FALSE(Shown("nameField"));

  Tap("createButton");
  Type("nameField", "Myclub");
  Tap("descField");
  Write("Welcome!");
  Press(engine::Key::Enter);
  Until([] { return false; }, 1);
  EXPECT_TRUE(Shown("nameField"));
  EXPECT_EQ(Ann().gem, gem);
  Tap("closeButton");

  Tap("searchField");
  Write("rock");
  ASSERT_TRUE(Until([&] { return Text("circleNameLabel") == "Rockets"; }));
  Tap("itemTemplate");
  Tap("joinButton");
  ASSERT_TRUE(Until([&] { return Shown("slideButton") != nullptr; }));

  Tap("slideButton");
  const engine::Vec2 tile = PlaceOf(Shown("slideButton"));
  Until([] { return false; }, 0.15f);
  TapAt(tile);  // a double click: the chat lies there now
  ASSERT_TRUE(Until([&] { return Shown("sendButton") != nullptr; }));  // a gift, for gold
  for (const char* line : {"Hello", "", "Anyone here?"}) {
    Write(line);
    EXPECT_TRUE(Until([&] { return Reads(line); }));
    Until([] { return false; }, 0.5f);
  }
  EXPECT_EQ(Ann().gold, gold);
  EXPECT_EQ(Ann().circle.chat_logs.size(), 2u);
  Press(engine::Key::Escape);
  Until([] { return false; }, 0.5f);
  Press(engine::Key::Escape);
  EXPECT_FALSE(Shown("slideButton"));
}

TEST_F(GuildTest, TheShopSellsGoodsAndBoxes) {
  ASSERT_TRUE(Ask("/circle/create/", R"("badge":2,"name":"Rockets","description":"Fast","join_type":0)"));
  bool joined = false;
  DataMngr::instance()->JoinCircle(bob.circle.tag, [&](bool success) { joined = success; });
  ASSERT_TRUE(Until([&] { return joined; }));
  Lobby().ShowCirclePage();
  Tap("shopButton");

  const auto buy = [&](int place) {
    const int before = Ann().circle.circle_point;
    Tap("buyButton", place);
    Tap("confirmButton");
    EXPECT_TRUE(Until([&] { return Ann().circle.circle_point < before; }));
    return before - Ann().circle.circle_point;
  };
  const auto tokens = [](const auto& owned) {
    int sum = 0;
    for (const auto& own : owned) sum += own->token;
    return sum;
  };
  const int gold = Ann().gold, heroes = tokens(Ann().heros), items = tokens(Ann().items);
  EXPECT_EQ(buy(0), 10);
  EXPECT_EQ(Ann().gold, gold + 1000);
  Tap("confirmButton");  // has read what it was

  for (const auto& [place, cost, name] :
       {std::tuple(2, 40, "ItemGambleResultUI"), std::tuple(3, 60, "HeroGambleResultUI")}) {
    EXPECT_EQ(buy(place), cost);
    const Outgame::Presenter& result = *Lobby().Find(*engine::ClassInfo::Find(name));
    EXPECT_TRUE(Until([&] { return result.IsOn(); })) << name;
    Press(engine::Key::Enter);
    EXPECT_FALSE(result.IsOn()) << name;
  }
  EXPECT_GT(tokens(Ann().items), items);
  EXPECT_GT(tokens(Ann().heros), heroes);
}

TEST_F(LobbyTest, AnEmoticonHasOnePlaceAtMost) {
  SignIn();
  Lobby().ShowEmoticonInventory();
  Tap("infoButton");
  Tap("confirmedButton");
  ASSERT_TRUE(Until([] { return DataMngr::instance()->user()->HasEmoji(1); }));
  const auto put = [&](const char* slot) {
    Tap("emoticonImage");
    Tap(slot);
    std::string held;
    for (const EmojiSlotData& data : DataMngr::instance()->EmojiList()) held += std::to_string(data.emojiId);
    return held;
  };
  EXPECT_EQ(put("slot0"), "100000000");
  EXPECT_EQ(put("slot4"), "000010000");
  EXPECT_EQ(LocalPrefs().GetString(LocalPrefsKey::userEmojiKey, "").substr(0, 62),
            R"({"list":[{"slotId":0,"emojiId":0},{"slotId":1,"emojiId":0},{"s)");
  EXPECT_EQ(put("slot4"), "000000000");
}

}  // namespace
}  // namespace Veltharn
