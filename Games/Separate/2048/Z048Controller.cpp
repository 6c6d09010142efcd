#include "Games/Separate/2048/Z048Controller.h"

#include <fmt/format.h>

#include "BrenvikFramework/Sequence.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/2048/Z048Texts.h"
#include "engine/ui/EventSystem.h"
#include "foundation/ListExtensions.h"
#include "shell/match/MatchTexts.h"
#include "toolkit/scene/Haptic.h"

namespace Z048 {
namespace {

constexpr float TRAVEL_SECONDS = 0.2f, POP_IN_SECONDS = 0.3f, BULGE_SECONDS = 0.08f;
constexpr float BULGE = 1.14f;
constexpr float SECONDS_BEFORE_END = 0.75f;
// How many swipes can wait while tiles are moving. Any more would come too late.
constexpr std::size_t MOST_WAITING = 4;

// A short way takes a little less time than a long one.
float GetTravelTime(Vec2Int from, Vec2Int to) {
  int cells = std::abs(to.x - from.x) + std::abs(to.y - from.y);
  return TRAVEL_SECONDS * (0.7f + 0.1f * float(std::clamp(cells, 1, 3)));
}

}  // namespace

void Z048Controller::OnFirstFrame() {
  PrefixedLogWithTimer log("2048 start");
  LevelControllerExt::OnFirstFrame();
  blockPool = Pool(*this, *blockTemplate);
  newHighPool = ParticleSystemPool(*this, *newHighNumber);
  InitAbSettings({.variants = {4, 4}});
  swipeToast = CreateSmartToast("swipeFinger", Z048Texts::HOW_TO_SWIPE, {.seconds = 4, .extendHeight = 10});
  undoNotPossibleToast = CreateSmartToast("undoNotPossible", Z048Texts::NO_MOVE_YET, {.seconds = 5});
  notDiagonalSwipeToast =
      CreateSmartToast("notDiagonalSwipe", Z048Texts::NOT_DIAGONALLY, {.seconds = 6, .extendHeight = 10});
  ActivateRestartButton([toast = swipeToast] { toast->OnCorrectEvent(); });

  gameState.emplace("2048", difficultySetting, [](Difficulty) { return StateForDiff(); });
  std::optional<Z048Game> saved = Z048Game::Resume(gameState->CurState(), GetNewTileSettings());
  if (!saved) return Begin(Z048Game(GetNewTileSettings(), Random::Get()), Appearance::Grows);
  Begin(std::move(*saved), Appearance::AtOnce);
  SetScore(double(game->Score()));
  OnDidLoad();
}

// How much new tiles help on Easy or hurt on Hard depends on the player's A/B variant.
NewTileSettings Z048Controller::GetNewTileSettings() {
  using enum DifficultyAggressiveness;
  constexpr std::array VARIANTS{Low, Normal, Normal, High};
  DifficultyAggressiveness aggressiveness = difficultyAggressiveness;
  if (difficultySetting == Difficulty::Easy || difficultySetting == Difficulty::Hard) {
    std::optional<int> variant = TryGetAbSetting(difficultySetting == Difficulty::Easy ? 0 : 1);
    if (variant && *variant >= 0 && *variant < int(VARIANTS.size())) {
      aggressiveness = VARIANTS[*variant];
    } else if (variant && !std::exchange(reportedBadAbValue, true)) {
      Enforce::Fail("Unexpected abValue: " + std::to_string(*variant));
    }
  }
  return NewTileSettings::For(difficultySetting, aggressiveness);
}

void Z048Controller::Begin(Z048Game newGame, Appearance appearance) {
  game = std::move(newGame);
  round = 1;
  for (const BlockInf& tile : game->Blocks()) SpawnBlock(tile, appearance);
  UpdateUndoButton();
  SaveState();
}

void Z048Controller::Restart() {
  moving.Stop();
  nextMoves.clear();
  SetScore(0);
  ClearBlocksAndNodes();
  Begin(Z048Game(GetNewTileSettings(), Random::Get()), Appearance::Grows);
}

// Removes all tiles, including those that are between two cells.
void Z048Controller::ClearBlocksAndNodes() {
  for (Block* block : Object().GetAllInChildren<Block>()) {
    if (block->IsActiveAndEnabled()) blockPool.Destroy(*block);
  }
  cells = {};
}

// ---- Moves ----

void Z048Controller::OnFrame() {
  if (CheckForDifficultyChange()) {
    Log::Warning("Restarting, as difficulty was changed!");
    Restart();
  } else if (!canTap()) {
    nextMoves.clear();
  } else if (!playAutomaticallyRandomMoves) {
    ReadSwipe();
  } else if (IsWaitingForInput()) {
    nextMoves = {Random::Get().Element(allDirections)};
  }
  if (!nextMoves.empty() && IsWaitingForInput()) moving = Start(MakeNextMoves());
}

bool Z048Controller::IsWaitingForInput() const { return !moving.IsRunning() && !game->IsOver(); }

// Swipes are also read while tiles are moving, so that quick players don't have to wait.
void Z048Controller::ReadSwipe() {
  auto isAnyTouch = [](TouchPhase phase) {
    return std::ranges::count(Input::Get().Touches(), phase, &Touch::phase) > 0;
  };
  bool beginsAnew = isAnyTouch(TouchPhase::Began) || !Input::Get().KeysDown().empty();
  if (beginsAnew) lastSwipe = {};
  Vec2Int direction =
      swipeDetector->GetSwipe(SwipeDetector::AllowedPlanes::Both,
                              {.onDiagonalSwipe = [toast = notDiagonalSwipeToast] { toast->OnConfusedInputEvent(); }});
  if (direction != Vec2Int{}) {
    // A finger that stays down can make another move by changing direction, but a long swipe in one direction is only
    // one move.
    bool isTurn = std::exchange(lastSwipe, direction) != direction;
    if (isTurn && nextMoves.size() < MOST_WAITING) nextMoves.push_back(direction);
    swipeToast->OnCorrectEvent();
    notDiagonalSwipeToast->OnCorrectEvent();
  } else if (lastSwipe == Vec2Int{} && isAnyTouch(TouchPhase::Ended) && !EventSystem::Get().Selected()) {
    swipeToast->OnConfusedInputEvent();
  }
}

Routine Z048Controller::MakeNextMoves() {
  while (!nextMoves.empty() && !game->IsOver()) co_await Shift(ListExtensions::RemoveFirst(nextMoves));
}

Routine Z048Controller::Shift(Vec2Int direction) {
  std::optional<Move> move = game->Shift(direction, Random::Get());
  if (!move) co_return;
  // Done before anything moves, so that the move also counts if the player leaves now.
  if (move->points > 0) IncreaseScore(move->points);
  SaveState();
  std::vector<Way> ways;
  for (const Move::Slide& slide : move->slides) {
    Ref<Block> block = std::exchange(At(slide.from), nullptr);
    ways.push_back({block, slide.from, slide.to});
    if (!slide.merges) At(slide.to) = block;
  }
  Routine sliding = Slide(ways);
  co_await std::move(sliding);

  for (const Way& way : ways) {
    // A tile that merges disappears under the one that it merges with.
    if (At(way.to) != way.block) blockPool.Destroy(*way.block);
  }
  for (const BlockInf& tile : move->merged) {
    RemoveBlock({tile.x, tile.y});
    SpawnBlock(tile, Appearance::Bulges);
  }
  for (const BlockInf& tile : move->spawned) SpawnBlock(tile, Appearance::Grows);
  if (move->merged.empty()) {
    PlayAudio(slideSound, {.randomPitch = 0.03f});
  } else {
    PlayAudio(mergeSound, {.randomPitch = 0.03f});
    DoAfterDelay(0.1f, Haptic::MediumFeedback);
  }
  ++round;
  UpdateUndoButton();
  if (game->IsOver()) {
    PlayAudio(stuckSound, {}, POP_IN_SECONDS);
    GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER, SECONDS_BEFORE_END);
  } else if (move->newHigh) {
    CelebrateNewHigh(*move->newHigh);
  }
}

