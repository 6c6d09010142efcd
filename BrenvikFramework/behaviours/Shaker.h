#pragma once

#include "BrenvikFramework/BrenvikTween.h"

// Makes a shaker tremble that comes near it.
class VolumeShaker : public Component {
 public:
  float intensitaAlCentro = 0.5f;
  // Over the distance as a part of the radius.
  AnimationCurve curvaFalloff{{0, 1}, {1, 0, -2, 2}};
  float raggio = 10;

  // What it adds at a point of the world.
  float IntensitaA(Vec3 punto) const;
  static const std::vector<VolumeShaker*>& Attivi() { return attivi; }

  void OnEnable() override { attivi.push_back(this); }
  void OnDisable() override { std::erase(attivi, this); }

 private:
  static inline std::vector<VolumeShaker*> attivi;
};

// Makes its object tremble about its place: always, near the volumes of the scene, or for a moment. To shake a camera
// it belongs on a parent of it.
class Shaker : public Component {
 public:
  // How far it goes on each axis at full intensity.
  Vec3 modificatoreIntensita{1, 1, 1};
  // Seconds from one point to the next.
  float tempoMovimento = 0.01f;
  AnimationCurve curvaMovimento{{0, 0, 2, 2}, {1, 1}};
  // From 0 to 1.
  float intensitaCostante = 0;
  bool usaVolumi = false;

  // Adds to what there is; the curve runs over its time.
  void OneShot(float intensita = 0.5f, float tempo = 0.15f,
               AnimationCurve curva = CurvaAnimazione::LogaritmicaInversa());
  void Attiva();
  // Back to its place.
  void Disattiva();

  void OnCreate() override;
  void OnAfterFrame() override;

 private:
  struct Scossa {
    float intensita, tempo;
    AnimationCurve curva;
    float trascorso = 0;
  };
  float Intensita(float deltaTime);

  bool attivo = true;
  float timer = 0;
  Vec3 riposo, da, verso;
  Transient<std::vector<Scossa>> scosse;
};

// Pops: grows for a moment and is itself again.
class Punch : public Component {
 public:
  bool onStart = false, onEnable = false;
  float scalaDaRaggiungere = 1.2f;
  float tempo = 0.2f;
  AnimationCurve curvaAnimazione{{0, 0, 0, 4}, {1, 0, -4, 0}};

  void Play();

  void OnCreate() override { scalaIniziale = Object().LocalScale().z; }
  void OnEnable() override;
  void OnFirstFrame() override;

 private:
  float scalaIniziale = 1;
  Transient<TweenPtr> tweenPunch;
};
