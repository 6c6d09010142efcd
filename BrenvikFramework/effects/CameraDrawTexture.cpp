#include "BrenvikFramework/effects/CameraDrawTexture.h"

#include "BrenvikFramework/helpers/ColorHelpers.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"

using namespace BrenvikFramework;

std::uint32_t CameraDrawTexture::PaintOver(std::uint32_t seen, std::uint32_t present) {
  std::uint32_t clear = 255 - (seen >> 24), result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    std::uint32_t channel = (seen >> shift & 255) + (present >> shift & 255) * clear / 255;
    result |= std::min(channel, 255u) << shift;
  }
  return result;
}

void CameraDrawTexture::OnFirstFrame() {
  if (onStart) Inizializza();
}

Vec2Int CameraDrawTexture::FindSize() const {
  float aspect = telecameraCheDisegna->Aspect();
  float shape = dimensioneMassima ? aspect : float(dimensione.x) / float(dimensione.y);
  int longer = dimensioneMassima.value_or(std::max(dimensione.x, dimensione.y));
  Vec2 screen = Screen::Get().Size();
  if (limitaDimensioneMassimaPerDevice) longer = std::min(longer, int(aspect > 1 ? screen.x : screen.y));
  if (shape > 1) return {longer, std::max(int(float(longer) / shape), 1)};
  return {std::max(int(float(longer) * shape), 1), longer};
}

void CameraDrawTexture::Inizializza() {
  if (dimensioneMassima && quadTela) {
    float height = quadTela->LocalScale().y;
    quadTela->SetLocalScale({height * telecameraCheDisegna->Aspect(), height, 1});
  }
  dimensione = FindSize();
  telecameraCheDisegna->target = MakeCameraTarget(dimensione);
  Resetta();
  output = MakePicture(*painted);
  eventoInizializzato.Raise(output);
}

void CameraDrawTexture::Resetta() {
  *painted = {dimensione.x, dimensione.y, std::vector<std::uint32_t>(std::size_t(dimensione.x) * dimensione.y)};
}

void CameraDrawTexture::OnFrame() {
  if (!telecameraCheDisegna || painted->pixels.empty() || !Window::Current()) return;
  Bitmap seen = ReadPixels(telecameraCheDisegna->target);
  std::ranges::transform(seen.pixels, painted->pixels, painted->pixels.begin(), combina);
  output.texture->Update({int(output.area.x), int(output.area.y)}, *painted);
}

std::vector<Color> CameraDrawTexture::Samples() const {
  auto [columns, rows] = risoluzioneControlliPercentuale;
  std::vector<Color> samples;
  for (int y = 0; y < rows; ++y) {
    for (int x = 0; x < columns; ++x) {
      std::uint32_t pixel = painted->At(x * dimensione.x / columns, y * dimensione.y / rows);
      auto byte = [&](int shift) { return std::uint8_t(pixel >> shift); };
      samples.push_back(ToColor(Color32{byte(0), byte(8), byte(16), byte(24)}));
    }
  }
  return samples;
}

float CameraDrawTexture::PercentualeColore(Color colore, float tolleranza, bool ancheAlfa) const {
  std::vector<Color> samples = Samples();
  auto alike = std::ranges::count_if(samples, [&](Color c) { return IsUguale(c, colore, tolleranza, ancheAlfa); });
  return float(alike) / float(samples.size());
}

Color CameraDrawTexture::PercentualeCanaleRGBA() const {
  Color mean;
  float count = 0;
  for (Color sample : Samples()) mean = Lerp(mean, sample, 1 / ++count);
  return mean;
}

float CameraDrawTexture::PercentualeNero() const {
  Color mean = PercentualeCanaleRGBA();
  return (mean.r + mean.g + mean.b) / 3;
}
