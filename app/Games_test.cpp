#include "app/Games.h"

#include <cstdlib>
#include <fstream>
#include <iostream>
#include <set>

#include "engine/base/EnumNames.h"
#include "engine/base/Platform.h"
#include "engine/base/Random.h"
#include "engine/base/Resources.h"
#include "foundation/SessionInfo.h"
#include "services/ServiceSettings.h"
#include "services/ads/AdsManager.h"
#include "shell/menu/GameDifficultyPopupView.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/VellumoRateApp.h"
#include "shell/playtest/GameTest.h"
#include "shell/popups/HouseAdPopupView.h"
#include "shell/popups/LoaderView.h"
#include "shell/popups/PopupManager.h"

namespace {

const std::vector<GameInfo> GAMES = AllGames();

TEST(AllGamesTest, EveryGameHasPicturesAndWordsInAllLanguages) {
  std::set<std::string> ids;
  for (const GameInfo& game : GAMES) {
    EXPECT_TRUE(ids.insert(game.id).second) << game.id;
    EXPECT_TRUE(HasPicture("icons/" + game.picture)) << game.id;
    for (std::string_view text : {game.description.german, game.description.french, game.description.italian,
                                  game.description.spanish, game.description.portuguese}) {
      EXPECT_FALSE(text.empty()) << game.id;
    }
  }
}

// The app in one of its languages.
class AllGamesIn : public GameTest, public testing::WithParamInterface<std::string_view> {
 protected:
  AllGamesIn() {
    platform.locale = GetParam();
    StartApp(GAMES);
    driver.Wait(3);
  }

  static void ExpectTextsToFit(const std::string& where) {
    for (const Label* label : World::Get().FindAll<Label>(Search::All)) {
      EXPECT_TRUE(label->Fits()) << where << ", " << label->Object().name << ": " << label->PlainText();
    }
  }

