#pragma once

#include "Games/Separate/DotsAndBoxes/DotsBoard.h"
#include "engine/ui/Graphic.h"
#include "shell/match/LevelControllerExt.h"

namespace DotsBoxes {

// From one dot to the next, in the board's own space.
constexpr float PITCH = 128;

// Plays dots and boxes against the computer: takes the player's taps, lets chains of boxes fall, and passes the turn.
class DotsBoxesController : public LevelControllerExt {
 public:
  // How a player's moves look and sound.
  struct Side {
    Color color;
    float soundPitch = 1;
  };

  // ---- Set in the scene; times are seconds ----

  // By their numbers on the board; each is hidden until it is drawn. A line lies along its own x axis.
  std::array<Ref<Image>, DotsBoard::LINES> _lines;
  std::array<Ref<Image>, DotsBoard::BOXES> _boxes;
  Side red, blue;
  // Of all lines but the newest.
  Color _lineStaticColor;
  Clip _lineCompletedSFX, _boxCompletedSFX;
  float _turnChangeDelay = 0.15f, _turnEnableInputDelay = 0.15f, _delayBetweenPlays = 0.25f, _victoryScreenDelay = 1;

  // The computer. Online its chances lie between two ends by its strength, and it waits any time between two.
  DifficultyValue _findThreeLinerPercentage, _avoidTwoLinerPercentage, _delayToStartTurn;
  Vec2 _findThreeLinerPercentageOnOnline, _avoidTwoLinerPercentageOnOnline, _delayToStartTurnOnOnline;

  DotsBoard board;

  // The free line under a finger is hinted at, and drawn when the finger goes up.
  void OnHold(Tocco& touch);
  void OnRelease(Tocco& touch);
  void OnCancel() { Hint({}); }

  void OnFirstFrame() override;
  void Initialize() override;
  void TurnTimerCompleted() override;
  bool GameHasDoneSomething() override { return !board.IsEmpty(); }

 private:
  std::optional<int> FreeLineUnder(const Tocco& touch) const;
  void Hint(std::optional<int> line);

  Routine OnLineTouchedThisTurn(int line);
  // After a line that has closed so many boxes: whoever drew it gets all that now lack one side.
  Routine ExecuteAutoplay(int line, int closed);
  void OnAutoPlayCompleted();
  // Gives how many boxes it closes.
  int LineIsCompleted(int line);
  void OnBoxCompletedThisTurn(int box);
  void ChangeLinesToStatic();
  void CheckForEndgame();
  void UpdateScoreUI() const;

  Routine ExecuteTurnChange(Player player);
  void AskForLine();
  Routine StartPlayRoutine();
  DotsBoxesCPU ComputerForDifficulty() const;
  bool IsComputersTurn() const { return isVsComputer && _currentPlayerTurn == Player::BLUE; }
  const Side& Mover() const { return _currentPlayerTurn == Player::RED ? red : blue; }

  Player _currentPlayerTurn = Player::RED;
  DotsBoxesCPU _gameCPU;
  std::optional<int> hinted;
};

}  // namespace DotsBoxes
