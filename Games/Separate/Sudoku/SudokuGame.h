#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/Sudoku/SudokuList.h"

namespace Sudoku {

// The visible content of a cell: a number, notes, or nothing.
struct Information {
  std::uint8_t value = 0;
  unsigned notes = 0;  // bit 0 for the note 1

  bool HasNote(int note) const { return notes >> (note - 1) & 1; }
  bool hasActiveNotes() const { return notes != 0; }
  // The visible notes as indices, where 0 stands for the note 1.
  std::vector<int> GetCurrentNotes() const;
  bool operator==(const Information&) const = default;
};

struct Square : Information {
  std::uint8_t correctValue = 0;
  bool isGiven = false;

  // The part that undo can restore.
  const Information& GetCellInformation() const { return *this; }
  bool HasCorrectValue() const { return value == correctValue; }
  void SetAsGiven(int solutionValue);
  void SetAsHole();
  // Replaces any notes. Returns whether the number is correct.
  bool SetValue(int newValue);
  void Reveal() { SetValue(correctValue); }
  // Switches a note on or off. Replaces any number.
  void SetNote(int note);
  // Does nothing if the cell was given.
  void Erase();
  bool operator==(const Square&) const = default;
};

// How a cell is highlighted, depending on the selected cell.
struct CellState {
  bool isGiven = false, isSelected = false, isHighlighted = false, isFocused = false, isWrong = false;

  bool operator==(const CellState&) const = default;
};

// The nine cells of the row, column or box that contains `cell`.
std::vector<Vec2Int> GetRow(Vec2Int cell);
std::vector<Vec2Int> GetColumn(Vec2Int cell);
std::vector<Vec2Int> Get3x3(Vec2Int cell);
// Whether both cells are in the same row, column or box.
bool IsRelated(Vec2Int cell, Vec2Int other);

// A game of sudoku: the board, the selected cell, and the undo history.
// Positions are (x, y). Cells with the same y form a row, cells with the same x a column.
struct SudokuGame {
  // The content of all cells before a change.
  using Snapshot = std::array<Information, 81>;

  std::array<Square, 81> board;  // column by column
  std::vector<Snapshot> moves;   // with the latest one at the end
  std::optional<Vec2Int> selectedCell;
  bool isInNotesMode = false;
  static constexpr int LIVES = 2;
  int lives = LIVES;  // the number of mistakes that are still allowed; below 0 the game is lost

  // In easy games, some holes of the puzzle are filled in.
  static SudokuGame FromPuzzle(const SudokuPuzzle& puzzle, Difficulty difficulty, Random& random);

  Square& At(Vec2Int p) { return board[p.x * 9 + p.y]; }
  const Square& At(Vec2Int p) const { return board[p.x * 9 + p.y]; }
  bool IsSolved() const { return CellsLeft() == 0; }
  // The number of cells that are empty or wrong.
  int CellsLeft() const;

  // ---- The player's actions. All of them, except selecting, can be undone. ----

  // Selecting another cell ends the notes mode.
  void Select(Vec2Int cell);
  enum class Entry { Refused, Note, Correct, Wrong };
  // Writes a number into the selected cell, or toggles a note there. A wrong number costs a life; a correct one is
  // removed from the notes of related cells.
  Entry SetValue(int value);
  // Empties the selected cell unless it was given. Returns false if none is selected.
  bool Erase();
  // Writes the correct number into the selected cell.
  void Hint();
  // Restores the cells, but not the lives. Returns false if there is nothing to undo.
  bool Undo();

  // ---- For the screen ----

  CellState StateOf(Vec2Int cell) const;
  // For each number from 1 to 9, whether it still has to be placed somewhere.
  std::array<bool, 9> AvailableNumbers() const;
  // The numbers that no other cell of the same row, column or box shows. Wrong numbers count too.
  std::vector<int> GetAvailableNotesValues(Vec2Int cell) const;
  // The cells of the row, column and box that this cell has completed, grouped by their distance from it. Empty if it
  // has completed none.
  std::vector<std::vector<Vec2Int>> CompletedRings(Vec2Int cell) const;
  // Includes the cell itself.
  int GetEmptyCellCountInRow(Vec2Int cell) const { return EmptyCells(GetRow(cell)); }
  int GetEmptyCellCountInColumn(Vec2Int cell) const { return EmptyCells(GetColumn(cell)); }
  int GetEmptyCellCountIn3x3(Vec2Int cell) const { return EmptyCells(Get3x3(cell)); }

  // ---- The saved game in a compact text form ----

  std::string SerializeState() const;
  // Throws if the text can't be read as a game.
  static SudokuGame DeserializeState(const std::string& text);

 private:
  Snapshot TakeSnapshot() const;
  void Remember(const Snapshot& snapshot);
  void RemoveNoteAround(Vec2Int cell);
  int EmptyCells(const std::vector<Vec2Int>& cells) const;
};

// Two ways through all 81 cells, for celebrating a win.
std::vector<Vec2Int> SnakeWalk();
std::vector<Vec2Int> SpiralWalk();

}  // namespace Sudoku
