/*
 * Fills a race's settings and its HUD lists from the user's deck, bonuses and recorded opponents.
 * ReadData works in a fixed order: old rows are hidden, the user's hero, items and bonuses are
 * read, the user's own rows are made, and the opponents follow. The hero has to be read before the
 * icon is set, because the icon asks the settings for the hero id. An opponent's list index ties
 * its race data to its HUD rows. While a tutorial runs, TutoHandler gives the hero ids and the
 * deck, bonuses and records are passed over.
 */
#include "race/model/UserDataReader.h"

#include "core/tables/DbCircleLv.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbHeroLv.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbItemLv.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbUserLv.h"
#include "core/ui/UIHelper.h"
#include "net/DataMngr.h"
#include "race/hud/EquippedItem.h"
#include "race/hud/Leaderboard.h"
#include "race/hud/ResultLeaderboard.h"
#include "race/model/course/TutoHandler.h"
#include "race/setup/GlobalHandler.h"
#include "race/setup/TemplateRegister.h"

namespace Veltharn::Run::Tool {

using Setting::HeroLevelData;
using Setting::IngameSetting;

static bool IsTutorialOn() { return Model::TutoHandler::instance().IsTutorialOn(); }

void UserDataReader::ReadData(IngameSetting* ingameSetting, Setting::AttackLogData* attackLogData,
                              UI::Leaderboard* leaderboard, UI::ResultLeaderboard* resultLeaderboard) {
  // Hiding comes before any row is made. An opponent skipped later makes no row, so nothing of an
  // earlier match shows in its place.
  if (leaderboard) leaderboard->HideAllRankers();
  if (resultLeaderboard) resultLeaderboard->HideAllRankers();
  if (ingameSetting) {
    ReadMyHero(*ingameSetting);
    ReadMyItems(*ingameSetting);
    ReadMyBuff(*ingameSetting);
  }
  // Without settings the match counts as one without teams, and the user's icon is asked for with
  // hero id 0.
  const bool teamBattle = ingameSetting && ingameSetting->IsTeamBattle();
  const Huds huds{attackLogData, leaderboard, resultLeaderboard};
  SetMyHeroIconName(huds, ingameSetting ? ingameSetting->GetHeroId() : 0, teamBattle);
  ReadVillainDatas(huds, teamBattle);
}

// --- the user

void UserDataReader::ReadMyHero(IngameSetting& ingameSetting) {
  if (IsTutorialOn()) {
    // A lesson's hero runs at level 1 with skill level 0, whatever the user owns, and no template
    // is set here.
    ingameSetting.levelData.Set(Model::TutoHandler::instance().GetMyHeroId(), 1, 0, {});
    return;
  }
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr) return;
  // The league has a deck of its own; other races take the hero of deck 0. If that deck has no
  // hero, the settings keep what they held before.
  const auto hero =
      ingameSetting.IsRizUdeLeague() ? dataMngr->GetUserRizUdeDeckHero() : dataMngr->GetUserDeckHero(0);
  if (!hero) return;
  ingameSetting.SetHeroTemplate(GetHeroTemplate(hero->hero_id));
  ingameSetting.levelData.Set(hero->hero_id, hero->GetLevel(), hero->GetSkillLevel(),
                              dataMngr->user()->GetCountry());
}

void UserDataReader::ReadMyItems(IngameSetting& ingameSetting) {
  HeroLevelData& levelData = ingameSetting.levelData;
  // The slots are sized and emptied before the early return, so a tutorial starts with three empty
  // slots instead of the items of the race before.
  levelData.SetItemCount(HeroItemCount);
  levelData.ClearItems();
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr || IsTutorialOn()) return;
  for (int slot = 0; slot < HeroItemCount; ++slot) {
    const auto item = ingameSetting.IsRizUdeLeague() ? dataMngr->GetUserRizUdeDeckItem(slot)
                                                     : dataMngr->GetUserDeckItem(slot);
    // Slots keep their places: with items in deck slots 0 and 2, slot 1 stays cleared and nothing
    // moves up.
    if (item) levelData.SetItem(slot, item->item_id, item->GetLevel());
  }
}

void UserDataReader::ReadMyBuff(IngameSetting& ingameSetting) {
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr || IsTutorialOn()) return;
  const User& user = *dataMngr->user();
  // The buff data is made only past the checks above. UpdateSum has to come after the three parts
  // are written, since a part changed later would not be in the sum.
  Setting::OutgameBuffData& buffs = ingameSetting.MakeOutgameBuffData();
  ReadAccountBuff(user, buffs.GetAccount());
  ReadRoomBuff(user, buffs.GetRoom());
  ReadCircleBuff(user, buffs.GetCircle());
  buffs.UpdateSum();
}

