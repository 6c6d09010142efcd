#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Games/Separate/Sudoku/SudokuList.h"

namespace Sudoku {

// What a cell shows: a number, or pencil notes, or nothing.
struct Information {
  std::uint8_t value = 0;
  unsigned notes = 0;  // bit 0 for the note 1

  bool HasNote(int note) const { return notes >> (note - 1) & 1; }
  bool hasActiveNotes() const { return notes != 0; }
  // The notes that are shown, counted from 0.
  std::vector<int> GetCurrentNotes() const;
  bool operator==(const Information&) const = default;
};

struct Square : Information {
  std::uint8_t correctValue = 0;
  bool isGiven = false;

  // What can be undone.
  const Information& GetCellInformation() const { return *this; }
  bool HasCorrectValue() const { return value == correctValue; }
  void SetAsGiven(int solutionValue);
  void SetAsHole();
  // Takes the place of notes. Whether it is right.
  bool SetValue(int newValue);
  void Reveal() { SetValue(correctValue); }
  // Switches a note on or off. It takes the place of a number.
  void SetNote(int note);
  // Nothing for a given cell.
  void Erase();
  bool operator==(const Square&) const = default;
};

// How a cell is marked while another one, or the cell itself, is selected.
struct CellState {
  bool isGiven = false, isSelected = false, isHighlighted = false, isFocused = false, isWrong = false;

  bool operator==(const CellState&) const = default;
};

// The nine cells of its row, its column and its box, itself among them.
std::vector<Vec2Int> GetRow(Vec2Int cell);
std::vector<Vec2Int> GetColumn(Vec2Int cell);
std::vector<Vec2Int> Get3x3(Vec2Int cell);
// Same row, column or box.
bool IsRelated(Vec2Int cell, Vec2Int other);

// One game of sudoku: the board, what the player has selected, and what can be undone.
// Positions are (x, y). Cells with the same y form a row, cells with the same x a column.
struct SudokuGame {
  // All cells as they were before a change.
  using Snapshot = std::array<Information, 81>;

  std::array<Square, 81> board;  // column by column
  std::vector<Snapshot> moves;   // the latest last
  std::optional<Vec2Int> selectedCell;
  bool isInNotesMode = false;
  static constexpr int LIVES = 2;
  int lives = LIVES;  // wrong values still allowed; below 0 the game is lost

  // In easy games some holes of the puzzle are filled.
  static SudokuGame FromPuzzle(const SudokuPuzzle& puzzle, Difficulty difficulty, Random& random);

  Square& At(Vec2Int p) { return board[p.x * 9 + p.y]; }
  const Square& At(Vec2Int p) const { return board[p.x * 9 + p.y]; }
  bool IsSolved() const { return CellsLeft() == 0; }
  // Cells that are empty or wrong.
  int CellsLeft() const;

  // ---- What the player does. All of it, but selecting, can be undone. ----

  // Notes end when the player goes to another cell.
  void Select(Vec2Int cell);
  enum class Entry { Refused, Note, Correct, Wrong };
  // Writes a number into the selected cell, or switches a note there. A wrong number costs a life; a right one takes
  // its notes away around it.
  Entry SetValue(int value);
  // Empties the selected cell unless it is given. False when none is selected.
  bool Erase();
  // Puts the right number into the selected cell.
  void Hint();
  // Brings the cells back, not the lives. False when there is nothing to undo.
  bool Undo();

  // ---- What the screen shows ----

  CellState StateOf(Vec2Int cell) const;
  // Whether some 1, 2 ... 9 is still to be placed.
  std::array<bool, 9> AvailableNumbers() const;
  // The numbers that no other cell of its row, column and box shows, right or wrong.
  std::vector<int> GetAvailableNotesValues(Vec2Int cell) const;
  // The cells of the row, column and box that this cell has completed, in rings around it; empty when it completed
  // none.
  std::vector<std::vector<Vec2Int>> CompletedRings(Vec2Int cell) const;
  // Itself included.
  int GetEmptyCellCountInRow(Vec2Int cell) const { return EmptyCells(GetRow(cell)); }
  int GetEmptyCellCountInColumn(Vec2Int cell) const { return EmptyCells(GetColumn(cell)); }
  int GetEmptyCellCountIn3x3(Vec2Int cell) const { return EmptyCells(Get3x3(cell)); }

  // ---- The saved game as a packed text ----

  std::string SerializeState() const;
  // Throws when the text is damaged.
  static SudokuGame DeserializeState(const std::string& text);

 private:
  Snapshot TakeSnapshot() const;
  void Remember(const Snapshot& snapshot);
  void RemoveNoteAround(Vec2Int cell);
  int EmptyCells(const std::vector<Vec2Int>& cells) const;
};

// Two ways through all 81 cells for the celebration of a win.
std::vector<Vec2Int> SnakeWalk();
std::vector<Vec2Int> SpiralWalk();

}  // namespace Sudoku
