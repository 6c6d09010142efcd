/*
 * Holds the rules of a sudoku round, from a packed puzzle to a saved text and back. FromPuzzle
 * stores the solution in the squares, and from then on a number is judged by comparing it with
 * that solution, not by searching for conflicts. SetValue, Erase and Hint act on the selected cell
 * and store a snapshot of the whole board before they change it, which Undo copies back.
 * SerializeState and DeserializeState must go through the same fields in the same order, as the
 * text has no field names.
 */
#include "Games/Separate/Sudoku/SudokuGame.h"

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "foundation/Base64Reader.h"
#include "foundation/Base64Writer.h"

namespace Sudoku {
namespace {

constexpr int SIZE = 9, BOX = 3;
constexpr int LIVES_BITS = 3, MOVES_BITS = 10, DIGIT_BITS = 4, POSITION_BITS = 8;
constexpr int NO_SELECTION = 255;
// 1023, the largest count that MOVES_BITS can hold. Remember drops the oldest step at this size,
// so the count always fits in the saved text.
constexpr std::size_t MOST_MOVES = (1 << MOVES_BITS) - 1;

// How many holes are filled at the start. More numbers make easy games flow. At other difficulties they would remove
// exactly the steps for which the puzzle was chosen.
struct Range {
  int min = 0, max = 0;
};
Range ExtraGivens(Difficulty difficulty) { return difficulty == Difficulty::Easy ? Range{3, 7} : Range{}; }

std::vector<Vec2Int> AllCells() {
  std::vector<Vec2Int> cells;
  for (int x = 0; x < SIZE; ++x) {
    for (int y = 0; y < SIZE; ++y) cells.push_back({x, y});
  }
  return cells;
}
const std::vector<Vec2Int> ALL_CELLS = AllCells();

// Writes a flag, a count, and that many digits. The notes 1 and 3 become true, 2, 0, 2, as notes
// are stored as indices; the number 5 becomes false, 1, 5. One kind is enough, as SetValue and
// SetNote each clear the other.
void Write(Base64Writer& writer, const Information& information) {
  bool hasNotes = information.hasActiveNotes();
  std::vector<int> values = hasNotes ? information.GetCurrentNotes() : std::vector<int>{information.value};
  writer.Add(hasNotes);
  writer.Add(values.size(), DIGIT_BITS);
  for (int value : values) writer.Add(value, DIGIT_BITS);
}

// Four bits can hold up to 15, so a damaged text could yield a digit that is later used as an
// array index. The range check stops it here.
int ReadDigit(Base64Reader& reader, int min, int max) {
  int digit = reader.ReadInt(DIGIT_BITS);
  if (digit < min || digit > max)
    throw std::out_of_range("A saved sudoku can't hold the number " + std::to_string(digit));
  return digit;
}

Information ReadInformation(Base64Reader& reader) {
  Information information;
  bool hasNotes = reader.ReadBool();
  int count = hasNotes ? ReadDigit(reader, 0, SIZE) : ReadDigit(reader, 1, 1);
  for (int i = 0; i < count; ++i) {
    if (hasNotes) {
      information.notes |= 1 << ReadDigit(reader, 0, SIZE - 1);
    } else {
      information.value = std::uint8_t(ReadDigit(reader, 0, SIZE));
    }
  }
  return information;
}

void ReadSize(Base64Reader& reader) {
  int width = reader.ReadInt(DIGIT_BITS), height = reader.ReadInt(DIGIT_BITS);
  if (width != SIZE || height != SIZE) throw std::runtime_error("The saved sudoku has another size");
}

// Integer division drops the remainder: (7, 4) gives (7 / 3 * 3, 4 / 3 * 3) = (6, 3).
Vec2Int Origin3x3(Vec2Int cell) { return {cell.x / BOX * BOX, cell.y / BOX * BOX}; }

// Rotates by 90 degrees.
Vec2Int Rotate(Vec2Int heading) { return {-heading.y, heading.x}; }

}  // namespace

// ---- Cells ----

std::vector<int> Information::GetCurrentNotes() const {
  std::vector<int> indices;
  for (int i = 0; i < SIZE; ++i) {
    if (HasNote(i + 1)) indices.push_back(i);
  }
  return indices;
}

void Square::SetAsGiven(int solutionValue) {
  value = correctValue = std::uint8_t(solutionValue);
  isGiven = true;
}

void Square::SetAsHole() {
  // Must come first, as Erase leaves given cells alone. The correct value stays for later
  // comparisons.
  isGiven = false;
  Erase();
}

bool Square::SetValue(int newValue) {
  value = std::uint8_t(newValue);
  notes = 0;
  return HasCorrectValue();
}

void Square::SetNote(int note) {
  value = 0;
  // Flips one bit: note 3 changes bit 2. The note must be at least 1, since 0 would shift by a
  // negative amount.
  notes ^= 1 << (note - 1);
}

void Square::Erase() {
  // The assignment through the base type resets only the number and notes, and keeps correctValue
  // and isGiven.
  if (!isGiven) static_cast<Information&>(*this) = {};
}

std::vector<Vec2Int> GetRow(Vec2Int cell) {
  std::vector<Vec2Int> row;
  for (int x = 0; x < SIZE; ++x) row.push_back({x, cell.y});
  return row;
}

std::vector<Vec2Int> GetColumn(Vec2Int cell) {
  std::vector<Vec2Int> column;
  for (int y = 0; y < SIZE; ++y) column.push_back({cell.x, y});
  return column;
}

std::vector<Vec2Int> Get3x3(Vec2Int cell) {
  std::vector<Vec2Int> box;
  for (int i = 0; i < SIZE; ++i) box.push_back(Origin3x3(cell) + Vec2Int{i / BOX, i % BOX});
  return box;
}

// Also true for a cell and itself, so callers that need only the other cells must exclude it.
bool IsRelated(Vec2Int cell, Vec2Int other) {
  return cell.x == other.x || cell.y == other.y || Origin3x3(cell) == Origin3x3(other);
}

// ---- The game ----

SudokuGame SudokuGame::FromPuzzle(const SudokuPuzzle& puzzle, Difficulty difficulty, Random& random) {
  Grid solution = SudokuList::BitsToGrid(puzzle.solution);
  for (auto [x, y] : ALL_CELLS) {
    // A correct value of 0 would make an empty cell count as solved, and one above 9 would lie
    // outside the array in AvailableNumbers.
    if (solution[x][y] < 1 || solution[x][y] > 9) throw std::runtime_error("The list of sudokus is damaged");
  }
  Grid grid = SudokuList::ApplyGivens(solution, puzzle.given);
  auto [min, max] = ExtraGivens(difficulty);
  AddGivens(grid, solution, random.Range(min, max + 1), random);

  SudokuGame game;
  for (auto [x, y] : ALL_CELLS) {
    Square& square = game.At({x, y});
    // Holes pass through SetAsGiven as well, because it stores the correct value that SetAsHole
    // then keeps.
    square.SetAsGiven(solution[x][y]);
    if (grid[x][y] == 0) square.SetAsHole();
  }
  return game;
}

int SudokuGame::CellsLeft() const {
  return int(std::ranges::count_if(board, [](const Square& square) { return !square.HasCorrectValue(); }));
}

void SudokuGame::Select(Vec2Int cell) {
  if (selectedCell != cell) isInNotesMode = false;
  selectedCell = cell;
}

SudokuGame::Entry SudokuGame::SetValue(int value) {
  if (!selectedCell) return Entry::Refused;
  Square& square = At(*selectedCell);
  if (square.isGiven || square.HasCorrectValue()) return Entry::Refused;
  // The second tap of a double tap doesn't count as another mistake.
  if (!isInNotesMode && square.value == value) return Entry::Refused;

  // Comes after the refusals, so a refused entry adds no undo step, and before the change, so the
  // snapshot shows the old board.
  Remember(TakeSnapshot());
  if (isInNotesMode) {
    square.SetNote(value);
    return Entry::Note;
  }
  if (!square.SetValue(value)) {
    // Starts at 2, so the third mistake brings it to -1. The wrong number stays on the board until
    // it is replaced, erased or undone.
    --lives;
    return Entry::Wrong;
  }
  // The number must already be in the cell, because it is read from there.
  RemoveNoteAround(*selectedCell);
  return Entry::Correct;
}

bool SudokuGame::Erase() {
  if (!selectedCell) return false;
  Remember(TakeSnapshot());
  At(*selectedCell).Erase();
  return true;
}

void SudokuGame::Hint() {
  if (!selectedCell) return;
  Remember(TakeSnapshot());
  At(*selectedCell).Reveal();
  RemoveNoteAround(*selectedCell);
}

bool SudokuGame::Undo() {
  if (moves.empty()) return false;
  // Only numbers and notes are copied back. The selection and the notes mode stay as they are.
  for (std::size_t i = 0; i < board.size(); ++i) static_cast<Information&>(board[i]) = moves.back()[i];
  moves.pop_back();
  return true;
}

SudokuGame::Snapshot SudokuGame::TakeSnapshot() const {
  Snapshot snapshot;
  std::ranges::transform(board, snapshot.begin(), &Square::GetCellInformation);
  return snapshot;
}

void SudokuGame::Remember(const Snapshot& snapshot) {
  if (moves.size() == MOST_MOVES) moves.erase(moves.begin());
  moves.push_back(snapshot);
}

// Needs a number from 1 to 9 in the cell. For a 4 the mask clears bit 3 in each related cell;
// cells without that note don't change.
void SudokuGame::RemoveNoteAround(Vec2Int cell) {
  for (Vec2Int other : ALL_CELLS) {
    if (IsRelated(cell, other)) At(other).notes &= ~(1 << (At(cell).value - 1));
  }
}

CellState SudokuGame::StateOf(Vec2Int cell) const {
  const Square& square = At(cell);
  CellState state{.isGiven = square.isGiven, .isWrong = square.value != 0 && !square.HasCorrectValue()};
  if (!selectedCell) return state;
  state.isSelected = cell == *selectedCell;
  // An empty cell never gets this, so selecting one focuses nothing. Focus goes before the
  // highlight, so a cell has at most one of the three states that depend on the selection.
  state.isFocused = !state.isSelected && square.value != 0 && square.value == At(*selectedCell).value;
  state.isHighlighted = !state.isSelected && !state.isFocused && IsRelated(cell, *selectedCell);
  return state;
}

std::array<bool, 9> SudokuGame::AvailableNumbers() const {
  std::array<int, SIZE + 1> placed{};
  for (const Square& square : board) {
    if (square.HasCorrectValue()) ++placed[square.value];
  }
  std::array<bool, SIZE> available;
  for (int i = 0; i < SIZE; ++i) available[i] = placed[i + 1] < SIZE;
  return available;
}

std::vector<int> SudokuGame::GetAvailableNotesValues(Vec2Int cell) const {
  std::array<bool, SIZE + 1> taken{};
  for (Vec2Int other : ALL_CELLS) {
    // Empty cells set taken[0], which the loop below skips by starting at 1.
    if (other != cell && IsRelated(cell, other)) taken[At(other).value] = true;
  }
  std::vector<int> notes;
  for (int note = 1; note <= SIZE; ++note) {
    if (!taken[note]) notes.push_back(note);
  }
  return notes;
}

std::vector<std::vector<Vec2Int>> SudokuGame::CompletedRings(Vec2Int cell) const {
  std::vector<std::vector<Vec2Int>> rings;
  for (const std::vector<Vec2Int>& group : {GetRow(cell), GetColumn(cell), Get3x3(cell)}) {
    if (!std::ranges::all_of(group, [&](Vec2Int c) { return At(c).HasCorrectValue(); })) continue;
    for (Vec2Int c : group) {
      // Counts steps along rows and columns. If only the row of (4, 4) is complete, ring 0 is the
      // cell itself, ring 1 has (3, 4) and (5, 4), and ring 4 has (0, 4) and (8, 4).
      std::size_t distance = std::abs(c.x - cell.x) + std::abs(c.y - cell.y);
      if (rings.size() <= distance) rings.resize(distance + 1);
      // The groups overlap, so the cell may already be included.
      if (std::ranges::find(rings[distance], c) == rings[distance].end()) rings[distance].push_back(c);
    }
  }
  return rings;
}

std::string SudokuGame::SerializeState() const {
  Base64Writer writer;
  writer.Add(lives, LIVES_BITS);
  writer.Add(isInNotesMode);
  writer.Add(moves.size(), MOVES_BITS);
  for (const Snapshot& snapshot : moves) {
    writer.Add(SIZE, DIGIT_BITS);
    writer.Add(SIZE, DIGIT_BITS);
    for (const Information& information : snapshot) Write(writer, information);
  }
  writer.Add(SIZE, DIGIT_BITS);
  writer.Add(SIZE, DIGIT_BITS);
  for (const Square& square : board) {
    // Write stores the number again unless the cell has notes. The loader only checks the range of
    // this one.
    writer.Add(square.value, DIGIT_BITS);
    writer.Add(square.correctValue, DIGIT_BITS);
    writer.Add(square.isGiven);
    Write(writer, square);
  }
  Vec2Int selected = selectedCell.value_or(Vec2Int{NO_SELECTION, NO_SELECTION});
  writer.Add(selected.x, POSITION_BITS);
  writer.Add(selected.y, POSITION_BITS);
  return writer.OutputToString();
}

SudokuGame SudokuGame::DeserializeState(const std::string& text) {
  Base64Reader reader(text);
  SudokuGame game;
  game.lives = reader.ReadInt(LIVES_BITS);
  if (game.lives > 2) throw std::out_of_range("A saved sudoku can't have so many lives");
  game.isInNotesMode = reader.ReadBool();
  game.moves.resize(reader.ReadInt(MOVES_BITS));
  for (Snapshot& snapshot : game.moves) {
    ReadSize(reader);
    for (Information& information : snapshot) information = ReadInformation(reader);
  }
  ReadSize(reader);
  for (Square& square : game.board) {
    ReadDigit(reader, 0, SIZE);  // the value, which the information also contains
    square.correctValue = std::uint8_t(ReadDigit(reader, 1, SIZE));
    square.isGiven = reader.ReadBool();
    static_cast<Information&>(square) = ReadInformation(reader);
  }
  Vec2Int selected{reader.ReadInt(POSITION_BITS), 0};
  selected.y = reader.ReadInt(POSITION_BITS);
  if (selected.x == NO_SELECTION) return game;
  if (selected.x >= SIZE || selected.y >= SIZE) throw std::out_of_range("The selected cell lies outside the sudoku");
  game.selectedCell = selected;
  return game;
}

int SudokuGame::EmptyCells(const std::vector<Vec2Int>& cells) const {
  return int(std::ranges::count_if(cells, [&](Vec2Int c) { return At(c).value == 0; }));
}

std::vector<Vec2Int> SnakeWalk() {
  std::vector<Vec2Int> walk = ALL_CELLS;
  // Turns every second column around, so that the walk goes on from (0, 8) to (1, 8) instead of
  // jumping back to (1, 0).
  for (int x = 1; x < SIZE; x += 2) std::reverse(walk.begin() + x * SIZE, walk.begin() + (x + 1) * SIZE);
  return walk;
}

std::vector<Vec2Int> SpiralWalk() {
  std::vector<Vec2Int> walk;
  Vec2Int position{4, 4}, heading{0, 1};
  auto go = [&](int steps) {
    for (int i = 0; i < steps; ++i, position += heading) walk.push_back(position);
    heading = Rotate(heading);
  };
  // Pairs of legs with 1 to 8 steps make 2 * 36 = 72 cells. The last leg adds the 9 that complete
  // the 81.
  for (int length = 1; length < SIZE; ++length) {
    go(length);
    go(length);
  }
  go(SIZE);
  return walk;
}

}  // namespace Sudoku
