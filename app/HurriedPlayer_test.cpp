#include "app/Games.h"
#include "engine/app/ScreenReader.h"
#include "shell/match/PowerButton.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/HouseAdPopupView.h"
#include "shell/popups/PopupManager.h"

// A player who double-taps everything, as many do on a computer. This must have the same effect as a single tap.
namespace {

class HurriedPlayer : public GameTest {
 protected:
  HurriedPlayer() { StartToMenu(AllGames()); }

  template <class T>
  static T& Popup() {
    return *PopupManager::instance->GetPopupView<T>();
  }
  // The finger may slip in the second tap.
  void TapTwice(Vec2 place, double pause, Vec2 slip = {}) {
    driver.Tap(place);
    driver.Wait(pause);
    slip == Vec2{} ? driver.Tap(place) : driver.Drag(place, place + slip);
  }
};

TEST_F(HurriedPlayer, OpensATileAndStartsNothing) {
  // The slider and the "Play" button of the popup will appear at these positions.
  for (Vec2 place : {Vec2{480, 900}, Vec2{375, 1080}}) {
    for (auto [pause, slip] : {std::pair{0.05, 0.f}, {0.25, 0.f}, {0.45, 0.f}, {0.45, 42.f}}) {
      auto& popup = Popup<GameDifficultyPopupView>();
      driver.Tap(place);
      driver.Wait(1);
      Difficulty chosen = popup.difficultySlider->DifficultySelected();
      driver.PressKey(Key::Escape);
      driver.Wait(1);

      TapTwice(place, pause, {slip, 0});
      driver.Wait(1.5);
      EXPECT_EQ(PopupManager::instance->openPopupNames(), std::vector<std::string>{"GameDifficultyPopupView"});
      EXPECT_EQ(popup.difficultySlider->DifficultySelected(), chosen);
      driver.PressKey(Key::Escape);
      driver.Wait(1);
    }
  }
}

TEST_F(HurriedPlayer, ReadsWhatOKLeadsBackTo) {
  driver.Tap("Mines");
  driver.Tap("Help");
  driver.Wait(1);
  for (int page = 1; page < FindGame("Minesweeper")->tutorialNumPages(); ++page) driver.Tap("Next");
  driver.Wait(1);
  Vec2 pixel = FindOnScreen("OK").value() * 2;
  TapTwice({pixel.x, 1334 - pixel.y}, 0.3);
  driver.Wait(1);
  EXPECT_TRUE(Popup<GameDifficultyPopupView>().isOpen()) << driver.Describe();
}

// How often the help can still be used, according to its badge.
int UsesOf(const PowerButton& help) {
  return help.value && help.value->IsActive() ? std::stoi(help.numberValue->Text()) : 0;
}

TEST_F(HurriedPlayer, SpendsOneUseOfAnyHelp) {
  int tried = 0;
  for (const GameInfo& game : AllGames()) {
    Open(game.id, Difficulty::Easy);
    // Some powers require a move that can be undone.
    for (Vec2 place : {Vec2{300, 600}, Vec2{470, 740}}) driver.Drag(place, place + Vec2{0, -140}, 0.3);
    driver.Wait(2);
    for (PowerButton* help : World::Get().FindAll<PowerButton>()) {
      int uses = UsesOf(*help);
      if (uses == 0) continue;
      SCOPED_TRACE(game.id + " " + help->Object().name);
      Vec2 place = Seen(help->Object().Position());
      TapTwice(place, 0.3);
      driver.Wait(1);
      EXPECT_FALSE(Popup<HouseAdPopupView>().isOpen());
      EXPECT_GE(UsesOf(*help), uses - 1);
      ++tried;
    }
    VellumoGameView::instance()->NoteEndReason("close");
    VellumoGameView::instance()->Exit();
    driver.Wait(3);
  }
  EXPECT_GE(tried, 8);
}

}  // namespace
