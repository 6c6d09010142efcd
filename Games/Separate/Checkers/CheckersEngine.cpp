/*
 * Generates the moves of a position and rates them by playing them out on copies of the board.
 * GetGoodMoveForPlayer picks at random among the moves from GetBestMovesForPlayer, which rates
 * each one with GetMoveScore. That calls GetBestMovesForPlayer again to follow a chain of
 * captures, and BestAnswerScore for the opponent's reply. The reply is rated with
 * Response::Ignored, which is what ends the recursion.
 */
#include "Games/Separate/Checkers/CheckersEngine.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>

#include "foundation/Enforce.h"
#include "foundation/Log.h"

namespace Dama {

CheckersEngine::CheckersEngine(std::string_view dumpedBoard) {
  std::istringstream words{std::string(dumpedBoard)};
  std::vector<std::string> lines;
  for (std::string line; words >> line;) lines.push_back(line);
  // The text starts with row 7; after this, the index of a line is its y.
  std::ranges::reverse(lines);
  Enforce::Equal(8, lines.size(), "lines of the board");
  // The bounds also hold for input of the wrong size. Seven lines fill the rows 0 to 6, and row 7
  // stays empty.
  for (int y = 0; y < std::min(8, int(lines.size())); ++y) {
    Enforce::Equal(8, lines[y].size(), "squares in a line of the board");
    for (int x = 0; x < std::min(8, int(lines[y].size())); ++x) {
      char square = lines[y][x];
      int player = square == 'w' || square == 'W' ? 1 : square == 'b' || square == 'B' ? -1 : 0;
      board.Set(x, y, {player, square == 'W' || square == 'B'});
    }
  }
}

std::string CheckersEngine::ToString() const {
  std::string text;
  for (int y = 7; y >= 0; --y) {
    for (int x = 0; x < 8; ++x) {
      Piece piece = board.Get(x, y);
      // The comparison serves as an index: 0 picks the letter of player -1, 1 that of player 1.
      text += piece.player == 0 ? '.' : (piece.isQueen ? "BW" : "bw")[piece.player > 0];
    }
    text += '\n';
  }
  return text;
}

std::optional<CheckersEngine::Move> CheckersEngine::GetGoodMoveForPlayer(int player,
                                                                         std::optional<Vec2Int> mustContinueFrom,
                                                                         Random& random) const {
  auto moves = GetBestMovesForPlayer(player, Response::FactoredIn, mustContinueFrom);
  if (moves.empty()) {
    Log::Warning("GetGoodMoveForPlayer - no moves found, so returning null");
    return {};
  }
  Move move = random.Element(moves).move;
  // Chooses again, but only once, as the back row should preferably stay closed.
  if (move.from.y == 7) move = random.Element(moves).move;
  return move;
}

std::vector<CheckersEngine::MoveWithScore> CheckersEngine::GetBestMovesForPlayer(
    int player, Response response, std::optional<Vec2Int> mustContinueFrom) const {
  std::vector<Move> moves;
  // In a chain only further jumps of this piece count, so an empty result means that the chain is
  // over.
  if (mustContinueFrom) {
    if (!Enforce::Equal(player, board.Get(*mustContinueFrom).player, "the piece that must go on")) return {};
    AddMovesForSquare(*mustContinueFrom, moves, MustBeJump::Yes);
  } else {
    for (int x = 0; x < 8; ++x)
      for (int y = 0; y < 8; ++y)
        if (board.Get(x, y).player == player) AddMovesForSquare({x, y}, moves);
  }
  // Capturing is compulsory for the whole side: one capture by any piece rules out the quiet moves
  // of all.
  if (std::ranges::any_of(moves, &Move::IsCapture))
    std::erase_if(moves, [](const Move& move) { return !move.IsCapture(); });

  std::vector<MoveWithScore> best;
  // Keeps ties and starts afresh on a higher score: 1, 0, 2, 2 leaves the last two moves.
  for (const Move& move : moves) {
    int score = GetMoveScore(move, response);
    if (!best.empty() && score < best[0].score) continue;
    if (!best.empty() && score > best[0].score) best.clear();
    best.push_back({move, score});
  }
  return best;
}

// One point for each captured piece, one more for a king, one for becoming a king, minus the score of the best answer
// if that is factored in.
int CheckersEngine::GetMoveScore(const Move& move, Response response) const {
  int player = board.Get(move.from).player;
  int score = IsPromotion(move);
  // A quiet move can gain nothing but a crown, so no copy of the board is needed.
  if (!move.IsCapture() && response == Response::Ignored) return score;

  CheckersEngine after = *this;
  after.DoMove(move);
  if (move.IsCapture()) {
    // Asks the old board, as the captured piece is already gone from `after`.
    score += 1 + board.Get(move.Middle()).isQueen;
    // The rest of the chain brings its own score, including the opponent's answer at its end, so
    // that is not subtracted here again. Two captured men without an answer give 1 + 1 = 2.
    auto next = after.GetBestMovesForPlayer(player, response, move.to);
    if (!next.empty()) return score + next[0].score;
  }
  return response == Response::FactoredIn ? score - after.BestAnswerScore(-player) : score;
}

int CheckersEngine::BestAnswerScore(int player) const {
  auto answers = GetBestMovesForPlayer(player, Response::Ignored);
  return answers.empty() ? 0 : answers[0].score;
}

void CheckersEngine::AddMovesForSquare(Vec2Int square, std::vector<Move>& list, MustBeJump mustBeJump) const {
  Piece piece = board.Get(square);
  if (piece.player == 0) return;
  std::vector<Vec2Int> directions{{-1, piece.player}, {1, piece.player}};
  if (piece.isQueen) directions.insert(directions.end(), {{-1, -piece.player}, {1, -piece.player}});

  for (Vec2Int direction : directions) {
    Vec2Int to = square + direction;
    // The player is not 0 here, so an empty neighbour can't be taken for an opponent. A man on (1,
    // 1) with an opponent on (2, 2) gets (3, 3) as its target.
    bool isJump = board.GetOrDefault(to).player == -piece.player;
    if (isJump) to += direction;
    bool isFree = board.IsValid(to) && board.Get(to).player == 0;
    if (isFree && (isJump || mustBeJump == MustBeJump::No)) list.push_back({square, to});
  }
}

// Reads the piece from its starting square, so it must be asked before the move is made.
bool CheckersEngine::IsPromotion(const Move& move) const {
  Piece piece = board.Get(move.from);
  return !piece.isQueen && piece.player != 0 && move.to.y == (piece.player > 0 ? 7 : 0);
}

void CheckersEngine::DoMove(const Move& move) {
  Piece piece = board.Get(move.from);
  Enforce::NotEqual(0, piece.player, "a move without a piece");
  if (move.IsCapture()) {
    Enforce::Equal(-piece.player, board.Get(move.Middle()).player, "a capture of nothing");
    board.Set(move.Middle(), {});
  }
  // Crowning comes before the next jump is looked for, so a man crowned by a capture can go on
  // backwards in the same chain.
  piece.isQueen |= IsPromotion(move);
  board.Set(move.from, {});
  board.Set(move.to, piece);
}

}  // namespace Dama
