#include "Games/Separate/FourInARow/Connect4Scene.h"

#include "Games/Separate/FourInARow/ControllerConnect4.h"
#include "engine/core/Templates.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/SceneBuilding.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Connect4 {
namespace {

// In canvas units: the frame's bar lies above the board, the turn strip below it.
constexpr Borders AROUND_BOARD{.left = 14, .top = 160, .right = 14, .bottom = 60};

// In the board's own space.
constexpr Vec2 CELLS{Connect4Board::Columns * CELL, Connect4Board::Rows* CELL};
constexpr Borders RIM{.left = -32, .top = -28, .right = -32, .bottom = -44};
constexpr float PINS_BEGIN = CELLS.y / 2 + 96;
constexpr Vec2 BOARD{CELLS.x + 36, 2 * PINS_BEGIN + CELL};
// A finger that leaves this, upwards or downwards, drops nothing.
constexpr Vec2 HELD{4 * BOARD.x, BOARD.y + CELL};
constexpr float WINNING_LINE = 30;
constexpr float PIN_SPEED = 9000, PIN_BOUNCINESS = 0.2f, PIN_HIT_EFFECT_SIZE = 3.2f;

Image& AddDisc(SceneObject& parent, Color color, Vec2 place = {}) {
  return AddImage(parent, "Pin", At(CENTER, place, {CELL, CELL}), "art/four-in-a-row/piece", color);
}

Connect4Pin& AddPin(SceneObject& parent, Color color) {
  auto& pin = AddDisc(parent, color).Object().Add<Connect4Pin>();
  pin.gravity = PIN_SPEED;
  pin.bounciness = PIN_BOUNCINESS;
  pin.HitEffectSize = PIN_HIT_EFFECT_SIZE;
  pin.hitPosition = AddElement(pin.Object(), "Hit", At(BOTTOM, {}, {}));
  return pin;
}

// The card with the holes, from a row down. It lies over the pins.
void AddFront(SceneObject& board, int firstRow = 0) {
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

// ---- The tutorial ----

constexpr StringaTradotta DROP{.english = "Slide your disc over a column and let go to drop it.",
                               .german = "Schiebe deine Scheibe über eine Spalte und lass sie fallen.",
                               .french = "Glisse ton jeton au-dessus d'une colonne et lâche-le.",
                               .italian = "Porta il gettone sopra una colonna e lascialo cadere.",
                               .spanish = "Desliza tu ficha sobre una columna y suéltala.",
                               .portuguese = "Desliza a tua ficha sobre uma coluna e larga-a."};
constexpr StringaTradotta FOUR{.english = "Four in a row win: across, upwards or slanting.",
                               .german = "Vier in einer Reihe gewinnen: quer, hoch oder schräg.",
                               .french = "Quatre jetons alignés gagnent : en ligne, en colonne ou en diagonale.",
                               .italian = "Quattro in fila vincono: in riga, in colonna o in diagonale.",
                               .spanish = "Cuatro en línea ganan: en fila, en columna o en diagonal.",
                               .portuguese = "Quatro em linha ganham: em linha, em coluna ou na diagonal."};

// A page with the lower rows of the board, and a hand.
class Lesson {
 public:
  // In seconds: when the player's pin has landed.
  static constexpr float LANDED = 1.9f;

  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        board(AddElement(stage, "Board", At(CENTER, OFFSET, {}))),
        pins(AddElement(board, "Pins", {})) {
    board.SetLocalScale(SCALE);
    AddFront(board, FIRST_ROW);
  }

  void Add(Color color, std::initializer_list<Vec2Int> cells) {
    for (Vec2Int cell : cells) AddDisc(pins, color, MiddleOf(cell));
  }
  // The hand takes the player's pin there.
  void Play(Vec2Int cell) {
    Act(AddDisc(pins, Look::RED.piece, Above(3))).Move(0.7f, Above(cell.x), 0.6f).Move(LANDED - 0.3f, MiddleOf(cell));
    auto finger = [](int column) { return OFFSET + Above(column) * SCALE - Vec2{0, 14}; };
    AddHand(stage, finger(3)).Drag(0.5f, finger(cell.x), 0.6f).Fade(LANDED - 0.4f, 0);
  }
  void Answer(float at, Vec2Int cell) {
    Act(AddDisc(pins, Look::BLUE.piece, Above(cell.x))).Appear(at).Move(at + 0.5f, MiddleOf(cell));
  }
  void Win(Vec2Int from, Vec2Int to) {
    WinningLine& line = AddWinningLine(board, WINNING_LINE);
    line.Lay(MiddleOf(from), MiddleOf(to));
    Act(line).Appear(LANDED + 0.3f);
  }

 private:
  static constexpr int FIRST_ROW = 2;
  static constexpr float SCALE = 0.49f;
  static constexpr Vec2 OFFSET{0, 32};

  static Vec2 Above(int column) { return MiddleOf({column, FIRST_ROW}) + Vec2{0, 1.2f * CELL}; }

  SceneObject &stage, &board, &pins;
};

void BuildTutorial(SceneObject& tutorial) {
  Lesson drop(tutorial, DROP, 4.4f);
  drop.Add(Look::RED.piece, {{3, 5}});
  drop.Add(Look::BLUE.piece, {{2, 5}});
  drop.Play({5, 5});
  drop.Answer(Lesson::LANDED + 0.4f, {4, 5});

  Lesson four(tutorial, FOUR, 4);
  four.Add(Look::RED.piece, {{2, 5}, {3, 4}, {4, 3}, {5, 4}, {4, 5}});
  four.Add(Look::BLUE.piece, {{3, 5}, {4, 4}, {5, 5}, {5, 3}, {1, 5}});
  four.Play({5, 2});
  four.Win({2, 5}, {5, 2});
}

}  // namespace

void RegisterScene() {
  Templates::Register("FourInARow", Build);
  Templates::Register("Tutorial/FourInARow", BuildTutorial);
}

}  // namespace Connect4
