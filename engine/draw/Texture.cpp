#include "engine/draw/Texture.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include "engine/base/EngineLog.h"

namespace {

constexpr std::uint32_t ALPHA = 0xFF000000;

// The fixed textures in memory, and a count of frames that tells when each was last drawn.
std::vector<Texture*> loaded;
int frame = 0;

// For the renderer that can't mix premultiplied colours.
void DivideByAlpha(Bitmap& bitmap) {
  for (std::uint32_t& pixel : bitmap.pixels) {
    std::uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255) continue;
    auto part = [&](int shift) { return std::min((pixel >> shift & 255) * 255 / alpha, 255u) << shift; };
    pixel = part(0) | part(8) | part(16) | (pixel & ALPHA);
  }
}

// Each texel becomes the mean of four.
Bitmap Halved(const Bitmap& full) {
  Bitmap half{std::max(full.width / 2, 1), std::max(full.height / 2, 1), {}};
  half.pixels.reserve(std::size_t(half.width) * half.height);
  constexpr std::uint32_t EVEN = 0x00FF00FF, HALF = 0x00020002;
  for (int y = 0; y < half.height; ++y) {
    const std::uint32_t* upper = &full.pixels[std::size_t(y) * 2 * full.width];
    const std::uint32_t* lower = upper + full.width;
    for (int x = 0; x < half.width; ++x, upper += 2, lower += 2) {
      // Red and blue together, then green and opacity.
      std::uint32_t even = (upper[0] & EVEN) + (upper[1] & EVEN) + (lower[0] & EVEN) + (lower[1] & EVEN);
      std::uint32_t odd =
          (upper[0] >> 8 & EVEN) + (upper[1] >> 8 & EVEN) + (lower[0] >> 8 & EVEN) + (lower[1] >> 8 & EVEN);
      half.pixels.push_back((((even + HALF) >> 2) & EVEN) | ((((odd + HALF) >> 2) & EVEN) << 8));
    }
  }
  return half;
}

// SDL filters between neighbouring texels only, which makes pictures rough that are drawn at less than half their size.
// OpenGL chooses from smaller versions when it has them. There are as many as the room around the pictures allows.
//
// OpenGL hears of them before it gets the first texel: it would else make room for one version, and later again for
// all. SDL's own texture is a stand-in of any size, since it draws with texture coordinates from 0 to 1.
void FillWithSmallerVersions(SDL_Texture* texture, Vec2Int size, const Texture::Source& source) {
  using PixelStore = void(APIENTRY*)(GLenum, GLint);
  using TexParameter = void(APIENTRY*)(GLenum, GLenum, GLfloat);
  using TexImage = void(APIENTRY*)(GLenum, GLint, GLint, GLsizei, GLsizei, GLint, GLenum, GLenum, const void*);
  using TexSubImage = void(APIENTRY*)(GLenum, GLint, GLint, GLint, GLsizei, GLsizei, GLenum, GLenum, const void*);
  const auto setPixelStore = PixelStore(SDL_GL_GetProcAddress("glPixelStorei"));
  const auto setParameter = TexParameter(SDL_GL_GetProcAddress("glTexParameterf"));
  const auto makeImage = TexImage(SDL_GL_GetProcAddress("glTexImage2D"));
  const auto setPart = TexSubImage(SDL_GL_GetProcAddress("glTexSubImage2D"));
  constexpr int SMALLER_VERSIONS = 2;
  constexpr float BIAS = -0.4f;

  if (SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
  setPixelStore(GL_UNPACK_ROW_LENGTH, 0);
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, SMALLER_VERSIONS);
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  // Rather the sharper of two versions.
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_LOD_BIAS, BIAS);
  for (int level = 0; level <= SMALLER_VERSIONS; ++level) {
    makeImage(GL_TEXTURE_2D, level, GL_RGBA8, size.x >> level, size.y >> level, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  }
  int row = 0;
  source([&](const Bitmap& rows) {
    auto upload = [&](int level, const Bitmap& part) {
      setPart(GL_TEXTURE_2D, level, 0, row >> level, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
              part.pixels.data());
    };
    upload(0, rows);
    Bitmap smaller = Halved(rows);
    upload(1, smaller);
    upload(2, Halved(smaller));
    row += rows.height;
  });
  SDL_GL_UnbindTexture(texture);
}

}  // namespace

Texture::~Texture() { Free(); }

std::uint64_t Texture::NextNumber() {
  static std::uint64_t last = 0;
  return ++last;
}

void Texture::Free() {
  Window* now = Window::Current();
  if (texture && now && now->Number() == window) SDL_DestroyTexture(texture);
  texture = nullptr;
  window = 0;
  std::erase(loaded, this);
}

void Texture::FreeUnseen() {
  // The menu, and what all games share, fit in.
  constexpr int MOST_TEXELS = 14'000'000;
  constexpr int LONG_AGO = 30;
  ++frame;
  int texels = 0;
  for (const Texture* t : loaded) texels += t->size.x * t->size.y;
  if (texels <= MOST_TEXELS) return;
  Texture* oldest = *std::ranges::min_element(loaded, {}, [](const Texture* t) { return t->lastDrawn; });
  if (frame - oldest->lastDrawn > LONG_AGO) oldest->Free();
}

SDL_Texture* Texture::Get() {
  Window* now = Window::Current();
  if (now && now->Number() != window) Create();
  lastDrawn = frame;
  return texture;
}

void Texture::Create() {
  Window& now = *Window::Current();
  window = now.Number();
  auto access = kind == Kind::CameraTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
  bool hasSmallerVersions = now.UsesOpenGl() && kind == Kind::Fixed;
  Vec2Int made = hasSmallerVersions ? Vec2Int{1, 1} : size;
  texture = SDL_CreateTexture(now.Renderer(), SDL_PIXELFORMAT_ABGR8888, access, made.x, made.y);
  if (!texture) {
    EngineLog::Error(std::string("No texture: ") + SDL_GetError());
    return;
  }
  SDL_SetTextureScaleMode(texture, filter == Filter::Point ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(texture, SDL_BlendMode(now.BlendMode()));
  if (!source) return;
  if (kind == Kind::Fixed && !std::ranges::count(loaded, this)) loaded.push_back(this);
  if (hasSmallerVersions) return FillWithSmallerVersions(texture, size, source);
  int row = 0;
  source([&](const Bitmap& rows) {
    if (now.Premultiplies()) {
      Update({0, row}, rows);
    } else {
      Bitmap divided = rows;
      DivideByAlpha(divided);
      Update({0, row}, divided);
    }
    row += rows.height;
  });
}

void Texture::Update(Vec2Int place, const Bitmap& part) {
  number = NextNumber();
  SDL_Rect rect{place.x, place.y, part.width, part.height};
  if (SDL_Texture* target = Get()) SDL_UpdateTexture(target, &rect, part.pixels.data(), part.width * 4);
}
