#pragma once

#include "Games/Separate/74_WORDLE/WordleRules.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/touch/KeyBase.h"

namespace Wordle {

// How a tile or a key looks. The results of a guess differ in shape as well as in colour.
struct LetterState {
  Color fillColor;
  // Only visible on flat tiles. If missing, the outline has the fill colour.
  std::optional<Color> outlineColor{};
  bool isFlat = false;
  bool hasDot = false;

  bool operator==(const LetterState&) const = default;
};

// The place of one letter on the board.
class Tile : public Component {
 public:
  Ref<Image> outline, fill;
  Ref<Label> text;
  Ref<SceneObject> dot;

  // 0 removes the letter.
  void SetLetter(char letter);
  // Takes effect at once, and ends any animation.
  void SetState(const LetterState& state);
  // Turns the tile over, with the new look on its other side.
  void TurnTo(const LetterState& state);
  // For a letter that has just been typed.
  void Hop();
  void Bulge(const BulgeOptions& options);

 private:
  void Show(const LetterState& state);
  void Rest();

  Transient<Sequence> moving;
};

// The tiles of one guess.
class Row : public Component {
 public:
  std::array<Ref<Tile>, LETTERS> tiles;

  // The tiles after the last letter are left as they are.
  void Write(const std::string& letters, const LetterState& state);
  // Shows that the guess isn't accepted.
  void Shake();

 private:
  Transient<Sequence> shaking;
};

// A key that shows what is known about its letter.
class Key : public KeyBase {
 public:
  Ref<SceneObject> dot;

  // Empty while nothing is known.
  const std::optional<LetterState>& State() const { return state; }
  void SetState(const LetterState& newState);
  void ResetState() override;
  void Bulge();

 private:
  std::optional<LetterState> state;
};

// Submits a row, and shows beforehand whether it will be accepted.
class SubmitButton : public Component {
 public:
  Color canSubmitColor = Look::PRIMARY, needMoreLettersColor = Look::LINE, invalidWordColor = Look::HARD;

  // Without a value, letters are still missing.
  void SetCanSubmit(std::optional<bool> canSubmit);
};

}  // namespace Wordle
