#pragma once

#include <cstdint>
#include <functional>
#include <string>

enum class Suit : std::uint8_t { HEARTS, DIAMONDS, CLUBS, SPADES };
inline constexpr int SUIT_COUNT = 4;
inline constexpr int KING = 13;
inline constexpr int DECK_SIZE = 52;

// One playing card as a value: ace is 1, king is 13.
struct CardInfo {
  std::uint8_t number = 0;
  Suit suit = Suit::HEARTS;

  constexpr bool operator==(const CardInfo&) const = default;
  constexpr bool IsRed() const { return suit <= Suit::DIAMONDS; }
  constexpr int GetHashCode() const { return int(suit) + 4 * number; }
  // The rank and the suit's letter, such as 10H or QS.
  std::string ToString() const;
};

constexpr bool OppositeSuit(CardInfo a, CardInfo b) { return a.IsRed() != b.IsRed(); }

// Whether `card` may lie on `other` in a descending column of alternating colours.
constexpr bool CanFollow(CardInfo card, CardInfo other) {
  return other.number == card.number + 1 && OppositeSuit(card, other);
}

template <>
struct std::hash<CardInfo> {
  std::size_t operator()(CardInfo card) const { return std::size_t(card.GetHashCode()); }
};
