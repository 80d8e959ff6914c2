/*
 * Plain objects come back out of the pool in the order they were returned, here b before a.
 */
#include "core/ClassPool.h"

using Veltharn::ClassPool;

TEST(ClassPool, GivesObjectsOutAgainOnce) {
  struct Thing {
    int n = 0;
  };
  ClassPool<Thing> pool;
  Thing *a = pool.MakeItem(), *b = pool.MakeItem();
  pool.DestroyItem(b);
  pool.DestroyItem(a);
  pool.DestroyItem(b);  // free already
  pool.DestroyItem(nullptr);
  EXPECT_EQ(pool.MakeItem(), b);
  EXPECT_EQ(pool.MakeItem(), a);
  Thing* c = pool.MakeItem();
  // A second b in the pool would come out here.
  EXPECT_NE(c, a);
  EXPECT_NE(c, b);
  pool.DestroyItem(c);
  pool.Clear();
  a->n = 1;  // still in use
}
