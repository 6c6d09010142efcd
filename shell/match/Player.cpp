#include "shell/match/Player.h"

#include <cmath>
#include <stdexcept>

#include "engine/base/EnumNames.h"
#include "shell/match/GameView.h"

namespace {

Color In8Bits(Color color) {
  auto channel = [](float value) { return std::nearbyint(std::clamp(value, 0.0f, 1.0f) * 255) / 255; };
  return {channel(color.r), channel(color.g), channel(color.b), channel(color.a)};
}

Color Choose(Player player, Color red, Color blue, Color green, Color yellow) {
  switch (PlayerMethods::Normalize(player)) {
    case Player::RED:
      return In8Bits(red);
    case Player::BLUE:
      return In8Bits(blue);
    case Player::GREEN:
      return In8Bits(green);
    case Player::YELLOW:
      return In8Bits(yellow);
    default:
      return {0, 0, 0, 1};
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

bool PlayerMethods::IsSecond(Player player) { return player > Player::YELLOW; }

Color PlayerMethods::GetColor(Player player) {
  GameView& view = GameView::Present();
  return Choose(player, view.redColor, view.blueColor, view.greenColor, view.yellowColor);
}

Color PlayerMethods::GetBackgroundColor(Player player) {
  GameView& view = GameView::Present();
  return Choose(player, view.redBackgroundColor, view.blueBackgroundColor, view.greenBackgroundColor,
                view.yellowBackgroundColor);
}
