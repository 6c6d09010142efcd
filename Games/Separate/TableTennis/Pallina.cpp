#include "Games/Separate/TableTennis/Pallina.h"

#include <cmath>
#include <numbers>

#include "BrenvikFramework/PlayAudio.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/VFXManager.h"
#include "toolkit/scene/VectorExtensions.h"

namespace PingPong {
namespace {

using VectorExtensions::WithY;

constexpr float SECONDS_BEFORE_SERVE = 1, SECONDS_TO_APPEAR = 0.4f;
// The time by which full power shortens an arc, and the part of a shot's width that depends on its power.
constexpr float SECONDS_OF_POWER = 0.2f, WIDTH_OF_POWER = 0.3f;
// The position of an arc's first control point, as a fraction of the way.
constexpr float FIRST_HANDLE = 0.2f;
constexpr int UNDER_TABLE = -5, IMPACT = 10, OVER_ALL = 80;
constexpr float RING_SWELLS = 1.8f;
constexpr float HIGHEST_SHADOW = 10, SHADOW_SHRINKS = 0.1f;

}  // namespace

void Pallina::OnFirstFrame() {
  const GameView& view = GameView::Present();
  Servizio(view.playingAgainstBot ? Player::RED : view.GetNextStartingPlayer());
}

void Pallina::Servizio(Player player) {
  isServing = true;
  giocatoreCheServe = player;
  traiettoria.reset();
  ultimoCollisoreToccato = TipoCollisore::Tavolo;
  secondsToWait = SECONDS_TO_APPEAR;
  servedAt = Clock::Get().Time() + SECONDS_TO_APPEAR;
  oldPosizione = player == Player::BLUE ? posizioneServizioNord : posizioneServizioSud;
  Object().SetPosition(oldPosizione);
  trailRenderer->Clear();
}

void Pallina::OnPhysicsStep() {
  oldPosizione = Object().Position();
  if (!controller->IsRunning()) return;
  secondsToWait = std::max(secondsToWait - PHYSICS_STEP, 0.f);
  if (secondsToWait > 0) return;
  if (!traiettoria && !isServing) return Servizio(giocatoreCheServe);

  if (traiettoria) Fly();
  velocita = Object().Position() - oldPosizione;
  FindContacts();
  if (traiettoria && progress >= 1) PallinaCaduta();
}

// The spin of the paddle that has hit the ball is applied during the whole flight, so that a finger can bend it.
void Pallina::Fly() {
  traiettoria->punti.back().x += racchettaCheHaColpito->parametri.spin * modificatoreSpin;
  progress = std::min(progress + PHYSICS_STEP / tempoAnimazione, 1.f);
  Object().SetPosition(traiettoria->GetPosizione(curvaAnimazione.Evaluate(progress)));
}

// The table only counts when the ball begins to touch it. A paddle counts in every step, so that it can also hit a ball
// that bounces or is served right where it is.
void Pallina::FindContacts() {
  std::vector<TipoCollisore> touched;
  for (const Collider3D* collider : Physics3D::OverlappingBall(Object().Position(), raggioPallina)) {
    if (const auto* collisore = collider->Object().Get<Collisore>()) touched.push_back(collisore->tipoCollisore);
  }
  // A quick swing can move a paddle right through the ball between two steps.
  if (racchettaSud->HasPassed(Object().Position())) touched.push_back(TipoCollisore::RacchettaSud);
  bool isOnTable = std::erase(touched, TipoCollisore::Tavolo) > 0;
  if (!std::exchange(wasOnTable, isOnTable) && isOnTable) return Collisione(TipoCollisore::Tavolo);
  for (TipoCollisore paddle : touched) Collisione(paddle);
}

void Pallina::Collisione(TipoCollisore tipo) {
  if (tipo == TipoCollisore::Tavolo) {
    if (velocita.y > 0) return;
    StartArc(Object().Position() + WithY(velocita.Normalized() * coefficienteRimbalzo, coordinataPavimento));
  } else {
    // No volleys, and no second hits.
    if (ultimoCollisoreToccato != TipoCollisore::Tavolo) return;
    StartArc(TakeShot(tipo == TipoCollisore::RacchettaNord ? *racchettaNord : *racchettaSud));
  }
  ultimoCollisoreToccato = tipo;
  ShowImpact(tipo);
  Utils::PlayAudio(suoniPallina, {.randomPitch = 0.1f});
}

// Returns the end of the shot's arc.
Vec3 Pallina::TakeShot(Racchetta& paddle) {
  racchettaCheHaColpito = paddle;
  isServing = false;
  controller->hasBegun = true;
  if (paddle.CPU) paddle.CPUCaso();
  float power = paddle.parametri.potenza;
  tempoAnimazione = tempoAnimazioneIniziale - SECONDS_OF_POWER * power;

  bool isNorthward = racchettaSud == &paddle;
  Vec3 end = isNorthward ? puntoCentraleCampoNord : puntoCentraleCampoSud;
  end.x = paddle.parametri.direzione * modificatoreDirezione * (1 - WIDTH_OF_POWER + WIDTH_OF_POWER * power);
  end.z += (isNorthward ? power : -power) * modificatorePotenza;
  return end;
}

void Pallina::StartArc(Vec3 end) {
  Vec3 start = Object().Position();
  traiettoria.emplace(start, WithY(Lerp(start, end, FIRST_HANDLE), altezzaArco), WithY(end, altezzaArco), end);
  progress = 0;
}

void Pallina::ShowImpact(TipoCollisore tipo) const {
  // A ball that is served hasn't moved, so the effect uses the direction of the new arc.
  Vec3 back = velocita == Vec3{} ? traiettoria->punti.back() - Object().Position() : -velocita;
  VFXManager& effects = *VFXManager::Instance();
  effects.Esplosione(tipo == TipoCollisore::Tavolo ? TipoImpatto::RadialePiccolo : TipoImpatto::Direzione,
                     Object().Position(), {0, 1, 0}, WithY(back, 0), effects.coloreNero, impactSize, IMPACT);
}

// The last player to hit the ball wins the point, unless the ball missed the table.
void Pallina::PallinaCaduta() {
  traiettoria.reset();
  Player last = racchettaCheHaColpito->giocatore;
  Punto(ultimoCollisoreToccato == TipoCollisore::Tavolo ? last : PlayerMethods::Invert(last));
}

void Pallina::Punto(Player player) {
  if (controller->IncreasePlayerScore(player)) return;
  (player == Player::RED ? redPointSound : bluePointSound).Play();
  // Players serve twice in a row.
  auto points = controller->GetPlayerScore(Player::RED) + controller->GetPlayerScore(Player::BLUE);
  if (points % 2 == 0) giocatoreCheServe = PlayerMethods::Invert(giocatoreCheServe);
  secondsToWait = SECONDS_BEFORE_SERVE;
}

// Draws the ball between its positions in the last two physics steps. It fades out after a point, and pops up for a
// serve.
void Pallina::OnAfterFrame() {
  Vec3 place = Lerp(oldPosizione, Object().Position(), World::Get().PhysicsBlend());
  float appeared = isServing ? Look::Back().Evaluate(1 - secondsToWait / SECONDS_TO_APPEAR) : 1;
  sprite->Object().SetPosition(place);
  sprite->Object().SetLocalScale(appeared * (1 + growthWithHeight * place.y));
  sprite->order = place.y < 0 ? UNDER_TABLE : OVER_ALL;
  sprite->color.a = traiettoria || isServing ? 1 : secondsToWait / SECONDS_BEFORE_SERVE;
  trailRenderer->order = sprite->order - 1;
  trailRenderer->leavesMore = traiettoria.has_value();
  ShowWhoServes();
}

void Pallina::ShowWhoServes() const {
  const Racchetta& server = giocatoreCheServe == Player::RED ? *racchettaSud : *racchettaNord;
  serveRing->Object().SetActive(isServing && secondsToWait == 0 && !server.CPU);
  serveRing->Object().SetPosition(Object().Position());
  auto pulse = float(0.5 - 0.5 * std::cos((Clock::Get().Time() - servedAt) * std::numbers::pi));
  serveRing->Object().SetLocalScale(std::lerp(1.f, RING_SWELLS, pulse));
}

void OmbraPallina::OnAfterFrame() {
  Vec3 ball = target->Position();
  float height = ball.y - coordinataYSuolo;
  Object().SetPosition(ball + offset + Vec3{std::clamp(height, 0.f, HIGHEST_SHADOW) * modificatoreAltezza, 0, 0});
  float scale = std::min(target->LocalScale().x, 1.f) * (1 - SHADOW_SHRINKS * height) * riduzioneScala;
  Object().SetLocalScale(ball.y < 0 ? 0 : scale);
}

}  // namespace PingPong
