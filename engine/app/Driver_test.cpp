/*
 * Tests the driver by running scripts against an app without a display, then the app itself by
 * pushing SDL events and starting the program in child processes. The fixture builds a page with a
 * label and a button: a tap raises a count, the label shows it and the script reads it back, so a
 * step that misses its aim ends in a wrong text. SDL events take effect only in a frame, so the
 * helpers that push one call Frame before they look at the result.
 */
#include "engine/app/Driver.h"

#include <SDL.h>
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/base/Resources.h"
#include "engine/base/Store.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/physics/Physics2D.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

using testing::HasSubstr;

namespace {

struct Counter : Component {
  Ref<Label> shown;
  int taps = 0;
  void Count() { shown->SetText(fmt::format("{} taps", ++taps)); }
};

class DriverTest : public testing::Test {
 protected:
  DriverTest() {
    Canvas& canvas = AddCanvas(World::Get().AddObject("root"), "canvas");
    page = &canvas.Object();
    Counter& counter = page->Add<Counter>();
    counter.shown = AddLabel(*page, "count", At(TOP, {0, -100}, {400, 60}), "0 taps", {});
    // The centre is 375 from the left and 900 below the top, so the button covers 275 to 475 and
    // 850 to 950. The places in the scripts rely on that.
    Image& play = AddBox(*page, "PlayButton", At(TOP_LEFT, {375, -900}, {200, 100}), {});
    play.Object().Add<Button>().onClick.Bind(&counter, &Counter::Count);
    AddLabel(play.Object(), "text", Filling(), "Play", {});
  }

  // Only a Failure becomes text. An exception of another type passes through and fails the test.
  std::string FailureOf(std::string_view script) {
    try {
      driver.Run(script);
    } catch (const Driver::Failure& failure) {
      return failure.what();
    }
    return "";
  }

  // The app must come before the driver, which keeps a reference to it. The window has half the
  // size of the mock-up, so 375 900 in a script lies 187.5 pixels from the left and 450 from the
  // top.
  App app{{.headless = true, .size = {375, 667}}};
  Driver driver{app};
  SceneObject* page = nullptr;
};

}  // namespace

TEST_F(DriverTest, TapsWhatItSees) {
  // Finger 1 stays down beside the button while finger 2 presses it, slides to 400 920, which is
  // still inside, and lets go. That is the fourth tap.
  driver.Run(R"(
    # by text, by name, by place, with a second finger
    tap "Play"
    expect "1 taps"
    tap PlayButton
    tap 375 900
    expect "3 taps"
    press 1 20 20
    press 2 375 900
    move 2 400 920 0.1
    release 2
    release 1
    expect "4 taps"
  )");

  // The cover is added last and fills the page, so it lies over both the label and the button.
  AddBox(*page, "cover", Filling(), {});
  EXPECT_FALSE(driver.Sees("taps"));
  EXPECT_THAT(FailureOf("tap \"Play\""), HasSubstr("There is no \"Play\" to tap. On the screen:\n  no text"));
}

TEST_F(DriverTest, ScrollsToWhatAListHolds) {
  ScrollView& list = AddScrollView(*page, "list", At(BOTTOM, {0, 200}, {700, 300}));
  list.content->SetHeight(2000);
  // The list shows 300 of the content's 2000, and this box sits 60 above the lower end, so it is
  // clipped until the tap scrolls to it.
  Image& last = AddBox(list.content->Object(), "last", At(BOTTOM, {0, 60}, {300, 100}), {});
  last.Object().Add<Button>().onClick.Bind(page->Get<Counter>(), &Counter::Count);
  AddLabel(last.Object(), "text", Filling(), "Pool", {});
  EXPECT_FALSE(driver.Sees("Pool"));
  driver.Run("tap \"Pool\"\n expect \"1 taps\"\n expect Pool");
}

