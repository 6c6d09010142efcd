#include "Games/Separate/TableTennis/Racchetta.h"

#include "Games/Separate/TableTennis/Pallina.h"
#include "engine/base/Random.h"

namespace PingPong {
namespace {

// Distances from the net; the last one is the distance that the computer keeps from the ball.
constexpr float NEAREST = 5, FARTHEST = 20;
constexpr float CPU_AT_SERVE = 8, CPU_WAITING = 15, CPU_NEAREST = 10, CPU_BEHIND_BALL = 4;

// The movement of a finger is measured per frame of this length, so that shots are the same on every display.
constexpr float FRAME = 1 / 60.f;
// The movement is averaged over this time, as a screen may not report a finger in every frame.
constexpr float SECONDS_OF_SWING = 0.03f;
constexpr float WEAKEST_SHOT = -0.5f;

constexpr float CHANCE_OF_BAD_STAND = 0.125f, BAD_STAND = 2;
constexpr float WIDEST_CPU_SHOT = 0.8f;
// The least speed of the computer before its serve, so that a weak one doesn't keep the player waiting.
constexpr float SLOWEST_TO_SERVE = 0.05f;

}  // namespace

void Racchetta::OnKeep(Tocco& tocco) {
  float frames = Clock::Get().UnscaledDeltaTime() / FRAME;
  if (!controllerLivello->canTap() || CPU || !tocco.isOnGameObject || frames <= 0) return;
  tocco.Hold();
  float fromNet = std::clamp(-Forward() * tocco.positionWorld.z, NEAREST, FARTHEST);
  Vec3 target{tocco.positionWorld.x, altezzaRacchetta, -Forward() * fromNet};
  float wayLeft = std::pow(1 - std::clamp(lerpVelocitaRacchetta, 0.f, 1.f), frames);
  Object().SetPosition(Lerp(target, Object().Position(), wayLeft));

  Vec3 movement = MeasureShot(tocco.positionWorld);
  parametri = {.spin = std::clamp(movement.x, -1.f, 1.f),
               .direzione = movement.Normalized().x,
               .potenza = std::clamp(Forward() * movement.z, WEAKEST_SHOT, 1.f)};
}

// Returns the finger's movement per frame.
Vec3 Racchetta::MeasureShot(Vec3 finger) {
  double now = Clock::Get().FrameRealTime();
  auto& samples = listaSampleVettoriTiro;
  samples.push_back({now, finger});
  while (samples.size() > 2 && now - samples[1].time >= SECONDS_OF_SWING) samples.pop_front();
  auto seconds = float(now - samples.front().time);
  return seconds > 0 ? (finger - samples.front().place) * (FRAME / seconds) : Vec3{};
}

void Racchetta::OnRelease() {
  parametri = {};
  listaSampleVettoriTiro.clear();
}

// The paddle has passed a position if a ray from there, with the direction and length of the paddle's movement, now
// hits the paddle.
bool Racchetta::HasPassed(Vec3 place) const {
  Vec3 way = Object().Position() - oldPosizione;
  return way.Length() > 0 && Object().Get<Collider3D>()->EntryOf(place, way.Normalized(), way.Length());
}

void Racchetta::OnPhysicsStep() {
  oldPosizione = Object().Position();
  if (!CPU || !controllerLivello->IsRunning()) return;
  float part = controllerLivello->difficultyCalculated() * velocitaCPU;
  float least = pallina->isServing ? SLOWEST_TO_SERVE : 0;
  Object().SetPosition(Lerp(oldPosizione, PosizionePallinaCPU(), std::clamp(part, least, 1.f)));
}

Vec3 Racchetta::PosizionePallinaCPU() const {
  auto within = [&](float x) { return std::clamp(x, controllerLivello->vincoloSX, controllerLivello->vincoloDX); };
  Vec3 ball = pallina->Object().Position();
  // No random offset is added here, as the computer might otherwise never reach the ball to serve it.
  if (pallina->isServing) return {within(ball.x), 0, CPU_AT_SERVE};
  float z = ball.z < 0 ? CPU_WAITING : std::clamp(ball.z + CPU_BEHIND_BALL, CPU_NEAREST, FARTHEST);
  return {within(within(ball.x) + offsetCasualeCPU.x), 0, z + offsetCasualeCPU.z};
}

void Racchetta::CPUCaso() {
  Random& random = Random::Get();
  offsetCasualeCPU = random.Value() < CHANCE_OF_BAD_STAND ? random.OnUnitSphere() * BAD_STAND : Vec3{};
  parametri.direzione = random.Range(-WIDEST_CPU_SHOT, WIDEST_CPU_SHOT);
  velocitaCPU = random.Range(intervalloVelocitaCPU.x, intervalloVelocitaCPU.y);
  parametri.potenza = controllerLivello->difficultyCalculated();
}

void Racchetta::OnAfterFrame() {
  Vec3 place = Lerp(oldPosizione, Object().Position(), CPU ? World::Get().PhysicsBlend() : 1);
  figure->SetPosition(place);
  figure->SetRotation(LyingFlat() * Quaternion::AroundZ(-Forward() * place.x * lean));
}

}  // namespace PingPong
