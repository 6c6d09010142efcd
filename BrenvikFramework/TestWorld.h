#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "BrenvikFramework/BrenvikTween.h"

// For tests of scene objects: an empty world, whose time passes only when the test asks for a frame.
class WorldTest : public testing::Test {
 protected:
  WorldTest() {
    Clock::Get().DriveByHand(NEVER);
    Clock::Get().timeScale = 1;
    BrenvikTween::Crea();
    Frame(0);
  }
  void TearDown() override {
    World::Get().Clear();
    Clock::Get().timeScale = 1;
  }

  static void Frame(double seconds = 0.1) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  static void Frames(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) Frame(seconds);
  }
  static SceneObject& AddObject(std::string name = "object") { return World::Get().AddObject(std::move(name)); }
};
