/*
 * Builds the two tutorial pages of the card game, one for a pair and one for a miss. AddPage lays
 * out six cards face down, schedules when two of them show their fronts and what becomes of them,
 * and lets a hand tap them on the same schedule. All times count on the page's own timeline, so a
 * changed constant moves the hand and the cards together.
 */
#include <fmt/format.h>

#include "Games/Separate/MemoryPairs/Game.h"
#include "Games/Separate/MemoryPairs/MemoryPairsTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Memory {
namespace {

constexpr Vec2 CARD{140, 140}, PICTURE{106, 106};
constexpr float DISTANCE = 160;
// The order is mirrored: card i matches card 5 - i.
constexpr std::array PICTURES{"animals/fox", "fruit/pear", "toys/duck", "toys/duck", "fruit/pear", "animals/fox"};
// In seconds.
constexpr float FIRST_TAP = 0.8f, SECOND_TAP = 1.8f, OUTCOME = 3, END = 4.4f;

// Three columns and two rows around the centre: card 0 is at (-160, 80), and card 5 at (160, -80).
Vec2 PlaceOf(int card) { return Vec2{float(card % 3 - 1), 0.5f - float(card / 3)} * DISTANCE; }

void AddPage(SceneObject& tutorial, const StringaTradotta& text, int first, int second) {
  SceneObject& stage = AddTutorialPage(tutorial, text, END);
  AddImage(stage, "Table", Filling(), "kit/round-24", Look::RED.ground);
  // The string_view compares the characters; two plain pointers would be compared as addresses.
  bool isPair = std::string_view(PICTURES[first]) == PICTURES[second];
  for (int i = 0; i < int(PICTURES.size()); ++i) {
    SceneObject& card = AddImage(stage, "Card", At(CENTER, PlaceOf(i), CARD), "art/memory-pairs/back").Object();
    if (i != first && i != second) continue;
    SceneObject& front = AddImage(card, "Front", Filling(), "art/memory-pairs/front").Object();
    AddImage(front, "Picture", At(CENTER, {}, PICTURE), fmt::format("art/pictures/{}", PICTURES[i]));
    Act(front).Appear((i == first ? FIRST_TAP : SECOND_TAP) + 0.15f);
    if (isPair) {
      Act(card).Scale(OUTCOME, 1.15f).Scale(OUTCOME + 0.3f, 0);
    } else {
      // Only the front fades, so the back beneath it shows again.
      Act(front).Fade(OUTCOME, 0);
    }
  }
  constexpr Vec2 BESIDE_PICTURE{30, -40}, AWAY{230, -150};
  AddHand(stage, AWAY)
      .Move(FIRST_TAP - 0.4f, PlaceOf(first) + BESIDE_PICTURE, 0.4f)
      .Tap(FIRST_TAP)
      .Move(SECOND_TAP - 0.4f, PlaceOf(second) + BESIDE_PICTURE, 0.4f)
      .Tap(SECOND_TAP)
      .Fade(SECOND_TAP + 0.4f, 0);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddPage(tutorial, MemoryPairsTexts::PAIR, 0, 5);
  AddPage(tutorial, MemoryPairsTexts::MISS, 1, 2);
}

}  // namespace Memory
