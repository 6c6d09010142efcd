/*
 * Checks the exact keys and texts under which models, game states and saved games are stored,
 * because entries that players already have must stay readable. The tests write through one of
 * these classes, look at the raw entry with Stored, and read it back. The fixture's store also
 * collects log messages in `lines`, with "W" for warnings and "E" for errors. These add up within
 * a test, so some tests clear them between steps.
 */
#include <gmock/gmock.h>

#include "engine/base/Culture.h"
#include "foundation/GameState.h"
#include "foundation/StateLoader.h"
#include "foundation/TestStore.h"

using namespace std::chrono;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// A small value that is stored as JSON. Its level is 1 by default, so a test can tell a reset
// record from one that it has changed.
struct Record {
  int level = 1;
  std::vector<std::string> words{};

  JSON_MEMBERS(level, words)
};

class Models : public testing::Test {
 protected:
  // Reads the entry by its full key, past the model, and gives "absent" if there is no such text.
  std::string Stored(std::string_view key) { return Store::Get().GetString(key, "absent"); }

  // GoogleTest creates a new fixture for each test, so entries and messages don't carry over.
  TestStore store;
};

}  // namespace

TEST_F(Models, KeysAndFormsAreThoseOfPlayersStores) {
  Model model("chess_puzz");
  model.SetInt("int", 5);
  model.SetBool("bool", true);
  model.Set("easy", Record{.level = 2, .words = {"a"}});
  model.Set("difficulty", Difficulty::Hard);
  // Doesn't fit in an integer entry, so it shows that longs are stored as texts.
  model.SetPrefLong("long", INT64_MIN);
  // Needs 17 significant digits. With 16, the text would read back as a different number.
  model.SetPrefDouble("double", 12345678901234567.0);
  model.SetDateTime("date", local_days{2023y / 5 / 4} + 18h + 30min);
  model.SetDateTime("never", NEVER_LOCAL);
  EXPECT_EQ(Store::Get().GetInt("Model.chess_puzz.int", 0), 5);
  EXPECT_EQ(Store::Get().GetInt("Model.chess_puzz.bool", 0), 1);
  EXPECT_EQ(Stored("Model.chess_puzz.easy"), R"({"level":2,"words":["a"]})");
  EXPECT_EQ(Stored("Model.chess_puzz.difficulty"), "2");
  EXPECT_EQ(Stored("Model.chess_puzz.date"), "2023-05-04 18:30:00Z");
  EXPECT_EQ(Stored("Model.chess_puzz.never"), "0001-01-01 00:00:00Z");
  EXPECT_EQ(ModelBase("SettingsModel", std::nullopt).GetPrefKey("volume"), "SettingsModel.volume");
  EXPECT_EQ(ModelBase("SettingsModel", "").GetPrefKey("volume"), "SettingsModel..volume");

  EXPECT_EQ(model.GetPrefLong("long", 0), INT64_MIN);
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("double", 0), 12345678901234567.0);
  EXPECT_EQ(model.GetDateTime("date", {}), local_days{2023y / 5 / 4} + 18h + 30min);
  EXPECT_EQ(model.GetDateTime("never", {}), NEVER_LOCAL);
  EXPECT_EQ(model.Get<Difficulty>("difficulty"), Difficulty::Hard);
  model.Remove("int");
  EXPECT_EQ(model.GetInt("int", 9), 9);
  // Neither reading valid entries nor asking for a removed one is worth a message.
  EXPECT_THAT(store.lines, IsEmpty());
}

