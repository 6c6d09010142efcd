#pragma once

#include <array>
#include <functional>

#include "engine/draw/Particles.h"
#include "engine/sound/AudioClip.h"
#include "toolkit/cards/table/CardArt.h"
#include "toolkit/cards/table/Pile.h"
#include "toolkit/touch/LastTap.h"

// The 52 cards of a solitaire and the piles that they lie on, with their animations and sounds.
//
// The rules make a move at once, in their own data. Then the game lays out all piles again, and every card that is not
// where it belongs starts to move there. So animations contain no state of the game, and each one can be interrupted by
// the next.
//
// Places are in units of the world, relative to the middle of the table's upper edge.
class CardTable : public Component {
 public:
  // ---- Building ----

  // Build also adds a camera, which sees at least this width of the table.
  static constexpr float WIDTH = 4.4f;
  static CardTable& Build(SceneObject& root, float cardWidth, float moveDuration);
  // Without a background, an empty pile is invisible.
  Pile& AddPile(std::string name, Vec2 place, const std::optional<CardArt::Part>& background);

  Vec2 CardSize() const { return cardSize; }
  // Aligns the table with the frame's bar, whose lower edge is at the height `barY` in the world.
  void AdjustYOffset(float barY);
  Vec2 PlaceOf(const SceneObject& object) const { return Object().ToLocal(object.Position()).XY(); }
  // The distances between face-up cards and between face-down cards in a column. They are slightly larger on tall
  // screens.
  static float VerticalDistance(float plain);
  static float HiddenDistance(float plain);

  // ---- Cards ----

  Card& GetCard(CardInfo info) const { return *cardObjects[int(info.suit) * KING + info.number - 1]; }
  // Whether any card is held or flying.
  bool IsLocked() const;

  struct Spot {
    // Relative to the pile's place.
    Vec2 offset{};
    bool isRevealed = true;
  };
  // Makes these the cards of the pile, each at the spot for its index. Cards of the pile that are held stay in the
  // hand.
  void Lay(Pile& pile, std::span<const CardInfo> cards, const std::function<Spot(int)>& spotOf);
  void Stack(Pile& pile, std::span<const CardInfo> cards) {
    Lay(pile, cards, [](int) { return Spot(); });
  }
  // Takes all cards off the table. When they are laid, they fly in from `from`: those in `dealt` one after the other,
  // the rest at once.
  void PrepareDeal(std::span<const CardInfo> dealt, Vec2 from);
  // Plays the sounds of the deal, and ends when the last card has landed.
  Routine DealRoutine(int cardCount);

  // ---- Touches ----

  // The place of the finger. NewTouch only returns it in the frame in which the finger goes down, and not if it is on
  // the interface.
  Vec2 Finger() const;
  std::optional<Vec2> NewTouch() const;
  // The topmost card under a new touch. Null for the second half of a double tap, which is meant for the card that the
  // first half has sent away, not for the one below.
  Card* TouchedCard(Vec2 place) const;
  // Marks the pile where the held cards would land; null for none.
  void Highlight(Pile* pile);

  // ---- Sounds and the win ----

  Clip moveCardSound, smallMoveCardSound, flipCardSound, undoSound;
  // For a card that has reached its foundation. Higher cards get higher notes.
  void PlayMoveToTarget(CardInfo card) const;
  void CelebrateWin();

 private:
  friend class Hand;
  // The order of the whole table, above the game's own buttons.
  static constexpr int TABLE_ORDER = 1;
  // Orders within the table.
  static constexpr int PILE_ORDER = 0, LYING_ORDER = 10, HELD_ORDER = 1 << 29, EFFECT_ORDER = 1 << 30;

  Vec2 cardSize;
  std::array<Ref<Card>, DECK_SIZE> cardObjects;
  std::vector<Ref<Pile>> piles;
  Ref<Pile> highlightedPile;
  Ref<Particles> winEffect;
  Clip moveToTargetSound, winGameSound;
  // Increases with every flight, so that later cards fly over earlier ones.
  int flightOrder = 1000;
  LastTap lastTap;
};
