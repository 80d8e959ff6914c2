/*
 * Runs the item controller and the two-slot inventory against a fake hero and a small scene. The
 * fixture builds one item at index 1; a test first changes its data, then calls Set to hand the
 * controller an owner, and lets Count drive the time. Effects are read back from the hero, the
 * buffs and the controller.
 */
#include "engine/App.h"
#include "race/model/FakeHero.h"
#include "race/model/hero/Inven.h"
#include "race/model/hero/ItemCtrl.h"
#include "race/view/IngameView.h"

namespace Veltharn::Run::Model {
namespace {

class Items : public testing::Test {
 protected:
  Items() {
    user.Set(true, 0, 1, nullptr, nullptr, nullptr, nullptr);
    other.Set(false, 0, 2, nullptr, nullptr, nullptr, nullptr);
    Node& scene = Node::Make("scene");
    data = &Node::Make("item", &scene).Add<Setting::ItemData>();
    data->duration = 5;
    setting = &scene.Add<Setting::IngameSetting>();
    setting->itemDataSet = &scene.Add<Setting::ItemDataSet>();
    setting->itemDataSet->items = {nullptr, data};
    views = &scene.Add<View::IngameView>();
    View::IngameView::SetInstance(views);
  }
  // This body runs before the members are destroyed, so the controller is cleared while the pool
  // and the buffs still exist.
  ~Items() override { items.Clear(); }
  void Set(HeroId& owner) {
    views->Init(setting);
    items.Set(&owner, setting, &levelData, &buffs, &pool);
  }
  // An item of 5 seconds outlasts four of these steps, so the 100 on the second clock doesn't run
  // it down.
  void Count(int seconds) {
    while (seconds-- > 0) items.CountTimer(1, 100, &hero);
  }
  bool IsOn() { return items.GetItem(1, true)->IsOnItem(); }

  engine::App app;
  Setting::IngameSetting* setting;
  Setting::ItemData* data;
  View::IngameView* views;
  Setting::HeroLevelData levelData;
  HeroId user, other;
  FakeHero hero;
  BuffCtrl buffs;
  ClassPool<Item> pool;
  ItemCtrl items;
};

TEST_F(Items, TheUsersItemsRunInCyclesOfCoolDownAndActivity) {
  data->hasCool = true;
  data->cool = 10;
  Set(user);
  EXPECT_TRUE(items.TryStartCool(1));
  EXPECT_FALSE(items.TryStartCool(1));
  // The end of the activity begins the next cool-down: the second round has no TryStartCool and
  // again needs 10 steps.
  for (int round = 0; round < 2; ++round) {
    Count(9);
    EXPECT_FALSE(items.GetItem(1, false)->IsCoolEnd());
    Count(1);
    ASSERT_TRUE(items.GetItem(1, false)->IsCoolEnd());
    items.StartItem(1, &hero);
    Count(4);
    EXPECT_TRUE(IsOn());
    Count(1);
    EXPECT_FALSE(IsOn());
  }
  Set(user);
  items.StartItem(1, &hero);  // without a cycle yet, the cool-down comes first
  EXPECT_FALSE(IsOn());

  Set(other);
  items.StartItem(1, &hero);
  EXPECT_TRUE(IsOn());
}

TEST_F(Items, WorkWhileTheyAreActive) {
  data->noDuration = true;
  data->hpUpData = {true, 25};
  data->shieldChargingData = {1, true, 3};
  data->speedChangeData = {true, 1.5f, 0.25f};
  data->buffs = {{Setting::BuffType::Coin, 1}};
  Set(user);
  float multiply, add;
  items.GetSpeedChangeValue(multiply, add);
  EXPECT_EQ(multiply, 0);
  items.StartItem(1, &hero);
  items.StartItem(1, &hero);
  EXPECT_EQ(hero.maxHp, 25);  // once in a race
  EXPECT_EQ(hero.shields, 2);
  // One shield comes with each start and one per 3 seconds. 7 seconds hold two full periods, so 2
  // + 2 = 4.
  items.CountTimer(7, 0, &hero);
  EXPECT_EQ(hero.shields, 4);
  // The multiplier comes back as its distance from 1: 1.5 reads as 0.5, and 0 means no change.
  items.GetSpeedChangeValue(multiply, add);
  EXPECT_EQ(multiply, 0.5f);
  EXPECT_EQ(add, 0.25f);
  Count(100);
  EXPECT_TRUE(IsOn());
  buffs.UpdateBuffVal(false);
  EXPECT_EQ(buffs.GetMultiply(Setting::BuffType::Coin), 2);

  items.StopAllItems();
  buffs.CountTimer(0, 0);
  buffs.UpdateBuffVal(false);
  EXPECT_EQ(buffs.GetMultiply(Setting::BuffType::Coin), 1);
  const int shields = hero.shields;
  Count(10);
  EXPECT_EQ(hero.shields, shields);
}

TEST_F(Items, UnknownItemsAreNeverMade) {
  Set(user);
  for (const int index : {-1, 2, 1000}) {
    EXPECT_EQ(items.GetItem(index, true), nullptr);
    items.StartItem(index, &hero);
    EXPECT_FALSE(items.TryStartCool(index));
  }
}

TEST(Inven, FillsItsSlotsInOrder) {
  Inven inven;
  inven.AddRandomItem();  // no random boxes here
  EXPECT_TRUE(inven.HasEmptySlot());
  // 0 takes no slot: 3 and 5 fill slots 0 and 1, and 7 finds no room and is dropped. 0 is also
  // what an emptied or unknown slot gives back.
  for (const int type : {3, 0, 5, 7}) inven.ResvNewItem(type);
  EXPECT_EQ(inven.GetItem(0), 3);
  EXPECT_EQ(inven.GetItem(1), 5);
  EXPECT_FALSE(inven.HasEmptySlot());
  EXPECT_EQ(inven.PopItem(0), 3);
  EXPECT_EQ(inven.PopItem(0), 0);
  inven.ResvNewItem(8);
  EXPECT_EQ(inven.GetItem(0), 8);
  for (const int slot : {-1, 2}) EXPECT_EQ(inven.PopItem(slot), 0);
}

}  // namespace
}  // namespace Veltharn::Run::Model