TEST_F(Models, OldAndUnreadableEntries) {
  Model model("m");
  // The day comes first in the old form: this is 4 May, not 5 April.
  model.SetString("date", "04/05/2023 18:30:00");
  EXPECT_EQ(model.GetDateTime("date", {}), local_days{2023y / 5 / 4} + 18h + 30min);
  model.SetInt("int", 7);
  // Both fallbacks find the integer entry after failing to get a text, and each logs a warning. So
  // does the absent entry below, which makes three lines.
  EXPECT_EQ(model.GetPrefLongWithIntFallback("int", 0), 7);
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("int", 0), 7);
  EXPECT_EQ(model.GetPrefLongWithIntFallback("absent", 3), 3);
  EXPECT_THAT(store.lines,
              ElementsAre(StartsWith("W GetPrefLong"), StartsWith("W GetPrefDouble"), StartsWith("W GetPrefLong")));
  store.lines.clear();

  // Each text fails for another reason: its length, a day that doesn't exist, the hour 24, and the
  // missing "Z".
  for (const char* text : {"soon", "2023-02-30 18:30:00Z", "2023-05-04 24:00:00Z", "2023-05-04 18:30:00"}) {
    model.SetString("date", text);
    EXPECT_EQ(model.GetDateTime("date", NEVER_LOCAL), NEVER_LOCAL);
    EXPECT_THAT(store.lines, ElementsAre(std::string("E Couldn't parse ") + text));
    store.lines.clear();
  }
  model.SetString("long", "12x");
  EXPECT_EQ(model.GetPrefLong("long", 4), 4);
  EXPECT_THAT(store.lines,
              ElementsAre("E GetPrefLong(long, 4) - Error parsing string '12x' to long, so returning defaultValue:4"));

  // Stored by an older version in German, with a decimal comma.
  Culture::SetCurrent(*Culture::Find("de-DE"));
  model.SetString("double", "1,5");
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("double", 0), 1.5);
  // Still under the German culture, yet written with a point. Otherwise the text would depend on
  // the language at the time of saving.
  model.SetPrefDouble("double", 2.5);
  EXPECT_EQ(Stored("Model.m.double"), "2.5");
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("double", 0), 2.5);
  // The culture is shared by the whole program, so it is set back for the tests that follow.
  Culture::SetCurrent(Culture::Invariant());
}

