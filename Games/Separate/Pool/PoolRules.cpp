/*
 * Holds the rules that need no scene: where balls start, who owns them, whether a shot keeps the
 * turn and how the computer drags. ControllerPool starts a new Shot for each stroke, reports hits
 * and pocketed balls to it, and reads the verdict once all balls rest.
 */
#include "Games/Separate/Pool/PoolRules.h"

#include <algorithm>

namespace EightBall {
namespace {

constexpr float LONGEST_CPU_DRAG = 10, LARGEST_CPU_ERROR = 2;

// Takes the first place that is reserved for this type, or otherwise a random free one.
Vec2 GetLayoutPosition(std::vector<BilliardLayoutPosition>& places, BilliardType type, Random& random) {
  auto place = std::ranges::find(places, type, &BilliardLayoutPosition::fixedBilliard);
  if (place == places.end()) {
    auto free = std::ranges::count(places, BilliardType::NONE, &BilliardLayoutPosition::fixedBilliard);
    int skipped = random.Below(int(free));
    // `skipped` only counts down at free places: with 2, the third free one is taken.
    place = std::ranges::find_if(places, [&](const BilliardLayoutPosition& each) {
      return each.fixedBilliard == BilliardType::NONE && skipped-- == 0;
    });
  }
  Vec2 position = place->position;
  places.erase(place);
  return position;
}

}  // namespace

std::optional<Player> OwnerOf(BilliardType type) {
  // Relies on the enum's order: the players' colours come before WHITE, in the order of the
  // players.
  if (type >= BilliardType::WHITE) return std::nullopt;
  return Player(int(Player::RED) + int(type));
}

std::vector<BilliardLayout::Placed> BilliardLayout::CreateLayout(Random& random) const {
  // A copy, as each ball erases its place so that no other can get it.
  std::vector<BilliardLayoutPosition> places = _layoutPositions;
  std::vector<Placed> balls;
  auto place = [&](BilliardType type, int count) {
    for (int i = 0; i < count; ++i) balls.push_back({type, GetLayoutPosition(places, type, random)});
  };
  place(BilliardType::WHITE, 1);
  place(BilliardType::BLACK, 1);
  place(BilliardType::RED, _numberOfRedBilliards);
  place(BilliardType::BLUE, _numberOfBlueBilliards);
  place(BilliardType::GREEN, _numberOfGreenBilliards);
  place(BilliardType::YELLOW, _numberOfYellowBilliards);
  return balls;
}

void Shot::OnFirstBilliardHit(BilliardType type, bool mayPlayBlack) {
  if (std::exchange(hasHit, true)) return;
  hitWrongBilliardFirst = type == BilliardType::BLACK ? !mayPlayBlack : OwnerOf(type) != shooter;
}

void Shot::OnBilliardInPocket(BilliardType type) {
  if (type == BilliardType::WHITE) scoredBilliardWhite = true;
  // White and black have no owner, so they set neither flag.
  if (std::optional<Player> owner = OwnerOf(type)) (owner == shooter ? scoredOwnBilliard : scoredWrongBilliard) = true;
}

bool Shot::KeepsTurn() const {
  // A foul outweighs success: pocketing an own ball and another player's in one shot passes the
  // turn.
  bool isFoul = hitWrongBilliardFirst || scoredWrongBilliard || scoredBilliardWhite;
  return scoredOwnBilliard && !isFoul;
}

Vec2 CpuDrag(Vec2 toTarget, float strength, Random& random) {
  // At strength 0.5, the drag is 5 long and its end is off by up to 1.
  return toTarget.Normalized() * (LONGEST_CPU_DRAG * strength) +
         random.InsideUnitCircle() * (LARGEST_CPU_ERROR * (1 - strength));
}

}  // namespace EightBall
