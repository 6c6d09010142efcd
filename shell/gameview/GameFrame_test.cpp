/*
 * Plays through the life of a game in its frame, from the start in the menu to the end screens and
 * back, and checks what the player sees, what is saved and what is tracked. PuppetGame does
 * nothing by itself except count the calls and touches that reach it, so each test decides when it
 * scores, ends or asks. GameFrameTest starts the app up to the menu, and its Play() opens a game
 * and returns the puppet. The driver taps, presses keys and lets time pass, and many of the
 * waiting times are chosen to fall just before or after a delay of the frame. Saved streaks are
 * read directly from the model "VL_GameState", with keys made of the game, the language if it has
 * one, and the difficulty.
 */
#include <fmt/format.h>

#include "engine/app/ScreenReader.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Canvas.h"
#include "foundation/Statistics.h"
#include "shell/gameview/NextBest.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/ToastPopupView.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A game that is controlled by the test.
struct PuppetGame : LevelControllerExt {
  // Becomes empty when the game is destroyed, which is how IsPlaying() notices that the frame has
  // unloaded it.
  static inline Ref<PuppetGame> instance;
  // Tells the two ways of playing again apart: it stays at 1 when the game starts over in place,
  // and grows when the game is loaded anew.
  static inline int builtCount = 0;
  // Static, because a test has to choose them before the game exists. The fixture sets both to
  // true again for each test.
  static inline bool canRestart = true, hasDoneSomething = true;

  int restarts = 0, resumes = 0, pauses = 0, touches = 0;

  void OnCreate() override {
    LevelControllerExt::OnCreate();
    instance = this;
    ++builtCount;
  }
  // The base must be called, or the start is given up and the player is sent back to the menu, as
  // AGameThatForgetsItsBaseLeadsBackToTheMenu shows.
  void Initialize() override {
    LevelControllerExt::Initialize();
    if (canRestart) ActivateRestartButton();
  }
  bool CanRestart() override { return canRestart; }
  bool GameHasDoneSomething() override { return hasDoneSomething; }
  void Restart() override { ++restarts; }
  void OnResumeYes() override { ++resumes; }
  void GameIsAboutToPause() override { ++pauses; }
  // Counts the touches that a real game would take for moves: those that begin in a frame in which
  // the game may be tapped. Two fingers that come down in the same frame count as two.
  void OnFrame() override {
    if (canTap()) touches += int(std::ranges::count(Input::Get().Touches(), TouchPhase::Began, &Touch::phase));
  }
};

// Registers the puppet, listens to the tracking and opens the menu. The subscriptions are made
// before the app starts, so that no report is missed.
class GameFrameTest : public GameTest {
 protected:
  GameFrameTest() {
    PuppetGame::builtCount = 0;
    PuppetGame::canRestart = PuppetGame::hasDoneSomething = true;
    Templates::Register("Puppet", [](SceneObject& game) { game.Add<PuppetGame>(); });
    Subscribe("begin", Tracking::OnLevelBegin);
    Subscribe("finished", Tracking::OnLevelFinished);
    Subscribe("quit", Tracking::OnLevelQuit);
    Subscribe("suspend", Tracking::OnLevelSuspend);
    StartToMenu({});
  }
  // The hubs outlive the fixture and their callbacks hold a pointer to it. Without this, a later
  // test would call into a destroyed object.
  ~GameFrameTest() override {
    for (auto& unsubscribe : subscriptions) unsubscribe();
  }

  // Writes down each report as its name and, if there is one, the reason of the end. The reason is
  // in JSON and keeps its quotation marks: a game that is closed gives quit "close", while a
  // beginning is just begin.
  template <class Hub>
  void Subscribe(std::string name, Hub& hub) {
    int id = hub.Add([this, name](const TrackedLevel&, const TrackingExtraInfo& inf) {
      reports.push_back(name + (inf.Has("end_reason") ? " " + inf.Json("end_reason") : ""));
    });
    subscriptions.push_back([&hub, id] { hub.Remove(id); });
  }

  // Starts the game, and waits until it can be played.
  PuppetGame& Play(GameInfo info) {
    // The id is part of the keys for saved values. With the default it is "Puppet", and as the
    // difficulty is Medium too, a streak is found under "Puppet_Medium_streak".
    info.id = info.id.empty() ? "Puppet" : info.id;
    info.picture = "chess";
    Start(info, Difficulty::Medium);
    driver.Wait(2);
    return *PuppetGame::instance;
  }
  static bool IsPlaying() { return bool(PuppetGame::instance); }
  // Converts from pixels counted from the lower edge to the driver's units counted from the upper
  // one, two units to a pixel. A button at pixel (100, 200) is at (200, 1334 - 400) = (200, 934).
  // Throws if the button isn't on the screen.
  static Vec2 PlaceOfButton(const char* button) {
    Vec2 pixel = FindOnScreen(button).value() * 2;
    return {pixel.x, 1334 - pixel.y};
  }

  std::vector<std::string> reports;
  std::vector<std::function<void()>> subscriptions;
};

}  // namespace

// A best counts as reached when the score equals it. When the next periods have the same best, the
// longest of them is named, since passing it beats them all at once.
TEST(NextBestTest, IsTheShortestPeriodThatIsNotYetReached) {
  using Period = GameScore::Period;
  struct Case {
    double score, today, week, allTime;
    Period period;
    double target;
  };
  // A score of 10 has reached today's 10 and aims at the week's 20. With 5 and bests of 20, 20 and
  // 30, today and the week are equal, so the week is named. With 10, 30 and 30, today comes first
  // because its 10 is lower than the others.
  for (const Case& c : std::initializer_list<Case>{{5, 10, 20, 30, Period::Today, 10},
                                                   {10, 10, 20, 30, Period::ThisWeek, 20},
                                                   {20, 20, 20, 30, Period::AllTime, 30},
                                                   {5, 20, 20, 30, Period::ThisWeek, 20},
                                                   {5, 10, 30, 30, Period::Today, 10},
                                                   {0, 0, 0, 30, Period::AllTime, 30},
                                                   {5, 10, 10, 10, Period::AllTime, 10}}) {
    NextBest next = FindNextBest(c.score, c.today, c.week, c.allTime);
    EXPECT_EQ(next.period, c.period) << c.score << " of " << c.today;
    EXPECT_EQ(next.target, c.target) << c.score << " of " << c.today;
  }
}

