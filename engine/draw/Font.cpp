/*
 * Turns text into placed glyphs and glyphs into pixels. ShapeText splits a text into runs of one
 * face and lets HarfBuzz shape them, with results relative to the text's size. GetGlyphImage has
 * FreeType draw a glyph at a given size and phase the first time it is wanted, and keeps it on a
 * shared texture page. TidyGlyphs may discard all pages at once, so no reference to a GlyphImage
 * may be kept across it.
 */
#include "engine/draw/Font.h"

#include <fmt/format.h>
#include <ft2build.h>
#include <hb.h>

#include <memory>
#include <unordered_map>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"
#include "engine/draw/Texture.h"

namespace {

// Indexed by Face, so the order must match that enum. Both fallbacks use the same file; Rasterise
// makes the bold one thicker.
constexpr const char* FILES[] = {"Quicksand-Medium.ttf", "Quicksand-Bold.ttf", "DroidSansFallbackFull.ttf",
                                 "DroidSansFallbackFull.ttf"};
constexpr int FACE_COUNT = 4;
// In Quicksand there is too much space around the 4. This much is removed on each side, relative to the text's size.
constexpr float ROOM_TAKEN_FROM_4 = 0.05f;

// A typeface, loaded for the shaper and the rasteriser.
struct LoadedFace {
  FT_Face outlines = nullptr;
  std::unique_ptr<hb_font_t, void (*)(hb_font_t*)> font{nullptr, hb_font_destroy};
  float unitsPerEm = 1000;

  bool Has(char32_t letter) const {
    hb_codepoint_t glyph;
    return font && hb_font_get_nominal_glyph(font.get(), letter, &glyph);
  }
};

// If the file cannot be opened, font and outlines stay null, which Has, ShapeRun and Rasterise
// check. Loaded keeps this result as well, so the error is logged once per face.
LoadedFace LoadFace(const char* file) {
  static FT_Library library = [] {
    FT_Library made;
    FT_Init_FreeType(&made);
    return made;
  }();
  std::string path = (Resources::Folder() / "fonts" / file).string();
  LoadedFace loaded;
  if (FT_New_Face(library, path.c_str(), 0, &loaded.outlines) != 0) {
    EngineLog::Error(fmt::format("There is no font {}", path));
    return loaded;
  }
  hb_blob_t* blob = hb_blob_create_from_file(path.c_str());
  hb_face_t* face = hb_face_create(blob, 0);
  loaded.font.reset(hb_font_create(face));
  loaded.unitsPerEm = float(hb_face_get_upem(face));
  // These calls give up only the local references; the font keeps its face, and the face keeps the
  // data.
  hb_face_destroy(face);
  hb_blob_destroy(blob);
  return loaded;
}

const LoadedFace& Loaded(Face face) {
  static std::unique_ptr<LoadedFace> faces[FACE_COUNT];
  auto& loaded = faces[int(face)];
  if (!loaded) loaded = std::make_unique<LoadedFace>(LoadFace(FILES[int(face)]));
  return *loaded;
}

// Shapes the letters of `text` from `start` to `end`, which all use the same face.
void ShapeRun(std::u32string_view text, int start, int end, Face face, std::vector<ShapedGlyph>& shaped) {
  const LoadedFace& loaded = Loaded(face);
  if (!loaded.font) return;
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  static_assert(sizeof(char32_t) == sizeof(std::uint32_t));
  // Passing the whole text lets the shaper see the letters around the run, and makes each cluster
  // an index into the whole text, as the lookup of the 4 below requires.
  hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(text.data()), int(text.size()), start,
                      end - start);
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(loaded.font.get(), buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
  float em = loaded.unitsPerEm;
  for (unsigned i = 0; i < count; ++i) {
    ShapedGlyph glyph{face, infos[i].codepoint, int(infos[i].cluster), float(places[i].x_advance) / em,
                      Vec2{float(places[i].x_offset), float(places[i].y_offset)} / em};
    if (text[infos[i].cluster] == U'4') {
      // At size 30 the advance shrinks by 3 and the figure moves 1.5 to the left, so both sides
      // lose the same.
      glyph.advance -= 2 * ROOM_TAKEN_FROM_4;
      glyph.offset.x -= ROOM_TAKEN_FROM_4;
    }
    shaped.push_back(glyph);
  }
}

// ---- Pixels ----

constexpr int PAGE = 1024;
constexpr int MOST_PAGES = 6;

struct GlyphKey {
  Face face;
  std::uint32_t glyph;
  int size;  // in 64ths of a pixel
  int phase;

  bool operator==(const GlyphKey&) const = default;
};
struct HashGlyphKey {
  std::size_t operator()(const GlyphKey& key) const {
    // Glyph, size, phase and face start at bits 0, 20, 44 and 48. Overlapping values could only
    // cause collisions, which the comparison of keys resolves.
    std::uint64_t mixed =
        key.glyph | std::uint64_t(key.size) << 20 | std::uint64_t(key.phase) << 44 | std::uint64_t(key.face) << 48;
    return std::size_t(mixed * 0x9E3779B97F4A7C15 >> 16);
  }
};

// The glyphs that have been drawn, arranged in rows on a few textures.
class GlyphPages {
 public:
  static GlyphPages& Get() {
    static GlyphPages pages;
    return pages;
  }

  // Empty results are stored too, so a glyph that cannot be drawn is not tried again until Tidy
  // clears the list.
  const GlyphImage& Find(const GlyphKey& key) {
    auto found = images.find(key);
    return found != images.end() ? found->second : images.emplace(key, Rasterise(key)).first->second;
  }

