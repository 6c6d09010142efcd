#pragma once

#include <functional>
#include <future>

#include "engine/draw/Window.h"

struct SDL_Texture;

// Pixels that the renderer can draw. They are uploaded when they are first needed, and again after another window was
// opened.
//
// Colours are premultiplied with their opacity.
class Texture {
 public:
  // A source delivers the pixels from the top, several rows at a time.
  using TakeRows = std::function<void(const Bitmap& rows)>;
  using Source = std::function<void(const TakeRows& take)>;

  // Fixed textures also look good when drawn much smaller than they are. Their source is called on other threads.
  enum class Kind { Fixed, Changing, CameraTarget };
  // All textures except camera targets start with a white block of this size, from which plain shapes are drawn.
  static constexpr int WHITE = 8;

  Texture(Vec2Int size, Kind kind, Source source = {}) : size(size), kind(kind), source(std::move(source)) {}
  ~Texture();
  Texture(const Texture&) = delete;

  // How it is scaled. Set this before it is first drawn.
  enum class Filter { Bilinear, Point };
  Filter filter = Filter::Bilinear;

  Vec2Int Size() const { return size; }
  // Unique to this texture and its current pixels.
  std::uint64_t Number() const { return number; }
  bool HasWhite() const { return kind != Kind::CameraTarget; }
  // The centre of the white block, in texture coordinates from 0 to 1.
  Vec2 WhiteTexel() const { return {WHITE / 2.f / float(size.x), WHITE / 2.f / float(size.y)}; }

  // Tells that it is or will soon be on the screen, with this many texels per pixel. If a fixed texture is not loaded
  // yet, or only a smaller version, another thread starts to unpack it.
  void Need(float texelsPerPixel);
  // Waits until it is unpacked. If the window is visible and a smaller version is ready, it returns that instead.
  SDL_Texture* Get();
  // The unpacked version that the renderer will use for this many texels per pixel. Null once it has been uploaded.
  const Bitmap* Unpacked(float texelsPerPixel) const;
  // Whether it is loaded or being loaded.
  bool IsInMemory() const;
  // Frees its memory until it is needed again.
  void Free();
  // Call this after the renderer has drawn into it.
  void HasChanged() { number = NextNumber(); }
  // Replaces a part of a changing texture with new pixels.
  void Update(Vec2Int place, const Bitmap& part);

  // Called once per frame. Uploads a texture that was unpacked in advance, and frees fixed textures that have not been
  // visible for a while, if they take too much memory. They are loaded again when they are needed.
  static void Tidy();
  // Frees all fixed textures, for example when their window is closed.
  static void FreeAll();

 private:
  // From the largest version that is needed to the smallest, each half the size of the previous one.
  using Versions = std::vector<Bitmap>;
  static Versions Unpack(const Source& source, Vec2Int size, int largest, int smallest, bool divideByAlpha);

  // Whether the renderer has any version of it.
  bool IsThere() const;
  void Create();
  void Upload(const Versions& versions);
  long Texels() const;
  static std::uint64_t NextNumber();

  std::uint64_t number = NextNumber();
  Vec2Int size;
  Kind kind;
  Source source;
  SDL_Texture* texture = nullptr;
  int window = 0;  // the number of the window that it belongs to
  // How often the largest version that is loaded or being unpacked was halved.
  int largest = 0;
  std::shared_future<Versions> unpacking;
  double lastSeen = 0;
};
