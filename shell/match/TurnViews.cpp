/*
 * Shows whose turn it is, sets up the joysticks and colours particles for players. GameTurnManager
 * looks up views by player: ChangeTurn swaps a single current view, while ChangeTeamTurn sets the
 * views of both teams and leaves the current one alone. A shown view can also hide itself after a
 * delay. Turn and joystick views hand themselves to the present GameView for their setup.
 */
#include "shell/match/TurnViews.h"

#include "foundation/Waiting.h"
#include "shell/match/GameView.h"

void GameTurnView::OnCreate() {
  if (_turnObject) _turnObject->SetLocalScale(_turnObjectScale);
  GameView::Present().InitTurnView(*this);
}

void GameTurnView::Show() {
  _isHiding = false;
  Appear(*_turnObject);
  if (_hideTurnMessage) {
    Utils::DoAfterDelay(*this, _hideTurnMessageAfterSeconds, [self = Ref(this)] { self->Hide(); });
  }
}

void GameTurnView::Hide() {
  // The delay and the manager can both ask to hide the same view. The flag keeps the second call
  // from starting the transition again, until Show clears it.
  if (_isHiding || !_turnObject->IsActive()) return;
  _isHiding = true;
  Disappear(*_turnObject);
}

void GameTurnManager::ChangeTurn(Player player) {
  // Hiding comes first, so that a player who gets another turn ends up with a visible view.
  if (_currentPlayerTurn) _currentPlayerTurn->Hide();
  // A player without an entry gets an empty one here, and then no view is shown.
  _currentPlayerTurn = _playerTurnObjects[player];
  if (_currentPlayerTurn) _currentPlayerTurn->Show();
}

void GameTurnManager::ChangeTeamTurn(Player player) {
  Player team = PlayerMethods::Normalize(player);
  if (team != Player::RED && team != Player::BLUE) return;
  // Both teams are set on each call, so the team whose turn is over is hidden.
  for (Player member : {Player::RED, Player::RED2}) Show(member, team == Player::RED);
  for (Player member : {Player::BLUE, Player::BLUE2}) Show(member, team == Player::BLUE);
}

void GameTurnManager::Show(Player player, bool on) {
  Ref<GameTurnView> view = _playerTurnObjects[player];
  if (view) on ? view->Show() : view->Hide();
}

void GameTurnManager::SetLeftHanded(bool redLeftHanded, bool blueLeftHanded) {
  // The second player's entry stays, so both keys then lead to the same view. Passing false later
  // doesn't bring the first view back.
  if (redLeftHanded) _playerTurnObjects[Player::RED] = _playerTurnObjects[Player::RED2];
  if (blueLeftHanded) _playerTurnObjects[Player::BLUE] = _playerTurnObjects[Player::BLUE2];
}

void GameJoystickView::OnFirstFrame() { GameView::Present().InitGameJoystickView(*this); }

void GameJoystickView::ConfigureJoystick(bool playerIsPlaying, bool playerIsBot) {
  isActive = playerIsPlaying && !playerIsBot;
  joystickMobile->Object().SetActive(isActive);
  Object().SetActive(isActive);
}

void GameJoystickView::CopyJoystickEvents(const JoystickMobile& joystickToCopy) {
  joystickMobile->eventoOnKeep = joystickToCopy.eventoOnKeep;
  joystickMobile->eventoOnPress = joystickToCopy.eventoOnPress;
  joystickMobile->eventoOnRelease = joystickToCopy.eventoOnRelease;
  joystickMobile->eventoOnBeginDrag = joystickToCopy.eventoOnBeginDrag;
}

void ParticleSystemExtension::SetStartColor(Particles& particles, Color color, float alpha) {
  // As 0 means "keep", this parameter can't make a colour fully transparent.
  if (alpha != 0) color.a = alpha;
  particles.style.colors = {color};
}

void ParticleSystemExtension::SetPlayerColor(Particles& particles, Player player, float alpha) {
  SetStartColor(particles, PlayerMethods::GetColor(player), alpha);
}

void ParticleSystemExtension::PlayWithPlayerColor(Particles& particles, Player player, float alpha) {
  SetPlayerColor(particles, player, alpha);
  particles.Play();
}

void ParticlePlayerWinner::PlayWithPlayerColor(Player player) {
  // Without particles on the object, nothing happens.
  if (auto* particles = Object().Get<Particles>()) ParticleSystemExtension::PlayWithPlayerColor(*particles, player);
}
