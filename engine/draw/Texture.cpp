#include "engine/draw/Texture.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <semaphore>
#include <thread>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/EngineLog.h"

namespace {

constexpr std::uint32_t ALPHA = 0xFF000000;

// The fixed textures that are loaded or being loaded.
std::vector<Texture*> loaded;

// How often the smallest version of a texture was halved.
constexpr int SMALLER_VERSIONS = 2;
// Makes OpenGL prefer the sharper of two versions.
constexpr float BIAS = -0.4f;

// The largest version that is needed at this many texels per pixel, as the number of times that it is halved.
int HalvingsFor(float texelsPerPixel, bool isThere) {
  // From this many texels per pixel on, half the size is enough, as there is still nearly one texel per pixel.
  constexpr float HALF_IS_ENOUGH = 1.7f;
  // Pictures that only swell for a moment don't need another version.
  constexpr float TOLERANCE = 0.9f;
  return texelsPerPixel >= HALF_IS_ENOUGH * (isThere ? TOLERANCE : 1) ? 1 : 0;
}

// For renderers that can't blend premultiplied colours. They interpolate between texels as if both were opaque, so
// transparent texels get the colour of the visible ones around them. Otherwise edges would be dark.
void DivideByAlpha(Bitmap& bitmap) {
  const std::vector<std::uint32_t> premultiplied = bitmap.pixels;
  int count = int(premultiplied.size());
  for (int i = 0; i < count; ++i) {
    if (premultiplied[i] >= ALPHA) continue;
    std::uint32_t red = 0, green = 0, blue = 0, alpha = 0;
    for (int place : {i, i - 1, i + 1, i - bitmap.width, i + bitmap.width}) {
      if (place < 0 || place >= count) continue;
      std::uint32_t texel = premultiplied[place];
      red += texel & 255;
      green += texel >> 8 & 255;
      blue += texel >> 16 & 255;
      alpha += texel >> 24;
    }
    if (alpha == 0) continue;
    auto part = [&](std::uint32_t sum) { return std::min(sum * 255 / alpha, 255u); };
    bitmap.pixels[i] = part(red) | part(green) << 8 | part(blue) << 16 | (premultiplied[i] & ALPHA);
  }
}

// Each texel is the average of four.
Bitmap Halved(const Bitmap& full) {
  Bitmap half{std::max(full.width / 2, 1), std::max(full.height / 2, 1), {}};
  half.pixels.reserve(std::size_t(half.width) * half.height);
  constexpr std::uint32_t EVEN = 0x00FF00FF, HALF = 0x00020002;
  for (int y = 0; y < half.height; ++y) {
    const std::uint32_t* upper = &full.pixels[std::size_t(y) * 2 * full.width];
    const std::uint32_t* lower = upper + full.width;
    for (int x = 0; x < half.width; ++x, upper += 2, lower += 2) {
      // One number holds the sums of red and blue, the other those of green and opacity.
      std::uint32_t even = (upper[0] & EVEN) + (upper[1] & EVEN) + (lower[0] & EVEN) + (lower[1] & EVEN);
      std::uint32_t odd =
          (upper[0] >> 8 & EVEN) + (upper[1] >> 8 & EVEN) + (lower[0] >> 8 & EVEN) + (lower[1] >> 8 & EVEN);
      half.pixels.push_back((((even + HALF) >> 2) & EVEN) | ((((odd + HALF) >> 2) & EVEN) << 8));
    }
  }
  return half;
}

// Limits how many textures are unpacked at once, as that takes memory and could occupy all processors.
class WorkPlace {
 public:
  WorkPlace() { places.acquire(); }
  ~WorkPlace() { places.release(); }
  WorkPlace(const WorkPlace&) = delete;

 private:
  static inline std::counting_semaphore<2> places{2};
};

}  // namespace

Texture::~Texture() { Free(); }

std::uint64_t Texture::NextNumber() {
  static std::uint64_t last = 0;
  return ++last;
}

// ---- Which are in memory ----

