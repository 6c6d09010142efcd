/*
 * Fills the tutorial with its pages in the order of the calls in BuildTutorial: foundations,
 * columns, free cells, empty column. The last two are composed here from piles and cards on a
 * stage, where a hand then taps or drags them.
 */
#include "Games/Separate/93_FREECELL/FreecellTexts.h"
#include "Games/Separate/93_FREECELL/Game.h"
#include "toolkit/cards/table/CardTutorial.h"

namespace Freecell {
namespace {

using namespace CardTutorial;

constexpr Color LAGOON = Hex(0x6DCEE1);

void AddFreeCellPage(SceneObject& tutorial) {
  constexpr Vec2 CELL{-2 * COLUMN, 105}, FOUNDATION{2 * COLUMN, 105}, CASCADE{0, -50};
  SceneObject& stage = AddTablePage(tutorial, FreecellTexts::PARK, 4.4f, LAGOON);
  for (float i : {0.f, 1.f}) AddPile(stage, CardArt::Cell(), CELL + Vec2{i * COLUMN, 0});
  AddPile(stage, CardArt::Foundation(Suit::SPADES), FOUNDATION);
  AddPile(stage, CardArt::Column(), CASCADE);
  Actor& ace = AddCard(stage, CardInfo{1, Suit::SPADES}, CASCADE);
  Actor& queen = AddCard(stage, CardInfo{12, Suit::HEARTS}, CASCADE + DOWN);
  Actor& hand = AddHand(stage, HAND);
  // The queen covers the ace, so her tap has the earlier time, 0.9 against 2.6. The ace can go to
  // its foundation once she lies in the left cell.
  Tap(hand, 0.9f, queen, CASCADE + DOWN, CELL);
  Tap(hand, 2.6f, ace, CASCADE, FOUNDATION);
}

void AddEmptyColumnPage(SceneObject& tutorial) {
  constexpr Vec2 FULL{-0.7f * COLUMN, 90}, FREE{0.7f * COLUMN, 90};
  SceneObject& stage = AddTablePage(tutorial, FreecellTexts::EMPTY, 3.4f, LAGOON);
  AddPile(stage, CardArt::Column(), FREE);
  AddCard(stage, CardInfo{2, Suit::CLUBS}, FULL);
  Actor& six = AddCard(stage, CardInfo{6, Suit::DIAMONDS}, FULL + DOWN);
  Actor& five = AddCard(stage, CardInfo{5, Suit::SPADES}, FULL + DOWN * 2);
  // The drag starts at the six, and the five on top of it comes along, while the two stays behind.
  Drag(AddHand(stage, HAND), 0.9f, {six, five}, FULL + DOWN, FREE);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddFoundationsPage(tutorial, LAGOON);
  AddColumnsPage(tutorial, LAGOON);
  AddFreeCellPage(tutorial);
  AddEmptyColumnPage(tutorial);
}

}  // namespace Freecell
