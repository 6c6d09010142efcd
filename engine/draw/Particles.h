#pragma once

#include <vector>

#include "engine/draw/Drawable.h"

// Something between two values, drawn by lot for each particle.
struct Span {
  float min = 0, max = 0;

  constexpr Span(float both = 0) : min(both), max(both) {}
  constexpr Span(float min, float max) : min(min), max(max) {}
};

// What an effect looks like. Places and speeds are in units of the world, angles in degrees, times in seconds.
struct ParticleStyle {
  // One of each is drawn by lot; without colours the pictures keep their own.
  std::vector<Picture> pictures;
  std::vector<Color> colors;

  // How many there are at once when it begins, and how many more come each second.
  int burst = 14;
  float rate = 0;
  float duration = 0.6f;
  bool loops = false;

  // They begin somewhere in a circle of that radius, or on its edge.
  float radius = 0;
  bool fromEdge = false;
  // They fly apart around this direction, by half the spread to each side.
  float direction = 90;
  float spread = 360;
  Span speed{1.5f, 3};
  // The part of its speed that each loses per second, as paper does in the air.
  float drag = 2;
  float gravity = 0;

  Span life{0.4f, 0.7f};
  Span size{0.15f, 0.3f};
  // The part of its size that is left in the end.
  float endSize = 0;
  // From which part of its life on it fades.
  float fadesFrom = 0.6f;
  Span angle{0, 360};
  Span turning;
  // Turns about an axis in its plane, too, like falling paper.
  bool flutters = false;
  bool addsLight = false;
};

// A short effect of many small pictures. It moves with its object, and starts by itself whenever that is switched on.
// `color` multiplies with the colours of the style.
class Particles : public Drawable {
 public:
  explicit Particles(ParticleStyle style = {}) : style(std::move(style)) {}

  ParticleStyle style;
  bool startsByItself = true;

  // From the beginning, with all effects on the objects below. What is still in the air stays.
  void Play();
  // No more come; those in the air live on.
  void Stop();
  // Nothing of it is left to see.
  void Clear();
  // Until the last particle is gone.
  bool IsPlaying() const { return isEmitting || !particles->empty(); }
  // How long new ones come, and then live at most.
  float Duration() const { return style.duration; }

  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;
  void Draw(Painter& painter) const override;

 private:
  struct Particle {
    Vec2 place, velocity;
    float age, life;
    float size, angle, turning, flutter;
    int picture;
    Color color;
  };
  void Emit();

  Transient<std::vector<Particle>> particles;
  bool isEmitting = false;
  float time = 0;  // since it began
  float owed = 0;  // particles that the rate has earned, with a fraction
};

// The effects that several games share, in the colours of the app.
namespace Effects {

// Small round scraps that fly apart: a piece is taken, a tile disappears.
ParticleStyle Pop(Color color = Hex(0xFFC247));
// Stars that open and close around a place: something is right.
ParticleStyle Sparkle(Color color = Hex(0xFFC247));
// A ring that widens and fades: a touch, a landing.
ParticleStyle Ring(Color color = {});
// Soft clouds that rise a little: something lands, digs or vanishes.
ParticleStyle Puff(Color color = Hex(0xFFFCF5));
// Paper in all player colours that shoots up and flutters down. Only for a win.
ParticleStyle Confetti();

}  // namespace Effects
