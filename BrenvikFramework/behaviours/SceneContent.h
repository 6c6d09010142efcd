#pragma once

#include "BrenvikFramework/CurvaBezier.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/draw/Line.h"

// Small components that a scene uses to finish itself when it begins.

// Which phones the app runs on. Computers count as the first.
enum class RuntimePlatform { Android, IPhonePlayer };
constexpr RuntimePlatform RUNNING_PLATFORM = RuntimePlatform::Android;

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
  StringaTradotta assetTraduzione;
  bool toUpperCase = false;

  void Traduci();
  void OnFirstFrame() override { Traduci(); }
};

// Draws a path as the line of its object.
class BezierRenderer : public Component {
 public:
  CurvaBezier curva;
  int risoluzioneLinea = 30;
  // Draws it again in every frame, for a path that moves.
  bool onUpdate = true;

  void Disegna();
  void OnFirstFrame() override { Disegna(); }
  void OnAfterFrame() override {
    if (onUpdate) Disegna();
  }
};
