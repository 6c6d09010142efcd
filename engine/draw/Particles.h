#pragma once

#include <vector>

#include "engine/draw/Drawable.h"

// A range from which a random value is chosen for each particle.
struct Span {
  float min = 0, max = 0;

  constexpr Span(float both = 0) : min(both), max(both) {}
  constexpr Span(float min, float max) : min(min), max(max) {}
};

// The looks of an effect. Distances and speeds are in world units, angles in degrees, times in seconds.
struct ParticleStyle {
  // A random one of each is used for every particle. Without colours the pictures keep their own.
  std::vector<Picture> pictures;
  std::vector<Color> colors;

  // The number of particles at the start, and how many are added per second.
  int burst = 14;
  float rate = 0;
  float duration = 0.6f;
  bool loops = false;

  // They start anywhere in a circle of this radius, or on its edge.
  float radius = 0;
  bool fromEdge = false;
  // They fly in this direction, give or take half the spread.
  float direction = 90;
  float spread = 360;
  Span speed{1.5f, 3};
  // How strongly the air slows them down, like paper: after a second, e^-drag of the speed is left.
  float drag = 2;
  float gravity = 0;

  Span life{0.4f, 0.7f};
  Span size{0.15f, 0.3f};
  // The size at the end, relative to that at the start.
  float endSize = 0;
  // The fraction of the lifetime after which a particle starts to fade.
  float fadesFrom = 0.6f;
  Span angle{0, 360};
  Span turning;
  // Also rotates out of the plane, like falling paper.
  bool flutters = false;
  bool addsLight = false;
};

// A short effect of many small pictures. It moves with its object and, unless `startsByItself` is false, starts
// whenever that is activated. `color` is multiplied with the colours of the style.
class Particles : public Drawable {
 public:
  explicit Particles(ParticleStyle style = {}) : style(std::move(style)) {}

  ParticleStyle style;
  bool startsByItself = true;

  // Starts this effect and those of all active objects below from the beginning. Existing particles stay.
  void Play();
  // Ends this effect and those of all active objects below: they add no more particles, but existing ones stay until
  // their time is over.
  void Stop();
  // Ends this effect and those of all objects below, and removes their particles.
  void Clear();
  // True until the last particle is gone.
  bool IsPlaying() const { return isEmitting || !particles->empty(); }
  // The time for which new particles are added. The last ones are visible for longer.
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
  float time = 0;  // since it last started
  float owed = 0;  // particles that are due by now, with a fraction
};

// Effects that several games share, in the colours of the app.
namespace Effects {

// Small rounded scraps that fly apart, for when a piece is taken or a tile disappears.
ParticleStyle Pop(Color color = Hex(0xFFC247));
// Stars that fly outwards around a point and shrink, for when something is right.
ParticleStyle Sparkle(Color color = Hex(0xFFC247));
// A ring that widens and fades, for a touch or a landing.
ParticleStyle Ring(Color color = {});
// Soft clouds that rise a little, for when something lands, digs or vanishes.
ParticleStyle Puff(Color color = Hex(0xFFFCF5));
// Paper in all player colours that shoots up and flutters down. Only for a win.
ParticleStyle Confetti();

}  // namespace Effects
