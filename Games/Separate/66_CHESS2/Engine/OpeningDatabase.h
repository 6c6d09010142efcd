#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/BinaryReader.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"

namespace Chess {

struct MoveCompact {
  std::uint8_t from = 0, to = 0;
  std::int32_t pop = 0;  // how often it is played, compared with the other moves

  std::int64_t Popularity() const { return pop; }
  // Like "e2e4".
  std::string uci() const;
  void SetUci(std::string_view text);
};

struct PositionCompact {
  std::vector<MoveCompact> moves;
};

// The computer's opening book for one difficulty: its preferred moves in known positions, which are looked up by their
// Zobrist hash. Loaded from "66_CHESS2/openings_compact_<difficulty>".
class OpeningDatabase {
 public:
  OpeningDatabase() = default;
  // Throws when a position appears twice.
  explicit OpeningDatabase(BinaryReader& reader);
  void Write(BinaryWriter& writer) const;

  // The move as a text like "e2e4". Nothing if the position is not in the book, and now and then even if it is, so that
  // the computer also plays openings of its own.
  std::optional<std::string> GetOpeningMove(std::uint64_t zobristHash, Difficulty difficulty, Random& random) const;

  std::unordered_map<std::uint64_t, PositionCompact> allPositions;
};

// Statistics about the continuations and results of recorded games, from which an opening book can be made.
struct MoveInf {
  std::string uci, san;
  int averageRating = 0;
  std::int64_t white = 0, draws = 0, black = 0;

  std::int64_t Popularity() const { return white + draws + black; }
};

struct PositionInf {
  std::int64_t white = 0, draws = 0, black = 0;
  std::vector<MoveInf> moves;
  std::string fenString;

  std::int64_t Popularity() const { return white + draws + black; }
};

}  // namespace Chess
