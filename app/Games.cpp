/*
 * Brings the descriptions of the games together in one list, from which the app and its tests
 * start. Each game contributes a Describe() function from its Game.h, in a namespace that need not
 * match the folder: Tris comes from TicTacToe. A new game needs its include and an entry under its
 * section.
 */
#include "app/Games.h"

#include "Games/Separate/2048/Game.h"
#include "Games/Separate/2248/Game.h"
#include "Games/Separate/58_SOLITAIRE/Game.h"
#include "Games/Separate/64_TAPMATCH/Game.h"
#include "Games/Separate/66_CHESS2/Game.h"
#include "Games/Separate/74_WORDLE/Game.h"
#include "Games/Separate/75_WORDFINDER/Game.h"
#include "Games/Separate/76_HANGMAN/Game.h"
#include "Games/Separate/81_CHESSPUZZLE/Game.h"
#include "Games/Separate/92_FLOW/Game.h"
#include "Games/Separate/93_FREECELL/Game.h"
#include "Games/Separate/BlockPuzzle/Game.h"
#include "Games/Separate/Checkers/Game.h"
#include "Games/Separate/DotsAndBoxes/Game.h"
#include "Games/Separate/EchoTones/Game.h"
#include "Games/Separate/FourInARow/Game.h"
#include "Games/Separate/FruitMerge/Game.h"
#include "Games/Separate/Mancala/Game.h"
#include "Games/Separate/MemoryPairs/Game.h"
#include "Games/Separate/Minesweeper/Game.h"
#include "Games/Separate/Pool/Game.h"
#include "Games/Separate/SlidingPuzzle/Game.h"
#include "Games/Separate/Snake/Game.h"
#include "Games/Separate/Sudoku/Game.h"
#include "Games/Separate/TableTennis/Game.h"
#include "Games/Separate/TicTacToe/Game.h"

// Every call builds a new list, which then belongs to the caller. Games_test.cpp calls this while
// initialising a global constant, so a Describe() must not rely on globals of other files that are
// set up at run time, as their order is not fixed. The ids have to be unique, which the same test
// checks.
std::vector<GameInfo> AllGames() {
  return {
      // Cards
      Solitaire::Describe(),
      Freecell::Describe(),
      Memory::Describe(),
      // Board
      Chess::Describe(),
      Dama::Describe(),
      Tris::Describe(),
      Connect4::Describe(),
      Mancala::Describe(),
      DotsBoxes::Describe(),
      ChessPuzzles::Describe(),
      // Puzzles
      Sudoku::Describe(),
      Z048::Describe(),
      TapMatch::Describe(),
      BlockPuzzle::Describe(),
      Minesweeper::Describe(),
      Flow::Describe(),
      SlidingPuzzle::Describe(),
      Z248::Describe(),
      // Words
      Wordle::Describe(),
      Wordfinder::Describe(),
      Hangman::Describe(),
      // Arcade
      Watermelon::Describe(),
      Snake2::Describe(),
      EightBall::Describe(),
      PingPong::Describe(),
      EchoTones::Describe(),
  };
}
