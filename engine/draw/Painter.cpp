/*
 * Turns pictures and plain shapes into coloured, textured triangles in pixels and collects them in
 * batches, which Finish hands to SDL in order. Begin has to come before any drawing, since it sets
 * the projection, the outermost clip and the first place. A place is kept as three pixel vectors,
 * origin, right and up, through which shapes are converted. BatchFor then picks the batch that
 * takes a shape; plain shapes sample a white texel, so they can share a batch with pictures.
 * FillConvex and DrawLine use the same scratch list of pixels.
 */
#include "engine/draw/Painter.h"

#include <SDL.h>

#include <bit>
#include <limits>

#include "engine/draw/Texture.h"

namespace {

// The view is divided into this many rows and columns to note roughly what a batch covers. CoverOf
// keeps the columns as the bits of a 16-bit number, so a finer grid needs a wider type.
constexpr float GRID = 16;
// How many batches are searched for one that can be extended.
constexpr int LOOK_BACK = 12;
// How many transparent texels around a picture are drawn when it is rotated, to smooth its edge.
constexpr float SOFT_EDGE = 2;

float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
// Rotated by 90 degrees, from x towards y.
Vec2 Turned(Vec2 v) { return {-v.y, v.x}; }

template <class Points>
Painter::Box BoxAround(const Points& points) {
  // Needs at least one point.
  Painter::Box box{points[0].x, points[0].y, points[0].x, points[0].y};
  for (Vec2 p : points) {
    box = {std::min(box.left, p.x), std::min(box.top, p.y), std::max(box.right, p.x), std::max(box.bottom, p.y)};
  }
  return box;
}

// The number of corners that makes an arc look round.
int StepsFor(float angle, float radius) {
  // The gap between an arc and its chords grows with the radius and with the square of the step,
  // so a square root keeps it at about a fifth of a pixel. A full circle of radius 100 gets 51
  // corners. FillCircle's array relies on the limit of 64.
  return std::clamp(int(std::ceil(angle * std::sqrt(std::max(radius, 1.f)) * 0.8f)), 1, 64);
}

// Expects a grid of vertices with `row` of them in each row, and adds `count` neighbouring quads.
// With first 0 and row 4, the first quad is the triangles 0, 1, 4 and 4, 1, 5.
void AddQuads(std::vector<int>& indices, int first, int row, int count) {
  for (int i = first; i < first + count; ++i) {
    for (int corner : {i, i + 1, i + row, i + row, i + 1, i + row + 1}) indices.push_back(corner);
  }
}

}  // namespace

// ---- Batches ----

Painter::Box Painter::Box::Within(const Box& o) const {
  Box box{std::max(left, o.left), std::max(top, o.top), std::min(right, o.right), std::min(bottom, o.bottom)};
  // Boxes that don't meet become empty instead of inverted: 0 to 10 within 20 to 30 gives 20 to
  // 20.
  box.right = std::max(box.left, box.right);
  box.bottom = std::max(box.top, box.bottom);
  return box;
}

void Painter::Cover::Add(const Cover& o) {
  for (int i = 0; i < int(rows.size()); ++i) rows[i] |= o.rows[i];
}

bool Painter::Cover::Overlaps(const Cover& o) const {
  for (int i = 0; i < int(rows.size()); ++i) {
    if (rows[i] & o.rows[i]) return true;
  }
  return false;
}

Painter::Cover Painter::CoverOf(const Box& box) const {
  auto cell = [](float pixel, float length) { return std::clamp(int(pixel / length * GRID), 0, int(GRID) - 1); };
  int first = cell(box.left, size.x), last = cell(box.right, size.x);
  // Sets the bits from first to last: for 2 and 4, 32 - 4 = 28, which is binary 11100.
  auto columns = std::uint16_t((2u << last) - (1u << first));
  Cover cover;
  for (int row = cell(box.top, size.y); row <= cell(box.bottom, size.y); ++row) cover.rows[row] = columns;
  return cover;
}