TEST_F(GameFrameTest, AGameWithScoreEndsAndIsPlayedAgainInPlace) {
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  game.SetScore(12345);
  driver.Wait(0.5);
  driver.Expect("12,345");
  game.GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
  driver.Expect("Play again");
  EXPECT_FALSE(driver.Sees("New best!")) << "there was none to beat";
  driver.Tap("Play again");
  driver.Wait(1);
  // The same object goes on, as CanRestart() allows it to start over without being loaded.
  EXPECT_EQ(PuppetGame::builtCount, 1);
  EXPECT_EQ(game.restarts, 1);
  EXPECT_TRUE(game.canTap());
  EXPECT_FALSE(driver.Sees("Play again"));
  // TrackGameEnd() runs for the end screen and once more in ReplayInPlace(), but the game is
  // reported as finished only once.
  EXPECT_THAT(reports, ElementsAre("begin", "finished \"finished\"", "begin"));

  // One more than the best of the first game, so this time there is something to beat.
  game.SetScore(12346);
  // On the next day it becomes the best of that day.
  Clock::Get().Advance(24 * 60 * 60);
  game.GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
  driver.Expect("Game over");
  driver.Expect("New best!");
  // The score was made before midnight. It counts for the new day only because GameOverCo() tracks
  // it again.
  EXPECT_EQ(VellumoGameView::instance()->gameOverWithScore->highTodayText->Text(), "12,346");
}

TEST_F(GameFrameTest, AGameThatCannotBeginAnewIsLoadedAgain) {
  PuppetGame::canRestart = false;
  Play({.hasSinglePlayerScoreWithHighScore = true}).GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
  driver.Tap("Play again");
  while (PuppetGame::builtCount < 2) driver.Wait(0);
  // Asks for a frame right after the second game was built. The counter stands still, so the
  // player doesn't see the game half prepared.
  int shown = app.GetWindow().FramesShown();
  app.GetWindow().ShowFrame();
  EXPECT_EQ(app.GetWindow().FramesShown(), shown) << "it is ready in the next frame";
  driver.Wait(2);
  EXPECT_EQ(PuppetGame::builtCount, 2);
  EXPECT_TRUE(PuppetGame::instance->inited);
}

TEST_F(GameFrameTest, AWonMatchLeadsBackToTheMenu) {
  PuppetGame& game = Play({.hasPlayerVsEngineScore = true});
  game.GameFinished(Player::RED);
  // Comes too late: the first result stays, the banner still tells of a victory and a single end
  // is reported.
  game.GameFinished(Player::BLUE);
  driver.Expect("You win!");
  // Covers the two seconds of the banner and the way back. A match has no end screen that would
  // wait for an answer.
  driver.Wait(4);
  EXPECT_FALSE(IsPlaying());
  driver.Expect("Cards");
  EXPECT_THAT(reports, ElementsAre("begin", "finished \"finished\""));
}

TEST_F(GameFrameTest, ACountedGameCanNeitherBeLeftNorBegunAnew) {
  PuppetGame& game = Play({.hasStreakAsScore = true});
  const VellumoGameView& frame = *VellumoGameView::instance();
  auto canBeUsed = [&] { return std::array{frame.closeButton->IsActive(), frame.restartButton->IsActive()}; };
  EXPECT_THAT(canBeUsed(), ElementsAre(true, true));
  // The result is now saved although no end screen is visible yet. Leaving or restarting at this
  // point would deal with a game that is already counted, so both buttons go.
  game.BookResult(GameFinishedState::SINGLE_WIN);
  EXPECT_THAT(canBeUsed(), ElementsAre(false, false));
  game.GameOverSuccess();
  driver.Tap("Next one");
  driver.Wait(1);
  // Starting over brings the buttons back.
  EXPECT_THAT(canBeUsed(), ElementsAre(true, true));
}

TEST_F(GameFrameTest, StatisticsTakeThePlaceOfTheEndScreen) {
  PuppetGame& game = Play({.hasStreakAsScore = true, .hasStatistics = true});
  game.GameOverSuccess();
  driver.Wait(2);
  // The panel stays active and only becomes transparent behind the statistics, so its opacity is
  // what has to be checked.
  const auto& panel = *VellumoGameView::instance()->gameOverSuccess->Object().Find("Panel")->Get<CanvasGroup>();
  EXPECT_EQ(panel.opacity, 1);
  driver.Tap("Statistics");
  driver.Wait(1);
  EXPECT_EQ(panel.opacity, 0);
  // The first Escape closes the statistics alone. Only the one at the end of the test leaves the
  // game.
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  EXPECT_EQ(panel.opacity, 1);

  ToastPopupView::ShowToast("A sentence");
  driver.Expect("A sentence");
  driver.Wait(0.5);
  EXPECT_EQ(panel.opacity, 1) << "a sentence takes no place";
  driver.PressKey(Key::Escape);
  driver.Wait(1.5);
  EXPECT_FALSE(IsPlaying());
}

TEST_F(GameFrameTest, AMatchDoesNotEndBehindTheQuestionWhetherToLeave) {
  PuppetGame& game = Play({.closeNeedsConfirmation = true});
  driver.Tap("Close");
  game.GameFinished(Player::BLUE);
  // Longer than the banner and the way back would take, so the end is really being held up by the
  // question.
  driver.Wait(5);
  ASSERT_TRUE(IsPlaying());
  // Answers the question with staying. The match then ends as usual and is reported as finished,
  // not as quit.
  driver.PressKey(Key::Escape);
  driver.Wait(5);
  EXPECT_FALSE(IsPlaying());
  EXPECT_THAT(reports, ElementsAre("begin", HasSubstr("finished")));
}

