/*
 * Collects a camera's pictures on a canvas by drawing each new one over what is already there.
 * Inizializza settles the size, gives the camera its target if asked to, creates and clears the
 * canvas and then announces it; after that, OnFrame adds to it. The measures don't read the canvas
 * itself but a small copy of it, so their precision depends on risoluzioneControlliPercentuale.
 */
#include "BrenvikFramework/effects/CameraDrawTexture.h"

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/draw/Screen.h"

using namespace BrenvikFramework;

void CameraDrawTexture::OnFirstFrame() {
  if (onStart) Inizializza();
}

Vec2Int CameraDrawTexture::FindSize() const {
  if (!creaAtRuntime) return telecameraCheDisegna->target.texture->Size();
  if (!dimensioneMassima && !limitaDimensioneMassimaPerDevice) return dimensione;
  float aspect = telecameraCheDisegna->Aspect();
  // With dimensioneMassima at 512 and a view of aspect 0.5 the result is 256 x 512. Without it,
  // 1024 x 1024 on a screen of 500 x 1000 becomes 1000 x 1000. The shorter side never falls below
  // 1.
  float shape = dimensioneMassima ? aspect : float(dimensione.x) / float(dimensione.y);
  int longer = dimensioneMassima.value_or(std::max(dimensione.x, dimensione.y));
  Vec2 screen = Screen::Get().Size();
  if (limitaDimensioneMassimaPerDevice) longer = std::min(longer, int(aspect > 1 ? screen.x : screen.y));
  if (shape > 1) return {longer, std::max(int(float(longer) / shape), 1)};
  return {std::max(int(float(longer) * shape), 1), longer};
}

void CameraDrawTexture::ResizeQuadTexture() {
  if (!quadTela || !telecameraCheDisegna) return;
  float height = quadTela->LocalScale().y;
  quadTela->SetLocalScale({height * telecameraCheDisegna->Aspect(), height, 1});
}

void CameraDrawTexture::Inizializza(int width, int height) {
  dimensione = {width, height};
  Inizializza();
}

void CameraDrawTexture::Inizializza() {
  if (!telecameraCheDisegna || (!creaAtRuntime && !telecameraCheDisegna->target)) {
    return EngineLog::Warning("CameraDrawTexture: there is no camera to draw, or no picture for it to draw into");
  }
  if (dimensioneMassima) ResizeQuadTexture();
  // Replaces the requested size, so a later call starts from the reduced one.
  dimensione = FindSize();
  if (creaAtRuntime) {
    telecameraCheDisegna->target = MakeCameraTarget(dimensione);
    telecameraCheDisegna->target.texture->filter = modalitaFiltro;
  }
  *output = MakeCameraTarget(dimensione);
  output->texture->filter = modalitaFiltroOutput;
  Resetta();
  // Raised after the canvas has been made and cleared, so listeners can show it straight away.
  eventoInizializzato.Raise(*output);
  // Cleared again in the next frame, as the output may have copied the camera's picture before the camera drew into it.
  InvokeNextFrame(*this, [self = Ref(this)] { self->Resetta(); });
}

void CameraDrawTexture::Resetta() {
  if (*output && Window::Current()) Clear(*output);
}

void CameraDrawTexture::OnFrame() {
  if (!telecameraCheDisegna || !*output || !Window::Current()) return;
  // The canvas isn't cleared first, which is what makes the strokes stay.
  if (const Picture& seen = telecameraCheDisegna->target) DrawOver(*output, seen);
}

void CameraDrawTexture::OnDestroy() {
  // Takes back just the target made here; a picture that the camera already had is left to it.
  if (creaAtRuntime && telecameraCheDisegna && *output) telecameraCheDisegna->target = {};
}

std::vector<Color32> CameraDrawTexture::CopiaRenderTextureInTextureControllo() const {
  auto [columns, rows] = risoluzioneControlliPercentuale;
  std::vector<Color32> pixels(std::size_t(columns) * rows);
  if (!*output || !Window::Current()) return pixels;
  Picture few = MakeCameraTarget(risoluzioneControlliPercentuale);
  // The canvas may be transparent in places, so the copy needs a clean ground before it is drawn
  // on.
  Clear(few);
  DrawOver(few, *output);
  std::ranges::transform(ReadPixels(few).pixels, pixels.begin(), [](std::uint32_t pixel) {
    // The lowest byte comes first: 0x80FF0010 gives 16, 0, 255 and 128.
    auto byte = [&](int shift) { return std::uint8_t(pixel >> shift); };
    return Color32{byte(0), byte(8), byte(16), byte(24)};
  });
  return pixels;
}

float CameraDrawTexture::AverageColor(std::span<const Color32> pixels) {
  float sum = 0;
  // Alpha is left out: 30, 60 and 90 count as 60.
  for (Color32 pixel : pixels) sum += float(pixel.r + pixel.g + pixel.b) / 3;
  return sum / float(pixels.size());
}

float CameraDrawTexture::PercentualeColore(Color colore, float tolleranza, bool ancheAlfa) const {
  std::vector<Color32> pixels = CopiaRenderTextureInTextureControllo();
  auto isAlike = [&](Color32 pixel) { return IsUguale(ToColor(pixel), colore, tolleranza, ancheAlfa); };
  return float(std::ranges::count_if(pixels, isAlike)) / float(pixels.size());
}

Color CameraDrawTexture::PercentualeCanaleRGBA() const {
  Color mean;
  float count = 0;
  // A running mean: the first pixel has weight 1 and replaces the initial colour, the second has
  // 1/2, the third 1/3. Values of 1, 0 and 0 give 1, 0.5 and 0.333.
  for (Color32 pixel : CopiaRenderTextureInTextureControllo()) mean = Lerp(mean, ToColor(pixel), 1 / ++count);
  return mean;
}

float CameraDrawTexture::PercentualeNero() const { return AverageColor(CopiaRenderTextureInTextureControllo()) / 255; }
