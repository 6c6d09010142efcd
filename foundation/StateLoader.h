#pragma once

#include <functional>
#include <optional>
#include <string>

#include "foundation/Model.h"

// Stores the game in progress as a text in any format, together with a record of values that outlive a single game. The
// text of a finished game is empty, so that it is not offered again.
//
//   StateLoader slot("sudoku_" + EnumName(difficulty));
//   slot.SaveState([&] { return board.Serialize(); }, gameIsFinished, statistics);
//   bool resumed = slot.LoadState([&](const std::string& text) { return board.Deserialize(text); }, statistics);
//
// This never flushes the store, as the app does that every second.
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
  // Without a record, the stored one is kept.
  template <class Extra>
  void SaveJustExtraInfo(const std::optional<Extra>& extraPersistentInfo) {
    if (extraPersistentInfo) SaveJustExtraInfo(*extraPersistentInfo);
  }

  // Returns whether there was a game that `deserialize` accepted. If `deserialize` returns false or throws, this is
  // logged, and the text remains stored.
  bool LoadState(const Deserialize& deserialize) const;
  // The record is always the stored one or a new one, even if the game can't be resumed.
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
