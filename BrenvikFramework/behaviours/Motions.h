#pragma once

#include "BrenvikFramework/helpers/VectorHelpers.h"
#include "engine/base/AnimationCurve.h"
#include "engine/core/Event.h"

// An event that is raised when the progress of an animation, from 0 to 1, passes `percentualeProgresso`.
struct EventoAnimazione {
  float percentualeProgresso = 0;
  Event<> evento{};
};

// Runs a curve in cycles, or once on request; derived classes apply its value to the object. Scenes set the fields, and
// may bind PlayOneShot and SetIsPlaying.
class CyclicMotion : public Component {
 public:
  bool isPlaying = true;
  // Cycles per second.
  float velocita = 1;
  // Goes on while game time stands still.
  bool timeIndipendent = true;
  AnimationCurve curva;
  // Seconds of rest before each cycle.
  float pausaTraAnimazioni = 0;
  // The part of a cycle by which it lags behind, so that neighbours do not move in step.
  float offsetAnimazione = 0;
  // How far the present cycle is, from 0 to 1.
  float percentualeProgresso = 0;
  std::vector<EventoAnimazione> eventiAnimazione;

  // Plays one cycle from its beginning, then rests.
  virtual void PlayOneShot();
  void SetIsPlaying(bool on) { isPlaying = on; }

  void OnFirstFrame() final;
  void OnFrame() override;
  void OnDisable() override;

 protected:
  CyclicMotion(float velocita, AnimationCurve curva) : velocita(velocita), curva(std::move(curva)) {}

  float DeltaTime() const;
  void Avanza(float seconds);
  // Takes the present state of the object as its state at rest.
  virtual void PrendiRiposo() {}
  virtual void Applica(float valore) = 0;
  // The curve's value that remains after a one-shot.
  virtual float ValoreFinale() const { return curva.Evaluate(0); }

 private:
  float progressoPrecedente = -1;
  float pausa = 0;
  bool isOneShot = false;
  Transient<bool> hasRiposo;

  void EndOneShot();
};

// Moves by a vector or between two objects, and back.
class Muovi : public CyclicMotion {
 public:
  Muovi();

  Vec3 vettoreMovimento;
  // Relative to the parent. An interface element always moves in canvas units.
  bool isLocale = false;
  // With both set it moves from one to the other.
  Ref<SceneObject> posizioneIniziale, posizioneFinale;

 private:
  void PrendiRiposo() override;
  void Applica(float valore) override;
  // The place where it began, even if the curve begins elsewhere.
  float ValoreFinale() const override { return 0; }
  bool InParent() const;
  Vec3 inizio;
};

// Rotates steadily, or along its curve, in which 1 is a full turn about the axis.
class Rotazione : public CyclicMotion {
 public:
  enum class TipoRotazione { Lineare, Curva };

  Rotazione();

  TipoRotazione tipoRotazione = TipoRotazione::Lineare;
  Asse asseRotazione = Asse::Z;
  // The steady turn, in hundreds of degrees per second, about its own axes or those of the world.
  Vec3 rotazione;
  bool coordinateLocali = true;

  void SetAsseRotazione(Asse asse) { asseRotazione = asse; }
  // Works only with TipoRotazione::Curva.
  void PlayOneShot() override;
  void OnFrame() override;

 private:
  void Applica(float valore) override;
};

// Swings to both sides of its initial angle. Something else may rotate it about the other axes at the same time.
class Pendolo : public CyclicMotion {
 public:
  Pendolo();

  Asse asseRotazione = Asse::Z;
  float angolo = 90;

 private:
  void PrendiRiposo() override;
  void Applica(float valore) override;
  Vec3 angoliIniziali;
  // The rotation that it last gave its object.
  Vec3 angoli;
  Quaternion rotazione;
};

// Grows and shrinks back, like a heart.
class Scala : public CyclicMotion {
 public:
  enum class TipoScala { Assoluta, Relativa };

  Scala();

  Vec3 scalaFinale{1.1f, 1.1f, 1.1f};
  TipoScala tipoScala = TipoScala::Assoluta;
  // Real seconds between two changes; 0 changes in every frame.
  float frequenzaAggiornamento = 0;

  void OnFrame() override;

 private:
  void PrendiRiposo() override;
  void Applica(float valore) override;
  Vec3 scalaIniziale;
  float trascorso = 0, timerAggiornamento = 0;
};

// Stretches or flattens its object at the same volume, along its curve or by the object's speed.
class SquashStretch : public CyclicMotion {
 public:
  SquashStretch();

  // From -1, flat, to 1, long.
  float stretch = 0;
  // How many times longer at most.
  float modificatore = 3;
  Asse asse = Asse::Y;
  // Keeps the foot of the object in place. While it is flattened, this is exact only if `modificatore` is 3.
  bool mantieniPivotAllaBase = false;
  bool isVelocityBased = false;
  float velocitaLerpVelocityBased = 10;
  float direzioneAsse = 1;

  void OnFrame() override;

 private:
  void PrendiRiposo() override;
  void Applica(float valore) override { stretch = valore; }
  void Aggiorna();

  float altezza = 1, volume = 1;
  Vec3 posizioneLocaleIniziale, posizioneOldFrame;
};

inline namespace ScalaExtensionMethod {

// Plays an object's Scala once, if it has one.
void ScalaOneShot(SceneObject& oggetto);

}  // namespace ScalaExtensionMethod
