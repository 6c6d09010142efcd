/*
 * Plays one word at a time. NextWord picks the word and resets what belongs to it; then the
 * letters of the player and of hints both go through AddGuess, which lets Round judge them and
 * updates key, tiles and drawing. A solved word leads to Win, a lost one to OfferExtraLife and
 * from there to TakeExtraLife or Lose. Results are saved as soon as they are known, before the
 * closing animations. OnFirstFrame has to create wordCommon and state before it calls NextWord,
 * which uses both.
 */
#include "Games/Separate/76_HANGMAN/HangmanController.h"

#include <fmt/format.h>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/76_HANGMAN/HangmanTexts.h"
#include "engine/base/EnumNames.h"
#include "foundation/TextForm.h"
#include "toolkit/scene/Haptic.h"

namespace Hangman {
namespace {

constexpr std::size_t SHORTEST_WORD = 4;
constexpr float SECONDS_BEFORE_GIVEN_LETTER = 0.1f;
constexpr float LETTER_VOLUME = 0.55f;
constexpr float SECONDS_BEFORE_POPUP = 2;
// In seconds after the last letter.
constexpr float WIN_SOUND = 0.3f, WIN_BULGE = 0.4f, WIN_END = 1.2f, LOSE_END = 1.5f;

}  // namespace

void Hangman::OnCreate() {
  KeyboardGame::OnCreate();
  keyboard->Init(language, useLanguageNativeKeyboard,
                 {.onKeyPressed = [self = Ref(this)](KeyBase& key) { self->OnKeyTapped(key); },
                  .onDisabledKeyTapped = [self = Ref(this)](KeyBase& key) { self->OnDisabledKeyTapped(key); }});
}

void Hangman::OnFirstFrame() {
  PrefixedLogWithTimer log("Hangman.Start()");
  KeyboardGame::OnFirstFrame();
  letterEffectPool = ParticleSystemPool(*this, *correctLetterEffect, effects.Get());
  wonEffectPool = ParticleSystemPool(*this, *correctLetterEffectWhenWon, effects.Get());
  wordCommon.emplace("hangman");
  state.emplace("hangman", difficultySetting,
                [self = Ref(this)](Difficulty) { return StateForDiff(self->GetSettings()); });
  tappingDisabledLetterToast = CreateSmartToast("disabledLetterTap", HangmanTexts::CROSSED_OUT, {.seconds = 5});
  NextWord();
}

void Hangman::OnFrame() {
  KeyboardGame::OnFrame();
  // A change of the language discards the word, so it isn't possible after the first guess.
  LetLanguageBeChosen(!GameHasDoneSomething());
}

void Hangman::OnDestroy() {
  // The frame with the language button is shared by all games. A game that is left after a guess
  // would otherwise leave the button switched off for the next one.
  LetLanguageBeChosen(true);
  KeyboardGame::OnDestroy();
}

// This runs in every frame, so SetActive is only called when something changes. Without a language
// button, nothing happens.
void Hangman::LetLanguageBeChosen(bool on) {
  auto* flag = languageSelect ? languageSelect->Object().Get<BButton>() : nullptr;
  if (flag && flag->IsActive() != on) flag->SetActive(on);
}

// ---- A word begins ----

void Hangman::LoadWords(Language ofLanguage) { solutions = ::Hangman::LoadWords(ofLanguage); }

void Hangman::NextWord() {
  PutWordAway();
  const Settings& settings = GetSettings();
  Log::Info(fmt::format("SetupNewWord - diff: {}, startStage: {}", EnumName(difficultySetting), settings.startStage));
  // Lengths are counted in chars, as one letter is one char in Round and on the tiles. Both limits
  // are included.
  auto fits = [&](const std::string& word) {
    return word.size() >= SHORTEST_WORD && int(word.size()) <= settings.longestWord;
  };
  // Round gets the number of balloons in the scene, so a balloon added to the drawing also gives
  // the player another try. value() relies on SelectWord finding a word.
  round = Round(wordCommon->SelectWord(solutions, difficultySetting, fits, settings.extraEasiness).value(),
                settings.startStage, int(drawing->stages.size()));
  nRealGuesses = hintsUsed = extraLifesUsed = 0;
  lastValidKeyTapped.clear();
  soundAscender = SoundAscender({.thresholdMs = -1});

  row->SetNumTiles(int(round.Word().size()));
  // SetNumTiles only removes the letters. A tile kept from the last word would still have the
  // color of wonState or lostState.
  for (const Ref<Tile>& tile : row->tiles) tile->SetState(defaultState);
  drawing->Reset(round.Stage());
  // The exchange reads and clears the flag in one step, so that an earned hint is celebrated only
  // once.
  hintButton->SetNumber(HintsInHand(), std::exchange(hasEarnedHint, false) ? PowerButton::Change::Celebrated
                                                                           : PowerButton::Change::Plain);
  GiveStartHints();
}

void Hangman::GiveStartHints() {
  float delay = 0;
  int wrongLetters = GetSettings().numWrongLettersToGiveAtStartOfEachLevel;
  Log::Info(fmt::format("SetRandomWord - diff: {}, initialHints: {}", EnumName(difficultySetting), wrongLetters));
  if (wrongLetters > 0) {
    // This changes the key alone and bypasses AddGuess, so Round counts no error and no balloon
    // appears.
    auto crossOut = [](KeyBase& key) { static_cast<Key&>(key).CrossOut(); };
    delay = keyboard->GiveHints(round.Word(), wrongLetters, crossOut, *effects);
  }
  if (GetSettings().startShowCorrectLetters > 0) {
    // Added to the delay of the crossed-out keys, so the given letter comes after them. Without
    // such keys it comes after 0.1 seconds.
    delay += SECONDS_BEFORE_GIVEN_LETTER;
    ShowOneCorrectLetter(delay);
  }
  ShowStartHintsFor(delay);
}

// ---- Guesses ----

void Hangman::OnKeyTapped(const KeyBase& key) {
  // A solved round is over at once, while its celebration still runs. Letters typed during that
  // time must not reach AddGuess.
  if (!canTap() || round.IsOver()) return;
  lastValidKeyTapped = key.Text();
  AddGuess(key.Text().front(), By::Player);
}

// The first disabled tap on the key that was just used is swallowed and forgotten, so the next tap
// on the same key does get an explanation.
void Hangman::OnDisabledKeyTapped(const KeyBase& key) {
  if (key.Text() == lastValidKeyTapped) return lastValidKeyTapped.clear();
  if (!canTap()) return;
  bool isInWord = round.IsShown(key.Text().front());
  tappingDisabledLetterToast->OnConfusedInputEvent(
      {.textOverride = isInWord ? HangmanTexts::ALREADY_GUESSED.GetStringaTradotta() : "",
       .allowFinalCaseAfterCorrectEvents = true});
}

void Hangman::AddGuess(char letter, By who) {
  PrefixedLog log("AddGuess");
  log.Info(fmt::format("c:{}, real:{}", letter, TextForm(who == By::Player)));
  if (round.Guess(letter) == Round::Outcome::AlreadyGuessed) {
    return log.Warning(
        "Key entered that already guessed - shouldn't be possible! (unless testing on computer and typing it with "
        "keyboard)");
  }
  // Letters from hints are left out, so that after a hint alone the language can still be changed
  // and leaving costs nothing.
  if (who == By::Player) ++nRealGuesses;
  tappingDisabledLetterToast->OnCorrectEvent();
  auto& key = static_cast<Key&>(*keyboard->GetKey(char32_t(letter)));
  if (round.IsShown(letter)) {
    key.SetState(correctState);
    // Only starts the reveal. If this letter solves the word, Win runs while later tiles may still
    // be waiting.
    StartForWord(RevealCo(letter));
    if (round.IsSolved()) Win();
  } else {
    key.CrossOut();
    drawing->GoTo(round.Stage());
    PlayAudio(wrongLetterSound, {.randomPitch = 0.03f});
    if (round.IsLost()) OfferExtraLife();
  }
}

// With the default delay of 0.3 seconds, a letter that occurs three times appears after 0, 0.3 and
// 0.6 seconds. The word and the row are read again after each wait, so this must not outlive its
// word.
Routine Hangman::RevealCo(char letter) {
  for (std::size_t i = 0; i < round.Word().size(); ++i) {
    if (round.Word()[i] != letter) continue;
    row->tiles[i]->SetLetter(letter);
    letterEffectPool.PlayEffect(row->tiles[i]->Object().Position(), SECONDS_OF_EFFECT);
    soundAscender.Play(letterSound, {.autoAscend = true, .volume = LETTER_VOLUME});
    co_await Seconds(correctLetterDelayPerLetter);
  }
}

// Also fills tiles that RevealCo hasn't reached yet. Its later calls of SetLetter then find a
// letter and do nothing, so no tile hops twice.
void Hangman::ShowWord(const TileState& look) {
  for (std::size_t i = 0; i < round.Word().size(); ++i) {
    row->tiles[i]->SetLetter(round.Word()[i]);
    row->tiles[i]->SetState(look);
  }
}

// ---- The end of a word ----

void Hangman::Win() {
  ShowWord(wonState);
  drawing->Cheer();
  // Counted before the celebration, so a player who leaves during it keeps the win.
  CountResult();
  DoForWord(WIN_SOUND, [sound = winSound] {
    Utils::PlayAudio(sound);
    Haptic::HeavyFeedback();
  });
  DoForWord(WIN_BULGE, [self = Ref(this)] {
    for (const Ref<Tile>& tile : self->row->tiles) {
      tile->Bulge({.timeMultiplier = 1.1f, .bulgeAmount = 1.3f, .pauseTimeMultiplier = 1.1f});
      self->wonEffectPool.PlayEffect(tile->Object().Position(), SECONDS_OF_EFFECT);
    }
  });
  GameOverSuccess(WIN_END);
}

// The loss is counted and saved before the popup appears, so it stands even if the player never
// answers. TakeExtraLife takes it back.
void Hangman::OfferExtraLife() {
  SetCanTap(false);
  CountResult();
  ShowExtraLifePopup([self = Ref(this)](bool isGranted) { isGranted ? self->TakeExtraLife() : self->Lose(); });
}

void Hangman::TakeExtraLife() {
  State().TakeBackFail();
  ReportAndSave();
  // This changes the stage of the round, so the drawing can only follow afterwards.
  round.UseExtraLife();
  ++extraLifesUsed;
  drawing->GoTo(round.Stage());
  SetCanTap(true);
}

// Doesn't count the loss, as OfferExtraLife has already done so.
void Hangman::Lose() {
  ShowWord(lostState);
  drawing->FloatAway();
  PlayAudio(loseSound);
  Haptic::HeavyFeedback();
  GameOverFail(LOSE_END, round.Word());
}

void Hangman::ShowPopup(BTransition& popup) {
  Row& letters = *popup.Object().GetInChildren<Row>(Search::All);
  letters.SetNumTiles(int(round.Word().size()));
  for (std::size_t i = 0; i < round.Word().size(); ++i) letters.tiles[i]->SetLetter(round.Word()[i]);
  DoForWord(SECONDS_BEFORE_POPUP, [popup = Ref(popup)] { popup->Appear(); });
}

void Hangman::Leave(BTransition& popup) {
  popup.Disappear();
  Restart();
  // After a loss, taps are still blocked since OfferExtraLife.
  SetCanTap(true);
}

void Hangman::GameIsAboutToExit() {
  if (gameWon()) return;
  ResetStreakIfMadeGuesses();
  // While the extra life is offered, the word has already been counted.
  if (GameHasDoneSomething() && !round.IsOver()) CountResult();
}

// ---- Hints ----

void Hangman::GiveHint() {
  ShowOneCorrectLetter(SECONDS_BEFORE_GIVEN_LETTER);
  ++hintsUsed;
  // HintsInHand returns a reference into the saved state, so this one assignment changes both the
  // record and the number on the button.
  hintButton->SetNumber(HintsInHand() = std::max(0, HintsInHand() - 1));
  state->SaveState();
}

// The letter is only chosen when it is shown, as the player may make guesses in the meantime.
void Hangman::ShowOneCorrectLetter(float delay) {
  DoForWord(delay, [self = Ref(this)] {
    if (!self->round.IsOver()) self->AddGuess(*self->round.LetterForHint(), By::Hint);
  });
}

// ---- What is kept and told ----

void Hangman::CountResult() {
  hasEarnedHint = State().FinishWord(round, GetSettings());
  ReportAndSave();
}

void Hangman::ReportAndSave() {
  const StateForDiff& record = State();
  std::vector<Statistic> lines{{"Words solved", record.totalSuccesses},
                               {"Percentage success", record.ShownPercentage()}};
  // Both lines are about errors in solved words, so they are left out until there is one.
  if (record.totalSuccesses > 0) {
    lines.emplace_back("Average errors", record.AverageGuesses2());
    lines.emplace_back("Best errors", record.bestGuesses);
  }
  ReportStatistics(lines);
  state->SaveState();
}

void Hangman::FillTrackingInf(TrackingExtraInfo& inf) {
  // The tests read the current word from this entry.
  inf.Set("word", round.Word());
  inf.Set("num_hints_used", hintsUsed);
  inf.Set("extra_lifes_used", extraLifesUsed);
}

}  // namespace Hangman
