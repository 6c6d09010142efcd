#pragma once

#include <string>
#include <vector>

#include "engine/draw/Sprite.h"
#include "toolkit/cards/CardInfo.h"

// How a playing card is put together from its pictures, on the table and in tutorials alike.
namespace CardArt {

// All measures here are in the units of the pictures.
constexpr Vec2 SIZE{250, 350};

struct Part {
  std::string picture;
  // Relative to the middle of the card.
  Vec2 place{};
  Vec2 size = SIZE;
  Color color{};
};

Part Shadow();
Part Border();
Part Back();
Part Aura();
// The plain front, followed by everything that is printed on it.
std::vector<Part> Face(CardInfo card);

// The backgrounds of piles, which are visible when these are empty.
Part Column();
Part Cell();
Part Foundation(Suit suit);

// Adds a part at a scale of 100 picture units to one unit of the parent. Later parts lie over earlier ones.
Sprite& AddPart(SceneObject& parent, const Part& part);

}  // namespace CardArt
