/*
 * Holds the rules of a block puzzle round: drawing pieces for the tray, placing them, clearing
 * completed lines, scoring, and saving the state. Place is the centre: it takes a piece from the
 * tray, updates the board, streak and score, and then refills the tray. The number of clearing
 * moves feeds back into CreatePiece, which makes later pieces harder. Saving and loading walk
 * through the same fields in the same order, so they have to be changed together.
 */
#include "Games/Separate/BlockPuzzle/BlockGame.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/EnumNames.h"
#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Timers.h"

namespace BlockPuzzle {
namespace {

constexpr int SCORE_BITS = 32, STREAK_BITS = 8, PIECES_BITS = 4, CELLS_BITS = 5, OFFSET_BITS = 4, COUNTER_BITS = 30;
// Offsets are stored relative to the lowest one, so -5 becomes 0 and 4 becomes 9, which fits in
// four bits.
constexpr int LOWEST_OFFSET = -5, HIGHEST_OFFSET = 4;
constexpr int MOST_STREAK = (1 << STREAK_BITS) - 1;

Shape DrawPiece(Shares shares, Random& random) {
  float draw = random.Value();
  // The shares are added up as thresholds, and hard gets what is left. With easy 0.5, medium 0.3
  // and moreMedium 0.1, a draw of 0.7 is medium and 0.95 is hard.
  Difficulty difficulty = draw <= shares.easy                                       ? Difficulty::Easy
                          : draw <= shares.easy + shares.medium + shares.moreMedium ? Difficulty::Medium
                                                                                    : Difficulty::Hard;
  const Shape& shape = random.Element(Catalogue(difficulty)).shape;
  return Mirrored(shape, RandomMirror(random));
}

// All pieces that fit, for a board that is so full that random pieces rarely do.
std::vector<Shape> AllFittingPieces(const Board& board) {
  std::vector<Shape> fitting;
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (const PieceInfo& piece : Catalogue(difficulty)) {
      // A shape that looks the same when mirrored is listed more than once, a single cell four
      // times, so each catalogue piece keeps the same weight when all its mirrorings fit.
      for (Vec2Int mirror : {Vec2Int{1, 1}, {-1, 1}, {1, -1}, {-1, -1}}) {
        Shape shape = Mirrored(piece.shape, mirror);
        if (board.CanPlaceAnywhere(shape)) fitting.push_back(shape);
      }
    }
  }
  return fitting;
}

// Groups the cleared cells by their distance in steps from the nearest cleared cell of the placed
// piece, which forms ring 0. At least one cell of the piece must be among the cleared ones, or
// there is no centre to measure from.
std::vector<std::vector<Vec2Int>> RingsAround(const Shape& shape, Vec2Int slot, const std::vector<Vec2Int>& cells) {
  std::vector<Vec2Int> centre;
  for (Vec2Int offset : shape) {
    if (std::ranges::find(cells, slot + offset) != cells.end()) centre.push_back(slot + offset);
  }
  std::vector<std::vector<Vec2Int>> rings;
  for (Vec2Int cell : cells) {
    auto distance = [cell](Vec2Int from) { return std::abs(cell.x - from.x) + std::abs(cell.y - from.y); };
    // With a centre of only (2, 3), the cell (5, 3) is three steps away and goes into ring 3. The
    // list grows as needed, so a ring can stay empty.
    std::size_t ring = distance(*std::ranges::min_element(centre, {}, distance));
    if (rings.size() <= ring) rings.resize(ring + 1);
    rings[ring].push_back(cell);
  }
  return rings;
}

Shape ReadShape(Base64Reader& reader) {
  Shape shape(reader.ReadInt(CELLS_BITS));
  for (Vec2Int& cell : shape) {
    cell.x = reader.ReadInt(OFFSET_BITS) + LOWEST_OFFSET;
    cell.y = reader.ReadInt(OFFSET_BITS) + LOWEST_OFFSET;
    // Four bits reach up to 15 - 5 = 10, beyond the highest offset that is allowed, while values
    // below the lowest can't occur.
    if (cell.x > HIGHEST_OFFSET || cell.y > HIGHEST_OFFSET) throw std::out_of_range("A saved piece is too large");
  }
  // The cell (0, 0) must be part of the piece. This also refuses a piece without cells.
  if (std::ranges::find(shape, Vec2Int{}) == shape.end()) throw std::runtime_error("A saved piece has no pivot");
  return shape;
}

}  // namespace

