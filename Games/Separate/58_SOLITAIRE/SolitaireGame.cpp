/*
 * Applies moves to a Table and keeps the score, the number of moves and the last move. Moves of
 * cards go through MoveCards and those of the stock through TapStock; both record what Undo needs
 * to reverse them. Points are charged before the table changes, since some depend on its state at
 * that time.
 */
#include "Games/Separate/58_SOLITAIRE/SolitaireGame.h"

#include <fmt/format.h>

#include "foundation/TextForm.h"

namespace Solitaire {

std::string Game::Move::ToString() const {
  return fmt::format("type:{}, movedCards:{}, sourcePile:{}, destPile:{}, revealed:{}", EnumName(moveType),
                     ListForm(movedCards), sourcePile.ToString(), destinationPile.ToString(), TextForm(revealedCard));
}

// Returns nothing if no pile takes the cards. Columns are tried from left to right, and the source
// itself is never an answer.
std::optional<PileId> Game::GetFirstAvailablePosition(PileId source, CardInfo card, int count,
                                                      const std::function<bool(PileId)>& isLocked) const {
  auto accepts = [&](PileId pile) { return pile != source && table.CanPlaceHere(card, pile) && !isLocked(pile); };
  PileId foundation{PileType::Foundation, int(card.suit)};
  if (count == 1 && accepts(foundation)) return foundation;
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
    if (PileId column{PileType::Tableau, i}; accepts(column)) return column;
  }
  return {};
}

void Game::MoveCards(const CardMove& move) {
  if (move.source == move.destination) return;
  ScoreLanding(move.source, move.destination);
  std::optional<CardInfo> revealed = table.Apply(move);
  // After the move the cards are the last ones of the destination, so they are copied from there.
  const CardPile& landed = table[move.destination];
  lastMove = {.movedCards = {landed.end() - move.count, landed.end()},
              .sourcePile = move.source,
              .destinationPile = move.destination,
              .revealedCard = revealed};
  ++numMoves;
}

// Undo calls this with the piles swapped: a card that leaves its foundation loses its points,
// while one that returns to the stock keeps those it earned.
void Game::ScoreLanding(PileId from, PileId to) {
  if (to.type == PileType::Foundation) AddToScore(points.reachTargetPile);
  if (to.type != PileType::Tableau) return;
  if (from.type == PileType::Stock) AddToScore(points.reachGamePile);
  if (from.type == PileType::Foundation) AddToScore(-points.reachTargetPile);
}

void Game::TapStock() {
  ++numMoves;
  if (!table.IsEverythingDrawn()) {
    lastMove = {MoveType::DealCards};
    return table.Draw();
  }
  lastMove = {MoveType::MoveDeckBack};
  // Has to come before Recycle, which closes the stock and would leave nothing to count.
  AddToScore(points.revealCard * OpenStockCount());
  AddToScore(points.resetBigPile[drawCount - 1]);
  table.Recycle();
}

// Needs a last move, as it is read without a test. Callers ask CanUndo first.
void Game::Undo() {
  if (lastMove->moveType == MoveType::DealCards) {
    AddToScore(points.revealCard * std::min(drawCount, OpenStockCount()));
    table.UndoDeal();
  } else {
    const auto& [type, cards, source, destination, revealed] = *lastMove;
    ScoreLanding(destination, source);
    if (revealed) AddToScore(points.revealCard);
    table.Undo({source, destination, int(cards.size())}, revealed);
  }
  // Only one step can be taken back. A second undo needs a new move.
  lastMove.reset();
}

std::optional<CardMove> Game::NextFinishingMove() const {
  for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
    PileId column{PileType::Tableau, i};
    std::optional<CardInfo> card = table.TopCard(column);
    if (!card) continue;
    PileId foundation{PileType::Foundation, int(card->suit)};
    if (table.CanPlaceHere(*card, foundation)) return CardMove{column, foundation};
  }
  return {};
}

int Game::FinalScore() const {
  // Plays the remaining cards on a copy, so the real game stays as it is.
  Game end = *this;
  while (std::optional<CardMove> move = end.NextFinishingMove()) end.MoveCards(*move);
  return end.Score();
}

}  // namespace Solitaire
