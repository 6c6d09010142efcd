#pragma once

#include <map>

#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/input/JoystickMobile.h"
#include "engine/draw/Particles.h"
#include "shell/match/Player.h"

// Shows whose turn it is, for a while.
class GameTurnView : public Component {
 public:
  Player player = Player::RED;
  // Appears and disappears with its transition.
  Ref<SceneObject> _turnObject;
  bool _hideTurnMessage = true;
  float _hideTurnMessageAfterSeconds = 1;
  float _turnObjectScale = 1.3f;

  void Show();
  void Hide();

  void OnCreate() override;

 private:
  bool _isHiding = false;
};

// Switches between the turn views of all players.
class GameTurnManager : public Component {
 public:
  static inline Ref<GameTurnManager> Instance;

  std::map<Player, Ref<GameTurnView>> _playerTurnObjects;

  void ChangeTurn(Player player);
  // Shows both players of a team.
  void ChangeTeamTurn(Player player);
  // For a left-handed first player of a team, the turn object of the second one is used.
  void SetLeftHanded(bool redLeftHanded, bool blueLeftHanded);

  void OnCreate() override { Instance = this; }

 private:
  void Show(Player player, bool on);

  Ref<GameTurnView> _currentPlayerTurn;
};

// A player's joystick on the screen.
class GameJoystickView : public Component {
 public:
  Player player = Player::RED;
  Ref<JoystickMobile> joystickMobile;

  // Players who don't take part, or are played by the computer, have no joystick.
  void ConfigureJoystick(bool playerIsPlaying, bool playerIsBot);
  bool joystickIsActive() const { return isActive; }
  void SetJoystickActive(bool active) { joystickMobile->SetJoystickActive(active); }
  // Replaces the listeners of this joystick with those of the other one.
  void CopyJoystickEvents(const JoystickMobile& joystickToCopy);

  void OnFirstFrame() override;

 private:
  bool isActive = false;
};

// If alpha is 0, the colour keeps its own.
namespace ParticleSystemExtension {

void SetStartColor(Particles& particles, Color color, float alpha = 0);
void SetPlayerColor(Particles& particles, Player player, float alpha = 0);
void PlayWithPlayerColor(Particles& particles, Player player, float alpha = 0);

}  // namespace ParticleSystemExtension

// An effect in the colour of the winner.
class ParticlePlayerWinner : public Component {
 public:
  // Plays the particles of its own object.
  void PlayWithPlayerColor(Player player);
};
