/*
 * Resolves picture names to small Picture values, and makes pictures from bitmaps or for cameras
 * to draw into. The first request for a folder reads its list into `folders`, where it stays; the
 * pictures of a page share one Texture, whose texels are read separately when they are needed. Use
 * counts of those textures tell FreeUnusedPictures what can go. The functions for camera targets
 * at the end work through the renderer of the current window.
 */
#include "engine/draw/Picture.h"

#include <SDL.h>
#include <fmt/format.h>
#include <zstd.h>

#include <fstream>
#include <limits>
#include <unordered_map>

#include "engine/base/EngineLog.h"
#include "engine/base/Resources.h"
#include "engine/draw/Texture.h"

namespace {

// How many of the transparent texels around a picture are drawn with it.
constexpr float MARGIN = 2;
// The largest width and height of a page of pictures, in texels. A file that claims more is damaged, and would fill the
// memory.
constexpr int LARGEST_PAGE = 4096;

// Reads a page as written by the program `atlas`: compressed in pieces of several rows each.
void ReadPage(const std::filesystem::path& path, int width, const Texture::TakeRows& take) {
  // A missing file leaves the string empty, which counts as damaged and is logged below.
  std::ifstream file(path, std::ios::binary);
  std::string compressed{std::istreambuf_iterator<char>(file), {}};
  std::size_t rowBytes = std::size_t(width) * sizeof(std::uint32_t);
  Bitmap rows{width, 0, {}};
  bool isWhole = !compressed.empty();
  for (std::string_view left = compressed; isWhole && !left.empty();) {
    // The pieces follow each other without a table, so the compressed size of one is what leads to
    // the next.
    std::size_t size = ZSTD_findFrameCompressedSize(left.data(), left.size());
    std::size_t bytes = ZSTD_getFrameContentSize(left.data(), left.size());
    // Checked before memory is reserved. An unknown or invalid content size comes back as a huge
    // number and fails the limit, and `rowBytes > 0` has to precede the division.
    isWhole = !ZSTD_isError(size) && rowBytes > 0 && bytes % rowBytes == 0 && bytes <= LARGEST_PAGE * rowBytes;
    if (!isWhole) break;
    // At a width of 1024 a row has 4096 bytes, so a piece of 65536 bytes holds 16 rows.
    rows.height = int(bytes / rowBytes);
    rows.pixels.resize(std::size_t(width) * rows.height);
    isWhole = ZSTD_decompress(rows.pixels.data(), bytes, left.data(), size) == bytes;
    // The next piece overwrites `rows`, so `take` must be done with them when it returns. Rows
    // taken before damage is found are not withdrawn.
    if (isWhole) take(rows);
    left.remove_prefix(size);
  }
  if (!isWhole) EngineLog::Error(fmt::format("The pictures in {} can't be read", path.string()));
}

using Pictures = std::unordered_map<std::string, Picture>;

// Finds the pictures of a folder below assets/. Their texels are loaded when they are first drawn.
Pictures LoadFolder(const std::string& folder) {
  std::filesystem::path path = Resources::Folder() / "pictures" / folder;
  std::ifstream list(path.string() + ".pictures");
  std::string fingerprint;
  int pageCount = 0;
  // If the list is missing, the count stays 0 and the folder is simply empty. The fingerprint is
  // read only to get past it.
  list >> fingerprint >> pageCount;
  std::vector<std::shared_ptr<Texture>> pages;
  for (int i = 0; i < pageCount; ++i) {
    Vec2Int size;
    list >> size.x >> size.y;
    std::string page = fmt::format("pictures/{}-{}.page", folder, i);
    if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > LARGEST_PAGE) {
      EngineLog::Error(fmt::format("{} can't have the size {} x {}", page, size.x, size.y));
      // The page keeps its place in the vector, because pictures refer to pages by number.
      size = {1, 1};
    }
    // Holds copies of the path and width, as it can run long after this function has returned.
    auto read = [page, width = size.x](const auto& take) { ReadPage(Resources::Folder() / page, width, take); };
    pages.push_back(std::make_shared<Texture>(size, Texture::Kind::Fixed, read));
  }

