/*
 * Exercises the rules of a match: scores, turns, blocks on tapping, ends, ads, hints, drawn
 * variants, word choice, locks and the look of a power button. MatchTest drives the shared Clock,
 * World and Input, so time passes only through Frame, Wait or Clock::Advance, and TearDown empties
 * World and Input for the next test. ControllerTest adds a FakeGameView that records what it is
 * asked to do, and Begin puts a Game beside it and runs a first frame. Its tests then act on the
 * controller and compare its state with what the view has recorded. Plain values and locks are
 * tested without a world.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Templates.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "foundation/TestStore.h"
#include "foundation/ThreadUtil.h"
#include "shell/match/BaseStatistics.h"
#include "shell/match/LevelControllerExt.h"
#include "shell/match/LockCounted.h"
#include "shell/match/LockMulti.h"
#include "shell/match/PowerButton.h"
#include "shell/match/TurnViews.h"
#include "shell/match/WordCommon.h"
#include "shell/playtest/FakeGameView.h"
#include "shell/playtest/HeardErrors.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

namespace {

// Advances the world frame by frame, with an empty store.
class MatchTest : public testing::Test {
 protected:
  MatchTest() {
    // Delays thus depend on the frames a test runs, not on the speed of the machine. Starting 2000
    // years after NEVER keeps a time of NEVER far in the past.
    Clock::Get().DriveByHand(NEVER + std::chrono::years(2000));
    // The clock is shared, and a test may leave its scale at 0, as OnlyTheFirstEndCounts does.
    Clock::Get().timeScale = 1;
    World::Get().AddSystem(Input::Get());
    ThreadUtil::Initialize();
    Frame(0);
  }
  void TearDown() override {
    // The world outlives the fixture, so the next test would otherwise find the objects of this
    // one, such as its view.
    World::Get().Clear();
    World::Get().RemoveSystem(Input::Get());
    Input::Get().Clear();
  }
  static void Frame(double seconds = 0.1) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  }
  // Runs whole frames of 0.1 seconds, so 0.25 becomes three of them. The tolerance absorbs
  // rounding: eight additions of 0.1 give slightly less than 0.8, which would otherwise cost
  // Wait(0.8) a ninth frame.
  static void Wait(double seconds) {
    for (double passed = 0; passed < seconds - 1e-6; passed += 0.1) Frame();
  }

  TestStore store;
};

// Counts restarts and exits instead of acting on them, and tracks a fixed 3 moves. The using
// declaration keeps the overload without arguments visible, which the override would hide.
class Game : public LevelControllerExt {
 public:
  int restarts = 0;
  int exits = 0;

  bool CanRestart() override { return true; }
  void Restart() override { ++restarts; }
  void GameIsAboutToExit() override { ++exits; }
  void FillTrackingInf(TrackingExtraInfo& inf) override { inf.Set("moves", 3); }
  using LevelControllerExt::FillTrackingInf;
};

class ControllerTest : public MatchTest {
 protected:
  // The score to win is set before the frame, so that it is known when the controller first runs.
  // The view exists by then, being a member of the fixture.
  Game& Begin() {
    Game& game = World::Get().AddObject("game").Add<Game>();
    game.scoreToWin = 100;
    Frame();
    return game;
  }
  HeardErrors errors;
  FakeGameView& frame = World::Get().AddObject("frame").Add<FakeGameView>();
};

}  // namespace

TEST(PlayersTest, TeamsAndOpponents) {
  EXPECT_EQ(PlayerMethods::Invert(Player::RED), Player::BLUE);
  // RED2 is not normalized to RED first, so it has no opponent to return.
  EXPECT_THAT([] { PlayerMethods::Invert(Player::RED2); },
              testing::ThrowsMessage<std::invalid_argument>("Cannot invert player RED2"));
  EXPECT_EQ(PlayerMethods::Normalize(Player::BLUE2), Player::BLUE);
  EXPECT_FALSE(PlayerMethods::IsSecond(Player::YELLOW));
  EXPECT_TRUE(PlayerMethods::IsSecond(Player::RED2));
}

// Equal scores share a position and no position is skipped: 5, 5, 3 and 0 give 1, 1, 2 and 3. Tied
// players keep the order of the given array, so BLUE comes before RED.
TEST(ScoresTest, RankDensely) {
  Scores scores;
  scores.Set(Player::GREEN, 3.9);
  scores.Set(Player::RED, 5);
  scores.Set(Player::BLUE, 5);
  // A player without a score counts from zero and cannot fall below it.
  scores.Decrease(Player::YELLOW, 2);
  EXPECT_EQ(scores.Get(Player::GREEN), 3);
  EXPECT_EQ(scores.Get(Player::YELLOW), 0);
  std::array players = {Player::GREEN, Player::YELLOW, Player::BLUE, Player::RED};
  EXPECT_THAT(
      scores.GetPlayersWithPosition(players, Scores::Order::BestFirst),
      ElementsAre(Pair(Player::BLUE, 1), Pair(Player::RED, 1), Pair(Player::GREEN, 2), Pair(Player::YELLOW, 3)));
}

// The returned score keeps its fraction, while Get cuts 2.9 down to 2. Adding the whole number 2
// then gives 4, not 4.9.
TEST(ScoresTest, WholeNumbersGiveWholeNumbers) {
  struct TeamScores : Scores {
    // Makes a team share one score, so what RED2 gains is read under RED.
    Player Normalize(Player player) const override { return PlayerMethods::Normalize(player); }
  } scores;
  EXPECT_EQ(scores.Increase(Player::RED2, 2.9), 2.9);
  EXPECT_EQ(scores.Get(Player::RED), 2);
  EXPECT_EQ(scores.Increase(Player::RED, 2), 4);
  EXPECT_EQ(scores.Decrease(Player::RED, 10), 0);
}

// 1e30 does not fit into 64 bits, and converting it directly would be undefined in C++, so the
// score has to stop at the largest value.
TEST(ScoresTest, HugeOnesStayHuge) {
  Scores scores;
  scores.Set(Player::RED, 1e30);
  EXPECT_EQ(scores.Get(Player::RED), std::numeric_limits<std::int64_t>::max());
}

TEST_F(MatchTest, ViewWithoutFrameAnswersAtOnce) {
  GameView& view = World::Get().AddObject("view").Add<GameView>();
  EXPECT_EQ(view.GetNextPlayerInTurnCycle(Player::RED), Player::YELLOW);
  EXPECT_EQ(view.GetNextPlayerInTurnCycle(Player::BLUE2), Player::GREEN);
  // With nobody in the cycle there is no next player to return.
  EXPECT_ANY_THROW(view.GetNextPlayerInTurnCycle(std::span<const Player>(), Player::RED));
  view.UpdateScore(Player::RED2, 4);
  EXPECT_EQ(view.scores.Get(Player::RED), 4);
  // Starts as true, so that only a callback that really runs and reports a failure can change it.
  bool success = true;
  view.ShowRewardedAd([&](bool result, const std::string&) { success = result; });
  EXPECT_FALSE(success);
  EXPECT_EQ(store.lines.back(), "E GameView.ShowRewardedAd is not implemented");

  auto& controller = World::Get().AddObject("game").Add<LevelController>();
  Frame();
  EXPECT_TRUE(controller.canTap());
}

namespace {

// A view in which only the first player of each team takes part. It keeps the turn views handed to
// it, so that a test can count and inspect them.
class TableForFour : public FakeGameView {
 public:
  bool IsPlayerPlaying(Player player) const override { return !PlayerMethods::IsSecond(player); }
  void InitTurnView(GameTurnView& view) override { turnViews.push_back(view); }
  void InitGameJoystickView(GameJoystickView& view) override { joystick = view; }

  std::vector<Ref<GameTurnView>> turnViews;
  Ref<GameJoystickView> joystick;
};

}  // namespace

// BLUE2 is not playing, so its 9 must not win. BLUE gets the tie at 5 although YELLOW was set
// first, and 6 to 5 then decides for YELLOW.
TEST_F(MatchTest, HighestScoreOfThosePlaying) {
  auto& table = World::Get().AddObject("table").Add<TableForFour>();
  table.scores.Set(Player::BLUE2, 9);
  table.scores.Set(Player::YELLOW, 5);
  table.scores.Set(Player::BLUE, 5);
  EXPECT_EQ(LevelController::GetPlayerWithHighestScore(), Player::BLUE);
  table.scores.Set(Player::YELLOW, 6);
  EXPECT_EQ(LevelController::GetPlayerWithHighestScore(), Player::YELLOW);
}

TEST_F(MatchTest, TurnViewsShowWhoseTurnItIs) {
  auto& table = World::Get().AddObject("table").Add<TableForFour>();
  auto& turns = World::Get().AddObject("turns").Add<GameTurnManager>();
  Templates::Register("turn", [](SceneObject& root) {
    auto& view = root.Add<GameTurnView>();
    view._turnObject = root.AddChild("sign");
    // The sign starts hidden, so that it can only be seen once a turn has begun.
    view._turnObject->SetActive(false);
  });
  // Each instance has to reach the table through InitTurnView, which the count of four below
  // checks.
  for (Player player : {Player::RED, Player::BLUE, Player::RED2, Player::BLUE2}) {
    turns._playerTurnObjects[player] = Instantiate(*Templates::Find("turn")).Get<GameTurnView>();
  }
  // Lists the players whose sign is on, in the order of the manager's map.
  auto shown = [&] {
    std::vector<Player> players;
    for (auto& [player, view] : turns._playerTurnObjects) {
      if (view->_turnObject->IsActive()) players.push_back(player);
    }
    return players;
  };
  ASSERT_EQ(table.turnViews.size(), 4);
  EXPECT_FLOAT_EQ(table.turnViews[0]->_turnObject->LocalScale().x, 1.3f);

  GameTurnManager::Instance->ChangeTurn(Player::RED);
  EXPECT_THAT(shown(), ElementsAre(Player::RED));
  turns.ChangeTurn(Player::BLUE);
  EXPECT_THAT(shown(), ElementsAre(Player::BLUE));
  // The sign is still there after 0.8 seconds and gone after 1.2, so it hides by itself somewhere
  // in between.
  Wait(0.8);
  EXPECT_THAT(shown(), ElementsAre(Player::BLUE));
  Wait(0.4);
  EXPECT_THAT(shown(), IsEmpty());

  turns.ChangeTeamTurn(Player::BLUE2);
  // GREEN has no turn view here, so its turn leaves the signs of the blue team on.
  turns.ChangeTeamTurn(Player::GREEN);
  EXPECT_THAT(shown(), ElementsAre(Player::BLUE, Player::BLUE2));
  turns.ChangeTeamTurn(Player::RED);
  EXPECT_THAT(shown(), ElementsAre(Player::RED, Player::RED2));
  // Afterwards both players of the red team share a single view.
  turns.SetLeftHanded(true, false);
  EXPECT_EQ(turns._playerTurnObjects[Player::RED], turns._playerTurnObjects[Player::RED2]);
}

// Medium starts at 0.625. A lead of 7 to 1 raises it to 0.75, whose inverse is 1 - 0.75 = 0.25,
// and trailing by 7 to 50 lowers it to 0.5.
TEST_F(ControllerTest, ComputerPlaysStrongerWhenThePlayerLeads) {
  frame.difficulty = Difficulty::Medium;
  Game& game = Begin();
  EXPECT_FLOAT_EQ(game.difficultyCalculated(), 0.625f);
  game.UpdatePlayerScore(Player::RED, 7);
  game.UpdatePlayerScore(Player::BLUE, 1);
  EXPECT_FLOAT_EQ(game.difficultyCalculated(), 0.75f);
  EXPECT_FLOAT_EQ(game.difficultyCalculatedInverse(), 0.25f);
  game.UpdatePlayerScore(Player::BLUE, 50);
  EXPECT_FLOAT_EQ(game.difficultyCalculated(), 0.5f);
}

TEST_F(ControllerTest, OnlyTheFirstEndCounts) {
  Game& game = Begin();
  EXPECT_TRUE(frame.closeButtonIsShown);
  // 99 is one short of the 100 set in Begin. The second call reaches it exactly, and that is
  // enough to win.
  EXPECT_FALSE(game.IncreasePlayerScore(Player::BLUE, 99));
  EXPECT_TRUE(game.IncreasePlayerScore(Player::BLUE, 1, {.victoryScreenDelay = 1}));
  EXPECT_TRUE(game.gameWon());
  EXPECT_FALSE(game.canTap());
  EXPECT_FALSE(frame.closeButtonIsShown);
  // The match is over although its end screen is still waiting, so this second end is dropped. The
  // increase after it still returns true, but leaves BLUE at 100.
  game.GameOverSuccess();
  EXPECT_TRUE(game.IncreasePlayerScore(Player::BLUE, 1));
  EXPECT_EQ(frame.scores.Get(Player::BLUE), 100);

  Clock::Get().timeScale = 0;  // as during an ad, which must not delay the end screen
  // 0.9 seconds fall short of the delay of 1 second, and the next two frames take it past.
  Wait(0.9);
  EXPECT_FALSE(frame.hasEndedForTwo);
  Wait(0.2);
  EXPECT_TRUE(frame.hasEndedForTwo);
  EXPECT_EQ(frame.ended, std::nullopt);

  // A restart clears the scores and allows a new first end: RED gets its point, and the
  // GameFinished for BLUE that follows is ignored.
  game.DoRestart();
  EXPECT_EQ(game.restarts, 1);
  EXPECT_TRUE(game.canTap());
  game.GameFinished(Player::RED, 1);
  game.GameFinished(Player::BLUE);
  EXPECT_EQ(frame.scores.Get(Player::RED), 1);
  EXPECT_EQ(frame.scores.Get(Player::BLUE), 0);
}

TEST_F(ControllerTest, ScoreAloneNeverEndsTheGame) {
  Game& game = Begin();
  // 500 is far beyond the 100 needed to win, yet neither SetScore nor a plain IncreaseScore ends
  // the game. It takes WhenReached::EndGame, which compares the total of 502.
  game.SetScore(500);
  EXPECT_FALSE(game.gameWon());
  game.IncreaseScore(1);
  EXPECT_FALSE(game.gameWon());
  game.IncreaseScore(1, Game::WhenReached::EndGame);
  EXPECT_TRUE(game.gameWon());
  EXPECT_TRUE(frame.hasEndedForTwo);  // without a delay, the end screen appears at once
  EXPECT_EQ(Game::GetScore(), 502);
}

TEST_F(ControllerTest, EveryReasonMustGoBeforeThePlayerCanTap) {
  Game& game = Begin();
  // Each reason holds a block of its own. Neither SetCanTap(true) nor the end of the ad lifts the
  // one of index 1.
  game.SetCanTapForIndex(1, false);
  game.UpdateCanTap(CanTapIndex::RewardedAdShowing, false);
  game.SetCanTap(true);
  game.UpdateCanTap(CanTapIndex::RewardedAdShowing, true);
  EXPECT_FALSE(game.canTap());
  game.SetCanTapForIndex(1, true);
  EXPECT_TRUE(game.canTap());
}

TEST_F(ControllerTest, NothingEndsAGameThatWasLeft) {
  Game& game = Begin();
  // Closing hands the tracking data to the view: the moves come from the override in Game, the
  // number of ads from the controller.
  game.OnClosingGame();
  EXPECT_EQ(frame.trackingInf.ToString(), R"({"moves":3,"rewarded_ad_shows":0})");
  // After the shutdown this is only logged, and the view hears neither of the word nor of an end.
  game.GameOverFail(0, "CRANE");
  EXPECT_EQ(frame.failWord, "");
  EXPECT_EQ(frame.ended, std::nullopt);
  EXPECT_THAT(store.lines.back(), HasSubstr("GameOverFail - didShutdown is true"));
  // The restart button must not outlast the controller that it would restart.
  game.Object().DestroyNow();
  EXPECT_FALSE(GameFrame::Present()->restartButton);
}

TEST_F(ControllerTest, RewardComesAfterAMomentOfTheGame) {
  Game& game = Begin();
  std::string log;
  // Notes whether tapping is possible when the reward arrives, since the block of the ad has to be
  // lifted before the callback runs.
  auto reward = [&] { log += game.canTap() ? "reward " : "too early "; };
  game.ShowRewardedAd(reward, RewardedAdReason::Hint);
  EXPECT_FALSE(game.canTap());
  // The reward must still be missing after 0.6 seconds and be there after 0.8.
  Wait(0.6);
  EXPECT_EQ(log, "");
  Wait(0.2);
  EXPECT_EQ(log, "reward ");

  // A failed ad calls callbackOnFail within the call, gives no reward and leaves no block behind.
  // It is not counted either, so the tracked number stays at 1.
  frame.rewardedAdsSucceed = false;
  game.ShowRewardedAd(reward, RewardedAdReason::Undo, {.callbackOnFail = [&] { log += "none"; }});
  EXPECT_EQ(log, "reward none");
  EXPECT_TRUE(game.canTap());
  game.FillTrackingInf();
  EXPECT_EQ(frame.trackingInf.Json("rewarded_ad_shows"), "1");
}

TEST_F(ControllerTest, NextLevelWaitsForTheFrame) {
  Game& game = Begin();
  int level = 1;
  // The callback runs within the call, but taps remain blocked until the delay of 0.5 seconds has
  // passed.
  game.OnLevelComplete([&] { ++level; }, 0.5f);
  EXPECT_EQ(level, 2);
  EXPECT_FALSE(game.canTap());
  Wait(0.7);
  EXPECT_TRUE(game.canTap());
  // If the view does not continue, the callback is not run and taps stay blocked, even with no
  // delay and a second of waiting.
  frame.continuesAfterLevels = false;
  game.OnLevelComplete([&] { ++level; }, 0);
  Wait(1);
  EXPECT_EQ(level, 2);
  EXPECT_FALSE(game.canTap());
}

TEST_F(ControllerTest, AdBreakComesOnlyWhenThePlayerRests) {
  Game& game = Begin();
  // Offers a break in each frame of the given time and returns how many offers reached the view.
  // The earlier count is subtracted because frame.calls keeps growing during the test.
  auto breaksWithin = [&](double seconds) {
    auto before = std::ranges::count(frame.calls, "ShowInterstitialMaybe");
    for (double passed = 0; passed < seconds; passed += 0.1) {
      Frame();
      game.ShowInterstitialMaybe(true);
    }
    return std::ranges::count(frame.calls, "ShowInterstitialMaybe") - before;
  };
  EXPECT_EQ(breaksWithin(100), 0);  // never touched the screen
  // A finger that stays down is no rest, however long it does. After its release 2 seconds are not
  // enough, but the third brings the break.
  Input::Get().Press(1, {});
  EXPECT_EQ(breaksWithin(5), 0);
  Input::Get().Release(1, {});
  EXPECT_EQ(breaksWithin(2), 0);
  EXPECT_EQ(breaksWithin(1), 1);
  EXPECT_EQ(breaksWithin(2), 0);  // too soon after the last offer
  // A visible toast holds breaks back, and the rest is measured anew once it has gone: nothing for
  // 4.5 seconds, then one break within the next 2.
  frame.toast = "A hint";
  EXPECT_EQ(breaksWithin(5), 0);
  frame.HideToast();
  EXPECT_EQ(breaksWithin(4.5), 0);
  EXPECT_EQ(breaksWithin(2), 1);
  // Resuming demands a longer wait, which ends between 89 and 91 seconds.
  game.OnResumeYes();
  EXPECT_EQ(breaksWithin(89), 0);  // has only just started to play
  EXPECT_EQ(breaksWithin(2), 1);
}

TEST_F(ControllerTest, NoDelayIsTheNextFrameUnlessItMustNotWait) {
  Game& game = Begin();
  std::string log;
  // Requested first but run last: a delay of 0 still waits for the next frame, while DoInstantly
  // runs its callback before the call returns.
  game.DoAfterDelay(0, [&] { log += "next"; });
  game.DoAfterDelay([&] { log += "now "; }, 0, Game::IfNoDelay::DoInstantly);
  EXPECT_EQ(log, "now ");
  Frame();
  EXPECT_EQ(log, "now next");
}

TEST_F(ControllerTest, ForcedDifficultyIsTakenOverOnce) {
  Game& game = Begin();
  EXPECT_FALSE(game.CheckForDifficultyOrLanguageChange());
  // Taking over the forced difficulty uses it up, so the second check finds no change. The view is
  // told shortly afterwards through OnLanguageChange, which must be its only recorded call.
  game._forceDifficulty = Difficulty::Hard;
  EXPECT_TRUE(game.CheckForDifficultyOrLanguageChange());
  EXPECT_FALSE(game.CheckForDifficultyChange());
  Wait(0.3);
  EXPECT_THAT(frame.calls, ElementsAre("OnLanguageChange"));
}

TEST_F(ControllerTest, HintHelpsWhoeverIsConfused) {
  Game& game = Begin();
  auto hint = game.CreateSmartToast("dig", "Tap to dig", {.seconds = 3});
  // Waits after each confused input, because the hint only reacts after a moment in which a
  // correct input can still cancel it. Returns how often the hint was really shown.
  auto confuse = [&](int times) {
    int shown = 0;
    for (int i = 0; i < times; ++i) {
      hint->OnConfusedInputEvent({.onChoseToShow = [&] { ++shown; }});
      Wait(0.3);
    }
    return shown;
  };
  EXPECT_EQ(confuse(1), 1);
  EXPECT_EQ(hint->toast.GetNumShows(), 1);
  EXPECT_EQ(game.LastShownToastKey(), "dig");

  // A correct input makes the hint more patient: the next confused input shows nothing, and the
  // one after it does.
  hint->OnCorrectEvent();
  Wait(0.3);
  EXPECT_EQ(confuse(1), 0);
  EXPECT_EQ(confuse(1), 1);
  EXPECT_EQ(confuse(5), 0);  // twice in a game is enough

  // If a correct input follows at once, the confused one is not even counted.
  int counted = hint->NumConfusedThisSession();
  hint->OnConfusedInputEvent();
  hint->OnCorrectEvent();
  Wait(0.3);
  EXPECT_EQ(hint->NumConfusedThisSession(), counted);
}

TEST_F(ControllerTest, HintsCanBeShownOnceOrOnACondition) {
  // Plays the part of whoever displays the toast. A refused toast does not count as shown, so the
  // same key can still be shown once this is true.
  bool accepts = false;
  ToastModel hints("game", [&](auto&, auto&, float, auto&) { return accepts; });
  EXPECT_FALSE(hints.ShowToastIfNeverShowed("dig", "Tap to dig", 3));
  accepts = true;
  EXPECT_TRUE(hints.ShowToastIfNeverShowed("dig", "Tap to dig", 3));
  EXPECT_FALSE(hints.ShowToastIfNeverShowed("dig", "Tap to dig", 3));

  // Gets the number of shows and the time since the last one. Right after the first show the time
  // refuses, after 61 seconds 61000 ms exceed the limit, and after the second show the count
  // refuses.
  auto afterAMinute = [](int numShows, const std::optional<Timer>& lastShow) {
    return numShows < 2 && (!lastShow || lastShow->Ms() > 60000);
  };
  EXPECT_FALSE(hints.ShowToastIf("dig", "Tap to dig", 3, afterAMinute));
  Clock::Get().Advance(61);
  EXPECT_TRUE(hints.ShowToastIf("dig", "Tap to dig", 3, afterAMinute));
  // Another model of the same name knows of both shows, so they are kept in the store and not just
  // in the object.
  EXPECT_EQ(ToastModel("game", nullptr).GetNumShows("dig"), 2);
  EXPECT_FALSE(hints.ShowToastIf("dig", "Tap to dig", 3, afterAMinute));
}

TEST_F(ControllerTest, HintRefusedByTheFrameIsNotCounted) {
  // The confused input is counted all the same, while the show is not.
  frame.acceptsToasts = false;
  auto hint = Begin().CreateSmartToast("dig", "Tap to dig", {.seconds = 3});
  hint->OnConfusedInputEvent();
  Wait(0.3);
  EXPECT_EQ(hint->toast.GetNumShows(), 0);
  EXPECT_EQ(hint->NumConfusedThisSession(), 1);
}

TEST_F(ControllerTest, HintHelpsWhoeverIsStuck) {
  auto hint = Begin().CreateSmartToast("look", "Look there", {.seconds = 3});
  hint->OnLevelStartForStuckConsideration();
  hint->OnCorrectInputForStuckConsideration();
  double passed = 0;
  // Only ticks follow the one correct input. The limit of 60 seconds ends the loop if the hint
  // never comes, and passed includes the frame in which it appeared.
  for (; frame.toast.empty() && passed < 60; passed += 0.1) {
    Frame();
    hint->OnTickForStuckConsideration(0);
  }
  EXPECT_NEAR(passed, 16.2, 0.2);
}

TEST_F(MatchTest, VariantsStayAsTheyWereDrawn) {
  // The second argument gives the number of variants of each setting. The last one lists settings
  // that are not drawn, so index 2 stays at -1.
  AbSettings first("game_ab", {3, 2, 4}, {2});
  EXPECT_THAT(first.Values[0], testing::AllOf(testing::Ge(0), testing::Lt(3)));
  EXPECT_EQ(first.Values[2], -1);
  // A longer list stands for an updated game. Stored draws must hold, and the added setting stays
  // at -1 until EnsureAbSettingSet draws it.
  AbSettings updated("game_ab", {3, 2, 4, 5}, {2});
  EXPECT_THAT(updated.Values, ElementsAre(first.Values[0], first.Values[1], -1, -1));
  EXPECT_EQ(updated.TryGetAbSetting(3), std::nullopt);
  TrackingExtraInfo inf;
  updated.AddToExtraInf(inf, AbSettings::Scope::Global);
  // A setting that is not drawn yet is still tracked, as -1, but setting 2 from the last argument
  // is left out altogether.
  EXPECT_EQ(inf.Json("gab_3"), "-1");
  EXPECT_FALSE(inf.Has("gab_2"));
  updated.EnsureAbSettingSet(3);
  EXPECT_TRUE(updated.TryGetAbSetting(3));
  updated.DisableAllSettings();
  // Read through a new object, which shows that disabling was saved.
  EXPECT_THAT(AbSettings("game_ab", {3, 2, 4, 5}).Values, testing::Each(-1));
  // Draws everything again except setting 2.
  updated.ReRandomize();
  EXPECT_THAT(updated.Values, ElementsAre(testing::Ge(0), testing::Ge(0), -1, testing::Ge(0)));
}

TEST_F(ControllerTest, MatchesCanBeLostAtZero) {
  Game& game = Begin();
  game.UpdatePlayerScore(Player::RED, 2);
  // GREEN takes no part in this match, so it shows that the callback has not run.
  Player reported = Player::GREEN;
  ScoreUpdate update{.victoryCallback = [&](Player who) { reported = who; }};
  EXPECT_FALSE(game.DecreasePlayerScore(Player::RED, 1, update));
  EXPECT_EQ(reported, Player::GREEN);
  // 2 - 1 left 1, and 1 - 5 stops at 0, which loses the match. Report::Opponent passes BLUE to the
  // callback instead of RED.
  EXPECT_TRUE(game.DecreasePlayerScore(Player::RED, 5, update, Game::Report::Opponent));
  EXPECT_EQ(reported, Player::BLUE);
  EXPECT_EQ(frame.scores.Get(Player::RED), 0);
  EXPECT_FALSE(game.gameWon()) << "the caller decides what follows";
  // With this flag a loss also ends the game. RED is at 0 already, and a further decrease counts
  // as a loss again.
  update.callVictoryCallbackAutomatically = true;
  game.DecreasePlayerScore(Player::RED, 1, update);
  EXPECT_TRUE(game.gameWon());
}

TEST_F(MatchTest, DamagedVariantsAreDrawnAnew) {
  // 7 lies beyond the variants and -3 is not the -1 of an undrawn setting, while the other two
  // texts hold no list at all. Each time both settings have to be drawn.
  for (const char* stored : {"[7,-3]", "null", "{broken"}) {
    Model("game_ab").SetString("values", stored);
    AbSettings settings("game_ab", {3, 2});
    ASSERT_EQ(settings.Values.size(), 2) << stored;
    EXPECT_THAT(settings.Values, testing::Each(testing::AllOf(testing::Ge(0), testing::Lt(3)))) << stored;
  }
}

TEST_F(MatchTest, NewVariantWaitsForALongPlay) {
  Model("game_ab").SetString("values", "[-1]");
  AbSettings settings("game_ab", {2});
  // Five calls at the same moment count no more than one. The draw needs two gaps of 91 seconds
  // between calls, so it happens in the third round.
  for (int waits = 1; waits <= 3; ++waits) {
    EXPECT_EQ(settings.Values[0], -1);
    for (int i = 0; i < 5; ++i) settings.EnsureAbSettingSet(0, 2);
    Clock::Get().Advance(91);
  }
  EXPECT_NE(settings.Values[0], -1);
}

TEST_F(MatchTest, WordsSuitTheDifficulty) {
  std::vector<std::string> words;
  // Each word carries its index, and the list runs from easy to hard.
  for (int i = 0; i < 100; ++i) words.push_back("w" + std::to_string(i));
  // Returns the highest index in 2000 draws. If all 100 words are equally likely, the last one is
  // missed about twice in a billion runs, so the exact limits below can be expected.
  auto hardest = [&](Difficulty difficulty, int extraEasiness) {
    int highest = 0;
    for (int i = 0; i < 2000; ++i) {
      auto word = WordCommon::SelectWord(words, difficulty, [](auto&) { return true; }, extraEasiness, {});
      highest = std::max(highest, std::stoi(word->substr(1)));
    }
    return highest;
  };
  // Easy draws from the first 60 of 100 words, and an extra easiness of 5 halves that to 30.
  // Medium goes from all words to 50 with 6, while Hard keeps all even with 9.
  EXPECT_EQ(hardest(Difficulty::Easy, 0), 59);
  EXPECT_EQ(hardest(Difficulty::Easy, 5), 29);
  EXPECT_EQ(hardest(Difficulty::Medium, 0), 99);
  EXPECT_EQ(hardest(Difficulty::Medium, 6), 49);
  EXPECT_EQ(hardest(Difficulty::Hard, 9), 99);
}

TEST_F(MatchTest, WordsDoNotComeAgainSoon) {
  std::vector<std::string> words;
  for (int i = 0; i < 200; ++i) words.push_back(" straße" + std::to_string(i));
  auto any = [](const std::string&) { return true; };
  std::set<std::string> drawn;
  // A new WordCommon for each draw shows that the words are remembered in the store. Without any
  // memory, 60 draws from 200 words would give only about 52 different ones.
  for (int i = 0; i < 60; ++i) drawn.insert(*WordCommon("game").SelectWord(words, Difficulty::Medium, any));
  EXPECT_GE(drawn.size(), 59);
  // The leading space is removed and the letters become capitals, except for ß, which stays as it
  // is.
  EXPECT_THAT(*drawn.begin(), testing::StartsWith("STRAßE"));
  // An empty list, or a condition that no word meets, gives no word instead of an endless search.
  EXPECT_EQ(WordCommon("game").SelectWord({}, Difficulty::Easy, any), std::nullopt);
  EXPECT_EQ(WordCommon("game").SelectWord(words, Difficulty::Easy, [](auto&) { return false; }), std::nullopt);
}

TEST(StatisticsTest, Averages) {
  WordGameStatistics statistics;
  // Without results there is nothing to divide by, so fixed values are returned.
  EXPECT_EQ(statistics.PercentSuccessStr(), "-1%");
  EXPECT_EQ(statistics.ShownPercentage(), "0%");
  EXPECT_EQ(statistics.AverageGuesses2(), -1);
  for (int i = 0; i < 8; ++i) statistics.AddResult(i == 0);
  statistics.totalGuesses = 4;
  // 1 success in 8 is 12.5%, shown without its fraction. 4 guesses in 8 results average 0.5.
  EXPECT_EQ(statistics.PercentSuccessStr(), "12%");
  EXPECT_FLOAT_EQ(statistics.AverageGuesses(), 0.5f);
  EXPECT_EQ(FromJson<WordGameStatistics>(ToJson(statistics)).totalGuesses, 4);
}

TEST(LockMultiTest, ScopedLocksEndWithTheirScope) {
  auto locks = std::make_unique<LockMulti>();
  locks->AddLock(0);
  {
    ScopedLockMulti lock = locks->GetScopedLock(5);
    // The lock passes to the new object, and the old one must not release it as well. Locks 0 and
    // 5 make the count 2.
    ScopedLockMulti moved = std::move(lock);
    EXPECT_EQ(locks->Count(), 2);
    // A copy starts without the locks of its source.
    EXPECT_FALSE(LockMulti(*locks).Locked());
  }
  EXPECT_EQ(locks->Count(), 1);
  ScopedLockMulti disposed = locks->GetScopedLock(4);
  disposed.Dispose();
  // The second call must leave the remaining lock 0 alone.
  disposed.Dispose();
  EXPECT_EQ(locks->Count(), 1);
  // This is destroyed after the LockMulti it came from, which it must not touch then.
  ScopedLockMulti outliving = locks->GetScopedLock(3);
  locks.reset();
}

TEST(LockCountedTest, CountsEachLockAndNeverFallsBelowNone) {
  HeardErrors errors;
  auto lock = std::make_unique<LockCounted>();
  // The argument tells what the caller expects. It holds here, but not in the later call, when
  // outliving has locked already.
  lock->AddLock(LockCounted::Before::Unlocked);
  {
    ScopedLockCounted scoped = lock->GetScopedLock(), early = lock->GetScopedLock();
    EXPECT_EQ(lock->Count(), 3);
    // The end of the scope must not release this one a second time: 3 becomes 2 here and 1 there.
    early.Unlock();
  }
  EXPECT_EQ(lock->Count(), 1);
  lock->RemoveLock();
  EXPECT_FALSE(lock->Locked());
  // One removal too many is reported as an error and leaves the count at 0 instead of -1.
  lock->RemoveLock();
  errors.Expect("Nothing is locked");
  EXPECT_EQ(lock->Count(), 0);

  ScopedLockCounted outliving = lock->GetScopedLock();
  EXPECT_EQ(lock->Count(), 1);
  lock->AddLock(LockCounted::Before::Unlocked);
  errors.Expect("Locked already");
  lock.reset();
}

TEST_F(MatchTest, PowerButtonShowsWhatIsLeft) {
  SceneObject& object = AddCanvas(World::Get().AddObject("ui"), "canvas").Object();
  auto& button = object.Add<PowerButton>();
  // Builds the parts by hand. No BButton is set, as neither SetNumber nor SetInactive uses it.
  for (auto part :
       {&PowerButton::add, &PowerButton::value, &PowerButton::inactive, &PowerButton::powerIncreaseAnimation}) {
    button.*part = AddElement(object, "part", {});
  }
  button.numberValue = AddLabel(*button.value, "number", {}, "", {});
  button.powerIncreaseAnimation->SetActive(false);
  button.label = AddLabel(object, "caption", {}, "Undo", {});
  button.label->color = {0.1f, 0.2f, 0.3f, 1};

  button.SetNumber(2, PowerButton::Change::Celebrated);
  EXPECT_TRUE(button.powerIncreaseAnimation->IsActive());
  EXPECT_EQ(button.numberValue->Text(), "2");
  EXPECT_FALSE(button.add->IsActive());
  // Just longer than the 5 seconds of a celebration.
  Wait(5.2);
  EXPECT_FALSE(button.powerIncreaseAnimation->IsActive());
  button.SetNumber(3, PowerButton::Change::Celebrated);
  // Turns the button off and on in the middle of a celebration, which has to end it rather than
  // start it again.
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_FALSE(button.powerIncreaseAnimation->IsActive()) << "that is over";
  button.SetNumber(888);
  EXPECT_GT(PlaceOf(*button.value).Size().x, button.numberValue->ContentSize(0).x);
  button.SetNumber(0);
  EXPECT_TRUE(button.add->IsActive());
  EXPECT_FALSE(button.value->IsActive());

  // The second call must not mistake the inactive colour for the original one, or the label could
  // not get its own colour back.
  button.SetInactive(true);
  button.SetInactive(true);
  button.SetInactive(false);
  EXPECT_EQ(button.label->color, (Color{0.1f, 0.2f, 0.3f, 1}));
}
