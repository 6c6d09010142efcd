/*
 * Tests the rules of a tune on their own, and then the whole game with simulated input. In the
 * game tests, Watch runs frames until the game takes presses and returns the steps that lit up,
 * and Echo enters such steps again. Watch therefore has to come before any answer, as it is also
 * what brings the game to the player's turn.
 */
#include "Games/Separate/EchoTones/EchoGame.h"
#include "Games/Separate/EchoTones/Game.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/Canvas.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/HouseAdPopupView.h"

namespace EchoTones {
namespace {

using Answer = Tune::Answer;

TEST(Tune, APairIsTwoDifferentTilesInAnyOrderAndInTime) {
  struct Case {
    int first, second;
    double seconds;
    Answer answer;
  };
  // The first tile is pressed at 8 with a patience of 0.5, so 8.5 is still in time and 8.51 is too
  // late. Pressing tile 1 again leaves the pair half done instead of failing.
  for (Case c :
       {Case{1, 2, 0.5, Answer::AllCorrect}, Case{2, 1, 0, Answer::AllCorrect}, Case{1, 2, 0.51, Answer::Wrong},
        Case{1, 3, 0.1, Answer::Wrong}, Case{1, 1, 0.1, Answer::HalfOfPair}}) {
    Tune tune;
    tune.currentSequence = {{0}, {1, 2}};
    EXPECT_EQ(tune.Press(0, 0, 0.5), Answer::Correct);
    EXPECT_EQ(tune.Press(c.first, 8, 0.5), Answer::HalfOfPair);
    EXPECT_EQ(tune.Press(c.second, 8 + c.seconds, 0.5), c.answer) << c.first << c.second << " " << c.seconds;
  }
}

TEST(Tune, RunsOfOneTileAreDrawnAgainMoreOftenTheLongerTheyAre) {
  Tune tune;
  EXPECT_EQ(tune.ChanceOfRedraw(0), 0);
  tune.currentSequence = {{0}};
  EXPECT_NEAR(tune.ChanceOfRedraw(0), 0.43, 1e-6);
  // Tile 0 is in the last two steps, and {1} ends the run. Four steps take off 0.28 and the one
  // repeat adds 0.14, which gives 0.36. Tile 2 isn't in the last step, so it has no run.
  tune.currentSequence = {{0}, {1}, {0, 2}, {0}};
  EXPECT_NEAR(tune.ChanceOfRedraw(0), 0.5 - 0.28 + 0.14, 1e-6);
  EXPECT_EQ(tune.ChanceOfRedraw(2), 0);
}

TEST(Tune, PairsComeAsOftenAsTheyShould) {
  Random random(1);
  Tune tune;
  for (int i = 0; i < 2000; ++i) tune.AddToSequence(4, 0.4f, random);
  auto isPair = [](const Tune::Step& step) { return step.size() == 2 && step[0] != step[1]; };
  // 40% of 2000 steps are 800. The standard deviation is about 22, and the fixed seed makes the
  // result repeatable.
  EXPECT_NEAR(double(std::ranges::count_if(tune.currentSequence, isPair)), 800, 60);
}

class EchoGameTest : public GameTest {
 protected:
  void Open(Difficulty difficulty) {
    StartToMenu({Describe()});
    Start("MemorySequence", difficulty);
    driver.Expect("Listen");
    game = World::Get().FindFirst<EchoGame>();
  }

  // Records the steps that light up until it is the player's turn.
  std::vector<Tune::Step> Watch() {
    std::vector<Tune::Step> seen;
    Tune::Step before = LitTiles();
    // The limit on frames keeps a game that never gives the player a turn from hanging the test.
    for (int frame = 0; frame < 1200 && !game->TakesPresses(); ++frame) {
      app.Frame();
      // Only a change from dark to lit counts, so a step that stays lit for many frames is
      // recorded once. Both tiles of a pair must light up in the same frame, or the second would
      // be missed.
      if (Tune::Step lit = LitTiles(); std::exchange(before, lit).empty() && !lit.empty()) seen.push_back(lit);
    }
    return seen;
  }
  Tune::Step LitTiles() const {
    Tune::Step lit;
    for (int n = 0; const Ref<Tile>& tile : game->GetSettings().tiles) {
      if (tile->IsLit()) lit.push_back(n);
      ++n;
    }
    return lit;
  }

  Vec2 PixelOf(int tile) const {
    const SceneObject& object = game->GetSettings().tiles[tile]->Object();
    return WorldToPixel(object, object.Position());
  }
  void Press(std::int64_t source, int tile) {
    Input::Get().Press(source, PixelOf(tile));
    driver.Wait(0.05);
  }
  void Release(std::int64_t source, int tile) {
    Input::Get().Release(source, PixelOf(tile));
    driver.Wait(0.05);
  }
  void Tap(int tile, std::int64_t source = 1) {
    Press(source, tile);
    Release(source, tile);
  }
  void Echo(const std::vector<Tune::Step>& steps) {
    for (const Tune::Step& step : steps) {
      // Each tile gets a pointer of its own, and all are down before the first is released, as
      // fingers must hold a pair.
      for (int tile : step) Press(tile, tile);
      for (int tile : step) Release(tile, tile);
    }
  }

