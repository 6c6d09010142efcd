/*
 * Plays Mancala against the app's controller, using the rules of its bot. Position wraps the bot's
 * own position for ChooseMove, and PlayMancala selects the chosen hole, then lets frames pass
 * until the player can tap again.
 */
#include "Games/Separate/Mancala/Game.h"
#include "Games/Separate/Mancala/MancalaController.h"
#include "tools/MeasureOpponents/Foresight.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

namespace Bot = Mancala::Bot;

struct Position : Bot::Position {
  std::vector<int> Moves() const { return Bot::IsGameOver(board) ? std::vector<int>() : Bot::GetMoves(board, toMove); }
  Position After(int pit) const { return {Bot::Move(pit, toMove, board)}; }
  bool IsPlayersTurn() const { return toMove == Player::RED; }
  // Score counts from the computer's side, where a lead above 0 is a win for it, so the sign is
  // turned for the player.
  int Value() const { return -Bot::Score(board, Bot::IsGameOver(board)); }
};

}  // namespace

Tally PlayMancala(Difficulty difficulty, Strength strength, int games) {
  Tally tally;
  for (int i = 0; i < games; ++i) {
    RunningGame<Mancala::MancalaController> running(Mancala::Describe(), difficulty);
    while (!Bot::IsGameOver(running->GetBoard())) {
      running->SelectHole(*running->holes[ChooseMove(Position{running->GetBoard(), Player::RED}, strength)]);
      while (!running->canTap() && !running->gameWon()) running.Frame();
    }
    int lead = Bot::Score(running->GetBoard(), true);
    ++(lead == 0 ? tally.draws : lead > 0 ? tally.computer : tally.player);
  }
  return tally;
}