TEST_F(GameFrameTest, LeavingAsksWhenSomethingWouldBeLost) {
  PuppetGame::hasDoneSomething = true;
  PuppetGame& game = Play({.closeNeedsConfirmation = true});
  driver.Tap("Close");
  driver.Expect("Leave the game?");
  EXPECT_FALSE(game.canTap());
  driver.Tap("Stay");
  driver.Wait(1);
  EXPECT_TRUE(game.canTap());
  driver.Tap("Close");
  driver.Tap("Yes");
  driver.Wait(2);
  EXPECT_FALSE(IsPlaying());

  // Even a game that asks for confirmation is left at once when the player hasn't done anything in
  // it yet.
  PuppetGame::hasDoneSomething = false;
  Play({.closeNeedsConfirmation = true});
  driver.Tap("Close");
  driver.Wait(2);
  EXPECT_FALSE(IsPlaying());
  EXPECT_THAT(reports, ElementsAre("begin", "quit \"close\"", "begin", "quit \"close\""));
}

TEST_F(GameFrameTest, AStreakGrowsWithWinsAndEndsWithALossOrARestart) {
  GameInfo info{.hasStreakAsScore = true, .hasStatistics = true};
  Model streaks("VL_GameState");
  // Each round loads the game anew, so the streak has to survive in the saved state and not just
  // in the frame.
  for (int won = 1; won <= 2; ++won) {
    Play(info).GameOverSuccess();
    driver.Tap("Home");
    driver.Wait(2);
    EXPECT_EQ(streaks.GetInt("Puppet_Medium_streak"), won);
  }
  PuppetGame& game = Play(info);
  driver.Tap("Restart");
  driver.Expect("your streak will be reset");
  driver.Tap("New");
  driver.Wait(1);
  EXPECT_EQ(game.restarts, 1);
  EXPECT_EQ(streaks.GetInt("Puppet_Medium_streak"), 0);
  // The restart counts as a loss and ends the current streak, while the best one keeps the two
  // wins.
  EXPECT_EQ(Statistics::GetStatistics("Puppet", Difficulty::Medium),
            (std::vector{Statistic("Current streak", 0), Statistic("Best streak", 2)}));
  EXPECT_EQ(reports.back(), "begin");
  // The abandoned game is closed in the tracking before the new one begins.
  EXPECT_EQ(reports.at(reports.size() - 2), "quit \"restart\"");
}

TEST_F(GameFrameTest, WhoQuitsAtTheOfferOfAnotherLifeLosesTheStreak) {
  GameInfo info{.hasStreakAsScore = true};
  Model streaks("VL_GameState");
  streaks.SetInt("Puppet_Medium_streak", 5);
  std::optional<bool> saved;
  PuppetGame& game = Play(info);
  game.ShowExtraLifePopup([&](bool success) { saved = success; });
  // Just under the 0.7 s of SECONDS_BEFORE_OFFERED_LIFE.
  driver.Wait(0.6);
  EXPECT_FALSE(driver.Sees("One more chance?")) << "one sees first what ended the game";
  driver.Expect("One more chance?");
  // Set as soon as the offer is on its way, so that quitting the app doesn't save the streak.
  EXPECT_TRUE(streaks.GetBool("Puppet_Medium_pendingLevelFailed"));
  // An answer right after the question appears could be ignored, as WhoStillPlaysAnswersNothing
  // shows.
  driver.Wait(1);
  driver.Tap("Save me");
  driver.Wait(1);
  EXPECT_EQ(saved, true);
  EXPECT_FALSE(streaks.GetBool("Puppet_Medium_pendingLevelFailed"));

  // Restores the state of a player who quit during the offer. The next start finds the mark and
  // ends the streak of 5.
  streaks.SetBool("Puppet_Medium_pendingLevelFailed", true);
  driver.Tap("Close");
  driver.Wait(2);
  Play(info);
  EXPECT_EQ(streaks.GetInt("Puppet_Medium_streak"), 0);
}

TEST_F(GameFrameTest, AnUnfinishedGameGoesOnOrBeginsAnew) {
  Model streaks("VL_GameState");
  streaks.SetInt("Puppet_Medium_streak", 5);
  PuppetGame& game = Play({.hasStreakAsScore = true});
  // Makes the frame ask whether to go on with the saved game or to begin another.
  game.OnDidLoad();
  driver.Tap("Continue");
  driver.Wait(1);
  EXPECT_EQ(game.resumes, 1);
  EXPECT_TRUE(game.canTap());
  EXPECT_EQ(streaks.GetInt("Puppet_Medium_streak"), 5);
  // The same question again, now with the other answer. Continuing kept the streak of 5, while a
  // new game gives up the old one and loses it.
  game.OnDidLoad();
  driver.Tap("New");
  driver.Wait(1);
  EXPECT_EQ(game.restarts, 1);
  EXPECT_TRUE(game.canTap());
  EXPECT_EQ(streaks.GetInt("Puppet_Medium_streak"), 0);
}

TEST_F(GameFrameTest, QuestionsTellWhetherAStreakInThePresentLanguageWouldEnd) {
  Model("VL_GameState").SetInt("Puppet_german_Medium_streak", 3);
  PuppetGame& game = Play({.hasLanguage = true, .hasStreakAsScore = true, .closeNeedsConfirmation = true});
  // Only German has a streak, of 3. In French there is none to lose, so the same questions must
  // come without the warning.
  for (auto [country, isAtStake] : {std::pair("Germany", true), {"France", false}}) {
    SCOPED_TRACE(country);
    driver.Tap("Language");
    driver.Tap(country);
    driver.Wait(0.2);
    // The saved game in the new language is loaded in the same frame.
    EXPECT_TRUE(game.CheckForDifficultyOrLanguageChange());
    game.OnDidLoad();
    driver.Expect("Continue");
    EXPECT_EQ(driver.Sees("your streak will be reset"), isAtStake);
    driver.Tap("Continue");
    driver.Wait(1);
    driver.Tap("Close");
    driver.Expect("Leave the game?");
    EXPECT_EQ(driver.Sees("your streak will be reset"), isAtStake);
    driver.Tap("Stay");
    driver.Wait(1);
  }
}

