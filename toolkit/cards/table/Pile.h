#pragma once

#include <span>
#include <vector>

#include "engine/core/SceneObject.h"
#include "toolkit/cards/table/Card.h"

// A place on the table and the cards that belong there. It knows no rules.
class Pile : public Component {
 public:
  // The lowest first. Those in the hand are among them until they land elsewhere. The table keeps this.
  std::vector<Ref<Card>> cards;

  // Of its lowest card.
  Vec2 Place() const { return Object().LocalPosition().XY(); }
  // How many of its cards are this one or lie on it; 0 when it is not here.
  int CountFrom(const Card& card) const;
  std::span<const Ref<Card>> Top(int count) const { return std::span(cards).last(count); }
  // Cards are taken from it or still land on it.
  bool IsLocked() const;
  // Whether a place is at most so far away along each axis.
  bool IsNear(Vec2 place, Vec2 reach) const;

  // Its top cards have nowhere to go.
  void Shake(int count) const;
  // Marks it as where the held cards would land.
  void Highlight(bool on);
  // Makes it and its top card glow, while a hint speaks of it.
  void HighlightBorder(bool on);

  // Of a stack only the top is drawn, or shadows and edges would add up.
  void OnAfterFrame() override;

 private:
  friend class CardTable;

  Ref<Sprite> aura, dropMark;
  Ref<Card> highlightedCard, lastHighlightedCard;
};

// Of the foundations, the first that a held card has come so near to.
const Pile* GetTouchedTargetPileIfAny(std::span<const Ref<Pile>> targetPiles, Vec2 place, Vec2 reach);

// When the place of a held card counts as over a column: anywhere below its head, too.
struct ColumnReach {
  float verticalOffset = 0, horizontalDistance = 0;

  bool Holds(const Pile& column, Vec2 place) const {
    return place.y <= column.Place().y + verticalOffset && std::abs(place.x - column.Place().x) <= horizontalDistance;
  }
  // Of two columns that both would take the card; the second when they are equally near.
  static bool IsFirstNearer(const Pile& first, const Pile& second, Vec2 place) {
    return std::abs(first.Place().x - place.x) < std::abs(second.Place().x - place.x);
  }
};
