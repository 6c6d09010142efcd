#pragma once

#include "Games/Separate/74_WORDLE/WordlePieces.h"
#include "Games/Separate/74_WORDLE/WordleWords.h"
#include "foundation/ForDifficulty.h"
#include "foundation/GameState.h"
#include "shell/match/KeyboardGame.h"
#include "shell/match/WordCommon.h"
#include "toolkit/scene/ParticleSystemPool.h"

namespace Wordle {

// Plays the game: handles the letters, colours each guess, and keeps an unfinished word for every difficulty and
// language.
class Wordle : public KeyboardGame {
 public:
  // ---- Set in the scene ----

  std::array<Ref<Row>, ROWS> rows;
  Ref<SubmitButton> submitButton;
  LetterState emptyState, occupiedState, correctState, wrongSpotState, incorrectState;
  // In the order of Match.
  std::array<Ref<Particles>, 3> matchEffects;
  Clip submitSound, turnSound, winSound, loseSound, hintSound;
  // The delays before the first tile of a guess turns over, and between the tiles, in seconds.
  float initialShowIfCorrectDelay = 0, showIfCorrectStaggering = 0.5f;

  void SubmitRow();

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;

  bool GameHasDoneSomething() override { return state && State().IsUnderWay(); }
  void GameIsAboutToExit() override { SaveState(); }
  void GameIsAboutToPause() override { SaveState(); }
  void FillTrackingInf(TrackingExtraInfo& inf) override;

 private:
  struct Toasts {
    std::shared_ptr<SmartToast> submitNoLetters, submitNotFiveLetters, submitInvalidWord;
    std::shared_ptr<SmartToast> alreadyKnowAllLetters, shouldSubmit, hint;
  };

  void CreateToasts();
  Row& RowBelowToasts();
  void LoadWords(Language ofLanguage) override { words = WordleWords::Load(ofLanguage); }
  void NextWord() override;
  void OnSwitched() override;

  void ClearBoard();
  void ResumeOrBegin();
  void SetupRandomNewWord();
  void RestoreState();

  void OnKeyTapped(const KeyBase& key);
  void EnterLetter(char letter);
  void DeleteLetter();
  void UpdateSubmitButton();
  // Returns whether the row is a valid guess. If it isn't, tells the player why.
  bool AcceptRow();
  Routine ColorRowCo(int row, GuessResult result);
  void FinishWord(bool isSolved);

  int& HintsInHand() override { return State().numHintsRemaining; }
  bool CanHaveHint() override;
  void GiveHint() override;
  void RemindToSubmit();
  void SuggestSubmitting();
  float Stuckness();

  void SaveState();
  void ReportStats();

  StateForDiff& State() { return state->CurState(); }
  const Settings& GetSettings() const { return ForDifficulty(difficultySetting, EASY, MEDIUM, HARD); }
  const LetterState& LookOf(Match match) const;
  Key* KeyOf(char letter) const { return static_cast<Key*>(keyboard->GetKey(char32_t(letter))); }

  WordleWords words;
  std::optional<WordCommon> wordCommon;
  std::optional<GameState<StateForDiff>> state;
  Toasts toasts;
  std::array<ParticleSystemPool, 3> matchEffectPools;
  // Measures the time since the last save.
  TimerExcludingAppPauses puzzleTimer;
  // While a guess is being coloured, the player can use hints, but can't type.
  RoutineHandle coloring;
  TimerExcludingAppPauses timeWaitingToSubmit;
  CountdownTimer<TimerExcludingAppPauses> stuckCheckTimer{250};
};

}  // namespace Wordle
