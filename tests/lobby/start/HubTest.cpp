#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/ui/ClickButton.h"
#include "core/ui/UIHelper.h"
#include "engine/ui/InputField.h"
#include "lobby/LobbyTest.h"
#include "lobby/start/MainLobbyUI.h"

namespace Veltharn {

using Outgame::Lobby;

class HubTest : public LobbyTest {
 protected:
  void Type(const std::string& text) { Find<engine::InputField>("nicknameField")->SetText(text); }
  bool Active(std::string_view name) { return Shown(name) != nullptr; }
  template <class T>
  T* Find(std::string_view name) {
    const engine::Node* node = Shown(name);
    return node ? const_cast<engine::Node*>(node)->Get<T>() : nullptr;
  }
  User& user() { return *DataMngr::instance()->user(); }
  platform::Preferences& kept() { return services.preferences; }
};

TEST_F(HubTest, ABadgeIsKeptOnlyWhenSaved) {
  SignIn();
  for (const bool save : {false, true}) {
    Lobby().ShowBadgeChange();
    Tap("frameButton", 6);
    save ? Tap("saveButton") : Press(engine::Key::Escape);
    EXPECT_FALSE(Lobby().Top());
    EXPECT_EQ(kept().GetInt(LocalPrefsKey::userBadgeKey, 1), save ? 7 : 1);
  }
}

TEST_F(HubTest, ANewNameIsCheckedPaidAndShown) {
  SignIn();
  Lobby().ShowAccountDetail();
  Tap("nicknameButton");
  const auto submit = Find<ClickButton>("submitUseGemButton");
  for (const auto& [name, good] : {std::pair{std::string("A"), false}, {user().name, false}, {"Ab", true}}) {
    Type(name);
    EXPECT_EQ(submit->Interactable(), good) << name;
  }

  Type("Not good");
  Tap("submitUseGemButton");
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(31601));  // and no question before
  Tap("confirmButton");
  EXPECT_EQ(Find<engine::InputField>("nicknameField")->text, "");

  const int gems = user().gem;
  Type("Quick");
  Tap("submitUseGemButton");
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(3330, "Quick"));
  Tap("buyButton");
  ASSERT_TRUE(Until([&] { return user().name == "Quick" && Active("confirmButton"); }));
  Tap("confirmButton");
  EXPECT_EQ(user().gem, gems - 200);
  EXPECT_TRUE(Text("userNameLabel").starts_with("Quick #"));

  user().gem = 199;
  Tap("nicknameButton");
  Type("Quicker");
  Tap("submitUseGemButton");
  EXPECT_EQ(Text("scrollDescLabel"), UIHelper::GetLocalText(3232));
  Tap("closeButton");
  EXPECT_TRUE(Text("userNameLabel").starts_with("Quick #"));  // back in the profile
}

TEST_F(HubTest, TheNextRaceIsChosenAmongWorldsThatAreOpen) {
  SignIn();
  user().tier = 2;
  Lobby().ShowMainLobby();
  EXPECT_EQ(kept().GetInt(LocalPrefsKey::mapTierKeyName), 2);  // that of the new tier
  EXPECT_FALSE(Active("practiceButton"));

  Tap("modeSelectButton");
  Tap("nextButton");
  EXPECT_FALSE(Find<ClickButton>("selectButton")->Interactable());
  Tap("prevButton");
  Tap("prevButton");
  EXPECT_FALSE(Active("prevButton"));
  Tap("mode", 1);
  Tap("selectButton");
  EXPECT_EQ(kept().GetInt(LocalPrefsKey::mapTierKeyName), 1);
  EXPECT_EQ(kept().GetInt(LocalPrefsKey::stageTypeKeyName), 2);
  EXPECT_TRUE(Active("practiceButton"));
}

TEST_F(HubTest, TheBackKeyClosesTheMenuBeforeItAsksToQuit) {
  SignIn();
  for (int i = 0; i < 3; ++i) {  // handlers do not pile up
    Lobby().HideMainLobby();
    Lobby().ShowMainLobby();
  }
  const auto hub = Lobby().Screen<Outgame::MainLobbyUI>();
  Tap("slideButton");
  EXPECT_TRUE(hub->settingPanel->isForward());
  Press(engine::Key::Escape);
  EXPECT_FALSE(hub->settingPanel->isForward());
  EXPECT_EQ(Lobby().Top(), hub);
  Press(engine::Key::Escape);
  EXPECT_NE(Lobby().Top(), hub);
  EXPECT_FALSE(app.quitting());
  Tap("confirmButton");
  EXPECT_TRUE(app.quitting());
}

TEST_F(HubTest, MarksShowWhereSomethingWaits) {
  SignIn();
  Lobby().ShowMainLobby();
  const auto marked = [&](std::string_view mark) {
    Lobby().UpdateLobby();
    return Active(mark);
  };
  const auto seen = [&](std::string_view key, int count) { kept().SetInt(key, count); };

  seen(LocalPrefsKey::heroCountKey, 100);
  seen(LocalPrefsKey::itemCountKey, 100);
  user().elements.clear();  // no skill can be made
  EXPECT_FALSE(marked("heroRedDot"));
  seen(LocalPrefsKey::heroCountKey, static_cast<int>(user().heros.size()) - 1);
  EXPECT_TRUE(marked("heroRedDot"));

  user().box_key = 9;
  EXPECT_FALSE(marked("rewardBoxRedDot"));
  user().box_key = 10;
  EXPECT_TRUE(marked("rewardBoxRedDot"));

  user().time_reward_timer = ServerTimeUtil::instance().GetServerUnixtime() - 3599;
  EXPECT_FALSE(marked("timeRewardRedDot"));
  user().time_reward_timer -= 10;
  EXPECT_TRUE(marked("timeRewardRedDot"));

  user().rooms.clear();
  EXPECT_FALSE(marked("roomRedDot"));
  user().tier = 5;
  user().rooms = {std::make_shared<Room>(Room{.room_id = 1, .complete = true})};
  EXPECT_TRUE(marked("roomRedDot"));
}

TEST_F(HubTest, AStripTellsWhatBecameOfTheLastRace) {
  SignIn();
  const int now = ServerTimeUtil::instance().GetServerUnixtime();
  const auto race = std::make_shared<StageUserRecord>();
  race->rewardable = true;
  race->apply_time = now + 100;
  user().records = {race};
  Lobby().ShowMainLobby();
  const auto strip = Lobby().Screen<Outgame::MainLobbyUI>()->_layeredUI->_layeredSequence;
  const auto says = [&](int text) {
    return strip->IsOn() && Text("descLabel") == UIHelper::GetLocalText(text);
  };
  EXPECT_TRUE(says(3324));
  Until([] { return false; }, 1);
  Tap("frameButton");
  EXPECT_FALSE(Lobby().IsActiveRecordManage());  // not yet
  EXPECT_TRUE(Until([&] { return !strip->IsOn(); }));

  race->apply_time = now - 10;
  Lobby().ingameDataTool()->ResvUpdateSummary();
  EXPECT_TRUE(Until([&] { return says(3325); }, 1.2f));
  Until([] { return false; }, 1);
  Tap("frameButton");
  EXPECT_TRUE(Lobby().IsActiveRecordManage());
  EXPECT_FALSE(strip->IsOn());
}

}  // namespace Veltharn
