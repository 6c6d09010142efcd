/*
 * Runs a round of the puzzle from the choice of the picture to the win. The board holds the truth
 * and changes at once; the buttons then follow to the places that it states. A press goes from the
 * button to OnPiecePressed, through the animation in SlideCo, to the check for the end. The
 * barrier is active while the pieces are shuffled and after the win.
 */
#include "Games/Separate/SlidingPuzzle/SlidingPuzzleGameController.h"

#include <map>

#include "BrenvikFramework/BrenvikTween.h"
#include "foundation/ForDifficulty.h"

namespace SlidingPuzzle {
namespace {

constexpr float SECONDS_AFTER_SHUFFLE = 0.3f;
constexpr float FADE_IN_SECONDS = 0.8f;

// The score only counts the moves, and never ends the game.
ScoreUpdate Counting() { return {.callVictoryCallbackAutomatically = false}; }

}  // namespace

void SlidingPuzzleGameController::OnFirstFrame() {
  LevelController::OnFirstFrame();
  GameView::Present().ShowBannerAd();
  UpdatePlayerScore(Player::RED, 0, Counting());
  InstantiateGame(ForDifficulty(difficultySetting, EasyGame, MediumGame, HardGame));
  Shuffle();
}

// Never chooses the picture of the previous game at this difficulty, as the new game would look like the old one.
const Picture& SlidingPuzzleGameController::ChooseImage(const std::vector<Picture>& images) const {
  // Static, so that it outlives this controller and the next game still knows the last picture.
  static std::map<Difficulty, int> lastImages;
  auto count = int(images.size());
  auto [image, isFirst] = lastImages.try_emplace(difficultySetting, 0);
  // Moves on by 1 to count - 1 places. With 5 pictures and 3 as the last one, the sums 4 to 7 give
  // 4, 0, 1 or 2. From the second game on, this needs at least two pictures.
  image->second = isFirst ? Random::Get().Below(count) : (image->second + 1 + Random::Get().Below(count - 1)) % count;
  return images[image->second];
}

void SlidingPuzzleGameController::InstantiateGame(const Game& game) {
  const Picture& picture = ChooseImage(game.images);
  ImageReference->picture = winImage->picture = picture;
  board = SlidingBoard(game.gameField);
  // The gap gets no button. The index in `pieces` is therefore the number of the piece, which the
  // other methods rely on.
  for (int piece = 0; piece < board.GhostPiece(); ++piece) {
    auto& button = AddPiece(*GameHolder, picture, board.HomeOf(piece), game.gameField).Add<SlidingPuzzleButton>();
    button.face = button.Object().Child(0);
    button.onPressed.Bind(this, &SlidingPuzzleGameController::OnPiecePressed, piece);
    pieces.emplace_back(button);
  }
}

void SlidingPuzzleGameController::Shuffle() {
  InvisibleBarrier->SetActive(true);
  Start(ShufflePieces());
}

// Makes at most one move per frame.
Routine SlidingPuzzleGameController::ShufflePieces() {
  double end = Clock::Get().Time() + ShuffleTime;
  // Goes on beyond the time if the puzzle happens to be solved at that moment, so no round starts
  // finished.
  while (Clock::Get().Time() < end || board.IsSolved()) {
    int piece = board.ShuffleOnce(Random::Get());
    pieces[piece]->InstantMove(PlaceOfPiece(piece));
    co_await Seconds(ShuffleDelay);
  }
  co_await Seconds(SECONDS_AFTER_SHUFFLE);
  InvisibleBarrier->SetActive(false);
}

void SlidingPuzzleGameController::OnPiecePressed(int piece) {
  // Until the slide is over, the buttons are not yet where the board has them, so further presses
  // are ignored.
  if (moving.IsRunning()) return;
  std::vector<int> moved = board.Slide(piece);
  if (moved.empty()) {
    InvalidMove.Play();
    return pieces[piece]->Shake();
  }
  Slide.Play();
  // Counts once per press, even if several pieces were pushed.
  AddPunto();
  moving = Start(SlideCo(std::move(moved)));
}

void SlidingPuzzleGameController::AddPunto() { IncreasePlayerScore(Player::RED, 1, Counting()); }

Routine SlidingPuzzleGameController::SlideCo(std::vector<int> moved) {
  float longest = 0;
  // The board has already changed, so PlaceOfPiece gives the destination. All pieces start
  // together, and the check waits for the slowest.
  for (int piece : moved) longest = std::max(longest, pieces[piece]->MoveToPosition(PlaceOfPiece(piece), moveSpeed));
  co_await Seconds(longest);
  PositionCheck();
}

void SlidingPuzzleGameController::PositionCheck() {
  if (board.IsSolved()) EndGame();
}

Vec2 SlidingPuzzleGameController::PlaceOfPiece(int piece) const {
  return PlaceOfCell(board.PositionInGrid(piece), board.GameField(), PlaceOf(*GameHolder).Size());
}

void SlidingPuzzleGameController::EndGame() {
  // Stays active, so that the solved picture can't be pushed apart again.
  InvisibleBarrier->SetActive(true);
  winImage->Object().SetActive(true);
  BrenvikTween::Alpha(static_cast<Drawable&>(*winImage), 1, FADE_IN_SECONDS);
  winSFX.Play();
  winParticles->SetActive(true);
  GameFinishedSingle(GameFinishedState::SINGLE_WIN);
}

}  // namespace SlidingPuzzle
