/*
 * Runs the rules of a game on top of the engine's position: whose turn it is, and which piece is
 * in the middle of a chain. LegalMoves combines the two, and the lists of pieces and targets as
 * well as MustCapture are derived from it. Play makes a move and decides whether the turn passes.
 * The computer's move comes either from the engine's search or from a random choice among the
 * legal moves.
 */
#include "Games/Separate/Checkers/CheckersGame.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/EnumNames.h"
#include "foundation/Enforce.h"
#include "foundation/Timers.h"

namespace Dama {

CheckersGame::CheckersGame()
    : position(R"(.b.b.b.b
                  b.b.b.b.
                  .b.b.b.b
                  ........
                  ........
                  w.w.w.w.
                  .w.w.w.w
                  w.w.w.w.)") {}

int CheckersGame::CountPieces(int owner) const {
  int count = 0;
  for (auto [piece, x, y] : Board()) count += piece.player == owner;
  return count;
}

std::vector<Move> CheckersGame::LegalMoves() const {
  std::vector<Move> moves;
  for (int x = 0; x < 8; ++x) {
    for (int y = 0; y < 8; ++y) {
      if (Board().Get(x, y).player != player || (chain && chain != Vec2Int{x, y})) continue;
      position.AddMovesForSquare({x, y}, moves);
    }
  }
  if (std::ranges::any_of(moves, &Move::IsCapture)) {
    std::erase_if(moves, [](const Move& move) { return !move.IsCapture(); });
  }
  return moves;
}

std::vector<Vec2Int> CheckersGame::ListaPezziEligible() const {
  std::vector<Vec2Int> squares;
  for (const Move& move : LegalMoves()) {
    // Comparing with the last entry is enough, since LegalMoves lists the moves of a square one
    // after another.
    if (squares.empty() || squares.back() != move.from) squares.push_back(move.from);
  }
  return squares;
}

std::vector<Vec2Int> CheckersGame::PrendiCaselleInCuiPuoMuoversi(Vec2Int square) const {
  std::vector<Vec2Int> targets;
  for (const Move& move : LegalMoves()) {
    if (move.from == square) targets.push_back(move.to);
  }
  return targets;
}

bool CheckersGame::MustCapture() const { return std::ranges::any_of(LegalMoves(), &Move::IsCapture); }

void CheckersGame::Play(const Move& move) {
  position.DoMove(move);
  // Set before MustCapture is asked, so that only the piece that has just moved is considered.
  // After a jump from (1, 1) to (3, 3) with another man to take, the chain stays at (3, 3) and the
  // player keeps the turn.
  chain = move.to;
  if (move.IsCapture() && MustCapture()) return;
  chain.reset();
  player = -player;
}

Move CheckersGame::ChooseComputerMove(const Skill& skill, Random& random) const {
  // The cleverness is the chance of a searched move: at 0.5, about every second move is searched.
  if (skill.cleverness > random.NextDouble()) {
    if (std::optional<Move> move = FindCheckersEngineMove(random)) return *move;
  }
  // Needs a legal move, as a piece is drawn from the eligible ones; each of those has at least one
  // target.
  Vec2Int from = ChooseAnyPiece(skill.eyeForKings, random);
  std::vector<Vec2Int> targets = PrendiCaselleInCuiPuoMuoversi(from);
  return {from, random.Element(targets)};
}

std::optional<Move> CheckersGame::FindCheckersEngineMove(Random& random) const {
  PrefixedLogWithTimer log("FindCheckersEngineMove");
  return position.GetGoodMoveForPlayer(player, chain, random);
}

Vec2Int CheckersGame::ChooseAnyPiece(float eyeForKings, Random& random) const {
  std::vector<Vec2Int> eligible = ListaPezziEligible();
  Vec2Int choice = random.Element(eligible);
  // Chooses again, but only once, as the back row should preferably stay closed.
  if (choice.y == 7) choice = random.Element(eligible);
  // On y = 1 a man of player -1 is one step from its crown. Each such man gets its own chance, and
  // the last one that succeeds is chosen.
  for (Vec2Int square : eligible) {
    if (random.NextDouble() < eyeForKings && !Board().Get(square).isQueen && square.y == 1) choice = square;
  }
  return choice;
}

// The first two variants belong to older tests, in which only early installations still take part.
float GetCleverness(Difficulty difficulty, const AbVariants& abVariants) {
  // A missing variant quietly gives `otherwise`; one outside the table gives it too, but is
  // reported.
  auto lookUp = [&](int setting, const std::vector<float>& table, float otherwise) {
    std::optional<int> variant = abVariants[setting];
    if (!variant) return otherwise;
    if (*variant >= 0 && *variant < int(table.size())) return table[*variant];
    Enforce::Fail(
        fmt::format("Unexpected abValue{}: {}, diff:{}", setting >= 2 ? "2" : "", *variant, EnumName(difficulty)));
    return otherwise;
  };
  // Setting 0 takes precedence, and setting 2 supplies its fallback. Without a variant for 0,
  // variant 1 of setting 2 gives 0.4.
  if (difficulty == Difficulty::Medium) {
    return lookUp(0, {0, 0.15f, 0.3f, 0.4f, 0.5f, 0.6f},
                  lookUp(2, {0.3f, 0.4f, 0.45f, 0.5f, 0.55f, 0.6f, 0.65f, 0.7f}, 0.5f));
  }
  if (difficulty != Difficulty::Hard) return 0;
  // Here the newer setting 3 decides as soon as it has a variant, even one outside its table;
  // setting 1 is asked only without it.
  return abVariants[3] ? lookUp(3, {0.925f, 0.95f, 0.975f, 0.975f, 0.98f, 0.985f, 0.99f, 0.995f}, 0.925f)
                       : lookUp(1, {0.7f, 0.8f, 0.9f, 0.925f, 0.95f, 0.975f}, 0.925f);
}

}  // namespace Dama
