#pragma once

#include <optional>

#include "toolkit/cards/table/CardArt.h"
#include "toolkit/tutorial/TutorialPages.h"

// Cards on the pages of a tutorial. Those that are added later lie on top.
namespace CardTutorial {

// The distances between columns, and between the cards of a column, in canvas units.
constexpr float COLUMN = 104;
constexpr Vec2 DOWN{0, -36};
// Where the hand waits.
constexpr Vec2 HAND{200, -110};

// Adds a page whose stage is a table in the game's colour.
SceneObject& AddTablePage(SceneObject& tutorial, const StringaTradotta& text, float seconds, Color gameColor);
void AddPile(SceneObject& stage, const CardArt::Part& background, Vec2 place);
// Without a value, the card lies face down.
Actor& AddCard(SceneObject& stage, std::optional<CardInfo> card, Vec2 place);

// The hand moves to a card. At the time `at` it drags or taps the card, which then moves to another place.
void Drag(Actor& hand, float at, std::initializer_list<Ref<Actor>> cards, Vec2 from, Vec2 to);
void Tap(Actor& hand, float at, Actor& card, Vec2 from, Vec2 to);

// Add pages with the two rules that all solitaires share.
void AddFoundationsPage(SceneObject& tutorial, Color gameColor);
void AddColumnsPage(SceneObject& tutorial, Color gameColor);

}  // namespace CardTutorial