void Z048Controller::CelebrateNewHigh(const BlockInf& tile) {
  Start(ShowStarsCo(At({tile.x, tile.y})));
  DoAfterDelay(0.5f, Haptic::HeavyFeedback);
  PlayAudio(newHighSound, {}, 0.35f);
}

// The stars come out from under the tile and follow it until it merges. They aren't its children, as they would then
// burst again whenever the pool reuses the tile.
Routine Z048Controller::ShowStarsCo(Ref<Block> block) {
  auto isSameTile = [block, value = block->Value()] { return block->IsActiveAndEnabled() && block->Value() == value; };
  block->layer->order = CELEBRATED_TILE;
  Ref<Particles> stars = newHighPool.PlayEffect(block->Object().Position(), 5);
  while (stars->IsPlaying() && isSameTile()) {
    stars->Object().SetPosition(block->Object().Position());
    co_await NextFrame();
  }
  if (isSameTile()) block->layer->order = TILES;
}

// ---- Undo ----

void Z048Controller::UndoLastMove() {
  PrefixedLog("UndoLastMove").Info(fmt::format("round:{}", round));
  swipeToast->OnCorrectEvent();
  if (!game->CanUndo()) {
    std::string reason;
    if (round > 1) {
      reason = Z048Texts::JUST_UNDONE.GetStringaTradotta();
    } else if (GameHasDoneSomething()) {
      // The game was resumed, and its last move is not saved.
      reason = MatchTexts::NO_UNDO.GetStringaTradotta();
    }
    return undoNotPossibleToast->OnConfusedInputEvent(ConfusedInput::WithoutLimit(reason));
  }
  // Taps are also ignored while an undo that was earned with an ad has yet to happen.
  if (!IsWaitingForInput() || !canTap()) return;
  undoNotPossibleToast->OnCorrectEvent();
  UseOrEarn([self = Ref(this)]() -> int& { return self->game->numUndosRemaining; }, RewardedAdReason::Undo,
            [self = Ref(this)] {
              // A new game may have been started since the ad.
              if (self->game->CanUndo()) self->moving = self->Start(self->DoUndo());
            });
}

