#include "Games/Separate/BlockPuzzle/BlockPuzzleController.h"

#include <cmath>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/BlockPuzzle/BlockColors.h"
#include "Games/Separate/BlockPuzzle/BlockPuzzleTexts.h"
#include "engine/base/EnumNames.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "foundation/Enforce.h"
#include "shell/match/DifficultyName.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/Haptic.h"

namespace BlockPuzzle {
namespace {

// How close to the centre of a piece in the tray a touch must be to pick it up, in world units.
constexpr float TOUCH_RADIUS = 0.86f;
// How far a finger may slip in a tap, in world units.
constexpr float TAP_REACH = 0.6f;
// While the finger has moved less than this, in world units, the piece counts as being over the tray, even if it was
// lifted over the edge of the board.
constexpr float STILL_REACH = 0.2f;
// How many seconds a finger waits for its piece at most.
constexpr float LONGEST_WAIT = 1;
constexpr float LIFT_SECONDS = 0.1f;
constexpr float SECONDS_BEFORE_POPS = 0.12f, SECONDS_BETWEEN_POPS = 0.045f;
constexpr float SECONDS_BEFORE_GAME_OVER = 1, SECONDS_BEFORE_EXTRA_LIFE = 1.5f;
// For the text that explains why the game is over.
constexpr float SECONDS_BEFORE_FADE_OUT = 1.3f, FADE_OUT_SECONDS = 0.3f;
constexpr int SHARE_VARIANTS = 6;

// If more cells than this are cleared at once, more than one line was completed.
constexpr int ONE_LINE = Board::SIZE;
constexpr float STREAK_SECONDS = 0.6f;
constexpr float NOTE_DISTANCE = 1.1f;
// For two completing moves in a row, three, and so on.
constexpr std::array STREAK_COLORS{Look::LINK, Look::SUCCESS_TEXT, Look::WARNING_TEXT, Look::RED.text};
constexpr std::array STREAK_SIZES{1.0f, 1.1f, 1.2f, 1.3f};

bool Contains(const std::vector<Vec2Int>& cells, Vec2Int cell) { return std::ranges::find(cells, cell) != cells.end(); }

Vec2 ToWorld(Vec2 pixel) { return Camera::Main()->PixelToWorld(pixel).XY(); }

}  // namespace

void BlockPuzzleController::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  popPool = ParticleSystemPool(*this, *solveParticle);
  InitAbSettings({.variants = {SHARE_VARIANTS}});
  needToDragToast = CreateSmartToast("needToDrag", BlockPuzzleTexts::NEED_TO_DRAG, {.seconds = 4});
  ActivateRestartButton();
  GameView& view = GameView::Present();
  view.PlaceUIExitAtTop();
  view.PlaceUIScoreAtTop();
  ShowBannerAd();
  AdjustBackground();
  stateLoader.emplace("blockPuzzle_" + EnumName(difficultySetting));
  if (!LoadState()) Begin(BlockGame(difficultySetting, GetShares(), Random::Get()));
}

// The share of medium pieces is part of an experiment.
Shares BlockPuzzleController::GetShares() const {
  Shares shares;
  std::optional<int> variant = TryGetAbSetting(0);
  if (variant && Enforce::InRange(*variant, 0, SHARE_VARIANTS)) shares.moreMedium = 0.03f * float(*variant - 1);
  return shares;
}

void BlockPuzzleController::Begin(BlockGame newGame, const std::string& colors) {
  game = std::move(newGame);
  gameIsFinished = false;
  for (auto [cell, x, y] : game->GetBoard()) {
    Slot& slot = At({x, y});
    slot.Reset(cell.isBlocked);
    if (cell.isFree) continue;
    std::size_t index = y * Board::SIZE + x;
    int color = index < colors.size() ? colors[index] - '0' : 0;
    slot.Put(std::clamp(color, 0, int(BLOCK_COLORS.size()) - 1));
  }
  RemovePieces();
  SpawnPieces();
  UpdatePiecesAvailability();
}

void BlockPuzzleController::Restart() {
  StopRoutines();
  note->Hide();
  difficultyElement->Hide();
  SetScore(0);
  Begin(BlockGame(difficultySetting, GetShares(), Random::Get()));
  SaveState();
}

