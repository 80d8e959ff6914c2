#include "Account.h"

#include "Season.h"
#include "core/ServerTimeUtil.h"
#include "core/tables/DbElement.h"
#include "core/tables/DbGrade.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "core/tables/DbQuest.h"
#include "core/tables/DbQuestType.h"
#include "core/tables/DbRoomItem.h"
#include "core/tables/DbTier.h"
#include "core/tables/DbUserLv.h"
#include "core/user/Enviroment_Variable.h"
#include "core/user/HalfMonth.h"
#include "engine/App.h"

namespace Veltharn::server {

namespace {

template <class T>
T TakeRandom(std::vector<T>& from) {
  const int i = Draw(0, static_cast<int>(from.size()) - 1);
  const T taken = from[i];
  from.erase(from.begin() + i);
  return taken;
}

// Tokens beyond the highest level become gold.
template <class T, class Owner>
int AddTokens(std::vector<std::shared_ptr<T>>& list, int Owner::*idField, int id, int count, int goldForOne) {
  auto own = FindBy(list, idField, id);
  if (!own) {
    own = list.emplace_back(std::make_shared<T>());
    (*own).*idField = id;
    Field(*own, "level") = 1;
  }
  const int spare = std::clamp(own->token + count - own->GetMaxToken(), 0, count);
  own->token += count - spare;
  Add(own->token_gold, int64_t{spare} * goldForOne);
  return spare * goldForOne;
}

}  // namespace

int Now() { return ServerTimeUtil::instance().GetServerUnixtime(); }

void Add(int& amount, int64_t more) {
  amount = static_cast<int>(std::clamp<int64_t>(amount + more, 0, std::numeric_limits<int>::max()));
}

int Draw(int min, int max) { return engine::App::Get().random.Range(min, std::max(min, max) + 1); }

Account Account::New(const std::string& tag, const std::string& name, const std::string& country) {
  constexpr int FirstHero = 1, FirstRoom = 1;
  Account account;
  account.tag = tag;
  account.name = name;
  account.country = country;
  account.tier = account.max_tier = DbTier::DefaultTier;
  account.gold = 1000;
  account.gem = 100;
  account.dust = 50;
  account.tutorial = 1;
  account.time_reward_timer = account.box_timer = Now();
  account.AddHeroTokens(FirstHero, 1);
  account.deck.heros[0] = FirstHero;
  account.rooms.push_back(std::make_shared<Room>());
  account.rooms.back()->room_id = FirstRoom;
  account.AddQuests();
  return account;
}

void Account::OwnEverything() {
  constexpr int Plenty = 1'000'000, GuideDone = 35;
  gold = gem = dust = mileage = Plenty;
  box_key = Enviroment_Variable::MAX_BOX_KEY;
  circle.circle_point = 1000;
  time_reward_timer -= 12 * ServerTimeUtil::HourInSec;
  const Season season = Season::Now();
  season_pass.season_num = season.number;
  season_pass.start_time = season.start;
  season_pass.end_time = season.end;
  rizude.pass_time = season.start;
  Field<uint32_t>(season_pass, "point") = 1000;
  past_tier = DbTier::instance().GetMaxId();
  tutorial = GuideDone;
  exp = DbUserLv::instance().GetExp(10);
  max_tier = DbTier::instance().GetMaxId();
  for (const int id : DbHero::instance().GetKeys()) AddHeroTokens(id, 10);
  for (const int id : DbItem::instance().GetKeys()) AddItemTokens(id, 10);
  for (const int id : DbElement::instance().GetKeys()) AddElement(id, 100);
  for (int slot = 0; slot < 3; ++slot) deck.items[slot] = items[slot]->item_id;
}

void Account::TakeBackTimes() {
  const int now = Now();
  const auto takeBack = [&](const std::string& what, int& time, int latest, int instead) {
    if (time > latest) {
      taken_back.push_back({what, time});
      time = instead;
    }
    std::erase_if(taken_back, [&](const TakenBackTime& known) {
      if (known.what != what) return false;
      if (known.time > latest)  // days of the premium that were paid are not given up
        return what != "premium" && ServerTimeUtil::instance().GetServerElapsedDays(known.since) > 0;
      time = std::max(time, std::min(known.time, instead));
      return true;
    });
  };
  constexpr int LastPremiumDay = 29;
  const int claimedDays = std::max(LastPremiumDay - month_premium, 0);
  takeBack("premium", month_premium_timer, now, now - claimedDays * ServerTimeUtil::DayInSec);
  takeBack("box_buy", box_buy_timer, now, now);
  takeBack("time_reward", time_reward_timer, now, now);
  takeBack("league", rizude.pass_time, now, now);
  const int lastBox = now + MAX_BOX_COUNT * BoxPeriod;
  takeBack("box", box_timer, lastBox, lastBox);
  for (const auto& ad : ads) takeBack("ad" + std::to_string(ad->ad_id), ad->timer, now, now);
  for (const auto& quest : quests) takeBack("quest" + std::to_string(quest->type), quest->timer, now, now);
  for (const auto& best : best_records) best->last_update = std::min(best->last_update, now);

  const Season season = Season::Now();
  for (const auto* races : {&records, &rizude.records}) {
    int latest = now + MaxStageTime;  // still one after another
    for (auto race = races->rbegin(); race != races->rend(); ++race)
      (*race)->apply_time = std::min((*race)->apply_time, latest--);
    // Whoever has raced in this season has not left it since.
    const auto first = std::ranges::find(*races, season.number, [](const auto& r) { return r->season_num; });
    for (auto race = first; race != races->end(); ++race)
      (*race)->apply_time = std::max((*race)->apply_time, season.start);
  }
}

bool Account::Pay(int64_t goldCost, int64_t gemCost, int64_t dustCost) {
  if (std::min({goldCost, gemCost, dustCost}) < 0 || gold < goldCost || gem < gemCost || dust < dustCost)
    return false;
  Add(gold, -goldCost);
  Add(gem, -gemCost);
  Add(dust, -dustCost);
  return true;
}

bool Account::PayElement(int element_id, int count) {
  if (count < 1) return count == 0;
  const auto own = GetElement(element_id);
  if (!own || own->count < count) return false;
  own->count -= count;
  return true;
}

void Account::AddHeroTokens(int hero_id, int count) {
  const DbHero& table = DbHero::instance();
  if (count < 1 || !table.HasData(hero_id)) return;
  const int worth = DbGrade::instance().GetInt(table.GetGrade(hero_id), DbGrade_Int::hero_token_gold);
  Add(gold, AddTokens(heros, &Hero::hero_id, hero_id, count, worth));
}

void Account::AddItemTokens(int item_id, int count) {
  const DbItem& table = DbItem::instance();
  if (count < 1 || !table.HasData(item_id)) return;
  const int worth = DbGrade::instance().GetInt(table.GetGrade(item_id), DbGrade_Int::item_token_gold);
  Add(gold, AddTokens(items, &Item::item_id, item_id, count, worth));
}

void Account::AddElement(int element_id, int count) {
  if (count < 1 || !DbElement::instance().HasData(element_id)) return;
  auto own = GetElement(element_id);
  if (!own) own = elements.emplace_back(std::make_shared<Element>(element_id, 0));
  Add(own->count, count);
}

// --- rewards

void Account::GrantTokens(const RewardToken& rule, bool heroes) {
  const auto& table = heroes ? DbHero::instance().GetKeys() : DbItem::instance().GetKeys();
  std::vector<int> open, locked;
  for (const int id : table) {
    const int grade = heroes ? DbHero::instance().GetGrade(id) : DbItem::instance().GetGrade(id);
    int text;
    std::string param;
    if (grade == rule.grade) (heroes && HeroIsLocked(id, text, param) ? locked : open).push_back(id);
  }
  if (open.empty()) open = locked;  // what was paid for must come
  int count = Draw(rule.min, rule.max);
  for (int shares = std::min<int>(std::max(rule.split, 1), static_cast<int>(open.size())); shares > 0;
       --shares) {
    const int share = (count + shares - 1) / shares;
    const int id = TakeRandom(open);
    heroes ? AddHeroTokens(id, share) : AddItemTokens(id, share);
    count -= share;
  }
}

void Account::Grant(const RewardPack* pack) {
  if (!pack) return;
  Add(gold, int64_t{pack->gold} + Draw(pack->gold_min, pack->gold_max));
  Add(gem, int64_t{pack->gem} + Draw(pack->gem_min, pack->gem_max));
  Add(dust, int64_t{pack->dust} + Draw(pack->dust_min, pack->dust_max));
  box_key = std::min(box_key + pack->box_key, Enviroment_Variable::MAX_BOX_KEY);
  if (pack->season_pass) season_pass.has_pass = true;

  for (const Hero& hero : pack->heros) AddHeroTokens(hero.hero_id, hero.token);
  for (const Item& item : pack->items) AddItemTokens(item.item_id, item.token);
  for (const Element& element : pack->elements) AddElement(element.element_id, element.count);
  for (const int id : pack->emojis)
    if (id >= 1 && id <= 32) emoji_flag |= 1u << (id - 1);
  for (const int id : pack->roomItems) {
    const int slot = DbRoomItem::instance().GetInt(id, DbRoomItem_Int::slot);
    if (const auto room = GetRoom(DbRoomItem::instance().GetInt(id, DbRoomItem_Int::room_id)))
      room->item_flag |= 1u << (slot & 31);
  }

  const auto comes = [](float chance) { return chance >= 1 || engine::App::Get().random.Unit() < chance; };
  for (const RewardToken& rule : pack->hero_tokens)
    if (comes(rule.chance)) GrantTokens(rule, true);
  for (const RewardToken& rule : pack->item_tokens)
    if (comes(rule.chance)) GrantTokens(rule, false);
  // Here the chances are shares of one draw.
  for (int i = 0; i < pack->item_token.times && !pack->item_token.info.empty(); ++i) {
    const auto& rules = pack->item_token.info;
    float rest = engine::App::Get().random.Unit();
    size_t rule = 0;
    while (rule + 1 < rules.size() && rest >= rules[rule].chance) rest -= rules[rule++].chance;
    GrantTokens(rules[rule], false);
  }
  for (const RewardElement& rule : pack->type_elements) {
    std::vector<int> ids;
    for (const int id : DbElement::instance().GetKeys())
      if (DbElement::instance().GetInt(id, DbElement_Int::type) == rule.type) ids.push_back(id);
    for (int count = ids.empty() ? 0 : Draw(rule.min, rule.max); count > 0; --count)
      AddElement(ids[Draw(0, static_cast<int>(ids.size()) - 1)], 1);
  }
}

// --- quests and ads

void Account::AddQuests() {
  for (const int type : DbQuestType::instance().GetKeys()) {
    if (GetQuest(type)) continue;
    auto quest = std::make_shared<Quest>();
    quest->type = type;
    quest->timer = Now();
    Field(*quest, "step") = 1;
    if (type == DbQuest::TIER_QUEST_ID) Field(*quest, "achieved") = max_tier;
    quests.push_back(std::move(quest));
  }
}

void Account::AddProgress(int questType, int count) {
  const auto quest = GetQuest(questType);
  if (!quest || count < 1) return;
  Field(*quest, "step") = quest->current_step();  // a daily quest may have to start anew
  int& achieved = Field(*quest, "achieved");
  achieved = quest->current_achieved();
  Add(achieved, count);
  quest->timer = Now();
}

bool Account::WatchAd(int ad_id) {
  const auto ad = GetAd(ad_id);
  if (!ad || !ad->canRewarded()) return false;
  ad->count = ad->IsOnPeriod() ? ad->count + 1 : 1;
  ad->timer = Now();
  return true;
}

// --- ranking point

int Account::StartOfTier(int atPoint) const {
  return DbTier::instance().GetInt(TierOf(atPoint), DbTier_Int::point);
}

int Account::PointAfter(const StageUserRecord& race) const {
  return IsInThisHalfMonth(race.apply_time) ? race.result_point : StartOfTier(race.result_point);
}

void Account::SetPoint(int newPoint) {
  point = newPoint;
  tier = TierOf(point);
}

void Account::LinkRaces(int season) {
  for (size_t i = 1; i < records.size(); ++i) {
    const StageUserRecord &before = *records[i - 1], &first = *records[i];
    if (first.season_num < season || first.season_num == before.season_num) continue;
    const int more = PointAfter(before) - first.start_point;
    for (size_t later = i; later < records.size(); ++later)
      for (int* value : {&records[later]->start_point, &records[later]->result_point})
        *value = std::max(*value + more, 0);
  }
  const auto settled = std::find_if(records.rbegin(), records.rend(), [](const auto& race) {
    return race->IsClaimed() || race->IsForceQuit();
  });
  if (settled != records.rend()) SetPoint(PointAfter(**settled));
}

}  // namespace Veltharn::server