  Pictures pictures;
  std::string name;
  int page;
  float scale;
  // `p` is reused for the next picture, so each of its fields that matters has to be set again in
  // every pass.
  for (Picture p; list >> name >> page >> p.area.x >> p.area.y >> p.area.width >> p.area.height >> scale;) {
    list >> p.size.x >> p.size.y;
    for (Borders* borders : {&p.overhang, &p.slices}) {
      list >> borders->left >> borders->top >> borders->right >> borders->bottom;
    }
    list >> p.fillsBox;
    // Throws if the list names a page that it didn't declare.
    p.texture = pages.at(page);
    p.margin = MARGIN;
    if (!p.fillsBox) {
      // Includes the transparent texels around it, which make its edge smooth at any position.
      float room = MARGIN / scale;
      // `scale` is in texels per canvas unit: at 2, the area grows by 2 texels on each side and
      // the overhang by 1 unit. Both must grow together, or the shape would change its size.
      p.area = Rect::Between(p.area.Min() - Vec2{MARGIN, MARGIN}, p.area.Max() + Vec2{MARGIN, MARGIN});
      p.overhang = {p.overhang.left + room, p.overhang.top + room, p.overhang.right + room, p.overhang.bottom + room};
      // Slices are measured from the edge that has just moved outwards. One of 0 means that there
      // is no border on that side, and has to stay 0.
      for (float* slice : {&p.slices.left, &p.slices.top, &p.slices.right, &p.slices.bottom}) {
        if (*slice > 0) *slice += room;
      }
    }
    pictures.emplace(name, p);
  }
  return pictures;
}

// Growing an unordered_map doesn't move its elements, so the pointers that Find returns stay
// valid.
std::unordered_map<std::string, Pictures> folders;

// Splits at the last slash: "art/shared/circle" is "circle" in the folder "art/shared". Without a
// slash, the whole name serves as both. A folder that couldn't be read is remembered as empty and
// not tried again.
const Picture* Find(std::string_view name) {
  std::size_t slash = name.rfind('/');
  std::string folder(name.substr(0, slash));
  auto found = folders.find(folder);
  if (found == folders.end()) found = folders.emplace(folder, LoadFolder(folder)).first;
  auto picture = found->second.find(std::string(name.substr(slash + 1)));
  return picture == found->second.end() ? nullptr : &picture->second;
}

// Rounds to the nearest value, roughly: 200 at an opacity of 128 becomes (25600 + 127) / 255 =
// 100.
std::uint32_t Premultiplied(std::uint32_t pixel) {
  std::uint32_t alpha = pixel >> 24;
  auto part = [&](int shift) { return ((pixel >> shift & 255) * alpha + 127) / 255 << shift; };
  return part(0) | part(8) | part(16) | alpha << 24;
}

}  // namespace

Picture FindPicture(std::string_view name) {
  const Picture* found = Find(name);
  if (!found) EngineLog::Error(fmt::format("There is no picture \"{}\"", name));
  return found ? *found : Picture{};
}

bool HasPicture(std::string_view name) { return Find(name); }

void FreeUnusedPictures() {
  for (const auto& [folder, pictures] : folders) {
    // `pictures` itself holds each texture once per picture.
    std::unordered_map<Texture*, long> held;
    // Has to be complete before the comparison below. If 40 pictures share a page and its use
    // count is 41, one copy is held elsewhere and the page stays. Pages are never shared between
    // folders, so counting within one is enough.
    for (const auto& [name, picture] : pictures) ++held[picture.texture.get()];
    for (const auto& [name, picture] : pictures) {
      if (picture.texture.use_count() == held[picture.texture.get()]) picture.texture->Free();
    }
  }
}

void Picture::Prefetch() const {
  // Without a display most frames are never drawn, and without a window none are.
  const Window* window = Window::Current();
  if (!texture || texture->IsInMemory() || !window || !window->isWatched) return;
  // A smaller version is enough: if necessary, the full one follows soon after the picture was first drawn.
  texture->Need(std::numeric_limits<float>::max());
}

// The area in the texture stays the same, so the result still compares equal to the original.
Picture Picture::Scaled(float factor) const {
  Picture picture = *this;
  picture.size = size * factor;
  picture.overhang = overhang * factor;
  picture.slices = slices * factor;
  return picture;
}

