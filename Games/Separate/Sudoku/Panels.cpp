/*
 * Derives the look of the number keys and the tools from the current game. Both update methods ask
 * OpenSquare first: without a selected cell that can still be written, no key is useful, and
 * clear, notes and hint are off. Nothing about the game is kept here, so the display is only as
 * recent as the last update call.
 */
#include "Games/Separate/Sudoku/Panels.h"

namespace Sudoku {
namespace {

constexpr float FADED = 0.4f;

// Only changes the state if necessary, so that the button's animation isn't interrupted.
void SetActive(BButton& button, bool on) {
  if (button.IsActive() != on) button.SetActive(on);
}

// The selected cell if the player can still write into it.
const Square* OpenSquare(const SudokuGame& game) {
  if (!game.selectedCell) return nullptr;
  const Square& square = game.At(*game.selectedCell);
  return square.isGiven || square.HasCorrectValue() ? nullptr : &square;
}

}  // namespace

BButton* SudokuNumbers::ButtonOf(Key typed) const {
  bool isNumber = typed >= Key('1') && typed <= Key('9');
  // Turns the key into an index, so '1' gives 0 and '9' gives 8.
  return isNumber ? numberButtons[int(typed) - '1'].Get() : nullptr;
}

void SudokuNumbers::UpdateNumbers(const SudokuGame& game) {
  std::array<bool, 9> isLeft = game.AvailableNumbers();
  std::array<bool, 9> isUseful{};
  if (OpenSquare(game) && game.isInNotesMode) {
    for (int note : game.GetAvailableNotesValues(*game.selectedCell)) isUseful[note - 1] = true;
  } else if (OpenSquare(game)) {
    // Outside notes mode, a number stays useful until the board needs no more of it.
    isUseful = isLeft;
  }
  for (std::size_t i = 0; i < numberButtons.size(); ++i) {
    BButton& button = *numberButtons[i];
    auto& look = *button.Object().Get<PaperButton>();
    if (button.IsInteractable() != isUseful[i]) {
      // The flat look follows `interactable`, so one comparison tells whether either has to
      // change.
      button.interactable = isUseful[i];
      look.SetFlat(!isUseful[i]);
    }
    look.face->tint.a = isLeft[i] ? 1 : 0;
    look.label->tint.a = isUseful[i] ? 1 : FADED;
  }
}

void SudokuButtons::UpdateButtons(const SudokuGame& game) {
  const Square* square = OpenSquare(game);
  SetActive(*undo, !game.moves.empty() && !game.IsSolved());
  SetActive(*clear, square && (square->value != 0 || square->hasActiveNotes()));
  SetActive(*notes, square);
  ActivateNotes(game.isInNotesMode);
  SetActive(*hint->button, square);
  hint->add->SetActive(square);
}

void SudokuButtons::ActivateNotes(bool on) {
  notes->Object().Get<PaperButton>()->SetColor(on ? Look::PRIMARY : Look::CARD);
}

}  // namespace Sudoku
