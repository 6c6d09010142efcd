/*
 * Runs 2248 on the screen and connects the finger, the rules and the beads. Each frame either
 * reads touches or, while the coroutine in spawning runs, drops the chain. A finished chain is
 * merged, and SpawnBlocksCo then refills the board, saves, and looks for the end of the game or a
 * new highest number. The numbers live in game and the visible beads in blocks. Both use the same
 * cells, so a change to one needs the same change to the other.
 */
#include "Games/Separate/2248/Z248Controller.h"

#include <cmath>

#include "Games/Separate/2248/Z248Texts.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/scene/Haptic.h"
#include "toolkit/tones/SoundAscender.h"

namespace Z248 {
namespace {

// In canvas units, from the centre of a block. While a chain is drawn, the finger must come closer to a block, as a
// slightly curved diagonal would otherwise catch the blocks beside it.
constexpr float TOUCH_RADIUS = 70, PASSING_RADIUS = 57;
constexpr float TOP_OF_BLOCK = 67, PREVIEW_ABOVE_FIRST_ROW = 114;
// Hints are as wide as the board, so that they cover little of its height.
constexpr float WIDTH_OF_HINTS = 736;

// The index with which SetCanTapForIndex blocks touches after a chain was merged.
constexpr int CHAIN_CAN_TAP = 1;

constexpr float SECONDS_BEFORE_FIRST_BLOCKS = 0.3f, SECONDS_AFTER_CHAIN = 0.5f;
constexpr float GATHER_SECONDS = 0.16f, GATHERED_SCALE = 0.8f;
constexpr float SECONDS_BEFORE_ELIMINATION = 0.9f, SECONDS_AFTER_ELIMINATION = 0.6f;
constexpr float SECONDS_BEFORE_END = 1.5f;
constexpr float SECONDS_OF_CLOSING_HINT = 0.2f;
constexpr float NOTE_VOLUME = 0.5f;

constexpr float GROW_SECONDS = 0.1f;

// Stops animations that still run on the block, so that two of them don't set its scale at once.
// As the last sibling it is drawn over its neighbours while it is enlarged.
void Swell(Block& block, const BulgeOptions& options) {
  Sequence::KillAllWithin(block.Object());
  block.Object().SetAsLastSibling();
  AnimUtils::QuickBulge(block, options);
}

}  // namespace

void Z248Controller::OnFirstFrame() {
  PrefixedLogWithTimer log("2248 start");
  LevelControllerExt::OnFirstFrame();
  GameFrame::waitBeforeSetNotShowing = SECONDS_OF_CLOSING_HINT;
  // The pools must exist before Begin, which takes blocks from them.
  blocksPool = Pool(*this, *blockTemplate, grid.Get());
  newHighPool = ParticleSystemPool(*this, *newHighNumber, effects.Get());
  eliminationPool = ParticleSystemPool(*this, *eliminationEffect, effects.Get());
  mergedBlockEffectPool = ParticleSystemPool(*this, *mergedBlockEffect, effects.Get());
  clearEffectPool = ParticleSystemPool(*this, *clearEffect, effects.Get());
  CreateHints();
  ActivateRestartButton();

  gameState.emplace("2248", difficultySetting, [](Difficulty) { return StateForDiff(); });
  Settings settings = GetSettings(difficultySetting);
  // Nothing comes back for a finished, empty or unfitting state, and a new game starts instead.
  // The settings must belong to the same difficulty as the state, as they give the size of the
  // board.
  std::optional<Z248Game> saved = Z248Game::Resume(gameState->CurState(), settings);
  Begin(saved ? std::move(*saved) : Z248Game(settings));
  // Begin leaves the shown score alone, so that of a resumed game is set here.
  SetScore(game->Score());
  OnDidLoad();
}

void Z248Controller::CreateHints() {
  dragToast = CreateSmartToast("dragFinger", Z248Texts::HOW_TO_DRAG, {.seconds = 9, .width = WIDTH_OF_HINTS});
  canSwipeDiagonallyToast =
      CreateSmartToast("cenSwipeDiagonally", Z248Texts::ALSO_DIAGONALLY, {.seconds = 5, .width = WIDTH_OF_HINTS});
  canDoubleNumberToast =
      CreateSmartToast("canDoubleNumber", Z248Texts::ALSO_DOUBLES, {.seconds = 10, .width = WIDTH_OF_HINTS});
}

void Z248Controller::Begin(Z248Game newGame) {
  PrefixedLogWithTimer log("GenerateGrid()");
  game = std::move(newGame);
  const Grid2D<double>& values = game->Blocks();
  blocks = Grid2D<Ref<Block>>(values.Width(), values.Height());
  // A saved game shows its blocks at once, and the coroutine started below only fills the gaps.
  for (auto [value, x, y] : values) {
    if (value != 0) CreateBlock({value, x, y});
  }
  // The height depends on the number of rows, and so on the difficulty. With 7 rows and a cellSize
  // of 146, the first row is at 438 and the preview at 552.
  topPreview->SetLocalPosition({0, PlaceOf(0, 0).y + PREVIEW_ABOVE_FIRST_ROW, 0});
  toastsAbove->SetLocalPosition({0, PlaceOf(0, 0).y + TOP_OF_BLOCK, 0});
  undoButton->SetNumber(GetSettings(difficultySetting).numUndos);
  spawning = Start(SpawnBlocksCo(SECONDS_BEFORE_FIRST_BLOCKS));
}

void Z248Controller::Restart() {
  // Comes first, as the coroutine would otherwise go on with the new game.
  spawning.Stop();
  // The coroutine may have been stopped in its pause after a chain, before it allowed touches
  // again.
  SetCanTapForIndex(CHAIN_CAN_TAP, true);
  Sequence::KillAllWithin(*grid);
  // The chain refers to blocks that are removed below, so it has to go before them.
  DropChain();
  SetScore(0);
  for (auto [block, x, y] : blocks) {
    if (block) RemoveBlock({x, y});
  }
  Begin(Z248Game(GetSettings(difficultySetting)));
}

void Z248Controller::MultiplyAllBlocksBy(double factor) {
  // While blocks are on their way some cells may be empty, and the loop below expects a block in
  // each.
  if (spawning.IsRunning()) return;
  game->MultiplyAllBlocksBy(factor);
  for (auto [block, x, y] : blocks) block->Init(block->Value() * factor);
  // There is nothing to refill, but the coroutine also looks for a new highest number and removes
  // blocks that are now too small.
  spawning = Start(SpawnBlocksCo(0));
}

// ---- The chain ----

void Z248Controller::OnFrame() {
  // Checked before touches are read, as the board may have another size for the new difficulty.
  if (CheckForDifficultyChange()) {
    Log::Warning("Restarting, as difficulty was changed!");
    Restart();
  } else if (!spawning.IsRunning() && canTap()) {
    ReadTouches();
    ShowInterstitialMaybe(blockSequencer->selectedObjs.empty());
  } else {
    // Repeated in each frame while blocks move, so that no chain refers to blocks that have been
    // merged or removed.
    DropChain();
    blockSequencer->AwaitTouches();
  }
  UpdateBorders();
}

void Z248Controller::ReadTouches() {
  BlockSequencer::Objects all;
  // Touches are only read when the coroutine has ended, so the board is full and each cell has a
  // block.
  for (auto [block, x, y] : blocks) all.push_back(block);
  blockSequencer->CheckTouches(
      all, 9999,
      {.isTouching = [this](Block& block, Vec2 point, float unit) { return IsTouching(block, point, unit); },
       .onSelected = [this](Block& block) { OnSelected(block); },
       .onDeselected = [this](Block&, bool isTouchEnd) { OnDeselected(isTouchEnd); },
       .getCenterPos = [this](Block& block) { return grid->ToWorld(PlaceOf(block.cell.x, float(block.cell.y))); },
       .onTouchEnded = [this] { OnTouchEnded(); }});
}

// Keeps the order in which the blocks were joined. The rules depend on the last one, where the
// merged block will appear.
Z248Controller::Chain Z248Controller::GetChain() const {
  Chain chain;
  for (const Ref<Block>& block : blockSequencer->selectedObjs) chain.push_back(block->cell);
  return chain;
}

bool Z248Controller::IsTouching(const Block& block, Vec2 point, float unit) const {
  // Long hints may cover a part of the board. Players must not join blocks that they can't see.
  if (ToastCovers(point)) return false;
  Vec2 middle = grid->ToWorld(PlaceOf(block.cell.x, float(block.cell.y))).XY();
  // With a cellSize of 146, even two circles with a radius of 70 don't meet, so a point touches at
  // most one block.
  float radius = blockSequencer->selectedObjs.empty() ? TOUCH_RADIUS : PASSING_RADIUS;
  if ((middle - point).Length() >= radius * unit) return false;
  Chain chain = GetChain();
  // CanJoin refuses blocks that are already in the chain. They must still count as touched, so
  // that the finger can stay on them or go back.
  return std::ranges::find(chain, block.cell) != chain.end() || game->CanJoin(chain, block.cell);
}

void Z248Controller::OnSelected(Block& block) {
  blockSequencer->SetLineColour(blockSequencer->selectedObjs.front()->BeadColor());
  Swell(block, {.bulgeAmount = 1.25f});
  // The block is already in selectedObjs here, so the first one plays step 0 and each further one
  // the next step.
  PlayNote(int(blockSequencer->selectedObjs.size()) - 1);
  Haptic::LightFeedback();
  UpdatePreview();
}

void Z248Controller::OnDeselected(bool isTouchEnd) {
  // Lifting the finger isn't a step back in the chain, so it plays no note.
  if (isTouchEnd) return;
  PlayNote(int(blockSequencer->selectedObjs.size()) - 1);
  UpdatePreview();
}

void Z248Controller::OnTouchEnded() {
  topPreview->SetActive(false);
  Chain chain = GetChain();
  if (chain.size() == 1) dragToast->OnConfusedInputEvent();
  if (chain.size() < 2) return;
  // Must come before Merge, which clears the numbers that this compares.
  CheckToastMetrics(chain);
  for (int step : {0, 2, 4}) PlayNote(step);
  DoAfterDelay(0.45f, Haptic::MediumFeedback);
  Merge(chain);
  // Lasts through the pause of the coroutine, which allows touches again just before it refills
  // the board.
  SetCanTapForIndex(CHAIN_CAN_TAP, false);
  spawning = Start(SpawnBlocksCo(SECONDS_AFTER_CHAIN));
}

// Forgets the chain without waiting for the end of the touch, which may never be reported.
void Z248Controller::DropChain() {
  blockSequencer->Reset();
  blockSequencer->lineRenderer->points.clear();
  topPreview->SetActive(false);
}

void Z248Controller::UpdatePreview() {
  Chain chain = GetChain();
  topPreview->SetActive(chain.size() > 1);
  if (chain.size() < 2) return;
  dragToast->OnCorrectEvent();
  topBlock->Init(game->GetNewTileValue(chain));
}

void Z248Controller::UpdateBorders() {
  constexpr double FIRST_HIGH = 128;  // numbers up to this are common at the start
  // The game only checks for a new highest number when the board is full again.
  double highest = game->HighestBlockNumber();
  for (auto [block, x, y] : blocks) {
    // A chain that makes a 256 gives it the border at once, even while the game still knows 128 as
    // its highest number.
    if (block) highest = std::max(highest, block->Value());
  }
  for (auto [block, x, y] : blocks) {
    if (block) block->border->SetActive(highest > FIRST_HIGH && block->Value() == highest);
  }
}

// Reminds players of possibilities that they haven't used in their last chains. The higher their score, the more chains
// this takes.
void Z248Controller::CheckToastMetrics(const Chain& chain) {
  int diagonals = 0;
  bool allEqual = true;
  for (std::size_t i = 1; i < chain.size(); ++i) {
    // Counts the steps that change both column and row.
    diagonals += chain[i].x != chain[i - 1].x && chain[i].y != chain[i - 1].y;
    allEqual &= game->Blocks().Get(chain[i]) == game->Blocks().Get(chain[0]);
  }
  double score = game->Score();
  // 3 chains up to a score of 1000, and one more for each further factor of ten, so 6 at a score
  // of 1000000.
  float patience = 3 + (score <= 1000 ? 0 : std::max(float(std::log10(score / 1000)), 0.01f));

  if (diagonals == 0) {
    canSwipeDiagonallyToast->CallOnConfusedAfter(patience + 3 * float(numDiagonalConnectionsMadeThisSession));
  } else {
    numDiagonalConnectionsMadeThisSession += diagonals;
    canSwipeDiagonallyToast->OnCorrectEvent();
  }
  // Equal numbers throughout mean that the player didn't go on to a doubled number.
  if (allEqual) {
    canDoubleNumberToast->CallOnConfusedAfter(patience + 3 * float(canDoubleNumberToast->NumCorrectThisSession()));
  } else {
    canDoubleNumberToast->OnCorrectEvent();
  }
}

void Z248Controller::PlayNote(int step) {
  PlayAudio(pianoSound, {.pitch = SoundAscender::GetPitch(step), .volume = NOTE_VOLUME});
}

// ---- What becomes of the chain ----

// All blocks of the chain move to its end, and disappear under the new block.
void Z248Controller::Merge(const Chain& chain) {
  Vec3 end = PlaceOf(chain.back().x, float(chain.back().y));
  for (Vec2Int cell : chain) {
    Ref<Block> block = blocks.Get(cell);
    clearEffectPool.PlayEffect(block->Object().Position(), 4).color = block->BeadColor();
    // Empties the cell, also at the end of the chain, so the new block may only be created after
    // this loop.
    blocks.Set(cell, nullptr);
    block->border->SetActive(false);
    Sequence::KillAllWithin(block->Object());
    // Makes them smaller, as they may still be enlarged and would be visible behind the new block.
    Sequence(block->Object())
        .MoveLocallyTo(block->Object(), end, GATHER_SECONDS)
        .At(0)
        .ScaleTo(block->Object(), {GATHERED_SCALE, GATHERED_SCALE}, GATHER_SECONDS);
    // Waits as long as the animation above, so that the block isn't reused while it still moves.
    blocksPool.Destroy(*block, GATHER_SECONDS);
  }
  BlockInf merged = game->Merge(chain);
  Block& block = CreateBlock(merged);
  Swell(block, {.timeMultiplier = 0.8f, .bulgeAmount = 1.3f});
  mergedBlockEffectPool.PlayEffect(block.Object().Position(), 4).color = block.BeadColor();
  // The game has added the same value to its own score, which keeps the two equal.
  IncreaseScore(merged.value);
}

Routine Z248Controller::SpawnBlocksCo(float pause) {
  // The first round always runs. Another follows only if a new highest number raised the minimum,
  // as removing the small blocks leaves gaps.
  for (bool minimumRose = true; minimumRose;) {
    co_await Seconds(pause);
    SetCanTapForIndex(CHAIN_CAN_TAP, true);
    // The numbers change at once, while the blocks need the returned seconds to fall into place.
    float seconds = ShowRefill(game->RefillBoard(Random::Get()));
    SaveState();
    // The game was saved just before. For a stuck board ToState gives an empty state, so a game
    // that is over isn't resumed.
    if (game->AreWeStuck()) {
      PlayAudio(stuckSound, {}, seconds);
      GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER, SECONDS_BEFORE_END);
      co_return;
    }
    co_await Seconds(seconds);

    std::optional<NewHigh> newHigh = game->CheckForNewHigh();
    if (newHigh) CelebrateNewHigh(newHigh->block);
    minimumRose = newHigh && newHigh->minimumRose;
    if (!minimumRose) continue;
    co_await Seconds(SECONDS_BEFORE_ELIMINATION);
    RemoveSmallBlocks();
    pause = SECONDS_AFTER_ELIMINATION;
  }
}

