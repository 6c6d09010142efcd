/*
 * Simulates and draws bursts of short-lived pictures. Emit settles all random properties of a
 * particle at its birth, OnFrame ages, moves and removes particles before it adds new ones, and
 * Draw derives size and opacity from the age alone. `isEmitting` covers only the adding, so an
 * effect goes on until its last particle has expired.
 */
#include "engine/draw/Particles.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/core/SceneObject.h"

namespace {

constexpr float DEGREES = std::numbers::pi_v<float> / 180;

// A separate generator, so that effects don't change the random numbers of the games.
Random& Lot() {
  static Random random(1);
  return random;
}

float Pick(Span span) { return Lot().Range(span.min, span.max); }

// 0 degrees leads right and 90 leads up, as y grows upwards.
Vec2 Towards(float degrees) { return {std::cos(degrees * DEGREES), std::sin(degrees * DEGREES)}; }

}  // namespace

void Particles::Play() {
  for (Particles* effect : Object().GetAllInChildren<Particles>()) {
    effect->isEmitting = true;
    // Dropping the fraction in `owed` makes the rate start afresh. The burst is added at once, not
    // in the next OnFrame.
    effect->time = effect->owed = 0;
    for (int i = 0; i < effect->style.burst; ++i) effect->Emit();
  }
}

void Particles::Stop() {
  for (Particles* effect : Object().GetAllInChildren<Particles>()) effect->isEmitting = false;
}

void Particles::Clear() {
  for (Particles* effect : Object().GetAllInChildren<Particles>(Search::All)) {
    effect->isEmitting = false;
    effect->particles->clear();
  }
}

void Particles::Emit() {
  // Also guarantees that the random index below has at least one picture to choose from.
  if (style.pictures.empty()) return;
  // Stays at unit scale until it is multiplied by the radius below, so on the edge its angle is
  // usable even if the radius is 0.
  Vec2 place = style.fromEdge ? Towards(Pick({0, 360})) : Lot().InsideUnitCircle();
  // If every direction is allowed, particles that start on the edge fly away from the centre.
  float direction = style.fromEdge && style.spread >= 360
                        ? place.Angle()
                        : style.direction + Pick({-style.spread / 2, style.spread / 2});
  Color look = style.colors.empty() ? Color{} : Lot().Element(style.colors);
  particles->push_back({place * style.radius, Towards(direction) * Pick(style.speed), 0, Pick(style.life),
                        Pick(style.size), Pick(style.angle), Pick(style.turning), style.flutters ? Pick({0, 360}) : 0,
                        Lot().Below(int(style.pictures.size())), look});
}

void Particles::OnEnable() {
  // Otherwise only Play starts it. Unlike Play, this doesn't reach the effects of objects below.
  if (!startsByItself) return;
  isEmitting = true;
  time = owed = 0;
  for (int i = 0; i < style.burst; ++i) Emit();
}

void Particles::OnDisable() {
  isEmitting = false;
  particles->clear();
}

void Particles::OnFrame() {
  if (!IsPlaying()) return;
  float step = Clock::Get().DeltaTime();
  // The exponential makes the drag independent of the frame rate: with a drag of 2, two steps of
  // 0.05 s keep e^-0.1 twice, the same as e^-0.2 for one step of 0.1 s.
  float kept = std::exp(-style.drag * step);
  for (Particle& p : *particles) {
    p.age += step;
    p.velocity = p.velocity * kept - Vec2{0, style.gravity * step};
    p.place += p.velocity * step;
    p.angle += p.turning * step;
    if (style.flutters) p.flutter += 540 * step;
  }
  // Comes before new particles are added, so those have age 0 when they are first drawn.
  std::erase_if(*particles, [](const Particle& p) { return p.age >= p.life; });

  if (!isEmitting) return;
  time += step;
  // The fraction is carried over: at a rate of 30, a step of 0.05 s owes 1.5, which adds one
  // particle and keeps 0.5.
  owed += style.rate * step;
  for (; owed >= 1; --owed) Emit();
  if (time < style.duration) return;
  if (style.loops) {
    // Keeps the excess so that loops don't drift: 0.65 s with a duration of 0.6 continues at 0.05.
    // After a very long frame, the missed bursts follow one per frame.
    time -= style.duration;
    for (int i = 0; i < style.burst; ++i) Emit();
  } else {
    isEmitting = false;
  }
}

