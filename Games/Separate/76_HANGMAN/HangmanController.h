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

// Plays the hidden word: shows what each letter brings, and counts the result. The word itself is not kept, so who
// leaves it after a guess has lost it.
class Hangman : public KeyboardGame {
 public:
  // ---- Set in the scene ----

  Ref<Row> row;
  Ref<Drawing> drawing;
  TileState defaultState, wonState, lostState;
  LetterState correctState;
  Ref<Particles> correctLetterEffect, correctLetterEffectWhenWon;
  Clip letterSound, wrongLetterSound, winSound, loseSound;
  // Between the places of a letter that the word has several times.
  float correctLetterDelayPerLetter = 0.3f;

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDestroy() override;

  // ---- For scenes that end a word with a popup of their own, which holds a Row for it ----

  Ref<BTransition> popupWin, popupLose;
  // After a while.
  void ShowPopup(BTransition& popup);
  // Closes it and goes on with another word.
  void OnWinPopupComplete() { Leave(*popupWin); }
  void OnLosePopupComplete() { Leave(*popupLose); }
  void ResetStreakIfMadeGuesses() {
    if (GameHasDoneSomething()) ResetStreak();
  }

  bool GameHasDoneSomething() override { return nRealGuesses > 0; }
  void GameIsAboutToExit() override;
  // The word is not kept, but a hint that was just earned is.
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
  // On this word. Letters that were given are no real guesses.
  int nRealGuesses = 0, hintsUsed = 0, extraLifesUsed = 0;
  // By the last word. It is shown beside the next one.
  bool hasEarnedHint = false;
  // The key whose press has just disabled it: the end of that tap is no tap on a disabled key.
  std::string lastValidKeyTapped;
};

}  // namespace Hangman
