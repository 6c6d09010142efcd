#include "tools/TapMatchLevels/LevelDesign.h"

#include <algorithm>
#include <set>

#include "Games/Separate/64_TAPMATCH/Level.h"

using TapMatch::Level;

namespace {

constexpr int TILE = Level::TILE_SIZE;

class Designer {
 public:
  Designer(const DesignWish& wish, Random& random)
      : wish(wish), random(random), width(TILE * (wish.shape.Width() - 1)), isSymmetric(wish.shape.IsSymmetric()) {}

  LevelDesign Build() {
    AddLayer(SpotsOf(wish.shape, {0, 0}));
    for (int layer = 1; layer < wish.maxLayers; ++layer) {
      int before = Count();
      AddLayer(NextLayer(layer));
      // Removes the layer again if the number of tiles was closer to the wish without it.
      if (Count() - wish.tiles <= wish.tiles - before) continue;
      layers.pop_back();
      break;
    }
    MakeTriples();
    std::erase_if(layers, [](const auto& layer) { return layer.empty(); });
    return {wish.shape.name + ", " + SchemeName(), layers};
  }

 private:
  std::string SchemeName() const {
    constexpr const char* names[] = {"terrace", "bricks", "emblem", "scatter", "towers", "fans"};
    return names[int(wish.scheme)];
  }

  int Count() const {
    int count = 0;
    for (const auto& layer : layers) count += int(layer.size());
    return count;
  }

  static std::vector<Spot> SpotsOf(const Shape& shape, Spot corner) {
    std::vector<Spot> spots;
    for (int row = 0; row < shape.Height(); ++row) {
      for (int column = 0; column < shape.Width(); ++column) {
        if (shape.rows[row][column] != '#') continue;
        spots.push_back({corner.x + TILE * column, corner.y + TILE * (shape.Height() - 1 - row)});
      }
    }
    return spots;
  }

  Spot Mirrored(Spot spot) const { return {width - spot.x, spot.y}; }
  static bool Overlap(Spot a, Spot b) { return std::abs(a.x - b.x) < TILE && std::abs(a.y - b.y) < TILE; }

  // How many quarters of a tile at this position would be on tiles of the layer.
  static int Support(Spot spot, const std::vector<Spot>& layer) {
    int quarters = 0;
    for (Spot other : layer) {
      int x = TILE - std::abs(spot.x - other.x), y = TILE - std::abs(spot.y - other.y);
      if (x > 0 && y > 0) quarters += x * y;
    }
    return quarters;
  }
  int SupportOnTop(Spot spot) const { return Support(spot, layers.back()); }
  // Whether any layer below supports the tile.
  bool IsCarried(Spot spot) const {
    return std::ranges::any_of(layers, [&](const auto& layer) { return Support(spot, layer) >= 2; });
  }

  void AddLayer(std::vector<Spot> spots) {
    std::vector<Spot> layer;
    for (Spot spot : spots) {
      bool isInside = spot.x >= 0 && spot.x <= width && spot.y >= 0 && spot.y <= TILE * (wish.shape.Height() - 1);
      if (!isInside || (!layers.empty() && !IsCarried(spot))) continue;
      if (std::ranges::any_of(layer, [&](Spot other) { return Overlap(spot, other); })) continue;
      layer.push_back(spot);
    }
    std::ranges::sort(layer);
    if (!layer.empty()) layers.push_back(std::move(layer));
  }

  // All positions of a grid where at least `support` quarters of a tile would be on the top layer.
  std::vector<Spot> Grid(Spot shift, int support) const {
    std::vector<Spot> spots;
    for (int y = shift.y; y <= TILE * (wish.shape.Height() - 1); y += TILE) {
      for (int x = shift.x; x <= width; x += TILE) {
        if (SupportOnTop({x, y}) >= support) spots.push_back({x, y});
      }
    }
    return spots;
  }

  // Keeps a random part of the positions, which is symmetrical if the shape is.
  std::vector<Spot> Some(const std::vector<Spot>& spots, float share) {
    std::set<Spot> kept;
    for (Spot spot : spots) {
      if (isSymmetric && spot.x > width / 2) continue;
      if (random.Value() >= share) continue;
      kept.insert(spot);
      if (isSymmetric && std::ranges::find(spots, Mirrored(spot)) != spots.end()) kept.insert(Mirrored(spot));
    }
    return {kept.begin(), kept.end()};
  }

  // Usually leaves gaps in a regular, symmetrical pattern, so that the tiles below are visible.
  std::vector<Spot> Weave(std::vector<Spot> spots) {
    enum { Full, Checkers, Columns, Rows, PatternCount };
    int pattern = random.Below(PatternCount), parity = random.Below(2);
    if (pattern == Full) return spots;
    std::erase_if(spots, [&](Spot spot) {
      int column = std::abs(2 * spot.x - width) / (2 * TILE), row = spot.y / TILE;
      int index = pattern == Checkers ? column + row : pattern == Columns ? column : row;
      return index % 2 == parity;
    });
    return spots;
  }

