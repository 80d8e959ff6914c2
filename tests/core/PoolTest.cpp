/*
 * Checks pools of scene objects and managers that outlive their scene. A ScenePool copies an
 * original into a folder and holds back what it gets until the next frame. A ScenePoolSet finds
 * the pool of an original, and through ScenePooler an object returns to the pool it came from.
 * Keeper shows which copy of a manager stays when scenes follow each other.
 */
#include "core/Mngr.h"
#include "core/ScenePool.h"

using namespace Veltharn;
using engine::Node;

namespace {

class Shot : public engine::Component, public IScenePooled {
 public:
  int power = 3;
  FIELDS(engine::Component, power)
};
COMPONENT(Shot)

class PoolTest : public testing::Test {
 protected:
  engine::App app;
  Node& folder = Node::Make("folder");
  Shot& original = Node::Make("shot").Add<Shot>();
  ScenePool<Shot> pool{&original, &folder};
  void Frame() { app.Frame(0.01, 0.01); }
};

TEST_F(PoolTest, GivenBackObjectsComeOutFromTheNextFrame) {
  Frame();
  Shot* first = pool.MakeItem();
  // Objects come out switched off, so the caller can set them up before showing them.
  EXPECT_FALSE(first->node().activeSelf());
  EXPECT_EQ(first->node().name, "shot");
  first->node().SetActive(true);
  pool.DestroyItem(first);
  pool.DestroyItem(first);  // must not come out twice
  Shot* second = pool.MakeItem();
  EXPECT_NE(second, first);
  Frame();
  pool.DestroyItem(second);
  // Second was given back in this frame and has to wait, so first comes out.
  EXPECT_EQ(pool.MakeItem(), first);
  EXPECT_EQ(folder.children().size(), 2u);
  Frame();
  second->node().Destroy();
  // Second was destroyed while it lay in the pool, which must pass over it.
  EXPECT_NE(pool.MakeItem(), nullptr);
}

TEST_F(PoolTest, FillsUpToACount) {
  Shot* used = pool.MakeItem();
  pool.DestroyItem(used);
  pool.SetPooledCount(5);
  pool.SetPooledCount(3);
  // The object already there counts towards the five, and a lower count removes none.
  EXPECT_EQ(folder.children().size(), 5u);
  pool.Clear();
  EXPECT_TRUE(folder.children().empty());
}

TEST_F(PoolTest, ObjectsFindTheirWayBack) {
  ScenePoolSet<Shot> set(&folder, true);
  auto* own = set.GetPool(&original, true);
  EXPECT_EQ(set.GetPool(&original, true), own);
  EXPECT_EQ(set.GetPool(nullptr, true), nullptr);
  Shot* shot = ScenePooler<Shot>::MakeItem(own);
  EXPECT_EQ(shot->pooler->GetTemplate(), &original);
  // The set gives the pool a node of its own between the folder and the object.
  EXPECT_EQ(shot->node().parent()->parent(), &folder);
  ScenePooler<Shot>::Pooling(shot);
  Frame();
  EXPECT_EQ(ScenePooler<Shot>::MakeItem(own), shot);

  engine::Ref<Shot> orphan;
  {
    ScenePool<Shot> gone(&original, &folder);
    orphan = ScenePooler<Shot>::MakeItem(&gone);
  }
  ScenePooler<Shot>::Pooling(orphan.get());
  // Its pool is gone, so the object is destroyed instead of kept, and the reference turns empty.
  EXPECT_FALSE(orphan);
}

std::vector<std::string> begun;
class Keeper : public Mngr<Keeper> {
  // Runs for the copy that stays, not for one that finds another in place.
  void InitMngr() override { begun.push_back(node().name); }
};
COMPONENT(Keeper)

TEST(Mngr, OneCopyLivesAcrossScenes) {
  begun.clear();
  engine::App app;
  EXPECT_FALSE(Keeper::instance());
  app.buildScene = [](const std::string& name, Node& root) {
    Node::Make(name, &root).Add<Keeper>();
    Node::Make("beside", &root);
    return true;
  };
  app.LoadSceneNow("first");
  const auto kept = Keeper::instance();
  ASSERT_TRUE(kept);
  app.LoadSceneNow("second");
  for (const auto& scene : app.scenes()) {
    // What remains is the node beside the keeper: the first keeper moved to the surviving node,
    // the second was removed.
    ASSERT_EQ(scene->root().children().size(), 1u);
    EXPECT_TRUE(scene->root().children()[0]->active());  // though the keeper before it left
  }
  EXPECT_EQ(begun, std::vector<std::string>{"first"});
  EXPECT_EQ(Keeper::instance(), kept);
  EXPECT_EQ(kept->node().parent(), &app.surviving());

  kept->node().Destroy();
  EXPECT_FALSE(Keeper::instance());
  app.LoadSceneNow("third");
  // With the old keeper destroyed, the place is free for the next scene's copy.
  EXPECT_EQ(Keeper::instance()->node().name, "third");
}

}  // namespace
