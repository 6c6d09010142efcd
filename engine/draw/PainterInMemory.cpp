/*
 * Rasterises the batches that the painter has collected into a bitmap, without a graphics card.
 * DrawInMemory walks them in drawing order and takes their indices six at a time; DrawBoxInMemory
 * samples, tints and lays each upright box over what the bitmap already holds. Colours are
 * premultiplied, with the opacity in the top byte.
 */
#include "engine/draw/Painter.h"
#include "engine/draw/Texture.h"

namespace {

// Mixes two colours. `share` is the part of `to` in the result, in 256ths.
std::uint32_t Mixed(std::uint32_t from, std::uint32_t to, std::uint32_t share) {
  // Two components at a time, with enough room between them.
  constexpr std::uint32_t PARTS = 0x00FF00FF;
  // The weights add up to 256, so a component reaches at most 255 * 256 = 65280 and can't spill
  // into its neighbour. With a share of 64, 100 and 200 give (100 * 192 + 200 * 64) >> 8 = 125.
  auto mix = [share](std::uint32_t a, std::uint32_t b) {
    return ((a & PARTS) * (256 - share) + (b & PARTS) * share) >> 8 & PARTS;
  };
  return mix(from, to) | mix(from >> 8, to >> 8) << 8;
}

std::uint32_t Tinted(std::uint32_t texel, std::uint32_t color) {
  if (color == 0xFFFFFFFF) return texel;
  auto part = [&](int shift) { return ((texel >> shift & 255) * (color >> shift & 255) + 127) / 255 << shift; };
  return part(0) | part(8) | part(16) | part(24);
}

// Two neighbouring texels, and the position of a pixel's centre between them.
struct Neighbours {
  int first, second;
  std::uint32_t share;

  // Texel centres lie at halves, hence the shift: texel 3.25 is between 2 and 3, with a share of
  // 192. Clamping repeats the outermost texel beyond the edge. `count` must be at least 1.
  Neighbours(float texel, int count) {
    float place = std::clamp(texel - 0.5f, 0.f, float(count - 1));
    first = int(place);
    second = std::min(first + 1, count - 1);
    share = std::uint32_t((place - float(first)) * 256);
  }
};

}  // namespace

void Painter::DrawInMemory(Bitmap& bitmap, int left) const {
  for (const Batch& batch : std::span(batches).first(batchCount)) {
    // Two triangles make a box.
    for (std::size_t i = 0; i + 6 <= batch.indices.size(); i += 6) {
      std::array<Vertex, 6> corners;
      for (int corner = 0; corner < 6; ++corner) corners[corner] = batch.vertices[batch.indices[i + corner]];
      // In an upright box the top left has the smallest sum and the bottom right the largest,
      // whatever the order of the corners. Mirroring shows only in the texels, as a negative
      // `way`.
      const auto ends = std::ranges::minmax(corners, {}, [](const Vertex& v) { return v.pixel.x + v.pixel.y; });
      const Vertex &first = ends.min, &last = ends.max;
      bool isUpright = std::ranges::all_of(corners, [&](const Vertex& v) {
        return (v.pixel.x == first.pixel.x || v.pixel.x == last.pixel.x) &&
               (v.pixel.y == first.pixel.y || v.pixel.y == last.pixel.y);
      });
      if (isUpright) DrawBoxInMemory(batch, first, last, bitmap, left);
    }
  }
}

void Painter::DrawBoxInMemory(const Batch& batch, const Vertex& first, const Vertex& last, Bitmap& bitmap, int left) {
  Vec2 size = last.pixel - first.pixel, way = last.texel - first.texel;
  // Asks for texels by the density needed: a quarter of a texture 1024 texels high, shown 128
  // pixels high, needs 2 texels per pixel.
  const Bitmap* texels = batch.texture->Unpacked(std::abs(way.y) / size.y * float(batch.texture->Size().y));
  if (!texels) return;
  // The pixels whose centres are inside.
  Box seen = Box{first.pixel.x, first.pixel.y, last.pixel.x, last.pixel.y}.Within(batch.clip);
  // An edge at 10.5 gives 10 and one at 10.6 gives 11. As the end is exclusive, boxes that share
  // an edge neither overlap nor leave a gap.
  auto pixelAt = [](float edge) { return int(std::ceil(edge - 0.5f)); };
  int top = pixelAt(seen.top), bottom = pixelAt(seen.bottom), begin = pixelAt(seen.left), end = pixelAt(seen.right);

  // Such a box is filled with its vertex colour and no texel is read, so the texel it points at
  // has to be white.
  bool isPlain = way == Vec2{} && first.color >> 24 == 255;
  std::vector<Neighbours> columns;
  for (int x = begin; x < end && !isPlain; ++x) {
    float share = (float(x) + 0.5f - first.pixel.x) / size.x;
    columns.emplace_back((first.texel.x + share * way.x) * float(texels->width), texels->width);
  }
  for (int y = top; y < bottom; ++y) {
    std::uint32_t* pixel = &bitmap.At(left + begin, y);
    if (isPlain) {
      std::fill_n(pixel, end - begin, first.color);
      continue;
    }
    float share = (float(y) + 0.5f - first.pixel.y) / size.y;
    Neighbours rows((first.texel.y + share * way.y) * float(texels->height), texels->height);
    const std::uint32_t* upper = &texels->pixels[std::size_t(rows.first) * texels->width];
    const std::uint32_t* lower = &texels->pixels[std::size_t(rows.second) * texels->width];
    for (const Neighbours& c : columns) {
      std::uint32_t texel = Mixed(Mixed(upper[c.first], upper[c.second], c.share),
                                  Mixed(lower[c.first], lower[c.second], c.share), rows.share);
      // Most pixels are either transparent or opaque, which needs no mixing.
      if (texel != 0) {
        // Opacity 0 to 255 is stretched to 0 to 256, for instance 128 to 129, to match the weights
        // of Mixed. The sum can't overflow as long as no component exceeds the opacity.
        std::uint32_t color = Tinted(texel, first.color), opacity = color >> 24;
        *pixel = opacity == 255 ? color : color + Mixed(*pixel, 0, opacity + (opacity >> 7));
      }
      ++pixel;
    }
  }
}
