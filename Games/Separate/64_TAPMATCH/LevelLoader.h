#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Games/Separate/64_TAPMATCH/Level.h"
#include "Games/Separate/64_TAPMATCH/LevelConfigs.h"

namespace TapMatch {

// Makes tiles from the characters that stand for their kinds in level files. There is one kind, "t".
class TileFactory {
 public:
  // The level owns the tile. "s" is an old name for "t"; any other character throws.
  static Tile& NewInstanceByShortType(Level& level, char shortType);
  static char GetShortType(const Tile&) { return 't'; }
};

// Finds level files and builds levels from them. Throws if a level file is missing or invalid.
class LevelLoader {
 public:
  // The catalogue of the game's levels. It is read when it is first needed.
  static LevelConfigs& Configs();

  static LevelJson LoadLevelJson(const std::string& path);
  static LevelJson LoadLevelJsonString(const std::string& text);
  // Without an initializer the tiles keep the icons of the file.
  static std::unique_ptr<Level> LoadLevel(const std::string& path, std::shared_ptr<LevelInitializer> levelInitializer);
  static std::unique_ptr<Level> LoadLevel(int levelNumber, std::shared_ptr<LevelInitializer> levelInitializer);
  static std::unique_ptr<Level> LoadLevel(int chapterNumber, int position,
                                          std::shared_ptr<LevelInitializer> levelInitializer);
  static std::unique_ptr<Level> LoadLevel(LevelJson levelJson, std::shared_ptr<LevelInitializer> levelInitializer,
                                          std::string path = "");
  // Lays the tiles of one row; `y` counts tiles from the bottom of the board.
  static void SetRow(Layer& layer, int y, std::string_view row);

  static inline Multicast<Level*> OnLevelLoaded;
};

}  // namespace TapMatch
