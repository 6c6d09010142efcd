#include "tools/MakeChessPuzzles/MinedPuzzle.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <sstream>

using namespace Chess;

std::optional<MinedPuzzle> MinedPuzzle::Parse(const std::string& line) {
  std::istringstream parts(line);
  std::string fen, moves, steps;
  if (!std::getline(parts, fen, ';') || !std::getline(parts, moves, ';') || !std::getline(parts, steps)) return {};

  MinedPuzzle puzzle;
  Board board(fen);
  puzzle.boards.push_back(board);
  std::istringstream moveWords(moves);
  for (std::string word; moveWords >> word;) {
    MoveCode move = board.EncodeMove(word);
    if (!board.MakeUserMove(move)) return {};
    puzzle.moves.push_back(move);
    puzzle.boards.push_back(board);
  }
  std::istringstream stepWords(steps);
  for (std::string word; stepWords >> word;) {
    Step step;
    if (std::sscanf(word.c_str(), "%d/%d/%d", &step.best, &step.next, &step.decidedAt) != 3) return {};
    puzzle.steps.push_back(step);
  }
  if (puzzle.steps.empty() || puzzle.moves.size() != 2 * puzzle.steps.size()) return {};
  return puzzle;
}

int ValueOf(Piece piece) {
  static constexpr int VALUES[]{0, 100, 9, 5, 3, 3, 1};  // by kind
  return VALUES[piece.Kind().number];
}

double FirstSight(const Board& board, MoveCode move) {
  Board after = board;
  after.MakeMove(move);
  Square to = GetToSquare(move);
  double gain = ValueOf(board.squareToPiece[to]);
  if (IsPromo(move)) gain += 8;
  if (after.IsAttacked(to, after.sideToMove)) gain -= ValueOf(after.squareToPiece[to]);
  if (after.IsInCheck(after.sideToMove)) gain += 1.5;
  return gain;
}

// The place of the move in the order in which a player looks at them, from 0.
static int PlaceAtFirstSight(const Board& board, MoveCode move) {
  double sight = FirstSight(board, move);
  return int(std::ranges::count_if(board.GenerateMoves(), [&](MoveCode other) {
    return other != move && Board(board).MakeMove(other) && FirstSight(board, other) >= sight;
  }));
}

double JudgeDifficulty(const MinedPuzzle& puzzle) {
  std::vector<double> steps;
  for (int i = 0; i < puzzle.PlayersMoves(); ++i) {
    const auto& step = puzzle.steps[i];
    const Board& board = puzzle.boards[2 * i + 1];
    double difficulty = 1.0 * std::log2(1 + PlaceAtFirstSight(board, puzzle.moves[2 * i + 1]));
    difficulty += 0.5 * std::log2(std::max(step.decidedAt, 100) / 100.0);
    // Mating at once is the first thing that everybody looks for.
    if (puzzle.EndsInMate() && i == puzzle.PlayersMoves() - 1) difficulty *= 0.15;
    // Each move that is possible takes a look.
    difficulty += 0.03 * board.GenerateMoves().size();
    steps.push_back(difficulty);
  }
  // The hardest move decides, but all of them must be seen.
  double hardest = std::ranges::max(steps), sum = 0;
  for (double step : steps) sum += step;
  return hardest + 0.4 * (sum - hardest) + 1.2 * (puzzle.PlayersMoves() - 1);
}
