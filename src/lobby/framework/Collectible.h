// What the player collects: heroes and items. A screen that exists for both is written once, for either kind:
//
//   template <class Kind> class DeckPageUI : public Presenter { .. Sorted<Kind>(ids) .. Describe<Kind>(id) ..
#pragma once
#include <tuple>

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
};

struct HeroKind {
  using Table = DbHero;
  static std::shared_ptr<Hero> Find(int id) { return Data().GetUserHero(id); }  // null: not owned
  static const auto& All() { return Data().user()->heros; }
  static int Id(const Hero& hero) { return hero.hero_id; }
  static bool HasNews(const Hero& hero) { return !hero.HasSkill() && hero.CanSkillLevelUp(); }
  static bool InDeck(int id, bool league) {
    return league ? Data().IsHeroInUserRizUdeDeck(id) : Data().IsHeroInUserDeck(id);
  }
  static std::string Name(int id) { return UIHelper::GetHeroName(id); }
  static Sprite Picture(int id) { return UIHelper::GetHeroSprite(id); }
  static void ShowDetail(int id) { Lobby().ShowHeroDetail(id); }
};

struct ItemKind {
  using Table = DbItem;
  static std::shared_ptr<Item> Find(int id) { return Data().GetUserItem(id); }
  static const auto& All() { return Data().user()->items; }
  static int Id(const Item& item) { return item.item_id; }
  static bool HasNews(const Item&) { return false; }
  static bool InDeck(int id, bool league) {
    return league ? Data().IsItemInUserRizUdeDeck(id) : Data().IsItemInUserDeck(id);
  }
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
std::vector<int> Sorted(std::vector<int> ids, bool league = false) {
  std::ranges::stable_sort(ids, std::greater{}, [&](int id) { return Describe<Kind>(id, league).Rank(); });
  return ids;
}

}  // namespace Veltharn::Outgame
