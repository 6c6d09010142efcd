#pragma once

#include "BrenvikFramework/helpers/ColorHelpers.h"
#include "foundation/Difficulty.h"

// The participants of a game.
enum class Player {
  RED = 1,  // the user
  BLUE,     // the opponent, usually the computer
  GREEN,
  YELLOW,
  RED2,  // the second player of the red team
  BLUE2,
};

// How a match or a single-player game ended.
enum class GameFinishedState { PLAYER_WIN, BOT_WIN, TIE, SINGLE_WIN, SINGLE_LOSE, SINGLE_GAME_OVER };

// How the strength of the computer changes with the scores: not at all, with the player's lead, or randomly.
enum class DifficultyCalculationType { None, Variable, Random };

// A value for each difficulty, set in a scene.
struct DifficultyValue {
  float easy = 0, medium = 0, hard = 0, online = 0;

  float GetValue(Difficulty difficulty) const;
};

namespace PlayerMethods {

// The first player of the player's team, who represents it.
Player Normalize(Player player);
// Swaps RED and BLUE. Throws for all others.
Player Invert(Player player);
// Whether it is the second player of a team.
bool IsSecond(Player player);

// The colours of the current game view, rounded to 8 bits per component, even if they are returned as a Color.
Color32 GetColor32(Player player);
Color32 GetBackgroundColor32(Player player);
Color GetColor(Player player);
Color GetBackgroundColor(Player player);

}  // namespace PlayerMethods
