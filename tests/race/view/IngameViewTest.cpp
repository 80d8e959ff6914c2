#include "net/HeroTemplateStore.h"
#include "race/view/ViewFixture.h"

namespace Veltharn::Run::View {
namespace {

class IngameViewTest : public ViewTest {};

TEST_F(IngameViewTest, UserAndOpponentsShareNoViews) {
  Node& hero = MakeTemplate<HeroView>("hero").node();
  EXPECT_EQ(registry.MakeHeroView(&hero), nullptr) << "not registered";
  registry.RegisterHeroView(&hero);
  registry.RegisterHeroView(&hero);
  registry.RegisterVillainView(&hero);
  EXPECT_EQ(field.children().size(), 4u) << "two runners, and one pool of each kind";

  HeroView* mine = registry.MakeHeroView(&hero);
  EXPECT_FALSE(mine->node().activeSelf());
  mine->DestroyView();
  EXPECT_NE(registry.MakeHeroView(&hero), mine) << "free from the next frame on";
  Frame(0.01f);
  EXPECT_NE(registry.MakeVillainView(&hero), mine);
  EXPECT_EQ(registry.MakeHeroView(&hero), mine);
}

TEST_F(IngameViewTest, TemplatesNameFurtherTemplates) {
  auto& hero = MakeTemplate<HeroView>("hero");
  Node &effect = MakeTemplate<SpawnedView>("effect").node(), &mob = MakeTemplate<MobView>("mob").node();
  Node::Make("source", &hero.node()).Add<AnimObjWorld>()._template = effect;
  hero.data.skillData.mobSpawningData.hasSpawner = true;
  hero.data.skillData.mobSpawningData.templatePosArr = {{mob}};
  auto& zone = Node::Make("zone", &effect).Add<Setting::ZoneDataContainer>();
  auto& zones = effect.Add<Setting::ZoneDataSet>();
  zones.zones = {zone};
  effect.Get<SpawnedView>()->zoneDataSet = zones;
  Node &burst = MakeTemplate<SpawnedView>("burst").node(), &coin = MakeTemplate<MobView>("coin").node();
  zone.data.hitEnemyData.hitFx = burst;
  zone.data.changeTreasure = true;
  zone.data.changeTo = coin;
  registry.RegisterHeroView(&hero.node());
  EXPECT_TRUE(field.Find("effect"));
  EXPECT_TRUE(registry.MakeMobView(&mob));
  EXPECT_TRUE(field.Find("burst"));
  EXPECT_TRUE(registry.MakeMobView(&coin));
}

TEST_F(IngameViewTest, TheLastEntryOfAHeroCounts) {
  HeroTemplateStore store;
  store._pairs = {{1, userTr}, {2, userTr}, {1, otherTr}};
  EXPECT_EQ(store.GetTemplate(1), &otherTr);
  EXPECT_EQ(store.GetTemplate(3), nullptr);
}

TEST_F(IngameViewTest, ItemsAreTheSceneObjectsAndThenCopies) {
  auto& setting = templates.Add<Setting::IngameSetting>();
  auto& items = templates.Add<Setting::ItemDataSet>();
  auto& item = Node::Make("item", &field).Add<Setting::ItemData>();
  item.node().SetLocalPosition(Vec2{5, 6});
  auto& zones = Node::Make("zones", &item.node()).Add<Setting::ZoneDataSet>();
  item.zoneDataSet = zones;
  item.SetItemType(Setting::ItemType::Missile1);
  item.SetEquippedItem(12);
  items.items = {nullptr, item};
  setting.itemDataSet = items;
  IngameView& match = Node::Make("match").Add<IngameView>();
  match.Init(&setting);
  EXPECT_FALSE(zones.node().activeSelf());

  for (const int index : {-1, 0, 2}) EXPECT_EQ(match.MakeItemView(index), nullptr);
  ItemView *first = match.MakeItemView(1), *second = match.MakeItemView(1);
  EXPECT_EQ(first->GetData(), &item);
  ASSERT_NE(second->GetData(), &item);
  EXPECT_EQ(second->GetData()->GetItemType(), Setting::ItemType::Missile1);
  EXPECT_EQ(second->GetData()->GetEquippedItemId(), 12);
  EXPECT_EQ(second->GetData()->node().localPosition().xy(), Vec2(5, 6));
  second->ShowItemZone(true, &user);
  EXPECT_TRUE(second->GetData()->zoneDataSet->node().active());
  EXPECT_FALSE(zones.node().active());

  match.DestroyItemView(1, second);
  EXPECT_FALSE(second->GetData()->zoneDataSet->node().active());
  match.DestroyItemView(1, first);
  EXPECT_EQ(match.MakeItemView(1), second);
  EXPECT_EQ(match.MakeItemView(1), first);
}

TEST_F(IngameViewTest, NothingRefersToAMatchThatIsGone) {
  Node& next = Node::Make("next");
  auto& match = next.Add<IngameView>();
  match._fieldView = next.Add<FieldView>();
  match.Init(nullptr);
  IngameView::SetInstance(&match);
  next.Destroy();
  Frame(0.01f);
  EXPECT_EQ(IngameView::instance(), nullptr);
  EXPECT_EQ(Model::Field::instance().tr(), nullptr);
  EXPECT_EQ(Setting::TemplateRegister::instance().handler(), nullptr);
  EXPECT_EQ(Setting::TemplateRegister::instance().spawnedViewHandler(), nullptr);
  Setting::GlobalHandler::instance().MakeSpawnedView(&next, &userTr, nullptr);
}

}  // namespace
}  // namespace Veltharn::Run::View
