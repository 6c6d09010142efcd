#include "Games/Separate/Pool/ControllerPool.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "BrenvikFramework/PlayAudio.h"
#include "foundation/ThreadUtil.h"
#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/VFXManager.h"

namespace EightBall {
namespace {

constexpr float TRAJECTORY_LENGTH = 60, CPU_SIGHT = 30;
// How much the camera's distance increases for each unit of the drag. At distance 1, it usually sees 22 units upwards
// and downwards, so a drag adds half its length. This gives the finger room beside the table.
constexpr float DISTANCE_PER_DRAG = 0.5f / 22;
constexpr float CAMERA_RETURN_SECONDS = 0.5f, CPU_AIM_SECONDS = 1, SHORTEST_SHOT_SECONDS = 1;
constexpr float TABLE_TURNS_SECONDS = 0.35f;
// The distance that the white ball needs from others when it is put back, in diameters.
constexpr float ROOM_FOR_BALL = 1.02f;
constexpr float BURST_SPEED = 5, BURST_SIZE = 0.4f;
constexpr int BURST_ORDER = 250, POCKET_CHANNEL = 5;

}  // namespace

// ---- The start ----

void ControllerPool::OnFirstFrame() {
  LevelController::OnFirstFrame();
  ConfigureBilliards();
  GameView::Present().ShowPlayerStartSelection([self = Ref(this)](Player player) {
    if (self) self->Start(self->OnStartPlayerSelected(player));
  });
}

void ControllerPool::ConfigureBilliards() {
  const GameView& view = GameView::Present();
  numberOfPlayers = view.playingTeamMatch ? 2 : std::clamp(view.playersCount, 2, 4);
  for (auto [type, position] : Layout().CreateLayout(Random::Get())) {
    Billiard& ball = type == BilliardType::WHITE   ? *billiardWhite
                     : type == BilliardType::BLACK ? *billiardBlack
                                                   : Instantiate(*billiardTemplates[int(type)], containerPalline.Get());
    ball.Object().SetLocalPosition(position);
    billiards.emplace_back(ball);
  }
  for (const Ref<Billiard>& ball : billiards) ball->face->SetLocalAngle(float(Random::Get().Range(-90, 90)));
  billiardWhiteInitialPosition = billiardWhite->Object().LocalPosition();
}

const BilliardLayout& ControllerPool::Layout() const {
  return numberOfPlayers == 2 ? layoutFor2Players : numberOfPlayers == 3 ? layoutFor3Players : layoutFor4Players;
}

int ControllerPool::ScoreToComplete() const {
  return numberOfPlayers == 2   ? scoreToCompleteFor2Players
         : numberOfPlayers == 3 ? scoreToCompleteFor3Players
                                : scoreToCompleteFor4Players;
}

Routine ControllerPool::OnStartPlayerSelected(Player player) {
  currentPlayerTurn = player;
  GameView::Present().ChangeTurn(player);
  // The table turns, so that players who sit at the far end can break from there.
  if (PlayerMethods::Normalize(player) == Player::BLUE || player == Player::GREEN) {
    BrenvikTween::RuotaZ(*containerTavollo, 180, TABLE_TURNS_SECONDS);
    co_await Until([&] { return !BrenvikTween::IsTweening(containerTavollo.Get()); });
  }
  AwaitShot();
}

void ControllerPool::AwaitShot() {
  isInputReady = true;
  billiardWhite->AnimateInputFeedback();
  if (cpuIsPlaying()) Start(CpuMoveStarted());
}

// ---- A person aims ----

bool ControllerPool::CanAim() const { return isInputReady && canTap() && !cpuIsPlaying(); }

// The drag only begins beside the white ball, so that returning the finger to the ball cancels the shot, and a finger
// that is close to it makes a gentle one.
Vec2 ControllerPool::DragOf(const Tocco& finger) const {
  Vec2 way = billiardWhite->position() - Camera::Main()->PixelToWorld(finger.posizionePixel).XY();
  return way.Normalized() * std::max(way.Length() - billiardDiameter, 0.f);
}

Vec2 ControllerPool::Capped(Vec2 drag) const { return drag.Normalized() * std::min(drag.Length(), potenzaMassima); }

float ControllerPool::FreeWay(Vec2 direction) const {
  Vec2 white = billiardWhite->position();
  auto hit = Physics2D::Get().Raycast(white, direction, TRAJECTORY_LENGTH, {.layers = layerMaskTraiettoria});
  float way = hit ? hit->distance : 0;
  for (const Ref<Billiard>& ball : billiards) {
    Vec2 toBall = ball->position() - white;
    float along = toBall.Dot(direction), asideSquared = toBall.LengthSquared() - along * along;
    // Balls touch when their centres are a diameter apart.
    float overlapSquared = billiardDiameter * billiardDiameter - asideSquared;
    if (ball->isScored || along <= 0 || overlapSquared <= 0) continue;
    way = std::min(way, along - std::sqrt(overlapSquared) + billiardDiameter / 2);
  }
  return way;
}

void ControllerPool::OnDrag(Tocco& finger) {
  if (!CanAim() || std::exchange(isDragging, true)) return;
  finger.Hold();
  BrenvikTween::Cancella(&telecamera->Object());
  // Keeps the ball in place on the screen while the camera zooms, so that a resting finger aims at a fixed point.
  telecamera->stillPoint = billiardWhite->position();
  billiardWhite->HideInputFeedback();
}

void ControllerPool::OnKeep(Tocco& finger) {
  if (!isDragging) return;
  Vec2 ball = billiardWhite->position(), drag = DragOf(finger);
  if (drag == Vec2{}) {
    cue->Hide();
  } else {
    Vec2 direction = drag.Normalized();
    cue->Aim(ball, Capped(drag));
    cue->ShowTrajectory(ball + direction * FreeWay(direction));
  }
  // Zooms out smoothly, as a drag may begin far from the ball. The capped drag limits the zoom: zooming out lengthens
  // the drag of a resting finger, so the table would otherwise shrink to nothing.
  float distance = 1 + Capped(drag).Length() * DISTANCE_PER_DRAG;
  telecamera->distance = Lerp(telecamera->distance, distance, std::min(Clock::Get().DeltaTime() * 20, 1.f));
}

void ControllerPool::OnRelease(Tocco& finger) {
  if (!isDragging) return;
  Vec2 drag = DragOf(finger);
  if (!CanAim() || drag == Vec2{}) return OnCancel();
  EndDrag();
  ShootBilliardWhite(drag);
}

void ControllerPool::OnCancel() {
  if (!isDragging) return;
  EndDrag();
  cue->Hide();
  billiardWhite->AnimateInputFeedback();
}

void ControllerPool::EndDrag() {
  isDragging = false;
  BrenvikTween::Valore(telecamera->Object(), telecamera->distance, 1.f, CAMERA_RETURN_SECONDS)
      ->SetCurvaAnimazione(Look::Out())
      ->SetOnUpdate([camera = telecamera](float distance) { camera->distance = distance; });
}

// ---- The computer aims ----

Routine ControllerPool::CpuMoveStarted() {
  CalculateDifficulty();
  Vec2 ball = billiardWhite->position();
  Vec2 drag = Capped(CpuDrag(FindBilliardTargetForCPU() - ball, difficultyCalculated(), Random::Get()));
  for (float time = 0; time < CPU_AIM_SECONDS;) {
    time += Clock::Get().DeltaTime();
    cue->Aim(ball, drag * Lerp(0.05f, 1.f, Look::InOut().Evaluate(time / CPU_AIM_SECONDS)));
    co_await NextFrame();
  }
  co_await LetThePlayerFollow(0);
  ShootBilliardWhite(drag);
}

// Returns the position of the black ball if it is due, and otherwise that of the nearest blue ball, preferably one that
// can be hit directly.
Vec2 ControllerPool::FindBilliardTargetForCPU() const {
  if (GetPlayerScore(Player::BLUE) >= ScoreToComplete()) return billiardBlack->position();
  Vec2 white = billiardWhite->position();
  std::vector<Vec2> candidates = GetBlueBilliardsCloserToWhiteBilliard();
  if (candidates.empty()) return {1, 1};
  auto seen = std::ranges::find_if(candidates, [&](Vec2 place) {
    ColliderFilter solid{.layers = layerMaskTraiettoria, .triggers = false};
    auto hit = Physics2D::Get().Raycast(white, (place - white).Normalized(), CPU_SIGHT, solid);
    const Billiard* ball = hit ? hit->collider->Object().Get<Billiard>() : nullptr;
    return ball && ball->type == BilliardType::BLUE;
  });
  return seen == candidates.end() ? candidates.front() : *seen;
}

std::vector<Vec2> ControllerPool::GetBlueBilliardsCloserToWhiteBilliard() const {
  std::vector<Vec2> places;
  for (const Ref<Billiard>& ball : billiards) {
    if (ball->type == BilliardType::BLUE && !ball->isScored) places.push_back(ball->position());
  }
  Vec2 white = billiardWhite->position();
  std::ranges::stable_sort(places, {}, [&](Vec2 place) { return (place - white).LengthSquared(); });
  return places;
}

// ---- The balls roll ----

void ControllerPool::PlayerMoveStarted() {
  isInputReady = false;
  ++numberOfMoves;
  shot = Shot(currentPlayerTurn);
  ThreadUtil::CallLater(*this, SHORTEST_SHOT_SECONDS, [self = Ref(this)] { self->checkPlayOver = true; });
}

void ControllerPool::ShootBilliardWhite(Vec2 drag) {
  PlayerMoveStarted();
  drag = Capped(drag);
  billiardWhite->HideInputFeedback();
  billiardWhite->rigidbody->velocity = drag * potenzaLancio;
  cue->Strike();
  Utils::PlayAudio(strokeSound, {.randomPitch = 0.03f, .volume = Lerp(0.3f, 1.f, drag.Length() / potenzaMassima)});
}

bool ControllerPool::MayPlayBlack() const {
  return GetPlayerScore(PlayerMethods::Normalize(currentPlayerTurn)) >= ScoreToComplete();
}

void ControllerPool::HearHit(const Clip& sound, float volume) {
  if (volume > strongestHit.volume) strongestHit = {sound, volume};
}

void ControllerPool::OnFirstBilliardHit(const Billiard& ball) {
  if (!shot.HasHitBilliard() && billiardWhite->Speed() > BURST_SPEED) {
    Vec2 back = -billiardWhite->rigidbody->velocity.Normalized();
    VFXManager::Instance()->Esplosione(TipoImpatto::RadialePiccolo, billiardWhite->position(), {0, 0, -1}, back,
                                       Look::INK, BURST_SIZE, BURST_ORDER);
  }
  shot.OnFirstBilliardHit(ball.type, MayPlayBlack());
}

void ControllerPool::BilliardInPocket(Billiard& ball, Vec2 pocket) {
  Utils::PlayAudio(suonoPallaInBuca, {.channel = POCKET_CHANNEL, .waitForComplete = true});
  ball.FallInto(pocket);
  shot.OnBilliardInPocket(ball.type);
  if (std::optional<Player> owner = OwnerOf(ball.type)) BilliardIncreaseScore(*owner);
  if (ball.type == BilliardType::BLACK) BilliardBlackInPocket();
}

void ControllerPool::BilliardIncreaseScore(Player player) {
  IncreasePlayerScore(PlayerMethods::Normalize(player), 1, {.callVictoryCallbackAutomatically = false});
}

void ControllerPool::BilliardBlackInPocket() {
  StopBilliards();
  MayPlayBlack() ? BilliardIncreaseScore(currentPlayerTurn) : BilliardBlackLostGame();
  GameFinished();
}

// The higher score wins, so the shooter must end below everybody else.
void ControllerPool::BilliardBlackLostGame() {
  GameView::Present().UpdateScore(currentPlayerTurn, 0);
  for (int i = 0; i < numberOfPlayers; ++i) {
    Player player = *OwnerOf(BilliardType(i));
    if (player != PlayerMethods::Normalize(currentPlayerTurn)) BilliardIncreaseScore(player);
  }
}

void ControllerPool::StopBilliards() {
  for (const Ref<Billiard>& ball : billiards) ball->rigidbody->velocity = {};
}

// ---- The balls rest ----

void ControllerPool::OnPhysicsStep() {
  if (Hit hit = std::exchange(strongestHit, {}); hit.volume > 0) {
    Utils::PlayAudio(hit.sound, {.randomPitch = 0.05f, .volume = hit.volume});
  }
  auto rests = [&](const Ref<Billiard>& ball) {
    return ball->rigidbody->velocity.LengthSquared() <= sogliaFermo && !BrenvikTween::IsTweening(&ball->Object());
  };
  if (checkPlayOver && !gameWon() && std::ranges::all_of(billiards, rests)) PlayerMoveCompleted();
}

void ControllerPool::PlayerMoveCompleted() {
  checkPlayOver = false;
  StopBilliards();
  if (shot.ScoredBilliardWhite()) ResetBilliardWhite();
  if (!shot.KeepsTurn()) ChangeTurn();
  AwaitShot();
}

void ControllerPool::ChangeTurn() {
  currentPlayerTurn = GameView::Present().GetNextPlayerInTurnCycle(currentPlayerTurn);
  GameView::Present().ChangeTurn(currentPlayerTurn);
}

// Puts the white ball back where it started. If another ball is there, uses the first free place towards the centre of
// the table.
void ControllerPool::ResetBilliardWhite() {
  Vec2 place = containerPalline->ToWorld(billiardWhiteInitialPosition).XY();
  Vec2 step = -place.Normalized() * (billiardDiameter / 4);
  auto isInTheWay = [&](const Ref<Billiard>& ball) {
    return !ball->isScored && (ball->position() - place).Length() < billiardDiameter * ROOM_FOR_BALL;
  };
  while (std::ranges::any_of(billiards, isInTheWay)) place += step;
  billiardWhite->ReturnTo(place);
}

}  // namespace EightBall
