/*
 * Assembles the game's objects and connects them. Build creates the controller, sets its looks,
 * sounds, chances and delays, and sends the table's touches to it. AddPieces fills the
 * controller's arrays with hidden images under the numbers that DotsBoard uses, so that a number
 * is enough to find the image of a line or box.
 */
#include "Games/Separate/DotsAndBoxes/DotsBoxesScene.h"

#include "Games/Separate/DotsAndBoxes/Game.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/look/Look.h"

namespace DotsBoxes {
namespace {

// In canvas units. The frame's bar is above the board, and the turn strip below it.
constexpr Borders AROUND_BOARD{.left = 16, .top = 190, .right = 16, .bottom = 170};

constexpr DifficultyValue FINDS_THREE_LINER{.easy = 0.75f, .medium = 0.9f, .hard = 1};
constexpr DifficultyValue AVOIDS_TWO_LINER{.easy = 0.75f, .medium = 0.9f, .hard = 1};
constexpr DifficultyValue COMPUTER_WAITS{.easy = 0.7f, .medium = 0.6f, .hard = 0.5f};

void AddPieces(SceneObject& area, DotsBoxesController& game) {
  constexpr Vec2Int BOXES{DotsBoard::SIDE, DotsBoard::SIDE};
  // In the order in which SidesOf returns the sides, with y growing downwards. Another order would
  // put lines in the wrong places.
  constexpr std::array<Vec2, 4> TO_SIDES{{{0, -0.5f}, {0, 0.5f}, {-0.5f, 0}, {0.5f, 0}}};
  auto hidden = [](Image& image) {
    image.Object().SetActive(false);
    return Ref(image);
  };
  BoardBuilder builder(AddFittedBoard(area, BoardBuilder::CardSize(BOXES)), BOXES);
  for (int box = 0; box < DotsBoard::BOXES; ++box) {
    // Box 7 is in column 2 of row 1, so its middle is {2.5, 1.5}.
    Vec2 middle{float(box % BOXES.x) + 0.5f, float(box / BOXES.x) + 0.5f};
    game._boxes[box] = hidden(builder.AddBox(middle));
    for (int side = 0; side < 4; ++side) {
      Ref<Image>& line = game._lines[DotsBoard::SidesOf(box)[side]];
      // Neighbouring boxes share a line, so only the first of them adds it. The right side of box
      // 0 and the left side of box 1 are both at {1, 0.5}.
      if (!line) line = hidden(builder.AddLine(middle + TO_SIDES[side]));
    }
  }
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<DotsBoxesController>();
  game.red = {Look::RED.piece};
  game.blue = {Look::BLUE.piece, COMPUTER_PITCH};
  game.turnDuration = 15;
  game._lineStaticColor = STATIC_LINE;
  game._lineCompletedSFX = FindClip("DotsAndBoxes/sounds/line");
  game._boxCompletedSFX = FindClip("DotsAndBoxes/sounds/box");
  game._findThreeLinerPercentage = FINDS_THREE_LINER;
  game._avoidTwoLinerPercentage = AVOIDS_TWO_LINER;
  game._delayToStartTurn = COMPUTER_WAITS;
  // Online, the chance lies between those of the easy and the hard offline computer.
  game._findThreeLinerPercentageOnOnline = {FINDS_THREE_LINER.easy, FINDS_THREE_LINER.hard};
  game._avoidTwoLinerPercentageOnOnline = {AVOIDS_TWO_LINER.easy, AVOIDS_TWO_LINER.hard};
  game._delayToStartTurnOnOnline = {1, 3};

  auto [area, touchable] = AddGameTable(root, AROUND_BOARD);
  touchable.touchEvents.onKeep.Bind(&game, &DotsBoxesController::OnHold);
  touchable.touchEvents.onRelease.Bind(&game, &DotsBoxesController::OnRelease);
  touchable.touchEvents.onCancel.Bind(&game, &DotsBoxesController::OnCancel);
  AddPieces(area, game);
}

}  // namespace DotsBoxes
