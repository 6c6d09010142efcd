#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"
#include "foundation/Difficulty.h"
#include "foundation/Model.h"
#include "foundation/Timers.h"

// A game's record for each difficulty, or for each difficulty and language. One of them is current: the game changes it
// in memory, and saves it as a whole.
//
//   GameState<Record> state("2048", difficulty, [](Difficulty) { return Record(); });
//   state.CurState().score += 4;
//   state.SaveState();
template <class StateForDiff>
class GameState {
 public:
  using CreateDefaultD = std::function<StateForDiff(Difficulty)>;
  using CreateDefaultDL = std::function<StateForDiff(Difficulty, Language)>;

  GameState(std::string gameName, Difficulty difficulty, CreateDefaultD createDefault)
      : model(std::move(gameName)), createDefaultD(std::move(createDefault)) {
    UpdateDifficulty(difficulty);
  }
  GameState(std::string gameName, Difficulty difficulty, Language language, CreateDefaultDL createDefault)
      : model(std::move(gameName)), createDefaultDL(std::move(createDefault)) {
    UpdateDifficultyAndLang(difficulty, language);
  }

  StateForDiff& CurState() { return curState; }
  const StateForDiff& CurState() const { return curState; }

  static std::string GetKey(Difficulty difficulty) { return ToLowerSafe(EnumName(difficulty)); }
  static std::string GetKey(Difficulty difficulty, Language language) {
    return GetKey(difficulty) + "_" + ToLowerSafe(EnumName(language));
  }

  // Switches to another record. Unsaved changes of the current one are lost.
  void UpdateDifficulty(Difficulty difficulty) {
    Use(GetKey(difficulty), [&] { return createDefaultD(difficulty); });
  }
  void UpdateDifficultyAndLang(Difficulty difficulty, Language language) {
    Use(GetKey(difficulty, language), [&] { return createDefaultDL(difficulty, language); });
  }

  // Loads the record from the store again. If there is none that can be read, it returns false and creates a new one.
  template <class CreateDefault>
  bool LoadState(CreateDefault createDefault) {
    PrefixedLogWithTimer log("LoadState(#LOAD)");
    if (TryLoadState(log)) return true;
    curState = createDefault();
    return false;
  }

  // Creates a new record, which is not saved yet.
  void ResetProgressForCurrentDiff(Difficulty difficulty) { curState = createDefaultD(difficulty); }
  void ResetProgressForCurrentDiffAndLang(Difficulty difficulty, Language language) {
    curState = createDefaultDL(difficulty, language);
  }

  void SaveState() {
    PrefixedLogWithTimer log("SaveState()");
    model.Set(key, curState);
    model.Save();
  }

 private:
  template <class CreateDefault>
  void Use(std::string newKey, CreateDefault createDefault) {
    if (newKey == key) return;
    key = std::move(newKey);
    LoadState(createDefault);
  }

  bool TryLoadState(const PrefixedLog& log) {
    // The inner optional is empty if the stored text is "null".
    auto stored = model.TryGet<std::optional<StateForDiff>>(key);
    if (!stored) return false;
    if (!*stored) {
      log.Error("state null after deserializing?");
      return false;
    }
    curState = std::move(**stored);
    return true;
  }

  Model model;
  std::string key;
  StateForDiff curState{};
  CreateDefaultD createDefaultD;
  CreateDefaultDL createDefaultDL;
};
