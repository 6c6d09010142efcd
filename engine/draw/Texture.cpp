#include "engine/draw/Texture.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include "engine/base/EngineLog.h"

namespace {

constexpr std::uint32_t ALPHA = 0xFF000000;

// For the renderer that can't mix premultiplied colours.
void DivideByAlpha(Bitmap& bitmap) {
  for (std::uint32_t& pixel : bitmap.pixels) {
    std::uint32_t alpha = pixel >> 24;
    if (alpha == 0 || alpha == 255) continue;
    auto part = [&](int shift) { return std::min((pixel >> shift & 255) * 255 / alpha, 255u) << shift; };
    pixel = part(0) | part(8) | part(16) | (pixel & ALPHA);
  }
}

// SDL filters between neighbouring texels only, which makes pictures rough that are drawn at less than half their size.
// OpenGL chooses from a row of ever smaller versions when it is told to.
void AddSmallerVersions(SDL_Texture* texture) {
  using GenerateMipmap = void(APIENTRY*)(GLenum);
  using TexParameteri = void(APIENTRY*)(GLenum, GLenum, GLint);
  static const auto generate = GenerateMipmap(SDL_GL_GetProcAddress("glGenerateMipmap"));
  static const auto setParameter = TexParameteri(SDL_GL_GetProcAddress("glTexParameteri"));
  if (!generate || !setParameter || SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return;
  generate(GL_TEXTURE_2D);
  setParameter(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  SDL_GL_UnbindTexture(texture);
}

}  // namespace

Texture::~Texture() {
  Window* now = Window::Current();
  if (texture && now && now->Number() == window) SDL_DestroyTexture(texture);
}

SDL_Texture* Texture::Get() {
  Window* now = Window::Current();
  if (now && now->Number() != window) Create();
  return texture;
}

void Texture::Create() {
  Window& now = *Window::Current();
  window = now.Number();
  auto access = kind == Kind::CameraTarget ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC;
  texture = SDL_CreateTexture(now.Renderer(), SDL_PIXELFORMAT_ABGR8888, access, size.x, size.y);
  if (!texture) {
    EngineLog::Error(std::string("No texture: ") + SDL_GetError());
    return;
  }
  SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(texture, SDL_BlendMode(now.BlendMode()));
  if (!source) return;
  Bitmap bitmap = source();
  if (!now.Premultiplies()) DivideByAlpha(bitmap);
  SDL_UpdateTexture(texture, nullptr, bitmap.pixels.data(), bitmap.width * 4);
  if (now.UsesOpenGl() && kind == Kind::Pictures) AddSmallerVersions(texture);
}

void Texture::Update(Vec2Int place, const Bitmap& part) {
  SDL_Rect rect{place.x, place.y, part.width, part.height};
  if (SDL_Texture* target = Get()) SDL_UpdateTexture(target, &rect, part.pixels.data(), part.width * 4);
}
