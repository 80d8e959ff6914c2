// Boxes, heroes, items, elements, rooms and quests.
#include "core/tables/DBHelper.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbRoom.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbTier.h"
#include "core/user/Enviroment_Variable.h"
#include "net/DataMngr.h"
#include "net/Packets.h"

namespace Veltharn {

// --- reward boxes

void DataMngr::OpenBox(Callback callback) {
  // The price in keys depends on the player's tier. Holding exactly that many is enough, but a box
  // must be there as well.
  const int cost = DbTier::instance().GetInt(_user->tier, DbTier_Int::box_key_cost);
  if (_user->box_count() < 1 || _user->box_key < cost) return Tell(callback, false);
  Post({.path = "/box/open/", .body = Body()}, std::move(callback));
}

void DataMngr::BuyBox(Callback callback) {
  if (!_user->CanBuyBox()) return Tell(callback, false);
  Post({.path = "/box/buy/",
        .body = Body(),
        .merge =
            [this](Answer& a) {
              // The gem count and both timers come from the answer; no price is worked out here.
              return Copy(a, &User::gem, &User::box_timer, &User::box_buy_count, &User::box_buy_timer);
            }},
       std::move(callback));
}

// --- heroes and items. The changed one comes first in the answer.

bool DataMngr::TakeLevelUp(Answer& answer, auto list, auto id) {
  // `list` and `id` are pointers to members, which lets one body serve heroes and items. front()
  // requires a list that is not empty; both callers name theirs in `.needs`.
  const auto& changed = *(answer.user.get()->*list).front();
  const auto own = FindBy(_user.get()->*list, id, changed.*id);
  // Returns before anything is written, so a hero or item the player does not have leaves exp and
  // gold as they were.
  if (!own) return false;
  // Taken before exp is overwritten on the next line; afterwards there would be no difference left
  // to report.
  AddGain(RewardType::Exp, answer, &User::exp);
  _user->exp = answer.user->exp;
  _user->gold = answer.user->gold;
  // Copies into the player's existing object instead of replacing it, so whoever holds that object
  // sees the new level.
  changed.CopyTo(*own);
  return true;
}

void DataMngr::HeroLevelUp(int hero_id, Callback callback) {
  const auto hero = GetUserHero(hero_id);
  // The lookup gives null for a hero the player does not have, so that is tested before CanLevelUp
  // is asked.
  if (!hero || !hero->CanLevelUp()) return Tell(callback, false);
  Post({.path = "/hero/levelup/",
        .body = Body({{"hero_id", hero_id}}),
        .needs = "heros",
        .merge = [this](Answer& a) { return TakeLevelUp(a, &User::heros, &Hero::hero_id); }},
       std::move(callback));
}

void DataMngr::ItemLevelUp(int item_id, Callback callback) {
  const auto item = GetUserItem(item_id);
  if (!item || !item->CanLevelUp()) return Tell(callback, false);
  Post({.path = "/item/levelup/",
        .body = Body({{"item_id", item_id}}),
        .needs = "items",
        .merge = [this](Answer& a) { return TakeLevelUp(a, &User::items, &Item::item_id); }},
       std::move(callback));
}

void DataMngr::HeroSkillLevelUp(int hero_id, Callback callback) {
  const auto hero = GetUserHero(hero_id);
  if (!hero || !hero->CanSkillLevelUp()) return Tell(callback, false);
  Post({.path = "/hero/skillup/",
        .body = Body({{"hero_id", hero_id}}),
        .needs = "heros",
        .merge =
            [this](Answer& a) {
              const Hero& changed = *a.user->heros.front();
              const auto own = GetUserHero(changed.hero_id);
              // Both conditions are tested before the first write. The quest is required because
              // front() is used on that list below.
              if (!own || a.user->quests.empty()) return false;
              _user->gold = a.user->gold;
              changed.CopyTo(*own);
              // Updates the counts of elements the player has and passes over others.
              // PostElements, by contrast, adds those.
              for (const auto& element : a.user->elements)
                if (const auto mine = GetUserElement(element->element_id)) mine->count = element->count;
              // The answer is known to hold a quest here, so false from CopyQuest means the player
              // does not have it yet, and it is added.
              if (!CopyQuest(a)) _user->quests.push_back(a.user->quests.front());
              return true;
            }},
       std::move(callback));
}

// The first quest of the answer, when the player has it.
bool DataMngr::CopyQuest(const Answer& answer) {
  // False has two meanings, no quest in the answer or one the player lacks. A caller that needs to
  // tell them apart has to check the list itself.
  if (answer.user->quests.empty()) return false;
  const Quest& quest = *answer.user->quests.front();
  const auto own = GetUserQuest(quest.type);
  if (own) quest.CopyTo(*own);
  return own != nullptr;
}

// Takes an exchange of mileage for tokens. `type` names the token reward and also decides which
// gold reward the surplus is booked under.
bool DataMngr::TakeTokens(Answer& answer, auto list, auto id, RewardType type) {
  const auto& changed = (answer.user.get()->*list).front();
  const int changedId = (*changed).*id;
  _user->mileage = answer.user->mileage;
  if (const auto own = FindBy(_user.get()->*list, id, changedId)) {
    // The reward is the difference, so it must be booked before own->token changes. With 12 tokens
    // before and 20 in the answer, it is 8.
    AddReward(type, changedId, changed->token - own->token);
    own->token = changed->token;
  } else {
    // A hero or item new to the player: all its tokens are reward, and the answer's object joins
    // his list.
    AddReward(type, changedId, changed->token);
    (_user.get()->*list).push_back(changed);
  }
  // Surplus tokens have become gold.
  AddReward(type == RewardType::HeroToken ? RewardType::HeroTokenGold : RewardType::ItemTokenGold, changedId,
            changed->token_gold);
  // Gold is not part of every answer; without the test, a missing value would replace the player's
  // gold.
  if (HasField(answer, &answer.user->gold)) _user->gold = answer.user->gold;
  return true;
}

// `own` may be null; `tokens`: what one exchange gives.
bool DataMngr::CanUseMileage(const auto& own, int tokens) const {
  // A null `own` passes, so tokens can be gathered for something not yet owned. One token below
  // the maximum is still enough room, since any surplus is turned into gold. A grade that gives 0
  // tokens cannot be exchanged.
  return _user->mileage >= Enviroment_Variable::MILEAGE_FEE && tokens != 0 &&
         (!own || own->token < own->GetMaxToken());
}

void DataMngr::MileageToHeroToken(int hero_id, int times, Callback callback) {
  const int grade = Tool::DBHelper::GetHeroGrade(hero_id);
  // How many tokens one exchange gives depends on the grade of the hero, not on the player.
  const int tokens = DbGrade::instance().GetInt(grade, DbGrade_Int::hero_mileage_token);
  if (!CanUseMileage(GetUserHero(hero_id), tokens)) return Tell(callback, false);
  Post({.path = "/hero/mileage/",
        .body = Body({{"hero_id", hero_id}, {"times", times}}),
        .needs = "heros",
        .merge =
            [this](Answer& a) { return TakeTokens(a, &User::heros, &Hero::hero_id, RewardType::HeroToken); }},
       std::move(callback));
}

void DataMngr::MileageToItemToken(int item_id, int times, Callback callback) {
  const int grade = Tool::DBHelper::GetItemGrade(item_id);
  const int tokens = DbGrade::instance().GetInt(grade, DbGrade_Int::item_mileage_token);
  if (!CanUseMileage(GetUserItem(item_id), tokens)) return Tell(callback, false);
  Post({.path = "/item/mileage/",
        .body = Body({{"item_id", item_id}, {"times", times}}),
        .needs = "items",
        .merge =
            [this](Answer& a) { return TakeTokens(a, &User::items, &Item::item_id, RewardType::ItemToken); }},
       std::move(callback));
}

// --- elements

void DataMngr::SellElement(const std::vector<Element>& elements, Callback callback) {
  const bool owned = std::all_of(elements.begin(), elements.end(), [&](const Element& element) {
    const auto own = GetUserElement(element.element_id);
    // A count of zero or less is refused, as is more than the player owns of that element.
    return element.count > 0 && own && own->count >= element.count;
  });
  // all_of is true for an empty list, so that case needs its own test.
  if (elements.empty() || !owned) return Tell(callback, false);
  PostElements("/element/sell/", elements, false, std::move(callback));
}

void DataMngr::BuyElement(const std::vector<Element>& elements, bool payWithGem, Callback callback) {
  const DbElement& table = DbElement::instance();
  // 64 bits, with the count widened before multiplying: 100000 pieces at 50000 make 5000000000,
  // which does not fit into an int.
  int64_t price = 0;
  for (const Element& element : elements) {
    // Besides unknown elements this stops counts below 1; a negative one would lower the sum and
    // let the rest pass the price check.
    if (element.count < 1 || !table.HasData(element.element_id)) return Tell(callback, false);
    price +=
        int64_t{element.count} *
        table.GetInt(element.element_id, payWithGem ? DbElement_Int::price_gem : DbElement_Int::price_dust);
  }
  // Compares the whole sum with the one currency chosen; having exactly the price is enough.
  if (elements.empty() || price > (payWithGem ? _user->gem : _user->dust)) return Tell(callback, false);
  PostElements("/element/buy/", elements, payWithGem, std::move(callback));
}

// Shared by selling and buying. `gem` goes into the packet; the merge is the same for both and
// takes gems and dust alike.
void DataMngr::PostElements(const char* path, const std::vector<Element>& elements, bool gem,
                            Callback callback) {
  Post({.path = path,
        .body = Body(ElementPacket{{}, elements, gem}),
        .needs = "elements",
        .merge =
            [this](Answer& a) {
              // This and AddElements need the old amounts, so they come before any of the player's
              // values are written.
              AddGain(RewardType::Dust, a, &User::dust);
              AddElements(*_user, *a.user);
              _user->gem = a.user->gem;
              _user->dust = a.user->dust;
              // Runs from the last element to the first, which makes the first entry's count win
              // if an id occurs twice. Testing before the decrement keeps the unsigned index from
              // wrapping: three elements give 2, 1, 0, and an empty list gives no round.
              for (size_t i = a.user->elements.size(); i-- > 0;) {
                const auto& element = a.user->elements[i];
                if (const auto own = GetUserElement(element->element_id))
                  own->count = element->count;
                else
                  _user->elements.push_back(element);
              }
              // The result is ignored on purpose: a trade without a quest in its answer is still a
              // success.
              CopyQuest(a);
              return true;
            }},
       std::move(callback));
}

// --- rooms

bool DataMngr::CanBuyRoomItem(int room_id, int slot) const {
  const auto room = GetUserRoom(room_id);
  const DbRoomItem& table = DbRoomItem::instance();
  const int item = table.GetId(room_id, slot);
  // Room, slot and table entry are settled first, because the amounts below are read for this
  // item.
  if (!room || room->HasItem(slot) || item < 1 || !table.HasData(item)) return false;
  // An item asks for up to three elements. One with an amount of 0 is passed over, so its lookup
  // may be null. Needing 5 and owning 4 fails.
  for (int i = 0; i < 3; ++i) {
    const int count = table.GetItemElementAmount(item, i);
    const auto own = GetUserElement(table.GetNeedElementId(item, i));
    if (count > 0 && (!own || own->count < count)) return false;
  }
  return _user->gold >= table.GetInt(item, DbRoomItem_Int::gold);
}

void DataMngr::BuyRoomItem(int room_id, int slot, Callback callback) {
  if (!CanBuyRoomItem(room_id, slot)) return Tell(callback, false);
  Post({.path = "/room/buy/",
        .body = Body({{"room_id", room_id}, {"slot", slot}}),
        .needs = "rooms",
        .merge =
            [this](Answer& a) {
              // Exp, like the new room items below, is found by comparing with the old state. The
              // Copy at the end replaces exp and the whole room list, so it has to come last.
              AddGain(RewardType::Exp, a, &User::exp);
              for (size_t i = a.user->rooms.size(); i-- > 0;) {
                const Room& room = *a.user->rooms[i];
                // Rooms are matched by id, not by position, as the two lists need not have the
                // same order.
                const auto own = GetUserRoom(room.room_id);
                if (own)
                  AddNewRoomItems(*own, room);
                else if (!a.overtaken)  // else it was opened since
                  return false;
              }
              return Copy(a, &User::exp, &User::gold, &User::elements, &User::rooms);
            }},
       std::move(callback));
}

void DataMngr::CompleteRoom(int room_id, Callback callback) {
  const auto room = GetUserRoom(room_id);
  // A room that was not opened gives null and is refused like one that cannot be completed.
  if (!room || !room->CanComplete()) return Tell(callback, false);
  Post({.path = "/room/complete/", .body = Body({{"room_id", room_id}}), .needs = "rooms"},
       std::move(callback));
}

void DataMngr::OpenRoom(int room_id, Callback callback) {
  // The player's standing is read from this quest, not from _user->tier. For a room that asks for
  // 3, an achieved value of 2 is refused and 3 is enough. A room he already has is refused too.
  const auto quest = GetUserQuest(DbQuest::TIER_QUEST_ID);
  if (GetUserRoom(room_id) || !quest ||
      quest->current_achieved() < DbRoom::instance().GetInt(room_id, DbRoom_Int::tier))
    return Tell(callback, false);
  // The whole room list is taken from the answer, so the new room need not be added by hand.
  Post({.path = "/room/open/",
        .body = Body({{"room_id", room_id}}),
        .needs = "rooms",
        .merge = [this](Answer& a) { return Copy(a, &User::rooms); }},
       std::move(callback));
}

// --- quests

void DataMngr::CompleteQuest(int type, Callback callback) {
  const auto quest = GetUserQuest(type);
  // A quest the player does not have is refused like one whose reward is not ready; the null test
  // has to come first.
  if (!quest || !quest->canRewarded()) return Tell(callback, false);
  Post({.path = "/quest/complete/", .body = Body({{"quest_type", type}})}, std::move(callback));
}

}  // namespace Veltharn