TEST_F(GameFrameTest, AHintGoesWithATapAndTheNextOneWaits) {
  Play({});
  VellumoGameView& frame = *VellumoGameView::instance();
  int hidden = 0;
  EXPECT_TRUE(frame.ShowToast("First", 30, {.onHide = [&] { ++hidden; }}));
  // Refused, not queued: while a hint is visible, ShowToast() returns false and the game has to
  // try again.
  EXPECT_FALSE(frame.ShowToast("Second", 30, {}));
  driver.Wait(3);
  driver.Tap({375, 900});
  // The tap doesn't remove the hint at once, it takes a moment to go.
  EXPECT_TRUE(frame.ToastIsShowing());
  driver.Wait(0.7);
  EXPECT_FALSE(frame.ToastIsShowing());
  EXPECT_EQ(hidden, 1);
  // The bubble is gone, but there is a pause before another hint is accepted. Three seconds later
  // it is over.
  EXPECT_FALSE(frame.ShowToast("Second", 30, {}));
  driver.Wait(3);
  // The second hint is shown for its own duration, not for that of the first.
  EXPECT_TRUE(frame.ShowToast("Second", 30, {}));
  // The second hint began about 6.7 s after the first, so now 33.7 s have passed since then. With
  // the end of the first hint it would be gone, but its own 30 s aren't over until the next step.
  driver.Skip(27);
  EXPECT_TRUE(driver.Sees("Second"));
  driver.Skip(5);
  EXPECT_FALSE(driver.Sees("Second"));
}

TEST_F(GameFrameTest, ScoresCountForTheLanguageOfTheWords) {
  Model streaks("VL_GameState");
  streaks.SetInt("Puppet_english_Medium_streak", 4);
  streaks.SetInt("Puppet_german_Medium_streak", 9);
  PuppetGame& game = Play({.hasLanguage = true, .hasStreakAsScore = true});
  driver.Expect("4");
  driver.Tap("Language");
  driver.Tap("Germany");
  driver.Wait(0.2);
  EXPECT_EQ(game.language, Language::German);
  // The game asks this itself and learns that the language has changed. The change ends the level
  // in the old language and begins one in the new language, as the reports show.
  EXPECT_TRUE(game.CheckForDifficultyOrLanguageChange());
  driver.Wait(0.5);
  driver.Expect("9");
  EXPECT_THAT(reports, ElementsAre("begin", "quit \"lang_change\"", "begin"));
  EXPECT_EQ(Model("languageSelect").TryGet<int>("language"), 1);
}

TEST_F(GameFrameTest, AStoredLanguageThatNobodyKnowsIsLeftOut) {
  Model("languageSelect").Set("language", 99);
  SceneObject& object = World::Get().AddObject("language");
  object.SetActive(false);
  EXPECT_EQ(object.Add<LanguageSelect>().GetLanguage(), Language::English);
  // The unknown number is logged as an error, and English is used instead of it.
  errors.Expect("'99' in English, ");
}

// All languages share one page of statistics.
TEST_F(GameFrameTest, TheStatisticsTellOfTheStreakInThePresentLanguage) {
  GameInfo info{.hasLanguage = true, .hasStreakAsScore = true, .hasStatistics = true};
  // Joins the lines of the page to one string, such as "Current streak:1 Best streak:1 ". A game
  // without statistics gives an empty string.
  auto page = [] {
    std::string lines;
    for (const Statistic& line : Statistics::GetStatistics("Puppet", Difficulty::Medium)) {
      lines += line.ToString() + " ";
    }
    return lines;
  };
  PuppetGame& game = Play(info);
  auto choose = [&](std::string_view country) {
    driver.Tap("Language");
    driver.Tap(country);
    driver.Wait(0.2);
    EXPECT_TRUE(game.CheckForDifficultyOrLanguageChange());
    driver.Wait(0.5);
  };
  EXPECT_EQ(page(), "") << "nothing has happened yet";
  choose("Germany");
  game.GameOverSuccess();
  driver.Tap("Next one");
  driver.Wait(1);
  EXPECT_EQ(page(), "Current streak:1 Best streak:1 ");
  choose("France");
  // The win was in German. The page is shared, so it has to be rewritten for French, including the
  // best streak.
  EXPECT_EQ(page(), "Current streak:0 Best streak:0 ");
  game.GameOverFail();
  driver.Tap("Home");
  driver.Wait(2);
  EXPECT_EQ(page(), "Current streak:0 Best streak:0 ");

  // A game in another language has left its streak on the page.
  Statistics::SetStatistics("Puppet", Difficulty::Medium, {Statistic("Current streak", 7)});
  // Opening the game is enough to replace the 7 with the values of the present language.
  Play(info);
  EXPECT_EQ(page(), "Current streak:0 Best streak:0 ");
}

TEST_F(GameFrameTest, AWinCountsForTheLanguageInWhichItWasPlayed) {
  Model streaks("VL_GameState");
  streaks.SetInt("Puppet_english_Medium_streak", 4);
  streaks.SetInt("Puppet_german_Medium_streak", 9);
  // The game ends after a delay of three seconds, in which the language is changed. The win still
  // raises English from 4 to 5, and German keeps its 9.
  Play({.hasLanguage = true, .hasStreakAsScore = true}).GameOverSuccess(3);
  driver.Tap("Language");
  driver.Tap("Germany");
  driver.Wait(3);
  driver.Expect("Well done!");
  EXPECT_EQ(streaks.GetInt("Puppet_english_Medium_streak"), 5);
  EXPECT_EQ(streaks.GetInt("Puppet_german_Medium_streak"), 9);
}

