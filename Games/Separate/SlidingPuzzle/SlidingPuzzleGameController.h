#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "Games/Separate/SlidingPuzzle/SlidingBoard.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleButton.h"
#include "engine/ui/Graphic.h"
#include "shell/match/LevelController.h"

namespace SlidingPuzzle {

// Cuts a picture, shuffles it before the player's eyes, and counts the moves until it is whole again.
class SlidingPuzzleGameController : public LevelController {
 public:
  // What a difficulty plays.
  struct Game {
    Vec2Int gameField;
    std::vector<Picture> images;
  };

  // ---- Set in the scene ----

  Game EasyGame, MediumGame, HardGame;
  // Gets the pieces.
  Ref<SceneObject> GameHolder;
  // The whole picture: small beside the board, and over it in the end.
  Ref<Image> ImageReference, winImage;
  Ref<SceneObject> winParticles;
  // Catches the touches while pieces must not be moved.
  Ref<SceneObject> InvisibleBarrier;
  // In units of the board's canvas.
  float moveSpeed = 1600;
  // Between two moves of the shuffle, and all of it.
  float ShuffleDelay = 0.01f, ShuffleTime = 2;
  SoundParameters Slide, InvalidMove, winSFX;

  const SlidingBoard& Board() const { return board; }
  // Also later on, while no piece slides.
  void Shuffle();

  // The moves are its score.
  bool GameHasDoneSomething() override { return GetPlayerScore(Player::RED) > 0; }
  void OnFirstFrame() override;

 private:
  const Picture& ChooseImage(const std::vector<Picture>& images) const;
  void InstantiateGame(const Game& game);
  Routine ShufflePieces();
  void OnPiecePressed(int piece);
  Routine SlideCo(std::vector<int> moved);
  void AddPunto();
  Vec2 PlaceOfPiece(int piece) const;
  void PositionCheck();
  void EndGame();

  SlidingBoard board;
  // By their numbers; the gap has none.
  std::vector<Ref<SlidingPuzzleButton>> pieces;
  RoutineHandle moving;
};

}  // namespace SlidingPuzzle
