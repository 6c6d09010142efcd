#include "Games/Separate/EchoTones/Tile.h"

namespace EchoTones {
namespace {

constexpr float RISE = 0.13f, HOLD = 0.27f, FALL = 0.1f;

}  // namespace

void Tile::Light(float mul, float bulge, std::shared_ptr<DualOscillator> newTone) {
  Rest();
  tone = std::move(newTone);
  image->picture = litPicture;
  image->color = Lerp(color, Color{}, GLOW);
  animation = Sequence(Object())
                  .ScaleTo(image->Object(), {bulge, bulge}, mul * RISE)
                  .Wait(mul * HOLD)
                  .Call([self = Ref(this)] { self->GoOut(); })
                  .ScaleTo(image->Object(), {1, 1}, mul * FALL);
}

void Tile::Rest() {
  animation.Kill();
  GoOut();
  image->Object().SetLocalScale(1);
}

void Tile::GoOut() {
  // The tile must forget its tone, as the oscillator is reused for another one when it is silent.
  if (auto ended = std::exchange(tone, nullptr)) ended->Stop();
  image->picture = restPicture;
  image->color = color;
}

}  // namespace EchoTones
