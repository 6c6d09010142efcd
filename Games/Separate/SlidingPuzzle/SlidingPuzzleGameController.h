#pragma once

#include "BrenvikFramework/AudioManager.h"
#include "Games/Separate/SlidingPuzzle/SlidingBoard.h"
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleButton.h"
#include "engine/ui/Graphic.h"
#include "shell/match/LevelController.h"

namespace SlidingPuzzle {

// Cuts a picture into pieces, visibly shuffles them, and counts the moves until the picture is complete again.
class SlidingPuzzleGameController : public LevelController {
 public:
  // The values that depend on the difficulty.
  struct Game {
    Vec2Int gameField;
    std::vector<Picture> images;
  };

  // ---- Set in the scene ----

  Game EasyGame, MediumGame, HardGame;
  // The parent of the pieces.
  Ref<SceneObject> GameHolder;
  // The complete picture: a small one next to the board, and one that covers the board at the end.
  Ref<Image> ImageReference, winImage;
  Ref<SceneObject> winParticles;
  // Catches touches while the pieces must not be moved.
  Ref<SceneObject> InvisibleBarrier;
  // In canvas units per second.
  float moveSpeed = 1600;
  // The time between two moves of the shuffle, and how long the shuffle lasts, in seconds.
  float ShuffleDelay = 0.01f, ShuffleTime = 2;
  SoundParameters Slide, InvalidMove, winSFX;

  const SlidingBoard& Board() const { return board; }
  // Can also be called during the game, while no piece is moving.
  void Shuffle();

  // The score is the number of moves.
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
  // In the order of their numbers. There is none for the gap.
  std::vector<Ref<SlidingPuzzleButton>> pieces;
  RoutineHandle moving;
};

}  // namespace SlidingPuzzle
