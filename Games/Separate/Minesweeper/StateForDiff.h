#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Games/Separate/Minesweeper/Cells.h"
#include "Games/Separate/Minesweeper/Settings.h"
#include "shell/match/BaseStatistics.h"

namespace Minesweeper {

// What is saved for each difficulty: the current game, the supply of hints and the statistics.
struct StateForDiff : BaseStatistics {
  int numHintsRemaining = 0;
  bool gameIsFinished = true;  // the next game starts on a fresh board
  int moveN = 0;               // digs on this board
  int numSolvedSinceLastHintGift = 0;
  int extraLifesUsed = 0;
  std::int64_t timeSoFarOnThisPuzzleMs = 0;
  int hintsUsed = 0;
  int currentExtraHintEvery = 0;
  Vec2Int firstMove;
  std::optional<Cells> boardState;

  // A board as the plain list of its squares.
  struct SerializableGrid {
    std::vector<Cell> cells;
    int width = 0, height = 0;
  };

  StateForDiff() = default;
  explicit StateForDiff(const Settings& settings);

  // Starts a new game on a board with the size of the settings.
  void StartFreshBoard(const Settings& settings);
  // Counts a win towards the next free hint, and returns whether it was earned.
  bool GrantHintAfterWin(const Settings& settings);

  // The board in a compact text form; nothing without a board.
  std::optional<std::string> AllCells64() const;
  // Throws if the text can't be read as a board. An empty text stands for no board.
  void SetAllCells64(const std::string& text);

  // The game as letters, for the log.
  std::string DumpState() const;

  void VisitMembers(auto&& visit) const {
    Visit(*this, visit);
    visit("AllCells64", AllCells64());
    BaseStatistics::VisitMembers(visit);
  }
  void VisitMembers(auto&& visit) {
    Visit(*this, visit);
    std::optional<std::string> text;
    visit("AllCells64", text);
    if (text) SetAllCells64(*text);
    BaseStatistics::VisitMembers(visit);
  }

 private:
  static void Visit(auto& state, auto&& visit) {
    visit("numHintsRemaining,gameIsFinished,moveN,numSolvedSinceLastHintGift,extraLifesUsed,timeSoFarOnThisPuzzleMs",
          state.numHintsRemaining, state.gameIsFinished, state.moveN, state.numSolvedSinceLastHintGift,
          state.extraLifesUsed, state.timeSoFarOnThisPuzzleMs);
    visit("hintsUsed,currentExtraHintEvery,firstMove", state.hintsUsed, state.currentExtraHintEvery, state.firstMove);
  }
};

}  // namespace Minesweeper
