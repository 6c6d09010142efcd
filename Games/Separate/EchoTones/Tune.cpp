/*
 * Extends a random tune and checks presses against it. Press compares a tile with the step at
 * userSequencePos and remembers the first half of a pair until the other half comes. It needs a
 * tune with at least one step, and a wrong answer leaves the position where it was.
 */
#include "Games/Separate/EchoTones/Tune.h"

namespace EchoTones {
namespace {

constexpr float REDRAW = 0.5f, LESS_FOR_EACH_STEP = 0.07f, MORE_FOR_EACH_REPEAT = 0.14f;

bool Contains(const Tune::Step& step, int tile) { return std::ranges::find(step, tile) != step.end(); }

}  // namespace

float Tune::ChanceOfRedraw(int tile) const {
  int run = 0;
  while (run < Length() && Contains(currentSequence[Length() - 1 - run], tile)) ++run;
  // This can fall below 0, as with 8 steps and a run of 1 (-0.06), which means no redraw.
  return run == 0 ? 0 : REDRAW - LESS_FOR_EACH_STEP * float(Length()) + MORE_FOR_EACH_REPEAT * float(run - 1);
}

void Tune::AddToSequence(int tileCount, float probOfSecondTile, Random& random) {
  int first = random.Below(tileCount);
  if (random.Value() < ChanceOfRedraw(first)) first = random.Below(tileCount);
  Step step{first};
  if (tileCount > 1 && random.Value() < probOfSecondTile)
    step.push_back((first + random.Range(1, tileCount)) % tileCount);
  currentSequence.push_back(std::move(step));
}

Tune::Answer Tune::Press(int tile, double time, double patience) {
  // Pressing the same tile twice doesn't make a pair.
  if (tile == firstTilePressed) return Answer::HalfOfPair;
  // Taken out before the checks, so a wrong or late second tile leaves no half pair behind.
  std::optional<int> first = std::exchange(firstTilePressed, std::nullopt);
  const Step& step = currentSequence.at(userSequencePos);
  if (!Contains(step, tile) || (first && time > latestTimeOfSecond)) return Answer::Wrong;
  if (step.size() > 1 && !first) {
    firstTilePressed = tile;
    latestTimeOfSecond = time + patience;
    return Answer::HalfOfPair;
  }
  if (++userSequencePos < Length()) return Answer::Correct;
  userSequencePos = 0;
  return Answer::AllCorrect;
}

}  // namespace EchoTones
