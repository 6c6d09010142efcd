#pragma once

#include <optional>

#include "toolkit/cards/table/CardArt.h"
#include "toolkit/tutorial/TutorialPages.h"

// Cards on the pages of a tutorial. What is added later lies on top.
namespace CardTutorial {

// In canvas units: between two columns, and between the cards of one.
constexpr float COLUMN = 104;
constexpr Vec2 DOWN{0, -36};
// Where the hand waits.
constexpr Vec2 HAND{200, -110};

// A page whose stage is a table of the game's colour.
SceneObject& AddTablePage(SceneObject& tutorial, const StringaTradotta& text, float seconds, Color gameColor);
void AddPile(SceneObject& stage, const CardArt::Part& background, Vec2 place);
// Face down without a value.
Actor& AddCard(SceneObject& stage, std::optional<CardInfo> card, Vec2 place);

// The hand goes to a card, and from that moment on drags it or taps it, so that it goes to another place.
void Drag(Actor& hand, float at, std::initializer_list<Ref<Actor>> cards, Vec2 from, Vec2 to);
void Tap(Actor& hand, float at, Actor& card, Vec2 from, Vec2 to);

// The two rules that all solitaires share.
void AddFoundationsPage(SceneObject& tutorial, Color gameColor);
void AddColumnsPage(SceneObject& tutorial, Color gameColor);

}  // namespace CardTutorial
