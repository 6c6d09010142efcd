/*
 * Takes a pool of two copies through frames that the tests step by hand. The tests follow the
 * copies as they are handed out, given back and destroyed, and check when the pool opens, with
 * delays and with a start by hand.
 */
#include "BrenvikFramework/PoolSystem.h"

#include "BrenvikFramework/TestWorld.h"

class PoolSystemTest : public WorldTest {
 protected:
  PoolSystemTest() {
    pool.oggetto = AddObject("piece");
    pool.numeroOggetti = 2;
  }
  PoolSystem& pool = AddObject("pool").Add<PoolSystem>();
};

TEST_F(PoolSystemTest, HandsOutWhatIsFreeAndGrows) {
  // The pool fills in its first frame, so nothing can be had before it.
  EXPECT_FALSE(pool.Instantiate({}));
  Frame();
  SceneObject* first = pool.Instantiate({1, 2, 3});
  SceneObject* second = pool.Instantiate({});
  SceneObject* third = pool.Instantiate({});
  EXPECT_TRUE(first->IsActive());
  EXPECT_EQ(first->Position(), Vec3(1, 2, 3));
  ASSERT_TRUE(third);
  EXPECT_NE(third, second);
  second->SetActive(false);
  EXPECT_EQ(pool.Instantiate({}), second);
  // The second and third copies are in use, so with growth off nothing is left.
  first->DestroyNow();
  pool.canExpand = false;
  EXPECT_FALSE(pool.Instantiate({}));
  pool.DisattivaTutti();
  EXPECT_EQ(pool.GetItemDisponibile(), second);
  EXPECT_EQ(pool.Istanzia({}, {0, 0, 90}), second);
  EXPECT_NEAR(second->LocalRotation().Euler().z, 90, 1e-3f);

  // Without a rotation a copy stands upright, however its container is turned.
  pool.container = AddObject("container");
  pool.container->SetLocalAngle(30);
  for (auto make : {+[](PoolSystem& p) { return p.Istanzia({}); }, +[](PoolSystem& p) { return p.Instantiate({}); }}) {
    pool.DisattivaTutti();
    EXPECT_NEAR(make(pool)->Rotation().Euler().z, 0, 1e-3f);
  }
}

TEST_F(PoolSystemTest, TakesItsTimeWhenAsked) {
  pool.onStart = false;
  pool.delay = 0.25f;
  pool.tempoYieldCiclo = 0.25f;
  bool isReady = false;
  pool.Inizializza([&] { isReady = true; });
  // Two copies need 0.25 s at first and 0.25 s after each, 0.75 s in all. Six frames make 0.6 s,
  // twelve make 1.2 s.
  Frames(6);
  EXPECT_FALSE(isReady);
  EXPECT_FALSE(pool.Instantiate({}));
  Frames(6);
  EXPECT_TRUE(isReady);
  EXPECT_TRUE(pool.Instantiate({}));
}

TEST_F(PoolSystemTest, BeginsOnceWhenAskedBeforeItsFirstFrame) {
  int ready = 0;
  pool.callbackInizializzazione.Add([&] { ++ready; });
  pool.canExpand = false;
  pool.Inizializza();
  // The frame must not fill the pool again, so the event comes once.
  Frame();
  EXPECT_EQ(ready, 1);
  EXPECT_TRUE(pool.Instantiate({}) && pool.Instantiate({}));
  EXPECT_FALSE(pool.Instantiate({}));
}
