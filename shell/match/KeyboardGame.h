#pragma once

#include "engine/draw/Particles.h"
#include "shell/match/HintedGame.h"
#include "toolkit/touch/Keyboard.h"

// The base of the games in which one word after the other is guessed on a keyboard. It follows the chosen language,
// lets a real keyboard type, sells hints, and sees to it that nothing planned for one word happens to the next.
class KeyboardGame : public HintedGame {
 public:
  // ---- Set in the scene ----

  Ref<Keyboard> keyboard;
  bool useLanguageNativeKeyboard = true;
  // Holds the effects while they play.
  Ref<SceneObject> effects;

  void OnHintClick();

  bool CanRestart() override { return true; }
  // A language that was chosen while the last word ended counts from here on.
  void Restart() final;
  void OnFirstFrame() override;
  void OnFrame() override;

 protected:
  static constexpr float SECONDS_OF_EFFECT = 5;

  // ---- The game's own part ----

  // Throws when they can't be read, and then changes nothing.
  virtual void LoadWords(Language ofLanguage) = 0;
  // The player wants another word.
  virtual void NextWord() = 0;
  // The words are those of another language now, or the difficulty is another.
  virtual void OnSwitched() = 0;
  // Asked before a hint is taken or an advert offered for one. Who can't have any is told why.
  virtual bool CanHaveHint() { return true; }

  // Ends all that was planned for the word so far, and clears the keyboard.
  void PutWordAway();
  // These end when the word is put away.
  RoutineHandle StartForWord(Routine routine);
  RoutineHandle DoForWord(float delay, std::function<void()> callback);
  // Another language has to wait until the hints with which a word begins have been shown.
  void ShowStartHintsFor(float seconds);

 private:
  // Whether one of them has changed.
  bool FollowLanguageAndDifficulty();

  std::vector<RoutineHandle> routinesOfWord;
  RoutineHandle showingStartHints;
};

// ---- For scene builders ----

// What the frame's bar, the keyboard and the row of the hint button leave to a game's board, and the middle of that row
// from the lower edge.
constexpr Borders AROUND_WORD_BOARD{.left = 30, .top = 172, .right = 30, .bottom = 478};
constexpr float ABOVE_KEYBOARD = 418;

// Gives the game its keyboard, hint button and place for effects, over what the area holds so far. `addKey` gives each
// key its behaviour.
void AddKeyboardAndHint(SceneObject& area, KeyboardGame& game, KeyBase& (*addKey)(SceneObject&));
// One to play copies of.
Particles& AddWordEffect(KeyboardGame& game, const ParticleStyle& style);
