/*
 * Simulates a whole game by giving each possible move a worth, adding a random bonus and making
 * the move that comes out best. In each round, Play resets the best move, lets ConsiderStock and
 * ConsiderColumn pass their candidates to Consider, and then applies the winner or turns to the
 * stock if there is none. The idle counters carry over between rounds and end games that lead
 * nowhere.
 */
#include "Games/Separate/58_SOLITAIRE/SolitairePlayer.h"

#include <algorithm>

namespace Solitaire {
namespace {

// The worth that a move has to beat. The moves below start at 28 or more, so the stock is tapped
// only if no move is found or each one is overlooked.
constexpr float DRAW_WORTH = 20;
// The largest random bonus for a move, which may make a worse one win, and the chance that a possible move is
// overlooked.
constexpr float WHIM = 60;
constexpr float OVERLOOKED = 0.3f;

class Playout {
 public:
  Playout(Table& table, Random& random, const Watcher& watcher) : table(table), random(random), watcher(watcher) {}

  bool Play() {
    while (!table.IsWon()) {
      best = DRAW_WORTH;
      bestMove.reset();
      ConsiderStock();
      for (int i = 0; i < Table::COLUMN_COUNT; ++i) ConsiderColumn(i);
      if (bestMove) {
        Tell(bestMove);
        // Moves that neither reveal a card, nor use one from the stock, nor take one to a foundation change little, so
        // their number is limited.
        bool isProgress = table.Apply(*bestMove) || bestMove->source.type == PileType::Stock ||
                          bestMove->destination.type == PileType::Foundation;
        if (isProgress) idleDraws = idleMoves = 0;
        // The ninth such move since the last progress ends the game. Draws in between don't reset
        // the count.
        if (!isProgress && ++idleMoves > 8) return false;
      } else if (!TurnStockOver()) {
        return false;
      }
    }
    return true;
  }

 private:
  void Tell(std::optional<CardMove> move) const {
    if (watcher) watcher(move);
  }

  bool TurnStockOver() {
    if (table.Stock().IsEmpty()) return false;
    if (table.IsEverythingDrawn()) {
      // The first recycling after idle draws is allowed, the second gives up. If progress came
      // after the last draw, idleDraws is 0 and the recycling doesn't count.
      if (idleDraws > 0 && ++idlePasses > 1) return false;
      Tell({});
      table.Recycle();
    }
    // The first draw after progress starts a new count of passes.
    if (idleDraws++ == 0) idlePasses = 0;
    Tell({});
    table.Draw();
    return true;
  }

  void Consider(const CardMove& move, float worth) {
    if (random.Value() < OVERLOOKED) return;
    worth += random.Value() * WHIM;
    if (worth <= best) return;
    best = worth;
    bestMove = move;
  }

  // Whether no other card needs to be placed on this one any more.
  bool IsSafeToGoUp(CardInfo card) const {
    // A red six may go up once both black foundations hold four cards, because a black five can
    // then go up itself instead of needing the six. Aces and twos always pass.
    for (Suit suit : {Suit::HEARTS, Suit::DIAMONDS, Suit::CLUBS, Suit::SPADES}) {
      if (OppositeSuit(card, {1, suit}) && table.Foundation(suit).Count() < card.number - 2) return false;
    }
    return true;
  }

  bool IsAKingWaiting() const {
    auto open = table.OpenStockCard();
    if (open && open->number == KING) return true;
    for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
      // A king at the bottom of its column gains nothing from another empty one, so only kings on
      // hidden cards count.
      int hidden = table.HiddenCount(i);
      if (hidden > 0 && table.Column(i)[hidden].number == KING) return true;
    }
    return false;
  }

  void ConsiderStock() {
    auto card = table.OpenStockCard();
    if (!card) return;
    PileId stock{PileType::Stock, 0}, foundation{PileType::Foundation, int(card->suit)};
    if (table.CanPlaceHere(*card, foundation)) Consider({stock, foundation}, IsSafeToGoUp(*card) ? 90 : 35);
    for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
      if (!table.CanPlaceHere(*card, {PileType::Tableau, i})) continue;
      Consider({stock, {PileType::Tableau, i}}, card->number == KING ? 45 : 32);
      // A king fits only on empty columns, which are all alike, so one candidate is enough.
      if (card->number == KING) return;
    }
  }

  void ConsiderColumn(int index) {
    const CardPile& column = table.Column(index);
    if (column.IsEmpty()) return;
    PileId source{PileType::Tableau, index};
    int open = column.Count() - table.HiddenCount(index);
    bool opensACard = table.HiddenCount(index) > 0;

    CardInfo top = column.Top();
    PileId foundation{PileType::Foundation, int(top.suit)};
    if (table.CanPlaceHere(top, foundation)) {
      Consider({source, foundation}, IsSafeToGoUp(top) ? 95 : opensACard && open == 1 ? 65 : 30);
    }

    CardInfo first = column[table.HiddenCount(index)];
    // Moving all open cards turns one up, which is worth more the more are hidden: 58 with one, 67
    // with four. Without hidden cards it merely empties the column, which helps only if a king
    // waits for the space.
    if (opensACard || (first.number != KING && IsAKingWaiting())) {
      ConsiderRun(source, open, opensACard ? 55 + float(table.HiddenCount(index)) * 3 : 40);
    }
    // A part of a run is only moved to free a card that can go up.
    for (int count = 1; count < open; ++count) {
      // The card directly below the moved ones. As count stays below open, it is always face up.
      CardInfo freed = column[column.Count() - count - 1];
      if (table.CanPlaceHere(freed, {PileType::Foundation, int(freed.suit)})) ConsiderRun(source, count, 28);
    }
  }

  void ConsiderRun(PileId source, int count, float worth) {
    const CardPile& column = table.Column(source.index);
    CardInfo first = column[column.Count() - count];
    for (int i = 0; i < Table::COLUMN_COUNT; ++i) {
      PileId destination{PileType::Tableau, i};
      if (i != source.index && table.CanPlaceHere(first, destination)) Consider({source, destination, count}, worth);
    }
  }

  Table& table;
  Random& random;
  const Watcher& watcher;
  std::optional<CardMove> bestMove;
  float best = 0;
  // Counted since the last progress.
  int idleDraws = 0, idleMoves = 0, idlePasses = 0;
};

}  // namespace

// The table is taken by value, so the caller's stays as it was and can be played again.
bool PlayLikeAPerson(Table table, Random& random, const Watcher& watcher) {
  return Playout(table, random, watcher).Play();
}

}  // namespace Solitaire