// New blocks appear one after the other in the row above the board, so that each column falls as a whole.
float Z248Controller::ShowRefill(const Refill& refill) {
  float longest = 0;
  auto fall = [&](Block& block, float delay, int rows) {
    float seconds = fallTimePerSq * float(rows);
    // Covers the time until the block lands, but not the short bounce after it.
    longest = std::max(longest, delay + seconds);
    SceneObject& object = block.Object();
    Sequence(object)
        .Wait(delay)
        .MoveLocallyTo(object, PlaceOf(block.cell.x, float(block.cell.y)), seconds, Ease::Linear)
        .ScaleTo(object, {1.07f, 0.9f}, 0.06f)
        .ScaleTo(object, {1, 1}, 0.16f, Ease::OutBack, 3);
  };
  // The lower blocks of a column come first. A fall from row 2 to 3 relies on the block of row 3
  // having already moved to row 4.
  for (const Refill::Fall& old : refill.falls) {
    Ref<Block> block = blocks.Get(old.column, old.fromRow);
    blocks.Set(old.column, old.fromRow, nullptr);
    blocks.Set(old.column, old.toRow, block);
    block->cell = {old.column, old.toRow};
    fall(*block, 0, old.toRow - old.fromRow);
  }
  std::vector<int> newInColumn(blocks.Width());
  for (const BlockInf& inf : refill.newBlocks) {
    Block& block = CreateBlock(inf);
    SceneObject& object = block.Object();
    object.SetLocalPosition(PlaceOf(inf.x, -1));
    object.SetLocalScale(0);
    // The lowest new block starts first and falls furthest, so those of a column land together.
    // With two of them, one falls two rows at once, and the other waits for one row's time and
    // falls one.
    float delay = fallTimePerSq * float(newInColumn[inf.x]++);
    Sequence(object).Wait(delay).ScaleTo(object, {1, 1}, GROW_SECONDS);
    fall(block, delay, inf.y + 1);
  }
  return longest;
}

