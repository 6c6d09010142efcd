/*
 * Maps players and difficulties to what a game needs: the team's first player, the opponent, a
 * value or a colour. The colours share one path: GetColor converts the result of GetColor32, which
 * reads the present GameView and lets Choose pick by the normalized player, and the background
 * colours work likewise. They therefore need a GameView, while the other functions do without.
 */
#include "shell/match/Player.h"

#include <stdexcept>

#include "engine/base/EnumNames.h"
#include "shell/match/GameView.h"

namespace {

Color32 Choose(Player player, Color red, Color blue, Color green, Color yellow) {
  switch (PlayerMethods::Normalize(player)) {
    case Player::RED:
      return BrenvikFramework::ToColor32(red);
    case Player::BLUE:
      return BrenvikFramework::ToColor32(blue);
    case Player::GREEN:
      return BrenvikFramework::ToColor32(green);
    case Player::YELLOW:
      return BrenvikFramework::ToColor32(yellow);
    // Second players are normalized above, so only a value outside the enum gets here, and becomes
    // opaque black.
    default:
      return {0, 0, 0, 255};
  }
}

}  // namespace

float DifficultyValue::GetValue(Difficulty difficulty) const {
  switch (difficulty) {
    case Difficulty::Medium:
      return medium;
    case Difficulty::Hard:
      return hard;
    case Difficulty::Online:
      return online;
    default:
      return easy;
  }
}

Player PlayerMethods::Normalize(Player player) {
  if (player == Player::RED2) return Player::RED;
  if (player == Player::BLUE2) return Player::BLUE;
  return player;
}

Player PlayerMethods::Invert(Player player) {
  if (player == Player::RED) return Player::BLUE;
  if (player == Player::BLUE) return Player::RED;
  throw std::invalid_argument("Cannot invert player " + EnumName(player));
}

// Relies on the order of the enum: RED2 is 5 and BLUE2 is 6, both above YELLOW with 4. A further
// first player has to come before RED2.
bool PlayerMethods::IsSecond(Player player) { return player > Player::YELLOW; }

Color32 PlayerMethods::GetColor32(Player player) {
  GameView& view = GameView::Present();
  return Choose(player, view.redColor, view.blueColor, view.greenColor, view.yellowColor);
}

Color32 PlayerMethods::GetBackgroundColor32(Player player) {
  GameView& view = GameView::Present();
  return Choose(player, view.redBackgroundColor, view.blueBackgroundColor, view.greenBackgroundColor,
                view.yellowBackgroundColor);
}

Color PlayerMethods::GetColor(Player player) { return BrenvikFramework::ToColor(GetColor32(player)); }
Color PlayerMethods::GetBackgroundColor(Player player) {
  return BrenvikFramework::ToColor(GetBackgroundColor32(player));
}
