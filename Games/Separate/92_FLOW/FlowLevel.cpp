/*
 * Turns lists of levels into compressed packs and back. A pack is a count of 32 bits and then the
 * levels, each with 36 bytes of numbers and one byte for each cell. ReadLevel and WriteLevel have
 * no field names or marks to guide them, so both must handle the same fields in the same order and
 * width. A change to one of them needs the same change in the other, and new packs.
 */
#include "Games/Separate/92_FLOW/FlowLevel.h"

#include <fmt/format.h>

#include <stdexcept>
#include <utility>

#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"
#include "foundation/ResourceLoading.h"

namespace {

FlowLevel ReadLevel(BinaryReader& reader) {
  FlowLevel level;
  int width = reader.Read<std::uint8_t>();
  int height = reader.Read<std::uint8_t>();
  level.nPieces = reader.Read<std::uint8_t>();
  level.id = reader.Read<std::uint32_t>();
  level.difficulty = reader.Read<std::uint32_t>();
  // Any value but 0 counts as true, so a pack may hold other marks than the 1 that WriteLevel
  // stores.
  level.isAlt = reader.Read<std::uint8_t>() != 0;
  for (std::uint32_t& count : level.nodes) count = reader.Read<std::uint32_t>();
  for (std::uint32_t& count : level.totalNodes) count = reader.Read<std::uint32_t>();
  level.grid = Grid2D<int>(width, height);
  for (int y = 0; y < height; y++) {
    // The cells come row by row, in the order in which WriteLevel walks through the grid.
    for (int x = 0; x < width; x++) level.grid.Set(x, y, reader.Read<std::uint8_t>());
  }
  return level;
}

void WriteLevel(BinaryWriter& writer, const FlowLevel& level) {
  // A plain cast would silently shorten a number that is too large: 300 would be stored as 44.
  // Throwing keeps such a level out of the pack.
  auto writeByte = [&](int value) {
    if (!std::in_range<std::uint8_t>(value)) throw std::out_of_range("No byte: " + std::to_string(value));
    writer.Write<std::uint8_t>(std::uint8_t(value));
  };
  writeByte(level.grid.Width());
  writeByte(level.grid.Height());
  writeByte(level.nPieces);
  writer.Write<std::uint32_t>(level.id);
  writer.Write<std::uint32_t>(level.difficulty);
  writer.Write<std::uint8_t>(level.isAlt);
  for (std::uint32_t count : level.nodes) writer.Write<std::uint32_t>(count);
  for (std::uint32_t count : level.totalNodes) writer.Write<std::uint32_t>(count);
  for (auto [cell, x, y] : level.grid) writeByte(cell);
}

}  // namespace

std::string FlowLevel::ToString() const {
  std::string text = fmt::format("id:{}, diff:{}, nPieces:{}, dim:{}x{}, nodes:[{},{},{}], totalNodes:[{},{},{}]\n", id,
                                 difficulty, nPieces, grid.Width(), grid.Height(), nodes[0], nodes[1], nodes[2],
                                 totalNodes[0], totalNodes[1], totalNodes[2]);
  for (auto [cell, x, y] : grid) {
    // Cell 2 is a dot and gives 'C', cell 66 gives 'c'.
    text += char((IsDot(cell) ? 'A' : 'a') + ColourOf(cell));
    if (x == grid.Width() - 1 && y < grid.Height() - 1) text += '\n';
  }
  return text;
}

std::string FlowLevel::PackName(Difficulty diff, int difficultyCurve) {
  // Medium with the curve -2 gives "92_FLOW/levels_medium_-2"; the minus sign is part of the name.
  return fmt::format("92_FLOW/levels_{}_{}", ToLowerSafe(EnumName(diff)), difficultyCurve);
}

std::string FlowLevel::AltPackName(int altEasyN) { return fmt::format("92_FLOW/levels_easy_alt_{}", altEasyN); }

std::vector<FlowLevel> FlowLevel::LoadLevels(Difficulty diff, int difficultyCurve, bool altEasy, int altEasyN) {
  // The alternative sets exist for Easy only. For another difficulty altEasy has no effect, and
  // the curve chooses the pack.
  bool isAlternative = diff == Difficulty::Easy && altEasy;
  BinaryReader reader =
      Utils::LoadFromBrotliFileToBinaryReader(isAlternative ? AltPackName(altEasyN) : PackName(diff, difficultyCurve));
  std::vector<FlowLevel> levels;
  // A count of zero gives an empty list. If the pack ends too early, the exception of the reader
  // goes on to the caller.
  for (auto left = reader.Read<std::int32_t>(); left > 0; left--) levels.push_back(ReadLevel(reader));
  return levels;
}

void FlowLevel::SaveLevels(const std::filesystem::path& path, const std::vector<FlowLevel>& levels) {
  BinaryWriter writer;
  writer.Write<std::int32_t>(std::int32_t(levels.size()));
  for (const FlowLevel& level : levels) WriteLevel(writer, level);
  Utils::SaveToBrotliFile(path, writer.Bytes());
}
