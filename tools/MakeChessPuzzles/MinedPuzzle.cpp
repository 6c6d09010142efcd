/*
 * Turns lines of text into puzzles and back, and estimates how hard a puzzle is for a person.
 * Parsing replays each move on a board, so a puzzle holds a position for every step, with one more
 * board than moves. The difficulty comes from a simple model of a player: each legal move is
 * ranked by a search through captures alone, and a solution that ranks low is hard to find.
 */
#include "tools/MakeChessPuzzles/MinedPuzzle.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <numeric>
#include <sstream>

using namespace Chess;

// A hash of the line, which is never 0.
static std::uint32_t IdOf(const MinedPuzzle& line) {
  std::string text = line.boards[0].ToFenString();
  // The same position reached at another move number gets the same id.
  text.erase(text.rfind(' ', text.rfind(' ') - 1));  // without the move counters
  for (MoveCode move : line.moves) (text += char(GetFromSquare(move))) += char(GetToSquare(move));
  std::uint64_t hash = 0xcbf29ce484222325;
  for (unsigned char c : text) hash = (hash ^ c) * 0x100000001b3;
  // Folds the upper bits into the lower 30, so ids range from 1 to 2^30 - 1.
  return std::max<std::uint32_t>(1, (hash ^ hash >> 30) & ((1u << 30) - 1));
}

// The move isn't checked here, so it must be legal; Parse tries it on a copy first.
MinedPuzzle::MinedPuzzle(const Board& start, MoveCode mistake) : boards{start, start}, moves{mistake} {
  boards[1].MakeMove(mistake);
}

bool MinedPuzzle::Play(MoveCode move) {
  Board after = boards.back();
  if (!after.MakeUserMove(move)) return false;
  boards.push_back(after);
  moves.push_back(move);
  return true;
}

// Leaves the steps alone, as Play does, so whoever adds moves must keep them in line.
void MinedPuzzle::TakeBack() {
  boards.pop_back();
  moves.pop_back();
}

std::optional<MinedPuzzle> MinedPuzzle::Parse(const std::string& line) {
  std::istringstream parts(line);
  std::string fen, moves, steps, id;
  // In a line with only a position and a mistake, the last two fields stay empty: there are no
  // steps, and the id is computed.
  std::getline(std::getline(std::getline(std::getline(parts, fen, ';'), moves, ';'), steps, ';'), id);

  Board board(fen);
  std::istringstream moveWords(moves);
  std::string word;
  if (!(moveWords >> word) || !Board(board).MakeUserMove(word)) return {};
  MinedPuzzle puzzle(board, board.EncodeMove(word));
  while (moveWords >> word)
    if (!puzzle.Play(puzzle.boards.back().EncodeMove(word))) return {};

  std::istringstream stepWords(steps);
  while (stepWords >> word) {
    Step step;
    if (std::sscanf(word.c_str(), "%d/%d/%d", &step.best, &step.next, &step.decidedAt) != 3) return {};
    puzzle.steps.push_back(step);
  }

  puzzle.id = id.empty() ? IdOf(puzzle) : std::uint32_t(std::stoul(id));
  return puzzle;
}

std::string MinedPuzzle::ToText() const {
  std::vector<std::string> moveWords, stepWords;
  for (MoveCode move : moves) moveWords.push_back(ConvertMoveToAlgebraicNotation(move).substr(0, 4));
  for (const Step& step : steps) stepWords.push_back(fmt::format("{}/{}/{}", step.best, step.next, step.decidedAt));
  return fmt::format("{};{};{};{}", boards[0].ToFenString(), fmt::join(moveWords, " "), fmt::join(stepWords, " "), id);
}

int ValueOf(Piece piece) {
  static constexpr int VALUES[]{0, 100, 9, 5, 3, 3, 1};  // by kind
  return VALUES[piece.Kind().number];
}

int BalanceAfterCaptures(const Board& board, int atLeast, int atMost) {
  // Nobody has to capture, so the present balance is the least the side gets. From 0, a knight
  // that takes a protected pawn ends at -2, and the result stays 0.
  int best = Balance(board, board.sideToMove);
  MoveList captures = board.GenerateCaptureMoves();
  std::ranges::sort(captures, std::greater(),
                    [&](MoveCode move) { return ValueOf(board.squareToPiece[GetToSquare(move)]); });
  for (MoveCode capture : captures) {
    if (best >= atMost) break;
    Board after = board;
    // The opponent sees the limits negated and swapped.
    if (after.MakeMove(capture)) best = std::max(best, -BalanceAfterCaptures(after, -atMost, -std::max(best, atLeast)));
  }
  return best;
}

// How good a move looks to a player who considers the following captures and the next threat.
static double Appeal(const Board& board, MoveCode move) {
  Board after = board;
  if (!after.MakeMove(move)) return -1000;
  int balance = -BalanceAfterCaptures(after);
  // A side in check can't pass, so a check gets a fixed bonus instead of the threat below, where
  // the mover moves twice and a quarter of the gain counts: threatening a knight adds 0.75.
  if (after.IsInCheck(after.sideToMove)) return balance + 0.5;
  after.PassTurn();
  return balance + 0.25 * (BalanceAfterCaptures(after) - balance);
}

// The number of moves that a player would consider before this one.
static double CountMoreAppealing(const Board& board, MoveCode move) {
  double appeal = Appeal(board, move), count = 0;
  for (MoveCode other : board.GenerateMoves()) {
    double otherAppeal = Appeal(board, other);
    // Ties count half, as either move may be considered first.
    if (other != move) count += otherAppeal > appeal ? 1 : otherAppeal == appeal ? 0.5 : 0;
  }
  return count;
}

double JudgeDifficulty(const MinedPuzzle& puzzle) {
  std::vector<double> steps;
  for (int i = 0; i < puzzle.PlayersMoves(); ++i) {
    // Move 0 is the mistake, so the player's moves have odd indices.
    const Board& before = puzzle.boards[2 * i + 1];
    const Board& after = puzzle.boards[2 * i + 2];
    MoveCode move = puzzle.moves[2 * i + 1];
    double difficulty = std::log2(1 + CountMoreAppealing(before, move));
    // Up to 100 nodes add nothing; 1600 add 0.3 * 4 = 1.2.
    difficulty += 0.3 * std::log2(std::max(puzzle.steps[i].decidedAt, 100) / 100.0);
    // An immediate mate is what everybody looks for first.
    if (after.IsCheckmated()) difficulty *= 0.1;
    // Quiet moves are considered last.
    if (!IsCapture(move) && !IsPromo(move) && !after.IsInCheck(after.sideToMove)) difficulty += 1;
    steps.push_back(difficulty);
  }
  // The hardest move matters most, but the player has to find all of them.
  double hardest = std::ranges::max(steps), sum = std::reduce(steps.begin(), steps.end());
  // Steps of 3, 1 and 1 give 3 + 0.8 + 0.7 = 4.5, and a full board adds 0.4. There must be at
  // least one step.
  return hardest + 0.4 * (sum - hardest) + 0.35 * (puzzle.PlayersMoves() - 1) +
         0.4 * std::popcount(puzzle.boards[0].GetOccupied()) / 32;
}