// Returns the batch that a shape has to be added to, or null if the shape is outside the current
// clip. A null texture means a plain shape, which fits any batch whose texture has white texels.
// The caller must add vertices, because Finish reads the first one of each batch.
Painter::Batch* Painter::BatchFor(Texture* texture, const Box& bounds) {
  if (!bounds.Overlaps(clips.back())) return nullptr;
  Cover cover = CoverOf(bounds);
  for (int i = batchCount - 1; i >= std::max(0, batchCount - LOOK_BACK); --i) {
    Batch& batch = batches[i];
    bool fits = texture ? batch.texture == texture : batch.texture->HasWhite();
    if (fits && batch.clip == clips.back()) {
      batch.cover.Add(cover);
      return &batch;
    }
    // Joining an older batch means being drawn before this one, which would be visible where both
    // cover the same cells. The batch that fits may itself overlap the shape, since its triangles
    // keep their order.
    if (batch.cover.Overlaps(cover)) break;
  }
  if (!texture) {
    static Texture white({Texture::WHITE, Texture::WHITE}, Texture::Kind::Fixed, [](const auto& take) {
      take({Texture::WHITE, Texture::WHITE, std::vector(Texture::WHITE * Texture::WHITE, 0xFFFFFFFF)});
    });
    texture = &white;
  }
  if (batchCount == int(batches.size())) batches.emplace_back();
  Batch& batch = batches[batchCount++];
  batch.texture = texture;
  batch.clip = clips.back();
  batch.cover = cover;
  // The largest value, so that the first picture replaces it when the minimum is taken. Plain
  // shapes leave it alone.
  batch.texelsPerPixel = std::numeric_limits<float>::max();
  batch.vertices.clear();
  batch.indices.clear();
  return &batch;
}

void Painter::Begin(const Projection& newProjection, Vec2 newSize) {
  projection = newProjection;
  size = newSize;
  clips.assign(1, Box{0, 0, size.x, size.y});
  blend = Blend::Normal;
  opacity = 1;
  batchCount = 0;
  marginShade = Color{}.WithAlpha(0);
  premultiplies = Window::Current()->Premultiplies();
  // Has to follow the new projection, from which it computes the pixel vectors.
  SetPlace({});
}

// A hash of what the batches would draw, for comparing one frame with another. It depends on the
// order of batches and vertices. Finish may round the vertices, so values are only comparable if
// taken at the same stage.
std::uint64_t Painter::Look() const {
  std::uint64_t look = 0;
  auto mix = [&look](std::uint64_t value) {
    look = (look ^ value) * 0x9E3779B97F4A7C15;
    // Multiplication carries differences only towards higher bits; this brings them back to the
    // lower ones.
    look ^= look >> 32;
  };
  for (int i = 0; i < batchCount; ++i) {
    const Batch& batch = batches[i];
    mix(batch.texture->Number());
    for (float side : {batch.clip.left, batch.clip.top, batch.clip.right, batch.clip.bottom}) {
      mix(std::bit_cast<std::uint32_t>(side));
    }
    for (const Vertex& vertex : batch.vertices) {
      mix(std::bit_cast<std::uint64_t>(vertex.pixel));
      mix(std::bit_cast<std::uint64_t>(vertex.texel) + vertex.color);
    }
    mix(batch.indices.size());
  }
  return look;
}

void Painter::NeedTextures() const {
  // Each batch holds the smallest ratio among its pictures, so the one that needs the most detail
  // decides.
  for (int i = 0; i < batchCount; ++i) batches[i].texture->Need(batches[i].texelsPerPixel);
}

int Painter::Finish() {
  SDL_Renderer* renderer = Window::Current()->Renderer();
  for (int i = 0; i < batchCount; ++i) {
    Batch& batch = batches[i];
    if (!premultiplies) {
      // SDL's software renderer drops fractions of a pixel, which would leave gaps between neighbours.
      for (Vertex& vertex : batch.vertices) vertex.pixel = {std::round(vertex.pixel.x), std::round(vertex.pixel.y)};
    }
    const Box& clip = batch.clip;
    // Rounded outwards, so that partly covered pixels are kept: a clip from 10.4 to 20.2 becomes
    // 10 to 21, a width of 11.
    SDL_Rect rect{int(std::floor(clip.left)), int(std::floor(clip.top)), 0, 0};
    rect.w = int(std::ceil(clip.right)) - rect.x;
    rect.h = int(std::ceil(clip.bottom)) - rect.y;
    SDL_RenderSetClipRect(renderer, &rect);
    const Vertex& first = batch.vertices[0];
    SDL_RenderGeometryRaw(renderer, batch.texture->Get(), &first.pixel.x, sizeof(Vertex),
                          reinterpret_cast<const SDL_Color*>(&first.color), sizeof(Vertex), &first.texel.x,
                          sizeof(Vertex), int(batch.vertices.size()), batch.indices.data(), int(batch.indices.size()),
                          sizeof(int));
  }
  SDL_RenderSetClipRect(renderer, nullptr);
  return batchCount;
}