TEST_F(DriverTest, ReachesThingsOfTheWorldUnlessElementsCoverThem) {
  struct Card : Component, PointerDownHandler {
    int touches = 0;
    void OnPointerDown(PointerEvent&) override { ++touches; }
  };
  SceneObject& object = World::Get().AddObject("Card");
  object.SetPosition({1, -2});
  object.Add<WorldText>("Ace").size = {1, 1};
  object.Add<Collider2D>(Shape2D::Box({1, 1}));
  Card& card = object.Add<Card>();
  World::Get().AddObject("Camera").Add<Camera>().Object().SetPosition({0, 0, -10});
  // The first step finds the object by its text, the second by its name, as no text reads "Card".
  driver.Run("tap Ace\ntap Card");
  EXPECT_EQ(card.touches, 2);
  AddBox(*page, "cover", Filling(), {});
  EXPECT_THAT(FailureOf("tap Card"), HasSubstr("There is no"));
  // The card lies here: 10 world units fill the height of 1334, so one is 133.4, and 1 to the
  // right and 2 down from the centre 375 667 gives about 508 934. A tap on a place needs no
  // visible element, so it is carried out, but the cover catches it.
  driver.Tap(Vec2{508, 934});
  EXPECT_EQ(card.touches, 2);
}

TEST_F(DriverTest, SaysWhatIsWrong) {
  EXPECT_THAT(
      FailureOf("wait 0.1\nexpect \"Well done!\""),
      HasSubstr(
          "Line 2, expect \"Well done!\": \"Well done!\" is not to be seen. On the screen:\n  375 100 \"0 taps\""));
  EXPECT_THAT(FailureOf("tap 1 2 3"), HasSubstr("\"3\" is too much"));
  EXPECT_THAT(FailureOf("wait soon"), HasSubstr("\"soon\" is no number"));
  EXPECT_THAT(FailureOf("release 7"), HasSubstr("Finger 7 is not down"));
  EXPECT_THAT(FailureOf("hop"), HasSubstr("There is no step \"hop\""));
  EXPECT_THAT(FailureOf("tap \"Play"), HasSubstr("A quote is not closed"));
  EXPECT_THAT(FailureOf("quit\nwait 1"), HasSubstr("The app ended before the script did"));
}

TEST_F(DriverTest, HearsWhatGoesWrongUnseen) {
  struct Broken : Component {
    void OnFrame() override { throw std::runtime_error("no cards left"); }
  };
  // Slowness is no error, so the script after it has to pass.
  EngineLog::Write(EngineLog::Type::Slowness, "Dealing took more than 3 seconds!");
  driver.Run("wait 0.1");
  page->Add<Broken>();
  // The exception from OnFrame is logged instead of ending the script, and the step in which that
  // happens fails. The empty first line is counted too.
  EXPECT_THAT(FailureOf("\nwait 0.1\nwait 1"), HasSubstr("Line 2, wait 0.1: An error was logged"));
}

TEST_F(DriverTest, PlacesStayRightWhenTheWindowChanges) {
  app.GetWindow().Resize({800, 600});
  driver.Run("tap \"Play\"\nexpect \"1 taps\"");
  // The page gets three quarters of its height as width, 1334 x 0.75 = 1000.5, although the
  // window's shape would allow about 1779.
  EXPECT_EQ(PlaceOf(*page).Size(), (Vec2{1000.5f, 1334}));
  app.GetWindow().Resize({300, 900});
  driver.Run("tap 375 900\nexpect \"2 taps\"");
}

TEST_F(DriverTest, AnHourPassesAtOnce) {
  struct Alarm : Component {
    Ref<Label> shown;
    Routine Ring() {
      co_await Seconds(3599);
      shown->SetText("ring");
    }
  };
  Alarm& alarm = page->Add<Alarm>();
  alarm.shown = page->Get<Counter>()->shown;
  alarm.Start(alarm.Ring());
  // Skipping stops 9 seconds before the alarm at 3599, so that a long frame doesn't run past it.
  // Ten seconds of ordinary frames then reach 3600.
  driver.Skip(3590);
  EXPECT_FALSE(driver.Sees("ring"));
  driver.Wait(10);
  EXPECT_TRUE(driver.Sees("ring"));
}