void UserDataReader::ReadAccountBuff(const User& user, BuffSummary& summary) {
  const DbUserLv& table = DbUserLv::instance();
  const int level = user.level();
  // The table gives the damage reduction as a positive percentage, while a summary holds a change
  // of damage, hence the minus: 5 is stored as -5. Fields not named here take their defaults, so
  // values of an earlier read do not survive.
  summary = {._speed = table.GetIncreaseSpeedPercent(level),
             ._damage = -table.GetDecreaseDamagePercent(level),
             ._score = table.GetIncreaseScorePercent(level),
             ._coin = table.GetIncreaseCoinPercent(level)};
}

void UserDataReader::ReadRoomBuff(const User& user, BuffSummary& summary) {
  // The values are the table's reward types and serve as indices into rewards. Type 0 passes the
  // range check below but is not read into the summary.
  enum Reward { Speed = 1, Score, Shield, Coin, Hp };
  const DbRoomItem& table = DbRoomItem::instance();
  // One more than RewardTypeMax, so that the highest type is itself a valid index. RewardTypeMax
  // must be at least 5 for the read of Hp.
  std::array<float, DbRoomItem::RewardTypeMax + 1> rewards{};
  for (const int id : table.GetKeys()) {
    const int type = table.GetInt(id, DbRoomItem_Int::reward_type);
    if (type < 0 || type > DbRoomItem::RewardTypeMax) continue;
    const auto room = user.GetRoom(table.GetInt(id, DbRoomItem_Int::room_id));
    // A table row counts when the user has the room and the room holds the item of that slot.
    // Rewards of one type add up: owned items with 2 and 3 for Speed give 5.
    if (room && room->HasItem(table.GetInt(id, DbRoomItem_Int::slot)))
      rewards[type] += table.GetItemReward(id);
  }
  // Hit points are summed as fractions and converted once, so two rewards of 0.5 reach ToInt as 1.
  // Shield is negated for the same reason as the account's damage value.
  summary = {._speed = rewards[Speed],
             ._damage = -rewards[Shield],
             ._score = rewards[Score],
             ._coin = rewards[Coin],
             ._hp = engine::ToInt(rewards[Hp])};
}

void UserDataReader::ReadCircleBuff(const User& user, BuffSummary& summary) {
  // Emptied before the check, so a user who has left a circle does not keep its bonuses. A circle
  // gives no damage or hit point bonus.
  summary = {};
  if (!user.circle.HasCircleInfo()) return;
  const DbCircleLv& table = DbCircleLv::instance();
  const int level = user.circle.level();
  summary = {._speed = table.GetFloat(level, DbCircleLv_Float::spd_up),
             ._score = table.GetFloat(level, DbCircleLv_Float::point_up),
             ._coin = table.GetFloat(level, DbCircleLv_Float::coin_up)};
}

void UserDataReader::SetMyHeroIconName(const Huds& huds, int hero_id, bool teamBattle) {
  const engine::SpriteRef icon = UIHelper::GetHeroSprite(hero_id);
  const auto dataMngr = DataMngr::instance();
  // The name falls back to "None" and the country to an empty text, so the user's rows are made
  // even without a DataMngr.
  const std::string name = dataMngr ? dataMngr->user()->name : "None";
  const std::string country = dataMngr ? dataMngr->user()->GetCountry() : "";
  if (huds.attackLogData) huds.attackLogData->SetMyData(icon, name);
  if (huds.leaderboard) huds.leaderboard->MakeMyView(icon, name);
  if (huds.resultLeaderboard) huds.resultLeaderboard->MakeMyView(hero_id, name, teamBattle, country);
}

void UserDataReader::ReadMyEmojis(std::vector<int>& emojis) {
  emojis.clear();
  if (IsTutorialOn()) return;
  // The length tells the cases apart: a tutorial leaves the list empty, while missing user data
  // leaves nine zeros.
  emojis.resize(EmojiSlotCount);
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr) return;
  for (int slot = 0; slot < EmojiSlotCount; ++slot) {
    const int emoji = dataMngr->EmojiList()[slot].emojiId;
    // An emoji that the user does not own leaves 0 in its slot, so the others keep their
    // positions.
    if (dataMngr->user()->HasEmoji(emoji)) emojis[slot] = emoji;
  }
}

// --- opponents

// A lesson brings its own rival later; only the attack log names him.
static void ReadTutorialVillain(Setting::AttackLogData& attackLogData) {
  const int hero_id = Model::TutoHandler::instance().GetEnemyHeroId();
  // Without a valid enemy id the log stays as it was, with no count set.
  if (hero_id <= 0) return;
  attackLogData.SetCoplayerCount(1);
  attackLogData.SetCoplayerData(0, UIHelper::GetHeroSprite(hero_id), UIHelper::GetHeroName(hero_id), false);
}

