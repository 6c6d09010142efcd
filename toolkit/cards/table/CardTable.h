#pragma once

#include <array>
#include <functional>

#include "engine/draw/Particles.h"
#include "engine/sound/AudioClip.h"
#include "toolkit/cards/table/CardArt.h"
#include "toolkit/cards/table/Pile.h"
#include "toolkit/touch/LastTap.h"

// The 52 cards of a solitaire and the piles that they lie on, as they are seen and heard.
//
// The rules make a move at once, on their own values. Then the game lays out all piles again, and whichever card is not
// where it belongs sets off. So no animation holds any state of the game, and each may be cut short by the next.
//
// Places are in units of the world, from the middle of the table's upper edge.
class CardTable : public Component {
 public:
  // ---- Building ----

  // The table stands in a game of its own camera, which sees so much of it.
  static constexpr float WIDTH = 4.4f;
  static CardTable& Build(SceneObject& root, float cardWidth, float moveDuration);
  // Without a picture it is seen only by its cards.
  Pile& AddPile(std::string name, Vec2 place, const std::optional<CardArt::Part>& background);

  Vec2 CardSize() const { return cardSize; }
  // Lines the table up with the frame's bar, whose lower edge is at this height of the world.
  void AdjustYOffset(float barY);
  Vec2 PlaceOf(const SceneObject& object) const { return Object().ToLocal(object.Position()).XY(); }
  // Between the open cards of a column, and the hidden ones: a little more on screens that have the room.
  static float VerticalDistance(float plain);
  static float HiddenDistance(float plain);

  // ---- Cards ----

  Card& GetCard(CardInfo info) const { return *cardObjects[int(info.suit) * KING + info.number - 1]; }
  // Any card is in the hand or in the air.
  bool IsLocked() const;

  struct Spot {
    // From the pile's place.
    Vec2 offset{};
    bool isRevealed = true;
  };
  // These cards belong on the pile now, each on the spot of its index. Cards in the hand stay there.
  void Lay(Pile& pile, std::span<const CardInfo> cards, const std::function<Spot(int)>& spotOf);
  void Stack(Pile& pile, std::span<const CardInfo> cards) {
    Lay(pile, cards, [](int) { return Spot(); });
  }
  // Takes all cards off the table. When they are laid, they fly in from a place: those given here one after the
  // other, the rest at once.
  void PrepareDeal(std::span<const CardInfo> dealt, Vec2 from);
  // The sounds of the deal, until its last card lies.
  Routine DealRoutine(int cardCount);

  // ---- Touches ----

  // Where the finger is; and the same only in the frame in which it comes down, not on the interface.
  Vec2 Finger() const;
  std::optional<Vec2> NewTouch() const;
  // The topmost card under a new touch. None for the second half of a double tap: that is meant for the card which
  // the first half has sent away, not for the one below.
  Card* TouchedCard(Vec2 place) const;
  // Marks one pile as where the held cards would land, or none.
  void Highlight(Pile* pile);

  // ---- Sounds and the win ----

  Clip moveCardSound, smallMoveCardSound, flipCardSound, undoSound;
  // A card has reached its foundation: the higher it is, the higher the note.
  void PlayMoveToTarget(CardInfo card) const;
  void CelebrateWin();

 private:
  friend class Hand;
  // Of the whole table: over the game's own buttons.
  static constexpr int TABLE_ORDER = 1;
  // On the table.
  static constexpr int PILE_ORDER = 0, LYING_ORDER = 10, HELD_ORDER = 1 << 29, EFFECT_ORDER = 1 << 30;

  Vec2 cardSize;
  std::array<Ref<Card>, DECK_SIZE> cardObjects;
  std::vector<Ref<Pile>> piles;
  Ref<Pile> highlightedPile;
  Ref<Particles> winEffect;
  Clip moveToTargetSound, winGameSound;
  // Grows with every flight, so that a later one passes over an earlier one.
  int flightOrder = 1000;
  LastTap lastTap;
};
