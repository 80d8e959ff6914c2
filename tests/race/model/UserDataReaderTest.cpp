/*
 * Checks what the reader takes from the user's account into a race: the deck's hero and items, the
 * summed bonuses, the opponents' recorded runs and the emoticons. The fixture supplies the tables,
 * the account and the request, and it poses as the villain manager to catch the opponents it is
 * given. Accounts are filled before ReadData, which makes a fresh setting for each call but goes
 * on using the same log.
 */
#include "core/CoreTest.h"
#include "core/tables/DbCircleLv.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbUserLv.h"
#include "net/DataMngr.h"
#include "race/model/UserDataReader.h"
#include "race/setup/GlobalHandler.h"

namespace Veltharn::Run::Tool {
namespace {

class UserDataReaderTest : public CoreTest, public Setting::IVillainMngr {
 protected:
  UserDataReaderTest() {
    heroes._pairs = {{3, engine::Node::Make("hero 3")}};
    data.heroTemplateStore = heroes;
    Setting::GlobalHandler::instance().SetVillainMngr(this);
    Setting::IngameSetting::currentRequest = [this] { return &request; };
  }
  ~UserDataReaderTest() override {
    Setting::IngameSetting::currentRequest = nullptr;
    Setting::GlobalHandler::instance().Withdraw(this);
  }
  // The opponent is dropped at the end of the call; its place and team are noted before that.
  void AddVillainData(std::unique_ptr<VillainData> villain) override {
    teams.emplace_back(villain->GetPlayDataIndex(), villain->GetTeamId());
  }
  void SpawnInTutorial() override {}
  Setting::IngameSetting& ReadData() {
    auto& setting = engine::Node::Make("setting").Add<Setting::IngameSetting>();
    UserDataReader::ReadData(&setting, &log, nullptr, nullptr);
    return setting;
  }
  // In a user's answer.
  void SetUser(std::string_view json) { ASSERT_TRUE(engine::FromJson(json, *data.user())); }
  // Adds to the players already there, so the places go on from the last call.
  void SetOpponents(std::initializer_list<std::pair<int, std::string>> heroRuns) {
    for (const auto& [hero_id, run] : heroRuns) {
      auto record = std::make_shared<StagePlayerRecord>();
      record->hero_id = hero_id;
      record->play_data = run;
      record->name = "hero " + std::to_string(hero_id);
      data.user()->record.players.push_back(record);
    }
  }

  DataMngr& data = engine::Node::Make("data").Add<DataMngr>();
  View::HeroTemplateStore& heroes = engine::Node::Make("heroes").Add<View::HeroTemplateStore>();
  Setting::RaceRequest request;
  Setting::AttackLogData log;
  std::vector<std::pair<int, int>> teams;  // place in the list, team
};

TEST_F(UserDataReaderTest, TheDecksHeroRacesWithItemsAndBonuses) {
  Fill<DbUserLv>("exp,get_score,get_coin,get_shield,get_speed", {"1,0,0,0,0,0", "2,10,0.1,0.2,0.05,0.01"});
  Fill<DbRoomItem>("room_id,slot,reward_type,reward",
                   {"1,4,0,1,0.02", "2,4,1,5,12.4", "3,4,3,5,12.4", "4,5,0,2,0.5", "5,4,3,3,0.1"});
  Fill<DbCircleLv>("exp,spd_up,coin_up,point_up", {"1,0,0.04,0.3,0.2"});
  // The flag 11 has bits 0, 1 and 3 set, so the four items of room 4 in those slots count. The
  // item of room 5 doesn't, as the user has no such room.
  SetUser(R"({"tag":"me","exp":10,"country":"KR",
              "heros":[{"hero_id":3,"level":4,"skill_level":2,"token":9}],
              "items":[{"item_id":7,"level":5}],
              "deck":{"heros":[3,0,0],"items":[0,7,0,0,0,0,0,0,0]},
              "rooms":[{"room_id":4,"item_flag":11}],
              "circle":{"tag":"c","members":[{"tag":"me","rank":1}]}})");
  const Setting::IngameSetting& setting = ReadData();
  EXPECT_EQ(setting.heroTemplate->name, "hero 3");
  EXPECT_EQ(setting.levelData.GetLevel(), 4);
  EXPECT_EQ(setting.levelData.GetSkillLevel(), 2);
  EXPECT_EQ(setting.levelData.GetCountry(), "KR");
  // The deck has nine item places, but three go into the race. An empty one becomes the id -1.
  ASSERT_EQ(setting.levelData.GetItems().size(), 3u);
  EXPECT_EQ(setting.levelData.GetItems()[0].GetItemId(), -1);
  EXPECT_EQ(setting.levelData.GetItems()[1].GetItemId(), 7);
  EXPECT_EQ(setting.levelData.GetItems()[1].GetLevel(), 5);
  const auto& sum = *const_cast<Setting::IngameSetting&>(setting).GetOutgameBuffSum();
  // The speed adds up the shares of user level 2, the room and the circle, in that order.
  EXPECT_FLOAT_EQ(sum.GetSpeed(), 0.01f + 0.02f + 0.04f);
  EXPECT_FLOAT_EQ(sum.GetDamage(), -0.05f - 0.1f);
  EXPECT_FLOAT_EQ(sum.GetScore(), 0.1f + 0.2f);
  EXPECT_FLOAT_EQ(sum.GetCoin(), 0.2f + 0.3f);
  // Two room items give 12.4 each, and the fraction is dropped.
  EXPECT_EQ(sum.GetHp(), 24);
}

TEST_F(UserDataReaderTest, SidesGoByThePlaceInTheList) {
  PlayData run;
  run.pos_y = {0, 0};
  const std::string text = run.GetStr(false);
  SetOpponents({{3, text}, {3, ""}, {3, text}, {99, text}, {3, text}});
  ReadData();
  // The second has no run and the fourth an unknown hero, so neither races. The others keep their
  // place in the list, and the team is that place plus 2.
  EXPECT_EQ(teams, (std::vector<std::pair<int, int>>{{0, 2}, {2, 4}, {4, 6}}));
  // The log still has an entry for those who don't race, so its indexes match the list.
  ASSERT_EQ(log._coplayers.size(), 5u);
  EXPECT_EQ(log._coplayers[2].name, "hero 3");
  EXPECT_EQ(log._coplayers[3].name, "");

  teams.clear();
  request.teamBattle = true;
  ReadData();
  // In a team battle the first place joins the user on team 1 and the rest form team 2.
  EXPECT_EQ(teams, (std::vector<std::pair<int, int>>{{0, 1}, {2, 2}, {4, 2}}));
  EXPECT_TRUE(log._coplayers[0].teamMember);
  EXPECT_FALSE(log._coplayers[2].teamMember);
}

TEST_F(UserDataReaderTest, OnlyOwnedEmoticonsGoAlong) {
  std::vector<int> emojis{1};
  data.EmojiList()[2].emojiId = 5;
  data.EmojiList()[8].emojiId = 6;
  // Bit 4 stands for emoticon 5, one below its id. Emoticon 6 isn't owned and turns into 0.
  data.user()->emoji_flag = 1 << 4;
  UserDataReader::ReadMyEmojis(emojis);
  // The old content is replaced and the list grows to nine places, with the owned emoticon kept in
  // its own.
  EXPECT_EQ(emojis, (std::vector<int>{0, 0, 5, 0, 0, 0, 0, 0, 0}));
}

}  // namespace
}  // namespace Veltharn::Run::Tool
