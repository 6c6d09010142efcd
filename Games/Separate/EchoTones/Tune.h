#pragma once

#include <optional>
#include <vector>

#include "engine/base/Random.h"

namespace EchoTones {

// The rules: a tune that gets longer by one step whenever the player has repeated all of it.
class Tune {
 public:
  // One tile, or two different ones that are played together.
  using Step = std::vector<int>;
  enum class Answer { Wrong, HalfOfPair, Correct, AllCorrect };

  std::vector<Step> currentSequence;
  // The step that the player must enter next.
  int userSequencePos = 0;

  int Length() const { return int(currentSequence.size()); }
  void AddToSequence(int tileCount, float probOfSecondTile, Random& random);

  // If it is the first tile of a pair, `patience` is how long it waits for the second one. Both times are in seconds.
  Answer Press(int tile, double time, double patience);
  // The first tile of a pair, while the second one is still missing.
  std::optional<int> FirstTilePressed() const { return firstTilePressed; }
  void ForgetFirstTile() { firstTilePressed.reset(); }

  // The chance that a new step with this tile is drawn again, so that long runs of the same tile are rare.
  float ChanceOfRedraw(int tile) const;

 private:
  std::optional<int> firstTilePressed;
  double latestTimeOfSecond = 0;
};

}  // namespace EchoTones
