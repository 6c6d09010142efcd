#pragma once

#include "engine/draw/Particles.h"
#include "shell/match/HintedGame.h"
#include "toolkit/touch/Keyboard.h"

// The base class of games in which the player guesses one word after the other on a keyboard. It follows the chosen
// language, supports a real keyboard, provides hints, and cancels everything planned for a word when the next one
// comes.
class KeyboardGame : public HintedGame {
 public:
  // ---- Set in the scene ----

  Ref<Keyboard> keyboard;
  bool useLanguageNativeKeyboard = true;
  // The parent of the effects while they play.
  Ref<SceneObject> effects;

  void OnHintClick();

  bool CanRestart() override { return true; }
  // Also applies a language that was chosen while the last word ended.
  void Restart() final;
  void OnFirstFrame() override;
  void OnFrame() override;

 protected:
  static constexpr float SECONDS_OF_EFFECT = 5;

  // ---- The game's own part ----

  // If the words can't be read, it throws and changes nothing.
  virtual void LoadWords(Language ofLanguage) = 0;
  // The player wants another word.
  virtual void NextWord() = 0;
  // The language of the words or the difficulty has changed.
  virtual void OnSwitched() = 0;
  // Called before a hint is used, or an advert is offered for one. If no hint is possible, this tells the player why.
  virtual bool CanHaveHint() { return true; }

  // Cancels everything that was planned for the current word, and resets the keyboard.
  void PutWordAway();
  // These start a routine or plan a callback, which PutWordAway cancels.
  RoutineHandle StartForWord(Routine routine);
  RoutineHandle DoForWord(float delay, std::function<void()> callback);
  // Delays a change of the language or the difficulty until the initial hints for a word have been shown.
  void ShowStartHintsFor(float seconds);

 private:
  // Returns whether one of them has changed.
  bool FollowLanguageAndDifficulty();

  std::vector<RoutineHandle> routinesOfWord;
  RoutineHandle showingStartHints;
};

// ---- For scene builders ----

// The margins of a game's board, which leave room for the frame's bar, the keyboard and the row with the hint button;
// and the height of the centre of that row above the lower edge.
constexpr Borders AROUND_WORD_BOARD{.left = 30, .top = 172, .right = 30, .bottom = 478};
constexpr float ABOVE_KEYBOARD = 418;

// Adds the keyboard, the hint button and the parent for effects, in front of everything that is in the area already.
// `addKey` adds the component for each key.
void AddKeyboardAndHint(SceneObject& area, KeyboardGame& game, KeyBase& (*addKey)(SceneObject&));
// Adds an effect, of which copies are played.
Particles& AddWordEffect(KeyboardGame& game, const ParticleStyle& style);
