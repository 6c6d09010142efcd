/*
 * Runs a round of the snake game: OnFrame() reads swipes, decides when the next step is due and
 * has the snake drawn between steps. The rules are in `arena`, which each step changes first;
 * score, sounds, food sprites and the crash then follow from its new state. ResetState() replaces
 * the arena and restarts the clock, while `lastMovementTime` and `stepSeconds` link the steps to
 * the smooth drawing.
 */
#include "Games/Separate/Snake/SnakeGame.h"

#include <fmt/format.h>

#include "BrenvikFramework/Sequence.h"
#include "engine/base/EnumNames.h"
#include "foundation/ForDifficulty.h"
#include "toolkit/scene/Haptic.h"

namespace Snake2 {
namespace {

constexpr float SECONDS_BEFORE_FOOD = 0.1f;
// Gives players time to find the snake before it starts to move.
constexpr float SECONDS_BEFORE_START = 1;
constexpr float EFFECT_SECONDS = 5;
// The variants of the speed for AbSettings, relative to the usual one. Each difficulty has a setting of its own.
constexpr int VARIANTS = 5;
// The factor is 0.85 + 0.05 * variant, so variant 3 gives the usual speed.
constexpr float SLOWEST_VARIANT = 0.85f, VARIANT_STEP = 0.05f;

}  // namespace

void SnakeGame::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  eatEffectPool = ParticleSystemPool(*this, *eatEffect);
  foodPool = Pool(*this, *food);
  // Comes before ResetState(), which reads the variant through MovesPerSecond(). The food pool
  // must also exist by then, as the first food is taken from it.
  InitAbSettings({.variants = {VARIANTS, VARIANTS, VARIANTS}});
  ResetState();
  ActivatePauseButton([self = Ref(this)] { self->OnPauseButtonClicked(); });
  soundAscender = SoundAscender({.thresholdMs = soundAscenderTimeThreshold});
}

const SnakeGame::Settings& SnakeGame::GetSettings() const {
  return ForDifficulty(difficultySetting, easySettings, mediumSettings, hardSettings);
}

float SnakeGame::MovesPerSecond() const {
  // Online games ignore the variant and use the speed from the settings.
  std::optional<int> variant = playingOnlineMode() ? std::nullopt : TryGetAbSetting(int(difficultySetting));
  return GetSettings().movesPerSecond * (variant ? SLOWEST_VARIANT + VARIANT_STEP * float(*variant) : 1);
}

void SnakeGame::SetPaused(bool on) {
  if (gameFinished || on == paused) return;
  paused = on;
  // Puts the sign in the other half of the arena from the head, given a positive `pausedSignY`, so
  // that it does not cover the head.
  pausedSign->SetAnchoredPosition({0, arena.Head().y < 0 ? pausedSignY : -pausedSignY});
  SceneObject& sign = pausedSign->Object();
  sign.SetActive(on);
  sign.SetLocalScale(0.88f);
  Sequence(sign).ScaleTo(sign, {1, 1}, 0.2f, Ease::OutBack);
}

// ---- A new game ----

void SnakeGame::ResetState() {
  const Settings& settings = GetSettings();
  PrefixedLog("ResetState()")
      .Info(fmt::format("diff:{}, speed:{}", EnumName(difficultySetting), settings.movesPerSecond));
  gameFinished = false;
  // Kept because the next statement replaces the whole arena. The cells and walls are rebuilt only
  // if the size has changed.
  Vec2Int lastReach = arena.reach;
  // The snake starts as a single segment and gains one per step until it has `initialSize`. The
  // score starts at 1 for the same reason and rises with the length.
  arena = {.reach = {nSquaresAdjX + settings.nSquaresAdjX, nSquaresAdjY + settings.nSquaresAdjY},
           .avoidFoodOnEdgesProb = settings.avoidFoodOnEdgesProb,
           .pendingGrows = initialSize - 1};
  if (arena.reach != lastReach) LayOutArena();
  if (settings.cameraSize != 0) camera->CameraTargetWidth = 2 * settings.cameraSize;
  ResetFood();
  SetScore(1);
  snake->ShowAtOnce(arena);
  lastMovementTime = Clock::Get().Time();
  restsUntil = lastMovementTime + SECONDS_BEFORE_START;
  stepSeconds = 1 / MovesPerSecond();
}

