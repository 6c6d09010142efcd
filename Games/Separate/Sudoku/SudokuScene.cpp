/*
 * Builds the sudoku screen in code and connects it to a SudokuController. Build creates the
 * controller first, because the helpers both store the objects they make in it and bind taps to
 * its methods. Hearts and board are placed in a middle area that leaves room above and below,
 * while the tools and number keys are placed from the bottom of the safe area. Effects and sounds
 * come last. No rules of the game are decided here; a tap passes on a cell position or a number at
 * most.
 */
#include "Games/Separate/Sudoku/Game.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/Sudoku/SudokuController.h"
#include "Games/Separate/Sudoku/SudokuTexts.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace Sudoku {
namespace {

// In canvas units. The frame's bar is above the board, the tools and number keys are below it.
constexpr Borders AROUND_BOARD{.top = 120, .bottom = 350};
constexpr Vec2 BOARD{0, -25}, HEARTS{0, 365};
// The difference leaves a border of 6 units around the lines. The cells take up 2 * (303 + 35) =
// 676 units of the 690.
constexpr float CARD_SIZE = 702, BOARD_SIZE = 690;
// The lines between the cells must also be visible in a small window.
constexpr float CELL = 70, CELL_STEP = 74, BOX_GAP = 7;
// Three steps make 66 units, which fits into a cell of 70.
constexpr float NOTE_STEP = 22, NOTE_SIZE = 20;
constexpr float HEART = 44, HEART_STEP = 50;
constexpr float TOOL = 88, TOOL_STEP = 170, TOOLS_Y = 306, TOOL_NAME_Y = -70;
constexpr Vec2 KEY{70, 124};
// Nine keys take 8 * 77.5 + 70 = 690 units, as wide as BOARD_SIZE.
constexpr float KEY_STEP = 77.5f, KEYS_Y = 106;
// The scale of effects on the canvas, as their sizes are in world units.
constexpr float EFFECT_SCALE = 100;

constexpr Color BOARD_LINES = Hex(0x8FA6BD);
constexpr float NUMBER_SIZE = 46, KEY_NUMBER_SIZE = 52;

// From the centre of the board to that of a column or row.
float Offset(int line) { return float(line - 4) * CELL_STEP + float(line / 3 - 1) * BOX_GAP; }

TextStyle Figures(float size, FontWeight weight) { return {.size = size, .weight = weight, .wraps = false}; }

// Makes one cell with all its labels at once: a large number, empty at first, and nine small
// notes. Neighbours are 74 units apart, or 81 across the edge of a box: column 2 is at -155 and
// column 3 at -74.
Cell& AddCell(SceneObject& board, Vec2Int at) {
  Image& ground = AddBox(board, fmt::format("Cell {} {}", at.x + 1, at.y + 1),
                         At(CENTER, {Offset(at.x), Offset(at.y)}, {CELL, CELL}), Look::CARD);
  // The cells in the corners are rounded like the board.
  if (at.x % 8 == 0 && at.y % 8 == 0) {
    ground.picture = FindPicture("art/sudoku/cell-corner");
    // The picture fits the top left corner, x = 0 and y = 8, as y grows upwards. The other three
    // corners mirror it.
    ground.flip = {.x = at.x == 8, .y = at.y == 0};
  }
  // (74 + 7 - 70) / 2 = 5.5 units on each side. Two cells at the edge of a box are 11 apart, so
  // their touch areas just meet and no tap falls between them.
  ground.touchMargin = (CELL_STEP + BOX_GAP - CELL) / 2;
  auto& cell = ground.Object().Add<Cell>();
  cell.background = ground;
  cell.number = AddLabel(ground.Object(), "Number", Filling(), "", Figures(NUMBER_SIZE, FontWeight::Bold));
  for (int i = 0; i < 9; ++i) {
    // Index 0 is at (-22, 22) in the top left, index 5 at (22, 0) and index 8 at (22, -22).
    Vec2 place{float(i % 3 - 1) * NOTE_STEP, float(1 - i / 3) * NOTE_STEP};
    cell.notes[i] = AddLabel(ground.Object(), "Note", At(CENTER, place, {NOTE_STEP, NOTE_STEP}), std::to_string(i + 1),
                             Figures(NOTE_SIZE, FontWeight::Medium));
  }
  return cell;
}

void AddBoard(SceneObject& area, SudokuController& game) {
  SceneObject& card =
      AddImage(area, "Board", At(CENTER, BOARD, {CARD_SIZE, CARD_SIZE}), "kit/card", Look::CARD).Object();
  // The lines are what this coloured square shows between the cells on top of it.
  AddImage(card, "Lines", At(CENTER, {}, {BOARD_SIZE, BOARD_SIZE}), "kit/round-24", BOARD_LINES);
  for (int x = 0; x < 9; ++x) {
    for (int y = 0; y < 9; ++y) {
      Cell& cell = AddCell(card, {x, y});
      cell.Object().Add<Button>().onClick.Bind(&game, &SudokuController::SelectCell, Vec2Int{x, y});
      // The same index as in SudokuGame::At, so cells and squares match.
      game.board[x * 9 + y] = cell;
    }
  }
}

void AddHearts(SceneObject& area, SudokuController& game) {
  // Three hearts for LIVES = 2, since the game is lost only below 0. The controller gets just the
  // full ones; the empty ones share their places.
  for (int i = 0; i < 3; ++i) {
    Placement place = At(CENTER, HEARTS + Vec2{float(i - 1) * HEART_STEP, 0}, {HEART, HEART});
    AddImage(area, "Lost", place, "art/sudoku/heart-empty");
    game.livesObject[i] = AddImage(area, "Heart", place, "art/sudoku/heart-full").Object();
  }
}

// Adds a name below the button, which can be tapped as well.
BButton& Named(BButton& button, const StringaTradotta& name) {
  Label& label = AddLabel(button.Object(), "Name", At(CENTER, {0, TOOL_NAME_Y}, {TOOL_STEP, 30}),
                          name.GetStringaTradotta(), Look::CAPTION);
  label.catchesTouches = true;
  return button;
}

void AddTools(SceneObject& area, SudokuController& game) {
  // Columns 0 to 3 lie at -255, -85, 85 and 255, so the row is centred.
  auto place = [](int column) { return At(BOTTOM, {(float(column) - 1.5f) * TOOL_STEP, TOOLS_Y}, {TOOL, TOOL}); };
  auto& buttons = area.Add<SudokuButtons>();
  game.buttons = buttons;
  buttons.undo = Named(AddRoundButton(area, "Undo", place(0), "undo"), SudokuTexts::UNDO);
  buttons.undo->callback.onTap.Bind(&game, &SudokuController::Undo);
  buttons.clear = Named(AddRoundButton(area, "Erase", place(1), "eraser"), SudokuTexts::ERASE);
  buttons.clear->callback.onTap.Bind(&game, &SudokuController::Erase);
  buttons.notes = Named(AddRoundButton(area, "Notes", place(2), "pencil"), SudokuTexts::NOTES);
  buttons.notes->callback.onTap.Bind(&game, &SudokuController::SetNotes);
  buttons.hint = AddPowerButton(area, "Hint", place(3), "hint");
  buttons.hint->SetNumber(0);
  buttons.hint->SetInactive(false);
  Named(*buttons.hint->button, SudokuTexts::HINT).callback.onTap.Bind(&game, &SudokuController::Hint);
}

void AddNumbers(SceneObject& area, SudokuController& game) {
  game.numbers = area.Add<SudokuNumbers>();
  for (int i = 0; i < 9; ++i) {
    std::string number = std::to_string(i + 1);
    BButton& key = AddPaperKey(area, "Key " + number, At(BOTTOM, {float(i - 4) * KEY_STEP, KEYS_Y}, KEY), number);
    // Adds 3.75 units on each side, which closes the gap of 7.5 between the keys.
    key.Object().Get<TouchArea>()->touchMargin = (KEY_STEP - KEY.x) / 2;
    key.Object().Get<PaperButton>()->label->SetStyle(Figures(KEY_NUMBER_SIZE, FontWeight::Bold));
    // The game plays a sound that depends on what the number does.
    key.sound.onPress = {};
    key.callback.onTap.Bind(&game, &SudokuController::SetValue, i + 1);
    game.numbers->numberButtons[i] = key;
  }
}

}  // namespace