// ---- Place and clipping ----

void Painter::SetPlace(const Matrix& place) {
  right = projection.Direction(place.x);
  up = projection.Direction(place.y);
  origin = projection.Point(place.position);
  // Additive blending therefore has to be chosen after the place. SetPlaceToView leaves the
  // blending as it is.
  blend = Blend::Normal;
}

void Painter::SetPlaceToView() {
  right = {projection.x.Length(), 0};
  // Negative because y points down in pixels but up in the view.
  up = {0, -projection.y.Length()};
  origin = projection.origin;
}

// Only valid after SetPlaceToView, when right has no y and up has no x, so that two divisions undo
// the axes. The projection's origin is left out, since it is already the origin of that place.
Vec2 Painter::ToView(Vec3 point) const {
  Vec2 pixel = projection.Direction(point);
  return {pixel.x / right.x, pixel.y / up.y};
}

Painter::Box Painter::PixelBox(Rect box) const {
  return BoxAround(std::array{ToPixel(box.Min()), ToPixel({box.x + box.width, box.y}), ToPixel(box.Max()),
                              ToPixel({box.x, box.y + box.height})});
}

// A clip can only narrow the one around it. In a rotated place it is the upright box around the
// rotated one, and so larger than the given box. Each call needs a matching PopClip, which must
// never remove the first clip set by Begin.
void Painter::PushClip(Rect box) { clips.push_back(PixelBox(box).Within(clips.back())); }

void Painter::PopClip() { clips.pop_back(); }

