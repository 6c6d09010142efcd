#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/BinaryReader.h"
#include "engine/base/Json.h"

namespace ChessPuzzles {

// The bits of PuzzleCompact::themes that the code uses. The others only have names, in the file "themes".
enum Theme {
  THEME_DEFENSIVE_MOVE = 13,
  THEME_ENDGAME = 19,
  THEME_MATE = 32,
  THEME_MATE_IN_1 = 33,
  THEME_ONE_MOVE = 39,
  THEME_STARTS_IN_CHECK = 59,
};

// One puzzle: a position, and the moves from the opponent's mistake to the player's last good answer.
struct PuzzleCompact {
  std::uint32_t id = 0;               // below 2^30
  std::string fen{};                  // without the two move counters; the opponent is to move
  std::vector<std::uint8_t> moves{};  // from square, to square, and so on; the opponent's move first
  int rating = 0;
  std::uint64_t themes = 0;
  int pop = 0;  // the popularity; puzzles with a higher one are chosen more often
  int numPlays = 0;

  bool Has(Theme theme) const { return themes >> theme & 1; }
  // Adds the counters that a complete FEN text needs.
  std::string Fen() const { return fen + " 0 1"; }
  // Takes a complete FEN text, and drops the counters.
  void SetFen(const std::string& value);
  std::vector<std::pair<std::uint8_t, std::uint8_t>> Moves() const;
  std::string ToString() const;

  JSON_MEMBERS(id, fen, moves, rating, themes, pop, numPlays)
  JSON_COMPUTED(Moves())
};

// The puzzles within a range of ten rating points, as they are stored in "81_CHESSPUZZLE/puzzles_<rating / 10>".
struct PuzzleBucket {
  std::vector<PuzzleCompact> puzzles;

  PuzzleBucket() = default;
  // Skips puzzles whose moves are incomplete or contain invalid squares.
  explicit PuzzleBucket(BinaryReader& reader);
  void Write(BinaryWriter& writer) const;
};

}  // namespace ChessPuzzles
