/*
 * Builds the game screen as a tree of objects and hands the controller the parts it works with.
 * Build starts with the camera, the controller and the canvas, hangs the drawing, the word row and
 * the keyboard below them, and finally assigns effects, colours and sounds. The figure comes from
 * the positions at the top: AddFigure turns the balloon table into one stage object per entry, and
 * AddBalloon computes its place, tilt and string.
 */
#include "Games/Separate/76_HANGMAN/HangmanScene.h"

#include <cmath>
#include <numbers>

#include "Games/Separate/76_HANGMAN/Game.h"
#include "Games/Separate/76_HANGMAN/HangmanController.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace Hangman {
namespace {

// In canvas units. MEADOW_Y and WORD_Y are relative to the centre of the area between the frame's bar and the row with
// the hint button.
constexpr Vec2 MEADOW{690, 530};
constexpr float MEADOW_Y = 48, WORD_Y = -295;
constexpr float LETTER_SIZE = 58;

// The height of Vello's feet above the meadow's lower edge. All positions below are relative to his feet.
constexpr float FEET_Y = 48;
constexpr Vec2 SHADOW{92, 18};
constexpr Vec2 BODY{170, 190}, HEAD_PLACE{0, 168}, HAND{62, 166};
constexpr Vec2 BALLOON{88, 112}, EMPTY_PLACE{72, 92};
// The balloons are arranged on an arc.
constexpr Vec2 ARC_MIDDLE{0, 120};
constexpr float ARC_RADIUS = 270;
struct Balloon {
  float degreesToTheRight;
  Color color;
};
// The order here becomes the order of Drawing::stages: the outermost pair first, then inwards,
// with the top balloon last. Code that picks stages by index, as the tutorial does, depends on it.
constexpr std::array<Balloon, BALLOON_COUNT> BALLOONS{{{-57, Look::PRIMARY},
                                                       {57, Look::BLUE.piece},
                                                       {-38, Look::MORE_PLAYERS[2]},
                                                       {38, Look::MORE_PLAYERS[5]},
                                                       {-19, Look::MORE_PLAYERS[4]},
                                                       {19, Look::MORE_PLAYERS[3]},
                                                       {0, Look::RED.piece}}};
constexpr float STRING_SAG = 50;
constexpr Color PLACE_OF_BALLOON = Hex(0xFFFCF5, 0.6f);

constexpr Vec2 STRIKE{78, 7};
constexpr float STRIKE_ANGLE = 56;

// A pale shape marks the place of each missing balloon, so that the player can count the remaining tries.
SceneObject& AddBalloon(SceneObject& figure, const Balloon& balloon) {
  float radians = balloon.degreesToTheRight * std::numbers::pi_v<float> / 180;
  // The angle is measured from straight up, so the sine gives x and the cosine y. At 0 degrees the
  // balloon's middle is {0, 120 + 270}, or {0, 390}.
  Vec2 outwards{std::sin(radians), std::cos(radians)};
  Vec2 middle = ARC_MIDDLE + outwards * ARC_RADIUS;
  // The top balloon has 0 degrees, which is not above 0, so it shares the hand at -HAND.x with the
  // balloons on the left.
  Vec2 hand{balloon.degreesToTheRight > 0 ? HAND.x : -HAND.x, HAND.y};
  // A balloon leans half as far as it stands aside, 28.5 degrees for the one at 57. `down` below
  // uses the same half angle, so the string meets the balloon at its lower end.
  float tilt = -balloon.degreesToTheRight / 2;

  // The place is a child of the figure and not of the returned stage, so it stays when the stage
  // is hidden.
  Image& place =
      AddImage(figure, "Place", At(CENTER, middle, EMPTY_PLACE), "art/hangman/balloon-flat", PLACE_OF_BALLOON);
  place.Object().SetLocalAngle(tilt);
  // Without this, the place of a later balloon would come after the earlier balloons in the order
  // of siblings.
  place.Object().SetAsFirstSibling();

  // The stage has its origin in the hand, so the string starts at {0, 0} and the other positions
  // need `- hand`.
  SceneObject& stage = AddElement(figure, "Balloon", At(CENTER, hand, {}));
  auto& string = AddElement(stage, "String", At(CENTER, {}, {})).Add<Polyline>();
  Vec2 down = -Vec2{std::sin(radians / 2), std::cos(radians / 2)};
  Vec2 knot = middle - hand + down * (BALLOON.y / 2 - 4), sag = knot + down * STRING_SAG;
  // Draws a quadratic curve from the hand to the knot, with `sag` as its control point. The step
  // of 0.125 is exact in binary, so the loop reaches 1 and adds nine points, the last one at the
  // knot.
  for (float part = 0; part <= 1; part += 0.125f)
    string.points.push_back(Lerp(sag * part, Lerp(sag, knot, part), part));
  string.thickness = 3;
  string.color = Look::INK_SOFT;
  AddImage(stage, "Skin", At(CENTER, middle - hand, BALLOON), "art/hangman/balloon", balloon.color)
      .Object()
      .SetLocalAngle(tilt);
  return stage;
}

Drawing& AddDrawing(SceneObject& parent) {
  SceneObject& meadow = AddImage(parent, "Meadow", At(CENTER, {0, MEADOW_Y}, MEADOW), "art/hangman/meadow").Object();
  SceneObject& view = AddElement(meadow, "View", Filling());
  view.Add<Mask>();
  auto& drawing = view.Add<Drawing>();
  // The shadow belongs to the view and not to the figure, so it doesn't move along when the figure
  // does.
  drawing.shadow = AddImage(view, "Shadow", At(BOTTOM, {0, FEET_Y}, SHADOW), "art/shared/circle", Hex(0, 0.09f));
  AddFigure(AddElement(view, "Feet", At(BOTTOM, {0, FEET_Y}, {})), drawing);
  return drawing;
}

KeyBase& AddKey(SceneObject& object) {
  auto& key = object.Add<Key>();
  // The object must already have a PaperButton with its content, since the strike is placed inside
  // that content.
  key.strike = AddStrike(*object.Get<PaperButton>()->content);
  key.strike->SetAsFirstSibling();
  key.strike->SetActive(false);
  return key;
}

}  // namespace

