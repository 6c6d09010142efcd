#pragma once

#include <functional>

#include "engine/draw/Window.h"

struct SDL_Texture;

// Pixels that the renderer can draw from. They are brought to it when they are first needed, and again when another
// window has been opened since.
//
// Colours are multiplied with their opacity.
class Texture {
 public:
  // Hands the pixels over from the top, some rows at a time: whole pages would need much memory for a moment.
  using TakeRows = std::function<void(const Bitmap& rows)>;
  using Source = std::function<void(const TakeRows& take)>;

  // Fixed ones look good also when they are drawn much smaller than they are.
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
  SDL_Texture* Get();
  // Replaces a part of a changing texture with new pixels.
  void Update(Vec2Int place, const Bitmap& part);

  // Before a frame is drawn: while fixed textures take much memory, those that nobody has seen for long give theirs
  // back. They are read again when they are needed.
  static void FreeUnseen();

 private:
  void Create();
  void Free();
  static std::uint64_t NextNumber();

  std::uint64_t number = NextNumber();
  Vec2Int size;
  Kind kind;
  Source source;
  SDL_Texture* texture = nullptr;
  int window = 0;  // the number of the window that it belongs to
  int lastDrawn = 0;
};