void Build(SceneObject& root) {
  root.AddChild("Camera").Add<Camera>();
  auto& game = root.Add<SudokuController>();
  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  SceneObject& middle = AddElement(area, "Middle", Filling(AROUND_BOARD));
  AddHearts(middle, game);
  AddBoard(middle, game);
  AddTools(area, game);
  AddNumbers(area, game);

  game.effects = area.AddChild("Effects");
  game.effects->SetLocalScale(EFFECT_SCALE);
  SceneObject& templates = AddTemplates(area);
  ParticleStyle sparkle = Effects::Sparkle();
  sparkle.burst = 6;
  // White particles would look like holes in the numbers.
  sparkle.colors = {Look::PRIMARY, Look::SUN};
  game.cellEffect = AddParticles(templates, "Cell", sparkle, 1);
  game.lifeEffect = AddParticles(templates, "Life", Effects::Pop(Look::RED.piece), 1);

  game.setValueSound = FindClip("Sudoku/sounds/number");
  game.setWrongValueSound = FindClip("sounds/failure");
  game.setNotesSound = FindClip("Sudoku/sounds/note");
  game.eraseSound = FindClip("Sudoku/sounds/erase");
  game.animationSound = FindClip("Sudoku/sounds/complete");
  game.loseSound = FindClip("Sudoku/sounds/lose");
  game.winSound = FindClip("Sudoku/sounds/win");
}

}  // namespace Sudoku
