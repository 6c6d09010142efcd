#pragma once

#include <optional>

#include "BrenvikFramework/AudioManager.h"
#include "BrenvikFramework/CurvaBezier.h"
#include "Games/Separate/TableTennis/Racchetta.h"
#include "engine/base/AnimationCurve.h"
#include "engine/draw/Line.h"
#include "engine/draw/Sprite.h"

namespace PingPong {

// Of all that is seen, and of the camera that looks down at it.
inline Quaternion LyingFlat() { return Quaternion::AroundAxis({1, 0, 0}, 90); }

enum class TipoCollisore { RacchettaNord, RacchettaSud, Tavolo };

// Tells the ball what it has touched.
class Collisore : public Component {
 public:
  explicit Collisore(TipoCollisore tipoCollisore) : tipoCollisore(tipoCollisore) {}

  TipoCollisore tipoCollisore;
};

// The ball. Nothing simulates it: each hit and each bounce begins an arc, and an arc that is flown to its end ends the
// point.
class Pallina : public Component {
 public:
  // ---- Set in the scene ----

  Ref<ControllerPingPong> controller;
  Ref<Racchetta> racchettaSud, racchettaNord;

  float raggioPallina = 0.4f;
  // Seconds of an arc after a hit without power, and how far along it the ball is at each part of them.
  float tempoAnimazioneIniziale = 0.8f;
  AnimationCurve curvaAnimazione{{0, 0}, {1, 1}};
  float altezzaArco = 3;
  // Where the arc of a plain hit ends, and how far a shot's direction, power and (in each step) spin move that.
  Vec3 puntoCentraleCampoNord, puntoCentraleCampoSud;
  float modificatoreDirezione = 8, modificatorePotenza = 2, modificatoreSpin = 0.2f;
  // How far the arc of a bounce leads, and how far down.
  float coefficienteRimbalzo = 2, coordinataPavimento = 0;
  Vec3 posizioneServizioNord, posizioneServizioSud;

  // What is seen of it; larger by this part for each unit of height.
  Ref<Sprite> sprite;
  float growthWithHeight = 0;
  // Pulses around it while a person is to serve.
  Ref<Sprite> serveRing;
  Ref<Trail> trailRenderer;
  float impactSize = 0.3f;
  std::vector<Clip> suoniPallina;
  SoundParameters redPointSound, bluePointSound;

  // ---- The match ----

  Player giocatoreCheServe = Player::RED;
  // It waits for the server's paddle.
  bool isServing = false;

  void Servizio(Player player);

  void OnFirstFrame() override;
  void OnPhysicsStep() override;
  void OnAfterFrame() override;

 private:
  void Fly();
  void FindContacts();
  void Collisione(TipoCollisore tipo);
  Vec3 TakeShot(Racchetta& paddle);
  void StartArc(Vec3 end);
  void ShowImpact(TipoCollisore tipo) const;
  void ShowWhoServes() const;
  void PallinaCaduta();
  void Punto(Player player);

  // None while it waits for a serve, or lies dead.
  std::optional<CurvaBezier> traiettoria;
  float tempoAnimazione = 0.4f;
  float progress = 0;
  Vec3 oldPosizione;
  // Its way in the last physics step.
  Vec3 velocita;

  TipoCollisore ultimoCollisoreToccato = TipoCollisore::Tavolo;
  Ref<Racchetta> racchettaCheHaColpito;
  bool wasOnTable = false;
  // Seconds until a dead ball is served, or a served one can be hit.
  float secondsToWait = 0;
  // When the ring around it begins to grow.
  double servedAt = 0;
};

// Stays on the table while the ball flies: the higher that is, the farther and smaller.
class OmbraPallina : public Component {
 public:
  Ref<SceneObject> target;
  Vec3 offset;
  float modificatoreAltezza = 1;
  float coordinataYSuolo = 0;
  float riduzioneScala = 1;

  void OnAfterFrame() override;
};

}  // namespace PingPong