  FakePlatform platform;
};

TEST_P(AllGamesIn, NoTextLeavesItsBox) {
  ExpectTextsToFit("Menu");
  auto& choice = *PopupManager::instance->GetPopupView<GameDifficultyPopupView>();
  // Each time it opens, the advert shows the next game with its tutorial.
  auto& advert = *PopupManager::instance->GetPopupView<HouseAdPopupView>();
  for (const GameInfo& game : GAMES) {
    choice.UpdateGameInfo(game);
    advert.Open();
    ExpectTextsToFit(game.id);
  }
  for (const GameInfo& game : GAMES) {
    Open(game.id, Difficulty::Hard);
    ExpectTextsToFit(game.id);
    VellumoGameView::instance()->NoteEndReason("close");
    VellumoGameView::instance()->Exit();
    driver.Wait(3);
  }
}

INSTANTIATE_TEST_SUITE_P(Languages, AllGamesIn, testing::Values("en-GB", "de-DE", "fr-FR", "it-IT", "es-ES", "pt-PT"),
                         [](const auto& info) { return std::string(info.param.substr(0, 2)); });

// The app with all its games.
class WholeApp : public GameTest {
 protected:
  WholeApp() { StartToMenu(GAMES); }
};

bool IsPlaying() { return World::Get().FindFirst<LevelController>(); }

auto EachGame() { return testing::Range(std::size_t(0), GAMES.size()); }

std::string NameOf(std::size_t game) {
  std::string name = GAMES[game].picture;
  std::ranges::replace(name, '-', '_');
  return name;
}

class NewPlayer : public WholeApp, public testing::WithParamInterface<std::size_t> {};

TEST_P(NewPlayer, GetsFromTheTileThroughTheTutorialIntoTheGame) {
  const GameInfo& game = GAMES[GetParam()];
  driver.Tap(game.title.GetStringaTradotta());
  driver.Tap("Play");
  if (game.hasTutorial()) {
    driver.Expect("How to play");
    for (int page = 1; page < game.tutorialNumPages(); ++page) driver.Tap("Next");
    driver.Tap("OK");
  }
  // Even very quick fingers must not find a game that has not been dealt yet.
  for (int tap = 0; tap < 25; ++tap) {
    driver.Tap(Vec2{375, 600});
    const LevelController* level = World::Get().FindFirst<LevelController>();
    EXPECT_FALSE(level && level->canTap() && !level->inited);
  }
  driver.Wait(1);
  EXPECT_TRUE(IsPlaying()) << driver.Describe();

  // To find problems that only appear when drawing or in a window of another size.
  app.GetWindow().Capture();
  app.GetWindow().Resize({480, 640});
  driver.Wait(0.5);
  app.GetWindow().Capture();
}

INSTANTIATE_TEST_SUITE_P(Games, NewPlayer, EachGame(), [](const auto& info) { return NameOf(info.param); });

// Plays games with several fingers. A game has begun if the player would lose something by leaving it.
class AllGamesInBothHands : public WholeApp {
 protected:
  struct Fingers {
    std::string_view game, steps;
  };
  void Begin(std::string_view game) {
    if (IsPlaying()) {
      VellumoGameView::instance()->NoteEndReason("close");
      VellumoGameView::instance()->Exit();
      driver.Wait(3);
    }
    Open(game, Difficulty::Easy);
    driver.Wait(1);
  }
  static bool HasBegun() { return Find<LevelController>().GameHasDoneSomething(); }
};

TEST_F(AllGamesInBothHands, TheThumbThatHoldsTheDeviceIsNoMove) {
  for (auto [game, steps] : std::initializer_list<Fingers>{
           {"58_SOLITAIRE", "tap 689 256"},
           {"93_FREECELL", "drag 50 740 144 250 0.4"},
           {"MemoryPairs", "tap 110 330 \n tap 290 330"},
           {"66_CHESS2", "drag 421 823 421 642"},
           {"Checkers", "tap 60 735 \n tap 150 645 \n wait 2"},
           {"TicTacToe", "tap 375 673"},
           {"FourInARow", "tap 375 900 \n wait 1"},
           {"DotsAndBoxes", "tap 140 400"},
           {"BlockPuzzle", "drag 375 1128 375 700 0.4"},
           // Wherever the gap is, one of these pieces is in line with it.
           {"SlidingPuzzle", "tap 150 680 \n tap 380 680 \n tap 610 680 \n tap 150 1150 \n tap 610 1150"},
           {"FruitMerge", "tap 300 700 \n wait 1"},
           {"Pool", "drag 375 900 375 1150"},
           {"TableTennis", "drag 375 1250 375 900"},
       }) {
    SCOPED_TRACE(game);
    Begin(game);
    driver.Press(1, {740, 700});
    driver.Wait(1);
    EXPECT_FALSE(HasBegun());
    driver.Run(steps);
    EXPECT_TRUE(HasBegun());
    driver.Release(1);
  }
}

TEST_F(AllGamesInBothHands, WhatAFingerHoldsStaysInIt) {
  // The first finger picks something up, and must keep it although another finger touches the screen.
  for (auto [game, steps] : std::initializer_list<Fingers>{
           {"93_FREECELL", "press 1 70 740 \n wait 2 \n tap 330 740 \n move 1 144 250 0.4"},
           {"FourInARow", "press 1 375 900 \n wait 2 \n tap 200 900"},
           {"DotsAndBoxes", "press 1 140 400 \n wait 2 \n tap 600 800"},
           {"BlockPuzzle", "press 1 375 1128 \n wait 2 \n tap 150 1128 \n move 1 375 700 0.4"},
           {"FruitMerge", "press 1 300 700 \n wait 2 \n tap 600 700"},
           {"Pool", "press 1 375 900 \n move 1 375 930 \n wait 2 \n tap 600 600 \n move 1 375 1150 0.4"},
       }) {
    SCOPED_TRACE(game);
    Begin(game);
    driver.Run(steps);
    EXPECT_FALSE(HasBegun());
    driver.Release(1);
    driver.Wait(1);
    EXPECT_TRUE(HasBegun());
  }
}

using Choice = std::tuple<std::size_t, Difficulty>;

// Makes adverts frequent, and the question for a rating appear at the second good moment.
class BusyBreaks {
 public:
  explicit BusyBreaks(bool withAdverts) {
    VellumoRateApp asked;
    asked.askedCount = 1;
    asked.Save();
    if (withAdverts) ServiceSettings::Get().ads = "on";
    Platform::Use(platform);
  }
  BusyBreaks(const BusyBreaks&) = delete;
  ~BusyBreaks() {
    // An advert that is still visible has stopped the game time.
    Clock::Get().timeScale = 1;
    ServiceSettings::Get().ads.clear();
    GameFrame::adFrequencyMultiplier = 1;
    SessionInfo::instance = sessionBefore;
    Platform::Use(Platform::Desktop());
  }

  // Call this once the app has started.
  void Begin() {
    GameFrame::adFrequencyMultiplier = 10;
    sessionBefore = std::exchange(SessionInfo::instance, &session);
  }

