/*
 * Converts puzzles to and from their binary form, and their positions and moves to and from text.
 * The binary form has no field names or separators, so the reading constructor and Write have to
 * handle the same fields in the same order and widths. Files already stored depend on that layout
 * too.
 */
#include "Games/Separate/81_CHESSPUZZLE/PuzzleCompact.h"

#include <fmt/format.h>

#include <algorithm>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "foundation/Log.h"

namespace ChessPuzzles {

// Cuts the text at its last space twice, so "w - - 3 12" at the end becomes "w - -". If either cut
// fails, the whole text is kept as it was given.
void PuzzleCompact::SetFen(const std::string& value) {
  constexpr std::size_t SHORTEST = 7;  // a space at this index or earlier can't precede a counter
  fen = value;
  for (int counter = 0; counter < 2; ++counter) {
    std::size_t space = fen.rfind(' ');
    if (space == std::string::npos || space <= SHORTEST) {
      Log::Warning("Invalid FEN");
      fen = value;
      return;
    }
    fen.resize(space);
  }
}

// A last square without a partner is left out.
std::vector<std::pair<std::uint8_t, std::uint8_t>> PuzzleCompact::Moves() const {
  std::vector<std::pair<std::uint8_t, std::uint8_t>> pairs;
  for (std::size_t i = 0; i + 1 < moves.size(); i += 2) pairs.emplace_back(moves[i], moves[i + 1]);
  return pairs;
}

std::string PuzzleCompact::ToString() const {
  std::string list;
  for (auto [from, to] : Moves())
    list += (list.empty() ? "\"" : ", \"") + Chess::ConvertMoveToAlgebraicNotation(from, to) + "\"";
  return fmt::format("id:{0}, rating:{1}, pop:{2}, numPlays:{3}, moves:[{4}], fen:{5}", id, rating, pop, numPlays, list,
                     Fen());
}

PuzzleBucket::PuzzleBucket(BinaryReader& reader) {
  for (auto count = reader.Read<std::uint16_t>(); count > 0; --count) {
    PuzzleCompact puzzle;
    puzzle.id = reader.Read<std::uint32_t>();
    puzzle.fen = reader.ReadBytes(reader.Read<std::uint8_t>());
    std::string moves = reader.ReadBytes(reader.Read<std::uint8_t>());
    puzzle.moves.assign(moves.begin(), moves.end());
    puzzle.rating = reader.Read<std::int16_t>();
    puzzle.themes = reader.Read<std::uint64_t>();
    puzzle.pop = reader.Read<std::int16_t>();
    puzzle.numPlays = reader.Read<std::int32_t>();
    // Checked only after all fields are read, so that the next puzzle starts at the right byte
    // even if this one is skipped.
    bool isSound =
        puzzle.moves.size() % 2 == 0 && std::ranges::all_of(puzzle.moves, [](int move) { return move < 64; });
    if (isSound)
      puzzles.push_back(std::move(puzzle));
    else
      Log::Error(fmt::format("Puzzle {} has impossible moves", puzzle.id));
  }
}

// The widths set limits: 65535 puzzles, 255 bytes for the position and 255 squares, and 16 signed
// bits for rating and popularity.
void PuzzleBucket::Write(BinaryWriter& writer) const {
  writer.Write<std::uint16_t>(std::uint16_t(puzzles.size()));
  for (const PuzzleCompact& puzzle : puzzles) {
    writer.Write<std::uint32_t>(puzzle.id);
    writer.Write<std::uint8_t>(std::uint8_t(puzzle.fen.size()));
    writer.WriteBytes(puzzle.fen);
    writer.Write<std::uint8_t>(std::uint8_t(puzzle.moves.size()));
    for (std::uint8_t square : puzzle.moves) writer.Write<std::uint8_t>(square);
    writer.Write<std::int16_t>(std::int16_t(puzzle.rating));
    writer.Write<std::uint64_t>(puzzle.themes);
    writer.Write<std::int16_t>(std::int16_t(puzzle.pop));
    writer.Write<std::int32_t>(puzzle.numPlays);
  }
}

}  // namespace ChessPuzzles