TEST_F(GameFrameTest, TheStreakWithWhichAGameOpensIsNotCountedUpTo) {
  VellumoGameView& frame = *VellumoGameView::instance();
  // The frame serves all games one after another, so the 5 is the last figure it showed before the
  // next game opens.
  Play({.hasSinglePlayerScoreWithHighScore = true}).SetScore(5);
  Close();
  Model("VL_GameState").SetInt("Puppet_Medium_streak", 50);
  Start({.id = "Puppet", .picture = "chess", .hasStreakAsScore = true}, Difficulty::Medium);
  while (!frame.HasGame()) driver.Wait(0);
  // Too short for counting up from 5 to 50, so the figure must have been set directly.
  driver.Wait(0.2);
  EXPECT_EQ(frame.gameScore->scoreText->Text(), "50");
}

TEST_F(GameFrameTest, TheEndScreenTakesOverTheNewsOfABestStreak) {
  PuppetGame& game = Play({.hasStreakAsScore = true});
  VellumoGameView& frame = *VellumoGameView::instance();
  auto win = [&] {
    game.GameOverSuccess();
    driver.Expect("Well done!");
    // GameOverCo() passes the ribbon on to the end screen and ends the celebration in the bar, so
    // that it isn't visible twice.
    EXPECT_FALSE(frame.gameScore->IsCelebrating());
    bool isNewBest = frame.gameOverSuccess->newBest->IsActive();
    driver.Tap("Next one");
    driver.Wait(1);
    return isNewBest;
  };
  // The first win makes a streak of 1 with no best before it. The second one makes 2 and beats
  // that. After the reset a win gives 1 again, which is less than 2.
  EXPECT_FALSE(win()) << "there was none to beat";
  EXPECT_TRUE(win());
  game.ResetStreak();
  EXPECT_FALSE(win());
}

TEST_F(GameFrameTest, OnlyABeatenBestIsCheered) {
  VellumoGameView& frame = *VellumoGameView::instance();
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  // In the first game there is no best to beat.
  for (auto [score, isCheered] : {std::pair(50, false), {50, false}, {20, false}, {51, true}}) {
    // Each game passes through 10 on its way. The first 50 has nothing to beat, the second only
    // equals it, 20 is lower, and 51 is the first score above the best of 50.
    game.SetScore(10);
    game.SetScore(score);
    EXPECT_EQ(frame.gameScore->IsCelebrating(), isCheered) << score;
    game.GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
    driver.Expect("Game over");
    EXPECT_EQ(driver.Sees("New best!"), isCheered) << score;
    EXPECT_EQ(frame.gameOverWithScore->cheerfulPicture->IsActive(), isCheered) << score;
    EXPECT_EQ(frame.gameOverWithScore->calmPicture->IsActive(), !isCheered) << score;
    driver.Tap("Play again");
    driver.Wait(1);
  }
}

TEST_F(GameFrameTest, EachBestIsCheeredOnceWhenItIsPassed) {
  auto& bests = TemporalHighscores::FindOrInitialize("Puppet", int(Difficulty::Medium));
  // Shifting makes the earlier scores older. In the end 90 is eleven days old, 70 is from
  // yesterday and 50 from today, so each period has a best of its own.
  bests.TrackScore(90);
  bests.ShiftDailyScores(10);
  bests.TrackScore(70);
  bests.ShiftDailyScores(1);
  bests.TrackScore(50);
  VellumoGameView& frame = *VellumoGameView::instance();
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  auto isCheered = [&](double score) {
    game.SetScore(score);
    bool isCheered = frame.gameScore->IsCelebrating();
    // Ends the celebration, so that the next call tells of a new one and not of what is left from
    // this one.
    frame.gameScore->GameEnding();
    return isCheered;
  };
  EXPECT_FALSE(isCheered(10));
  Clock::Get().Advance(24 * 60 * 60);
  EXPECT_FALSE(isCheered(20)) << "the best of the day went at midnight";
  EXPECT_FALSE(isCheered(15));
  EXPECT_FALSE(isCheered(21)) << "after an undone move";
  // Reaching 70 isn't enough, 71 is cheered, and 72 is not, as that best has already been passed.
  // The same goes for 90, 91 and 92.
  for (double best : {70, 90}) {
    EXPECT_FALSE(isCheered(best));
    EXPECT_TRUE(isCheered(best + 1));
    EXPECT_FALSE(isCheered(best + 2));
  }
}

TEST_F(GameFrameTest, ANewGameCompetesWithTheOneThatWasNotGoneOnWith) {
  auto& bests = TemporalHighscores::FindOrInitialize("Puppet", int(Difficulty::Medium));
  bests.TrackScore(90);
  // The 90 is now from yesterday, so the 50 of the game that isn't continued becomes the best of
  // today.
  bests.ShiftDailyScores(1);
  VellumoGameView& frame = *VellumoGameView::instance();
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  game.SetScore(50);
  game.OnDidLoad();
  driver.Expect("Continue");
  frame.OnResumeNo();
  game.SetScore(0);
  driver.Wait(1);
  game.SetScore(51);
  EXPECT_TRUE(frame.gameScore->IsCelebrating()) << "it is the best of the day";
}

TEST_F(GameFrameTest, AGameThatWasPutAsideCompetesWithThoseBeforeIt) {
  const GameInfo info{.hasSinglePlayerScoreWithHighScore = true};
  struct Case {
    double putAsideAt;
    const char* answer;
    double end;
    bool isCheered;
  };
  // The rounds build on each other. The first game has no best before it, so 60 isn't cheered. The
  // second is continued at 80 and competes with that 60, not with its own 80. In the third, the
  // 100 that was put aside remains as a best, and the new game with 90 stays below it.
  for (auto [putAsideAt, answer, end, isCheered] :
       {Case{50, "Continue", 60, false}, Case{80, "Continue", 80, true}, Case{100, "New game", 90, false}}) {
    Play(info).SetScore(putAsideAt);
    Close();
    PuppetGame& game = Play(info);
    // The puppet saves nothing, so the test sets the score that a real game would have loaded.
    game.SetScore(putAsideAt);
    game.OnDidLoad();
    driver.Tap(answer);
    game.SetScore(end);
    game.GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
    driver.Expect("Game over");
    EXPECT_EQ(driver.Sees("New best!"), isCheered) << end;
    driver.Tap("Home");
    driver.Expect("Cards");
    driver.Wait(1);
  }
}

