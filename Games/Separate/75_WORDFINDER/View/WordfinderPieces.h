#pragma once

#include "BrenvikFramework/Sequence.h"
#include "Games/Separate/75_WORDFINDER/Crossword.h"
#include "engine/ui/Graphic.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/touch/FlexGrid.h"

namespace Wordfinder {

// A cell of the crossword.
class Tile : public Component {
 public:
  // The visible part, which can move while the tile keeps its place in the row.
  Ref<SceneObject> face;
  // The two looks: while the letter is hidden, and when it is shown.
  Ref<SceneObject> notFilled, filled;
  Ref<Label> text;

  // Makes the tile pop in after `delay` seconds, with its letter hidden.
  void Reset(bool belongsToWord, float delay);
  void SetLetter(char32_t letter);
  // Also works while the tile is still popping in.
  void Bulge(const BulgeOptions& options);
  void Shake();

 private:
  Transient<Sequence> lastShakeSeq, growing;
};

class CrosswordGrid : public FlexGrid<Tile> {
 public:
  // Shows the crossword with all letters hidden, and cancels all animations of the tiles.
  void LoadCrossword(const Crossword& crossword);
};

// A letter of the wheel.
class Key : public Component {
 public:
  // Shown behind the letter while it is part of the guess.
  Ref<Image> fill;
  Ref<Label> text;
  char32_t letter = 0;

  void SetHighlighted(bool on);

 private:
  Transient<Sequence> growing;
};

// The letters from which the words are spelled, on a circle around the wheel's centre.
class LetterWheel : public Component {
 public:
  // ---- Set in the scene ----

  // The radius of the circle on which the letters lie, in the wheel's own units. Many letters widen it slightly.
  float circleRadius = 200;
  // A factor for the touch area of a key. A larger one also catches fingers that land beside it.
  float touchDistanceLeniency = 1;
  float letterShuffleTime = 0.3f;

  // The first one is part of the scene; the others are copies.
  const std::vector<Ref<Key>>& Keys() const { return keys; }

  // Places the letters clockwise from the top.
  void SetLetters(const std::u32string& letters);
  bool IsTouching(const Key& key, Vec2 point) const;
  // Makes the keys change places, so that the wheel looks different, unless all its letters are the same.
  void Shuffle();
  bool LettersMoving() const { return moving->IsRunning(); }
  // Each letter with its position, for the messages of tests.
  std::string DumpKeys() const;

 private:
  float LetterSize() const;

  std::vector<Ref<Key>> keys;
  Transient<Sequence> moving;
};

// Shows the letters that the finger has connected so far.
class GuessText : public Component {
 public:
  Ref<Image> background;
  Ref<Label> label;
  float guessTextExtraWidth = 60;

  // Hidden if the guess is empty.
  void Show(const std::string& guess);
  void Shake();

 private:
  Transient<Sequence> lastShakeSeq;
};

constexpr float SHAKE_SECONDS = 0.275f;

}  // namespace Wordfinder
