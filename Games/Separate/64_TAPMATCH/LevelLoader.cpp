/*
 * Turns level files into playable levels. The overloads of LoadLevel lead from a number, or a
 * chapter and position, to a path and then to parsed JSON, and the one that takes a LevelJson does
 * the building. It fills in defaults, lets SetRow place the tiles through ParseToken and
 * TileFactory, and only then attaches the initializer, since icons can be dealt only to tiles that
 * are already there. A level built without a path skips the catalogue and keeps its default number
 * and tracking name.
 */
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"

#include <cctype>
#include <charconv>
#include <stdexcept>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "foundation/FileUtil.h"
#include "foundation/Log.h"

namespace TapMatch {
namespace {

const std::string FOLDER = "64_TAPMATCH/Levels/";

// The cast matters: std::isdigit is undefined for negative values, which a plain char may have.
bool IsDigit(char c) { return std::isdigit(static_cast<unsigned char>(c)); }
bool IsWordCharacter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// A word of a row: an optional shift in fine cells, a kind and an optional icon.
struct Token {
  int dx = 0, dy = 0;
  char kind;
  int iconNumber = 0;
};

Token ParseToken(std::string_view text) {
  auto fail = [&] { return std::invalid_argument("Wrong tile format: " + std::string(text)); };
  Token token;
  std::string_view rest = text;
  // Two digits count as a shift only if a kind follows. "10t7" is shifted by 1 to the right and
  // has icon 7, while "55" is kind 5 with icon 5, which TileFactory refuses later.
  if (rest.size() > 2 && IsDigit(rest[0]) && IsDigit(rest[1]) && IsWordCharacter(rest[2])) {
    token.dx = rest[0] - '0';
    token.dy = rest[1] - '0';
    rest.remove_prefix(2);
  }
  if (rest.empty() || !IsWordCharacter(rest[0])) throw fail();
  token.kind = rest[0];
  rest.remove_prefix(1);
  if (token.kind == '_' || rest.empty()) return token;

  auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), token.iconNumber);
  // from_chars stops without an error at the first character that doesn't belong to the number, so
  // "t7x" is caught only by comparing the end.
  if (error != std::errc{} || end != rest.data() + rest.size()) throw fail();
  return token;
}

}  // namespace

Tile& TileFactory::NewInstanceByShortType(Level& level, char shortType) {
  if (shortType != 't' && shortType != 's') {
    throw std::invalid_argument(std::string("Unknown shortType: ") + shortType);
  }
  return level.NewTile();
}

LevelConfigs& LevelLoader::Configs() {
  // Runs once, at the first call, and all callers share the object. A missing index gives an empty
  // catalogue and a warning, not an exception.
  static LevelConfigs configs = [] {
    std::optional<std::string> text = FileUtil::LoadTextFile(FOLDER + "Levels.json");
    if (!text) Log::Warning("No Levels.json!");
    return LevelConfigs(text ? FromJson<LevelsJson>(*text) : LevelsJson{});
  }();
  return configs;
}

LevelJson LevelLoader::LoadLevelJson(const std::string& path) {
  std::optional<std::string> text = FileUtil::LoadTextFile(FOLDER + path);
  if (!text) throw std::runtime_error("No level file: " + path);
  LevelJson level = LoadLevelJsonString(*text);
  return level;
}

LevelJson LevelLoader::LoadLevelJsonString(const std::string& text) { return FromJson<LevelJson>(text); }

std::unique_ptr<Level> LevelLoader::LoadLevel(const std::string& path,
                                              std::shared_ptr<LevelInitializer> levelInitializer) {
  return LoadLevel(LoadLevelJson(path), std::move(levelInitializer), path);
}

std::unique_ptr<Level> LevelLoader::LoadLevel(int levelNumber, std::shared_ptr<LevelInitializer> levelInitializer) {
  return LoadLevel(Configs().GetLevelPath(levelNumber), std::move(levelInitializer));
}

std::unique_ptr<Level> LevelLoader::LoadLevel(int chapterNumber, int position,
                                              std::shared_ptr<LevelInitializer> levelInitializer) {
  return LoadLevel(Configs().FindOrInitialize(chapterNumber, position).path, std::move(levelInitializer));
}

std::unique_ptr<Level> LevelLoader::LoadLevel(LevelJson levelJson, std::shared_ptr<LevelInitializer> levelInitializer,
                                              std::string path) {
  auto level = std::make_unique<Level>();
  // The path is moved last because both lookups need it.
  if (!path.empty()) {
    level->number = Configs().GetLevelNumber(path);
    level->trackingName = Configs().GetTrackingName(path);
    level->path = std::move(path);
  }
  // A LevelJson that leaves these fields at their initial 0 gets the defaults.
  if (levelJson.iconsCount == 0) levelJson.iconsCount = Level::ICON_NUMBERS_COUNT;
  if (levelJson.initializeStackSize == 0) levelJson.initializeStackSize = 5;
  level->levelJson = std::move(levelJson);

  for (const LayerJson& record : level->levelJson.layers) {
    Layer& layer = level->GetFirstEmptyLayer();
    // The first row of the text is the top one, while y grows upwards.
    for (int row = 0; row < int(record.rows.size()); ++row) SetRow(layer, Level::HEIGHT - 1 - row, record.rows[row]);
  }
  if (level->allTiles.empty()) throw std::runtime_error("Level without tiles: " + level->path);
  level->levelInitializer = std::move(levelInitializer);
  level->Initialize();
  // Comes before the event, so that listeners don't hear of a level that fails here; the exception
  // destroys it. They get a bare pointer, as the ownership goes to the caller.
  level->Validate();
  OnLevelLoaded.Raise(level.get());
  return level;
}

void LevelLoader::SetRow(Layer& layer, int y, std::string_view row) {
  constexpr std::string_view blanks = " \t\r\n\v\f";
  // An underscore places nothing but still takes up a column.
  for (int column = 0;; ++column) {
    std::size_t length = row.find_first_of(blanks);
    Token token = ParseToken(row.substr(0, length));
    if (token.kind != '_') {
      Tile& tile = TileFactory::NewInstanceByShortType(layer.level, token.kind);
      // SetLayer refuses a tile that has no name or lies off the board, so these are set first.
      // With a TILE_SIZE of 2, "01t12" in column 2 at y 9 lands on X 4, Y 19.
      tile.SetX(token.dx + Level::TILE_SIZE * column);
      tile.SetY(token.dy + Level::TILE_SIZE * y);
      tile.name =
          "Tile_L" + std::to_string(layer.index) + "_Y" + std::to_string(tile.Y()) + "_X" + std::to_string(tile.X());
      tile.iconNumber = token.iconNumber;
      tile.SetLayer(&layer);
      layer.level.allTiles.push_back(&tile);
    }
    if (length == row.npos) return;
    // A blank at either end of the row leaves an empty word, which ParseToken refuses.
    std::size_t next = row.find_first_not_of(blanks, length);
    row = next == row.npos ? std::string_view() : row.substr(next);
  }
}

}  // namespace TapMatch