TEST_F(GameFrameTest, ADamagedBestKeepsNobodyFromGoingOn) {
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  game.SetScore(50);
  // Not a number. The damaged value may be logged as an error, but the question has to close and
  // the game must go on.
  Model("VL_GameState").SetString("Puppet_Medium_bestToBeat", "4?");
  game.OnDidLoad();
  driver.Tap("Continue");
  driver.Wait(1);
  EXPECT_EQ(game.resumes, 1);
  EXPECT_TRUE(game.canTap());
  errors.Forgive();
}

TEST_F(GameFrameTest, ANewGameDoesNotCheerTheBestOfTheLastOne) {
  TemporalHighscores::FindOrInitialize("Puppet", int(Difficulty::Medium)).TrackScore(40);
  Play({.hasSinglePlayerScoreWithHighScore = true}).SetScore(50);
  driver.Expect("New best!");
  driver.Tap("Restart");
  driver.Wait(1);
  driver.Tap(PlaceOfButton("Restart"));
  driver.Wait(0.5);
  // The ribbon belongs to the 50 of the old game, so it has to go with the restart.
  EXPECT_FALSE(driver.Sees("New best!"));
}

TEST_F(GameFrameTest, AHintStandsAboveWhatTheGameKeepsFree) {
  PuppetGame& game = Play({});
  // With the middle at 400 and a height of 300, the keys reach from 250 to 550. A hint at its
  // usual height would cover them.
  SceneObject& keys = AddElement(AddCanvas(game.Object(), "Canvas").Object(), "Keys", At(BOTTOM, {0, 400}, {700, 300}));
  game.toastsAbove = keys;
  ASSERT_TRUE(game.CreateToast("hint", "Tap a key", {.seconds = 5})->Show());
  driver.Wait(1);
  const RectPlace& bubble = *VellumoGameView::instance()->toastHint->background;
  float middle = PlaceOf(keys).Object().ToLocal(bubble.WorldCenter()).y;
  // Measured from the middle of the keys, their upper edge is at 150. The bubble begins 12 above
  // it.
  EXPECT_NEAR(middle - bubble.Size().y / 2, 150 + 12, 1);

  game.HideToast();
  driver.Wait(4);
  // The upper edge of the keys is now at 1150, so high that a hint of five lines above them would
  // run into the buttons of the bar.
  PlaceOf(keys).SetAnchoredPosition({0, 1000});
  ASSERT_TRUE(game.CreateToast("long", "One\nTwo\nThree\nFour\nFive", {.seconds = 5})->Show());
  driver.Wait(1);
  EXPECT_LT(bubble.WorldCorners()[1].y, VellumoGameView::instance()->closeButtonRect->WorldCorners()[0].y)
      << "it never covers the frame's buttons";
}

TEST_F(GameFrameTest, EscapeLeadsBackStepByStep) {
  Play({.closeNeedsConfirmation = true});
  driver.PressKey(Key::Escape);
  driver.Expect("Leave the game?");
  driver.PressKey(Key::Escape);
  driver.Wait(0.5);
  EXPECT_FALSE(driver.Sees("Leave the game?"));
  EXPECT_TRUE(IsPlaying());
  PuppetGame::instance->GameOverSuccess();
  driver.Expect("Well done!");
  // Gives the end screen time to accept an answer. A key that comes too early is ignored.
  driver.Wait(0.7);
  driver.PressKey(Key::Escape);
  driver.Wait(2);
  EXPECT_FALSE(IsPlaying());
}

TEST_F(GameFrameTest, AGameMayLookThroughItsOwnCamera) {
  Templates::Register("WithCamera", [](SceneObject& game) {
    game.Add<PuppetGame>();
    Camera& camera = game.AddChild("Camera").Add<Camera>();
    // The view is twice this high, 100 world units. The lower edge of the button is therefore at
    // 50 - 8.4 = 41.6.
    camera.halfHeight = 50;
    camera.Object().SetLocalPosition({1000, 0, -10});
  });
  Play({.id = "WithCamera"});
  EXPECT_EQ(Camera::Main()->halfHeight, 50);
  // The button ends 112 of 1334 units below the upper edge of the view.
  EXPECT_NEAR(VellumoGameView::instance()->CloseButtonWorldPosBottomY(), 50 - 112 * 100 / 1334.0, 0.1);
  driver.Tap("Close");
  driver.Wait(2);
  // DoTeardown() goes back to the base camera, whose value this is.
  EXPECT_EQ(Camera::Main()->halfHeight, 5);
}

TEST_F(GameFrameTest, WhatOnlyAGameShowedLeavesMemoryWithIt) {
  Templates::Register("WithPicture", [](SceneObject& game) {
    game.Add<PuppetGame>();
    game.Add<Sprite>(FindPicture("art/chess/pawn"));
  });
  const Texture& page = *FindPicture("art/chess/pawn").texture;
  Play({.id = "WithPicture"});
  // Draws a frame, so that the texture is really in use before the test looks at it.
  app.GetWindow().Capture();
  EXPECT_TRUE(page.IsInMemory());
  driver.Tap("Close");
  // Long enough for DoUnloadUnusedAssets(), which waits for the next frame because destroyed
  // objects exist until the end of this one.
  driver.Wait(2);
  EXPECT_FALSE(page.IsInMemory());
}

TEST_F(GameFrameTest, AGameSavesWhenTheAppIsPutAside) {
  PuppetGame& game = Play({});
  // This finger stays down while the app is paused. The touch must not go on afterwards.
  driver.Press(1, {375, 900});
  app.SetPaused(true);
  app.SetPaused(false);
  EXPECT_EQ(game.pauses, 1);
  driver.Wait(0.1);
  EXPECT_THAT(Input::Get().Touches(), IsEmpty()) << "nobody knows what the finger does meanwhile";
  EXPECT_THAT(reports, ElementsAre("begin", "suspend"));
}

