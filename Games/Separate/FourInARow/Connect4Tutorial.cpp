/*
 * Builds the two animated tutorial pages of four in a row, each showing part of a board with
 * scripted discs and a moving hand. Every step gets a fixed time, and the steps after the player's
 * move are timed from LANDED. No Connect4Board is involved, so the cell lists themselves must
 * respect gravity and the order of turns.
 */
#include "Games/Separate/FourInARow/Game.h"

#include "Games/Separate/FourInARow/Connect4Scene.h"
#include "Games/Separate/FourInARow/FourInARowTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Connect4 {
namespace {

// A page with the lower rows of the board, and a hand.
class Lesson {
 public:
  // The time at which the player's pin has landed, in seconds.
  static constexpr float LANDED = 1.9f;

  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        board(AddElement(stage, "Board", At(CENTER, OFFSET, {}))),
        pins(AddElement(board, "Pins", {})) {
    board.SetLocalScale(SCALE);
    // Discs added later still lie behind the card, because they go into `pins`, which was added
    // before it.
    AddFront(board, FIRST_ROW);
  }

  void Add(Color color, std::initializer_list<Vec2Int> cells) {
    for (Vec2Int cell : cells) AddDisc(pins, color, MiddleOf(cell));
  }
  // The hand drops the player's pin into this cell.
  void Play(Vec2Int cell) {
    Act(AddDisc(pins, Look::RED.piece, Above(3))).Move(0.7f, Above(cell.x), 0.6f).Move(LANDED - 0.3f, MiddleOf(cell));
    // The hand belongs to the stage, not to the board, so board positions are scaled and shifted
    // here: column 5 gives x = 256 * 0.49 = 125.44.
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

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  Lesson drop(tutorial, FourInARowTexts::DROP, 4.4f);
  drop.Add(Look::RED.piece, {{3, 5}});
  drop.Add(Look::BLUE.piece, {{2, 5}});
  drop.Play({5, 5});
  drop.Answer(Lesson::LANDED + 0.4f, {4, 5});

  Lesson four(tutorial, FourInARowTexts::FOUR, 4);
  // The diagonal {2, 5}, {3, 4}, {4, 3} lacks {5, 2}, which rests on the three discs below it in
  // column 5.
  four.Add(Look::RED.piece, {{2, 5}, {3, 4}, {4, 3}, {5, 4}, {4, 5}});
  four.Add(Look::BLUE.piece, {{3, 5}, {4, 4}, {5, 5}, {5, 3}, {1, 5}});
  four.Play({5, 2});
  four.Win({2, 5}, {5, 2});
}

}  // namespace Connect4
