/*
 * Tests the pooled bursts of VFXManager and the scroll bar that hides itself, in a headless app
 * whose time is advanced by the driver. Each test gets a fresh app, and the driver is declared
 * after it because it is built from it.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/ScrollViewAutoHide.h"
#include "toolkit/look/VFXManager.h"

namespace {

class EffectsTest : public testing::Test {
 protected:
  static std::vector<Impatto*> Bursts() { return World::Get().FindAll<Impatto>(); }

  App app{{.headless = true, .size = {375, 667}}};
  Driver driver{app};
};

}  // namespace

TEST_F(EffectsTest, ABurstPointsWhereItIsToldAndGoesBackToThePool) {
  VFXManager& effects = *VFXManager::Instance();
  // In each pair the two directions are perpendicular. The burst's own z axis must end up along
  // the first and its y axis along the second.
  for (auto [across, top] :
       {std::pair<Vec3, Vec3>{{0, 0, 1}, {0, 1, 0}}, {{0, 0, -1}, {1, 0, 0}}, {{0, 1, 0}, {0, 0, 1}}}) {
    effects.Esplosione(TipoImpatto::Direzione, {}, across, top, {}, 1, 10);
    ASSERT_EQ(Bursts().size(), 1u);
    SceneObject& burst = Bursts().front()->Object();
    EXPECT_LT((burst.ToWorld({0, 0, 1}) - across).Length(), 0.001f);
    EXPECT_LT((burst.ToWorld({0, 1, 0}) - top).Length(), 0.001f);
    EXPECT_EQ(burst.GetAllInChildren<Sprite>().size(), 3u);
    // By then the burst must be gone, or the next round would count two.
    driver.Wait(0.5);
  }
  for (int i = 0; i < 100; ++i) effects.EsplosioneTopView(TipoImpatto::Radiale, {}, 0.3f, 10);
  // A hundred bursts in the same frame must not lead to a hundred live objects.
  EXPECT_LT(Bursts().size(), 100u);
  effects.ResettaEsplosioni();
  EXPECT_TRUE(Bursts().empty());
}

TEST_F(EffectsTest, AScrollBarComesWithTheMovementAndGoesAfterIt) {
  ScrollView& view = AddScrollView(AddCanvas(World::Get().AddObject("Scene"), "Canvas").Object(), "List", Filling());
  view.content->SetHeight(5000);
  RectPlace& bar = *AddScrollBar(view).scrollBar;
  float rest = bar.AnchoredPosition().x;
  auto offsetAfter = [&](double seconds) {
    driver.Wait(seconds);
    return bar.AnchoredPosition().x - rest;
  };
  // The bar starts in its visible place and has moved 30 units aside when nothing scrolls.
  EXPECT_NEAR(offsetAfter(0.1), 30, 0.01);
  view.SetVerticalPosition(0.5f);
  EXPECT_NEAR(offsetAfter(1), 0, 0.01);
  // This movement must restart the delay: the bar is still there one second later and has left
  // after two.
  view.SetVerticalPosition(0.4f);
  EXPECT_NEAR(offsetAfter(1), 0, 0.01);
  EXPECT_NEAR(offsetAfter(1), 30, 0.01);
}