// Distributes the height between the bar at the top and the lower edge among the board, the tray and the space around
// them.
void BlockPuzzleController::AdjustBackground() {
  const Camera& camera = *Camera::Main();
  float covered = std::max(bannerHeight, Screen::Get().SafeArea().y);
  float bottom = camera.PixelToWorld({0, covered, 0}).y, top = CloseButtonWorldPosBottomY();
  float gap = (top - bottom - BOARD_SIZE - TRAY_HEIGHT) / 3;
  board->SetLocalPosition({0, top - gap - BOARD_SIZE / 2, 0});
  Vec3 before = tray->Position();
  tray->SetLocalPosition({0, bottom + gap + TRAY_HEIGHT / 2, 0});
  // A banner may appear while the player is holding a piece, which must then stay where it is.
  for (const Ref<Piece>& piece : alivePieces) {
    if (piece && piece->IsInHand()) piece->Object().SetPosition(piece->Object().Position() + before - tray->Position());
  }
}

// ---- The finger ----

void BlockPuzzleController::OnFrame() {
  const Input& input = Input::Get();
  if (!input.Primary().isHeld || !canTap() || drag.IsRunning()) return;
  const Touch& touch = *std::ranges::find(input.Touches(), input.Primary().finger, &Touch::finger);
  // A finger that goes down while a line vanishes or the piece grows gets the piece afterwards, unless it is just
  // resting there.
  bool isLate = !input.Primary().wentDown;
  if (isLate && (!touch.isUsed || Clock::Get().FrameRealTime() - touch.startTime > LONGEST_WAIT)) return;
  Vec2 start = ToWorld(touch.start);
  for (int place = 0; place < BlockGame::TRAY; ++place) {
    const Ref<Piece>& piece = alivePieces[place];
    if (!piece || piece->IsMoving() || !game->GetBoard().CanPlaceAnywhere(*game->Piece(place))) continue;
    if ((trayPlaces[place]->Position().XY() - start).Length() < TOUCH_RADIUS) {
      drag = Start(DragCo(place, start));
      return;
    }
  }
}

Routine BlockPuzzleController::DragCo(int place, Vec2 start) {
  Ref<Piece> piece = alivePieces[place];
  Input::Get().Hold(Input::Get().Primary().finger);
  PlayAudio(pickPieceSound, {.randomPitch = 0.03f});
  Haptic::LightFeedback();
  Vec2 finger = start;
  float lifted = 0;
  bool isMouse = std::ranges::count(Input::Get().Touches(), Input::MOUSE, &Touch::source) > 0;
  Vec2 fromPointer = isMouse ? piece->FromMouse(start) : piece->FromFinger();
  // After a short tap, the piece is lifted completely as well, but not dropped.
  bool isTap = true;
  bool isStill = true;
  bool isDragging = false;
  bool fits = false;
  std::optional<Vec2Int> closestSlot;
  while (true) {
    const PrimaryPointer& pointer = Input::Get().Primary();
    Vec2 pointed = ToWorld(pointer.position);
    isTap &= (pointed - start).Length() < TAP_REACH;
    isStill &= (pointed - start).Length() < STILL_REACH;
    // A quick finger may still move in the frame in which it is lifted.
    bool isThere = pointer.isHeld || (pointer.wentUp && !isTap);
    if (isThere) finger = pointed;
    lifted = std::min(1.0f, lifted + Clock::Get().DeltaTime() / LIFT_SECONDS);
    piece->Drag(finger + fromPointer, lifted);
    isDragging = isThere && lifted == 1;
    if (isDragging && !isStill) closestSlot = GetClosestSlot(piece->PivotPosition());
    TotalClear();
    fits = closestSlot && CheckPiece(*closestSlot, place);
    if (!pointer.isHeld && lifted == 1) break;
    co_await NextFrame();
  }
  // Another finger may have opened a question in the meantime.
  if (fits && canTap() && !Input::Get().TouchesWereCancelled()) {
    Place(place, *closestSlot);
  } else {
    TotalClear();
    PlayAudio(returnPieceSound);
    piece->Return();
  }
  // Every touch of a piece counts towards the hint, and a drop beside the board counts twice.
  if (isDragging && !closestSlot) OnConfusedInputEnd();
  OnConfusedInputEnd();
}

std::optional<Vec2Int> BlockPuzzleController::GetClosestSlot(Vec3 position) const {
  Vec2 pivot = board->ToLocal(position).XY();
  auto nearest = [](float place) { return std::clamp(int(std::round(place / CELL + MIDDLE)), 0, Board::SIZE - 1); };
  Vec2Int slot{nearest(pivot.x), nearest(pivot.y)};
  Vec2 distance = pivot - PlaceOf(slot);
  if (std::abs(distance.x) > CELL || std::abs(distance.y) > CELL) return {};
  return slot;
}