 private:
  struct Twelfth : SessionInfo {
    double activeSecondsSinceStartup() const override { return Clock::Get().RealTime(); }
    int sessionsCount() const override { return 12; }
  };

  FakePlatform platform;
  Twelfth session;
  const SessionInfo* sessionBefore = nullptr;
};

// A player who follows no rules: taps and drags anywhere with two fingers, presses keys, pauses the app, restarts, and
// leaves at any moment. No game may fail. Some of these players see adverts.
//
// RESTLESS_SEED=7 selects another player.
class RestlessPlayer : public GameTest, public testing::WithParamInterface<Choice> {
 protected:
  RestlessPlayer() : GameTest(Seed()) {
    StartToMenu(GAMES);
    breaks.Begin();
  }

  static std::uint64_t Seed() {
    const char* seed = std::getenv("RESTLESS_SEED");
    return seed ? std::stoull(seed) : 1;
  }

  // Opens the game from its tile, as everybody does. After an advert the last game may have been loaded again.
  void Open() {
    for (int taps = whim.Below(4); taps > 0; --taps) driver.Tap(Anywhere());
    for (int tries = 0; tries < 30; ++tries) {
      driver.Wait(1.5);
      if (IsPlaying()) return;
      if (IsMenuFree()) {
        ChooseGame();
      } else {
        driver.PressKey(Key::Escape);
      }
    }
    FAIL() << driver.Describe();
  }

  static bool IsMenuFree() {
    const auto* menu = PopupManager::instance->GetPopupView<GamesListPopupView>();
    return PopupManager::instance->topmostPopupView() == menu && menu->page->catchesTouches &&
           !LoaderView::instance->IsFading() && !AdsManager::instance().showing();
  }

  void ChooseGame() {
    Model("difficultySlider").Set("difficulty_" + game.id, std::get<Difficulty>(GetParam()));
    driver.Tap(game.title.GetStringaTradotta());
    driver.Tap("Play");
    driver.Wait(1);
    if (!driver.Sees("How to play")) return;
    for (int page = 1; page < game.tutorialNumPages(); ++page) driver.Tap("Next");
    driver.Tap("OK");
  }

  // Presses Escape until the game is left, and answers the question whether to leave with yes.
  void Leave() {
    for (int tries = 0; tries < 70 && IsPlaying(); ++tries) {
      if (Ref<ConfirmationPopupView> question = VellumoGameView::instance()->confirmClosePopup;
          question->Object().IsActive()) {
        VellumoGameView::instance()->OnConfirmCloseYes();
      } else {
        driver.PressKey(Key::Escape);
      }
      driver.Wait(1);
      // While Tile Match explains a power, the player can only leave after pressing its button. Random taps find it,
      // but also start adverts, so they end early enough for the last one to finish.
      for (int tap = 0; tries >= 10 && tries < 40 && tap < 40 && IsPlaying(); ++tap) driver.Tap(Anywhere());
    }
    ASSERT_FALSE(IsPlaying()) << driver.Describe();
  }

  Vec2 Anywhere() { return {whim.Range(10.f, 740.f), whim.Range(120.f, 1324.f)}; }

  void DoSomething() {
    constexpr Key KEYS[] = {Key::Left, Key::Right, Key::Up, Key::Down, Key::Backspace, Key('e'), Key('s')};
    constexpr Vec2 RESTART{684, 64};
    Vec2 place = Anywhere();
    int kind = whim.Below(100);
    if (kind < 55) {
      driver.Tap(place);
    } else if (kind < 80) {
      driver.Drag(place, Lerp(place, Anywhere(), whim.Value()), whim.Range(0.05f, 0.3f));
    } else if (kind < 86) {
      driver.Press(1, place);
      driver.Move(1, Anywhere(), 0.1);
      driver.Tap(Anywhere());
      driver.Release(1);
    } else if (kind < 90) {
      driver.PressKey(whim.Element(KEYS));
    } else if (kind < 92) {
      driver.Tap(RESTART);
      driver.Wait(whim.Range(0.f, 3.f));
      const ConfirmationPopupView& question = *VellumoGameView::instance()->restartPopup;
      if (question.Object().IsActive() && whim.Below(2) == 0) driver.Tap(question.yesText->Text());
    } else if (kind < 93) {
      app.SetPaused(true);
      app.SetPaused(false);
    } else {
      driver.Wait(1);
    }
  }

