/*
 * Draws one cell of the board from its square and its state. Show sets the colours, weights and
 * text anew each time, so nothing remains from the previous state.
 */
#include "Games/Separate/Sudoku/Cell.h"

#include "toolkit/look/Look.h"

namespace Sudoku {
namespace {

constexpr Color ACCENT = Hex(0x91D1F3);

// The first match wins: a selected cell that is wrong gets the ground of the selection, and just
// its number shows the error.
Color GroundOf(const CellState& state) {
  if (state.isSelected) return Look::PRIMARY;
  if (state.isWrong) return Look::Tint(Look::ERROR);
  if (state.isFocused) return Look::StrongTint(ACCENT);
  return state.isHighlighted ? Look::Tint(ACCENT) : Look::CARD;
}

Color NumberColorOf(const CellState& state) {
  if (state.isWrong) return Look::ERROR_TEXT;
  return state.isGiven ? Look::INK : Look::LINK;
}

struct ColorScheme {
  Color backgroundColor, numberColor;
};
ColorScheme GetColorScheme(const CellState& state) { return {GroundOf(state), NumberColorOf(state)}; }

void SetWeight(Label& label, FontWeight weight) {
  // Skips SetStyle if the weight is already right, as Show calls this for ten labels.
  if (label.Style().weight == weight) return;
  TextStyle style = label.Style();
  style.weight = weight;
  label.SetStyle(style);
}

}  // namespace

void Cell::Show(const Square& square, const CellState& state, int focusedNote) {
  auto [backgroundColor, numberColor] = GetColorScheme(state);
  background->color = backgroundColor;
  number->SetText(square.value == 0 ? "" : std::to_string(square.value));
  number->color = numberColor;
  SetWeight(*number, state.isGiven ? FontWeight::Bold : FontWeight::Medium);
  for (int note = 1; note <= 9; ++note) {
    Label& label = *notes[note - 1];
    label.Object().SetActive(square.HasNote(note));
    // Notes start at 1, so a focusedNote of 0 matches none.
    bool isFocused = note == focusedNote;
    label.color = isFocused ? Look::LINK : Look::INK_SOFT;
    SetWeight(label, isFocused && focusedNoteShouldBeBold ? FontWeight::Bold : FontWeight::Medium);
  }
}

}  // namespace Sudoku
