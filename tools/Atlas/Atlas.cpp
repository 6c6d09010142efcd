// Turns SVG files into textures: a list of pictures and a few pages for each folder that contains any.
//
//   atlas ASSETS GAMES CACHE OUTPUT
//
// The pictures of a game can also be in the game's own folder: GAMES/Snake/icons/snake.svg is equivalent to
// ASSETS/icons/snake.svg.
//
// Rasterised pictures are cached by their content, and folders without changes are skipped. The cost of a change
// therefore depends on the size of the changed folder.

#include <SDL_image.h>
#include <fmt/format.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zstd.h>

#include <array>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <regex>
#include <sstream>

#include "engine/base/Math.h"
#include "engine/workers/Workers.h"

namespace fs = std::filesystem;

namespace {

constexpr int PAGE_SIZE = 2048;
// The number of transparent texels around each picture. With texture filtering, they make the edges of rotated pictures
// smooth.
constexpr int MARGIN = 4;
// Pictures start at multiples of this, so that their edges are still between two texels when the page is scaled down to
// a half or a quarter.
constexpr int GRID = 4;
// The side in texels of the white block at the start of each page, from which plain shapes are drawn.
constexpr int WHITE = 8;
// Pages are compressed in pieces of this many rows, which fit into the processor's cache when they are loaded.
constexpr int ROWS_TOGETHER = 64;
// Part of each fingerprint. Increase it when the output changes.
constexpr int VERSION = 4;

struct Picture {
  std::string name;
  fs::path raster;
  float scale = 2;
  // Pictures with the same number share pages.
  int group = 0;
  // The size, overhang and slices that FindPicture returns.
  Vec2 size;
  Borders overhang, slices;
  // Whether it is opaque along its whole edge, so that copies can be put side by side without a seam.
  bool fillsBox = false;

