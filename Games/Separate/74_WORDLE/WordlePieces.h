#pragma once

#include "Games/Separate/74_WORDLE/WordleRules.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/touch/KeyBase.h"

namespace Wordle {

// How a tile or a key looks. What its colour says, its shape says too.
struct LetterState {
  Color fillColor;
  // Only flat tiles have one.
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

  // 0 is none.
  void SetLetter(char letter);
  // At once, whatever it was doing.
  void SetState(const LetterState& state);
  // Turns over and has the new look on its other side.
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
  // Says no.
  void Shake();

 private:
  Transient<Sequence> shaking;
};

// A key that shows what is known of its letter.
class Key : public KeyBase {
 public:
  Ref<SceneObject> dot;

  // None while nothing is known.
  const std::optional<LetterState>& State() const { return state; }
  void SetState(const LetterState& newState);
  void ResetState() override;
  void Bulge();

 private:
  std::optional<LetterState> state;
};

// Hands a row in, and tells beforehand whether it will be taken.
class SubmitButton : public Component {
 public:
  Color canSubmitColor = Look::PRIMARY, needMoreLettersColor = Look::LINE, invalidWordColor = Look::HARD;

  // Neither yes nor no while letters are missing.
  void SetCanSubmit(std::optional<bool> canSubmit);
};

}  // namespace Wordle
