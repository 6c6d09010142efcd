#include "Games/Separate/Pool/PoolRules.h"

namespace EightBall {
namespace {

constexpr int ROWS = 5, BLACK_ROW = 2;
constexpr int FREE_POSITIONS = ROWS * (ROWS + 1) / 2 - 1;
constexpr float LONGEST_CPU_DRAG = 10, LARGEST_CPU_ERROR = 2;

}  // namespace

std::optional<Player> OwnerOf(BilliardType type) {
  if (type >= BilliardType::WHITE) return std::nullopt;
  return Player(int(Player::RED) + int(type));
}

int BilliardLayout::BilliardsPerPlayer() const { return FREE_POSITIONS / numberOfPlayers; }

std::vector<BilliardLayout::Position> BilliardLayout::CreateLayout(Random& random) const {
  std::vector<BilliardType> types;
  for (int player = 0; player < numberOfPlayers; ++player) {
    types.insert(types.end(), BilliardsPerPlayer(), BilliardType(player));
  }
  random.Shuffle(types);

  std::vector<Position> positions{{BilliardType::BLACK, {}}};
  for (int row = 0; row < ROWS; ++row) {
    for (int i = 0; i <= row && !types.empty(); ++i) {
      Vec2 place{float(i) - float(row) / 2, float(row - BLACK_ROW) * std::numbers::sqrt3_v<float> / 2};
      if (place == Vec2{}) continue;
      positions.push_back({types.back(), place});
      types.pop_back();
    }
  }
  return positions;
}

void Shot::OnFirstBilliardHit(BilliardType type, bool mayPlayBlack) {
  if (std::exchange(hasHit, true)) return;
  hitWrongBilliardFirst = type == BilliardType::BLACK ? !mayPlayBlack : OwnerOf(type) != shooter;
}

void Shot::OnBilliardInPocket(BilliardType type) {
  if (type == BilliardType::WHITE) scoredBilliardWhite = true;
  if (std::optional<Player> owner = OwnerOf(type)) (owner == shooter ? scoredOwnBilliard : scoredWrongBilliard) = true;
}

bool Shot::KeepsTurn() const {
  bool isFoul = hitWrongBilliardFirst || scoredWrongBilliard || scoredBilliardWhite;
  return scoredOwnBilliard && !isFoul;
}

Vec2 CpuDrag(Vec2 toTarget, float strength, Random& random) {
  return toTarget.Normalized() * (LONGEST_CPU_DRAG * strength) +
         random.InsideUnitCircle() * (LARGEST_CPU_ERROR * (1 - strength));
}

}  // namespace EightBall
