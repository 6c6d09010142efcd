/*
 * Loads and saves an opening book and picks moves from it at random, weighted by popularity. The
 * constructor and Write share one binary layout, so a change to the order or width of a field must
 * be made in both. GetOpeningMove finds a position by its hash and returns one of its moves as
 * text.
 */
#include "Games/Separate/66_CHESS2/Engine/OpeningDatabase.h"

#include <fmt/format.h>

#include <algorithm>
#include <tuple>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "foundation/ForDifficulty.h"
#include "foundation/Log.h"

namespace Chess {

std::string MoveCompact::uci() const { return ConvertMoveToAlgebraicNotation(from, to); }

void MoveCompact::SetUci(std::string_view text) {
  std::tie(from, to) = ConvertAlgebraicNotationToFromAndToSquares(text);
}

OpeningDatabase::OpeningDatabase(BinaryReader& reader) {
  for (auto positions = reader.Read<std::uint32_t>(); positions > 0; --positions) {
    auto key = reader.Read<std::uint64_t>();
    PositionCompact position;
    position.moves.resize(reader.Read<std::uint8_t>());
    for (MoveCompact& move : position.moves) {
      move.from = reader.Read<std::uint8_t>();
      move.to = reader.Read<std::uint8_t>();
      move.pop = reader.Read<std::int32_t>();
    }
    // If the key is already there, emplace inserts nothing and reports false.
    if (!allPositions.emplace(key, std::move(position)).second)
      throw std::runtime_error(fmt::format("The opening book holds position {:016x} twice", key));
  }
}

// The positions are sorted by key, so that the same book always gives the same file.
void OpeningDatabase::Write(BinaryWriter& writer) const {
  std::vector<std::uint64_t> keys;
  for (const auto& [key, position] : allPositions) keys.push_back(key);
  std::ranges::sort(keys);
  writer.Write<std::uint32_t>(std::uint32_t(keys.size()));
  for (std::uint64_t key : keys) {
    const auto& moves = allPositions.at(key).moves;
    writer.Write<std::uint64_t>(key);
    // The count is stored in one byte, so a position can have at most 255 moves.
    writer.Write<std::uint8_t>(std::uint8_t(moves.size()));
    for (const MoveCompact& move : moves) {
      writer.Write<std::uint8_t>(move.from);
      writer.Write<std::uint8_t>(move.to);
      writer.Write<std::int32_t>(move.pop);
    }
  }
}

std::optional<std::string> OpeningDatabase::GetOpeningMove(std::uint64_t zobristHash, Difficulty difficulty,
                                                           Random& random) const {
  auto position = allPositions.find(zobristHash);
  // An unknown position returns before a random number is drawn.
  if (position == allPositions.end() || random.NextDouble() > ForDifficulty(difficulty, 0.6, 0.7, 0.8)) return {};

  const auto& moves = position->second.moves;
  // Wider than the stored values, so that the sums don't overflow.
  std::int64_t total = 0, runningTotal = 0;
  for (const MoveCompact& move : moves) total += move.Popularity();
  // With popularities 30 and 10 the total is 40: a draw of 25 picks the first move and 35 the
  // second.
  double drawn = random.NextDouble() * double(total);
  for (const MoveCompact& move : moves) {
    runningTotal += move.Popularity();
    if (drawn <= double(runningTotal)) return move.uci();
  }
  // Reached when the position has no moves.
  Log::Warning(fmt::format("Error picking random move - runningTotal:{0}, total:{1}", runningTotal, total));
  return {};
}

}  // namespace Chess
