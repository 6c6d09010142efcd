#pragma once

#include <optional>
#include <span>

#include "BrenvikFramework/helpers/ColorHelpers.h"
#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Texture.h"

// Accumulates what a camera sees, like paint on a canvas, and measures how much of it is covered: for painting and
// scratching.
class CameraDrawTexture : public Component {
 public:
  // Its background should be transparent.
  Ref<Camera> telecameraCheDisegna;
  // Gives the camera a picture to draw into. Otherwise it must already have one, whose size is used.
  bool creaAtRuntime = true;
  bool onStart = true;
  // In pixels. If `limitaDimensioneMassimaPerDevice` is set, it is no larger than the screen.
  Vec2Int dimensione{1024, 1024};
  bool limitaDimensioneMassimaPerDevice = true;
  // The longer side, in pixels. When set, the canvas and the object that shows it take the aspect ratio of the camera's
  // view.
  std::optional<int> dimensioneMassima;
  Ref<SceneObject> quadTela;
  // The resolution at which the measures below read the canvas.
  Vec2Int risoluzioneControlliPercentuale{32, 32};
  Texture::Filter modalitaFiltro = Texture::Filter::Bilinear, modalitaFiltroOutput = Texture::Filter::Bilinear;
  // Raised when there is an output to show.
  Event<const Picture&> eventoInizializzato;

  void Inizializza();
  void Inizializza(int width, int height);
  // Clears the canvas.
  void Resetta();
  // Gives the object that shows the canvas the shape of the camera's view.
  void ResizeQuadTexture();
  const Picture& Output() const { return *output; }

  // ---- Measures ----

  // The canvas, scaled down to a few pixels; transparent ones until there is an output. Only these are read back from
  // the graphics card.
  std::vector<Color32> CopiaRenderTextureInTextureControllo() const;
  // The average brightness, up to 255.
  static float AverageColor(std::span<const Color32> pixels);
  // The share of the canvas that has this colour, from 0 to 1.
  float PercentualeColore(Color colore, float tolleranza = 0.1f, bool ancheAlfa = false) const;
  // The mean of all pixels.
  Color PercentualeCanaleRGBA() const;
  // 0 when all is black, 1 when all is white.
  float PercentualeNero() const;

  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  Vec2Int FindSize() const;

  Transient<Picture> output;
};
