#include "Games/Separate/93_FREECELL/Game.h"
#include "toolkit/cards/table/CardTutorial.h"

namespace Freecell {
namespace {

using namespace CardTutorial;

constexpr Color LAGOON = Hex(0x6DCEE1);

constexpr StringaTradotta PARK{
    .english = "Each free cell holds one card. Tapped cards that fit nowhere go there.",
    .german = "Jede Zelle fasst eine Karte. Was nirgends passt, geht beim Antippen dorthin.",
    .french = "Chaque cellule garde une carte. Une carte touchée sans autre place y va.",
    .italian = "Ogni cella tiene una carta. Lì va la carta toccata che non trova posto.",
    .spanish = "Cada celda guarda una carta. Ahí va la que tocas si no encaja en otro sitio.",
    .portuguese = "Cada célula guarda uma carta. Se a que tocas não couber, vai para lá."};
constexpr StringaTradotta EMPTY{.english = "Any card may start an empty column. Every deal can be won!",
                                .german = "Jede Karte darf eine leere Spalte beginnen. Jedes Spiel geht auf!",
                                .french = "Toute carte peut ouvrir une colonne vide. Chaque donne se gagne !",
                                .italian = "Ogni carta può aprire una colonna vuota. Ogni partita si può vincere!",
                                .spanish = "Cualquier carta abre una columna vacía. ¡Toda partida se puede ganar!",
                                .portuguese = "Qualquer carta abre uma coluna vazia. Todos os jogos têm solução!"};

void AddFreeCellPage(SceneObject& tutorial) {
  constexpr Vec2 CELL{-2 * COLUMN, 105}, FOUNDATION{2 * COLUMN, 105}, CASCADE{0, -50};
  SceneObject& stage = AddTablePage(tutorial, PARK, 4.4f, LAGOON);
  for (float i : {0.f, 1.f}) AddPile(stage, CardArt::Cell(), CELL + Vec2{i * COLUMN, 0});
  AddPile(stage, CardArt::Foundation(Suit::SPADES), FOUNDATION);
  AddPile(stage, CardArt::Column(), CASCADE);
  Actor& ace = AddCard(stage, CardInfo{1, Suit::SPADES}, CASCADE);
  Actor& queen = AddCard(stage, CardInfo{12, Suit::HEARTS}, CASCADE + DOWN);
  Actor& hand = AddHand(stage, HAND);
  Tap(hand, 0.9f, queen, CASCADE + DOWN, CELL);
  Tap(hand, 2.6f, ace, CASCADE, FOUNDATION);
}

void AddEmptyColumnPage(SceneObject& tutorial) {
  constexpr Vec2 FULL{-0.7f * COLUMN, 90}, FREE{0.7f * COLUMN, 90};
  SceneObject& stage = AddTablePage(tutorial, EMPTY, 3.4f, LAGOON);
  AddPile(stage, CardArt::Column(), FREE);
  AddCard(stage, CardInfo{2, Suit::CLUBS}, FULL);
  Actor& six = AddCard(stage, CardInfo{6, Suit::DIAMONDS}, FULL + DOWN);
  Actor& five = AddCard(stage, CardInfo{5, Suit::SPADES}, FULL + DOWN * 2);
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
