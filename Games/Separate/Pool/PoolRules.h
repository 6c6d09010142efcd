#pragma once

#include <optional>
#include <vector>

#include "engine/base/Random.h"
#include "shell/match/Player.h"

// Pool: each player has balls of one colour and pockets them with the white one. Players who pocket one of their own
// balls without a foul shoot again. A player without balls left wins by pocketing the black one. Whoever pockets it
// earlier loses.
namespace EightBall {

enum class BilliardType { RED, BLUE, GREEN, YELLOW, WHITE, BLACK, NONE };

// The white and the black ball have no owner.
std::optional<Player> OwnerOf(BilliardType type);

// A place on the table for one ball at the start.
struct BilliardLayoutPosition {
  Vec2 position;
  // The only type that can be placed there; NONE allows any player's ball.
  BilliardType fixedBilliard = BilliardType::NONE;
};

// The arrangement of the balls at the start. There must be a place for each.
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

// Records what happens from a stroke until all balls are at rest.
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

// Returns the computer's drag for a straight shot at a point. The higher `strength`, from 0 to 1, the harder and more
// precise the shot.
Vec2 CpuDrag(Vec2 toTarget, float strength, Random& random);

}  // namespace EightBall
