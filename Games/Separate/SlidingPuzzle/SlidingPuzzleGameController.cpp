#include "Games/Separate/SlidingPuzzle/SlidingPuzzleGameController.h"

#include "BrenvikFramework/BrenvikTween.h"

namespace SlidingPuzzle {
namespace {

constexpr float SECONDS_AFTER_SHUFFLE = 0.3f;
constexpr int MOVES_PER_SHUFFLE_SOUND = 14;
constexpr float FADE_IN_SECONDS = 0.8f;

// Moves are counted, and no number of them ends the game.
ScoreUpdate Counting() { return {.callVictoryCallbackAutomatically = false}; }

}  // namespace

void SlidingPuzzleGameController::OnFirstFrame() {
  LevelController::OnFirstFrame();
  GameView::Present().ShowBannerAd();
  UpdatePlayerScore(Player::RED, 0, Counting());
  InstantiateGame(GameOfDifficulty());
  Start(ShufflePieces());
}

const SlidingPuzzleGameController::Game& SlidingPuzzleGameController::GameOfDifficulty() const {
  switch (difficultySetting) {
    case Difficulty::Easy:
      return EasyGame;
    case Difficulty::Medium:
      return MediumGame;
    case Difficulty::Hard:
      return HardGame;
    default:
      throw std::invalid_argument("The sliding puzzle has no board for this difficulty");
  }
}

void SlidingPuzzleGameController::InstantiateGame(const Game& game) {
  const Picture& picture = Random::Get().Element(game.images);
  ImageReference->picture = winImage->picture = picture;
  board = SlidingBoard(game.gameField);
  for (int piece = 0; piece < board.GhostPiece(); ++piece) {
    auto& button = AddPiece(*GameHolder, picture, board.HomeOf(piece), game.gameField).Add<SlidingPuzzleButton>();
    button.face = button.Object().Child(0);
    button.onPressed.Bind(this, &SlidingPuzzleGameController::OnPiecePressed, piece);
    pieces.emplace_back(button);
  }
}

// The moves follow the clock, not the frames, so that a slow device shuffles as well as a fast one.
Routine SlidingPuzzleGameController::ShufflePieces() {
  double start = Clock::Get().Time();
  for (int move = 0; float(move) * ShuffleDelay < ShuffleTime || board.IsSolved(); ++move) {
    co_await Until([&] { return Clock::Get().Time() >= start + move * ShuffleDelay; });
    ShowMove(board.ShuffleOnce(Random::Get()));
    if (move % MOVES_PER_SHUFFLE_SOUND == 0) shuffleSound.Play();
  }
  co_await Seconds(SECONDS_AFTER_SHUFFLE);
  InvisibleBarrier->SetActive(false);
}

void SlidingPuzzleGameController::OnPiecePressed(int piece) {
  if (moving.IsRunning()) return;
  std::vector<int> moved = board.Slide(piece);
  if (moved.empty()) {
    InvalidMove.Play();
    return pieces[piece]->Shake();
  }
  Slide.Play();
  IncreasePlayerScore(Player::RED, 1, Counting());
  moving = Start(SlideCo(std::move(moved)));
}

Routine SlidingPuzzleGameController::SlideCo(std::vector<int> moved) {
  for (int piece : moved) ShowMove(piece);
  co_await Seconds(slideSeconds);
  if (board.IsSolved()) EndGame();
}

void SlidingPuzzleGameController::ShowMove(int piece) {
  Vec2 place = PlaceOfCell(board.PositionInGrid(piece), board.GameField(), PlaceOf(*GameHolder).Size());
  pieces[piece]->MoveToPosition(place, slideSeconds);
}

void SlidingPuzzleGameController::EndGame() {
  InvisibleBarrier->SetActive(true);
  winImage->Object().SetActive(true);
  BrenvikTween::Alpha(static_cast<Drawable&>(*winImage), 1, FADE_IN_SECONDS);
  winSFX.Play();
  winParticles->SetActive(true);
  GameFinishedSingle(GameFinishedState::SINGLE_WIN);
}

}  // namespace SlidingPuzzle
