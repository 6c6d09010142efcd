#pragma once

#include "engine/core/Event.h"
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
  Vec2Int dimensione{256, 256};
  Combine combina = PaintOver;
  // When there is an output to show.
  Event<const Picture&> eventoInizializzato;

  // An empty canvas.
  void Resetta();
  const Picture& Output() const { return output; }

  // These look at 32 x 32 pixels. The share of a colour, from 0 to 1.
  float PercentualeColore(Color colore, float tolleranza = 0.1f, bool ancheAlfa = false) const;
  // The mean of all pixels.
  Color PercentualeCanaleRGBA() const;

  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  template <class Look>
  void ForEachSample(Look look) const;

  Transient<Bitmap> painted;
  Picture output;
};
