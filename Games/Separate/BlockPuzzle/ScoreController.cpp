/*
 * Keeps the score of a running game, compares it with the stored bests and shows the next one to
 * beat on a panel made of two boxes that take turns. OnFirstFrame must run first, because
 * Initialize and AddScore both use the highscores it looks up. AddScore raises the score, starts
 * the counting animation, saves, and moves on to the next target if the present one is beaten. The
 * routines run side by side over several frames and coordinate through `blocked`, `isFlipping` and
 * `scoreIndex`.
 */
#include "Games/Separate/BlockPuzzle/ScoreController.h"

#include <cmath>

#include "BrenvikFramework/PlayAudio.h"
#include "Games/Separate/BlockPuzzle/BlockGame.h"
#include "Games/Separate/BlockPuzzle/BlockPuzzleTexts.h"
#include "foundation/ForDifficulty.h"
#include "shell/match/DifficultyName.h"
#include "shell/match/GameView.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"

namespace BlockPuzzle {
namespace {

constexpr float APPEAR_SECONDS = 0.3f, SECONDS_OF_DIFFICULTY = 1, CHANGE_SECONDS = 0.4f;

// Starts with 0 at once, and ends with exactly 1.
template <class Show>
Routine Animate(float seconds, const Show& show) {
  // `show` is held by reference across frames, so the callable must outlive the routine; the
  // callers here keep it in a local variable while they wait.
  for (float t = 0; t < 1; t += Clock::Get().DeltaTime() / seconds) {
    show(t);
    co_await NextFrame();
  }
  show(1);
}

// Rounds to the nearest whole number: from 10 to 20, t = 0.26 gives 12.6 and thus 13.
std::int64_t Counted(std::int64_t from, std::int64_t to, float t) {
  return std::llrint(double(from) + double(to - from) * t);
}

void SetColor(const ScoreController::Box& box, Color color) { box.titleText->color = box.scoreText->color = color; }

}  // namespace

Color ScoreController::ColorOf(Difficulty difficulty) {
  return ForDifficulty(difficulty, Look::SUCCESS_TEXT, Look::WARNING_TEXT, Look::ERROR_TEXT);
}

void ScoreController::OnFirstFrame() {
  const GameView& frame = GameView::Present();
  temporalHighscores = &TemporalHighscores::FindOrInitialize(frame.gameId(), int(frame.difficulty));
  Object().SetActive(false);
}

void ScoreController::Initialize() {
  // The order must match ScoreType, as the position in this array is the index into `settings`.
  std::array bests{temporalHighscores->GetToday(), temporalHighscores->GetWeek(), temporalHighscores->GetMonth(),
                   temporalHighscores->GetAllTime()};
  for (int i = 0; i < NEW_RECORD; ++i) settings[i].highscore = bests[i];
  // Periods without a score are skipped: bests of 0, 0, 50, 80 give index 2. If all are 0,
  // FindTarget returns NEW_RECORD, and the cap makes the best of all time the first target.
  target = std::min(FindTarget(1), int(ScoreType::ALLTIME));
  Object().SetActive(true);
  Start(BeginAnimationRoutine());
}

// Relies on the bests not falling from the day to all time. With 30, 30, 50, 80 and `least` = 10,
// the first loop stops at 0 and the second goes on to 1.
int ScoreController::FindTarget(std::int64_t least) const {
  int found = 0;
  while (found < NEW_RECORD && settings[found].highscore < least) ++found;
  while (found + 1 < NEW_RECORD && settings[found + 1].highscore == settings[found].highscore) ++found;
  return found;
}

void ScoreController::AddScore(int streak, int destroyedBlocks, int placedBlocks) {
  // Read before anything changes: once the target is NEW_RECORD, its highscore is the score
  // itself, so `best` is then the score before this move.
  std::int64_t oldScore = score, best = currentSettings().highscore;
  score += placedBlocks + streak * ClearingBonus(destroyedBlocks, comboEquation);
  // Must precede ChangeHighscore, whose flip may show this number.
  settings[NEW_RECORD].highscore = score;
  bool isBeaten = score > best;
  if (isBeaten && target != NEW_RECORD && scoreParticle) scoreParticle->Play();
  // Once the best of all time is beaten, it increases with the score.
  bool counts = isBeaten && currentSettings().scoreType >= ScoreType::ALLTIME;
  Start(AnimateScore(oldScore, score, best, counts ? score : best));
  SaveScore();
  if (isBeaten) ChangeHighscore();
}

void ScoreController::ChangeHighscore() {
  int previous = std::exchange(target, FindTarget(score));
  if (target != previous) Utils::PlayAudio(currentSettings().enterStateAudio);
  // When the best of all time is beaten, nothing flips: the same box stays and AnimateScore counts
  // its number up.
  if (settings[previous].scoreType < ScoreType::ALLTIME) Start(ChangeHighscoreRoutine());
}

// Only a strictly higher score counts. A score of 60 against 30, 50, 60, 80 returns the weekly
// entry.
const ScoreController::ScoreSettings* ScoreController::HasNewRecord() const {
  int beaten = 0;
  while (beaten < NEW_RECORD && score > settings[beaten].highscore) ++beaten;
  return beaten == 0 ? nullptr : &settings[beaten - 1];
}

// ---- What moves ----

Routine ScoreController::BeginAnimationRoutine() {
  blocked = true;
  // Keeps hold of the box that is recoloured, since CurrentBox() is the other one after the flip
  // below.
  const Box& box = CurrentBox();
  Color ink = box.titleText->color;
  Difficulty difficulty = std::min(GameView::Present().difficulty, Difficulty::Hard);
  box.titleText->SetText(BlockPuzzleTexts::DIFFICULTY.GetStringaTradotta());
  box.scoreText->SetText(DifficultyName(difficulty));
  SetColor(box, ColorOf(difficulty));
  auto appear = [this](float t) {
    Object().SetLocalScale(Look::Back().Evaluate(t));
    group->opacity = t;
  };
  co_await Animate(APPEAR_SECONDS, appear);
  co_await Seconds(SECONDS_OF_DIFFICULTY);
  co_await ChangeHighscoreRoutine();
  SetColor(box, ink);
  blocked = false;
}

Routine ScoreController::AnimateScore(std::int64_t oldScore, std::int64_t newScore, std::int64_t oldText,
                                      std::int64_t newText) {
  // If the boxes are flipped in the meantime, the new one has a number of its own.
  Ref<Label> text = CurrentBox().scoreText;
  // The two counts are separate: going from 40 to 52 with a best of 100, the frame counts up while
  // the box stays at 100.
  auto count = [&](float t) {
    GameView::Present().UpdateScoreSingle(double(Counted(oldScore, newScore, t)));
    if (!blocked) text->SetText(std::to_string(Counted(oldText, newText, t)));
  };
  co_await Animate(CHANGE_SECONDS, count);
}

// Folds up the visible box, and unfolds the other one from below with the new target.
Routine ScoreController::ChangeHighscoreRoutine() {
  // Two flips at once would move the same boxes. The target is read after the wait, so a delayed
  // flip shows the latest one.
  co_await Until([this] { return !isFlipping; });
  isFlipping = true;
  const Box &leaving = boxes[scoreIndex], &coming = boxes[1 - scoreIndex];
  coming.titleText->SetText(currentSettings().title.GetStringaTradotta());
  coming.scoreText->SetText(std::to_string(currentSettings().highscore));
  Color from = backgroundImage->color, to = currentSettings().backgroundColor;
  // A `part` of 0 is fully open, 1 is folded to the top edge and -1 to the bottom edge, given a
  // centred pivot. With a height of 80, 0.5 halves the box and lifts it by 20, so its top edge
  // stays put.
  auto fold = [](const Box& box, float part) {
    RectPlace& place = PlaceOf(*box.object);
    place.SetAnchoredPosition({0, part * place.Size().y / 2});
    box.object->SetLocalScale({1, 1 - std::abs(part), 1});
  };
  auto flip = [&](float t) {
    float way = Look::InOut().Evaluate(t);
    fold(leaving, way);
    fold(coming, way - 1);
    backgroundImage->color = Lerp(from, to, way);
  };
  co_await Animate(CHANGE_SECONDS, flip);
  scoreIndex = 1 - scoreIndex;
  isFlipping = false;
}

}  // namespace BlockPuzzle
