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
  // All that is seen of it, which moves while the tile keeps its place in the row.
  Ref<SceneObject> face;
  // The two looks: while the letter is hidden, and when it is shown.
  Ref<SceneObject> notFilled, filled;
  Ref<Label> text;

  // Pops in after so many seconds, with its letter hidden.
  void Reset(bool belongsToWord, float delay);
  void SetLetter(char32_t letter);
  // Also while it still pops in.
  void Bulge(const BulgeOptions& options);
  void Shake();

 private:
  Transient<Sequence> lastShakeSeq, growing;
};

class CrosswordGrid : public FlexGrid<Tile> {
 public:
  // With all letters hidden. What was still to happen to the tiles is dropped.
  void LoadCrossword(const Crossword& crossword);
};

// A letter of the wheel.
class Key : public Component {
 public:
  // Lies under it while it is part of the guess.
  Ref<Image> fill;
  Ref<Label> text;
  char32_t letter = 0;

  void SetHighlighted(bool on);

 private:
  Transient<Sequence> growing;
};

// The letters that the words are spelled from, on a circle around its own middle.
class LetterWheel : public Component {
 public:
  // ---- Set in the scene, in the wheel's own units ----

  float circleRadius = 200;
  // Of the touch of a key: larger ones catch a finger from farther away.
  float touchDistanceLeniency = 1;
  float letterShuffleTime = 0.3f;

  // The first one stands in the scene; the others are copies.
  const std::vector<Ref<Key>>& Keys() const { return keys; }

  // Clockwise from the top.
  void SetLetters(const std::u32string& letters);
  bool IsTouching(const Key& key, Vec2 point) const;
  // The keys change places, so that the wheel looks different where its letters allow that.
  void Shuffle();
  bool LettersMoving() const { return moving->IsRunning(); }
  // For the log: each letter with its place.
  std::string DumpKeys() const;

 private:
  float LetterSize() const;

  std::vector<Ref<Key>> keys;
  Transient<Sequence> moving;
};

// Spells the letters that the finger has joined so far.
class GuessText : public Component {
 public:
  Ref<Image> background;
  Ref<Label> label;
  float guessTextExtraWidth = 60;

  // An empty one hides it.
  void Show(const std::string& guess);
  void Shake();

 private:
  Transient<Sequence> lastShakeSeq;
};

constexpr float SHAKE_SECONDS = 0.275f;

}  // namespace Wordfinder