// Fills the figure, the stages and the head of `drawing`, but leaves the shadow to the caller. The
// stages are appended, so call this once per drawing.
void AddFigure(SceneObject& feet, Drawing& drawing) {
  SceneObject& figure = AddElement(feet, "Figure", At(CENTER, {}, {}));
  drawing.figure = figure;
  for (const Balloon& balloon : BALLOONS) drawing.stages.emplace_back(AddBalloon(figure, balloon));
  AddImage(figure, "Body", At(CENTER, {0, BODY.y / 2}, BODY), "art/hangman/body");
  drawing.head = AddImage(figure, "Head", At(CENTER, HEAD_PLACE, {}), "art/hangman/head");
}

Tile& AddTile(SceneObject& parent, Vec2 place) {
  SceneObject& object = AddImage(parent, "Tile", At(CENTER, place, TILE), "kit/key", Look::CARD).Object();
  Image& dash = AddImage(object, "Dash", At(BOTTOM, {0, 21}, {46, 6}), "kit/round-12", Look::LINE);
  dash.picture = dash.picture.Scaled(0.25f);
  auto& tile = object.Add<Tile>();
  tile.text = AddLabel(object, "Letter", Filling({.bottom = 18}), "",
                       {.size = LETTER_SIZE, .weight = FontWeight::Bold, .wraps = false});
  return tile;
}

SceneObject& AddStrike(SceneObject& key) {
  Image& strike = AddImage(key, "Strike", At(CENTER, {}, STRIKE), "kit/round-12", Look::ERROR);
  // The picture is scaled with the height of the line, here 7 / 24. The dash of a tile follows the
  // same ratio: 6 / 24 is 0.25.
  strike.picture = strike.picture.Scaled(STRIKE.y / 24);
  // The strike lies within the key, and a tap on it has to reach the key.
  strike.catchesTouches = false;
  strike.Object().SetLocalAngle(STRIKE_ANGLE);
  return strike.Object();
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Hangman>();
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  SceneObject& middle = AddElement(area, "Middle", Filling(AROUND_WORD_BOARD));
  game.drawing = AddDrawing(middle);
  SceneObject& word = AddElement(middle, "Word", At(CENTER, {0, WORD_Y}, {MEADOW.x, TILE.y}));
  word.Add<RowLayout>(LineSettings{.spacing = TILE_GAP});
  game.row = word.Add<Row>();
  game.toastsAbove = word;
  AddTile(word, {});
  AddKeyboardAndHint(area, game, AddKey);
  // This must follow AddKeyboardAndHint, which is given `game` to fill in the keyboard. Round
  // can't take back a guessed letter, so a backspace would have nothing to do.
  game.keyboard->hasBackspace = false;

  game.correctLetterEffect = AddWordEffect(game, Effects::Sparkle());
  game.correctLetterEffectWhenWon = AddWordEffect(game, Effects::Sparkle(Look::SUCCESS));
  game.defaultState = {Look::INK};
  game.wonState = {Look::SUCCESS_TEXT};
  game.lostState = {Look::ERROR_TEXT};
  game.correctState = {Look::SUCCESS};
  game.letterSound = FindClip("76_HANGMAN/sounds/letter");
  game.wrongLetterSound = FindClip("76_HANGMAN/sounds/balloon");
  game.winSound = FindClip("76_HANGMAN/sounds/win");
  game.loseSound = FindClip("76_HANGMAN/sounds/lose");
}

}  // namespace Hangman
