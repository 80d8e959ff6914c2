// A player as the server keeps him: what he owns, and how that grows and is spent.
#pragma once
#include <stdexcept>

#include "core/user/RewardPack.h"
#include "core/user/User.h"

namespace Veltharn::server {

// Fields that the game itself only reads.
template <class V = int, class T>
V& Field(T& record, std::string_view name) {
  V* found = nullptr;
  record.VisitFields([&](std::string_view field, auto& value) {
    if constexpr (std::is_same_v<decltype(value), V&>)
      if (field == name) found = &value;
  });
  if (!found) throw std::logic_error("no field " + std::string(name));
  return *found;
}

int Now();

// Amounts stay between 0 and the largest one.
void Add(int& amount, int64_t more);

struct TakenBackTime {
  std::string what;
  int time = 0, since = Now();  // `since`: when it was taken back, or first read if stored without that
  FIELDS(engine::NoBase, what, time, since)
};

struct Account : User {
  std::vector<int> packages;                      // bought ones that are sold only once
  int past_season = 0;                            // `past_tier` and the league's past place are of this one
  std::vector<int> tier_rewards, league_rewards;  // seasons whose reward was taken
  int own_season = 0;  // earlier versions: his true season, when an earlier date had renamed it
  std::vector<TakenBackTime> taken_back;
  FIELDS(User, packages, past_season, tier_rewards, league_rewards, own_season, taken_back)

  static Account New(const std::string& tag, const std::string& name, const std::string& country);

  void OwnEverything();
  // The clock may have been ahead: nothing lies later than it can by now. If it is behind instead, all comes
  // back once it is right, unless he is seen on a later day before: then the clock runs as it should.
  void TakeBackTimes();

  // False, and nothing is taken, when there is too little.
  bool Pay(int64_t goldCost, int64_t gemCost = 0, int64_t dustCost = 0);
  bool PayElement(int element_id, int count);

  void Grant(const RewardPack* pack);  // null: nothing
  void AddHeroTokens(int hero_id, int count);
  void AddItemTokens(int item_id, int count);
  void AddElement(int element_id, int count);
  void AddQuests();  // those of the table that are missing
  void AddProgress(int questType, int count);
  // Counts a viewing at a place that offers ads; false when that has none left.
  bool WatchAd(int ad_id);

  // After the race; in a later season the tier's first point.
  int PointAfter(const StageUserRecord& race) const;
  int StartOfTier(int atPoint) const;
  void SetPoint(int newPoint);
  // By another date a season may have ended between two races, or not: races of `season` and later ones go on
  // from the point that the races before them give now, and so does the player.
  void LinkRaces(int season);

 private:
  void GrantTokens(const RewardToken& rule, bool heroes);
};

int Draw(int min, int max);  // both ends possible; `min` when they are reversed

// Handlers of the game look at the first entry of a list only.
template <class T>
void MoveToFront(std::vector<std::shared_ptr<T>>& list, const std::shared_ptr<T>& entry) {
  const auto found = std::find(list.begin(), list.end(), entry);
  if (found != list.end()) std::rotate(list.begin(), found, found + 1);
}

}  // namespace Veltharn::server