void UserDataReader::ReadVillainDatas(const Huds& huds, bool teamBattle) {
  // The tutorial check is repeated below so that a lesson stops after the log entry and does not
  // bring in recorded opponents.
  if (IsTutorialOn() && huds.attackLogData) ReadTutorialVillain(*huds.attackLogData);
  const auto dataMngr = DataMngr::instance();
  if (!dataMngr || IsTutorialOn()) return;
  const auto user = dataMngr->user();  // held while its records are read
  const auto& players = user->record.players;
  // The count includes records that are skipped below, because entries are written by list index.
  // With three records and the first unusable, indices 1 and 2 still have to fit.
  if (huds.attackLogData) huds.attackLogData->SetCoplayerCount(static_cast<int>(players.size()));

  // Takes the last key, which is the highest only while GetKeys is in ascending order. An empty
  // table gives 0.
  const auto highest = [](const auto& table) { return table.GetKeys().empty() ? 0 : table.GetKeys().back(); };
  // Built once before the loop, since the limits are the same for all opponents.
  const VillainData::Limits limits{highest(DbHeroLv::instance()), highest(DbHeroSkillLv::instance()),
                                   highest(DbItemLv::instance()), DbItem::instance().GetKeys()};
  for (int i = 0; i < static_cast<int>(players.size()); ++i) {
    const auto& record = players[i];
    // The record is tested before its fields are read. A missing record, one without play data and
    // one whose hero has no template all end as null and are skipped.
    engine::Node* heroTemplate =
        record && !record->play_data.empty() ? GetHeroTemplate(record->hero_id) : nullptr;
    if (!heroTemplate) continue;
    // Sides go by the place in the list, skipped records included.
    const bool myTeam = teamBattle && i < TeamMemberCount - 1;
    // In a team battle indices 0 and 1 join the user, as TeamMemberCount is 3 with the user
    // included, and indices from 2 on form team 2. Otherwise each opponent is a side of its own:
    // index 0 becomes team 2, index 3 team 5.
    const int teamId = !teamBattle ? i + 2 : myTeam ? HeroId::UserControlledTeamId : 2;
    Setting::TemplateRegister::instance().RegisterVillainView(heroTemplate);
    const std::string& country = record->GetCountry();
    // The index passed is i and not a count of accepted records, so the race data and the HUD rows
    // of one opponent carry the same number.
    Setting::GlobalHandler::instance().AddVillainData(VillainData::Make(
        teamId, record->hero_id, heroTemplate, record->play_data, record->bot_data, i, country, limits));
    AddVillainToUI(huds, i, record->name, record->hero_id, teamBattle, myTeam, country);
  }
}

void UserDataReader::AddVillainToUI(const Huds& huds, int playDataIndex, const std::string& username,
                                    int hero_id, bool teamBattle, bool myTeam, const std::string& country) {
  const engine::SpriteRef icon = UIHelper::GetHeroSprite(hero_id);
  if (huds.attackLogData) huds.attackLogData->SetCoplayerData(playDataIndex, icon, username, myTeam);
  if (huds.leaderboard) {
    // myTeam can be true only in a team battle, so the team rows need no flag for it. An enemy
    // occurs in both modes, and its result row is told which one it is.
    if (myTeam)
      huds.leaderboard->MakeTeamView(playDataIndex, icon, username);
    else
      huds.leaderboard->MakeEnemyView(playDataIndex, icon, username);
  }
  if (huds.resultLeaderboard) {
    if (myTeam)
      huds.resultLeaderboard->MakeTeamView(playDataIndex, hero_id, username, country);
    else
      huds.resultLeaderboard->MakeEnemyView(playDataIndex, hero_id, username, teamBattle, country);
  }
}

engine::Node* UserDataReader::GetHeroTemplate(int hero_id) {
  const auto dataMngr = DataMngr::instance();
  // Callers have to expect null: ReadVillainDatas drops an opponent whose template is not found.
  return dataMngr ? dataMngr->heroTemplateStore->GetTemplate(hero_id) : nullptr;
}

void UserDataReader::SetEquippedItemIcons(UI::EquippedItemSet* equippedItems,
                                          const HeroLevelData* levelData) {
  if (!equippedItems) return;
  // Missing level data counts as no items, which also keeps the loop below from touching the null
  // pointer.
  const int count = levelData ? static_cast<int>(levelData->GetItems().size()) : 0;
  equippedItems->SetItemCount(count);
  for (int slot = count - 1; slot >= 0; --slot) {
    const int itemId = levelData->GetItems()[slot].GetItemId();
    // An id of 0 or less marks an empty slot. Its icon is cleared explicitly, so one from an
    // earlier hero cannot remain.
    if (itemId > 0)
      equippedItems->SetItemIcon(slot, itemId);
    else
      equippedItems->ClearItemIcon(slot);
  }
}

}  // namespace Veltharn::Run::Tool