void SnakeGame::LayOutArena() {
  for (const auto& cell : gridArea->Children()) cell->Destroy();
  for (int y = -arena.reach.y; y <= arena.reach.y; ++y) {
    for (int x = -arena.reach.x; x <= arena.reach.x; ++x) {
      SceneObject& cell = gridArea->AddChild("Cell");
      cell.SetLocalPosition(PlaceOfCell({x, y}));
      // Cells with an even x + y are light, which gives a chequered floor. An odd negative sum has
      // the remainder -1, so it is dark as well.
      cell.Add<Sprite>((x + y) % 2 == 0 ? lightCell : darkCell).size = {1, 1};
    }
  }
  const auto& [left, top, right, bottom] = wallThickness;
  // A reach of 7 means 2 * 7 + 1 = 15 cells, to which the thickness of both walls is added.
  // Dividing by the scale cancels the object's own scaling.
  Vec2 size = PlaceOfCell(arena.reach) * 2 + Vec2{1 + left + right, 1 + top + bottom};
  walls->size = size / walls->Object().LocalScale().x;
  // Walls of unequal thickness shift the picture's centre, so that the cells stay centred on the
  // origin: 0.5 on the left and 1 on the right move it by 0.25.
  walls->Object().SetLocalPosition(Vec2{right - left, top - bottom} / 2);
}

void SnakeGame::ResetFood() {
  for (const Ref<Sprite>& old : std::exchange(allFood, {})) foodPool.Destroy(*old);
  // The new arena has no food yet. All entries must exist before the first is placed, as
  // PlaceFood() writes to them by index.
  arena.allFood.resize(GetSettings().numFood);
  for (int i = 0; i < GetSettings().numFood; ++i) {
    allFood.emplace_back(foodPool.Instantiate());
    PlaceFood(i, SECONDS_BEFORE_FOOD);
  }
}

void SnakeGame::PlaceFood(int index, float delay) {
  arena.PlaceFood(index, Random::Get());
  SceneObject& object = allFood[index]->Object();
  // An animation that is still running would change the scale again after it is set to 0.
  Sequence::KillAllWithin(object);
  object.SetLocalScale(0);
  // Without a free cell the food stays at scale 0 and thus invisible.
  if (!arena.allFood[index]) return;
  allFood[index]->picture = Random::Get().Element(foodPictures);
  object.SetPosition(PlaceOfCell(*arena.allFood[index]));
  Sequence(object).Wait(delay).ScaleTo(object, {1, 1}, 0.3f, Ease::OutBack);
}

// ---- The snake moves ----

void SnakeGame::OnFrame() {
  if (gameFinished || paused) return;
  double now = Clock::Get().Time();
  float frameSeconds = Clock::Get().DeltaTime();
  if (canTap() && !didShutdown()) {
    // Players with a keyboard can restart at once with the R key, without a question.
    if (Input::Get().WentDown(Key('r')) || CheckForDifficultyChange()) ResetState();
    ReadTurns();
  } else {
    // Repeated in each frame while taps are blocked, so the rest is counted from the moment they
    // are allowed again.
    restsUntil = now + (arena.moveN == 0 ? SECONDS_BEFORE_START : secondsAfterQuestion);
  }
  // Moves the last step along with the clock during a rest, so the snake stops in mid-glide and
  // later continues from there.
  if (now <= restsUntil) lastMovementTime += frameSeconds;

  float interval = 1 / MovesPerSecond();
  if (auto waited = float(now - lastMovementTime); waited > interval && now > restsUntil) {
    // Steps happen on whole frames. With an interval of 0.1 and frames of 0.016 seconds, a step
    // comes after 0.112, and the next glide is stretched to that length. The upper limit keeps one
    // long delay from slowing the glide.
    stepSeconds = std::min(waited, interval + frameSeconds);
    lastMovementTime = now;
    MoveOne();
  }
  // After a reset in this frame, `lastMovementTime` can be ahead of `now`, hence the lower limit
  // of 0.
  if (!gameFinished) snake->Show(arena, std::clamp(float(now - lastMovementTime) / stepSeconds, 0.f, 1.f));
}