void Z248Controller::CelebrateNewHigh(const BlockInf& block) {
  newHighPool.PlayEffect(blocks.Get(block.x, block.y)->Object().Position(), 10);
  Haptic::MediumFeedback();
  PlayAudio(newHighSound, {}, 0.2f);
}

void Z248Controller::RemoveSmallBlocks() {
  // The game has already cleared these numbers, and the list tells which blocks must follow.
  for (const BlockInf& removed : game->RemoveBlocksBelowMinimum()) {
    Block& block = *blocks.Get(removed.x, removed.y);
    eliminationPool.PlayEffect(block.Object().Position(), 5).color = block.BeadColor();
    RemoveBlock(block.cell);
  }
  PlayAudio(eliminationSound);
}

// ---- Blocks ----

Vec3 Z248Controller::PlaceOf(int column, float row) const {
  // The grid's origin is in its middle and y points up. With 5 columns and a cellSize of 146,
  // column 0 is at -292 and column 4 at 292.
  return {(float(column) - float(blocks.Width() - 1) / 2) * cellSize, (float(blocks.Height() - 1) / 2 - row) * cellSize,
          0};
}

Block& Z248Controller::CreateBlock(const BlockInf& inf) {
  Block& block = blocksPool.Instantiate();
  // A block from the pool may keep animations, border, place and scale from its last use, so all
  // of them are reset here.
  Sequence::KillAllWithin(block.Object());
  block.Init(inf.value);
  block.cell = {inf.x, inf.y};
  block.border->SetActive(false);
  block.Object().SetLocalPosition(PlaceOf(inf.x, float(inf.y)));
  block.Object().SetLocalScale(1);
  blocks.Set(block.cell, block);
  return block;
}

void Z248Controller::RemoveBlock(Vec2Int cell) {
  Ref<Block> block = blocks.Get(cell);
  blocks.Set(cell, nullptr);
  blocksPool.Destroy(*block);
}

void Z248Controller::SaveState() {
  // The app may pause or exit before the first frame has created the game.
  if (!game || !gameState) return;
  gameState->CurState() = game->ToState();
  gameState->SaveState();
}

}  // namespace Z248
