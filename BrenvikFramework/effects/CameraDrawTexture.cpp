#include "BrenvikFramework/effects/CameraDrawTexture.h"

#include "engine/draw/Texture.h"

namespace {

constexpr int SAMPLES = 32;

Color ToColor(std::uint32_t pixel) {
  auto channel = [&](int shift) { return float(pixel >> shift & 255) / 255; };
  return {channel(0), channel(8), channel(16), channel(24)};
}

}  // namespace

std::uint32_t CameraDrawTexture::PaintOver(std::uint32_t seen, std::uint32_t present) {
  std::uint32_t clear = 255 - (seen >> 24), result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    std::uint32_t channel = (seen >> shift & 255) + (present >> shift & 255) * clear / 255;
    result |= std::min(channel, 255u) << shift;
  }
  return result;
}

void CameraDrawTexture::OnFirstFrame() {
  telecameraCheDisegna->target = MakeCameraTarget(dimensione);
  Resetta();
  output = MakePicture(*painted);
  eventoInizializzato.Raise(output);
}

void CameraDrawTexture::Resetta() {
  *painted = {dimensione.x, dimensione.y, std::vector<std::uint32_t>(std::size_t(dimensione.x) * dimensione.y)};
}

void CameraDrawTexture::OnFrame() {
  if (!telecameraCheDisegna || !Window::Current()) return;
  Bitmap seen = ReadPixels(telecameraCheDisegna->target);
  std::ranges::transform(seen.pixels, painted->pixels, painted->pixels.begin(), combina);
  output.texture->Update({int(output.area.x), int(output.area.y)}, *painted);
}

template <class Look>
void CameraDrawTexture::ForEachSample(Look look) const {
  for (int y = 0; y < SAMPLES; ++y) {
    for (int x = 0; x < SAMPLES; ++x) {
      look(ToColor(painted->At(x * dimensione.x / SAMPLES, y * dimensione.y / SAMPLES)));
    }
  }
}

float CameraDrawTexture::PercentualeColore(Color colore, float tolleranza, bool ancheAlfa) const {
  int alike = 0;
  ForEachSample([&](Color pixel) {
    auto isNear = [&](float a, float b) { return std::abs(a - b) <= tolleranza; };
    bool isAlike = isNear(pixel.r, colore.r) && isNear(pixel.g, colore.g) && isNear(pixel.b, colore.b);
    alike += isAlike && (!ancheAlfa || isNear(pixel.a, colore.a));
  });
  return float(alike) / (SAMPLES * SAMPLES);
}

Color CameraDrawTexture::PercentualeCanaleRGBA() const {
  Color mean{0, 0, 0, 0};
  constexpr float SHARE = 1.f / (SAMPLES * SAMPLES);
  ForEachSample([&](Color pixel) {
    mean = {mean.r + pixel.r * SHARE, mean.g + pixel.g * SHARE, mean.b + pixel.b * SHARE, mean.a + pixel.a * SHARE};
  });
  return mean;
}
