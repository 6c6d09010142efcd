#include "Games/Separate/58_SOLITAIRE/Game.h"
#include "toolkit/cards/table/CardTutorial.h"

namespace Solitaire {
namespace {

using namespace CardTutorial;

constexpr Color LEAF = Hex(0x7ECB76);

constexpr StringaTradotta STOCK{.english = "Tap the stock for new cards. You can only play the one on top.",
                                .german = "Tippe auf den Stapel für neue Karten. Nur die oberste ist spielbar.",
                                .french = "Touche la pioche pour piocher. Seule la carte du dessus se joue.",
                                .italian = "Tocca il mazzo per pescare. Si gioca solo la carta in cima.",
                                .spanish = "Toca el mazo para robar. Solo puedes jugar la carta de encima.",
                                .portuguese = "Toca no baralho para tirar cartas. Só podes jogar a de cima."};

void AddStockPage(SceneObject& tutorial) {
  constexpr Vec2 DECK{1.5f * COLUMN, 100}, WINDOW{0.4f * COLUMN, 100}, EMPTY{-0.5f * COLUMN, -70};
  SceneObject& stage = AddTablePage(tutorial, STOCK, 4.6f, LEAF);
  AddPile(stage, CardArt::Column(), EMPTY);
  AddCard(stage, CardInfo{9, Suit::DIAMONDS}, EMPTY - Vec2{COLUMN, 0});
  AddCard(stage, CardInfo{4, Suit::CLUBS}, EMPTY + Vec2{COLUMN, 0});
  AddCard(stage, {}, DECK);
  // The stock gives more than one card at once.
  AddCard(stage, CardInfo{10, Suit::HEARTS}, DECK)
      .Fade(0, 0, 0)
      .Fade(1.1f, 1, 0.1f)
      .Move(1.1f, WINDOW - Vec2{0.45f * COLUMN, 0});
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
