#pragma once

#include "engine/base/Json.h"

namespace Chess {

// A game as it is saved, and as it is kept for an undo.
struct StateInf {
  static constexpr Vec2Int NO_SQUARE{-1, -1};

  std::string fenString{};
  int redPieces = 16, bluePieces = 16;
  // The number of the user's moves.
  int numMoves = 0;
  Vec2Int lastMoveFrom = NO_SQUARE, lastMoveTo = NO_SQUARE;

  JSON_MEMBERS(fenString, redPieces, bluePieces, numMoves, lastMoveFrom, lastMoveTo)
};

// The supply of undos. A player who has none left earns one by playing.
struct OverallProgressStateInf {
  static constexpr int MOVES_FOR_UNDO = 75, MOVES_FOR_NEW_GAME = 7;

  int numUndosRemaining = 1;
  int numMovesSinceLastUndoGranted = 0;

  // Called at the start of every new game. Returns whether the player gets an undo now.
  bool ConsiderGrantingUndo() {
    if (numMovesSinceLastUndoGranted < MOVES_FOR_UNDO || numUndosRemaining > 0) {
      numMovesSinceLastUndoGranted += MOVES_FOR_NEW_GAME;
      return false;
    }
    *this = {};
    return true;
  }

  JSON_MEMBERS(numUndosRemaining, numMovesSinceLastUndoGranted)
};

}  // namespace Chess