int ClearingBonus(int cells, Vec3 comboEquation) {
  float n = float(cells);
  // The bonus is x * n² + y * n + z, rounded down. An equation of (1, 2, 3) would give 16 + 8 + 3
  // = 27 for four cells.
  return int(std::floor(comboEquation.z + (comboEquation.x * n * n + comboEquation.y * n)));
}

BlockGame::BlockGame(Difficulty difficulty, Shares shares, Random& random) : BlockGame(difficulty, shares) {
  // Only the hard game starts with a filled layout. The first pieces are drawn without looking at
  // the board.
  if (difficulty == Difficulty::Hard) board = Board::WithRandomLayout(random);
  CreatePieces(shares, Fit::Any, random);
}

int BlockGame::PiecesLeft() const {
  return int(std::ranges::count_if(tray, [](const auto& piece) { return piece.has_value(); }));
}

// Also false for an empty tray, so it is meaningful after Place has refilled it.
bool BlockGame::CanGoOn() const {
  return std::ranges::any_of(tray, [&](const auto& piece) { return piece && board.CanPlaceAnywhere(*piece); });
}

std::optional<Placement> BlockGame::Place(int place, Vec2Int slot, Random& random) {
  if (!tray[place] || !board.CanPlace(slot, *tray[place])) return {};
  // Takes the piece out before the tray is counted or refilled below; the copy is needed because
  // its place may soon hold another piece.
  Shape shape = *std::exchange(tray[place], std::nullopt);
  std::vector<Vec2Int> completed = board.CheckScore(slot, shape);
  for (Vec2Int offset : shape) board.SetOccupied(slot + offset, true);
  // Clearing must come after occupying, as cells of the new piece can lie in completed lines and
  // would otherwise stay occupied.
  for (Vec2Int cell : completed) board.SetOccupied(cell, false);

  Placement placement;
  placement.clearedCells = int(completed.size());
  // Each placed cell that remains on the board earns one point: a piece of four cells with three
  // in a completed line earns 1 before the bonus.
  placement.points = int(std::ranges::count_if(
      shape, [&](Vec2Int offset) { return std::ranges::find(completed, slot + offset) == completed.end(); }));
  if (completed.empty()) {
    streak = 0;
  } else {
    ++streak;
    ++numClearingMoves;
    // The streak has already been raised, so the first clearing counts once. A second in a row
    // with a bonus of 30 adds 60.
    placement.points += streak * ClearingBonus(placement.clearedCells);
    placement.rings = RingsAround(shape, slot, completed);
  }
  score += placement.points;

  // An easy game replaces the piece at once, while the others have to use up the whole tray before
  // new ones come.
  if (difficulty == Difficulty::Easy) {
    tray[place] = CreatePiece(shares, Fit::Any, random);
  } else if (PiecesLeft() == 0) {
    CreatePieces(shares, Fit::Any, random);
  }
  return placement;
}

void BlockGame::CreatePieces(Shares now, Fit fit, Random& random) {
  for (auto& piece : tray) piece = CreatePiece(now, fit, random);
}

void BlockGame::GrantExtraLife(Random& random) {
  ++extraLivesUsed;
  // Replaces the whole tray, including pieces that are left. The raised shares apply to this draw
  // only, as the member is not changed.
  CreatePieces({shares.easy * 1.45f, shares.medium * 1.35f, shares.moreMedium}, Fit::Somewhere, random);
}

