/*
 * Drives the menu with simulated keys, touches and time, and checks the keyboard focus, the start
 * of games, sharing and the stored difficulty. Whether a game has started is read from the count
 * of created EmptyGame objects, not from the screen. The waits matter: popups, covers and loading
 * take time, so an earlier check could still see the previous state.
 */
#include "engine/base/Platform.h"
#include "engine/ui/ScrollView.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/playtest/MenuTest.h"
#include "shell/popups/KeyboardFocus.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/PopupManager.h"

TEST_F(MenuTest, TheKeysAloneLeadIntoAGameAndBack) {
  // Gives an empty name if nothing has the focus. Keys that open a popup or load a game need a
  // longer wait than the default.
  auto focusAfter = [&](Key key, double seconds = 0.1) {
    driver.PressKey(key);
    driver.Wait(seconds);
    const SceneObject* focused = World::Get().FindFirst<KeyboardFocus>()->Focused();
    return focused ? focused->name : "";
  };
  EXPECT_EQ(focusAfter(Key::Tab), "Share");
  EXPECT_EQ(focusAfter(Key::Right), "Settings");
  EXPECT_EQ(focusAfter(Key::Down), "2048");
  EXPECT_EQ(focusAfter(Key::Enter, 1), "Play");
  EXPECT_EQ(focusAfter(Key::Up), "Difficulty");
  // On the slider, Right changes the value instead of moving the focus. The difficulty of the
  // started game shows further down that it worked.
  focusAfter(Key::Right, 1);
  focusAfter(Key::Right, 1);
  EXPECT_EQ(focusAfter(Key::Down), "Play");
  EXPECT_EQ(focusAfter(Key::Enter, 2.5), "");
  EXPECT_EQ(EmptyGame::startedCount, 1);
  EXPECT_EQ(VellumoGameView::instance()->difficulty, Difficulty::Hard);

  // The arrow keys belong to the game.
  EXPECT_EQ(focusAfter(Key::Left), "");
  EXPECT_EQ(focusAfter(Key::Tab), "Close");
  EXPECT_EQ(focusAfter(Key::Enter, 2.5), "2048");
  // A touch on an empty place takes the focus away again.
  driver.Tap({10, 600});
  EXPECT_FALSE(World::Get().FindFirst<KeyboardFocus>()->Focused());
}

TEST_F(MenuTest, EnterStartsAGameThatWasChosenWithTheMouse) {
  driver.Tap("2048");
  driver.Wait(1);
  driver.PressKey(Key::Enter);
  driver.Wait(2.5);
  EXPECT_EQ(EmptyGame::startedCount, 1);
}

TEST_F(GameTest, TheRingBeginsInThatPartOfTheMenuThatIsSeen) {
  // Sixty entries make the list longer than the window, so that the drag can scroll it.
  StartToMenu(std::vector<GameInfo>(60, {.id = "2048", .picture = "2048", .title = InEveryLanguage("2048")}));
  driver.Drag({375, 1200}, {375, 200}, 0.5);
  driver.Wait(1.5);
  driver.PressKey(Key::Down);
  driver.Wait(0.5);
  const SceneObject* focused = World::Get().FindFirst<KeyboardFocus>()->Focused();
  ASSERT_TRUE(focused);
  EXPECT_EQ(focused->name, "2048");
  // A value near 1 would mean that the focus had pulled the list back to its top.
  float position = focused->GetInParents<ScrollView>()->VerticalPosition();
  EXPECT_LT(position, 0.9f);
  // A wide window has more columns.
  app.GetWindow().Resize({1000, 667});
  driver.Wait(0.5);
  EXPECT_NEAR(World::Get().FindFirst<ScrollView>()->VerticalPosition(), position, 0.05f);
}

TEST_F(MenuTest, SharingSaysWhatItNeeds) {
  FakePlatform platform;
  driver.Tap("Share");
  // Leaves time for a message to appear, so that its absence means something.
  driver.Wait(1.5);
  EXPECT_EQ(platform.opened.size(), 1u);
  EXPECT_FALSE(driver.Sees("mail program"));
  platform.hasMailProgram = false;
  driver.Tap("Share");
  driver.Expect("mail program");
}

TEST_F(MenuTest, EachGameRemembersItsDifficulty) {
  auto& popup = *PopupManager::instance->GetPopupView<GameDifficultyPopupView>();
  GameDifficultySlider& slider = *popup.difficultySlider;
  GameInfo game = *FindGame("2048"), other = game;
  other.id = "Other";
  auto selectedFor = [&](const GameInfo& shown) {
    popup.UpdateGameInfo(shown);
    return slider.DifficultySelected();
  };
  Difficulty first = selectedFor(game);
  // A change counts for the game shown last, here 2048, so the other game must keep the default.
  slider.OnSliderChanged(0.9f);
  EXPECT_EQ(selectedFor(other), first);
  slider.OnSliderChanged(0.1f);
  EXPECT_EQ(selectedFor(game), Difficulty::Hard);
  EXPECT_EQ(selectedFor(other), Difficulty::Easy);
  // The bounds still count as medium.
  for (float bound : {0.33f, 0.66f}) {
    slider.OnSliderChanged(bound);
    EXPECT_EQ(selectedFor(other), Difficulty::Medium);
  }

  driver.Tap("2048");
  driver.Wait(1);
  // The finger is still down when Escape closes the popup. Its touch near the left end has chosen
  // Easy, which must survive the late release.
  driver.Press(1, {120, 890});
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  driver.Release(1);
  EXPECT_EQ(selectedFor(game), Difficulty::Easy);
  slider.OnSliderChanged(0.9f);
  driver.Tap("2048");
  driver.Wait(1);
  EXPECT_EQ(slider.slider->Value(), 1) << "left with a finger on the handle, it would still show the last game's";
}

TEST_F(MenuTest, ADamagedDifficultyKeepsNobodyFromPlaying) {
  // This cannot be read as a number, yet the popup still has to offer the game.
  Model("difficultySlider").SetString("difficulty_2048", "2?");
  driver.Tap("2048");
  driver.Expect("Play");
  errors.Forgive();
}

TEST_F(MenuTest, AGameThatFollowsAnAdIsLoadedBehindTheCover) {
  LoaderView& loader = *LoaderView::instance;
  loader.FadeInCover();
  driver.Wait(1);
  // The cover is still fading out when the game is started below.
  loader.FadeOutCover();
  Start("2048", Difficulty::Easy);
  driver.Wait(0.9);
  EXPECT_EQ(EmptyGame::startedCount, 0) << "The cover has to fall and rise first.";
  driver.Wait(2);
  EXPECT_EQ(EmptyGame::startedCount, 1);
  EXPECT_FALSE(loader.loaderCover->IsActive());
}