TEST_F(GameFrameTest, AGameThatIsMissingLeadsBackToTheMenu) {
  Start({.id = "Missing", .picture = "chess"}, Difficulty::Medium);
  driver.Wait(2);
  driver.Expect("Cards");
  errors.Expect("Game cannot be loaded: Missing");
  // The game never began, so there is neither a beginning nor an end to report.
  EXPECT_THAT(reports, IsEmpty());
}

TEST_F(GameFrameTest, AGameThatForgetsItsBaseLeadsBackToTheMenu) {
  struct ForgetsFirstFrame : PuppetGame {
    void OnFirstFrame() override {}
  };
  struct ForgetsInitialize : PuppetGame {
    void Initialize() override {}
  };
  Templates::Register("OnFirstFrame", [](SceneObject& game) { game.Add<ForgetsFirstFrame>(); });
  Templates::Register("Initialize", [](SceneObject& game) { game.Add<ForgetsInitialize>(); });
  // The name serves as the id of the game and as the method that is left out, so the expected
  // error for the second one reads "Initialize overrides Initialize() without calling
  // LevelController::Initialize()".
  for (std::string step : {"OnFirstFrame", "Initialize"}) {
    Play({.id = step});
    driver.Wait(3);
    EXPECT_FALSE(IsPlaying());
    driver.Expect("Cards");
    errors.Expect(fmt::format("{0} overrides {0}() without calling LevelController::{0}()", step));
    errors.Expect("Game cannot be started: " + step);
  }
}

TEST_F(GameFrameTest, AGameThatBreaksAtItsStartLeadsHomeWithAWord) {
  struct Breaks : PuppetGame {
    void OnFirstFrame() override {
      // Calls the base first, so that the exception alone is what stops the start.
      PuppetGame::OnFirstFrame();
      throw std::runtime_error("broken");
    }
  };
  Templates::Register("Breaks", [](SceneObject& game) { game.Add<Breaks>(); });
  Start({.id = "Breaks", .picture = "chess"}, Difficulty::Medium);
  driver.Expect("can't be opened");
  errors.Forgive();
  driver.Wait(1);
  EXPECT_FALSE(IsPlaying());
  driver.Expect("Cards");
}

TEST_F(GameFrameTest, AQuestionTakesOnlyOneAnswer) {
  PuppetGame& game = Play({});
  game.OnDidLoad();
  driver.Wait(1);
  // Two fingers hold two different answers, and Escape adds a third. The one that is released
  // first counts, and the others must do nothing.
  driver.Press(1, PlaceOfButton("Continue"));
  driver.Press(2, PlaceOfButton("New game"));
  driver.Release(1);
  driver.Release(2);
  driver.PressKey(Key::Escape);
  driver.Wait(1);
  EXPECT_EQ(game.resumes, 1);
  EXPECT_EQ(game.restarts, 0);
}

TEST_F(GameFrameTest, ALongSumCountsUpAndALowerScoreEndsThat) {
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  const Label& figure = *VellumoGameView::instance()->gameScore->scoreText;
  game.SetScore(900);
  driver.Wait(0.1);
  // After 0.1 s the figure is still on its way up, somewhere between 0 and 900. Half a second
  // later it has arrived.
  EXPECT_THAT(std::stoi(figure.Text()), testing::AllOf(testing::Gt(0), testing::Lt(900)));
  driver.Wait(0.5);
  EXPECT_EQ(figure.Text(), "900");
  game.SetScore(990);
  // Comes while the figure is still counting up to 990. That has to stop, or it would overwrite
  // the 4.
  game.SetScore(4);
  driver.Wait(0.5);
  EXPECT_EQ(figure.Text(), "4");
}

TEST_F(GameFrameTest, ARestartTakesTheEndOfTheOldGameWithIt) {
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  driver.Tap("Restart");
  driver.Wait(1);
  // As in a game that says "The box is full!" and ends a moment later.
  game.GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER, 0.5);
  // The delay of 0.5 s is long over, but the result waits behind the question. The restart must
  // then drop it, so no end screen may appear in the new game.
  driver.Wait(2);
  driver.Tap(VellumoGameView::instance()->restartPopup->yesText->Text());
  driver.Wait(5);
  EXPECT_EQ(game.restarts, 1);
  EXPECT_TRUE(game.canTap());
  EXPECT_FALSE(driver.Sees("Play again"));
}

TEST_F(GameFrameTest, WhatTheGameAsksWaitsForTheQuestionWhetherToLeave) {
  PuppetGame& game = Play({.closeNeedsConfirmation = true});
  struct Case {
    std::function<void()> ask;
    std::string_view question;
  };
  // Both things a game can ask while the player is deciding: whether to go on with a saved game,
  // and the offer of another life.
  for (const Case& c : {Case{[&] { game.OnDidLoad(); }, "Continue"},
                        Case{[&] { game.ShowExtraLifePopup([](bool) {}); }, "One more chance?"}}) {
    driver.Tap("Close");
    driver.Expect("Leave the game?");
    c.ask();
    driver.Wait(1);
    EXPECT_FALSE(driver.Sees(c.question));
    driver.Tap("Stay");
    driver.Expect(c.question);
    EXPECT_FALSE(driver.Sees("Leave the game?"));
    driver.Wait(1);
    // Escape answers the question of the game as well, and the game can be played again.
    driver.PressKey(Key::Escape);
    driver.Wait(1);
    EXPECT_TRUE(game.canTap());
  }
}