  SDL_Surface* surface = nullptr;
  // The part of the surface that is not transparent.
  SDL_Rect part{};
  int page = 0, x = 0, y = 0;
};

struct Page {
  int width = PAGE_SIZE, height = 0;
};

std::string ReadText(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("Can't read " + path.string());
  return {std::istreambuf_iterator<char>(file), {}};
}

// Interrupted builds must not leave incomplete files behind.
void WriteWhole(const fs::path& path, std::string_view bytes) {
  fs::create_directories(path.parent_path());
  fs::path beside = path.string() + ".new";
  std::ofstream file(beside, std::ios::binary);
  file << bytes;
  file.close();
  if (!file) throw std::runtime_error("Can't write " + path.string());
  fs::rename(beside, path);
}

std::uint64_t Hash(std::string_view text) {
  std::uint64_t hash = 0xcbf29ce484222325;
  for (unsigned char c : text) hash = (hash ^ c) * 0x100000001b3;
  return hash;
}

// How far the shadow extends beyond the shape. There are three sizes of shadows, and the view box starts as far to the
// left of the shape as its shadow.
Borders OverhangOf(Vec2 viewBoxStart) {
  if (viewBoxStart.x == -7) return {7, 5, 7, 10};
  if (viewBoxStart.x == -16) return {16, 12, 16, 22};
  if (viewBoxStart.x == -42) return {42, 28, 42, 58};
  return {};
}

void ReadLayout(const std::string& svg, Picture& picture) {
  static const std::regex viewBox(R"(viewBox="(\S+) (\S+) (\S+) (\S+)\")");
  static const std::regex slices(R"(slices (\d+)(?: (\d+) (\d+) (\d+))?)");
  std::smatch found;
  if (!std::regex_search(svg, found, viewBox)) throw std::runtime_error(picture.name + ".svg has no viewBox");
  auto number = [&](int i) { return std::stof(found[i].str()); };
  picture.overhang = OverhangOf({number(1), number(2)});
  const Borders& o = picture.overhang;
  picture.size = {number(3) - o.left - o.right, number(4) - o.top - o.bottom};
  if (std::regex_search(svg, found, slices)) {
    bool allAlike = !found[2].matched;
    for (int i = 0;
         float* side : {&picture.slices.left, &picture.slices.top, &picture.slices.right, &picture.slices.bottom}) {
      *side = number(allAlike ? 1 : 1 + i++);
    }
  }
}

void Rasterise(const fs::path& svg, const Picture& picture) {
  std::string zoom = fmt::format("{}", picture.scale), from = svg.string();
  // Equal pictures have the same file in the cache, and other builds may be writing to it as well.
  std::string beside = fmt::format("{}.{}", picture.raster.string(), gettid());
  std::array<const char*, 7> command{"rsvg-convert", "--zoom",     zoom.c_str(), "--output",
                                     beside.c_str(), from.c_str(), nullptr};
  pid_t process;
  int status = 0;
  if (posix_spawnp(&process, command[0], nullptr, nullptr, const_cast<char**>(command.data()), environ) != 0) {
    throw std::runtime_error("rsvg-convert does not start. Is librsvg2-bin installed?");
  }
  waitpid(process, &status, 0);
  if (status != 0) throw std::runtime_error("rsvg-convert can't draw " + svg.string());
  fs::rename(beside, picture.raster);
}

// ---- Packing ----

bool IsClear(const SDL_Surface& surface, int x, int y) {
  return static_cast<const std::uint8_t*>(surface.pixels)[y * surface.pitch + x * 4 + 3] == 0;
}

bool IsOpaqueAround(const SDL_Surface& surface) {
  auto alpha = [&](int x, int y) {
    return static_cast<const std::uint8_t*>(surface.pixels)[y * surface.pitch + x * 4 + 3];
  };
  for (int x = 0; x < surface.w; ++x) {
    if (alpha(x, 0) < 255 || alpha(x, surface.h - 1) < 255) return false;
  }
  for (int y = 0; y < surface.h; ++y) {
    if (alpha(0, y) < 255 || alpha(surface.w - 1, y) < 255) return false;
  }
  return true;
}

// Removes transparent borders, and counts them as negative overhang.
void Trim(Picture& picture) {
  const SDL_Surface& s = *picture.surface;
  auto rowIsClear = [&](int y) {
    for (int x = 0; x < s.w; ++x) {
      if (!IsClear(s, x, y)) return false;
    }
    return true;
  };
  auto columnIsClear = [&](int x) {
    for (int y = 0; y < s.h; ++y) {
      if (!IsClear(s, x, y)) return false;
    }
    return true;
  };
  int left = 0, top = 0, right = s.w, bottom = s.h;
  while (top < bottom - 1 && rowIsClear(top)) ++top;
  while (bottom > top + 1 && rowIsClear(bottom - 1)) --bottom;
  while (left < right - 1 && columnIsClear(left)) ++left;
  while (right > left + 1 && columnIsClear(right - 1)) --right;
  left -= left % GRID;
  top -= top % GRID;
  picture.part = {left, top, right - left, bottom - top};
  picture.overhang.left -= float(left) / picture.scale;
  picture.overhang.top -= float(top) / picture.scale;
  picture.overhang.right -= float(s.w - right) / picture.scale;
  picture.overhang.bottom -= float(s.h - bottom) / picture.scale;
}

void Load(Picture& picture) {
  SDL_Surface* loaded = IMG_Load(picture.raster.c_str());
  if (!loaded) throw std::runtime_error(picture.raster.string() + ": " + IMG_GetError());
  picture.surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ABGR8888, 0);
  SDL_FreeSurface(loaded);
  picture.part = {0, 0, picture.surface->w, picture.surface->h};
  picture.fillsBox = IsOpaqueAround(*picture.surface);
  if (picture.slices == Borders{}) Trim(picture);
}

// Arranges the pictures of each group in rows, starting with the tallest.
std::vector<Page> Pack(std::vector<Picture>& pictures) {
  std::vector<Picture*> inOrder;
  for (Picture& picture : pictures) inOrder.push_back(&picture);
  std::ranges::stable_sort(inOrder, {}, [](const Picture* p) { return std::pair(p->group, -p->part.h); });

  auto withMargin = [](int texels) { return (texels + 2 * MARGIN + GRID - 1) / GRID * GRID; };
  std::vector<Page> pages;
  int x = 0, y = 0, rowHeight = 0, group = -1;
  for (Picture* picture : inOrder) {
    int width = withMargin(picture->part.w), height = withMargin(picture->part.h);
    bool startsGroup = std::exchange(group, picture->group) != picture->group;
    if (!startsGroup && x + width > PAGE_SIZE) {
      y += rowHeight;
      x = rowHeight = 0;
    }
    if (startsGroup || y + height > PAGE_SIZE) {
      pages.emplace_back();
      x = withMargin(WHITE);
      y = rowHeight = 0;
    }
    picture->page = int(pages.size()) - 1;
    picture->x = x + MARGIN;
    picture->y = y + MARGIN;
    x += width;
    rowHeight = std::max(rowHeight, height);
    Page& page = pages.back();
    page.height = std::max(page.height, y + rowHeight);
    page.width = std::max(PAGE_SIZE, x);
  }
  // Makes each page as narrow as its pictures allow.
  for (int i = 0; i < int(pages.size()); ++i) {
    int right = 0;
    for (const Picture& picture : pictures) {
      if (picture.page == i) right = std::max(right, picture.x + picture.part.w + MARGIN);
    }
    pages[i].width = (right + GRID - 1) / GRID * GRID;
  }
  return pages;
}

