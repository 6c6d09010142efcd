#include "Games/Separate/FourInARow/Connect4Scene.h"

#include "Games/Separate/FourInARow/ControllerConnect4.h"
#include "Games/Separate/FourInARow/Game.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Connect4 {
namespace {

// In canvas units. The frame's bar is above the board, and the turn strip below it.
constexpr Borders AROUND_BOARD{.left = 14, .top = 160, .right = 14, .bottom = 60};

// In the board's own space.
constexpr Vec2 CELLS{Connect4Board::Columns * CELL, Connect4Board::Rows* CELL};
constexpr Borders RIM{.left = -32, .top = -28, .right = -32, .bottom = -44};
constexpr float PINS_BEGIN = CELLS.y / 2 + 96;
constexpr Vec2 BOARD{CELLS.x + 36, 2 * PINS_BEGIN + CELL};
// The area in which a finger holds the pin. If the finger leaves it, no pin is dropped.
constexpr Vec2 HELD{4 * BOARD.x, BOARD.y + CELL};
constexpr float PIN_SPEED = 9000, PIN_BOUNCINESS = 0.2f, PIN_HIT_EFFECT_SIZE = 3.2f;

Connect4Pin& AddPin(SceneObject& parent, Color color) {
  auto& pin = AddDisc(parent, color).Object().Add<Connect4Pin>();
  pin.gravity = PIN_SPEED;
  pin.bounciness = PIN_BOUNCINESS;
  pin.HitEffectSize = PIN_HIT_EFFECT_SIZE;
  pin.hitPosition = AddElement(pin.Object(), "Hit", At(BOTTOM, {}, {}));
  return pin;
}

}  // namespace

Image& AddDisc(SceneObject& parent, Color color, Vec2 place) {
  return AddImage(parent, "Pin", At(CENTER, place, {CELL, CELL}), "art/four-in-a-row/piece", color);
}

void AddFront(SceneObject& board, int firstRow) {
  float above = float(firstRow) * CELL;
  SceneObject& cells = AddElement(board, "Cells", At(CENTER, {0, -above / 2}, CELLS - Vec2{0, above}));
  AddImage(cells, "Rim", Filling(RIM), "art/four-in-a-row/rim");
  for (int row = firstRow; row < Connect4Board::Rows; ++row) {
    for (int column = 0; column < Connect4Board::Columns; ++column) {
      AddImage(board, "Cell", At(CENTER, MiddleOf({column, row}), {CELL, CELL}), "art/four-in-a-row/board");
    }
  }
}

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerConnect4>();
  game.turnDuration = 15;
  // Enough for the computer to complete its own lines, but not to block the player's.
  game.difficultyInvervalEasy = {0.1f, 0.28f};
  // The computer looks three moves ahead. With two more, it would win as often as on Hard.
  game.difficultyInvervalMedium = {0.3f, 0.45f};
  game._highlightTime = 0.15f;
  game._pieceStartPosition = PINS_BEGIN;
  game._changeTurnAnimationDuration = 0.05f;
  game._waitAfterPinHitsTheBottom = 0.1f;
  game._delayForEnablingInputAfterTurnAnimation = 0.1f;
  game._delayToStartTurnForAI = {0.5f, 3};
  game._pinHittingBottomSoundEffect = FindClip("FourInARow/sounds/land");
  game._highlightingColumnSoundEffect = FindClip("FourInARow/sounds/column");

  auto [area, touchable] = AddGameTable(root, AROUND_BOARD);
  touchable.touchEvents.onPress.Bind(&game, &ControllerConnect4::OnHold);
  touchable.touchEvents.onKeep.Bind(&game, &ControllerConnect4::OnHold);
  touchable.touchEvents.onRelease.Bind(&game, &ControllerConnect4::PinRelease);
  touchable.touchEvents.onCancel.Bind(&game, &ControllerConnect4::ResetFloatingPiece);

  SceneObject& board = AddFittedBoard(area, BOARD);
  game.InputBoard = PlaceOf(AddElement(board, "InputBoard", At(CENTER, {}, HELD)));
  for (int column = 0; column < Connect4Board::Columns; ++column) {
    Placement behindColumn = At(CENTER, {MiddleOf({column, 0}).x, 0}, {CELL, CELLS.y});
    game._BoardBackgroudHighlights[column] = AddBox(board, "Highlight", behindColumn, Look::PRIMARY.WithAlpha(0));
  }
  game.pins = AddElement(board, "Pins", {});
  game._floatingPiece = AddDisc(board, Look::RED.piece, {0, PINS_BEGIN});
  AddFront(board);
  game._winnerLine = AddWinningLine(board, WINNING_LINE);

  SceneObject& templates = AddTemplates(board);
  game._rPiece = AddPin(templates, Look::RED.piece);
  game._bPiece = AddPin(templates, Look::BLUE.piece);
}

}  // namespace Connect4
