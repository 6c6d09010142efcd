#pragma once

#include <array>
#include <functional>

#include "Games/Separate/58_SOLITAIRE/SolitaireTable.h"

namespace Solitaire {

// What a game scores. Nothing else does: not a card that is turned up, nor a move between columns.
struct Points {
  // From the stock to a column.
  int reachGamePile = 0;
  // Onto a foundation; taken away again when the card comes down to a column.
  int reachTargetPile = 0;
  // For each open card that is turned face down.
  int revealCard = 0;
  // For starting over with the stock, by difficulty.
  std::array<int, 3> resetBigPile{};
};

enum class MoveType { NormalMove, DealCards, MoveDeckBack };

// One game: the table, its score, and the one move that can be taken back.
class Game {
 public:
  struct Move {
    MoveType moveType = MoveType::NormalMove;
    // Of a normal move only. The lowest of the moved cards comes first.
    std::vector<CardInfo> movedCards{};
    PileId sourcePile{}, destinationPile{};
    std::optional<CardInfo> revealedCard{};

    std::string ToString() const;
  };

  Game(std::span<const CardInfo> deal, int drawCount, const Points& points)
      : table(deal, drawCount), drawCount(drawCount), points(points) {}

  const Table& GetTable() const { return table; }
  int Score() const { return score; }
  int NumMoves() const { return numMoves; }
  const std::optional<Move>& LastMove() const { return lastMove; }

  // Where a tap sends `card`, which is the lowest of `count` cards. Busy piles are passed over.
  std::optional<PileId> GetFirstAvailablePosition(PileId source, CardInfo card, int count,
                                                  const std::function<bool(PileId)>& isLocked) const;
  // Cards that land on the pile they were taken from make no move and score nothing.
  void MoveCards(const CardMove& move);
  // Draws, or starts over when everything is drawn.
  void TapStock();

  bool CanUndo() const { return lastMove && lastMove->moveType != MoveType::MoveDeckBack; }
  void Undo();

  // Of a won game: the next card that goes up, from the leftmost column that has one; and the score when all have.
  std::optional<CardMove> NextFinishingMove() const;
  int FinalScore() const;

 private:
  void AddToScore(int value) { score = std::max(0, score + value); }
  void ScoreLanding(PileId from, PileId to);
  int OpenStockCount() const { return table.WindowEnd() < 0 ? 0 : table.WindowEnd() - table.WindowStart() + 1; }

  Table table;
  int drawCount;
  Points points;
  int score = 0;
  int numMoves = 0;
  std::optional<Move> lastMove;
};

}  // namespace Solitaire
