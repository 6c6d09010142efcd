/*
 * Names the five looks that a letter can have, and offers the function that builds a tile with one
 * of them.
 */
#pragma once

#include "Games/Separate/74_WORDLE/WordleController.h"
#include "toolkit/look/Look.h"

namespace Wordle {

// Shared by the board and the lessons of the tutorial.
constexpr float SECONDS_BETWEEN_TILES = 0.2f;

constexpr LetterState EMPTY{.fillColor = Look::CARD, .outlineColor = Look::LINE, .isFlat = true};
constexpr LetterState OCCUPIED{.fillColor = Look::CARD};
constexpr LetterState CORRECT{.fillColor = Look::SUCCESS};
// The dot sets this look apart from CORRECT without relying on colour, as both are raised.
constexpr LetterState WRONG_SPOT{.fillColor = Look::PRIMARY, .hasDot = true};
constexpr LetterState INCORRECT{.fillColor = Look::LINE, .isFlat = true};

Tile& AddTile(SceneObject& parent, const Placement& placement, const LetterState& state);

}  // namespace Wordle
