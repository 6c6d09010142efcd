#pragma once

#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/AnimUtils.h"
#include "toolkit/touch/KeyBase.h"

namespace Hangman {

struct LetterState {
  Color fillColor;
};
struct TileState {
  Color textColor;
};

// A key that shows whether its letter was right or wrong.
class Key : public KeyBase {
 public:
  Ref<SceneObject> strike;

  // After either of these calls, the key can't be pressed until the next word.
  void SetState(const LetterState& state);
  void CrossOut();
  void ResetState() override;

 private:
  void Show(Color color, bool isCrossedOut);
};

// The place of one letter of the word.
class Tile : public Component {
 public:
  Ref<Label> text;

  void Clear();
  // The letter appears with a hop, unless the tile already shows it.
  void SetLetter(char letter);
  void SetState(const TileState& state) { text->color = state.textColor; }
  void Bulge(const BulgeOptions& options);

 private:
  Transient<Sequence> moving;
};

// The word, with one tile for each letter.
class Row : public Component {
 public:
  std::vector<Ref<Tile>> tiles;

  // All tiles are empty afterwards.
  void SetNumTiles(int n);
};

// The drawing that wrong letters complete. Each gives Vello another balloon, and the last one carries him away.
class Drawing : public Component {
 public:
  // Vello with everything that he holds.
  Ref<SceneObject> figure;
  Ref<Image> head;
  // On the ground below him; may be missing.
  Ref<Image> shadow;
  // The balloons. The origin of each is the hand that holds it.
  std::vector<Ref<SceneObject>> stages;

  // Puts him on the ground with this many balloons, without an animation.
  void Reset(int newStage);
  // Inflates or deflates balloons until there are this many.
  void GoTo(int newStage);
  void Cheer() { Enter(Mood::Cheering); }
  void FloatAway() { Enter(Mood::Leaving); }

  void OnFrame() override;

 private:
  enum class Mood { Waiting, Cheering, Leaving };

  void Enter(Mood newMood);
  float WantedHeight() const;
  std::string_view Face() const;

  int stage = 0;
  Mood mood = Mood::Waiting;
  float time = 0, height = 0;
  // How much he and the balloons move, from 0 to 1. Some time after the last event, everything comes to rest.
  float liveliness = 1;
  float secondsSinceEvent = 0;
  // How far each balloon is inflated, from 0 to 1.
  std::vector<float> filled;
  std::string_view shownFace;
};

}  // namespace Hangman
