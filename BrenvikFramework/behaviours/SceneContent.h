#pragma once

#include "BrenvikFramework/CurvaBezier.h"
#include "BrenvikFramework/Singleton.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "BrenvikFramework/helpers/PlatformHelpers.h"
#include "engine/draw/Line.h"

// Small components with which a scene completes itself when it begins.

class AttivaSePlatform : public Component {
 public:
  RuntimePlatform attivaSe = RuntimePlatform::Android;

  void OnFirstFrame() override { Object().SetActive(attivaSe == RUNNING_PLATFORM); }
};

class DisattivaSePlatform : public Component {
 public:
  RuntimePlatform disattivaSe = RuntimePlatform::IPhonePlayer;

  void OnFirstFrame() override {
    if (disattivaSe == RUNNING_PLATFORM) Object().SetActive(false);
  }
};

// Writes a text in the player's language into the text of its object.
class Traduzione_UI : public Component {
 public:
  StringaTradotta assetTraduzione = InEveryLanguage("");
  // Its own texts, in any languages, for when `assetTraduzione` is empty or not used.
  std::vector<Traduzione> listaTraduzioni;
  bool usaStringaGlobale = true;
  bool toUpperCase = false;
  // A code such as "it" that replaces the device's language.
  std::string lingua;

  void Traduci();
  void SetText(const Traduzione& traduzione) const;
  void OnFirstFrame() override { Traduci(); }
};

// The language for a preview of the texts. The app itself never reads it.
class SimulaLinguaggio : public Singleton<SimulaLinguaggio> {
 public:
  std::string lingua = "en";
};

// Makes a copy of the template "CrossPromotion", and can destroy it again.
class IstanziaRisorsa : public Component {
 public:
  Ref<SceneObject> oggettoIstanziato;

  void Istanzia();
  void Distruggi();
};

// Draws a path as a line.
class BezierRenderer : public Component {
 public:
  CurvaBezier curva;
  int risoluzioneLinea = 30;
  // The line of its own object unless set.
  Ref<Line> lineRenderer;
  bool onStart = true;
  // Draws it again in every frame, for a path that moves.
  bool onUpdate = true;

  void Disegna();
  void OnFirstFrame() override {
    if (onStart) Disegna();
  }
  void OnAfterFrame() override {
    if (onUpdate) Disegna();
  }
};