// Colours are premultiplied with their opacity, as texture filtering would otherwise mix them wrongly.
std::uint32_t Premultiplied(const std::uint8_t* p) {
  auto part = [&](int i) { return std::uint32_t(p[i] * p[3] + 127) / 255; };
  return part(0) | part(1) << 8 | part(2) << 16 | std::uint32_t(p[3]) << 24;
}

std::string Compressed(const Page& page, int index, const std::vector<Picture>& pictures) {
  std::vector<std::uint32_t> texels(std::size_t(page.width) * page.height);
  for (int y = 0; y < WHITE; ++y) std::fill_n(texels.begin() + y * page.width, WHITE, 0xFFFFFFFF);
  for (const Picture& picture : pictures) {
    if (picture.page != index) continue;
    for (int y = 0; y < picture.part.h; ++y) {
      auto* from = static_cast<const std::uint8_t*>(picture.surface->pixels) +
                   (picture.part.y + y) * picture.surface->pitch + picture.part.x * 4;
      auto to = texels.begin() + std::size_t(picture.y + y) * page.width + picture.x;
      for (int x = 0; x < picture.part.w; ++x) *to++ = Premultiplied(from + x * 4);
    }
  }
  std::string compressed;
  for (int y = 0; y < page.height; y += ROWS_TOGETHER) {
    int rows = std::min(ROWS_TOGETHER, page.height - y);
    std::size_t size = std::size_t(page.width) * rows * sizeof(std::uint32_t);
    std::string piece(ZSTD_compressBound(size), 0);
    piece.resize(ZSTD_compress(piece.data(), piece.size(), &texels[std::size_t(y) * page.width], size, 9));
    compressed += piece;
  }
  return compressed;
}

void WriteFolder(const std::string& fingerprint, std::vector<Picture>& pictures, const fs::path& output) {
  for (Picture& picture : pictures) Load(picture);
  std::vector<Page> pages = Pack(pictures);

  Workers().ForEach(int(pages.size()), [&](int i) {
    WriteWhole(fmt::format("{}-{}.page", output.string(), i), Compressed(pages[i], i, pictures));
  });

  std::string list = fmt::format("{}\n{}\n", fingerprint, pages.size());
  for (const Page& page : pages) list += fmt::format("{} {}\n", page.width, page.height);
  for (const Picture& p : pictures) {
    const Borders &o = p.overhang, &s = p.slices;
    list += fmt::format("{} {} {} {} {} {} {} {} {} {} {} {} {} {} {} {} {} {}\n", p.name, p.page, p.x, p.y, p.part.w,
                        p.part.h, p.scale, p.size.x, p.size.y, o.left, o.top, o.right, o.bottom, s.left, s.top, s.right,
                        s.bottom, int(p.fillsBox));
    SDL_FreeSurface(p.surface);
  }
  // Written last, as it means that everything else is complete.
  WriteWhole(output.string() + ".pictures", list);
}

std::string FingerprintOf(const fs::path& output) {
  std::ifstream list(output.string() + ".pictures");
  std::string fingerprint;
  std::getline(list, fingerprint);
  return fingerprint;
}

std::map<std::string, float> ReadScales(const fs::path& file) {
  std::map<std::string, float> scales;
  std::ifstream lines(file);
  for (std::string line; std::getline(lines, line);) {
    std::size_t space = line.find(' ');
    if (!line.starts_with('#') && space != line.npos) scales[line.substr(0, space)] = std::stof(line.substr(space));
  }
  return scales;
}

