#pragma once

#include "BrenvikFramework/helpers/ColorHelpers.h"
#include "foundation/Difficulty.h"

// Who takes part in a game. The numbers are stored.
enum class Player {
  RED = 1,  // the user
  BLUE,     // the opponent, mostly the computer
  GREEN,
  YELLOW,
  RED2,  // the second one of the red team
  BLUE2,
};

// How a match of two sides ended, or a game for one.
enum class GameFinishedState { PLAYER_WIN, BOT_WIN, TIE, SINGLE_WIN, SINGLE_LOSE, SINGLE_GAME_OVER };

// What a change of the scores does to the strength of the computer's player.
enum class DifficultyCalculationType { None, Variable, Random };

// One number for each difficulty, set in a scene.
struct DifficultyValue {
  float easy = 0, medium = 0, hard = 0, online = 0;

  float GetValue(Difficulty difficulty) const;
};

namespace PlayerMethods {

// Whoever stands for the player's team.
Player Normalize(Player player);
// The other one of RED and BLUE; throws for everybody else.
Player Invert(Player player);
// Whether it is the second one of a team.
bool IsSecond(Player player);

// The colours of the present game view. As a Color, too, they have only the 8 bits that a screen shows.
Color32 GetColor32(Player player);
Color32 GetBackgroundColor32(Player player);
Color GetColor(Player player);
Color GetBackgroundColor(Player player);

}  // namespace PlayerMethods