// A short swipe is enough for a turn that saves the snake, but not for one that kills it.
void SnakeGame::ReadTurns() {
  bool movesSideways = arena.direction.y == 0;
  // Swapping x and y gives a direction at right angles: {1, 0} becomes {0, 1}. Its negative is the
  // other possible turn.
  Vec2Int across{arena.direction.y, arena.direction.x};
  auto ifDeadly = [&](Vec2Int way) { return arena.CheckAboutToDie(way) ? std::optional(way) : std::nullopt; };
  using Planes = SwipeDetector::AllowedPlanes;
  arena.QueueTurn(swipeDetector->GetSwipe(movesSideways ? Planes::Vertical : Planes::Horizontal,
                                          {.lowerThreshold = arena.CheckAboutToDie(arena.direction),
                                           .incThreshForDir1 = ifDeadly(across),
                                           .incThreshForDir2 = ifDeadly(-across)}));
}

void SnakeGame::MoveOne() {
  // The turn and the growth must both be read before arena.MoveOne(), which uses them up.
  if (arena.NextDirection() != arena.direction) {
    PlayAudio(turnSound, {.pitch = turnSoundPitch, .volume = turnSoundVolume});
    Haptic::LightFeedback();
  }
  bool grows = arena.pendingGrows > 0;
  arena.MoveOne();
  if (grows) SetScore(double(arena.segments.size()));
  OnSnakeCollision();
}

// Handles everything that the head can touch. During its first steps, the snake is still emerging from its first cell.
void SnakeGame::OnSnakeCollision() {
  if (std::optional<int> eaten = arena.EatenFood()) Eat(*eaten);
  // With an `initialSize` of 3, crashes count from the third step on.
  if (arena.moveN >= initialSize && arena.HasCrashed()) Crash();
}

void SnakeGame::Eat(int index) {
  int note = soundAscender.Play(eatSound, {.autoAscend = true});
  Haptic::MediumFeedback();
  eatEffectPool.PlayEffect(PlaceOfCell(arena.Head()), EFFECT_SECONDS);
  SceneObject& head = *snake->head;
  Sequence(head).ScaleTo(head, {1.25f, 1.25f}, 0.08f).ScaleTo(head, {1, 1}, 0.2f);
  // The note is added to the growth, so a higher one makes the snake longer. With note 1 and an
  // increase of 2, three segments follow, one per step, and the score rises with each.
  arena.pendingGrows += note + GetSettings().sizeIncreasePerEat;
  // Moves the same food elsewhere under its old index, so the sprite is reused.
  PlaceFood(index, 0);
}

void SnakeGame::Crash() {
  PlayAudio(dieSound);
  Haptic::HeavyFeedback();
  SceneObject& head = *snake->head;
  // The rules have already put the head into the obstacle. Drawing it at the start of that step
  // and then moving it to 15% of the way from the previous cell makes it recoil: hitting x = 8
  // from x = 7, it ends at 7.15.
  Vec3 before = PlaceOfCell(arena.Head() - arena.direction), obstacle = PlaceOfCell(arena.Head());
  snake->ShowAtOnce(arena);
  InstantiateAt(crashEffect->Object(), head.Position(), &Object()).DestroyAfter(EFFECT_SECONDS);
  Sequence(head).MoveTo(head, Lerp(before, obstacle, 0.15f), 0.3f, Ease::OutBack);
  GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
  // Stops OnFrame() from drawing the snake again, which would override the recoil.
  gameFinished = true;
}

}  // namespace Snake2
