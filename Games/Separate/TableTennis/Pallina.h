#pragma once

#include <optional>

#include "BrenvikFramework/AudioManager.h"
#include "BrenvikFramework/CurvaBezier.h"
#include "Games/Separate/TableTennis/Racchetta.h"
#include "engine/base/AnimationCurve.h"
#include "engine/draw/Line.h"
#include "engine/draw/Sprite.h"

namespace PingPong {

// The rotation of everything visible, and of the camera that looks down at it.
inline Quaternion LyingFlat() { return Quaternion::AroundAxis({1, 0, 0}, 90); }

enum class TipoCollisore { RacchettaNord, RacchettaSud, Tavolo };

// Tells the ball what it has touched.
class Collisore : public Component {
 public:
  explicit Collisore(TipoCollisore tipoCollisore) : tipoCollisore(tipoCollisore) {}

  TipoCollisore tipoCollisore;
};

// The ball. Its flight isn't simulated: each hit and each bounce starts an arc, and the point is over when the ball
// reaches the end of one.
class Pallina : public Component {
 public:
  // ---- Set in the scene ----

  Ref<ControllerPingPong> controller;
  Ref<Racchetta> racchettaSud, racchettaNord;

  float raggioPallina = 0.4f;
  // The duration in seconds of an arc after a hit without power, and the curve of the ball's progress along it.
  float tempoAnimazioneIniziale = 0.8f;
  AnimationCurve curvaAnimazione{{0, 0}, {1, 1}};
  float altezzaArco = 3;
  // Where the arc of a plain hit ends, and how far this point is moved by a shot's direction, by its power and, in each
  // physics step, by its spin.
  Vec3 puntoCentraleCampoNord, puntoCentraleCampoSud;
  float modificatoreDirezione = 8, modificatorePotenza = 2, modificatoreSpin = 0.2f;
  // The distance from a bounce to the end of its arc, which is shorter after a steep fall; and the height of that end
  // relative to the bounce.
  float coefficienteRimbalzo = 2, coordinataPavimento = 0;
  Vec3 posizioneServizioNord, posizioneServizioSud;

  // Its picture, and the fraction by which it grows for each unit of height.
  Ref<Sprite> sprite;
  float growthWithHeight = 0;
  // Pulses around the ball while a person has to serve.
  Ref<Sprite> serveRing;
  Ref<Trail> trailRenderer;
  float impactSize = 0.3f;
  std::vector<Clip> suoniPallina;
  SoundParameters redPointSound, bluePointSound;

  // ---- The match ----

  Player giocatoreCheServe = Player::RED;
  // Whether the ball is waiting for the server's paddle.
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

  // Empty while the ball is waiting for a serve or is out of play.
  std::optional<CurvaBezier> traiettoria;
  float tempoAnimazione = 0.4f;
  float progress = 0;
  Vec3 oldPosizione;
  // Its movement in the last physics step.
  Vec3 velocita;

  TipoCollisore ultimoCollisoreToccato = TipoCollisore::Tavolo;
  Ref<Racchetta> racchettaCheHaColpito;
  bool wasOnTable = false;
  // Seconds until the next serve after a point, or until a new ball can be hit.
  float secondsToWait = 0;
  // The time at which the ring around it begins to grow.
  double servedAt = 0;
};

// The shadow, which stays on the table. The higher the ball is, the farther away and the smaller its shadow.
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