  std::vector<Spot> NextLayer(int layer) {
    if (hasUndercoat && --layer == 0) return Weave(Grid({1, 1}, 2));
    bool isOdd = layer % 2 == 1;
    switch (wish.scheme) {
      case Scheme::Terrace:
        return Weave(Grid(isOdd ? Spot{1, 1} : Spot{0, 0}, steepness));
      case Scheme::Bricks:
        return Weave(Grid(isOdd ? Spot{1, 0} : layer % 4 == 2 ? Spot{0, 1} : Spot{0, 0}, steepness));
      case Scheme::Emblem:
        return Emblem(layer);
      case Scheme::Scatter: {
        // On a separate line, as compilers differ in the order in which they evaluate arguments.
        float share = random.Range(0.4f, 0.75f);
        return Some(Grid(isOdd ? Spot{1, 1} : Spot{random.Below(2), random.Below(2)}, 2), share);
      }
      case Scheme::Towers:
        return Towers(layer);
      case Scheme::Fans:
        return Fans(layer);
      case Scheme::Count:
        break;
    }
    return {};
  }

  std::vector<Spot> Emblem(int layer) {
    const Shape& emblem = wish.smallShape;
    int restX = width - TILE * (emblem.Width() - 1);
    int restY = TILE * (wish.shape.Height() - emblem.Height());
    // Odd layers are shifted up by half a tile, so that the pictures below remain visible.
    Spot corner{restX / 2, restY / 2 + layer % 2};
    return SpotsOf(emblem, corner);
  }

  std::vector<Spot> Towers(int layer) {
    if (layer == 1) towers = Some(Grid({0, 0}, 4), 0.4f);
    if (layer % 3 == 0) return Some(Grid({1, 1}, 2), 0.6f);
    return towers;
  }

  std::vector<Spot> Fans(int layer) {
    if (layer == 1) {
      for (int row = 0; row < wish.shape.Height(); ++row) {
        if (random.Value() < 0.6f) fanRows.push_back(TILE * row);
      }
    }
    std::vector<Spot> spots;
    for (int y : fanRows) {
      for (int start = 0; start <= width / 2; start += 3 * TILE) {
        Spot spot{start + layer, y};
        if (isSymmetric && 2 * spot.x > width) continue;
        if (spot.x > width) continue;
        spots.push_back(spot);
        if (isSymmetric) spots.push_back(Mirrored(spot));
      }
    }
    return spots;
  }

  // Removes tiles from the top until their number is a multiple of three, in pairs to keep the level symmetrical.
  void MakeTriples() {
    while (int surplus = Count() % 3) {
      auto& top =
          *std::ranges::find_if(layers.rbegin(), layers.rend(), [](const auto& layer) { return !layer.empty(); });
      Spot spot = PickToRemove(top, surplus);
      std::erase(top, spot);
      if (isSymmetric) std::erase(top, Mirrored(spot));
    }
  }

  Spot PickToRemove(const std::vector<Spot>& top, int surplus) {
    // Either a single tile on the axis of symmetry, or one of a symmetrical pair.
    std::vector<Spot> fitting;
    for (Spot spot : top) {
      bool isSingle = !isSymmetric || spot.x * 2 == width;
      if (isSingle == (surplus == 1)) fitting.push_back(spot);
    }
    if (fitting.empty()) fitting = top;
    // Prefers tiles at the edge, where they are missed least.
    random.Shuffle(fitting);
    return *std::ranges::min_element(fitting, {}, [&](Spot spot) {
      return std::ranges::count_if(
          top, [&](Spot other) { return std::abs(spot.x - other.x) <= TILE && std::abs(spot.y - other.y) <= TILE; });
    });
  }

  const DesignWish& wish;
  Random& random;
  int width;
  bool isSymmetric;
  // How many quarters of a tile must be on the layer below: 2 keeps the outline, 4 makes a pyramid.
  int steepness = random.Range(2, 5);
  // A layer with gaps between the shape and the layers of the scheme makes the level deeper.
  bool hasUndercoat = random.Below(2) == 0;
  std::vector<std::vector<Spot>> layers;
  std::vector<Spot> towers;
  std::vector<int> fanRows;
};

}  // namespace

int LevelDesign::TileCount() const {
  int count = 0;
  for (const auto& layer : layers) count += int(layer.size());
  return count;
}

TapMatch::LevelJson LevelDesign::ToJson(int iconsCount) const {
  TapMatch::LevelJson json{.iconsCount = iconsCount};
  for (const auto& layer : layers) {
    std::vector<std::vector<std::string>> words(Level::HEIGHT);
    for (Spot spot : layer) {
      auto& row = words[Level::HEIGHT - 1 - spot.y / TILE];
      if (int(row.size()) <= spot.x / TILE) row.resize(spot.x / TILE + 1, "_");
      int dx = spot.x % TILE, dy = spot.y % TILE;
      row[spot.x / TILE] = (dx || dy ? std::to_string(dx) + std::to_string(dy) : "") + "t";
    }
    while (words.back().empty()) words.pop_back();
    TapMatch::LayerJson record;
    for (const auto& row : words) {
      std::string text;
      for (const std::string& word : row) text += (text.empty() ? "" : " ") + word;
      record.rows.push_back(text.empty() ? "_" : text);
    }
    json.layers.push_back(record);
  }
  return json;
}

LevelDesign Design(const DesignWish& wish, Random& random) { return Designer(wish, random).Build(); }