bool BlockPuzzleController::CheckPiece(Vec2Int slot, int place) {
  const Shape& shape = *game->Piece(place);
  if (!game->GetBoard().CanPlace(slot, shape)) return false;
  for (Vec2Int offset : shape) At(slot + offset).SetLanding(alivePieces[place]->BlockColor());
  std::vector<Vec2Int> completed = game->GetBoard().CheckScore(slot, shape);
  for (Vec2Int cell : completed) At(cell).SetPreview(Preview::Completes);
  for (int i = 0; i < int(shape.size()); ++i) alivePieces[place]->SetHighlight(i, Contains(completed, slot + shape[i]));
  return true;
}

void BlockPuzzleController::TotalClear() {
  for (const auto& row : slots) {
    for (const Ref<Slot>& slot : row) slot->SetPreview(Preview::None);
  }
  for (const Ref<Piece>& piece : alivePieces) {
    if (piece) piece->ClearHighlight();
  }
}

// The more pieces the player has placed, the more fruitless touches it takes to show the hint.
void BlockPuzzleController::OnConfusedInputEnd() {
  int placed = needToDragToast->NumCorrectThisSession();
  needToDragToast->CallOnConfusedAfter(placed == 0 ? 1 : std::min(std::log(float(placed)) + 1, 6.0f));
}

// ---- Moves ----

void BlockPuzzleController::Place(int place, Vec2Int target) {
  Ref<Piece> piece = std::exchange(alivePieces[place], nullptr);
  Shape shape = *game->Piece(place);
  std::optional<Placement> placement = game->Place(place, target, Random::Get());
  for (int i = 0; i < int(shape.size()); ++i) {
    Slot& slot = At(target + shape[i]);
    if (placement->rings.empty()) slot.SetPreview(Preview::None);
    slot.Put(piece->BlockColor(), piece->TilePosition(i));
  }
  Vec3 position = piece->Object().Position();
  piece->Object().Destroy();
  needToDragToast->OnCorrectEvent();
  IncreaseScore(placement->points);
  SpawnPieces();
  SaveState();
  if (placement->clearedCells == 0) {
    Haptic::LightFeedback();
    PlayAudio(dropPieceSound, {.randomPitch = 0.03f});
  } else {
    Haptic::MediumFeedback();
    Streak(position, placement->clearedCells > ONE_LINE);
  }
  Start(ScoreAnimation(std::move(*placement)));
}

BlockPuzzleController::ScoreInformation BlockPuzzleController::GetScoreMessageColorSound(bool combo) const {
  if (int streak = game->streak; streak >= 2) {
    std::size_t step = std::min<std::size_t>(streak - 2, STREAK_COLORS.size() - 1);
    return {.text = std::to_string(streak) + "x " + BlockPuzzleTexts::STREAK.GetStringaTradotta(),
            .color = STREAK_COLORS[step],
            .size = STREAK_SIZES[step],
            .audioClip = streakScoreSound,
            .sound = {.pitch = 1 + 0.06f * float(step)}};
  }
  if (combo)
    return {
        .text = BlockPuzzleTexts::COMBO.GetStringaTradotta(), .color = Look::RED.text, .audioClip = comboScoreSound};
  return {.audioClip = normalScoreSound, .sound = {.randomPitch = 0.03f}};
}

void BlockPuzzleController::Streak(Vec3 piecePosition, bool combo) {
  ScoreInformation message = GetScoreMessageColorSound(combo);
  PlayAudio(message.audioClip, message.sound);
  if (message.text.empty()) return;
  // Above the vanishing blocks or, if these are at the top, below them.
  bool isAtTop = piecePosition.y > board->Position().y + BOARD_SIZE / 2 - 2 * NOTE_DISTANCE;
  Vec3 place{std::clamp(piecePosition.x, -1.1f, 1.1f), piecePosition.y + (isAtTop ? -NOTE_DISTANCE : NOTE_DISTANCE), 0};
  note->Show(message.text, message.color, place, message.size, STREAK_SECONDS);
}

Routine BlockPuzzleController::ScoreAnimation(Placement placement) {
  if (!placement.rings.empty()) {
    SetCanTap(false);
    co_await Seconds(SECONDS_BEFORE_POPS);
    for (const std::vector<Vec2Int>& ring : placement.rings) {
      for (Vec2Int cell : ring) {
        if (game->GetBoard().Get(cell).isBlocked) continue;
        Slot& slot = At(cell);
        slot.PopRoutine();
        popPool.PlayEffect(slot.Object().Position(), 2).color = BLOCK_COLORS[slot.BlockColor()];
      }
      co_await Seconds(SECONDS_BETWEEN_POPS);
    }
    SetCanTap(true);
  }
  UpdatePiecesAvailability();
}

void BlockPuzzleController::TryGameOver() {
  if (!game->CanGoOn()) Start(TryGameOverRoutine());
}

