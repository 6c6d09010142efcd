/*
 * Builds the whole scene of the game under one root: camera, board, submit button, keyboard and
 * effects. The Wordle component is added before these parts, because the helpers store references
 * to what they create in it. Build then hands over the looks, delays and sounds, so the controller
 * gets them from here. AddTile stands outside the helpers because the tutorial builds its tiles
 * with it too.
 */
#include "Games/Separate/74_WORDLE/WordleScene.h"

#include "Games/Separate/74_WORDLE/Game.h"
#include "Games/Separate/74_WORDLE/WordleController.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace Wordle {
namespace {

// Lengths are in canvas units. The board grows with the screen, but the margins around each tile stay the same.
constexpr Borders AROUND_TILE{.left = 6, .top = 4, .right = 6, .bottom = 11};
constexpr float BOARD_ASPECT = 0.82f;
constexpr float LETTER_SIZE = 62, TILE_DOT = 15, KEY_DOT = 11;
constexpr Vec2 SUBMIT{340, 80};

constexpr float SECONDS_BEFORE_FIRST_TILE = 0.1f;

SceneObject& AddDot(SceneObject& parent, float size) {
  // The offset is the size of the dot plus 2, which makes 17 units on a tile and 13 on a key.
  Image& dot = AddImage(parent, "Dot", At(TOP_RIGHT, {-size - 2, -size - 2}, {size, size}), "kit/dot", Look::INK);
  // Without this, the dot could take touches meant for the key below it.
  dot.catchesTouches = false;
  dot.Object().SetActive(false);
  return dot.Object();
}

void AddBoard(SceneObject& area, Wordle& game) {
  SceneObject& board = AddElement(area, "Board", Filling(AROUND_WORD_BOARD));
  PlaceOf(board).SetAspect(BOARD_ASPECT);
  for (int y = 0; y < ROWS; y++) {
    // Anchors are fractions of the board, with 1 at the top, so the rows are counted from above:
    // row 0 spans 5/6 to 1, and row 5 spans 0 to 1/6.
    Placement line{.anchorMin = {0, 1 - float(y + 1) / ROWS}, .anchorMax = {1, 1 - float(y) / ROWS}};
    game.rows[y] = AddElement(board, "Row", line).Add<Row>();
    for (int x = 0; x < LETTERS; x++) {
      Placement cell = Filling(AROUND_TILE);
      // Column 2 spans 0.4 to 0.6 of the row. The margins of AROUND_TILE are then taken off inside
      // that cell.
      cell.anchorMin.x = float(x) / LETTERS;
      cell.anchorMax.x = float(x + 1) / LETTERS;
      game.rows[y]->tiles[x] = AddTile(game.rows[y]->Object(), cell, EMPTY);
    }
  }
}

void AddSubmitButton(SceneObject& area, Wordle& game) {
  BButton& button = AddPaperButton(area, "Submit", At(BOTTOM, {0, ABOVE_KEYBOARD}, SUBMIT), "");
  button.callback.onTap.Bind(&game, &Wordle::SubmitRow);
  game.submitButton = button.Object().Add<SubmitButton>();
  // The empty braces mean no value, not false: the board is still empty, so letters are missing.
  game.submitButton->SetCanSubmit({});
}

KeyBase& AddKey(SceneObject& object) {
  auto& key = object.Add<Key>();
  // The object must already have its PaperButton, since the dot is placed in the content of that
  // button.
  key.dot = AddDot(*object.Get<PaperButton>()->content, KEY_DOT);
  return key;
}

void AddEffects(Wordle& game) {
  ParticleStyle dust = Effects::Puff(Look::LINE), wrongSpot = Effects::Sparkle(Look::PRIMARY);
  // Around the letter, not over it.
  dust.radius = wrongSpot.radius;
  dust.fromEdge = true;
  dust.size = {0.16f, 0.26f};
  dust.burst = wrongSpot.burst = 5;
  // In the order of Match: Incorrect, WrongSpot, Correct.
  game.matchEffects = {AddWordEffect(game, dust), AddWordEffect(game, wrongSpot),
                       AddWordEffect(game, Effects::Sparkle(Look::SUCCESS))};
}

}  // namespace

Tile& AddTile(SceneObject& parent, const Placement& placement, const LetterState& state) {
  SceneObject& object = AddElement(parent, "Tile", placement);
  auto& tile = object.Add<Tile>();
  tile.outline = AddImage(object, "Outline", Filling(), "kit/round-12");
  tile.outline->picture = tile.outline->picture.Scaled(1.25f);
  // This picture is just a start. SetState below chooses the one that suits the look.
  tile.fill = AddImage(object, "Fill", Filling(), "kit/key");
  tile.text =
      AddLabel(object, "Letter", Filling(), "", {.size = LETTER_SIZE, .weight = FontWeight::Bold, .wraps = false});
  tile.dot = AddDot(object, TILE_DOT);
  // Must come after the outline, the fill and the dot have been set, because showing a look uses
  // all three.
  tile.SetState(state);
  return tile;
}

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<Wordle>();
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  AddBoard(area, game);
  AddSubmitButton(area, game);
  // AddKey is passed as a function, so the shared keyboard gets keys that can show a LetterState.
  AddKeyboardAndHint(area, game, AddKey);
  AddEffects(game);

  game.emptyState = EMPTY;
  game.occupiedState = OCCUPIED;
  game.correctState = CORRECT;
  game.wrongSpotState = WRONG_SPOT;
  game.incorrectState = INCORRECT;
  game.initialShowIfCorrectDelay = SECONDS_BEFORE_FIRST_TILE;
  game.showIfCorrectStaggering = SECONDS_BETWEEN_TILES;
  game.submitSound = FindClip("74_WORDLE/sounds/submit");
  game.turnSound = FindClip("74_WORDLE/sounds/turn");
  game.hintSound = FindClip("74_WORDLE/sounds/hint");
  game.winSound = FindClip("74_WORDLE/sounds/win");
  game.loseSound = FindClip("74_WORDLE/sounds/lose");
}

}  // namespace Wordle
