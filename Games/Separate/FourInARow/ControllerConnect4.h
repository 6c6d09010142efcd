#pragma once

#include <future>

#include "Games/Separate/FourInARow/Connect4Board.h"
#include "Games/Separate/FourInARow/Connect4Pin.h"
#include "shell/match/LevelControllerExt.h"
#include "toolkit/board/WinningLine.h"

namespace Connect4 {

// The side of a cell, in the board's own space.
constexpr float CELL = 128;
// The centre of a cell, relative to the centre of the board.
Vec2 MiddleOf(Vec2Int cell);

// Plays four in a row against the computer: the player slides a pin along the top of the board and drops it.
class ControllerConnect4 : public LevelControllerExt {
 public:
  // ---- Set in the scene; times are seconds ----

  float _highlightTime = 0.5f;
  // The height above the board's centre at which the pins start.
  float _pieceStartPosition = 0;
  float _changeTurnAnimationDuration = 0.3f;
  float _waitAfterPinHitsTheBottom = 1;
  float _delayBeforeWinnerAnimation = 1;
  float _delayForEnablingInputAfterTurnAnimation = 0;
  // In online games, the computer first waits for a random time in this range.
  Vec2 _delayToStartTurnForAI;

  // The area in which a finger holds the pin.
  Ref<RectPlace> InputBoard;
  // The parent of the played pins, centred on the board.
  Ref<SceneObject> pins;
  Ref<Connect4Pin> _rPiece, _bPiece;
  Ref<Image> _floatingPiece;
  Ref<WinningLine> _winnerLine;
  std::array<Ref<Image>, Connect4Board::Columns> _BoardBackgroudHighlights;
  Clip _pinHittingBottomSoundEffect, _highlightingColumnSoundEffect;

  Connect4Board _board;

  // Clears the board. The game takes moves once it is initialized.
  void StartGame();
  void ResetGame() {
    StartGame();
    Initialize();
  }
  // If disabled, two people take turns.
  void SetVsAi(bool enabled) { isVsComputer = enabled; }

  // Called in every frame in which a finger is down.
  void OnHold(Tocco& touch);
  void PinRelease();
  void ResetFloatingPiece();

  void OnFirstFrame() override;
  void Initialize() override;
  void OnFrame() override;
  void TurnTimerCompleted() override;
  bool GameHasDoneSomething() override { return pins->ChildCount() > 0; }

 private:
  void ShowFloatingPiece();
  // The pin glides to a finger that goes down somewhere else, and then follows it directly.
  enum class Way { Glide, Follow };
  void MoveFloatingPiece(float x, Way way);
  void Highlight(std::optional<int> column);

  // The pin starts at `x`.
  Routine PlayTurn(int column, float x);
  Routine PlayColumnAi(std::future<int> answer);
  std::future<int> StartSearch() const;
  Connect4Pin& PlacePin(float x);
  void Drop(Connect4Pin& pin, int column);
  Routine SetInputActiveAfterPinHitBottom(Ref<Connect4Pin> pin);
  Routine ChangeCameraColorAndShowTurnAnimation();
  void SetInputEnabled(bool on);

  Routine EndGame();
  void PlayWipeAnimation();

  Player _currentTurn = Player::RED;
  // The column below the pin while a finger holds it.
  std::optional<int> _lastHighlightedCol;
  // The target position of the floating pin, and its remaining distance from there.
  float floatingX = 0, floatingLag = 0;
};

}  // namespace Connect4
