#include "Games/Separate/66_CHESS2/Game.h"

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/66_CHESS2/ChessTexts.h"
#include "Games/Separate/66_CHESS2/ControllerChess2.h"
#include "Games/Separate/66_CHESS2/View/ChessBoardScene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "shell/match/WayOut.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/KeepInSafeArea.h"

namespace Chess {
namespace {

// In canvas units: the frame's bar lies above the board, the undo button and the turn strip below it.
constexpr Borders AROUND_BOARD{.top = 170, .bottom = 310};
constexpr float UNDO = 92, UNDO_Y = 200;
constexpr Vec2 POPUP{654, 250}, POPUP_BUTTON{382, 104};
constexpr float POPUP_Y = 160;

// The range of the computer's moves, from 0 for the worst to 1 for the best. Even slightly below the best there are
// moves that give a piece away.
constexpr Vec2 EASY{0.67f, 1}, MEDIUM{0.92f, 1}, HARD{1, 1};

// The popup lies below the board, which stays visible.
void AddGameOverPopup(SceneObject& area, ControllerChess2& game) {
  SceneObject& popup = AddImage(area, "GameOver", At(BOTTOM, {0, POPUP_Y}, POPUP), "kit/card", Look::CARD).Object();
  auto addTitle = [&](const StringaTradotta& text) {
    return Ref(AddLabel(popup, "Title", Across(1, -58, 64, 48), text.GetStringaTradotta(), Look::TITLE).Object());
  };
  game.checkmateTitle = addTitle(ChessTexts::CHECKMATE);
  game.stalemateTitle = addTitle(ChessTexts::STALEMATE);
  BButton& finish =
      AddPaperButton(popup, "Finish", At(BOTTOM, {0, 88}, POPUP_BUTTON), ChessTexts::FINISH.GetStringaTradotta());
  finish.lockButtonAfterInteraction = true;
  finish.callback.onTap.Bind(&game, &ControllerChess2::GameOverHomePressed);
  finish.Object().Add<WayOut>();

  popup.Add<CanvasGroup>();
  popup.Add<Overlay>(Overlay::Comes::Unasked);
  auto& transition = popup.Add<BTransition>();
  transition.entryAnimation = {.scale = ScaleAnimation{{0.88f, 0.88f, 1}, {.duration = 0.3f, .curve = Look::Back()}},
                               .opacity = OpacityAnimation{},
                               .sound = {.sound = {FindClip("sounds/appear")}}};
  transition.exitAnimation.opacity = OpacityAnimation{};
  popup.SetActive(false);
  game.gameOverPopup = popup;
}

}  // namespace

void Build(SceneObject& root) {
  auto& game = root.Add<ControllerChess2>();
  game.difficultyInvervalEasy = EASY;
  game.difficultyInvervalMedium = MEDIUM;
  game.difficultyInvervalHard = HARD;
  game.chessCore = AddChessBoard(root, AROUND_BOARD, {Look::RED.piece, Look::BLUE.piece});
  auto& tremolo = root.AddChild("Tremolo").Add<AudioSource>();
  tremolo.clip = FindClip("66_CHESS2/sounds/check");
  tremolo.loop = tremolo.playOnEnable = true;
  tremolo.SetVolume(0);
  game.chessCore->audioTremolo = tremolo;

  SceneObject& area = AddSafeArea(AddCanvas(root, "Canvas").Object());
  game.undoButton = AddPowerButton(area, "Undo", At(BOTTOM, {0, UNDO_Y}, {UNDO, UNDO}), "undo");
  game.undoButton->button->callback.onTap.Bind(&game, &ControllerChess2::OnUndoButtonClicked);
  game.undoSound = FindClip("66_CHESS2/sounds/undo");
  AddGameOverPopup(area, game);
}

}  // namespace Chess
