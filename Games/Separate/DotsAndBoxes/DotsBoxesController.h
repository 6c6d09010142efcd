#pragma once

#include "Games/Separate/DotsAndBoxes/DotsBoard.h"
#include "engine/ui/Graphic.h"
#include "shell/match/LevelControllerExt.h"

namespace DotsBoxes {

// The distance between two dots, in the board's own space.
constexpr float PITCH = 128;

// Plays dots and boxes against the computer: handles the player's taps, fills chains of boxes, and switches turns.
class DotsBoxesController : public LevelControllerExt {
 public:
  // The looks and sounds of a player's moves.
  struct Side {
    Color color;
    float soundPitch = 1;
  };

  // ---- Set in the scene; times are seconds ----

  // The lines and boxes by their numbers on the board. All are hidden at first. Lines extend along their own x axis.
  std::array<Ref<Image>, DotsBoard::LINES> _lines;
  std::array<Ref<Image>, DotsBoard::BOXES> _boxes;
  Side red, blue;
  // The colour of all lines except those of the latest move.
  Color _lineStaticColor;
  Clip _lineCompletedSFX, _boxCompletedSFX;
  float _turnChangeDelay = 0.15f, _turnEnableInputDelay = 0.15f, _delayBetweenPlays = 0.25f, _victoryScreenDelay = 1;

  // The computer player. In online games, its strength determines the chances within a range, and the delay is random
  // within a range.
  DifficultyValue _findThreeLinerPercentage, _avoidTwoLinerPercentage, _delayToStartTurn;
  Vec2 _findThreeLinerPercentageOnOnline, _avoidTwoLinerPercentageOnOnline, _delayToStartTurnOnOnline;

  DotsBoard board;

  // The free line under a finger is highlighted, and drawn when the finger is lifted.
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
  // Called after a line that has closed this many boxes. The player also gets all boxes that follow in a chain.
  Routine ExecuteAutoplay(int line, int closed);
  void OnAutoPlayCompleted();
  // Returns the number of boxes that the line closes.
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
