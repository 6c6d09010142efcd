/*
 * Builds the scene of the puzzle game and hands its parts to the controller. Build adds the
 * controller first, because the helpers write labels and buttons straight into its fields and bind
 * taps to its methods. The board comes next, since the messages and the task hang from it; the
 * streak, the developer tools and the buttons follow in a safe area on a canvas. The buttons for
 * solving and for the review share one strip, so the review starts hidden.
 */
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesScene.h"
#include "Games/Separate/66_CHESS2/ChessTexts.h"
#include "Games/Separate/81_CHESSPUZZLE/Game.h"

#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesController.h"
#include "Games/Separate/81_CHESSPUZZLE/ChessPuzzlesTexts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/KeepInSafeArea.h"
#include "toolkit/scene/SceneBuilding.h"

namespace ChessPuzzles {
namespace {

// In canvas units. Messages stand above the board, the task below it, and the buttons at the lower side. Between board
// and buttons there is room for a hint of three lines.
constexpr Borders AROUND_BOARD{.top = 236, .bottom = 348};
// Y grows upwards from the edge that a placement names, so -116 from the top and 116 from the
// bottom both lead into the screen.
constexpr float STREAK_Y = -116;
constexpr float MESSAGE_Y = 52, MESSAGE_GAP = 14, TASK_Y = -80, LINE = 46;
constexpr float BUTTONS_Y = 116, ROUND = 92, NAME_Y = -72, HELP_X = 100;
// These are centres: the first round button ends at -290 + 46 = -244, the second begins at -224,
// and the wide one reaches from 126 - 205 = -79 to 331.
constexpr float PREVIOUS_X = -290, NEXT_X = -178, NEXT_PUZZLE_X = 126;
constexpr Vec2 NEXT_PUZZLE_SIZE{410, 88};
constexpr float HINT_Y = -20, SECRET_Y = 206, SECRET_ELO_Y = -190;
constexpr Placement FEEDBACK = At(TOP, {308, -64}, {84, 84});

void AddTexts(SceneObject& board, ChessPuzzlesController& game) {
  // The messages for a mate and a solved puzzle are shown side by side.
  SceneObject& row = AddElement(board, "Messages", Across(1, MESSAGE_Y, LINE));
  row.Add<RowLayout>(LineSettings{.spacing = MESSAGE_GAP});
  auto addMessage = [&](const StringaTradotta& text, Color color) {
    auto& message = board.AddChild("Message").Add<TopText>();
    message.text = AddLabel(row, "Text", At(CENTER, {}, {0, LINE}), text.GetStringaTradotta(), Look::HEADING, color);
    // The label starts without a width and grows to its text, which differs by language, while its
    // height stays at LINE.
    message.text->Place().FitToContent(true, false);
    message.Clear();
    return Ref(message);
  };
  game.wrongMoveText = addMessage(ChessPuzzlesTexts::WRONG_MOVE, Look::ERROR_TEXT);
  game.correctNowNextText = addMessage(ChessPuzzlesTexts::CORRECT, Look::SUCCESS_TEXT);
  game.gotSolutionButStillMoreText = addMessage(ChessPuzzlesTexts::STILL_MORE, Look::INK);
  // The labels enter the row in the order of these calls, so the mate stands before the solved
  // puzzle.
  game.checkmateText = addMessage(ChessTexts::CHECKMATE, Look::INK);
  game.puzzleSolvedText = addMessage(ChessPuzzlesTexts::SOLVED, Look::SUCCESS_TEXT);
  game.whoToMoveText = AddLabel(board, "Task", Across(0, TASK_Y, LINE), "", Look::HEADING);
}

Placement RoundAt(float x) { return At(BOTTOM, {x, BUTTONS_Y}, {ROUND, ROUND}); }

void AddSolveButtons(SceneObject& area, ChessPuzzlesController& game) {
  // The group fills the area, so its buttons still measure from the area's lower edge, and one
  // object shows or hides them together.
  SceneObject& group = AddElement(area, "SolveButtons", Filling());
  game.solveButtons = group;
  // The name below can be tapped like the button itself.
  auto name = [&](BButton& button, const StringaTradotta& text, void (ChessPuzzlesController::*onTap)()) {
    // The names are 200 wide, as far as the two buttons are apart, so their touch areas meet but
    // do not overlap.
    Placement below = At(CENTER, {0, NAME_Y}, {2 * HELP_X, 30});
    AddLabel(button.Object(), "Name", below, text.GetStringaTradotta(), Look::CAPTION).catchesTouches = true;
    button.callback.onTap.Bind(&game, onTap);
  };
  game.hintButton = AddPowerButton(group, "Hint", RoundAt(HELP_X), "hint");
  game.hintButton->SetInactive(false);
  name(*game.hintButton->button, ChessPuzzlesTexts::HINT, &ChessPuzzlesController::OnHintClick);
  name(AddRoundButton(group, "Solution", RoundAt(-HELP_X), "eye"), ChessPuzzlesTexts::SOLUTION,
       &ChessPuzzlesController::OnViewSolutionClick);
}

void AddReviewButtons(SceneObject& area, ChessPuzzlesController& game) {
  SceneObject& group = AddElement(area, "ReviewButtons", Filling());
  game.postSolveButtons = group;
  game.prevMoveButton = AddRoundButton(group, "PreviousMove", RoundAt(PREVIOUS_X), "arrow-left");
  game.prevMoveButton->callback.onTap.Bind(&game, &ChessPuzzlesController::OnPrevMoveClick);
  game.nextMoveButton = AddRoundButton(group, "NextMove", RoundAt(NEXT_X), "arrow-right");
  game.nextMoveButton->callback.onTap.Bind(&game, &ChessPuzzlesController::OnNextMoveClick);
  game.nextPuzzleButton = AddPaperButton(group, "NextPuzzle", At(BOTTOM, {NEXT_PUZZLE_X, BUTTONS_Y}, NEXT_PUZZLE_SIZE),
                                         ChessPuzzlesTexts::NEXT_PUZZLE.GetStringaTradotta());
  game.nextPuzzleButton->callback.onTap.Bind(&game, &ChessPuzzlesController::OnNextPuzzleClick);
  // A puzzle begins with solving. Left active, the wide button, which starts at -79, would lie
  // over part of the solution button, which spans -146 to -54.
  group.SetActive(false);
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<ChessPuzzlesController>();
  game.chessCore = Chess::AddChessBoard(root, AROUND_BOARD, COLORS);
  AddTexts(game.chessCore->board->Object(), game);
  game.mateEffect =
      AddParticles(AddTemplates(game.chessCore->effects->Object()), "Mate", Effects::Sparkle(Look::PRIMARY), BURSTS);

  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  game.currentStreakText = AddLabel(area, "Streak", At(TOP, {0, STREAK_Y}, {300, 30}), "", Look::CAPTION);
  game.secretCurPuzzleText = AddLabel(area, "SecretPuzzleInfo", Across(0, SECRET_Y, 30), "", Look::CAPTION);
  // The rating label below can stay active, as it shows nothing while its text is empty.
  game.secretCurPuzzleText->Object().SetActive(false);
  game.secretChessElo = AddLabel(area, "SecretElo", At(TOP, {0, SECRET_ELO_Y}, {300, 30}), "", Look::CAPTION);
  game.feedbackButton = AddRoundButton(area, "Feedback", FEEDBACK, "share");
  game.feedbackButton->callback.onTap.Bind(&game, &ChessPuzzlesController::OnSendFeedbackClick);
  game.feedbackButton->Object().SetActive(false);
  AddSolveButtons(area, game);
  AddReviewButtons(area, game);
  game.hintY = HINT_Y;
  // Puzzles that were hard come back, but most puzzles are new.
  game.tuning.favourTestingWeaknessesAmount = 4;
  game.success = FindClip("81_CHESSPUZZLE/sounds/solved");
  game.letterSound = FindClip("81_CHESSPUZZLE/sounds/note");
}

}  // namespace ChessPuzzles
