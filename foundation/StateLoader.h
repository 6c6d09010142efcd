#pragma once

#include <functional>
#include <optional>
#include <string>

#include "foundation/Model.h"

// A game's slot for the game in progress: a text of the game's own making, and beside it a record of what outlives a
// single game. A finished game leaves the text empty, so that it is not offered again.
//
//   StateLoader slot("sudoku_" + EnumName(difficulty));
//   slot.SaveState([&] { return board.Serialize(); }, gameIsFinished, statistics);
//   bool resumed = slot.LoadState([&](const std::string& text) { return board.Deserialize(text); }, statistics);
//
// Nothing here flushes the store: that happens when the app is put aside, and whenever a model saves.
class StateLoader {
 public:
  using Serialize = std::function<std::string()>;
  using Deserialize = std::function<bool(const std::string&)>;

  explicit StateLoader(std::string modelKey) : state(std::move(modelKey)) {}

  void ClearState() { state.SetString(STATE_KEY, ""); }
  void SaveState(const Serialize& serialize, bool gameIsFinished);
  template <class Extra>
  void SaveState(const Serialize& serialize, bool gameIsFinished, const Extra& extraPersistentInfo) {
    SaveState(serialize, gameIsFinished);
    SaveJustExtraInfo(extraPersistentInfo);
  }
  template <class Extra>
  void SaveJustExtraInfo(const Extra& extraPersistentInfo) {
    state.Set(EXTRA_INFO_KEY, extraPersistentInfo);
  }
  // Without a record the stored one stays.
  template <class Extra>
  void SaveJustExtraInfo(const std::optional<Extra>& extraPersistentInfo) {
    if (extraPersistentInfo) SaveJustExtraInfo(*extraPersistentInfo);
  }

  // True when there was a game and `deserialize` accepted it. What it refuses or throws at is logged and stays stored.
  bool LoadState(const Deserialize& deserialize) const;
  // The record is the stored one or a new one, whatever became of the game.
  template <class Extra>
  bool LoadState(const Deserialize& deserialize, Extra& extraPersistentInfo) const {
    bool isLoaded = LoadState(deserialize);
    extraPersistentInfo = state.TryGet<Extra>(EXTRA_INFO_KEY).value_or(Extra());
    return isLoaded;
  }

 private:
  static constexpr std::string_view STATE_KEY = "state";
  static constexpr std::string_view EXTRA_INFO_KEY = "state_extra";

  Model state;
};