// After 35 clearing moves the easy share is lower by 0.03, since 35 / 10 is cut to 3; from 40 on
// it stays 0.04 lower. Only Fit::Somewhere searches for a piece that the board can take.
Shape BlockGame::CreatePiece(Shares now, Fit fit, Random& random) const {
  constexpr int TRIES = 300;
  PrefixedLogWithTimer log("CreatePiece", {.logTimeTakenAsInfo = true});
  // Pieces get slightly harder during the first forty clearing moves.
  now.easy = std::max(now.easy - 0.01f * float(std::min(numClearingMoves / 10, 4)), 0.0f);
  if (fit == Fit::Any) return DrawPiece(now, random);
  for (int i = 0; i < TRIES; ++i) {
    Shape shape = DrawPiece(now, random);
    // Halfway through, the easy share is doubled for the draws that follow. The shape of this
    // round was still drawn with the old share.
    if (i == TRIES / 2) now.easy = std::min(1.0f, 2 * now.easy);
    if (board.CanPlaceAnywhere(shape)) return shape;
  }
  log.Error(fmt::format("was unable to pick a new piece after {} repeats (diff:{}, easyProb:{})", TRIES,
                        EnumName(difficulty), now.easy));
  std::vector<Shape> fitting = AllFittingPieces(board);
  // Even this can return a piece that fits nowhere, if the board has room for none.
  return fitting.empty() ? DrawPiece(now, random) : random.Element(fitting);
}

std::string BlockGame::SerializeState() const {
  Base64Writer writer;
  writer.Add(score, SCORE_BITS);
  // Eight bits end at 255, so a streak of 300 is saved as 255 and continues from there after
  // loading.
  writer.Add(std::min(streak, MOST_STREAK), STREAK_BITS);
  for (int x = 0; x < Board::SIZE; ++x) {
    for (int y = 0; y < Board::SIZE; ++y) {
      writer.Add(board.Get(x, y).isFree);
      writer.Add(board.Get(x, y).isBlocked);
    }
  }
  // Empty places are skipped, so the count tells the reader how many pieces follow, but not where
  // they were.
  writer.Add(PiecesLeft(), PIECES_BITS);
  for (const auto& piece : tray) {
    if (!piece) continue;
    writer.Add(piece->size(), CELLS_BITS);
    for (Vec2Int cell : *piece) {
      writer.Add(cell.x - LOWEST_OFFSET, OFFSET_BITS);
      writer.Add(cell.y - LOWEST_OFFSET, OFFSET_BITS);
    }
  }
  writer.Add(numClearingMoves, COUNTER_BITS);
  writer.Add(extraLivesUsed, COUNTER_BITS);
  return writer.OutputToString();
}

BlockGame BlockGame::DeserializeState(const std::string& text, Difficulty difficulty, Shares shares) {
  Base64Reader reader(text);
  BlockGame game(difficulty, shares);
  game.score = reader.ReadLong(SCORE_BITS);
  game.streak = reader.ReadInt(STREAK_BITS);
  for (int x = 0; x < Board::SIZE; ++x) {
    for (int y = 0; y < Board::SIZE; ++y) {
      bool isFree = reader.ReadBool(), isBlocked = reader.ReadBool();
      game.board.Set(x, y, {isFree, isBlocked});
    }
  }
  int pieces = reader.ReadInt(PIECES_BITS);
  // Four bits allow up to 15 pieces, so the count must be checked before the tray is indexed with
  // it.
  if (pieces > TRAY) throw std::out_of_range("The tray has no room for " + std::to_string(pieces) + " pieces");
  // The pieces are restored from the left, wherever they were before.
  for (int place = 0; place < pieces; ++place) game.tray[place] = ReadShape(reader);
  game.numClearingMoves = reader.ReadInt(COUNTER_BITS);
  // This field is the last one, so a text that ends before it still loads and keeps the initial
  // value. Running out of text any earlier throws to the caller.
  try {
    game.extraLivesUsed = reader.ReadInt(COUNTER_BITS);
  } catch (const std::exception&) {
    Log::Warning(
        "No extraLives used in serialized state - I guess we upgraded from a beta/test build that didn't store this.");
  }
  return game;
}

}  // namespace BlockPuzzle
