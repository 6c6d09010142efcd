/*
 * Runs the game on screen: it loads levels, follows the finger over the letter wheel and shows
 * found words on the grid. Play runs the sequencer, whose callbacks highlight keys and build up
 * the guess, and OnTouchEnded judges the guess when the finger is lifted. The record of the
 * current difficulty and language is the truth about progress. It is updated at once, while the
 * tiles follow with animations that may be delayed.
 */
#include "Games/Separate/75_WORDFINDER/View/Wordfinder.h"

#include "Games/Separate/75_WORDFINDER/WordfinderTexts.h"
#include "foundation/ForDifficulty.h"
#include "foundation/TextForm.h"
#include "toolkit/LevelCycle.h"
#include "toolkit/scene/Haptic.h"

namespace Wordfinder {
namespace {

// Lets the letter or word that completed the level appear first.
constexpr float SECONDS_BEFORE_LEFT_OVER_WORDS = 0.3f;
// How far the toast that explains the wheel is moved up, in canvas units. In its usual place, it would cover the
// letters.
constexpr float TOAST_ABOVE_WHEEL = 316;
// Hints sound an octave above the wheel.
constexpr float HINT_PITCH = 2;

// Identifies a crossword that a tester has reported.
struct Feedback {
  int level;
  Language lang;
  Difficulty diff;
  std::vector<std::string> words;