  // The end screen ignores answers at first.
  void Choose(std::string_view answer) {
    driver.Wait(3);
    driver.Tap(answer);
  }

  Ref<EchoGame> game;
};

TEST_F(EchoGameTest, AnExtraLifePlaysTheSameTuneAgainAndAFirstMistakeGetsNone) {
  Open(Difficulty::Easy);
  for (int round = 0; round < 3; ++round) Echo(Watch());
  EXPECT_EQ(game->GetScore(), 3);
  std::vector<Tune::Step> steps = Watch();
  ASSERT_EQ(steps.size(), 4u);
  Tap(steps[0][0]);
  // The next of the four tiles is certain to be a wrong one. The press before it was right, so the
  // mistake comes in the middle of the tune and the replay must start again from its first step.
  Tap((steps[1][0] + 1) % 4);
  Choose("Save me");
  driver.Wait(17);
  HouseAdPopupView* advert = World::Get().FindFirst<HouseAdPopupView>();
  ASSERT_TRUE(advert);
  const SceneObject& offer = VellumoGameView::instance()->gameOverExtraLife->Object();
  EXPECT_EQ(offer.Find("Panel")->Get<CanvasGroup>()->opacity, 0) << "its rim would stay in sight";
  advert->ClosePressed();
  EXPECT_FALSE(offer.IsActive()) << "it would shine through the advert that goes";
  EXPECT_EQ(Watch(), steps);
  Echo(steps);
  EXPECT_EQ(game->GetScore(), 4);

  Tap((Watch().at(0)[0] + 1) % 4);
  Choose("No, thanks");
  Choose("Play again");
  driver.Expect("Listen");
  // This mistake comes before anything was scored, so the end screen must appear without the offer
  // of an extra life.
  Tap((Watch().at(0)[0] + 1) % 4);
  driver.Expect("Play again");
  EXPECT_EQ(game->GetScore(), 0);
}

TEST_F(EchoGameTest, ATileSoundsWhileItIsLitAndNoLonger) {
  Open(Difficulty::Easy);
  // Everything outside the game is muted, so that only the tiles' tones are measured.
  for (AudioSource* source : World::Get().FindAll<AudioSource>()) {
    if (!source->Object().IsWithin(game->Object())) source->SetVolume(0);
  }
  auto loudest = [] {
    std::vector<float> heard(4096);
    // The first piece contains anything that fades in or out, so the second one is used.
    for (int piece = 0; piece < 2; ++piece) Mixer::Get().Mix(heard);
    return std::ranges::max(heard);
  };
  int tile = Watch().at(0)[0];
  EXPECT_GT(loudest(), 0.05f);
  Tap(tile);
  driver.Wait(0.6);
  EXPECT_LT(loudest(), 0.001f);
}

TEST_F(EchoGameTest, FingersMustHoldAPairButAMouseMayClickIt) {
  Open(Difficulty::Hard);
  Watch();
  // A known tune replaces the random one, so that each step is a pair.
  game->tune.currentSequence = {{0, 5}, {1, 4}, {2, 3}};
  Tap(5, Input::MOUSE);
  driver.Wait(5);
  app.SetPaused(true);
  app.SetPaused(false);
  Tap(0, Input::MOUSE);
  Echo({{1, 4}});
  EXPECT_EQ(game->tune.userSequencePos, 2);

  // A key on a keyboard causes the same calls.
  for (int tile : {2, 3}) {
    game->ButtonPressed(tile);
    game->ButtonReleased(tile);
  }
  // One completed round is enough for 3 points here, so the score follows the length of the tune
  // and not the number of rounds.
  EXPECT_EQ(game->GetScore(), 3);

  Watch();
  game->tune.currentSequence = {{2, 3}};
  Press(1, 2);
  // Cancelled touches must drop the half-entered pair without counting as a mistake. The tap that
  // follows is a real release without the second tile, and that one is wrong.
  Input::Get().CancelTouches();
  driver.Wait(1);
  EXPECT_TRUE(game->TakesPresses());
  Tap(2);
  EXPECT_TRUE(driver.Sees("Not quite!"));
}

TEST_F(EchoGameTest, ATuneThatAQuestionOrAPauseBrokeOffIsPlayedAgain) {
  Open(Difficulty::Medium);
  Echo(Watch());
  // This is meant to interrupt the tune while it plays. Watch must then see all of it again, or
  // Echo would enter too few steps to score.
  driver.Wait(1.1);
  driver.Tap("Close");
  driver.Wait(3);
  driver.PressKey(Key::Escape);
  Echo(Watch());
  EXPECT_EQ(game->GetScore(), 2);

  driver.Wait(1.1);
  app.SetPaused(true);
  app.SetPaused(false);
  EXPECT_EQ(Watch(), game->tune.currentSequence);
}

}  // namespace
}  // namespace EchoTones
