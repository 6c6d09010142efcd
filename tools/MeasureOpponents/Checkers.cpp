/*
 * Lets a simulated player play checkers against the computer and counts the results. Position
 * adapts the game to ChooseMove, which tries out moves on copies. The chosen move is then tapped
 * on the running controller, and frames pass until the player can tap again or the game is won.
 */
#include "Games/Separate/Checkers/ControllerDama.h"
#include "Games/Separate/Checkers/Game.h"
#include "tools/MeasureOpponents/Foresight.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

using Dama::CheckersGame, Dama::Move;

struct Position {
  CheckersGame game;

  std::vector<Move> Moves() const {
    std::vector<Move> moves;
    for (Vec2Int from : game.ListaPezziEligible()) {
      for (Vec2Int to : game.PrendiCaselleInCuiPuoMuoversi(from)) moves.push_back({from, to});
    }
    return moves;
  }
  Position After(const Move& move) const {
    Position next = *this;
    next.game.Play(move);
    return next;
  }
  bool IsPlayersTurn() const { return game.PlayerToMove() == CheckersGame::RED; }
  // Positions in the middle of a chain of captures are not evaluated.
  int Value() const {
    // Whoever can't move has lost, no matter how many pieces are left, so this comes before they
    // are counted.
    if (Moves().empty()) return IsPlayersTurn() ? -WON : WON;
    if (game.Chain()) return LookAhead(*this, 1);
    int value = 0;
    // A man counts 2 and a king 3, with the sign of its side: one king against two men makes 3 - 4
    // = -1 for the side with the king.
    for (auto [piece, x, y] : game.Board()) value += piece.player * (piece.isQueen ? 3 : 2);
    return value;
  }
};

}  // namespace

Tally PlayCheckers(Difficulty difficulty, Strength strength, int games) {
  // Kings could chase each other for ever. After this many moves, the side that is ahead wins.
  constexpr int MOST_MOVES = 150;
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<Dama::ControllerDama> running(Dama::Describe(), difficulty);
    auto tap = [&](Vec2Int square) {
      Tocco touch = running.TouchAt(running->board->Object().ToWorld(running->board->PlaceOf(square)));
      running->OnRelease(touch);
    };
    for (int moves = 0; moves < MOST_MOVES && !running->gameWon(); ++moves) {
      Move move = ChooseMove(Position{running->game}, strength);
      tap(move.from);
      tap(move.to);
      while (!running->canTap() && !running->gameWon()) running.Frame(0.1);
    }
    // If the side to move is stuck, this is WON or -WON. Otherwise the lead in pieces decides, and
    // 0 is a draw.
    int lead = Position{running->game}.Value();
    ++(lead > 0 ? tally.player : lead < 0 ? tally.computer : tally.draws);
  }
  return tally;
}