TEST_F(GameFrameTest, ARestartDropsTheOfferOfAnotherLife) {
  PuppetGame& game = Play({.hasSinglePlayerScoreWithHighScore = true});
  driver.Tap("Restart");
  driver.Wait(1);
  // The callback must not be called at all, not even with false. DoMinimalCleanup() stops the
  // routine that waits to make the offer.
  game.ShowExtraLifePopup([](bool) { FAIL(); });
  driver.Tap(VellumoGameView::instance()->restartPopup->yesText->Text());
  driver.Wait(2);
  EXPECT_FALSE(driver.Sees("One more chance?"));
  EXPECT_TRUE(game.canTap());
}

TEST_F(GameFrameTest, TheEndScreenWaitsForTheListOfLanguages) {
  Play({.hasLanguage = true, .hasStreakAsScore = true}).GameOverSuccess();
  driver.Tap("Language");
  // Three times as long as the usual delay before the end screen, so it is the open list that
  // holds it back.
  driver.Wait(3);
  EXPECT_FALSE(driver.Sees("Well done!"));
  driver.PressKey(Key::Escape);
  driver.Expect("Well done!");
}

TEST_F(GameFrameTest, AnAnswerThatIsTappedTwiceIsNoMove) {
  PuppetGame& game = Play({.closeNeedsConfirmation = true});
  struct Case {
    const char* answer;
    std::function<void()> ask;
  };
  for (const Case& c : {Case{"Continue", [&] { game.OnDidLoad(); }}, Case{"New game", [&] { game.OnDidLoad(); }},
                        Case{"Stay", [&] { driver.Tap("Close"); }}, Case{"Cancel", [&] { driver.Tap("Restart"); }}}) {
    for (double pause : {0.05, 0.15, 0.3, 0.45}) {
      SCOPED_TRACE(fmt::format("{}, after {} s", c.answer, pause));
      c.ask();
      driver.Wait(1);
      game.touches = 0;
      // Has to be found before the first tap, as the button disappears with the answer.
      Vec2 place = PlaceOfButton(c.answer);
      driver.Tap(place);
      driver.Wait(pause);
      driver.Tap(place);
      driver.Wait(0.3);
      // The second tap lands where the button was. It was meant for the button, so the game must
      // not take it for a move, even after 0.45 s.
      EXPECT_EQ(game.touches, 0);
      EXPECT_FALSE(VellumoGameView::instance()->IsAsking());
      // A tap somewhere else is no second tap on the answer, but a move of a quick player.
      driver.Tap(Vec2{375, 400});
      EXPECT_EQ(game.touches, 1);
      driver.Wait(1);
    }
  }
}

TEST_F(GameFrameTest, ASwipeMayBeginWhereTheAnswerWasTapped) {
  PuppetGame& game = Play({});
  game.OnDidLoad();
  driver.Wait(1);
  Vec2 place = PlaceOfButton("Continue");
  driver.Tap(place);
  driver.Wait(0.25);
  // Begins within the time in which a second tap would be ignored. As the finger moves on, it is a
  // swipe, and the game gets its touch.
  driver.Drag(place, place + Vec2{0, 150}, 0.1);
  EXPECT_EQ(game.touches, 1);
}

TEST_F(GameFrameTest, WhoStillPlaysAnswersNothing) {
  PuppetGame& game = Play({});
  // Taps without a pause until the question appears, and then five more times on the answer, with
  // the Enter key as well. All of that falls into the first half second and was begun before the
  // player could read the question.
  auto goOnTapping = [&](const char* button) {
    while (!driver.Sees(button)) driver.Tap(Vec2{375, 700});
    Vec2 place = PlaceOfButton(button);
    for (int tap = 0; tap < 5; ++tap) {
      driver.Tap(place);
      driver.PressKey(Key::Enter);
      driver.Wait(0.1);
    }
  };
  std::optional<bool> saved;
  game.ShowExtraLifePopup([&](bool hasExtraLife) { saved = hasExtraLife; });
  goOnTapping("Save me");
  EXPECT_FALSE(saved || driver.Sees("Advert"));
  // After the tapping has stopped, an answer counts again.
  driver.Tap("No, thanks");
  driver.Wait(1);
  EXPECT_EQ(saved, false);

  game.GameOverFail();
  goOnTapping("Play again");
  EXPECT_EQ(game.restarts, 0);
  driver.Tap("Play again");
  driver.Wait(1);
  EXPECT_EQ(game.restarts, 1);
}

TEST_F(GameFrameTest, WhoHasWaitedForTheEndScreenIsHeardSoon) {
  PuppetGame& game = Play({});
  auto tap = [&] { driver.Tap(PlaceOfButton("Play again")); };
  auto pressEnter = [&] { driver.PressKey(Key::Enter); };
  for (const std::function<void()>& answer : std::initializer_list<std::function<void()>>{tap, pressEnter}) {
    game.restarts = 0;
    driver.Wait(1);
    game.GameOverFail();
    while (!driver.Sees("Play again")) driver.Wait(0);
    // The same 0.4 s would be too early for somebody who is still tapping. Without any taps before
    // it, the answer is accepted.
    driver.Wait(0.4);
    answer();
    driver.Wait(1);
    EXPECT_EQ(game.restarts, 1);
  }
}

TEST_F(GameFrameTest, AFallingCoverCatchesTouchesWhereItStillIs) {
  Start({.id = "Puppet", .picture = "chess"}, Difficulty::Medium);
  while (!IsPlaying()) driver.Wait(0);
  // Tells whether a touch in the middle of the screen, at the given part of its height from the
  // bottom, would hit the cover.
  auto isCaught = [](float y) {
    const SceneObject& cover = *LoaderView::instance->loaderCover;
    return EventSystem::Get().IsOver({Screen::Get().Size().x / 2, Screen::Get().Size().y * y}, cover);
  };
  driver.Wait(0.1);
  EXPECT_TRUE(isCaught(0.1f) && isCaught(0.8f));
  while (isCaught(0.8f)) driver.Wait(0);
  // The cover falls, so it sets the upper part free first. Touches there reach the game while the
  // lower part still catches them.
  EXPECT_TRUE(isCaught(0.1f)) << "the rest is still covered";
  driver.Wait(0.4);
  EXPECT_FALSE(isCaught(0.1f));
}