Routine BlockPuzzleController::TryGameOverRoutine() {
  gameIsFinished = true;
  SaveState();
  // If there are three new pieces, the player has time to see them first.
  bool areNew = difficultySetting != Difficulty::Easy && game->PiecesLeft() == BlockGame::TRAY;
  co_await Seconds(SECONDS_BEFORE_GAME_OVER + (areNew ? 2 * Piece::GROW_SECONDS : 0));
  PlayAudio(gameOverSound);
  co_await Seconds(SECONDS_BEFORE_EXTRA_LIFE);
  // The player may be answering the question whether to restart.
  co_await Until([&] { return canTap(); });
  ShowExtraLifePopup([self = Ref(this)](bool granted) {
    PrefixedLogWithTimer log("Blocks.TryGameOverRoutine");
    log.Info("ShowExtraLifePopup callback called - granted=" + std::string(granted ? "True" : "False"));
    granted ? self->TakeExtraLife() : self->EndGame();
  });
}

void BlockPuzzleController::TakeExtraLife() {
  game->GrantExtraLife(Random::Get());
  gameIsFinished = false;
  RemovePieces();
  SpawnPieces();
  SaveState();
  UpdatePiecesAvailability();
}

void BlockPuzzleController::EndGame() {
  note->Show(BlockPuzzleTexts::NO_SPACE.GetStringaTradotta(), Look::INK, board->Position(), 1, {});
  DoAfterDelay(SECONDS_BEFORE_FADE_OUT, [self = Ref(this)] { self->note->FadeOut(FADE_OUT_SECONDS); });
  DoAfterDelay(SECONDS_BEFORE_FADE_OUT + FADE_OUT_SECONDS, [self = Ref(this)] {
    Difficulty difficulty = self->difficultySetting;
    self->difficultyElement->Show(DifficultyName(difficulty), ScoreController::ColorOf(difficulty),
                                  self->board->Position(), 1, {});
  });
  GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER, SECONDS_BEFORE_FADE_OUT + FADE_OUT_SECONDS);
}

void BlockPuzzleController::ReturnToMenu() {
  const ScoreController::ScoreSettings* record = scoreController->HasNewRecord();
  bool isWin = record && record->scoreType >= ScoreController::ScoreType::WEEKLY;
  GameFinishedSingle(isWin ? GameFinishedState::SINGLE_WIN : GameFinishedState::SINGLE_GAME_OVER);
}

// ---- Pieces ----

void BlockPuzzleController::SpawnPieces() {
  for (int place = 0; place < BlockGame::TRAY; ++place) {
    if (alivePieces[place] || !game->Piece(place)) continue;
    Piece& piece = Instantiate(*piecePrefab, trayPlaces[place].Get());
    piece.Object().SetLocalPosition({});
    piece.Appear(*game->Piece(place));
    alivePieces[place] = piece;
  }
}

void BlockPuzzleController::RemovePieces() {
  for (Ref<Piece>& piece : alivePieces) {
    if (Ref<Piece> removed = std::exchange(piece, nullptr)) removed->Object().Destroy();
  }
}

void BlockPuzzleController::UpdatePiecesAvailability() {
  for (int place = 0; place < BlockGame::TRAY; ++place) {
    if (!alivePieces[place]) continue;
    alivePieces[place]->SetAvailable(game->GetBoard().CanPlaceAnywhere(*game->Piece(place)));
  }
  TryGameOver();
}

// ---- The saved game. The colours of all cells are stored next to it, with a digit for each. ----

bool BlockPuzzleController::LoadState() {
  std::optional<BlockGame> saved;
  std::string colors;
  auto read = [&](const std::string& text) {
    saved = BlockGame::DeserializeState(text, difficultySetting, GetShares());
    return true;
  };
  if (!stateLoader->LoadState(read, colors)) return false;
  SetScore(double(saved->score));
  Begin(std::move(*saved), colors);
  OnDidLoad();
  return true;
}

bool BlockPuzzleController::GameHasDoneSomething() {
  return game && std::ranges::any_of(game->GetBoard(), [](const auto& slot) { return !slot.cell.isFree; });
}

void BlockPuzzleController::SaveState() {
  if (!game) return;
  std::string colors;
  for (const auto& row : slots) {
    for (const Ref<Slot>& slot : row) colors += char('0' + slot->BlockColor());
  }
  stateLoader->SaveState([this] { return game->SerializeState(); }, gameIsFinished, colors);
}

void BlockPuzzleController::FillTrackingInf(TrackingExtraInfo& inf) {
  if (game) inf.Set("extra_lifes_used", game->extraLivesUsed);
}

}  // namespace BlockPuzzle
