/*
 * Runs a scene loader in a small headless app and compares the names of the loaded scenes after
 * some waiting. The rooms hold a hidden object that shows whether a scene was completed.
 * Coroutines only advance with the driver's frames, so each check follows a Wait.
 */
#include "shell/startup/SceneLoader.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/app/Driver.h"
#include "engine/draw/Screen.h"
#include "engine/ui/EventSystem.h"
#include "shell/playtest/HeardErrors.h"

namespace {

class SceneLoaderTest : public testing::Test {
 protected:
  // Adds a child that stays hidden until its scene is complete.
  static void BuildRoom(SceneObject& scene) {
    SceneObject& hidden = scene.AddChild("Hidden");
    hidden.Add<ActivateOnStart>();
    hidden.SetActive(false);
  }
  // The loader lives in the scene Own, which is also in its list, so loading has to skip a scene
  // that is there already. Being the first scene, Own must also survive unloading.
  SceneLoader& AddLoader() {
    SceneLoader* loader = nullptr;
    World::Get().LoadScene("Own", [&](SceneObject& scene) {
      BuildRoom(scene);
      loader = &scene.AddChild("Loader").Add<SceneLoader>(
          std::vector<SceneLoader::Scene>{{"Own", BuildRoom}, {"First", BuildRoom}, {"Second", BuildRoom}});
    });
    return *loader;
  }

  HeardErrors errors;
  App app{{.headless = true}};
  Driver driver{app};
};

}  // namespace

TEST_F(SceneLoaderTest, ScenesComeOnceAndShowWhatWaitsInThem) {
  SceneLoader& loader = AddLoader();
  loader.Load();
  EXPECT_TRUE(loader.isLoading());
  driver.Wait(0.5);
  EXPECT_FALSE(loader.isLoading());
  EXPECT_EQ(World::Get().SceneNames(), (std::vector<std::string>{"Own", "First", "Second"}));
  // One hidden object for each of the three scenes. A second copy of Own would make four.
  ASSERT_EQ(loader.FindComponents<ActivateOnStart>().size(), 3u);
  for (ActivateOnStart* waiting : loader.FindComponents<ActivateOnStart>()) EXPECT_TRUE(waiting->Object().IsActive());

  loader.Start(loader.UnloadSceneCo("First"));
  loader.Start(loader.UnloadSceneCo("Own"));
  driver.Wait(0.2);
  EXPECT_EQ(World::Get().SceneNames(), (std::vector<std::string>{"Own", "Second"}));
  loader.Start(loader.LoadSceneCo("First"));
  // The repeated request must not load the scene twice.
  loader.Start(loader.LoadSceneCo("First"));
  driver.Wait(0.2);
  EXPECT_EQ(World::Get().SceneNames(), (std::vector<std::string>{"Own", "Second", "First"}));
}

TEST_F(SceneLoaderTest, FurtherScenesAreFoundByTheirNamesAndBrokenOnesHoldUpNobody) {
  BrenvikFramework::RegistraScena("Broken", [](SceneObject&) { throw std::runtime_error("a wall is missing"); });
  BrenvikFramework::RegistraScena("Extra", BuildRoom);
  SceneLoader& loader = AddLoader();
  // Unknown fails when it is looked up and Broken while it is built. Extra comes last to show that
  // the queue goes on after both.
  for (const char* scene : {"Unknown", "Broken", "Extra"}) loader.Start(loader.LoadSceneCo(scene));
  driver.Wait(0.2);
  EXPECT_FALSE(loader.isLoading());
  EXPECT_EQ(World::Get().SceneNames(), (std::vector<std::string>{"Own", "Extra"}));
  errors.Expect("There is no scene Unknown");
  errors.Expect("a wall is missing");
}

TEST_F(SceneLoaderTest, FingersMayMoveFurtherOnDenseScreens) {
  // 120 * 16 / 160 is 12, below the least threshold of 16, which therefore holds. 320 * 16 / 160
  // is 32.
  for (auto [dpi, pixels] : {std::pair(120.f, 16), std::pair(320.f, 32)}) {
    Screen::Get().SetWindow({750, 1334}, {750, 1334}, dpi);
    SceneLoader& loader = AddLoader();
    loader.Initialize();
    EXPECT_EQ(EventSystem::Get().dragThreshold, pixels);
    // The next round adds its own scene Own, which needs an empty world.
    World::Get().Clear();
  }
}
