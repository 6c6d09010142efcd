/*
 * Builds the two animated pages of the tutorial. On the first, three pads light up and a hand then
 * taps them in the same order; on the second, two pads light up together and two hands tap them.
 * All movements are scheduled in advance at fixed times, so the times of pads, hands and pages
 * must be kept in step by hand.
 */
#include "Games/Separate/EchoTones/EchoScene.h"
#include "Games/Separate/EchoTones/EchoTonesTexts.h"
#include "Games/Separate/EchoTones/Game.h"
#include "Games/Separate/EchoTones/Tile.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace EchoTones {
namespace {

constexpr int TILES = 4;
constexpr float TILE = 176, TILE_SPACING = 184;
constexpr float STEP = 0.65f;

Vec2 PlaceOnStage(int tile) { return PlaceOfTile(tile, TILES) * TILE_SPACING; }

// A pad, and its lit version at the same position.
struct Pad {
  Actor &resting, &lit;

  void Light(float at) const {
    // The two pictures swap at once, without a blend, and swap back after 0.4 seconds. STEP is
    // longer than that, which leaves 0.25 seconds of darkness between two pads.
    lit.Fade(at, 1, 0).Scale(at, 1.05f, 0.1f).Scale(at + 0.3f, 1, 0.1f).Fade(at + 0.4f, 0, 0);
    resting.Fade(at, 0, 0).Fade(at + 0.4f, 1, 0);
  }
};

std::vector<Pad> AddTiles(SceneObject& stage) {
  std::vector<Pad> pads;
  for (int n = 0; n < TILES; ++n) {
    Placement placement = At(CENTER, PlaceOnStage(n), {TILE, TILE});
    Actor& resting = Act(AddImage(stage, "Pad", placement, "art/echo-tones/pad", TILE_COLORS[n]));
    Color lit = Lerp(TILE_COLORS[n], Color{}, Tile::GLOW);
    pads.push_back({resting, Act(AddImage(stage, "Lit", placement, "art/echo-tones/pad-pressed", lit)).Fade(-1, 0)});
  }
  return pads;
}

Actor& AddHandThatComes(SceneObject& stage, int tile, float at) {
  return AddHand(stage, PlaceOnStage(tile)).Fade(-1, 0).Fade(at, 1);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  constexpr std::array TUNE{0, 3, 1};
  SceneObject& echo = AddTutorialPage(tutorial, EchoTonesTexts::ECHO, 5.8f);
  std::vector<Pad> pads = AddTiles(echo);
  for (float at = 0.5f; int tile : TUNE) pads[tile].Light(std::exchange(at, at + STEP));
  Actor& hand = AddHandThatComes(echo, TUNE[0], 2.5f);
  // The pads light up at 3.2, 3.85 and 4.5, each 0.1 seconds after its tap. The last one goes out
  // at 4.9, before the hand leaves.
  for (float at = 3.2f; int tile : TUNE) {
    hand.Move(at - 0.4f, PlaceOnStage(tile)).Tap(at - 0.1f);
    pads[tile].Light(std::exchange(at, at + STEP));
  }
  hand.Fade(5.2f, 0);

  SceneObject& pairs = AddTutorialPage(tutorial, EchoTonesTexts::PAIRS, 3.4f);
  std::vector<Pad> twoAtOnce = AddTiles(pairs);
  for (int tile : {0, 1}) {
    for (float at : {0.5f, 2.f}) twoAtOnce[tile].Light(at);
    AddHandThatComes(pairs, tile, 1.3f).Tap(1.9f).Fade(2.8f, 0);
  }
}

}  // namespace EchoTones
