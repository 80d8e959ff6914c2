/*
 * Decides which marks on the hub's buttons are lit. Small predicates compare the user's data with
 * the tables or with counts kept in the local preferences, and UpdateUI() turns their answers into
 * visible nodes. Two marks have a rhythm of their own: the hub refreshes the record mark every
 * second, and WatchLeague() refreshes the league mark every ten seconds because its state also
 * changes with server time.
 */
#include "lobby/start/MainLobbyRedDotUI.h"

#include "core/LocalPrefsHelper.h"
#include "core/LocalPrefsKey.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbEmoji.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbShop.h"
#include "core/tables/DbTier.h"
#include "engine/Text.h"
#include "lobby/framework/LobbyScreen.h"
#include "lobby/framework/OutgameHelper.h"

namespace Veltharn::Outgame {

COMPONENT(MainLobbyRedDotUI)

namespace {

// How many of a list the player had seen at the last visit to its screen.
int Seen(std::string_view key) { return LocalPrefs().GetInt(key); }

bool Packages(const User& user) {
  // Any difference counts, so a package that leaves the shop lights the mark as well as a new one.
  return Seen(LocalPrefsKey::packageCountKey) !=
             std::ssize(DbShop::instance().GetShopItemId(DbShop::Packages)) ||
         user.GetMonthPremiumCount() > 0;
}

bool HeroesAndItems(const User& user) {
  // Here just growth counts: a list shorter than at the last visit lights nothing.
  return std::ssize(user.heros) > Seen(LocalPrefsKey::heroCountKey) ||
         std::ssize(user.items) > Seen(LocalPrefsKey::itemCountKey) ||
         std::ranges::any_of(user.heros,
                             [](const auto& hero) { return !hero->HasSkill() && hero->CanSkillLevelUp(); });
}

bool RewardBox(const User& user) {
  // Both are needed, enough keys for the cost at the player's tier and a box to open.
  return user.box_key >= DbTier::instance().GetInt(user.tier, DbTier_Int::box_key_cost) &&
         user.box_count() > 0;
}

bool SeasonPassSteps(const SeasonPass& pass) {
  return pass.season_num != Seen(LocalPrefsKey::seasonPassNumKey) ||
         std::ranges::any_of(pass.infos, [&](const SeasonPassInfo& step) {
           return pass.CanFreeReward(step.id) || pass.CanPassReward(step.id);
         });
}

bool Quests(const User& user) {
  return std::ranges::any_of(DbQuestType::instance().GetKeys(), [&](int type) {
    const auto quest = user.GetQuest(type);
    // A quest type may have no quest for this user, hence the null test.
    return quest && quest->canRewarded();
  });
}

bool Emoticons() { return Seen(LocalPrefsKey::emojiNewCount) != DbEmoji::instance().SoldCount(); }

// Some furniture of the room behind the lobby can be paid, or a further room can be opened.
bool Rooms(const User& user) {
  const auto& pieces = DbRoomItem::instance();
  const auto paid = [&](int piece) {
    for (int i = 0; i < 3; ++i) {
      // A piece asks for up to three elements, and one the user doesn't have counts as 0. A need
      // of 10, 5 and 0 is met by 12, 5 and nothing, since 0 < 0 is false; with 4 of the second it
      // fails.
      const auto element = user.GetElement(pieces.GetNeedElementId(piece, i));
      if ((element ? element->count : 0) < pieces.GetItemElementAmount(piece, i)) return false;
    }
    return true;
  };
  if (std::ranges::any_of(pieces.GetRoomItemIds(Data().CurrentRoomId()), paid)) return true;

  const std::vector<int>& rooms = DbRoom::instance().GetKeys();
  // Starts at 1 because each room is judged by the one before it in key order. A room counts when
  // its predecessor is complete, it is not owned yet and the user's tier is high enough.
  for (size_t i = 1; i < rooms.size(); ++i) {
    const auto before = user.GetRoom(rooms[i - 1]);
    if (before && before->complete && !user.GetRoom(rooms[i]) &&
        user.tier >= DbRoom::instance().GetInt(rooms[i], DbRoom_Int::tier))
      return true;
  }
  return false;
}

// Its season reward, its news, or the result of the last race in it.
bool League(const RizUde_League& league) {
  // While the league is being calculated the mark stays off, whatever else is waiting.
  if (league.OnCalculateRizUdeLeague()) return false;
  if (league.CanGetSeasonReward() || league.needToUpdate()) return true;
  const auto last = Records().GetLastRizUdeRecord();
  // The result must be due and unread. An apply time of 500 lights the mark from server time 501,
  // which matches LayeredUI, where 500 still counts as settling.
  return last && last->rewardable && last->apply_time < ServerTimeUtil::instance().GetServerUnixtime() &&
         !engine::EqualsIgnoreCase(last->record_tag,
                                   LocalPrefs().GetString(LocalPrefsKey::userLastReadRizUdeKey));
}

}  // namespace

void MainLobbyRedDotUI::UpdateUI() {
  const User& user = *Data().user();
  packageRedDot->SetActive(Packages(user));
  shopRedDot->SetActive(OutgameHelper::HasAdOffer());
  heroRedDot->SetActive(HeroesAndItems(user));
  rewardBoxRedDot->SetActive(RewardBox(user));
  seasonPassRedDot->SetActive(SeasonPassSteps(user.season_pass));
  timeRewardRedDot->SetActive(user.CanGetTimeReward());
  const bool emoticons = Emoticons(), rooms = Rooms(user);
  emoticonRedDot->SetActive(emoticons);
  roomRedDot->SetActive(rooms);
  // Sums up the emoticon and room marks, so both answers are computed once and used twice.
  slideRedDot->SetActive(emoticons || rooms);
  circleRedDot->SetActive(!user.circle.HasCircleInfo() || !user.circle.IsAreadyAttend());
  questRedDot->SetActive(Quests(user));
  challengeRedDot->SetActive(
      std::ranges::any_of(user.best_records, [](const auto& best) { return best->canRewarded(); }));
  UpdateRecordRedDot();
}

void MainLobbyRedDotUI::UpdateRecordRedDot() {
  const bool on = Records().CanReceiveData();
  recordRedDot->SetActive(on);
  // The hub calls this every second, so StartTween() is called again while the mark stays on.
  on ? recordSequence->StartTween() : recordSequence->StopTween();
}

void MainLobbyRedDotUI::OnEnable() { StartRoutine(WatchLeague()); }

// The first check runs at once and the next after ten seconds, so the league mark can lag that
// long behind a change. UpdateUI() does not touch it.
engine::Routine MainLobbyRedDotUI::WatchLeague() {
  for (;;) {
    rizudeRedDot->SetActive(League(Data().user()->rizude));
    co_await engine::Seconds{10};
  }
}

}  // namespace Veltharn::Outgame
