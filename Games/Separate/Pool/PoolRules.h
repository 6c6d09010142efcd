#pragma once

#include <optional>
#include <vector>

#include "engine/base/Random.h"
#include "shell/match/Player.h"

// Pool: each player has balls of one colour and pockets them with the white one. Who pockets one without a foul shoots
// again. The black ball comes last and wins; pocketed earlier, it loses.
namespace EightBall {

enum class BilliardType { RED, BLUE, GREEN, YELLOW, WHITE, BLACK, NONE };

// Nobody for the white ball and the black one.
std::optional<Player> OwnerOf(BilliardType type);

// A place on the table for one ball at the start.
struct BilliardLayoutPosition {
  Vec2 position;
  // The only kind that may lie there; NONE is any ball of a player.
  BilliardType fixedBilliard = BilliardType::NONE;
};

// How the balls lie at the start. There must be a place for each.
struct BilliardLayout {
  struct Placed {
    BilliardType type;
    Vec2 position;
  };

  std::vector<BilliardLayoutPosition> _layoutPositions{};
  int _numberOfRedBilliards = 0, _numberOfBlueBilliards = 0, _numberOfGreenBilliards = 0, _numberOfYellowBilliards = 0;

  // The white ball first, then the black one.
  std::vector<Placed> CreateLayout(Random& random) const;
};

// What happens between a stroke and the moment in which all balls rest.
class Shot {
 public:
  explicit Shot(Player shooter = Player::RED) : shooter(PlayerMethods::Normalize(shooter)) {}

  // Only the first ball that the white one touches counts.
  void OnFirstBilliardHit(BilliardType type, bool mayPlayBlack);
  void OnBilliardInPocket(BilliardType type);

  bool HasHitBilliard() const { return hasHit; }
  bool ScoredBilliardWhite() const { return scoredBilliardWhite; }
  bool KeepsTurn() const;

 private:
  Player shooter;
  bool hasHit = false;
  bool hitWrongBilliardFirst = false, scoredWrongBilliard = false, scoredBilliardWhite = false;
  bool scoredOwnBilliard = false;
};

// How the computer draws the cue back to shoot straight at a point: the stronger it is, from 0 to 1, the harder and the
// truer.
Vec2 CpuDrag(Vec2 toTarget, float strength, Random& random);

}  // namespace EightBall
