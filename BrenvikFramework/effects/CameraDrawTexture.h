#pragma once

#include <optional>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Window.h"

// Keeps what a camera has seen, like paint on a canvas, and measures how much of it is covered: for painting and
// scratching.
class CameraDrawTexture : public Component {
 public:
  // What becomes of a pixel, from the one that the camera sees now and what was there. Pixels are 0xAABBGGRR with their
  // colours multiplied with the opacity.
  using Combine = std::uint32_t (*)(std::uint32_t seen, std::uint32_t present);
  static std::uint32_t PaintOver(std::uint32_t seen, std::uint32_t present);

  // Its background should be clear. It draws into nothing else from now on.
  Ref<Camera> telecameraCheDisegna;
  bool onStart = true;
  // In pixels, but no larger than the screen.
  Vec2Int dimensione{1024, 1024};
  bool limitaDimensioneMassimaPerDevice = true;
  // The longer side; with one set, the canvas and the object that shows it take the shape of the camera's view.
  std::optional<int> dimensioneMassima;
  Ref<SceneObject> quadTela;
  // How many pixels the measures look at.
  Vec2Int risoluzioneControlliPercentuale{32, 32};
  Combine combina = PaintOver;
  // When there is an output to show.
  Event<const Picture&> eventoInizializzato;

  void Inizializza();
  // An empty canvas.
  void Resetta();
  const Picture& Output() const { return output; }

  // The share of a colour, from 0 to 1.
  float PercentualeColore(Color colore, float tolleranza = 0.1f, bool ancheAlfa = false) const;
  // The mean of all pixels.
  Color PercentualeCanaleRGBA() const;
  // 0 when all is black, 1 when all is white.
  float PercentualeNero() const;

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  Vec2Int FindSize() const;
  std::vector<Color> Samples() const;

  Transient<Bitmap> painted;
  Picture output;
};
