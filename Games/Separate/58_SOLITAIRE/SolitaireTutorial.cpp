#include "Games/Separate/58_SOLITAIRE/Game.h"
#include "toolkit/cards/table/CardTutorial.h"

namespace Solitaire {
namespace {

using namespace CardTutorial;

constexpr Color LEAF = Hex(0x7ECB76);

constexpr StringaTradotta STOCK{.english = "Tap the stock for new cards. Only kings may start an empty column.",
                                .german = "Tippe auf den Stapel für neue Karten. Leere Spalten beginnt nur ein König.",
                                .french = "Touche la pioche pour tirer. Seul un roi ouvre une colonne vide.",
                                .italian = "Tocca il mazzo per pescare. Solo un re apre una colonna vuota.",
                                .spanish = "Toca el mazo para robar. Solo un rey abre una columna vacía.",
                                .portuguese = "Toca no baralho para tirar cartas. Só um rei abre uma coluna vazia."};

void AddStockPage(SceneObject& tutorial) {
  constexpr Vec2 DECK{1.5f * COLUMN, 100}, WINDOW{0.4f * COLUMN, 100}, EMPTY{-0.5f * COLUMN, -70};
  SceneObject& stage = AddTablePage(tutorial, STOCK, 4.6f, LEAF);
  AddPile(stage, CardArt::Column(), EMPTY);
  AddCard(stage, CardInfo{9, Suit::DIAMONDS}, EMPTY - Vec2{COLUMN, 0});
  AddCard(stage, CardInfo{4, Suit::CLUBS}, EMPTY + Vec2{COLUMN, 0});
  AddCard(stage, {}, DECK);
  Actor& king = AddCard(stage, CardInfo{KING, Suit::SPADES}, DECK).Fade(0, 0, 0).Fade(1.1f, 1, 0.1f);
  Actor& hand = AddHand(stage, HAND);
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