Picture Picture::Cut(Rect part) const {
  // Texels per canvas unit, with the shadow counted on both sides of the division.
  Vec2 scale{area.width / (size.x + overhang.left + overhang.right),
             area.height / (size.y + overhang.top + overhang.bottom)};
  Picture cut = *this;
  cut.size = part.Size();
  cut.overhang = cut.slices = {};
  // Canvas units count up from the bottom and texels down from the top, so y is turned over. For a
  // shape of 100 x 60 without overhang at 2 texels per unit, a part at (10, 20) of 30 x 10 starts
  // 20 texels from the left and (60 - 20 - 10) * 2 = 60 from the top.
  cut.area = {area.x + (part.x + overhang.left) * scale.x,
              area.y + (size.y - part.y - part.height + overhang.top) * scale.y, part.width * scale.x,
              part.height * scale.y};
  cut.fillsBox = true;
  // Around the cut lies the rest of the picture, not transparent texels.
  cut.margin = 0;
  return cut;
}

Picture MakePicture(const Bitmap& bitmap, float unitsPerPixel) {
  // The layout from the top is a white block, a transparent gap of two margins, the bitmap and one
  // more margin. The picture's area starts below the gap, so smoothing at its edge can't pick up
  // the white.
  int margin = int(MARGIN), top = Texture::WHITE + 2 * margin;
  Vec2Int size{std::max(bitmap.width, Texture::WHITE) + 2 * margin, bitmap.height + top + margin};
  Bitmap padded{size.x, size.y, std::vector<std::uint32_t>(std::size_t(size.x) * size.y)};
  for (int y = 0; y < Texture::WHITE; ++y) {
    for (int x = 0; x < Texture::WHITE; ++x) padded.At(x, y) = 0xFFFFFFFF;
  }
  for (int y = 0; y < bitmap.height; ++y) {
    for (int x = 0; x < bitmap.width; ++x) padded.At(x + margin, y + top) = Premultiplied(bitmap.At(x, y));
  }
  Picture picture;
  picture.size = Vec2{float(bitmap.width), float(bitmap.height)} * unitsPerPixel;
  picture.area = {MARGIN, float(top), float(bitmap.width), float(bitmap.height)};
  // The reader owns a copy of the texels, so the caller's bitmap may go away.
  picture.texture =
      std::make_shared<Texture>(size, Texture::Kind::Changing, [padded](const auto& take) { take(padded); });
  picture.fillsBox = true;
  picture.margin = MARGIN;
  return picture;
}

Picture MakeCameraTarget(Vec2Int pixels, float unitsPerPixel) {
  Picture picture;
  picture.area = {0, 0, float(pixels.x), float(pixels.y)};
  picture.size = picture.area.Size() * unitsPerPixel;
  picture.texture = std::make_shared<Texture>(pixels, Texture::Kind::CameraTarget);
  picture.fillsBox = true;
  return picture;
}

namespace {

// Afterwards the target is the window again, not whatever was set before, so this can't be nested
// in other drawing to a target.
template <class Work>
void WorkOn(const Picture& cameraTarget, Work work) {
  SDL_Renderer* renderer = Window::Current()->Renderer();
  SDL_SetRenderTarget(renderer, cameraTarget.texture->Get());
  work(renderer);
  SDL_SetRenderTarget(renderer, nullptr);
}

}  // namespace

Bitmap ReadPixels(const Picture& cameraTarget) {
  Bitmap bitmap{int(cameraTarget.area.width), int(cameraTarget.area.height), {}};
  bitmap.pixels.resize(std::size_t(bitmap.width) * bitmap.height);
  WorkOn(cameraTarget, [&](SDL_Renderer* renderer) {
    // In this format red is in the lowest byte and opacity in the highest, as elsewhere in Bitmap.
    // SDL writes straight into the vector, which therefore needs its full size beforehand.
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_ABGR8888, bitmap.pixels.data(), bitmap.width * 4);
  });
  return bitmap;
}

void Clear(const Picture& cameraTarget) {
  cameraTarget.texture->HasChanged();
  WorkOn(cameraTarget, [](SDL_Renderer* renderer) {
    // SDL clears with the current draw colour, here fully transparent, and that colour stays set
    // afterwards.
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
    SDL_RenderClear(renderer);
  });
}

void DrawOver(const Picture& cameraTarget, const Picture& otherCameraTarget) {
  cameraTarget.texture->HasChanged();
  SDL_Texture* other = otherCameraTarget.texture->Get();
  // Without rectangles, SDL stretches the whole source over the whole target.
  WorkOn(cameraTarget, [&](SDL_Renderer* renderer) { SDL_RenderCopy(renderer, other, nullptr, nullptr); });
}
