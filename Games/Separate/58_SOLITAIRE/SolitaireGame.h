#pragma once

#include <array>
#include <functional>

#include "Games/Separate/58_SOLITAIRE/SolitaireTable.h"

namespace Solitaire {

// The points of a game. Turning up a card and moving cards between columns score nothing.
struct Points {
  // For moving a card from the stock to a column.
  int reachGamePile = 0;
  // For moving a card to a foundation; subtracted when it goes back down to a column.
  int reachTargetPile = 0;
  // For each open card that is turned face down.
  int revealCard = 0;
  // For recycling the stock, by difficulty.
  std::array<int, 3> resetBigPile{};
};

enum class MoveType { NormalMove, DealCards, MoveDeckBack };

// One game: the table, the score, and the last move, which can be undone unless it recycled the stock.
class Game {
 public:
  struct Move {
    MoveType moveType = MoveType::NormalMove;
    // Only set for normal moves. The bottommost of the moved cards comes first.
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

  // The pile to which a tap moves `card` and the cards on it, `count` in all. Locked piles are skipped.
  std::optional<PileId> GetFirstAvailablePosition(PileId source, CardInfo card, int count,
                                                  const std::function<bool(PileId)>& isLocked) const;
  // Does nothing if the cards land on the pile that they were taken from.
  void MoveCards(const CardMove& move);
  // Draws cards, or recycles the stock if all have been drawn.
  void TapStock();

  bool CanUndo() const { return lastMove && lastMove->moveType != MoveType::MoveDeckBack; }
  void Undo();

  // For a won game: the next move of a card to its foundation, from the leftmost column possible; and the score after
  // all cards have gone up.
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