void Texture::Need(float texelsPerPixel) {
  lastSeen = Clock::Get().RealTime();
  Window& now = *Window::Current();
  if (kind != Kind::Fixed) return;
  bool isThere = IsInMemory();
  int halvings = now.UsesOpenGl() ? HalvingsFor(texelsPerPixel, isThere) : 0;
  if (isThere && largest <= halvings) return;
  // If the window is visible, the smaller version is shown first, as it is nearly ready.
  if (unpacking.valid() && now.isWatched) return;
  largest = halvings;
  int smallest = now.UsesOpenGl() ? SMALLER_VERSIONS : 0;
  unpacking = std::async(std::launch::async, Unpack, source, size, largest, smallest, !now.Premultiplies()).share();
  if (!std::ranges::count(loaded, this)) loaded.push_back(this);
}

const Bitmap* Texture::Unpacked(float texelsPerPixel) const {
  if (!unpacking.valid()) return nullptr;
  const Versions& versions = unpacking.get();
  int halvings = int(std::lround(std::log2(std::max(texelsPerPixel, 1.f)) + BIAS));
  return &versions[std::clamp(halvings - largest, 0, int(versions.size()) - 1)];
}

bool Texture::IsInMemory() const { return unpacking.valid() || IsThere(); }

bool Texture::IsThere() const {
  const Window* now = Window::Current();
  return texture && now && now->Number() == window;
}

Texture::Versions Texture::Unpack(const Source& source, Vec2Int size, int largest, int smallest, bool divideByAlpha) {
  WorkPlace place;
  Versions versions;
  for (int i = largest; i <= smallest; ++i) {
    Bitmap& version = versions.emplace_back(Bitmap{size.x >> i, size.y >> i, {}});
    version.pixels.reserve(std::size_t(version.width) * version.height);
  }
  source([&](const Bitmap& rows) {
    auto add = [&](int halvings, const Bitmap& part) {
      if (halvings < largest) return;
      std::vector<std::uint32_t>& pixels = versions[halvings - largest].pixels;
      pixels.insert(pixels.end(), part.pixels.begin(), part.pixels.end());
    };
    add(0, rows);
    Bitmap smaller;
    for (int i = 1; i <= smallest; ++i) {
      smaller = Halved(i == 1 ? rows : smaller);
      add(i, smaller);
    }
  });
  for (Bitmap& version : versions) {
    // If the file is damaged, the missing part is transparent.
    version.pixels.resize(std::size_t(version.width) * version.height);
    if (divideByAlpha) DivideByAlpha(version);
  }
  return versions;
}

void Texture::Free() {
  if (IsThere()) SDL_DestroyTexture(texture);
  texture = nullptr;
  window = 0;
  unpacking = {};
  std::erase(loaded, this);
}

void Texture::FreeAll() {
  while (!loaded.empty()) loaded.back()->Free();
}

long Texture::Texels() const { return long(size.x >> largest) * (size.y >> largest); }

void Texture::Tidy() {
  auto isUnpacked = [](const Texture* t) {
    return t->unpacking.valid() && t->unpacking.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  };
  // Only one texture is uploaded per frame, as that takes a moment.
  auto ahead = std::ranges::find_if(loaded, isUnpacked);
  if (ahead != loaded.end()) (*ahead)->Create();

  // Enough for the menu and everything that all games share.
  constexpr long MOST_TEXELS = 14'000'000;
  constexpr double LONG_AGO = 3;
  long texels = 0;
  for (const Texture* t : loaded) texels += t->Texels();
  while (texels > MOST_TEXELS) {
    Texture* oldest = *std::ranges::min_element(loaded, {}, [](const Texture* t) { return t->lastSeen; });
    if (Clock::Get().RealTime() - oldest->lastSeen < LONG_AGO) break;
    texels -= oldest->Texels();
    oldest->Free();
  }
}

// ---- The renderer's side ----

SDL_Texture* Texture::Get() {
  const Window* now = Window::Current();
  if (now && (!IsThere() || (unpacking.valid() && !now->isWatched))) Create();
  return texture;
}

