#pragma once

#include "BrenvikFramework/BrenvikTween.h"

// Makes the shakers that use it tremble while they are within its radius.
class VolumeShaker : public Component {
 public:
  float intensitaAlCentro = 0.5f;
  // A factor for `intensitaAlCentro`, depending on the distance as a fraction of the radius.
  AnimationCurve curvaFalloff{{0, 1}, {1, 0, -2, 2}};
  float raggio = 10;

  bool attivo = true;

  enum class TipoNotificaRegister { OnStart, OnEnable, OnCreate, Manuale };
  enum class TipoNotificaUnregister { OnDestroy, OnDisable, Manuale };
  // Registers itself with the shakers that observe volumes, and unregisters, at the moments below.
  bool mandaEventiObserver = false;
  TipoNotificaRegister notificaRegister = TipoNotificaRegister::OnStart;
  TipoNotificaUnregister notificaUnregister = TipoNotificaUnregister::OnDestroy;

  // The intensity that it adds at a point in the world.
  float IntensitaA(Vec3 punto) const;
  void RegistraVolume();
  void UnregistraVolume();

  void OnCreate() override { Notifica(TipoNotificaRegister::OnCreate); }
  void OnEnable() override { Notifica(TipoNotificaRegister::OnEnable); }
  void OnFirstFrame() override { Notifica(TipoNotificaRegister::OnStart); }
  void OnDisable() override { Notifica(TipoNotificaUnregister::OnDisable); }
  void OnDestroy() override { Notifica(TipoNotificaUnregister::OnDestroy); }

 private:
  void Notifica(TipoNotificaRegister moment);
  void Notifica(TipoNotificaUnregister moment);
};

// A short shake whose intensity follows a curve.
class OneShotShake {
 public:
  OneShotShake() = default;
  OneShotShake(float intensita, float tempo, AnimationCurve curva)
      : intensita(intensita), tempo(tempo), curva(std::move(curva)) {}

  float intensita = 0.5f, tempo = 0.15f;
  AnimationCurve curva{{0, 0, 2, 2}, {1, 1}};

  void Avanza(float deltaTime);
  float GetIntensitaCorrente() const { return intensitaCorrente; }
  float GetLifeTime() const { return timerLifeTime; }
  bool IsTerminato() const { return timerLifeTime >= tempo; }

 private:
  float intensitaCorrente = 0, timerLifeTime = 0;
};

// Makes its object tremble about its place: always, near the volumes of the scene, or for a moment. To shake a camera,
// put it on a parent of the camera.
class Shaker : public Component {
 public:
  bool attivo = true;
  // The intensity in this frame, from 0 to 1.
  float intensita = 0;
  // How far it goes on each axis at full intensity.
  Vec3 modificatoreIntensita{1, 1, 1};
  // Seconds from one point to the next.
  float tempoMovimento = 0.01f;
  AnimationCurve curvaMovimento{{0, 0, 2, 2}, {1, 1}};
  // The intensity that it always has, from 0 to 1.
  float intensitaCostante = 0;
  bool usaVolumi = false;
  std::vector<Ref<VolumeShaker>> listaVolumi;
  // How the list is kept: by the scene, by a regular search, or by the volumes themselves.
  enum class TipoRicercaVolumi { Manuale, Continua, Observer };
  TipoRicercaVolumi metodoRicercaVolumi = TipoRicercaVolumi::Manuale;
  // The seconds between two regular searches.
  float frequenzaAggiornamentoRicercaVolumi = 1;
  bool cercaVolumiOnEnable = false, prendiAncheVolumiInattivi = true;

  // Adds a shake to those that are running. Does nothing while the shaker is off.
  void OneShot(float intensita = 0.5f, float tempo = 0.15f,
               AnimationCurve curva = CurvaAnimazione::LogaritmicaInversa());
  // Adds a new shake with the values of the given one.
  void OneShot(const OneShotShake& oneShot) { OneShot(oneShot.intensita, oneShot.tempo, oneShot.curva); }
  // Adds the given shake itself instead of a copy. The shaker advances its time.
  void AggiungiOneShot(std::shared_ptr<OneShotShake> oneShot) { listaOneShot->push_back(std::move(oneShot)); }
  void RimuoviOneShot(const std::shared_ptr<OneShotShake>& oneShot) { std::erase(*listaOneShot, oneShot); }
  void CercaVolumi();
  // These two do nothing unless `metodoRicercaVolumi` is Observer.
  void RegistraVolume(VolumeShaker& volume);
  void UnregistraVolume(VolumeShaker& volume);
  void Attiva();
  // Also moves the object back to its place.
  void Disattiva();

  void OnCreate() override;
  void OnEnable() override;
  void OnAfterFrame() override;

 private:
  float CalcolaIntensita(float deltaTime);
  float IntensitaVolumi(float deltaTime);
  void EstraiPunto();

  float timer = 0, timerRicerca = 0;
  Vec3 riposo, da, verso;
  Transient<std::vector<std::shared_ptr<OneShotShake>>> listaOneShot;
};

// Pops: grows for a moment and returns to its scale.
class Punch : public Component {
 public:
  bool onStart = false, onEnable = false;
  float scalaDaRaggiungere = 1.2f;
  float tempo = 0.2f;
  AnimationCurve curvaAnimazione{{0, 0, 0, 4}, {1, 0, -4, 0}};

  void Play();

  void OnEnable() override;
  void OnFirstFrame() override;

 private:
  void PrendiScala();

  // The scale on the first frame, or at the first punch if that comes earlier.
  Transient<std::optional<float>> scalaIniziale;
  Transient<TweenPtr> tweenPunch;
};