std::uint32_t Painter::Packed(Color color) const {
  auto byte = [](float part) { return std::uint32_t(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
  float alpha = color.a * opacity;
  float factor = premultiplies ? alpha : 1;
  // With premultiplied colours, alpha only tells how much of the background is removed. At zero
  // the colour is purely added. Half-transparent red has the bytes 128 for red and 128 for alpha,
  // or 0 for alpha when additive.
  if (premultiplies && blend == Blend::Additive) alpha = 0;
  return byte(color.r * factor) | byte(color.g * factor) << 8 | byte(color.b * factor) << 16 | byte(alpha) << 24;
}

// ---- Pictures ----

// The corners start at the lower left and continue with the lower right.
void Painter::Quad(Texture& texture, Rect texels, const std::array<Vec2, 4>& corners, std::uint32_t color) {
  Batch* batch = BatchFor(&texture, BoxAround(corners));
  if (!batch) return;
  Vec2 texel{1 / float(texture.Size().x), 1 / float(texture.Size().y)};
  Vec2 from = texels.Min() * texel, to = texels.Max() * texel;
  // If a picture is squeezed in one direction, as when seen at an angle, that direction decides how large a version of
  // its texture is needed.
  float narrowest = std::min((corners[1] - corners[0]).Length() / std::abs(texels.width),
                             (corners[3] - corners[0]).Length() / std::abs(texels.height));
  // If 100 by 100 texels cover 50 by 25 pixels, the narrowest direction has 0.25 pixels per texel,
  // so the ratio is 4. The sizes of the texels are made positive above because flipped pictures
  // have negative ones.
  batch->texelsPerPixel = std::min(batch->texelsPerPixel, 1 / narrowest);
  int first = int(batch->vertices.size());
  // In this order, SDL's software renderer recognises a quad. It draws large triangles wrongly.
  batch->vertices.push_back({corners[0], color, {from.x, to.y}});
  batch->vertices.push_back({corners[1], color, to});
  batch->vertices.push_back({corners[3], color, from});
  batch->vertices.push_back({corners[2], color, {to.x, from.y}});
  AddQuads(batch->indices, first, 2, 1);
}

void Painter::DrawPixels(Texture& texture, Rect texels, Rect box, Color color) {
  Vec2 min = box.Min(), max = box.Max();
  // The box is already in pixels, with y pointing down, so the lower left corner has the largest y
  // and the place isn't used.
  Quad(texture, texels, {Vec2{min.x, max.y}, max, Vec2{max.x, min.y}, min}, Packed(color));
}

void Painter::DrawTexels(Texture& texture, Rect texels, Rect box, Color color) {
  Vec2 min = box.Min(), max = box.Max();
  Quad(texture, texels, {ToPixel(min), ToPixel({max.x, min.y}), ToPixel(max), ToPixel({min.x, max.y})}, Packed(color));
}

void Painter::Draw(const Picture& picture, Rect box, Color tint, Flip flip) {
  if (!picture || tint.a * opacity <= 0) return;
  if (picture.slices != Borders{}) return DrawSliced(picture, box, tint, flip);

  Vec2 scale{box.width / picture.size.x, box.height / picture.size.y};
  Borders over = picture.overhang;
  Rect texels = picture.area;
  if (picture.fillsBox) {
    Vec2 texelsPerUnit{texels.width / picture.size.x, texels.height / picture.size.y};
    if (IsUpright() || picture.margin == 0) {
      // Keeps far enough from the edge that no texels beyond it are mixed in.
      float texelsPerPixel = texelsPerUnit.y / (scale.y * PixelsPerUnit());
      // Half a texel is enough when enlarging. At 2 texels per pixel it takes 1 texel. The limit
      // of a quarter leaves at least half of a tiny picture.
      float inset = std::min({std::max(texelsPerPixel, 1.f) / 2, texels.width / 4, texels.height / 4});
      texels = Rect::Between(texels.Min() + Vec2{inset, inset}, texels.Max() - Vec2{inset, inset});
    } else {
      Vec2 soft = Vec2{SOFT_EDGE, SOFT_EDGE};
      texels = Rect::Between(texels.Min() - soft, texels.Max() + soft);
      // The box has to grow by as much as the texels did, or the picture would shrink. At 100
      // texels per unit, 2 texels are 0.02 units on each side.
      over = {soft.x / texelsPerUnit.x, soft.y / texelsPerUnit.y, soft.x / texelsPerUnit.x, soft.y / texelsPerUnit.y};
    }
  }
  if (flip.x) {
    std::swap(over.left, over.right);
    // Starts at the other edge and runs backwards: 10 with width 30 becomes 40 with width -30. The
    // overhangs swap sides along with it.
    texels = {texels.x + texels.width, texels.y, -texels.width, texels.height};
  }
  if (flip.y) {
    std::swap(over.top, over.bottom);
    texels = {texels.x, texels.y + texels.height, texels.width, -texels.height};
  }
  Vec2 min{box.x - over.left * scale.x, box.y - over.bottom * scale.y};
  Vec2 max{box.x + box.width + over.right * scale.x, box.y + box.height + over.top * scale.y};
  Quad(*picture.texture, texels, {ToPixel(min), ToPixel({max.x, min.y}), ToPixel(max), ToPixel({min.x, max.y})},
       Packed(tint));
}

// Draws around a temporary origin at the center, with axes turned from right towards up, and then
// restores the place. Both new axes are computed from the old ones, so neither may be overwritten
// early.
void Painter::DrawTurned(const Picture& picture, Vec2 center, Vec2 shapeSize, float angle, Color tint) {
  Vec2 rightBefore = right, upBefore = up, originBefore = origin;
  float radians = angle * std::numbers::pi_v<float> / 180, cosine = std::cos(radians), sine = std::sin(radians);
  origin = ToPixel(center);
  right = rightBefore * cosine + upBefore * sine;
  up = upBefore * cosine - rightBefore * sine;
  Draw(picture, Rect::Around({}, shapeSize), tint);
  right = rightBefore;
  up = upBefore;
  origin = originBefore;
}

void Painter::DrawSliced(const Picture& picture, Rect box, Color tint, Flip flip) {
  const Borders &over = picture.overhang, &slices = picture.slices;
  // The scale of the borders. If there are only a left and a right one, they keep their proportions: a pill has round
  // ends at any height, and may also stand upright. All borders shrink if there isn't enough room.
  float border = 1;
  if (slices.top == 0 && slices.bottom == 0) {
    if (box.height > 1.5f * box.width) return DrawTurned(picture, box.Center(), {box.height, box.width}, 90, tint);
    border = box.height / picture.size.y;
  }
  // The room that the borders take inside the box, without what hangs over. If that is 20 and the
  // box is 10 wide, the borders are drawn at half their size and nothing is left for the middle.
  Vec2 least =
      Vec2{slices.left - over.left + slices.right - over.right, slices.top - over.top + slices.bottom - over.bottom};
  if (least.x * border > box.width) border = box.width / least.x;
  if (least.y * border > box.height) border = box.height / least.y;
  Vec2 min{box.x - over.left * border, box.y - over.bottom * border};
  Vec2 max{box.x + box.width + over.right * border, box.y + box.height + over.top * border};

  // The four vertical and four horizontal lines that bound the slices, with their positions and texels.
  struct Line {
    float place, texel;
  };
  float texelsPerUnit = picture.area.width / (picture.size.x + over.left + over.right);
  auto lines = [&](float from, float to, float first, float last, float texelFrom, float texelTo) {
    // Rows are given from the bottom up while texels count downwards, so their texels run
    // backwards.
    float texels = texelTo > texelFrom ? texelsPerUnit : -texelsPerUnit;
    return std::array{Line{from, texelFrom}, Line{from + first * border, texelFrom + first * texels},
                      Line{to - last * border, texelTo - last * texels}, Line{to, texelTo}};
  };
  Vec2 texelMin = picture.area.Min(), texelMax = picture.area.Max();
  auto columns = lines(min.x, max.x, slices.left, slices.right, texelMin.x, texelMax.x);
  auto rows = lines(min.y, max.y, slices.bottom, slices.top, texelMax.y, texelMin.y);

  Vec2 middle = box.Center();
  auto toPixel = [&](Vec2 p) {
    // Mirrors the positions and leaves the texels alone: around a middle of 5, 2 becomes 8.
    return ToPixel({flip.x ? 2 * middle.x - p.x : p.x, flip.y ? 2 * middle.y - p.y : p.y});
  };
  Batch* batch =
      BatchFor(picture.texture.get(),
               BoxAround(std::array{toPixel(min), toPixel({max.x, min.y}), toPixel(max), toPixel({min.x, max.y})}));
  if (!batch) return;
  batch->texelsPerPixel = std::min(batch->texelsPerPixel, texelsPerUnit / (border * PixelsPerUnit()));
  Vec2 texel{1 / float(picture.texture->Size().x), 1 / float(picture.texture->Size().y)};
  int first = int(batch->vertices.size());
  std::uint32_t color = Packed(tint);
  for (const Line& row : rows) {
    for (const Line& column : columns) {
      Vec2 pixel = toPixel({column.place, row.place});
      batch->vertices.push_back({pixel, color, Vec2{column.texel, row.texel} * texel});
    }
  }
  for (int row = 0; row < 3; ++row) {
    // Borders of size zero leave two lines in the same place. All 16 vertices exist regardless, so
    // the indices stay regular, and only the empty slices are left out.
    if (rows[row].place == rows[row + 1].place) continue;
    for (int column = 0; column < 3; ++column) {
      if (columns[column].place != columns[column + 1].place) {
        AddQuads(batch->indices, first + row * 4 + column, 4, 1);
      }
    }
  }
}

// ---- Plain shapes ----

void Painter::Fill(Rect box, Color color) {
  std::array corners{box.Min(), Vec2{box.x + box.width, box.y}, box.Max(), Vec2{box.x, box.y + box.height}};
  // Only slanted edges need the smoothing of FillConvex; upright boxes get sharp edges and four
  // vertices.
  if (!IsUpright()) return FillConvex(corners, color);
  for (Vec2& corner : corners) corner = ToPixel(corner);
  Batch* batch = color.a * opacity > 0 ? BatchFor(nullptr, BoxAround(corners)) : nullptr;
  if (!batch) return;
  Vec2 white = batch->texture->WhiteTexel();
  int first = int(batch->vertices.size());
  for (Vec2 corner : corners) batch->vertices.push_back({corner, Packed(color), white});
  for (int corner : {0, 1, 2, 0, 2, 3}) batch->indices.push_back(first + corner);
}

void Painter::ShadeMargins(Color color) {
  // Draws nothing, only adds to the shade so far. Two layers of 0.5 give 1 - 0.5 * 0.5 = 0.75, in
  // the colour of the latest.
  marginShade = color.WithAlpha(1 - (1 - marginShade.a) * (1 - color.a * opacity));
}

// The corners may run either way round, but must be convex, since the inside is filled as a fan
// from the first one. They must not lie in `pixels`, which is cleared here.
void Painter::FillConvex(std::span<const Vec2> corners, Color color) {
  int count = int(corners.size());
  if (count < 3 || color.a * opacity <= 0) return;
  pixels.clear();
  for (Vec2 corner : corners) pixels.push_back(ToPixel(corner));
  float area = 0;
  for (int i = 0; i < count; ++i) area += Cross(pixels[i], pixels[(i + 1) % count]);

  Box bounds = BoxAround(pixels);
  Batch* batch = BatchFor(nullptr, {bounds.left - 1, bounds.top - 1, bounds.right + 1, bounds.bottom + 1});
  if (!batch) return;
  Vec2 white = batch->texture->WhiteTexel();
  int first = int(batch->vertices.size());
  std::uint32_t inside = Packed(color), outside = Packed(color.WithAlpha(0));
  // The edge fades out over one pixel.
  for (int i = 0; i < count; ++i) {
    Vec2 before = (pixels[i] - pixels[(i + count - 1) % count]).Normalized();
    Vec2 after = (pixels[(i + 1) % count] - pixels[i]).Normalized();
    Vec2 outwards = (before + after) * (area > 0 ? -1.f : 1.f);
    // Moves both adjoining edges by half a pixel. At a right angle the sum has length 1.41 and the
    // divisor is 1, so the corner moves 0.71 diagonally. The lower limit stops sharp corners from
    // shooting far out.
    outwards = Turned(outwards) / std::max(1 + before.Dot(after), 0.2f) * 0.5f;
    batch->vertices.push_back({pixels[i] - outwards, inside, white});
    batch->vertices.push_back({pixels[i] + outwards, outside, white});
  }
  for (int i = 2; i < count; ++i) {
    for (int corner : {0, i - 1, i}) batch->indices.push_back(first + corner * 2);
  }
  for (int i = 0; i < count; ++i) {
    int here = first + i * 2, next = first + (i + 1) % count * 2;
    for (int corner : {here, here + 1, next, next, here + 1, next + 1}) batch->indices.push_back(corner);
  }
}

void Painter::FillCircle(Vec2 center, float radius, Color color) {
  std::array<Vec2, 64> corners;
  float turn = 2 * std::numbers::pi_v<float>;
  int count = std::max(StepsFor(turn, radius * PixelsPerUnit()), 8);
  for (int i = 0; i < count; ++i) {
    float angle = turn * float(i) / float(count);
    corners[i] = center + Vec2{std::cos(angle), std::sin(angle)} * radius;
  }
  FillConvex(std::span(corners).first(count), color);
}

void Painter::DrawLine(std::span<const Vec2> points, float firstThickness, float lastThickness, Color color) {
  pixels.clear();
  float length = 0;
  for (Vec2 point : points) {
    Vec2 pixel = ToPixel(point);
    float step = pixels.empty() ? 1 : (pixel - pixels.back()).Length();
    // Points closer than this to the last kept one give no reliable direction. The first one
    // counts as a step of 1 and so is always kept.
    if (step < 0.1f) continue;
    if (!pixels.empty()) length += step;
    pixels.push_back(pixel);
  }
  if (pixels.empty() || color.a * opacity <= 0) return;
  if (pixels.size() == 1) return FillCircle(points[0], firstThickness / 2, color);

  float first = firstThickness * PixelsPerUnit() / 2, last = lastThickness * PixelsPerUnit() / 2;
  const float quarter = std::numbers::pi_v<float> / 2;
  sections.clear();
  // Adds a quarter turn of cross-sections between the tip, where both sides meet, and the full
  // width. The first cap runs from the tip and the last one towards it, so all sections follow the
  // line.
  auto addCap = [&](Vec2 center, Vec2 outwards, Vec2 left, float halfWidth, bool isFirst) {
    int steps = StepsFor(quarter, halfWidth);
    for (int i = 0; i <= steps; ++i) {
      float angle = quarter * float(isFirst ? steps - i : i) / float(steps);
      Vec2 along = outwards * std::sin(angle), across = left * std::cos(angle);
      sections.push_back({center, along + across, along - across, halfWidth});
    }
  };

  Vec2 direction = (pixels[1] - pixels[0]).Normalized();
  addCap(pixels[0], -direction, Turned(direction), first, true);
  float way = 0;
  for (std::size_t i = 1; i + 1 < pixels.size(); ++i) {
    float before = (pixels[i] - pixels[i - 1]).Length(), after = (pixels[i + 1] - pixels[i]).Length();
    way += before;
    float halfWidth = Lerp(first, last, way / length);
    Vec2 next = (pixels[i + 1] - pixels[i]) / after;
    Vec2 left = Turned(direction), nextLeft = Turned(next);
    float turn = std::atan2(Cross(direction, next), direction.Dot(next));
    // On the inner side the edges meet in one point, unless the segments are too short.
    Vec2 inner = (left + nextLeft) / std::max(1 + left.Dot(nextLeft), 0.01f);
    // In units of half the thickness: with a segment of 3 pixels and a half width of 4, the inner
    // point may be hypot(1, 0.75) = 1.25 away.
    float longest = std::hypot(1.f, std::min(before, after) / std::max(halfWidth, 0.01f));
    if (inner.Length() > longest) inner = inner.Normalized() * longest;
    int steps = StepsFor(std::abs(turn), halfWidth);
    for (int step = 0; step <= steps; ++step) {
      float angle = turn * float(step) / float(steps);
      Vec2 side = left * std::cos(angle) + Turned(left) * std::sin(angle);
      // A positive turn bends towards the left side, which then holds the inner point while the
      // right side goes around the arc.
      sections.push_back({pixels[i], turn > 0 ? inner : side, turn > 0 ? -side : -inner, halfWidth});
    }
    direction = next;
  }
  addCap(pixels.back(), direction, Turned(direction), last, false);
  FillSections(color);
}

void Painter::FillSections(Color color) {
  Box bounds = BoxAround(pixels);
  // The width changes evenly along the line, so one of its ends is the widest.
  float reach = std::max(sections.front().halfWidth, sections.back().halfWidth) + 1;
  Batch* batch =
      BatchFor(nullptr, {bounds.left - reach, bounds.top - reach, bounds.right + reach, bounds.bottom + reach});
  if (!batch) return;
  Vec2 white = batch->texture->WhiteTexel();
  std::uint32_t outside = Packed(color.WithAlpha(0));
  int first = int(batch->vertices.size());
  for (const CrossSection& s : sections) {
    // The edge fades out over one pixel. Lines that are thinner than a pixel are drawn fainter instead.
    float inner = std::max(s.halfWidth - 0.5f, 0.f), outer = s.halfWidth + 0.5f;
    // A half width of 0.25 gives half the alpha.
    std::uint32_t inside = Packed(color.WithAlpha(color.a * std::min(s.halfWidth * 2, 1.f)));
    batch->vertices.push_back({s.center + s.left * outer, outside, white});
    batch->vertices.push_back({s.center + s.left * inner, inside, white});
    batch->vertices.push_back({s.center + s.right * inner, inside, white});
    batch->vertices.push_back({s.center + s.right * outer, outside, white});
  }
  // Each section has four vertices, which make three strips: a fading edge, the inside and the
  // other fading edge.
  for (int i = 0; i + 1 < int(sections.size()); ++i) AddQuads(batch->indices, first + i * 4, 4, 3);
}