  const GameInfo& game = GAMES[std::get<std::size_t>(GetParam())];
  Random whim{Seed()};
  BusyBreaks breaks{(Seed() + std::uint64_t(std::get<Difficulty>(GetParam()))) % 2 == 0};
};

TEST_P(RestlessPlayer, BreaksNothingAndCanAlwaysLeave) {
  for (int visit = 0; visit < 3; ++visit) {
    for (int step = 0; step < 100; ++step) {
      if (!IsPlaying()) {
        ASSERT_NO_FATAL_FAILURE(Open());
      }
      DoSomething();
      ASSERT_LE(World::Get().FindAll<LevelController>().size(), 1u) << driver.Describe();
    }
    ASSERT_NO_FATAL_FAILURE(Leave());
  }
}

INSTANTIATE_TEST_SUITE_P(Games, RestlessPlayer,
                         testing::Combine(EachGame(),
                                          testing::Values(Difficulty::Easy, Difficulty::Medium, Difficulty::Hard)),
                         [](const auto& info) {
                           return NameOf(std::get<0>(info.param)) + "_" + EnumName(std::get<1>(info.param));
                         });

// ---- Damaged files ----

enum class Damage { Empty, Cut, Overwritten, Missing };

// A copy of the app's data in which all files of one game except its sounds are damaged.
class DamagedData {
 public:
  DamagedData(const std::string& game, Damage damage) {
    // An aborted run may have left its folder behind.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    for (const auto& entry : std::filesystem::directory_iterator(whole)) {
      if (entry.path().filename() != game) {
        std::filesystem::create_directory_symlink(entry.path(), folder / entry.path().filename());
      }
    }
    std::filesystem::copy(whole / game, folder / game, std::filesystem::copy_options::recursive);
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder / game)) {
      bool isSound = file.path().string().find("/sounds/") != std::string::npos;
      if (file.is_regular_file() && !isSound) Spoil(file.path(), damage);
    }
    Resources::SetFolder(folder);
  }
  DamagedData(const DamagedData&) = delete;
  ~DamagedData() {
    Resources::SetFolder(whole);
    std::filesystem::remove_all(folder);
  }

 private:
  static void Spoil(const std::filesystem::path& file, Damage damage) {
    std::uintmax_t size = std::filesystem::file_size(file);
    if (damage == Damage::Missing) {
      std::filesystem::remove(file);
    } else if (damage == Damage::Overwritten) {
      std::ofstream(file, std::ios::binary) << std::string(size, char(0xFF));
    } else {
      std::filesystem::resize_file(file, damage == Damage::Cut ? size / 2 : 0);
    }
  }

  std::filesystem::path whole = Resources::Folder();
  std::filesystem::path folder = std::filesystem::absolute("damaged-data");
};

class DamagedFiles : public WholeApp {
 protected:
  void Play(const GameInfo& game) {
    Start(game, Difficulty::Easy);
    driver.Wait(3);
    for (Vec2 place : {Vec2{375, 500}, Vec2{200, 700}, Vec2{500, 1100}}) {
      if (IsPlaying()) driver.Tap(place);
    }
    driver.Wait(1);
  }
  void Leave() {
    for (int tries = 0; tries < 8 && IsPlaying(); ++tries) {
      if (VellumoGameView::instance()->confirmClosePopup->Object().IsActive()) {
        driver.Tap("Yes");
      } else {
        driver.PressKey(Key::Escape);
      }
      driver.Wait(1.5);
    }
    while (!IsPlaying() && PopupManager::instance->openPopupsCount() > 1) {
      driver.PressKey(Key::Escape);
      driver.Wait(1);
    }
    driver.Expect("Cards");
  }
  // Some games keep what they have read until the program ends, and also remember if a file was missing. They wouldn't
  // read it again for another kind of damage, so missing files come last.
  [[noreturn]] void PlayWithAllDamages() {
    for (Damage damage : {Damage::Empty, Damage::Cut, Damage::Overwritten, Damage::Missing}) {
      for (const GameInfo& game : GAMES) {
        if (!std::filesystem::is_directory(Resources::Folder() / game.id)) continue;
        std::cerr << game.id << " " << EnumName(damage) << "\n";
        DamagedData data(game.id, damage);
        Play(game);
        Leave();
      }
    }
    std::_Exit(0);
  }
};

// Runs in a separate process, as some games keep what they have read until the program ends.
TEST_F(DamagedFiles, AGameGoesOnOrLeadsBackToTheMenu) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  EXPECT_EXIT(PlayWithAllDamages(), testing::ExitedWithCode(0), "");
}

}  // namespace
