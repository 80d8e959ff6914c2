// Boxes, heroes, items, elements and rooms.
#include "GameServer.h"
#include "core/tables/DBHelper.h"
#include "core/tables/DbBox.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHeroSkillLv.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbTier.h"
#include "core/user/Enviroment_Variable.h"
#include "engine/App.h"

namespace Veltharn::server {

namespace {

// Lets a player spend what he owns on boxes, levels, skills, tokens, elements and rooms. A handler
// reads its arguments from the request, checks them, takes the price out of user_ and then changes
// user_; false means that a check or a payment failed. Level costs are taken before the level is
// raised, since they are asked of the hero or item as it stands. Rooms form a chain: BuyRoomItem
// fills one, CompleteRoom closes it, and OpenRoom then adds the next.
constexpr int LevelExp = 10, FurnitureExp = 30;

}  // namespace

bool GameServer::OpenBox() {
  constexpr int OpenedBoxes = 22;
  const DbTier& tiers = DbTier::instance();
  const int cost = tiers.GetInt(user_.tier, DbTier_Int::box_key_cost);
  if (user_.box_count() < 1 || user_.box_key < cost) return false;
  user_.box_key -= cost;
  // A timer still ahead is pushed on by one period, so waiting times add up; one that has passed
  // counts from now, so time spent with a full stock earns nothing extra.
  user_.box_timer = std::max(user_.box_timer, Now()) + User::BoxPeriod;
  user_.Grant(DbBox::instance().GetReward(tiers.GetInt(user_.tier, DbTier_Int::box_id)));
  user_.AddProgress(OpenedBoxes, 1);
  return true;
}

bool GameServer::BuyBox() {
  if (!user_.CanBuyBox() || !user_.Pay(0, DbTier::instance().GetInt(user_.tier, DbTier_Int::box_gem_cost)))
    return false;
  // The count is worked out from what is left, not raised by one, so it starts anew once the rest
  // is full again. Were the maximum 5 with 2 left, it would become 4.
  user_.box_buy_count = User::MAX_BOX_BUY_COUNT - user_.box_buy_rest_count() + 1;
  user_.box_buy_timer = Now();
  // The reverse of what OpenBox does to the timer: one period less to wait is one box more.
  user_.box_timer -= User::BoxPeriod;
  return true;
}

// --- heroes and items

bool GameServer::HeroLevelUp() {
  const auto hero = user_.GetHero(Int("hero_id"));
  if (!hero || !hero->CanLevelUp() || !user_.Pay(hero->GetLevelUpCost())) return false;
  Field(*hero, "level") = hero->GetLevel() + 1;
  Add(user_.exp, LevelExp);
  MoveToFront(user_.heros, hero);
  return true;
}

bool GameServer::ItemLevelUp() {
  const auto item = user_.GetItem(Int("item_id"));
  if (!item || !item->CanLevelUp() || !user_.Pay(item->GetLevelUpCost())) return false;
  Field(*item, "level") = item->GetLevel() + 1;
  Add(user_.exp, LevelExp);
  MoveToFront(user_.items, item);
  return true;
}

// A failed try costs the same.
bool GameServer::HeroSkillUp() {
  const auto hero = user_.GetHero(Int("hero_id"));
  if (!hero || hero->IsMaxSkillLevel() || !hero->CanSkillLevelUp()) return false;
  // Taken before the draw, as both the chance and the new level are reckoned from it.
  const int level = hero->GetSkillLevel();
  if (!user_.Pay(hero->GetSkillLevelUpCost())) return false;
  for (const Element& need : hero->GetSkillLevelUpElements())
    if (!user_.PayElement(need.element_id, need.count)) return false;
  const float chance = DbHeroSkillLv::instance().GetFloat(level, DbHeroSkillLv_Float::chance);
  // A chance of 1 or more succeeds without a draw. Otherwise, with a chance of 0.3, a draw of 0.29
  // succeeds and one of 0.3 fails.
  if (chance >= 1 || engine::App::Get().random.Unit() < chance) Field(*hero, "skill_level") = level + 1;
  MoveToFront(user_.heros, hero);
  return true;
}

bool GameServer::HeroMileage() {
  const int id = Int("hero_id"), times = Int("times");
  const int tokens =
      DbGrade::instance().GetInt(Tool::DBHelper::GetHeroGrade(id), DbGrade_Int::hero_mileage_token);
  if (!PayMileage(times, tokens)) return false;
  user_.AddHeroTokens(id, times * tokens);
  MoveToFront(user_.heros, user_.GetHero(id));
  return true;
}

bool GameServer::ItemMileage() {
  const int id = Int("item_id"), times = Int("times");
  const int tokens =
      DbGrade::instance().GetInt(Tool::DBHelper::GetItemGrade(id), DbGrade_Int::item_mileage_token);
  if (!PayMileage(times, tokens)) return false;
  user_.AddItemTokens(id, times * tokens);
  MoveToFront(user_.items, user_.GetItem(id));
  return true;
}

bool GameServer::PayMileage(int times, int tokens) {
  // Multiplied in 64 bits, so that a huge number of times cannot wrap round to a small fee. The
  // test below also turns away zero and negative times, which would make the fee a gift.
  const int64_t fee = int64_t{times} * Enviroment_Variable::MILEAGE_FEE;
  if (times < 1 || tokens < 1 || user_.mileage < fee) return false;
  Add(user_.mileage, -fee);
  return true;
}

// --- elements

bool GameServer::SellElement() {
  constexpr int CrushedElements = 16;
  std::vector<Element> elements;
  if (!request_["elements"].Read(elements) || elements.empty()) return false;
  for (const Element& element : elements) {
    // A count below 1 is refused before PayElement sees it, so a sale cannot run backwards.
    if (element.count < 1 || !user_.PayElement(element.element_id, element.count)) return false;
    Add(user_.dust,
        int64_t{element.count} * DbElement::instance().GetInt(element.element_id, DbElement_Int::dust));
    // Progress goes by pieces, not by lines of the request: lines of 5 and 3 elements add 8.
    user_.AddProgress(CrushedElements, element.count);
  }
  MoveToFront(user_.quests, user_.GetQuest(CrushedElements));
  return true;
}

bool GameServer::BuyElement() {
  const DbElement& table = DbElement::instance();
  const bool gem = Flag("gem");
  std::vector<Element> elements;
  if (!request_["elements"].Read(elements) || elements.empty()) return false;
  for (const Element& element : elements) {
    if (element.count < 1 || !table.HasData(element.element_id)) return false;
    const int64_t price =
        int64_t{element.count} *
        table.GetInt(element.element_id, gem ? DbElement_Int::price_gem : DbElement_Int::price_dust);
    // Pay takes gold, gems and dust in this order. One of the last two is the price and the other
    // 0, as the request's flag decides.
    if (!user_.Pay(0, gem ? price : 0, gem ? 0 : price)) return false;
    user_.AddElement(element.element_id, element.count);
  }
  return true;
}

// --- rooms

bool GameServer::BuyRoomItem() {
  const DbRoomItem& table = DbRoomItem::instance();
  const auto room = user_.GetRoom(Int("room_id"));
  // A missing room gives id 0, so the one test below covers both an unknown room and an unknown
  // slot, and must come before room is used.
  const int slot = Int("slot"), id = room ? table.GetId(room->room_id, slot) : 0;
  if (id < 1 || room->HasItem(slot) || !user_.Pay(table.GetInt(id, DbRoomItem_Int::gold))) return false;
  for (int i = 0; i < 3; ++i)
    if (!user_.PayElement(table.GetNeedElementId(id, i), table.GetItemElementAmount(id, i))) return false;
  // One bit for a slot: slot 5 sets 32. The mask keeps the shift within the 32 bits, beyond which
  // it would be undefined.
  room->item_flag |= 1u << (slot & 31);
  Add(user_.exp, FurnitureExp);
  return true;
}

bool GameServer::CompleteRoom() {
  const auto room = user_.GetRoom(Int("room_id"));
  if (!room || !room->CanComplete()) return false;
  // OpenRoom looks for this mark on the room before: room 4 needs room 3 to have it.
  room->complete = true;
  user_.Grant(DbRoom::instance().GetRewardPack(room->room_id));
  return true;
}

bool GameServer::OpenRoom() {
  const int id = Int("room_id");
  const auto before = user_.GetRoom(id - 1);
  // The room must exist in the table, not be owned yet and follow a completed one, and the tier
  // quest must have come as far as the room's tier.
  if (!DbRoom::instance().HasData(id) || user_.GetRoom(id) || !before || !before->complete ||
      user_.GetQuest(DbQuest::TIER_QUEST_ID)->current_achieved() <
          DbRoom::instance().GetInt(id, DbRoom_Int::tier))
    return false;
  user_.rooms.push_back(std::make_shared<Room>());
  user_.rooms.back()->room_id = id;
  return true;
}

}  // namespace Veltharn::server
