#include "app/Games.h"

#include "Games/Separate/2048/Z048Scene.h"
#include "Games/Separate/2248/Z248Scene.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireScene.h"
#include "Games/Separate/64_TAPMATCH/View/TapMatchScene.h"
#include "Games/Separate/66_CHESS2/ChessScene.h"
#include "Games/Separate/74_WORDLE/WordleScene.h"
#include "Games/Separate/75_WORDFINDER/View/WordfinderScene.h"
#include "Games/Separate/76_HANGMAN/HangmanScene.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesScene.h"
#include "Games/Separate/92_FLOW/View/FlowScene.h"
#include "Games/Separate/93_FREECELL/FreecellScene.h"
#include "Games/Separate/BlockPuzzle/BlockPuzzleScene.h"
#include "Games/Separate/Checkers/CheckersScene.h"
#include "Games/Separate/DotsAndBoxes/DotsBoxesScene.h"
#include "Games/Separate/EchoTones/EchoScene.h"
#include "Games/Separate/FourInARow/Connect4Scene.h"
#include "Games/Separate/FruitMerge/WatermelonScene.h"
#include "Games/Separate/Mancala/MancalaScene.h"
#include "Games/Separate/MemoryPairs/MemoryScene.h"
#include "Games/Separate/Minesweeper/MinesweeperScene.h"
#include "Games/Separate/Pool/PoolScene.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleScene.h"
#include "Games/Separate/Snake/SnakeScene.h"
#include "Games/Separate/Sudoku/SudokuScene.h"
#include "Games/Separate/TableTennis/PingPongScene.h"
#include "Games/Separate/TicTacToe/TrisScene.h"

void RegisterGames() {
  BlockPuzzle::RegisterScene();
  Chess::RegisterScene();
  ChessPuzzles::RegisterScene();
  Connect4::RegisterScene();
  Dama::RegisterScene();
  DotsBoxes::RegisterScene();
  EchoTones::RegisterScene();
  EightBall::RegisterScene();
  Flow::RegisterScene();
  Freecell::RegisterScene();
  Hangman::RegisterScene();
  Mancala::RegisterScene();
  Memory::RegisterScene();
  Minesweeper::RegisterScene();
  PingPong::RegisterScene();
  SlidingPuzzle::RegisterScene();
  Snake2::RegisterScene();
  Solitaire::RegisterScene();
  Sudoku::RegisterScene();
  TapMatch::RegisterScene();
  Tris::RegisterScene();
  Watermelon::RegisterScene();
  Wordfinder::RegisterScene();
  Wordle::RegisterScene();
  Z048::RegisterScene();
  Z248::RegisterScene();
}
