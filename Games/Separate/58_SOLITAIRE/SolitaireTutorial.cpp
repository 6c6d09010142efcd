/*
 * Builds a tutorial of three pages: two shared ones about foundations and columns, and one about
 * the stock, where a hand taps for cards and drags a king to an empty column. Its animation is a
 * set of steps with fixed times.
 */
#include "Games/Separate/58_SOLITAIRE/Game.h"
#include "Games/Separate/58_SOLITAIRE/SolitaireTexts.h"
#include "toolkit/cards/table/CardTutorial.h"

namespace Solitaire {
namespace {

using namespace CardTutorial;

constexpr Color LEAF = Hex(0x7ECB76);

void AddStockPage(SceneObject& tutorial) {
  constexpr Vec2 DECK{1.5f * COLUMN, 100}, WINDOW{0.4f * COLUMN, 100}, EMPTY{-0.5f * COLUMN, -70};
  SceneObject& stage = AddTablePage(tutorial, SolitaireTexts::STOCK, 4.6f, LEAF);
  AddPile(stage, CardArt::Column(), EMPTY);
  AddCard(stage, CardInfo{9, Suit::DIAMONDS}, EMPTY - Vec2{COLUMN, 0});
  AddCard(stage, CardInfo{4, Suit::CLUBS}, EMPTY + Vec2{COLUMN, 0});
  AddCard(stage, {}, DECK);
  // As on Medium, the tap draws two cards.
  AddCard(stage, CardInfo{10, Suit::HEARTS}, DECK)
      .Fade(0, 0, 0)
      .Fade(1.1f, 1, 0.1f)
      .Move(1.1f, WINDOW - Vec2{0.45f * COLUMN, 0});
  Actor& king = AddCard(stage, CardInfo{KING, Suit::SPADES}, DECK).Fade(0, 0, 0).Fade(1.1f, 1, 0.1f);
  Actor& hand = AddHand(stage, HAND);
  // The tap at 0.9 comes just before the cards appear at 1.1, and the drag at 2.2 follows once
  // they are out, so these times have to be changed together.
  Tap(hand, 0.9f, king, DECK, WINDOW);
  Drag(hand, 2.2f, {king}, WINDOW, EMPTY);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddFoundationsPage(tutorial, LEAF);
  AddColumnsPage(tutorial, LEAF);
  AddStockPage(tutorial);
}

}  // namespace Solitaire