void Texture::Create() {
  Window& now = *Window::Current();
  if (kind == Kind::Fixed && !unpacking.valid()) Need(1);
  if (IsThere()) {
    SDL_DestroyTexture(texture);
    // The new version looks slightly different, which Painter::Look notices by the number.
    number = NextNumber();
  }
  window = now.Number();
  auto access = kind == Kind::CameraTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
  // If there are smaller versions, they are uploaded with OpenGL. The size of SDL's texture then doesn't matter, as the
  // texture coordinates run from 0 to 1.
  Vec2Int made = kind == Kind::Fixed && now.UsesOpenGl() ? Vec2Int{1, 1} : size;
  texture = SDL_CreateTexture(now.Renderer(), SDL_PIXELFORMAT_ABGR8888, access, made.x, made.y);
  if (!texture) {
    EngineLog::Error(std::string("No texture: ") + SDL_GetError());
    return;
  }
  SDL_SetTextureScaleMode(texture, filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(texture, SDL_BlendMode(now.BlendMode()));
  if (kind == Kind::Fixed) {
    std::shared_future<Versions> unpacked = std::exchange(unpacking, {});
    Upload(unpacked.get());
    // The unpacked pixels are freed on another thread, as that takes a while.
    std::thread([unpacked = std::move(unpacked)] {}).detach();
    return;
  }
  if (!source) return;
  int row = 0;
  source([&](const Bitmap& rows) {
    Bitmap divided;
    if (!now.Premultiplies()) DivideByAlpha(divided = rows);
    Update({0, row}, now.Premultiplies() ? rows : divided);
    row += rows.height;
  });
}

// SDL only interpolates between neighbouring texels, so pictures look rough when drawn at less than half their size.
// OpenGL can choose from several smaller versions. Their number is limited by the space around the pictures.
//
// OpenGL is told their number before it gets the first texel. Otherwise it would allocate memory for one version, and
// later again for all.
void Texture::Upload(const Versions& versions) {
  if (versions.size() == 1) {
    SDL_UpdateTexture(texture, nullptr, versions[0].pixels.data(), size.x * 4);
    return;
  }
  using PixelStore = void(APIENTRY*)(GLenum, GLint);
  using TexParameter = void(APIENTRY*)(GLenum, GLenum, GLfloat);
  using TexImage = void(APIENTRY*)(GLenum, GLint, GLint, GLsizei, GLsizei, GLint, GLenum, GLenum, const void*);
  using TexSubImage = void(APIENTRY*)(GLenum, GLint, GLint, GLint, GLsizei, GLsizei, GLenum, GLenum, const void*);
  const auto setPixelStore = PixelStore(SDL_GL_GetProcAddress("glPixelStorei"));
  const auto setParameter = TexParameter(SDL_GL_GetProcAddress("glTexParameterf"));
  const auto makeImage = TexImage(SDL_GL_GetProcAddress("glTexImage2D"));
  const auto setPart = TexSubImage(SDL_GL_GetProcAddress("glTexSubImage2D"));

  if (SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
  int count = int(versions.size());
  setPixelStore(GL_UNPACK_ROW_LENGTH, 0);
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, float(count - 1));
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_LOD_BIAS, BIAS);
  for (int i = 0; i < count; ++i) {
    makeImage(GL_TEXTURE_2D, i, GL_RGBA8, versions[i].width, versions[i].height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  }
  for (int i = 0; i < count; ++i) {
    setPart(GL_TEXTURE_2D, i, 0, 0, versions[i].width, versions[i].height, GL_RGBA, GL_UNSIGNED_BYTE,
            versions[i].pixels.data());
  }
  SDL_GL_UnbindTexture(texture);
}

void Texture::Update(Vec2Int place, const Bitmap& part) {
  HasChanged();
  SDL_Rect rect{place.x, place.y, part.width, part.height};
  if (SDL_Texture* target = Get()) SDL_UpdateTexture(target, &rect, part.pixels.data(), part.width * 4);
}