  void Tidy() {
    // The textures of an earlier window are lost.
    int windowNow = Window::Current()->Number();
    if (window == windowNow && int(pages.size()) < MOST_PAGES) return;
    window = windowNow;
    // The images point to the textures, so both must go together. With no pages left, FindRoom
    // starts a new one and resets its position.
    images.clear();
    pages.clear();
  }

 private:
  // Leaves a transparent pixel on all sides.
  GlyphImage Rasterise(const GlyphKey& key);
  Vec2Int FindRoom(int width, int height);

  std::unordered_map<GlyphKey, GlyphImage, HashGlyphKey> images;
  std::vector<std::unique_ptr<Texture>> pages;
  int x = 0, y = 0, rowHeight = 0;
  int window = 0;
};

// Fills rows from left to right, each as high as its highest glyph. At x = 1000 a glyph 30 wide
// would end at 1030, beyond 1024, so it starts the next row. When that does not fit below, a new
// page begins; earlier pages are not filled up.
Vec2Int GlyphPages::FindRoom(int width, int height) {
  if (x + width > PAGE) {
    x = 0;
    y += rowHeight;
    rowHeight = 0;
  }
  if (pages.empty() || y + height > PAGE) {
    pages.push_back(std::make_unique<Texture>(Vec2Int{PAGE, PAGE}, Texture::Kind::Changing, [](const auto& take) {
      Bitmap rows{PAGE, Texture::WHITE, std::vector<std::uint32_t>(PAGE * Texture::WHITE)};
      // The first strip carries a white square in its left corner and the rest of the page is
      // transparent. Glyphs start one pixel to the right of the square.
      for (int row = 0; row < Texture::WHITE; ++row) std::fill_n(&rows.At(0, row), Texture::WHITE, 0xFFFFFFFF);
      take(rows);
      std::ranges::fill(rows.pixels, 0);
      for (int row = Texture::WHITE; row < PAGE; row += Texture::WHITE) take(rows);
    }));
    x = Texture::WHITE + 1;
    y = 0;
    rowHeight = Texture::WHITE + 1;
  }
  Vec2Int place{x, y};
  x += width;
  rowHeight = std::max(rowHeight, height);
  return place;
}

GlyphImage GlyphPages::Rasterise(const GlyphKey& key) {
  FT_Face face = Loaded(key.face).outlines;
  if (!face) return {};
  // At 72 dots per inch a point is a pixel, so the size in 64ths can be passed on as it is.
  FT_Set_Char_Size(face, 0, key.size, 72, 72);
  if (FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  FT_GlyphSlot slot = face->glyph;
  // At 48 pixels the size is 3072, so the strength is 128, or 2 pixels.
  if (key.face == Face::FallbackBold) FT_Outline_Embolden(&slot->outline, key.size / 24);
  // Moves the outline right by a fraction of a pixel before it is drawn, so that glyphs can stand
  // between whole pixels.
  FT_Outline_Translate(&slot->outline, key.phase * 64 / GLYPH_PHASES, 0);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || slot->bitmap.width == 0) return {};

  const FT_Bitmap& drawn = slot->bitmap;
  Bitmap bitmap{int(drawn.width) + 2, int(drawn.rows) + 2, {}};
  if (bitmap.width > PAGE / 2 || bitmap.height > PAGE / 2) return {};
  bitmap.pixels.resize(std::size_t(bitmap.width) * bitmap.height);
  bool premultiplies = Window::Current()->Premultiplies();
  for (int row = 0; row < int(drawn.rows); ++row) {
    for (int column = 0; column < int(drawn.width); ++column) {
      std::uint32_t alpha = drawn.buffer[row * drawn.pitch + column];
      // The glyph is white, with its coverage as alpha: 0x80 becomes 0x80808080 if premultiplied
      // and 0x80FFFFFF if not.
      bitmap.At(column + 1, row + 1) = premultiplies ? alpha * 0x01010101 : alpha << 24 | 0xFFFFFF;
    }
  }
  Vec2Int place = FindRoom(bitmap.width, bitmap.height);
  pages.back()->Update(place, bitmap);
  // The offset includes the transparent border of one pixel. FreeType counts the top upwards, so
  // 20 becomes -21 here.
  return {pages.back().get(),
          {float(place.x), float(place.y), float(bitmap.width), float(bitmap.height)},
          {float(slot->bitmap_left - 1), float(-slot->bitmap_top - 1)}};
}

}  // namespace

std::vector<ShapedGlyph> ShapeText(std::u32string_view text, bool bold) {
  Face main = bold ? Face::Bold : Face::Medium, fallback = bold ? Face::FallbackBold : Face::FallbackMedium;
  auto faceFor = [&](char32_t letter) {
    // A letter that neither face has stays with the main face, so it does not split the run.
    return Loaded(main).Has(letter) || !Loaded(fallback).Has(letter) ? main : fallback;
  };
  std::vector<ShapedGlyph> shaped;
  for (int start = 0, end = 0, length = int(text.size()); start < length; start = end) {
    Face face = faceFor(text[start]);
    while (end < length && faceFor(text[end]) == face) ++end;
    ShapeRun(text, start, end, face, shaped);
  }
  return shaped;
}

const GlyphImage& GetGlyphImage(Face face, std::uint32_t glyph, float pixelSize, int phase) {
  static const GlyphImage none;
  // Without a renderer there are no textures to keep it on.
  if (!Window::Current()->HasRenderer()) return none;
  return GlyphPages::Get().Find({face, glyph, int(std::lround(pixelSize * 64)), phase});
}

void TidyGlyphs() { GlyphPages::Get().Tidy(); }
