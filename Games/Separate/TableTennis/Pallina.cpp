#include "Games/Separate/TableTennis/Pallina.h"

#include "BrenvikFramework/PlayAudio.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/VFXManager.h"
#include "toolkit/scene/VectorExtensions.h"

namespace PingPong {
namespace {

using VectorExtensions::WithY;

constexpr float SECONDS_BEFORE_SERVE = 1, SECONDS_TO_APPEAR = 0.4f;
// What full power takes off an arc's time, and its share in how wide a shot goes.
constexpr float SECONDS_OF_POWER = 0.2f, WIDTH_OF_POWER = 0.3f;
// The part of the way at which an arc's first handle stands.
constexpr float FIRST_HANDLE = 0.2f;
constexpr int UNDER_TABLE = -5, IMPACT = 10, OVER_ALL = 80;
constexpr float HIGHEST_SHADOW = 10, SHADOW_SHRINKS = 0.1f;

}  // namespace

void Pallina::OnFirstFrame() {
  const GameView& view = GameView::Present();
  Servizio(view.playingAgainstBot ? Player::RED : view.GetNextStartingPlayer());
}

void Pallina::Servizio(Player giocatore) {
  isServing = true;
  giocatoreCheServe = giocatore;
  traiettoria.reset();
  ultimoCollisoreToccato = TipoCollisore::Tavolo;
  attesa = SECONDS_TO_APPEAR;
  oldPosizione = giocatore == Player::BLUE ? posizioneServizioNord : posizioneServizioSud;
  Object().SetPosition(oldPosizione);
  trailRenderer->Clear();
}

void Pallina::OnPhysicsStep() {
  oldPosizione = Object().Position();
  if (!controller->IsRunning()) return;
  attesa = std::max(attesa - PHYSICS_STEP, 0.f);
  if (attesa > 0) return;
  if (!traiettoria && !isServing) return Servizio(giocatoreCheServe);

  if (traiettoria) Vola();
  velocita = Object().Position() - oldPosizione;
  CercaContatti();
  if (traiettoria && progresso >= 1) PallinaCaduta();
}

// The hitter's spin is read all the way, so that a finger can bend the flight.
void Pallina::Vola() {
  traiettoria->punti.back().x += racchettaCheHaColpito->parametri.spin * modificatoreSpin;
  progresso = std::min(progresso + PHYSICS_STEP / tempoAnimazione, 1.f);
  Object().SetPosition(traiettoria->GetPosizione(curvaAnimazione.Evaluate(progresso)));
}

// The table counts once, when the ball comes to it. A paddle counts as soon as it may hit, also one that stands where
// the ball bounces or is served.
void Pallina::CercaContatti() {
  std::vector<TipoCollisore> toccati;
  for (const Collider3D* collider : Physics3D::OverlappingBall(Object().Position(), raggioPallina)) {
    if (const auto* collisore = collider->Object().Get<Collisore>()) toccati.push_back(collisore->tipoCollisore);
  }
  // A quick swing carries a paddle right through the ball between two steps.
  if (racchettaSud->HaAttraversato(Object().Position())) toccati.push_back(TipoCollisore::RacchettaSud);
  bool toccaTavolo = std::erase(toccati, TipoCollisore::Tavolo) > 0;
  if (!std::exchange(toccavaTavolo, toccaTavolo) && toccaTavolo) return Collisione(TipoCollisore::Tavolo);
  for (TipoCollisore racchetta : toccati) Collisione(racchetta);
}

void Pallina::Collisione(TipoCollisore tipo) {
  if (tipo == TipoCollisore::Tavolo) {
    if (velocita.y > 0) return;
    IniziaArco(Object().Position() + WithY(velocita.Normalized() * coefficienteRimbalzo, coordinataPavimento));
  } else {
    // No volleys, and no second hits.
    if (ultimoCollisoreToccato != TipoCollisore::Tavolo) return;
    IniziaArco(Colpisci(tipo == TipoCollisore::RacchettaNord ? *racchettaNord : *racchettaSud));
  }
  ultimoCollisoreToccato = tipo;
  MostraImpatto(tipo);
  Utils::PlayAudio(suoniPallina, {.randomPitch = 0.1f});
}

// Gives the end of the shot's arc.
Vec3 Pallina::Colpisci(Racchetta& racchetta) {
  racchettaCheHaColpito = racchetta;
  isServing = false;
  if (racchetta.CPU) racchetta.CPUCaso();
  float potenza = racchetta.parametri.potenza;
  tempoAnimazione = tempoAnimazioneIniziale - SECONDS_OF_POWER * potenza;

  bool versoNord = racchettaSud == &racchetta;
  Vec3 fine = versoNord ? puntoCentraleCampoNord : puntoCentraleCampoSud;
  fine.x = racchetta.parametri.direzione * modificatoreDirezione * (1 - WIDTH_OF_POWER + WIDTH_OF_POWER * potenza);
  fine.z += (versoNord ? potenza : -potenza) * modificatorePotenza;
  return fine;
}

void Pallina::IniziaArco(Vec3 fine) {
  Vec3 inizio = Object().Position();
  traiettoria.emplace(inizio, WithY(Lerp(inizio, fine, FIRST_HANDLE), altezzaArco), WithY(fine, altezzaArco), fine);
  progresso = 0;
}

void Pallina::MostraImpatto(TipoCollisore tipo) const {
  // A ball that is served comes from nowhere.
  Vec3 indietro = velocita == Vec3{} ? traiettoria->punti.back() - Object().Position() : -velocita;
  VFXManager& effects = *VFXManager::Instance();
  effects.Esplosione(tipo == TipoCollisore::Tavolo ? TipoImpatto::RadialePiccolo : TipoImpatto::Direzione,
                     Object().Position(), {0, 1, 0}, WithY(indietro, 0), effects.coloreNero, dimensioneImpatto, IMPACT);
}

// Who has hit last wins, unless the ball missed the table.
void Pallina::PallinaCaduta() {
  traiettoria.reset();
  Player ultimo = racchettaCheHaColpito->giocatore;
  Punto(ultimoCollisoreToccato == TipoCollisore::Tavolo ? ultimo : PlayerMethods::Invert(ultimo));
}

void Pallina::Punto(Player giocatore) {
  if (controller->IncreasePlayerScore(giocatore)) return;
  (giocatore == Player::RED ? suonoPuntoRosso : suonoPuntoBlu).Play();
  // Each serves twice in a row.
  auto punti = controller->GetPlayerScore(Player::RED) + controller->GetPlayerScore(Player::BLUE);
  if (punti % 2 == 0) giocatoreCheServe = PlayerMethods::Invert(giocatoreCheServe);
  attesa = SECONDS_BEFORE_SERVE;
}

// It is drawn between its last two steps. A dead ball fades away, a served one pops up.
void Pallina::OnAfterFrame() {
  Vec3 place = Lerp(oldPosizione, Object().Position(), World::Get().PhysicsBlend());
  float appeared = isServing ? Look::Back().Evaluate(1 - attesa / SECONDS_TO_APPEAR) : 1;
  sprite->Object().SetPosition(place);
  sprite->Object().SetLocalScale(appeared * (1 + crescitaConAltezza * place.y));
  sprite->order = place.y < 0 ? UNDER_TABLE : OVER_ALL;
  sprite->color.a = traiettoria || isServing ? 1 : attesa / SECONDS_BEFORE_SERVE;
  trailRenderer->order = sprite->order - 1;
  trailRenderer->leavesMore = traiettoria.has_value();
}

void OmbraPallina::OnAfterFrame() {
  Vec3 ball = target->Position();
  float height = ball.y - coordinataYSuolo;
  Object().SetPosition(ball + offset + Vec3{std::clamp(height, 0.f, HIGHEST_SHADOW) * modificatoreAltezza, 0, 0});
  float scale = std::min(target->LocalScale().x, 1.f) * (1 - SHADOW_SHRINKS * height) * riduzioneScala;
  Object().SetLocalScale(ball.y < 0 ? 0 : scale);
}

}  // namespace PingPong