// Plays the move backwards: the new tile shrinks, merged ones split, and all return to where they came from.
Routine Z048Controller::DoUndo() {
  PrefixedLog log("DoUndo");
  log.Info(fmt::format("round:{}, boardNow:{}", round, game->CreateGameLogic().ToString()));
  Move move = game->Undo();
  SetScore(double(game->Score()));
  SaveState();
  UpdateUndoButton();
  PlayAudio(undoSound);
  for (const auto* tiles : {&move.spawned, &move.merged}) {
    for (const BlockInf& tile : *tiles) {
      log.Info("removing spawned block.");
      Ref<Block> block = std::exchange(At({tile.x, tile.y}), nullptr);
      Sequence::KillAllWithin(block->Object());
      Sequence(block->Object()).ScaleTo(block->Object(), {0, 0}, POP_IN_SECONDS, Ease::InOutSine);
      blockPool.Destroy(*block, POP_IN_SECONDS);
    }
  }
  // Each merged tile is replaced by two. One of them may not have moved, and stays there.
  std::vector<std::pair<Vec2Int, Ref<Block>>> halves;
  for (const BlockInf& tile : move.merged) {
    BlockInf half{tile.value / 2, tile.x, tile.y};
    log.Info(fmt::format("spawning removed blocks (v:{}) at node xy: {}, {}", half.value, half.x, half.y));
    for (int i = 0; i < 2; ++i) halves.emplace_back(Vec2Int{tile.x, tile.y}, SpawnBlock(half, Appearance::Grows));
  }
  co_await Seconds(POP_IN_SECONDS);

  std::vector<Way> ways;
  for (const Move::Slide& slide : move.slides) {
    auto half = std::ranges::find(halves, slide.to, [](const auto& h) { return h.first; });
    Ref<Block> block = half == halves.end() ? std::exchange(At(slide.to), nullptr) : half->second;
    if (half != halves.end()) halves.erase(half);
    ways.push_back({block, slide.to, slide.from});
  }
  for (const auto& [cell, block] : halves) At(cell) = block;
  for (const Way& way : ways) At(way.to) = way.block;
  Routine sliding = Slide(ways);
  co_await std::move(sliding);
}

// ---- Tiles ----

Block& Z048Controller::SpawnBlock(const BlockInf& tile, Appearance appearance) {
  Block& block = blockPool.Instantiate(Object().ToWorld(PlaceOf({tile.x, tile.y})));
  block.Init(tile.value);
  SceneObject& object = block.Object();
  // The pool may have got this tile back in the middle of an animation.
  Sequence::KillAllWithin(object);
  object.SetLocalScale({1, 1, 1});
  if (appearance == Appearance::Grows) {
    object.SetLocalScale({0, 0, 1});
    Sequence(object).ScaleTo(object, {1, 1}, POP_IN_SECONDS, Ease::InOutSine);
  } else if (appearance == Appearance::Bulges) {
    Sequence(object).ScaleTo(object, {BULGE, BULGE}, BULGE_SECONDS, Ease::InOutSine).Repeat(2, true);
  }
  At({tile.x, tile.y}) = block;
  return block;
}

void Z048Controller::RemoveBlock(Vec2Int cell) {
  if (Ref<Block> block = std::exchange(At(cell), nullptr)) blockPool.Destroy(*block);
}

// The more moves are waiting, the faster the tiles are, so that the board keeps up with the player.
Routine Z048Controller::Slide(std::vector<Way> ways) {
  float seconds = 0;
  auto isUnderWay = [&](const Way& way) { return seconds < GetTravelTime(way.from, way.to); };
  while (std::ranges::any_of(ways, isUnderWay)) {
    co_await NextFrame();
    seconds += Clock::Get().DeltaTime() * float(1 + nextMoves.size());
    for (const Way& way : ways) {
      float part = std::min(seconds / GetTravelTime(way.from, way.to), 1.0f);
      way.block->Object().SetLocalPosition(Lerp(PlaceOf(way.from), PlaceOf(way.to), Evaluate(Ease::OutQuad, part)));
    }
  }
}

void Z048Controller::UpdateUndoButton() {
  undoButton->SetInactive(!game->CanUndo() || game->IsOver());
  undoButton->SetNumber(game->numUndosRemaining);
}

void Z048Controller::SaveState() {
  if (!game || !gameState) return;
  gameState->CurState() = game->ToState();
  gameState->SaveState();
}

}  // namespace Z048
