/*
 * Turns a card into short text; numbers above 13 appear as digits, suits wrap around.
 */
#include "toolkit/cards/CardInfo.h"

std::string CardInfo::ToString() const {
  static constexpr const char* ranks[] = {"0", "A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"};
  std::string rank = number <= KING ? ranks[number] : std::to_string(number);
  return rank + "HDCS"[int(suit) % SUIT_COUNT];
}
