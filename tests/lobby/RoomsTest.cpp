#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "lobby/LobbyTest.h"

namespace Veltharn {

using Outgame::Lobby;

class RoomsTest : public LobbyTest {
 protected:
  static User& user() { return *DataMngr::instance()->user(); }
  // Unlisted screens are not among those that `Shown` searches.
  engine::Node* Screen(std::string_view name) {
    engine::Node* found = nullptr;
    app.ForEachRoot([&](engine::Node& root) {
      root.Walk(false, [&](engine::Node& node) {
        if (node.name == name && node.active()) found = &node;
      });
    });
    return found;
  }
};

TEST_F(RoomsTest, TheLastPieceCompletesTheRoom) {
  SignIn();
  Lobby().ShowRoomDecoration();
  EXPECT_TRUE(Screen("room1"));
  for (int slot = 0; slot < 5; ++slot) {
    EXPECT_FALSE(Screen("RoomCompletion"));
    Lobby().ShowRoomUpgrade(false, 1, 101 + slot, slot);
    Tap("upgradeButton");
    ASSERT_TRUE(Until([&] { return user().GetRoom(1)->HasItem(slot); })) << slot;
  }
  EXPECT_TRUE(Until([&] { return Screen("RoomCompletion") != nullptr; }));
  EXPECT_TRUE(user().GetRoom(1)->complete);
}

TEST_F(RoomsTest, NothingIsBoughtWithoutGoldOrElements) {
  SignIn();
  const auto install = [&] {
    Lobby().ShowRoomUpgrade(false, 1, 101, 0);
    Tap("upgradeButton");
  };
  user().GetElement(5)->count = 1;  // of 2
  install();
  EXPECT_FALSE(Until([&] { return user().GetRoom(1)->HasItem(0); }, 0.5f));
  user().gold = 0;
  Lobby().ExitAllOutgameUI();
  install();
  EXPECT_EQ(Text("scrollDescLabel"), "Not enough gold. Go to the shop?");
  Tap("confirmButton");
  EXPECT_FALSE(Shown("upgradeButton"));
}

TEST_F(RoomsTest, RoomsOpenOneAfterTheOther) {
  SignIn();
  user().tier = user().max_tier = 5;
  user().GetRoom(1)->complete = true;
  Lobby().ShowRoomInfo(2);
  EXPECT_EQ(Text("roomNameLabel"), "Garden House");
  Tap("nextButton");
  EXPECT_EQ(Text("roomNameLabel"), "Comic Den");
  Tap("selectButton");  // shut: the one before it is not complete
  EXPECT_NE(LocalPrefs().GetInt(LocalPrefsKey::roomTypeKeyName, -1), 3);
  Tap("prevButton");
  Tap("prevButton");
  Tap("prevButton");
  EXPECT_EQ(Text("roomNameLabel"), "Brimhollow Hall");
}

TEST_F(RoomsTest, WhoeverFellBackATierSeesWhatItsRoomTakes) {
  SignIn();
  user().rooms.push_back(std::make_shared<Room>(*user().GetRoom(1)));
  user().rooms.back()->room_id = 2;
  user().GetRoom(1)->complete = true;
  user().max_tier = 2;
  for (const int tier : {1, 2}) {
    user().tier = tier;
    Lobby().ShowRoomInfo(2);
    EXPECT_EQ(Shown("firstConditionNotCompleteImage") != nullptr, tier == 1);
    Tap("selectButton");
    EXPECT_EQ(DataMngr::instance()->CurrentRoomId(), tier);
  }
}

TEST_F(RoomsTest, HeroesStepAsideWhileThePlayerDecorates) {
  SignIn();
  Lobby().ShowLobby();
  EXPECT_TRUE(Until([&] { return Screen("walker") != nullptr; }));
  Lobby().ShowRoomDecoration();
  EXPECT_FALSE(Screen("walker"));
  EXPECT_TRUE(Screen("installButton"));
  Press(engine::Key::Escape);
  EXPECT_FALSE(Screen("installButton"));
  EXPECT_TRUE(Until([&] { return Screen("walker") != nullptr; }));
}

}  // namespace Veltharn
