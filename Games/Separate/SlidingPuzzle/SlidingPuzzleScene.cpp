#include "Games/Separate/SlidingPuzzle/SlidingPuzzleScene.h"
#include "Games/Separate/SlidingPuzzle/Game.h"

#include "Games/Separate/SlidingPuzzle/SlidingPuzzleGameController.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Canvas.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace SlidingPuzzle {
namespace {

// Lengths are in canvas units, and the tilt is in degrees. The board and the small picture are placed relative to the
// centre of the area below the frame's bar.
constexpr float BAR = 120;
constexpr Vec2 BOARD{0, -208}, REFERENCE{0, 364};
constexpr Vec2 FRAME{720, 730}, OPENING{640, 632}, OPENING_IN_FRAME{0, 11};
constexpr float REFERENCE_SIZE = 344, REFERENCE_MARGIN = 14, REFERENCE_TILT = 2;
// The scale of effects on the canvas, as their sizes are in world units.
constexpr float EFFECT_SCALE = 133;

std::vector<Picture> Scenes(std::initializer_list<std::string> names) {
  std::vector<Picture> pictures;
  for (const std::string& name : names) pictures.push_back(FindPicture("art/scenes/" + name));
  return pictures;
}

// Easy pictures have a large subject in the middle, hard ones have small details everywhere.
void SetGames(SlidingPuzzleGameController& game) {
  game.EasyGame = {{3, 3},
                   Scenes({"lighthouse", "cat-family", "library-owl", "dragon-garden", "bicycle-workshop",
                           "space-station", "fruit-still-life", "treehouse"})};
  game.MediumGame = {{4, 4},
                     Scenes({"baking-day", "balloon-festival", "farm-harvest", "greenhouse", "mountain-train",
                             "winter-village", "toy-room", "coral-reef"})};
  game.HardGame = {{5, 5},
                   Scenes({"beach-from-above", "castle-fair", "desert-caravan", "evening-street", "harbour-town",
                           "jungle-river", "market", "patchwork-quilt"})};
}

// Adds the small picture, which looks like a photograph.
Image& AddReference(SceneObject& area) {
  Image& card =
      AddImage(area, "Reference", At(CENTER, REFERENCE, {REFERENCE_SIZE, REFERENCE_SIZE}), "kit/card", Look::CARD);
  card.picture = card.picture.Scaled(0.4f);
  card.Object().SetLocalAngle(REFERENCE_TILT);
  return AddElement(card.Object(), "Picture", Filling(Borders{1, 1, 1, 1} * REFERENCE_MARGIN)).Add<Image>();
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<SlidingPuzzleGameController>();
  SetGames(game);
  SceneObject& area = AddElement(AddSafeArea(AddCanvas(root, "Canvas").Object()), "Middle", Filling({.top = BAR}));
  game.ImageReference = AddReference(area);

  SceneObject& well = AddBoard(area, BOARD);
  game.GameHolder = AddElement(well, "Pieces", Filling());
  game.winImage = AddBox(well, "FinalImage", Filling(), Color{}.WithAlpha(0));
  game.winImage->Object().SetActive(false);
  game.InvisibleBarrier = AddElement(area, "InvisibleBarrier", Filling()).Add<TouchArea>().Object();

  game.winParticles = AddElement(area, "Confetti", At(CENTER, BOARD, {}));
  game.winParticles->SetLocalScale(EFFECT_SCALE);
  game.winParticles->Add<Particles>(Effects::Confetti());
  game.winParticles->SetActive(false);

  Clip slide = FindClip("SlidingPuzzle/sounds/slide");
  game.Slide = {.sound = {slide}, .randomPitch = 0.03f};
  game.InvalidMove = {.sound = {FindClip("SlidingPuzzle/sounds/stuck")}};
  game.winSFX = {.sound = {FindClip("sounds/victory")}};
}

SceneObject& AddBoard(SceneObject& parent, Vec2 position) {
  SceneObject& board = AddElement(parent, "Board", At(CENTER, position, FRAME));
  SceneObject& well = AddBox(board, "Well", At(CENTER, OPENING_IN_FRAME, OPENING), Look::LINE).Object();
  AddImage(board, "Frame", Filling(), "art/sliding-puzzle/frame").catchesTouches = false;
  return well;
}

}  // namespace SlidingPuzzle
