/*
 * Keeps the progress of one difficulty and turns its board into compact text and back. AllCells64
 * and ReadCells must name the same fields in the same order with the same widths, since the text
 * has no separators. Players' saved boards depend on that layout, so a change to it makes them
 * unreadable.
 */
#include "Games/Separate/Minesweeper/StateForDiff.h"

#include <fmt/format.h>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"
#include "toolkit/HintGifts.h"

namespace Minesweeper {
namespace {

// Six bits hold 0 to 63, which limits the board's sides. A square takes 6 + 6 + 2 + 4 + 3 = 21
// bits, so a board of 8 x 9 needs 12 + 72 * 21 = 1524 bits, or 254 characters.
constexpr int SIZE_BITS = 6, TYPE_BITS = 2, NUMBER_BITS = 4;

Cells ReadCells(const std::string& text) {
  Base64Reader reader(text);
  int width = reader.ReadInt(SIZE_BITS);
  int height = reader.ReadInt(SIZE_BITS);
  Cells board(width, height);
  for (int i = 0; i < width * height; ++i) {
    Cell cell;
    cell.position.x = reader.ReadInt(SIZE_BITS);
    cell.position.y = reader.ReadInt(SIZE_BITS);
    cell.type = Cell::Type(reader.ReadInt(TYPE_BITS));
    cell.number = reader.ReadInt(NUMBER_BITS);
    cell.revealed = reader.ReadBool();
    cell.flagged = reader.ReadBool();
    cell.exploded = reader.ReadBool();
    // The place comes from the text and not from the loop, so a damaged text can name a square
    // outside the board; that ends in an exception.
    board.Set(cell.position, cell);
  }
  return board;
}

// A square can be in several states at once; the flag wins over the explosion, and that over being
// revealed.
char StateLetter(const Cell& cell) { return cell.flagged ? 'f' : cell.exploded ? 'x' : cell.revealed ? 'r' : ' '; }

char TypeMark(const Cell& cell) {
  switch (cell.type) {
    case Cell::Type::Invalid:
      return '?';
    case Cell::Type::Empty:
      return '.';
    case Cell::Type::Mine:
      return 'm';
    case Cell::Type::Number:
      return char('0' + cell.number);
  }
  return ' ';
}

}  // namespace

StateForDiff::StateForDiff(const Settings& settings)
    : numHintsRemaining(settings.startNumHints),
      currentExtraHintEvery(settings.extraHintEveryInitial),
      boardState(Cells(settings.width, settings.height)) {}

// The supply of hints, the wins counted towards the next one and the statistics are left alone, as
// they outlast a single board.
void StateForDiff::StartFreshBoard(const Settings& settings) {
  boardState = FreshBoard(settings.width, settings.height);
  gameIsFinished = false;
  moveN = 0;
  firstMove = {-1, -1};
  extraLifesUsed = 0;
  hintsUsed = 0;
  timeSoFarOnThisPuzzleMs = 0;
}

bool StateForDiff::GrantHintAfterWin(const Settings& settings) { return CountTowardsHint(*this, settings); }

std::optional<std::string> StateForDiff::AllCells64() const {
  if (!boardState) return {};
  Base64Writer writer;
  writer.Add(boardState->Width(), SIZE_BITS);
  writer.Add(boardState->Height(), SIZE_BITS);
  for (const auto& [cell, x, y] : *boardState) {
    writer.Add(x, SIZE_BITS);
    writer.Add(y, SIZE_BITS);
    writer.Add(int(cell.type), TYPE_BITS);
    writer.Add(cell.number, NUMBER_BITS);
    writer.Add(cell.revealed);
    writer.Add(cell.flagged);
    writer.Add(cell.exploded);
  }
  return writer.OutputToString();
}

void StateForDiff::SetAllCells64(const std::string& text) {
  // Dropped first, so that a text that can't be read leaves no board instead of the old one.
  boardState.reset();
  if (!Enforce::GreaterThan(text.size(), 0, "no board")) return;
  try {
    boardState = ReadCells(text);
  } catch (...) {
    Log::Error("Error loading minesweeper progress - value:'" + text + "'");
    // Makes the next game start on a fresh board. VisitMembers reads gameIsFinished before the
    // board, so the loaded value can't overwrite this one.
    gameIsFinished = true;
    throw;
  }
}

std::string StateForDiff::DumpState() const {
  if (!Enforce::NotNull(boardState, "BoardState null!?")) return "BoardState null!?";
  std::string text = fmt::format("[gameFinished:{}, moveN:{}, firstMove:({}, {}), hintsRemaining:{}]", gameIsFinished,
                                 moveN, firstMove.x, firstMove.y, numHintsRemaining);
  for (const auto& [cell, x, y] : *boardState) {
    // Relies on the squares coming row by row. An open 3 is written as " r3", a flagged mine as "
    // fm".
    if (x == 0) text += "\n   ";
    text += {' ', StateLetter(cell), TypeMark(cell)};
  }
  return text;
}

}  // namespace Minesweeper
