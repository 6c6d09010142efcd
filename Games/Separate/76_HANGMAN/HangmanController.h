#pragma once

#include "BrenvikFramework/BTransition.h"
#include "Games/Separate/76_HANGMAN/HangmanPieces.h"
#include "Games/Separate/76_HANGMAN/HangmanRules.h"
#include "Games/Separate/76_HANGMAN/HangmanWords.h"
#include "foundation/ForDifficulty.h"
#include "foundation/GameState.h"
#include "shell/match/KeyboardGame.h"
#include "shell/match/WordCommon.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/tones/SoundAscender.h"

namespace Hangman {

// Plays the game: shows the result of each letter, and counts wins and losses. The word itself is not saved, so players
// who leave after a guess have lost it.
class Hangman : public KeyboardGame {
 public:
  // ---- Set in the scene ----

  Ref<Row> row;
  Ref<Drawing> drawing;
  TileState defaultState, wonState, lostState;
  LetterState correctState;
  Ref<Particles> correctLetterEffect, correctLetterEffectWhenWon;
  Clip letterSound, wrongLetterSound, winSound, loseSound;
  // If the word contains a letter several times, its tiles appear one after the other, with this delay in seconds.
  float correctLetterDelayPerLetter = 0.3f;

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroy() override;

  // ---- For scenes that end a word with their own popup, which must contain a Row for the letters ----

  Ref<BTransition> popupWin, popupLose;
  // Fills in the word, and shows the popup after a while.
  void ShowPopup(BTransition& popup);
  // These close the popup and start another word.
  void OnWinPopupComplete() { Leave(*popupWin); }
  void OnLosePopupComplete() { Leave(*popupLose); }
  void ResetStreakIfMadeGuesses() {
    if (GameHasDoneSomething()) ResetStreak();
  }

  bool GameHasDoneSomething() override { return nRealGuesses > 0; }
  void GameIsAboutToExit() override;
  // The word is not saved, but a hint that was just earned is.
  void GameIsAboutToPause() override {
    if (state) state->SaveState();
  }
  void FillTrackingInf(TrackingExtraInfo& inf) override;

 private:
  void LoadWords(Language ofLanguage) override;
  void NextWord() override;
  void OnSwitched() override { NextWord(); }
  void LetLanguageBeChosen(bool on);
  void GiveStartHints();

  void OnKeyTapped(const KeyBase& key);
  void OnDisabledKeyTapped(const KeyBase& key);
  enum class By { Player, Hint };
  void AddGuess(char letter, By who);
  Routine RevealCo(char letter);
  void ShowWord(const TileState& look);

  void Win();
  void OfferExtraLife();
  void TakeExtraLife();
  void Lose();
  void Leave(BTransition& popup);

  int& HintsInHand() override { return State().numHintsRemaining; }
  void GiveHint() override;
  void ShowOneCorrectLetter(float delay);

  void CountResult();
  void ReportAndSave();

  StateForDiff& State() { return state->CurState(); }
  const Settings& GetSettings() const { return ForDifficulty(difficultySetting, EASY, MEDIUM, HARD); }

  std::vector<std::string> solutions;
  std::optional<WordCommon> wordCommon;
  std::optional<GameState<StateForDiff>> state;
  std::shared_ptr<SmartToast> tappingDisabledLetterToast;
  ParticleSystemPool letterEffectPool, wonEffectPool;
  SoundAscender soundAscender;

  Round round{"", 0, 0};
  // For the current word. Letters that were given don't count as guesses.
  int nRealGuesses = 0, hintsUsed = 0, extraLifesUsed = 0;
  // Whether the last word has earned a hint. This is celebrated when the next word begins.
  bool hasEarnedHint = false;
  // The letter of the key that the current tap has disabled. The end of this tap must not count as a tap on a disabled
  // key.
  std::string lastValidKeyTapped;
};

}  // namespace Hangman