TEST_F(Models, LargeNumbersComeBackAsTheyWere) {
  Model model("m");
  // The largest int has 31 significant bits. A detour through a float, which holds 24, would
  // change it.
  for (int value : {2'000'000'000, std::numeric_limits<int>::max(), std::numeric_limits<int>::min()}) {
    model.SetInt("int", value);
    EXPECT_EQ(model.GetInt("int"), value);
    EXPECT_EQ(model.GetInt("absent", value), value);
  }
  // More than 32 bits, so the default must not be narrowed on its way through the integer
  // fallback.
  EXPECT_EQ(model.GetPrefLongWithIntFallback("absent", 5'000'000'000), 5'000'000'000);
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("absent", 5e9), 5e9);
  EXPECT_EQ(model.GetPrefDoubleWithIntFallback("absent", 0.5), 0.5);
}

TEST_F(Models, TryGetReportsWhatItCantRead) {
  Model model("m");
  // A missing entry is normal and leaves no message, unlike an unreadable one.
  EXPECT_FALSE(model.TryGet<Record>("r"));
  EXPECT_THAT(store.lines, IsEmpty());
  // The JSON around the word takes 24 characters, which gives the length of 5024 in the warning.
  // That is above the limit of 4000, but the record is still read.
  model.Set("r", Record{.words = {std::string(5000, 'x')}});
  EXPECT_EQ(model.TryGet<Record>("r")->words[0].size(), 5000u);
  EXPECT_THAT(store.lines, ElementsAre(StartsWith("W TryGet - Fetched key r, has very large string of len:5024 that")));
  store.lines.clear();
  model.SetString("r", "{broken");
  EXPECT_FALSE(model.TryGet<Record>("r"));
  EXPECT_THAT(store.lines, ElementsAre("E TryGet - exception thrown trying to de-serialize: '{broken'"));
  // Get lets the exception through where TryGet logs it and returns nothing.
  EXPECT_ANY_THROW(model.Get<Record>("r"));
}

TEST_F(Models, AGameInProgressIsOfferedAgainUntilItIsFinished) {
  StateLoader slot("sudoku_Easy");
  Record record{.level = 8};
  std::string given;
  // Keeps the text that it is offered, and returns true to say that the game could be restored
  // from it.
  auto accept = [&](const std::string& text) { return given = text, true; };

  EXPECT_FALSE(slot.LoadState(accept, record));
  // With nothing saved, the record is reset to its default instead of keeping the 8.
  EXPECT_EQ(record.level, 1);
  record.level = 5;
  slot.SaveState([] { return "board"; }, false, record);
  EXPECT_EQ(Stored("Model.sudoku_Easy.state"), "board");
  EXPECT_EQ(Stored("Model.sudoku_Easy.state_extra"), R"({"level":5,"words":[]})");
  // Differs from the saved 5, so that the check below shows that the record came from the store.
  record.level = 6;
  EXPECT_TRUE(slot.LoadState(accept, record));
  EXPECT_EQ(given, "board");
  EXPECT_EQ(record.level, 5);
  EXPECT_THAT(store.lines, IsEmpty());

  // An empty optional leaves the stored record as it is.
  slot.SaveJustExtraInfo(std::optional<Record>());
  EXPECT_EQ(Stored("Model.sudoku_Easy.state_extra"), R"({"level":5,"words":[]})");

  // The record is restored even if the game can't be, and the text is kept for examination.
  record.level = 6;
  EXPECT_FALSE(slot.LoadState([](const std::string&) { return false; }, record));
  // An exception counts like a returned false: it is logged, and doesn't reach the caller.
  EXPECT_FALSE(slot.LoadState([](const std::string&) -> bool { throw std::runtime_error("too short"); }));
  EXPECT_EQ(record.level, 5);
  EXPECT_EQ(Stored("Model.sudoku_Easy.state"), "board");
  EXPECT_THAT(store.lines, ElementsAre("E LoadState(#STATE) - DeserializeState returned false",
                                       "E LoadState(#STATE) - Error deserializing state"));

  // With true for a finished game, the state is emptied without asking for a text. The function
  // would throw if it were called.
  slot.SaveState([]() -> std::string { throw std::logic_error("not asked"); }, true);
  given = "";
  // The entry still exists, but an empty state is no game to offer, so accept, which would return
  // true, isn't used.
  EXPECT_FALSE(slot.LoadState(accept));
  EXPECT_EQ(given, "");
  EXPECT_EQ(Stored("Model.sudoku_Easy.state"), "");
}

TEST_F(Models, EachDifficultyAndLanguageHasItsRecord) {
  auto fresh = [](Difficulty difficulty, Language language) {
    // The level shows which combination the record was made for: Hard is 2 and Portuguese is 5,
    // which gives the 25 below.
    return Record{.level = 10 * int(difficulty) + int(language)};
  };
  GameState<Record> state("wordle", Difficulty::Easy, Language::English, fresh);
  state.CurState().level = 99;
  state.SaveState();
  EXPECT_EQ(Stored("Model.wordle.easy_english"), R"({"level":99,"words":[]})");

  state.CurState().level = 100;
  // The same combination again, so nothing is reloaded and the unsaved 100 stays.
  state.UpdateDifficultyAndLang(Difficulty::Easy, Language::English);
  EXPECT_EQ(state.CurState().level, 100);
  // Switching neither saves the 100, so that 99 comes back later, nor stores the new record.
  state.UpdateDifficultyAndLang(Difficulty::Hard, Language::Portuguese);
  EXPECT_EQ(state.CurState().level, 25);
  EXPECT_EQ(Stored("Model.wordle.hard_portuguese"), "absent");
  state.UpdateDifficultyAndLang(Difficulty::Easy, Language::English);
  EXPECT_EQ(state.CurState().level, 99);
  state.CurState().level = 100;
  // The stored record wins over both the unsaved 100 and the 7 of the function.
  EXPECT_TRUE(state.LoadState([] { return Record{.level = 7}; }));
  EXPECT_EQ(state.CurState().level, 99);
  EXPECT_THAT(store.lines, IsEmpty());

  // Valid JSON, but without a record in it. The state is then made anew, with one error in the
  // log.
  Model("2048").SetString("medium", "null");
  GameState<Record> other("2048", Difficulty::Medium, [](Difficulty) { return Record{.level = 3}; });
  EXPECT_EQ(other.CurState().level, 3);
  EXPECT_THAT(store.lines, ElementsAre("E LoadState(#LOAD) - state null after deserializing?"));
}