TEST(App, ReadsItsArguments) {
  AppSettings settings = AppSettings::Parse({"--headless", "--size", "1080x1920", "--seed", "7", "--script", "a.txt"});
  EXPECT_TRUE(settings.headless);
  EXPECT_EQ(settings.size, (Vec2Int{1080, 1920}));
  EXPECT_EQ(settings.seed, 7u);
  // Each list breaks one rule: a size without numbers, a width of 0, a missing value, a negative
  // speed, an unknown option.
  for (std::vector<std::string> wrong : std::initializer_list<std::vector<std::string>>{
           {"--size", "big"}, {"--size", "0x5"}, {"--seed"}, {"--speed", "-1"}, {"--what"}}) {
    EXPECT_THROW(AppSettings::Parse(wrong), std::invalid_argument) << wrong[0];
  }
}

// Everything that is saved in the last callbacks reaches the disk. They come in the order pause, quit, destruction.
TEST(App, EndsWithAFullStore) {
  // Each callback adds its letter to one string, which so records the order and the number of
  // calls.
  struct Saver : Component {
    void Save(const char* what) { Store::Get().SetString("log", Store::Get().GetString("log", "") + what); }
    void OnPause(bool paused) override { Save(paused ? "p" : "r"); }
    void OnQuit() override { Save("q"); }
    void OnDestroy() override { Save("d"); }
  };
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("vellumo-app-test" + std::to_string(getpid()));
  std::filesystem::remove_all(folder);
  {
    App app({.headless = true, .store = folder});
    World::Get().AddObject("saver").Add<Saver>();
    auto send = [&](int windowEvent) {
      SDL_Event event{};
      event.type = SDL_WINDOWEVENT;
      event.window.event = std::uint8_t(windowEvent);
      SDL_PushEvent(&event);
      app.Frame();
    };
    // Reads a copy, as the app has the store open.
    auto stored = [&] {
      std::filesystem::copy_file(folder / "store", folder / "copy", std::filesystem::copy_options::overwrite_existing);
      return Store(folder / "copy").GetString("log", "");
    };
    send(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_EQ(stored(), "p");
    send(SDL_WINDOWEVENT_RESTORED);
    app.Quit();
    // This last frame pauses, quits and destroys before it returns false, so the final "pqd" is on
    // the disk while the App object still exists.
    EXPECT_FALSE(app.Frame());
    EXPECT_EQ(stored(), "prpqd");
  }
  std::filesystem::remove_all(folder);
}

// Ignores touches beside the play area, and keys that are part of a shortcut.
TEST(App, HearsOnlyWhatIsMeantForIt) {
  // The play area is three quarters as wide as it is high, 1000.5 of 2000 here, and lies in the
  // middle, from about 500 to 1500. So 300 is beside it and 1000 inside.
  App app({.headless = true, .size = {2000, 1334}});
  auto send = [&](SDL_Event event) {
    SDL_PushEvent(&event);
    app.Frame();
  };
  auto mouse = [&](std::uint32_t type, int x) {
    SDL_Event event{};
    event.type = type;
    // SDL_Event is a union, so only the members that belong to the type are filled in.
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x;
      event.motion.y = 600;
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
      event.button.y = 600;
    }
    send(event);
    return Input::Get().Touches();
  };
  EXPECT_TRUE(mouse(SDL_MOUSEBUTTONDOWN, 300).empty());
  mouse(SDL_MOUSEBUTTONUP, 1000);
  ASSERT_EQ(mouse(SDL_MOUSEBUTTONDOWN, 1000).size(), 1u);
  EXPECT_EQ(mouse(SDL_MOUSEMOTION, 300)[0].position.x, 0) << "a finger that is down stays in the play area";
  mouse(SDL_MOUSEBUTTONUP, 300);

  // WentDown is asked before the release, whose frame would end that state. The release leaves no
  // key down for the next call.
  auto type = [&](int modifiers, SDL_Keycode key = SDLK_c) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = key;
    event.key.keysym.mod = std::uint16_t(modifiers);
    send(event);
    bool isHeard = Input::Get().WentDown(Key(key));
    event.type = SDL_KEYUP;
    send(event);
    return isHeard;
  };
  EXPECT_FALSE(type(KMOD_LCTRL));
  EXPECT_FALSE(type(KMOD_LALT));
  EXPECT_TRUE(type(KMOD_LSHIFT));
  // SDL's code for a printable key is its Unicode code point, so letters beyond ASCII work as
  // well.
  EXPECT_TRUE(type(KMOD_NONE, U'ü'));
  EXPECT_FALSE(SDL_IsTextInputActive()) << "an input method would intercept the letters";
}