// The groups of pictures with pages of their own, numbered by the lines of the file that lists them.
std::map<std::string, int> ReadGroups(const fs::path& file) {
  std::map<std::string, int> groups;
  std::ifstream lines(file);
  int group = 0;
  for (std::string line; std::getline(lines, line);) {
    if (line.starts_with('#')) continue;
    ++group;
    std::istringstream names(line);
    for (std::string name; names >> name;) groups[name] = group;
  }
  return groups;
}

// Finds the SVG files below a folder, grouped by the relative path of their folders.
void FindPictures(const fs::path& root, std::map<std::string, std::vector<fs::path>>& folders) {
  for (const auto& entry : fs::recursive_directory_iterator(root)) {
    if (entry.path().extension() != ".svg") continue;
    folders[fs::relative(entry.path().parent_path(), root).generic_string()].push_back(entry.path());
  }
}

void MakePictures(const fs::path& assets, const fs::path& games, const fs::path& cache, const fs::path& output) {
  fs::create_directories(cache);
  std::map<std::string, float> scales = ReadScales(assets / "scales.txt");
  std::map<std::string, int> groups = ReadGroups(assets / "pages.txt");

  std::map<std::string, std::vector<fs::path>> folders;
  FindPictures(assets, folders);
  for (const auto& room : fs::directory_iterator(games)) FindPictures(room.path(), folders);

  struct Job {
    fs::path svg;
    const Picture* picture;
  };
  std::vector<Job> toRasterise;
  std::map<std::string, std::vector<Picture>> changed;
  std::map<std::string, std::string> fingerprints;
  for (auto& [folder, files] : folders) {
    std::ranges::sort(files, {}, &fs::path::filename);
    // Pictures with the same name would replace each other.
    if (auto twin = std::ranges::adjacent_find(files, {}, &fs::path::filename); twin != files.end())
      throw std::runtime_error(fmt::format("Two pictures have one name: {} and {}", twin->string(), twin[1].string()));
    std::vector<Picture> pictures;
    std::string contents = fmt::format("{}", VERSION);
    for (const fs::path& file : files) {
      std::string svg = ReadText(file);
      Picture& picture = pictures.emplace_back();
      picture.name = file.stem().string();
      // Spaces separate the columns in the list of a folder's pictures.
      if (picture.name.find(' ') != picture.name.npos)
        throw std::runtime_error("A space in the name: " + file.string());
      for (const std::string& key : {folder, folder + "/" + picture.name}) {
        if (auto scale = scales.find(key); scale != scales.end()) picture.scale = scale->second;
      }
      if (auto group = groups.find(folder + "/" + picture.name); group != groups.end()) picture.group = group->second;
      ReadLayout(svg, picture);
      picture.raster = cache / fmt::format("{:016x}.png", Hash(fmt::format("{} {}", picture.scale, svg)));
      contents += fmt::format("{}{}{}", picture.name, picture.group, picture.raster.filename().string());
    }
    std::string fingerprint = fmt::format("{:016x}", Hash(contents));
    if (FingerprintOf(output / folder) == fingerprint) continue;
    fingerprints[folder] = fingerprint;
    std::vector<Picture>& kept = changed[folder] = std::move(pictures);
    for (std::size_t i = 0; i < files.size(); ++i) {
      if (!fs::exists(kept[i].raster)) toRasterise.push_back({files[i], &kept[i]});
    }
  }

  // Large files take the longest, so they are started first.
  std::ranges::sort(toRasterise, std::greater{}, [](const Job& job) { return fs::file_size(job.svg); });
  // Each processor already works on a picture of its own, so threads within the rasteriser would only slow it down.
  setenv("RAYON_NUM_THREADS", "1", 1);
  Workers().ForEach(int(toRasterise.size()), [&](int i) { Rasterise(toRasterise[i].svg, *toRasterise[i].picture); });
  for (auto& [folder, pictures] : changed) WriteFolder(fingerprints[folder], pictures, output / folder);
  fmt::print("{} pictures drawn, {} of {} folders written\n", toRasterise.size(), changed.size(), folders.size());
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 5) {
    std::cerr << "atlas ASSETS GAMES CACHE OUTPUT\n";
    return 2;
  }
  try {
    MakePictures(arguments[1], arguments[2], arguments[3], arguments[4]);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}
