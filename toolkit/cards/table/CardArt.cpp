/*
 * Describes cards and pile backgrounds as lists of pictures with places, sizes and colours. Those
 * functions return plain values in picture units; AddPart alone converts the units and adds a
 * sprite to the scene.
 */
#include "toolkit/cards/table/CardArt.h"

#include <fmt/format.h>

#include "engine/core/SceneObject.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/SceneBuilding.h"

namespace CardArt {
namespace {

constexpr int JACK = 11;
constexpr const char* SUITS[] = {"hearts", "diamonds", "clubs", "spades"};
constexpr const char* COURT[] = {"jack", "queen", "king"};

}  // namespace

Part Shadow() { return {.picture = "art/cards/shadow", .size = {298, 398}}; }
Part Border() { return {.picture = "art/cards/border", .color = Look::LINE}; }
Part Back() { return {"art/cards/back"}; }
// Starts out transparent, so it is invisible until Glow raises its alpha. It reaches 40 units
// beyond the card on each side.
Part Aura() { return {.picture = "art/cards/aura", .size = {330, 430}, .color = Look::PRIMARY.WithAlpha(0)}; }
Part Column() { return {"art/cards/pile-column"}; }
Part Cell() { return {"art/cards/pile-cell"}; }
Part Foundation(Suit suit) { return {fmt::format("art/cards/pile-{}", SUITS[int(suit)])}; }

std::vector<Part> Face(CardInfo card) {
  Color ink = card.IsRed() ? Look::RED.text : Look::INK;
  std::string suit = fmt::format("art/cards/suit-{}", SUITS[int(card.suit)]);
  Part middle{suit, {0, -39}, {150, 150}};
  // Court cards replace the large suit in the middle: a queen is 12 - 11 = 1 in COURT. Numbers
  // must not exceed 13, where that array ends.
  if (card.number >= JACK) {
    middle = {fmt::format("art/cards/court-{}", COURT[card.number - JACK]), {0, -37}, {211, 230}, ink};
  }
  // The front must come first, as later parts cover earlier ones. Ranks have two digits in the
  // names, so an ace uses rank-01.
  return {{"art/cards/front"},
          {fmt::format("art/cards/rank-{:02}", card.number), {-70, 127}, {88, 73}, ink},
          {suit, {76, 127}, {64, 64}},
          middle};
}

Sprite& AddPart(SceneObject& parent, const Part& part) {
  constexpr float UNIT = Sprite::UNITS_PER_WORLD_UNIT;
  return AddSprite(parent, "Part", part.picture,
                   {.size = part.size / UNIT, .color = part.color, .place = part.place / UNIT});
}

}  // namespace CardArt
