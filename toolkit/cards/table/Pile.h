#pragma once

#include <span>
#include <vector>

#include "engine/core/SceneObject.h"
#include "toolkit/cards/table/Card.h"

// A place on the table and the cards that belong there. It knows no rules.
class Pile : public Component {
 public:
  // From the bottom to the top, including those in the hand until they are laid elsewhere. Updated by the table.
  std::vector<Ref<Card>> cards;

  // The place of its first card.
  Vec2 Place() const { return Object().LocalPosition().XY(); }
  // The number of cards from this one to the top; 0 if it is not in this pile.
  int CountFrom(const Card& card) const;
  std::span<const Ref<Card>> Top(int count) const { return std::span(cards).last(count); }
  // Whether any of its cards are held or still flying.
  bool IsLocked() const;
  // Whether a place is at most `reach` away along each axis.
  bool IsNear(Vec2 place, Vec2 reach) const;

  // Shows that its top cards can't be moved.
  void Shake(int count) const;
  // Marks it as the pile where the held cards would land.
  void Highlight(bool on);
  // Makes it and its top card glow while a hint refers to it.
  void HighlightBorder(bool on);

  // Hides cards that are completely covered, as their shadows and edges would add up.
  void OnAfterFrame() override;

 private:
  friend class CardTable;

  Ref<Sprite> aura, dropMark;
  Ref<Card> highlightedCard, lastHighlightedCard;
};

// The first foundation that is within `reach` of a held card; null if there is none.
const Pile* GetTouchedTargetPileIfAny(std::span<const Ref<Pile>> targetPiles, Vec2 place, Vec2 reach);

// Decides whether a held card is over a column. Anywhere below the column's first card counts, too.
struct ColumnReach {
  float verticalOffset = 0, horizontalDistance = 0;

  bool Holds(const Pile& column, Vec2 place) const {
    return place.y <= column.Place().y + verticalOffset && std::abs(place.x - column.Place().x) <= horizontalDistance;
  }
  // For two columns that would both accept the card. If they are equally near, the second one is chosen.
  static bool IsFirstNearer(const Pile& first, const Pile& second, Vec2 place) {
    return std::abs(first.Place().x - place.x) < std::abs(second.Place().x - place.x);
  }
};
