/*
 * Holds the position of a chess game, carries out moves and chooses those of Black. ChooseCPUMove
 * asks the opening book first and otherwise starts a search on another thread. It only returns a
 * future; the position changes when the result is passed to DoMove. Moves of the user and the
 * computer both go through Play, which lets the board report them to the controller.
 */
#include "Games/Separate/66_CHESS2/View/ChessEngine.h"

#include <fmt/format.h>

#include <cmath>

#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"
#include "foundation/Log.h"
#include "foundation/ThreadUtil.h"
#include "foundation/Timers.h"

namespace Chess {
namespace {

constexpr WorkLimits SEARCH_LIMITS{.limitForError = 5000, .limitForWarning = 2000};

// The result is set before the future is returned, so callers can treat a book move like a search
// that is already over.
std::future<MoveCode> AtOnce(MoveCode move) {
  std::promise<MoveCode> answer;
  answer.set_value(move);
  return answer.get_future();
}

MoveCode Search(AlphaBeta2& search, const BoardState& position, int handicap) {
  AlphaBeta2::Result result = search.IDASParallel(Board(position), handicap);
  if (result.milliseconds > SEARCH_LIMITS.limitForError) {
    Log::Slowness(fmt::format("#ENG_CALC - ChessEngine bot took more than {} seconds!", result.milliseconds / 1000));
  }
  ReportSlowWork("makeCPUMove", "", result.milliseconds, SEARCH_LIMITS);
  return result.move;
}

}  // namespace

std::string Chess2Move::ToString() const {
  return fmt::format("sq:{0}, isValid:{1}", ConvertSquareToAlgebraic(square), isValid);
}

ChessEngine::ChessEngine(ChessControllerI& controller, std::optional<OpeningDatabase> openingMoves)
    : controller(controller), openingMoves(std::move(openingMoves)) {
  // The board keeps the address of this engine, which is why the engine must not be copied.
  board.eventHandler = this;
}

std::vector<Chess2Move> ChessEngine::GetPossibleMoves(Square from) const {
  Bitboard own = board.GetBoardForSide(board.sideToMove);
  std::vector<Chess2Move> moves;
  for (Square to : SquaresOf(board.GetValidMovesForPiece(board.squareToPiece[from], from, own))) {
    // Each target is tried on a fresh copy, so the real position stays as it is. Targets that fail
    // remain in the list with isValid false.
    moves.push_back({to, Board(board).MakeUserMove(from, to)});
  }
  return moves;
}

// Only here do the pieces on the screen follow the board. Moves that are merely tried out raise no events.
bool ChessEngine::Play(MoveCode move) {
  board.fireEvents = true;
  bool isMade = board.MakeUserMove(move);
  board.fireEvents = false;
  return isMade;
}

MoveCode ChessEngine::GetOpeningMove(Difficulty difficulty) const {
  if (!openingMoves) {
    Log::Warning("No opening database available so won't be using for picking moves");
    return NO_MOVE;
  }
  std::optional<std::string> text = openingMoves->GetOpeningMove(board.zobristHash, difficulty, Random::Get());
  if (!text) return NO_MOVE;
  MoveCode move = board.GetMoveLenient(*text);
  // The book's move is tried on a copy first. If it can't be played here, NO_MOVE makes
  // ChooseCPUMove search instead.
  return Board(board).MakeUserMove(move) ? move : NO_MOVE;
}

std::future<MoveCode> ChessEngine::ChooseCPUMove(float floatHandicap, Difficulty difficulty) {
  if (board.sideToMove != BLACK) {
    Log::Error("#ENG_CALC - Not the CPUs move!");
    return AtOnce(NO_MOVE);
  }
  if (MoveCode move = GetOpeningMove(difficulty); move != NO_MOVE) return AtOnce(move);

  if (!alphaBeta2) alphaBeta2 = std::make_shared<AlphaBeta2>();
  // Scales 0 to 1 up to 0 to 255; 0.2 becomes 51.
  int handicap = int(std::nearbyint(floatHandicap * 255));
  // The position is copied here on the main thread, so the search never reads the live board.
  auto findMove = [search = alphaBeta2, position = board.GetBoardState(), handicap](std::stop_token) {
    MoveCode move = Search(*search, position, handicap);
    // Nobody else holds the search any more: the game has been left.
    if (search.use_count() == 1) Log::Info("#ENG_CALC - ChessEngine already disposed - don't perform the move!");
    return move;
  };
  return ThreadUtil::Compute("makeCPUMove", std::move(findMove));
}

bool ChessEngine::DoMove(MoveCode move) {
  if (Play(move)) return true;
  Log::Error("#ENG_CALC - CPU wanted to perform an invalid move " + ConvertMoveToAlgebraicNotation(move) +
             "! Ignoring for now and let the human player continue.");
  // A move can also fail because it isn't Black's turn. Passing then would take the turn from the
  // user.
  if (board.sideToMove == BLACK) board.PassTurn();
  return false;
}

}  // namespace Chess
