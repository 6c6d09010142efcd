#pragma once

#include <functional>
#include <future>

#include "engine/draw/Window.h"

struct SDL_Texture;

// Pixels that the renderer can draw from. They are brought to it when they are first needed, and again when another
// window has been opened since.
//
// Colours are multiplied with their opacity.
class Texture {
 public:
  // Hands the pixels over from the top, some rows at a time.
  using TakeRows = std::function<void(const Bitmap& rows)>;
  using Source = std::function<void(const TakeRows& take)>;

  // Fixed ones look good also when they are drawn much smaller than they are. Other threads call their source.
  enum class Kind { Fixed, Changing, CameraTarget };
  // Textures but those of cameras begin with a white block of that size, which gives plain shapes their colour.
  static constexpr int WHITE = 8;

  Texture(Vec2Int size, Kind kind, Source source = {}) : size(size), kind(kind), source(std::move(source)) {}
  ~Texture();
  Texture(const Texture&) = delete;

  // How its texels look when they are drawn larger or smaller than pixels; set before it is first drawn.
  enum class Filter { Bilinear, Point };
  Filter filter = Filter::Bilinear;

  Vec2Int Size() const { return size; }
  // No other texture has it, also not with other pixels.
  std::uint64_t Number() const { return number; }
  bool HasWhite() const { return kind != Kind::CameraTarget; }
  // The middle of the white block, with both sides of the texture counting 1.
  Vec2 WhiteTexel() const { return {WHITE / 2.f / float(size.x), WHITE / 2.f / float(size.y)}; }

  // It is, or will soon be, on the screen with so many texels for each pixel. A fixed texture that is not there yet, or
  // only smaller, begins to be unpacked by another thread.
  void Need(float texelsPerPixel);
  // Waits for what is still being unpacked, unless somebody looks on and a smaller version is there.
  SDL_Texture* Get();
  // What the renderer will choose from it for so many texels to a pixel. None once it has it.
  const Bitmap* Unpacked(float texelsPerPixel) const;
  // Whether it is there, or on its way.
  bool IsInMemory() const;
  // Until it is needed again.
  void Free();
  // The renderer has drawn into it.
  void HasChanged() { number = NextNumber(); }
  // Replaces a part of a changing texture with new pixels.
  void Update(Vec2Int place, const Bitmap& part);

  // Once in each frame: hands a texture that was unpacked ahead of its time to the renderer, and frees those that
  // nobody has seen for long, while fixed ones take much memory. They are read again when they are needed.
  static void Tidy();
  // With the window that they were for.
  static void FreeAll();

 private:
  // From the largest that is needed to the smallest, each half the size of the one before.
  using Versions = std::vector<Bitmap>;
  static Versions Unpack(const Source& source, Vec2Int size, int largest, int smallest, bool divideByAlpha);

  // Whether the renderer has it, in whatever size.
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
  // How often the largest version that is there, or being unpacked, was halved.
  int largest = 0;
  std::shared_future<Versions> unpacking;
  double lastSeen = 0;
};