  JSON_MEMBERS(level, lang, diff, words)
};

}  // namespace

void Wordfinder::OnFirstFrame() {
  LevelSeries::OnFirstFrame();
  correctLetterEffectPool = ParticleSystemPool(*this, *correctLetterEffect, effects.Get());
  // New players are no longer assigned a set of levels, but those who have one keep it.
  InitAbSettings({.variants = {4}, .deprecated = {0}});
  dragToast =
      CreateSmartToast("dragFinger", WordfinderTexts::HOW_TO_DRAG, {.seconds = 5, .yOffset = TOAST_ABOVE_WHEEL});
  // Has to be done before LoadLevel, which takes new crosswords from this set.
  LoadLevelSet();
  languageLoaded = language;
  state.emplace("wordfinder", difficultySetting, language,
                [this](Difficulty, Language) { return StateForDiff(GetSettings()); });
  LoadLevel(Level::SavedOrNew);
  debugOptions.CreateCategory("Current Level");
}

// ---- Levels ----

const Settings& Wordfinder::GetSettings() const {
  return ForDifficulty(difficultySetting, easySettings, mediumSettings, hardSettings);
}

void Wordfinder::LoadLevelSet() {
  PrefixedLogWithTimer log("LoadLevelSet");
  levels = CrosswordLevels::Load(fileChoice.FileName(language, difficultySetting, TryGetAbSetting(0)));
}

void Wordfinder::FollowLanguageAndDifficulty() {
  // The callback loads the levels of a new language. A change of difficulty alone is dealt with
  // below.
  LoadChosenLanguage([this] { LoadLevelSet(); });
  // Noted before the check, to tell afterwards whether the difficulty is what has changed.
  Difficulty difficultyLoaded = difficultySetting;
  if (!CheckForDifficultyOrLanguageChange()) return;
  if (difficultySetting != difficultyLoaded) LoadLevelSet();
  // Saving and tracking come before the switch, as they concern the level that the player is
  // leaving. DescribeLevel still needs the old languageLoaded for it.
  SaveState();
  TrackLevelQuit();
  languageLoaded = language;
  state->UpdateDifficultyAndLang(difficultySetting, language);
  LoadLevel(Level::SavedOrNew);
}

void Wordfinder::LoadLevel(Level which) {
  PrefixedLogWithTimer log("LoadLevel(#LOAD)");
  log.Info("needToGetNext:" + TextForm(which == Level::New));
  // The selected keys belong to the old letters, so the drag has to end before the wheel gets new
  // ones.
  BreakOffDrag();
  StateForDiff& record = Record();
  // A negative number in a saved record would be no level at all.
  record.level = std::max(record.level, 0);
  // A new level is also begun if the saved one is missing or damaged. For Level::New, ResumeLevel
  // isn't even called.
  bool isResumed = which == Level::SavedOrNew && record.ResumeLevel();
  if (!isResumed) record.BeginLevel(LevelOfNumber(levels, record.level));
  const Crossword& crossword = *record.currentLevel;
  grid->LoadCrossword(crossword);
  wheel->SetLetters(crossword.GetLetters());
  for (auto [letter, x, y] : crossword.AllNonEmptyCells()) {
    // What was uncovered earlier appears at once, without animation or sound.
    if (record.IsShown({x, y})) grid->GetTile(x, y).SetLetter(letter);
  }
  // A resumed level already has its hints in the record, and would gain more with each start. The
  // tiles must exist by now, as the hints are shown on them.
  if (!isResumed) GiveStartHints();
  OnLevelLoaded(isResumed ? Loaded::Resumed : Loaded::New);
}

void Wordfinder::GiveStartHints() {
  // The count is taken once, before the loop, as each hint leaves fewer hidden cells and could
  // change the answer.
  for (int i = 0, count = Record().HintsAtStart(GetSettings()); i < count; ++i) {
    // With an initial delay of 1 and a staggering of 0.2, the third letter appears after 1.4
    // seconds. All are recorded right away.
    float delay = hintOnStartInitialDelay + float(i) * hintOnStartStaggering;
    if (!RevealLetter(delay)) return;
    Sequence(grid->Object()).Wait(delay).Call([sound = letterSound, i] {
      Utils::PlayAudio(sound, {.pitch = SoundAscender::GetPitch(i) * HINT_PITCH});
    });
  }
}

void Wordfinder::DescribeLevel(TrackingExtraInfo& inf) {
  inf.Set("game", std::string("wordFind"));
  inf.Set("words", State().currentLevel->Words());
  // This is the language of the level, which can differ from the one just chosen in the settings.
  inf.Set("lang", EnumName(languageLoaded));
}

void Wordfinder::OnReportIssueClick() {
  Feedback feedback{State().level, languageLoaded, difficultySetting, State().currentLevel->Words()};
  Log::Info("Wordfinder feedback info: " + ToJson(feedback));
}

// ---- The wheel ----

void Wordfinder::Play() {
  // While the letters are moving, their places on the wheel aren't settled, so touches are
  // ignored.
  if (DebugOptions::IsDebugPanelVisible || wheel->LettersMoving()) return;
  FollowLanguageAndDifficulty();
  if (TouchIsForButton()) return;
  // If the finger slides back, a deselected key goes through OnKeyChanged, which plays a note and
  // shortens the guess. When the finger is lifted, keys only lose their highlight, as OnTouchEnded
  // takes care of the guess.
  sequencer->CheckTouches(
      wheel->Keys(), int(wheel->Keys().size()),
      {.isTouching = [this](Key& key, Vec2 point, float) { return wheel->IsTouching(key, point); },
       .onSelected = [this](Key& key) { OnKeyChanged(key, true); },
       .onDeselected = [this](Key& key,
                              bool isTouchEnd) { isTouchEnd ? key.SetHighlighted(false) : OnKeyChanged(key, false); },
       .getCenterPos =
           [](Key& key) {
             return Vec3{key.Object().Position().XY(), 0};
           },
       .onTouchEnded = [this] { OnTouchEnded(); }});
}

// The player hasn't finished the word, so it counts neither as right nor as wrong.
void Wordfinder::BreakOffDrag() {
  // Without a drag, a guess that is still fading out keeps its text and its delay.
  if (sequencer->selectedObjs.empty()) return;
  // Doesn't use OnKeyChanged, which would play a note for each key.
  for (const Ref<Key>& key : sequencer->selectedObjs) key->SetHighlighted(false);
  sequencer->Reset();
  sequencer->lineRenderer->points.clear();
  UpdateGuessText();
}

void Wordfinder::OnShuffleClick() {
  if (wheel->Keys().empty() || wheel->LettersMoving()) return;
  // A line drawn between the keys would no longer fit once they move.
  BreakOffDrag();
  wheel->Shuffle();
  PlayAudio(shuffleSound);
}

std::string Wordfinder::GuessWord() const {
  std::string guess;
  // The letters are in the order in which the finger reached them, not in that of the wheel.
  for (const Ref<Key>& key : sequencer->selectedObjs) AppendUtf8(guess, key->letter);
  return guess;
}

void Wordfinder::OnKeyChanged(Key& key, bool isSelected) {
  key.SetHighlighted(isSelected);
  // The haptic tick is only for added letters, but the note sounds for removed ones too.
  if (isSelected) Haptic::LightFeedback();
  PlayNoteAndUpdateText();
}

void Wordfinder::PlayNoteAndUpdateText() {
  // The pitch follows the length of the guess: three letters give GetPitch(2), and sliding back to
  // two gives GetPitch(1).
  PlayLetterSound(SoundAscender::GetPitch(int(sequencer->selectedObjs.size()) - 1));
  UpdateGuessText();
}

void Wordfinder::UpdateGuessText() {
  // Two connected letters show that the player has understood dragging, so the explanation isn't
  // needed.
  if (sequencer->selectedObjs.size() >= 2) dragToast->OnCorrectEvent();
  guessText->Show(GuessWord());
}

// This is called when the finger has been lifted. So the text disappears after the delay, unless the player has begun
// another word.
void Wordfinder::UpdateGuessTextAfter(float seconds) {
  // Otherwise the delay of the previous guess could still end and clear the text of this one too
  // early.
  updatingGuessText.Stop();
  updatingGuessText = DoAfterDelay(seconds, [self = Ref(this)] { self->UpdateGuessText(); });
}

void Wordfinder::OnTouchEnded() {
  PrefixedLog("OnTouchEnded()").Info("word guessed: " + GuessWord());
  // A single letter is a tap rather than a guess. It gets no sound for a wrong word, but may call
  // for the explanation of the wheel.
  if (sequencer->selectedObjs.size() < 2) {
    dragToast->OnConfusedInputEvent();
    return UpdateGuessTextAfter(0.1f);
  }
  // The pointer stays valid below, as placing words changes the record's placedWords but not the
  // words of the level.
  const WordPlacement* word = State().FindWord(GuessWord());
  if (!word) {
    PlayWrongWordSound();
    return ShakeAndRemoveGuessText();
  }
  BulgeAndRemoveGuessText();
  // Returns before the word is recorded, so it can't be in placedWords twice.
  if (State().IsPlaced(*word)) {
    PlayRepeatWordSound();
    return AnimateRepeatedWord(*word);
  }
  PlayRightWordSound();
  Haptic::MediumFeedback();
  // The order matters: this word may fill the last cells, only then can left-over words be
  // recognized, and the check for completion comes when they are recorded as well.
  PlaceWord(*word);
  PlaceLeftOverWords();
  CheckForCompletion();
}

void Wordfinder::BulgeAndRemoveGuessText() {
  guessBulger.Bulge(*guessText, Pulse(guessBulgeTime, guessBulgePauseTime));
  // Keeps the text for twice the bulge and its pause, so with 0.1 and 0.05 seconds it goes after
  // 0.3.
  UpdateGuessTextAfter(2 * (guessBulgeTime + guessBulgePauseTime));
}

void Wordfinder::ShakeAndRemoveGuessText() {
  guessText->Shake();
  UpdateGuessTextAfter(SHAKE_SECONDS);
}

void Wordfinder::AnimateRepeatedWord(const WordPlacement& word) {
  for (const LetterAndPos& letter : word.AllLetters()) grid->GetTile(letter.pos).Shake();
}

void Wordfinder::PlayLetterSound(float pitch, float delay) {
  PlayAudio(letterSound, {.pitch = pitch, .volume = 0.5f}, delay);
}

// Two notes, the second a fifth below the first.
void Wordfinder::PlayWrongWordSound() {
  PlayLetterSound(3);
  // 3 divided by this pitch is about 1.498, which is seven semitones in equal temperament.
  PlayLetterSound(2.0023007f, 0.2f);
}

// ---- The grid ----

void Wordfinder::PlaceWord(const WordPlacement& word, float delay) {
  // Recorded without the delay, so IsSolved and IsPlaced count the word before its letters are
  // visible.
  Record().placedWords.push_back(word);
  for (const LetterAndPos& letter : word.AllLetters()) PlaceLetter(letter, delay);
}

void Wordfinder::PlaceLeftOverWords() {
  std::vector<WordPlacement> missing = State().MissingWords();
  // Words can be missing from a solved level if crossing words and hints have filled their cells.
  if (!IsSolved() || missing.empty()) return;
  PrefixedLog("CheckForCompletion()")
      .Info("completed level despite not guessing all words - will animate remaining word(s) too: " +
            AsString(missing));
  // The list is a copy, so it isn't affected by PlaceWord adding to the record.
  for (const WordPlacement& word : missing) PlaceWord(word, SECONDS_BEFORE_LEFT_OVER_WORDS);
}

void Wordfinder::PlaceLetter(const LetterAndPos& letter, float delay) {
  // Captures the character itself, as the letter belongs to a temporary list that is gone when a
  // delayed call runs.
  auto show = [tile = Ref(grid->GetTile(letter.pos)), c = letter.c,
               pulse = Pulse(guessBulgeTime, guessBulgePauseTime)] {
    tile->SetLetter(c);
    tile->Bulge(pulse);
  };
  // Without a delay the letter is set within this call, not in a later step of a sequence.
  if (delay <= 0) return show();
  Sequence(grid->Object()).Wait(delay).Call(show);
}

bool Wordfinder::RevealLetter(float delay) {
  PrefixedLog("PlaceARandomHint").Info("delay:" + TextForm(delay));
  std::optional<PlacedHint> hint = Record().PlaceRandomHint();
  // The cell is already taken in the record, so several delayed hints in a row never pick the same
  // one.
  if (hint) PlaceLetter({hint->letter, {hint->x, hint->y}}, delay);
  return hint.has_value();
}

bool Wordfinder::PlaceARandomHint() {
  // If no cell is hidden, there is no sound, and the caller learns that no hint was given.
  if (!RevealLetter(0)) return false;
  hintSoundAscender.Play(letterSound, {.pitchMultiplier = HINT_PITCH, .autoAscend = true});
  // The hint may have filled the last cell, which leaves words that the player never guessed.
  PlaceLeftOverWords();
  return true;
}

void Wordfinder::Celebrate() {
  Haptic::HeavyFeedback();
  // Goes by cells rather than words, so a crossing gets one effect and not two.
  for (auto [letter, x, y] : State().currentLevel->AllNonEmptyCells()) {
    correctLetterEffectPool.PlayEffect(grid->GetTile(x, y).Object().Position(), 5);
  }
}

void Wordfinder::ClearBoard(float seconds) {
  // The empty target scale is zero, so the objects vanish by shrinking. They are not removed here.
  auto shrink = [seconds](SceneObject& object) { Sequence(object).ScaleTo(object, {}, seconds, Ease::InQuad); };
  for (const auto& cell : grid->AllTilesWithPos()) shrink(*cell.tile->face);
  for (const Ref<Key>& key : wheel->Keys()) shrink(key->Object());
}

}  // namespace Wordfinder
