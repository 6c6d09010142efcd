/*
 * Plays with the settings popup in the whole app and compares the labels, the live app and the
 * stored values. A last test skips the popup and checks the arithmetic of the frame rate on
 * SettingsManager itself.
 */
#include "services/ads/AdsManager.h"
#include "shell/menu/SettingsManager.h"
#include "shell/playtest/MenuTest.h"

namespace {

class SettingsTest : public MenuTest {
 protected:
  void OpenSettings() {
    driver.Tap("Settings");
    driver.Wait(1);
  }
};

}  // namespace

TEST_F(SettingsTest, WhatThePlayerSetsCountsAtOnceAndNextTime) {
  OpenSettings();
  driver.Drag({619, 418}, {375, 418});
  SettingsManager::Instance->LoadSettings();
  EXPECT_NEAR(AdsManager::instance().volume, 0.5f, 0.01f) << "also for who changes nothing else";
  driver.Drag({619, 564}, {100, 564});
  driver.Drag({619, 710}, {375, 710});
  driver.Tap("VibrationToggle");
  driver.Tap("TargetedAdsToggle");
  // The volume of 0.5 reads as "50 %", and the middle of the range from 30 to 60 frames is 45.
  for (const char* value : {"50 %", "Low", "45"}) EXPECT_TRUE(driver.Sees(value)) << value;
  EXPECT_NEAR(AdsManager::instance().volume, 0.5f, 0.01f);
  EXPECT_EQ(app.GetWindow().renderScale, 0.5f);
  EXPECT_EQ(app.frameRate, 45);
  EXPECT_FALSE(VellumoUser::instance().hapticFeedbackEnabled);
  EXPECT_TRUE(User::instance().targetedAds);

  // Spoils the live values first, so that the checks below can only pass if LoadSettings brings
  // the stored ones back.
  app.frameRate = 0;
  app.GetWindow().renderScale = 1;
  SettingsManager::Instance->LoadSettings();
  EXPECT_EQ(app.frameRate, 45);
  EXPECT_EQ(app.GetWindow().renderScale, 0.5f);
  // A new object instead of the shared instance, so its values must come from what was saved.
  VellumoUser stored;
  EXPECT_FALSE(stored.hapticFeedbackEnabled);
  EXPECT_TRUE(stored.targetedAds);
}

TEST_F(SettingsTest, LinksAreAlsoHitJustAboveAndBelow) {
  for (float y : {1003.f, 1059.f}) {
    OpenSettings();
    driver.Tap({460, y});
    driver.Expect("Kept on your device");
    driver.Tap("Close");
    driver.Wait(1);
  }
}

TEST_F(SettingsTest, StepsGiveWholeFrameRatesWithinTheirRange) {
  SettingsManager& settings = *SettingsManager::Instance;
  struct Case {
    int max;
    float step;
    int rate;
  };
  // Half of the way from 30 to 61 is 45.5, which must become 45. Steps of 7 and -1 lie outside 0
  // to 1 and must give the ends of the range.
  for (const Case& c : {Case{60, 0, 30}, {60, 0.5f, 45}, {61, 0.5f, 45}, {60, 1, 60}, {60, 7, 60}, {60, -1, 30}}) {
    settings.frameRateMaxValue = c.max;
    settings.SetFrameRateStep(c.step, SettingsManager::Persist::No);
    EXPECT_EQ(settings.frameRateTarget(), c.rate) << c.max << " " << c.step;
  }
}
