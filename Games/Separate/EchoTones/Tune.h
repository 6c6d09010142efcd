#pragma once

#include <optional>
#include <vector>

#include "engine/base/Random.h"

namespace EchoTones {

// The rules: a tune that grows by a step whenever the player has repeated all of it.
class Tune {
 public:
  // One tile, or two different ones that sound together.
  using Step = std::vector<int>;
  enum class Answer { Wrong, HalfOfPair, Correct, AllCorrect };

  std::vector<Step> currentSequence;
  // The step that the player must enter next.
  int userSequencePos = 0;

  int Length() const { return int(currentSequence.size()); }
  void AddToSequence(int tileCount, float probOfSecondTile, Random& random);

  // If it is the first tile of a pair, it waits so long for the second one. Both times are in seconds.
  Answer Press(int tile, double time, double patience);
  // Of a pair whose second tile is still to come.
  std::optional<int> FirstTilePressed() const { return firstTilePressed; }
  void ForgetFirstTile() { firstTilePressed.reset(); }

  // The chance that a new step with this tile is drawn once more, so that runs of one tile stay short.
  float ChanceOfRedraw(int tile) const;

 private:
  std::optional<int> firstTilePressed;
  double latestTimeOfSecond = 0;
};

}  // namespace EchoTones
