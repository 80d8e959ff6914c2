// What the player collects: heroes and items. A screen that exists for both is written once, for either kind:
//
//   template <class Kind> class DeckPageUI : public Presenter { ..
//     RowSet<Collectible, CardUI> rows;
//     rows.Set(cardTemplate, content, Sorted<Kind>(ids));
#pragma once
#include <tuple>

#include "core/LocalPrefsKey.h"
#include "core/tables/DbHero.h"
#include "core/tables/DbItem.h"
#include "lobby/framework/LobbyScreen.h"

namespace Veltharn::Outgame {

struct Collectible {
  int id = 0, grade = 0, level = 1;
  bool owned = false, inDeck = false;
  int tokens = 0, needed = 100;       // towards the next level
  bool grows = false, isMax = false;  // has enough of them; has no next level
  bool hasNews = false;               // something else can be had for the first time
  std::string name;
  Sprite picture = nullptr;

  auto Rank() const { return std::tuple(inDeck, owned, grade, level, id); }
  bool operator==(const Collectible& other) const { return id == other.id; }  // so it can be a row's key
};

struct HeroKind {
  using Table = DbHero;
  static constexpr auto CountKey = LocalPrefsKey::heroCountKey;  // how many the player has seen
  static constexpr int AlreadyThere = 3298;                      // text: that slot holds this one
  static std::shared_ptr<Hero> Find(int id) { return Data().GetUserHero(id); }  // null: not owned
  static const auto& All() { return Data().user()->heros; }
  static int Id(const Hero& hero) { return hero.hero_id; }
  static bool HasNews(const Hero& hero) { return !hero.HasSkill() && hero.CanSkillLevelUp(); }
  static bool InDeck(int id, bool league) {
    return league ? Data().IsHeroInUserRizUdeDeck(id) : Data().IsHeroInUserDeck(id);
  }
  static int InSlot(int slot, bool league) {
    return league ? Data().GetUserRizUdeHeroId() : Data().GetUserDeckHeroId(slot);
  }
  static void Draft(int id, int slot, bool league, DataMngr::Callback answer);
  static std::vector<int> Allowed() { return Data().user()->rizude.heros(); }  // in this league season
  static std::string Name(int id) { return UIHelper::GetHeroName(id); }
  static Sprite Picture(int id) { return UIHelper::GetHeroSprite(id); }
  static void ShowDetail(int id) { Lobby().ShowHeroDetail(id); }
};

struct ItemKind {
  using Table = DbItem;
  static constexpr auto CountKey = LocalPrefsKey::itemCountKey;
  static constexpr int AlreadyThere = 3301;
  static std::shared_ptr<Item> Find(int id) { return Data().GetUserItem(id); }
  static const auto& All() { return Data().user()->items; }
  static int Id(const Item& item) { return item.item_id; }
  static bool HasNews(const Item&) { return false; }
  static bool InDeck(int id, bool league) {
    return league ? Data().IsItemInUserRizUdeDeck(id) : Data().IsItemInUserDeck(id);
  }
  static int InSlot(int slot, bool league) {
    return league ? Data().GetUserRizUdeDeckItemId(slot) : Data().GetUserDeckItemId(slot);
  }
  static void Draft(int id, int slot, bool league, DataMngr::Callback answer);
  static std::vector<int> Allowed() { return Data().user()->rizude.items(); }
  static std::string Name(int id) { return UIHelper::GetItemName(id); }
  static Sprite Picture(int id) { return UIHelper::GetItemSprite(id); }
  static void ShowDetail(int id) { Lobby().ShowItemDetail(id); }
};

template <class Kind>
Collectible Describe(int id, bool league = false) {
  Collectible thing{.id = id, .grade = Kind::Table::instance().GetGrade(id)};
  thing.name = Kind::Name(id);
  thing.picture = Kind::Picture(id);
  const auto own = Kind::Find(id);
  if (!own) return thing;
  thing.level = own->GetLevel();
  thing.owned = true;
  thing.inDeck = Kind::InDeck(id, league);
  thing.tokens = own->GetCurrentToken();
  thing.needed = own->GetCurrentLevelUpToken();
  thing.isMax = own->IsMaxLevel();
  thing.grows = own->IsEnoughToken() && !thing.isMax;
  thing.hasNews = Kind::HasNews(*own);
  return thing;
}

// What is in the deck comes first, then what is owned, always the best ahead.
template <class Kind>
std::vector<Collectible> Sorted(const std::vector<int>& ids, bool league = false) {
  std::vector<Collectible> things;
  for (const int id : ids) things.push_back(Describe<Kind>(id, league));
  std::ranges::stable_sort(things, std::greater{}, &Collectible::Rank);
  return things;
}

}  // namespace Veltharn::Outgame
