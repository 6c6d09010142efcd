#pragma once

#include "Games/Separate/75_WORDFINDER/CrosswordProgress.h"
#include "Games/Separate/75_WORDFINDER/View/WordfinderPieces.h"
#include "foundation/GameState.h"
#include "shell/match/LevelSeries.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/tones/SoundAscender.h"
#include "toolkit/touch/LineSequencer.h"

namespace Wordfinder {

using KeySequencer = LineSequencer<Key>;

// Plays the crossword: a finger spells words on a wheel of letters until every cell is filled, level after level.
class Wordfinder : public LevelSeries {
 public:
  // ---- Set in the scene ----

  Ref<CrosswordGrid> grid;
  Ref<LetterWheel> wheel;
  Ref<KeySequencer> sequencer;
  Ref<GuessText> guessText;
  Ref<Particles> correctLetterEffect;
  Ref<SceneObject> effects;
  Clip letterSound, rightWordSound, repeatWordSound, shuffleSound;
  Settings easySettings, mediumSettings, hardSettings;
  // In seconds: the delay before the first letter that is given at the start of a level, and the one between these
  // letters.
  float hintOnStartInitialDelay = 0.2f, hintOnStartStaggering = 0.2f;
  // How long the guess and the tiles grow and then shrink when they pulse, and how long they stay large in between. In
  // seconds.
  float guessBulgeTime = 0.15f, guessBulgePauseTime = 0.03f;

  const StateForDiff& State() const { return state->CurState(); }
  void OnShuffleClick();
  void OnReportIssueClick() override;
  void OnFirstFrame() override;

 private:
  LevelProgress* Progress() override { return state ? &Record() : nullptr; }
  void StoreProgress() override { state->SaveState(); }
  int StartNumHints() const override { return GetSettings().startNumHints; }
  bool CountSolvedLevel() override { return Record().CountSolvedLevel(GetSettings()); }
  void LoadLevel(Level which) override;
  void DescribeLevel(TrackingExtraInfo& inf) override;
  void Play() override;
  void BreakOffDrag() override;
  bool IsSolved() const override { return State().IsComplete(); }
  bool PlaceARandomHint() override;
  void Celebrate() override;
  void ClearBoard(float seconds) override;

  StateForDiff& Record() { return state->CurState(); }
  const Settings& GetSettings() const;
  void LoadLevelSet();
  void FollowLanguageAndDifficulty();
  void GiveStartHints();
  // Shows a random hidden letter. Returns false if there is none.
  bool RevealLetter(float delay);

  std::string GuessWord() const;
  void OnKeyChanged(Key& key, bool isSelected);
  void PlayNoteAndUpdateText();
  void UpdateGuessText();
  void UpdateGuessTextAfter(float seconds);
  void OnTouchEnded();
  void BulgeAndRemoveGuessText();
  void ShakeAndRemoveGuessText();
  void AnimateRepeatedWord(const WordPlacement& word);

  void PlaceWord(const WordPlacement& word, float delay = 0);
  // Once all cells are filled, words that were never guessed count as found, too.
  void PlaceLeftOverWords();
  void PlaceLetter(const LetterAndPos& letter, float delay = 0);
  void PlayLetterSound(float pitch, float delay = 0);
  void PlayWrongWordSound();
  void PlayRightWordSound() { PlayAudio(rightWordSound); }
  void PlayRepeatWordSound() { PlayAudio(repeatWordSound); }

  CrosswordLevels levels;
  LevelFileChoice fileChoice;
  std::optional<GameState<StateForDiff>> state;
  ParticleSystemPool correctLetterEffectPool;
  SoundAscender hintSoundAscender;
  Bulger guessBulger;
  RoutineHandle updatingGuessText;
};

}  // namespace Wordfinder