void Particles::Draw(Painter& painter) const {
  if (style.addsLight) painter.SetBlend(Blend::Additive);
  for (const Particle& p : *particles) {
    // The index was chosen in Emit, so `style.pictures` must not get shorter while particles
    // exist.
    const Picture& picture = style.pictures[p.picture];
    float t = p.age / p.life;
    float longer = std::max(picture.size.x, picture.size.y);
    // `p.size` is the longer side: 40 x 20 at size 0.3 becomes 0.3 x 0.15. The squared time delays
    // the change, so with an end size of 0, three quarters are left at half the lifetime.
    Vec2 size = picture.size / longer * (p.size * Lerp(1, style.endSize, t * t));
    if (style.flutters) size.y *= std::cos(p.flutter * DEGREES);
    Color look = p.color * color;
    // Falls from 1 to 0: with a start at 0.6, half is left at 0.8. As `t` stays below 1, a start
    // at 1 never divides by zero.
    if (t > style.fadesFrom) look.a *= (1 - t) / (1 - style.fadesFrom);
    painter.DrawTurned(picture, p.place, size, p.angle, look);
  }
}

// ---- Shared effects ----

ParticleStyle Effects::Pop(Color color) {
  ParticleStyle style;
  style.pictures = {FindPicture("art/shared/circle"), FindPicture("art/shared/square")};
  style.colors = {color, color.Darker(0.8f), Hex(0xFFFCF5)};
  return style;
}

ParticleStyle Effects::Sparkle(Color color) {
  ParticleStyle style;
  style.pictures = {FindPicture("art/shared/spark"), FindPicture("art/shared/star")};
  style.colors = {color, Hex(0xFFFCF5)};
  style.burst = 10;
  style.radius = 0.5f;
  // With the default spread of 360, Emit sends each particle straight away from the centre.
  style.fromEdge = true;
  style.speed = {0.4f, 1.4f};
  style.size = {0.2f, 0.45f};
  style.angle = {-15, 15};
  style.turning = {-60, 60};
  return style;
}

ParticleStyle Effects::Ring(Color color) {
  ParticleStyle style;
  style.pictures = {FindPicture("art/shared/ring")};
  style.colors = {color};
  style.burst = 1;
  style.speed = 0;
  style.life = 0.4f;
  style.size = 0.4f;
  // The ring stays in place and widens from 0.4 to 1.6 units, slowly at first.
  style.endSize = 4;
  style.fadesFrom = 0;
  return style;
}

ParticleStyle Effects::Puff(Color color) {
  ParticleStyle style;
  style.pictures = {FindPicture("art/shared/puff")};
  style.colors = {color};
  style.burst = 10;
  style.radius = 0.2f;
  style.speed = {0.5f, 1.5f};
  // Negative, so it lifts the clouds.
  style.gravity = -1;
  style.size = {0.3f, 0.5f};
  style.endSize = 1.3f;
  style.fadesFrom = 0.2f;
  return style;
}

ParticleStyle Effects::Confetti() {
  ParticleStyle style;
  for (const char* piece : {"strip", "square", "triangle", "dot"}) {
    style.pictures.push_back(FindPicture(std::string("kit/confetti-") + piece));
  }
  style.colors = {Hex(0xF4674F), Hex(0x4597E5), Hex(0x58B96B), Hex(0xFFCF4D),
                  Hex(0xA385E5), Hex(0xF9973B), Hex(0x2FA39B), Hex(0xF7A3CB)};
  style.burst = 70;
  style.radius = 0.3f;
  // Around the default direction of 90, this gives angles from 35 to 145 degrees.
  style.spread = 110;
  style.speed = {4, 14};
  // Together with the gravity, this limits the fall to about 6 / 1.8 = 3.3 units per second.
  style.drag = 1.8f;
  style.gravity = 6;
  style.life = {1.6f, 2.6f};
  style.size = {0.18f, 0.32f};
  style.endSize = 1;
  style.fadesFrom = 0.8f;
  style.turning = {-200, 200};
  style.flutters = true;
  return style;
}