TEST(App, KeepsTheScreenOnForWhoThinksButNotForWhoHasGone) {
  App app({.headless = true});
  // A frame counts as four minutes, so a single one without a sign of life lets the screen sleep.
  // The calls below build on one another.
  app.frameSeconds = 240;
  auto sleepsAfter = [&](std::uint32_t type, int mouseWay = 0) {
    SDL_Event event{};
    event.type = type;
    event.motion.xrel = mouseWay;
    SDL_PushEvent(&event);
    app.Frame();
    return bool(SDL_IsScreenSaverEnabled());
  };
  EXPECT_FALSE(sleepsAfter(SDL_MOUSEMOTION, 1));
  EXPECT_FALSE(sleepsAfter(SDL_KEYUP));
  // The pointer moved by 0, which doesn't count as a sign of life.
  EXPECT_TRUE(sleepsAfter(SDL_MOUSEMOTION)) << "a message came and went over it";
  EXPECT_FALSE(sleepsAfter(SDL_FINGERUP));
  app.SetPaused(true);
  EXPECT_TRUE(SDL_IsScreenSaverEnabled());
}

namespace {

// Runs the program as from a terminal without a display. The app stores something and ends.
[[noreturn]] void RunProgram(std::vector<std::string> words) {
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) unsetenv(name);
  // Without this, a library prints a warning as well.
  setenv("XDG_RUNTIME_DIR", "/tmp", 1);
  // The name must be inserted before the pointers are taken, as inserting moves the strings.
  words.insert(words.begin(), "vellumo");
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  // Stores a value, so that a store that can't be written has something to lose.
  auto play = [] {
    Store::Get().SetInt("move", 1);
    App::Current()->Quit();
  };
  std::exit(RunApp(int(arguments.size()), arguments.data(), play));
}

}  // namespace

TEST(App, SaysInOneSentenceWhatKeepsItFromRunning) {
  // This style starts the test program anew for each death test and runs this test again up to
  // that point. So the lines in between must bear repetition, and the folder has a fixed name
  // without a process number.
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  std::filesystem::path folder = std::filesystem::absolute("vellumo-refusals");
  // A folder in the place of the store's file can't be opened as a file.
  std::filesystem::create_directories(folder / "unreadable" / "store");
  std::string here = folder.string(), unreadable = (folder / "unreadable").string();
  // The whole output has to match, so a second line would fail the test.
  auto line = [](const std::string& text) { return testing::MatchesRegex("[^\n]*" + text + "[^\n]*\n"); };

  std::filesystem::path data = Resources::Folder();
  Resources::SetFolder(folder);
  // Headless has to win over a driver that the environment names.
  setenv("SDL_VIDEODRIVER", "wayland", 1);
  EXPECT_EXIT(RunProgram({"--headless", "--store", here}), testing::ExitedWithCode(0), "");
  unsetenv("SDL_VIDEODRIVER");
  EXPECT_EXIT(RunProgram({"--store", here}), testing::ExitedWithCode(2), line("no display"));
  EXPECT_EXIT(RunProgram({"--headless", "--store", unreadable}), testing::ExitedWithCode(2), line("can't be opened"));
  auto runTwice = [&] {
    // Holds the store open, as another running copy of the program would.
    Store ofTheFirst(folder / "store");
    RunProgram({"--headless", "--store", here});
  };
  EXPECT_EXIT(runTwice(), testing::ExitedWithCode(2), line("running already"));
  auto runWithoutData = [&] {
    Resources::SetFolder(folder / "data");
    RunProgram({"--headless", "--store", here});
  };
  EXPECT_EXIT(runWithoutData(), testing::ExitedWithCode(2), line("\"data\""));
  // As with a full disk, the player can play, and is told at the end that nothing was saved.
  EXPECT_EXIT(RunProgram({"--headless", "--store", "/dev/null/folder"}), testing::ExitedWithCode(1),
              testing::MatchesRegex(".*What you played could not be saved[^\n]*\n"));
  // The data folder is a setting of the whole process, so later tests need the old one back.
  Resources::SetFolder(data);
  std::filesystem::remove_all(folder);
}
