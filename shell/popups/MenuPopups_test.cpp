#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "foundation/Container.h"
#include "foundation/Model.h"
#include "foundation/TestStore.h"
#include "shell/gameview/GameCatalogue.h"
#include "shell/gameview/VellumoGameView.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/TutorialPopupView.h"
#include "shell/startup/LoaderScene.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace {

struct EmptyGame : LevelControllerExt {
  static inline int startedCount = 0;

  void OnCreate() override {
    LevelControllerExt::OnCreate();
    ++startedCount;
  }
};

void BuildThreePages(SceneObject& tutorial) {
  for (const char* text : {"First", "Second", "Third"}) AddTutorialPage(tutorial, {.english = text}, 2);
}

// The app's models, new for each test and gone after it.
struct NewModels {
  NewModels() { Container::instance().Clear(); }
  ~NewModels() { Container::instance().Clear(); }
};

class MenuPopupsTest : public testing::Test {
 protected:
  MenuPopupsTest() {
    EmptyGame::startedCount = 0;
    Templates::Register("2048", [](SceneObject& game) { game.Add<EmptyGame>(); });
    Templates::Register("Tutorial/2048", BuildThreePages);
    World::Get().LoadScene("Loader", BuildLoaderScene);
    driver.Expect("Cards");
    driver.Wait(1);
  }

  void OpenGame() {
    driver.Tap("2048");
    driver.Wait(0.5);
  }

  TestStore store;
  NewModels models;
  App app{{.headless = true, .size = {375, 667}}};
  Driver driver{app};
};

}  // namespace

TEST_F(MenuPopupsTest, TheFirstTutorialIsReadToItsEndBeforeTheGameStarts) {
  OpenGame();
  driver.Tap("Play");
  driver.Expect("First");
  driver.Wait(0.5);
  driver.Tap("OK");
  driver.Wait(0.5);
  EXPECT_TRUE(driver.Sees("First"));
  driver.Drag({500, 700}, {200, 700}, 0.15);
  driver.Expect("Second");
  driver.Tap("Next");
  driver.Expect("Third");
  driver.Tap("Previous");
  driver.Expect("Second");
  EXPECT_EQ(EmptyGame::startedCount, 0);
  // It was read once.
  driver.Tap("OK");
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
  EXPECT_FALSE(PopupManager::instance->hasOpenPopups());
}

TEST_F(MenuPopupsTest, ClosingTheFirstTutorialStartsTheGameOnce) {
  OpenGame();
  driver.Tap("Play");
  driver.Expect("First");
  driver.Wait(0.5);
  auto& tutorial = *PopupManager::instance->GetPopupView<TutorialPopupView>();
  tutorial.ClosePressed();
  tutorial.ClosePressed();
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}

TEST_F(MenuPopupsTest, WhoHasAskedForHelpIsNotToldAgain) {
  OpenGame();
  driver.Tap("Help");
  driver.Expect("First");
  driver.Wait(0.5);
  driver.Tap("Close");
  driver.Wait(1);
  EXPECT_EQ(EmptyGame::startedCount, 0);
  driver.Tap("Play");
  driver.Wait(3);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}
