/*
 * Runs a word-guessing game, from the typed letters to the end of the word. Input first changes
 * State(), the saved record for the present difficulty and language, and the tiles, keys and
 * buttons then follow it. A guess is checked, scored and saved at once in SubmitRow, while
 * ColorRowCo shows its result tile by tile, so the record runs ahead of the screen. When a word is
 * resumed, the screen is rebuilt from the record alone. The state is created in OnFirstFrame, so
 * callbacks that may come before that test it first.
 */
#include "Games/Separate/74_WORDLE/WordleController.h"

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/74_WORDLE/WordleTexts.h"
#include "toolkit/scene/Haptic.h"

namespace Wordle {
namespace {

// The variant of the A/B setting in which players who seem stuck are reminded of the hints.
constexpr int SUGGESTS_HINTS = 1;
// Counts only while the row is full and taps are accepted. It starts again after each reminder, so
// the reminder repeats.
constexpr int MS_BEFORE_REMINDER_TO_SUBMIT = 6000;

// In seconds after the last guess.
constexpr float WIN_SOUND = 1.15f, WIN_BULGE = 1.3f, WIN_END = 1.85f;
constexpr float LOSE_SOUND = 1.1f, LOSE_END = 1.5f;
// The pitch for each turning tile, in the order of Match. The better the match, the higher it is.
constexpr std::array TURN_PITCHES{1.0f, 1.5f, 2.0f};

// Uses the language as an index, so LANGUAGE_NAMES must be in the order of Language.
std::string InvalidWordText(Language language) {
  return WordleTexts::INVALID_WORD.Format(WordleTexts::LANGUAGE_NAMES.at(std::size_t(language)).GetStringaTradotta());
}

}  // namespace

void Wordle::OnCreate() {
  KeyboardGame::OnCreate();
  keyboard->Init(language, useLanguageNativeKeyboard,
                 {.onKeyPressed = [self = Ref(this)](KeyBase& key) { self->OnKeyTapped(key); }});
}

void Wordle::OnFirstFrame() {
  KeyboardGame::OnFirstFrame();
  for (std::size_t i = 0; i < matchEffects.size(); i++) {
    matchEffectPools[i] = ParticleSystemPool(*this, *matchEffects[i], effects.Get());
  }
  InitAbSettings({.variants = {2}});
  wordCommon.emplace("wordle");
  // The function ignores its arguments and goes by GetSettings, so difficultySetting must hold the
  // new difficulty before the state is switched.
  state.emplace("wordle", difficultySetting, language,
                [self = Ref(this)](Difficulty, Language) { return StateForDiff(self->GetSettings()); });
  CreateToasts();
  // This must come last of the setup: it reads the state, may pick a word through wordCommon, and
  // ClearBoard calls toasts.hint.
  ResumeOrBegin();
  StateForDiff::AddDebugOptionsCategory(debugOptions);
}

void Wordle::CreateToasts() {
  // The text for invalid words names the language of this moment. After a switch it would be
  // outdated, so AcceptRow and SuggestSubmitting pass a new one with their events.
  toasts = {
      .submitNoLetters = CreateSmartToast("submitNoLetters", WordleTexts::NO_LETTERS, {.seconds = 6}),
      .submitNotFiveLetters = CreateSmartToast("submitNotFiveLetters", WordleTexts::NOT_FIVE_LETTERS, {.seconds = 5}),
      .submitInvalidWord = CreateSmartToast("submitInvalidWord", InvalidWordText(language), {.seconds = 6}),
      .alreadyKnowAllLetters =
          CreateSmartToast("alreadyKnowAllLetters", WordleTexts::ALL_LETTERS_KNOWN, {.seconds = 7}),
      .shouldSubmit = CreateSmartToast("shouldSubmit", WordleTexts::SHOULD_SUBMIT, {.seconds = 6}),
      .hint = CreateSmartToast("hint", WordleTexts::NEED_HELP, {.seconds = 6})};
  toasts.shouldSubmit->PointAt(&submitButton->Object());
  toasts.hint->PointAt(&hintButton->Object());
}

// Toasts cover empty rows as long as there are enough of them, and then the oldest guesses, but never the current row.
Row& Wordle::RowBelowToasts() { return State().rowIndex < ROWS / 2 ? *rows.back() : *rows[ROWS / 2 - 1]; }

void Wordle::OnFrame() {
  KeyboardGame::OnFrame();
  if (!state) return;
  toastsAbove = RowBelowToasts().Object();
  // Time in which the player can't act doesn't count towards the reminder.
  if (!canTap()) return timeWaitingToSubmit.Reset();
  // `::Key` is a key of the computer's keyboard, whereas `Key` alone is this game's key on the
  // screen.
  if (Input::Get().WentDown(::Key::Enter)) return submitButton->Object().Get<BButton>()->Tap();
  RemindToSubmit();
  // Stuckness goes through all the keys, so it is worked out only when the timer has run out, not
  // in each frame.
  if (stuckCheckTimer.Finished() && TryGetAbSetting(0) == SUGGESTS_HINTS) {
    stuckCheckTimer.Reset();
    toasts.hint->OnTickForStuckConsideration(Stuckness());
  }
}

// ---- A word begins ----

void Wordle::NextWord() {
  // Leaving a word that is under way ends the streak. This must be asked before SetupRandomNewWord
  // replaces the word in the record.
  if (State().IsUnderWay()) ResetStreak();
  ClearBoard();
  SetupRandomNewWord();
}

void Wordle::OnSwitched() {
  // Until the state is told of the switch, State() is still the record that was played, and the
  // time measured so far belongs to it.
  SaveState();
  state->UpdateDifficultyAndLang(difficultySetting, language);
  ResumeOrBegin();
}

void Wordle::ResumeOrBegin() {
  // RestoreState writes only the guessed rows and the present one, so the others must be emptied
  // first.
  ClearBoard();
  State().CanBeResumed(ROWS) ? RestoreState() : SetupRandomNewWord();
  // All languages share the statistics page, which may still show the numbers of another one.
  if (!Statistics::GetStatistics(GameView::Present().gameId(), difficultySetting).empty()) ReportStats();
}

void Wordle::ClearBoard() {
  PutWordAway();
  // The string consists of LETTERS zero characters, as 0 is the letter of an empty tile.
  for (const Ref<Row>& row : rows) row->Write(std::string(LETTERS, 0), emptyState);
  submitButton->SetCanSubmit({});
  hintButton->SetNumber(HintsInHand());
  toasts.hint->OnLevelStartForStuckConsideration();
  // Time that hasn't been saved is dropped here, which is why OnSwitched saves before it comes to
  // this.
  puzzleTimer.Reset();
}

void Wordle::SetupRandomNewWord() {
  // The size counts chars, so a solution needs exactly one char for each of its letters.
  auto hasFiveLetters = [](const std::string& word) { return word.size() == LETTERS; };
  const Settings& settings = GetSettings();
  State().BeginWord(
      wordCommon->SelectWord(words.solutions, difficultySetting, hasFiveLetters, settings.extraEasiness).value());
  // Saves the word at once, so that a return finds the same one. The letters that ruleOut adds
  // afterwards are kept by the next save.
  SaveState();

  // Notes the letter as well as colouring its key, because RestoreState can colour the keys only
  // from what the record holds.
  auto ruleOut = [self = Ref(this)](KeyBase& key) {
    self->State().incorrectHints += key.Text();
    static_cast<Key&>(key).SetState(self->incorrectState);
  };
  ShowStartHintsFor(keyboard->GiveHints(State().word, settings.startHints, ruleOut, *effects));
}

// The record holds no colours of guesses. They are found by comparing each saved guess with the
// word again, and shown without the turning of the tiles.
void Wordle::RestoreState() {
  const StateForDiff& saved = State();
  PrefixedLog("RestoreState()").Info("state=" + ToJson(saved));
  // Hints come first, so that the results of guesses replace them.
  auto mark = [this](const std::string& letters, const LetterState& look) {
    for (char letter : letters) {
      if (Key* key = KeyOf(letter)) key->SetState(look);
    }
  };
  mark(saved.incorrectHints, incorrectState);
  mark(saved.correctButUnknownPosHints, wrongSpotState);

  for (int row = 0; row < saved.rowIndex; row++) {
    GuessResult result = Compare(saved.rows[row], saved.word);
    rows[row]->Write(saved.rows[row], occupiedState);
    for (int i = 0; i < LETTERS; i++) rows[row]->tiles[i]->SetState(LookOf(result.tiles[i]));
    for (auto [letter, match] : result.keys) KeyOf(letter)->SetState(LookOf(match));
  }
  // The present row must exist, so this method may be called only for a record that can be
  // resumed, not for one whose rows are used up.
  rows[saved.rowIndex]->Write(saved.Typed(), occupiedState);
  UpdateSubmitButton();
  OnDidLoad();
}

// ---- Typing ----

void Wordle::OnKeyTapped(const KeyBase& key) {
  // Letters typed while a guess is being coloured are dropped, not kept for later.
  if (DebugOptions::IsDebugPanelVisible || !canTap() || coloring.IsRunning()) return;
  key.KeyCode() == ::Key::Backspace ? DeleteLetter() : EnterLetter(key.Text().front());
}

void Wordle::EnterLetter(char letter) {
  // A full row takes no more letters. Typing on suggests that the player has forgotten to submit.
  if (!State().EnterLetter(letter)) return SuggestSubmitting();
  // The record has already moved on, so the new letter is one column back. After SPR, an E raises
  // columnIndex from 3 to 4 and belongs on tile 3.
  Tile& tile = *rows[State().rowIndex]->tiles[State().columnIndex - 1];
  tile.SetLetter(letter);
  tile.SetState(occupiedState);
  tile.Hop();
  toasts.hint->OnCorrectInputForStuckConsideration();
  UpdateSubmitButton();
}

void Wordle::DeleteLetter() {
  if (!State().DeleteLetter()) return;
  // Here the record has already moved back to the tile to be emptied. Deleting the E of SPRE
  // lowers columnIndex from 4 to 3, and tile 3 showed the E.
  Tile& tile = *rows[State().rowIndex]->tiles[State().columnIndex];
  tile.SetLetter(0);
  tile.SetState(emptyState);
  toasts.hint->OnCorrectInputForStuckConsideration();
  UpdateSubmitButton();
}

// The button has three states: no value while letters are missing, false for a full row that is no
// word, and true for a word.
void Wordle::UpdateSubmitButton() {
  bool isFull = State().columnIndex == LETTERS;
  submitButton->SetCanSubmit(isFull ? std::optional(words.IsValidWord(State().Typed())) : std::nullopt);
}

// ---- A guess ----

void Wordle::SubmitRow() {
  if (!canTap() || coloring.IsRunning() || State().gameIsFinished) return;
  // Must be read before State().SubmitRow() moves on to the next row, since the colouring needs
  // the row that was guessed.
  int row = State().rowIndex;
  if (!AcceptRow()) return rows[row]->Shake();
  HideToast();
  PlayAudio(submitSound);
  GuessResult result = State().SubmitRow();
  coloring = StartForWord(ColorRowCo(row, result));
  UpdateSubmitButton();
  // A word solved in the last row meets both conditions and counts as solved.
  if (result.IsSolved() || State().rowIndex == ROWS) FinishWord(result.IsSolved());
  // Comes after FinishWord, so that the guess and the totals it leads to are saved together.
  SaveState();
}

bool Wordle::AcceptRow() {
  std::string guess = State().Typed();
  if (guess.size() < LETTERS) {
    (guess.empty() ? toasts.submitNoLetters : toasts.submitNotFiveLetters)->OnConfusedInputEvent();
    return false;
  }
  // Any full row satisfies the reminder, even one that turns out to be no word, so this comes
  // before the check.
  toasts.shouldSubmit->OnCorrectEvent();
  timeWaitingToSubmit.Reset();
  if (!words.IsValidWord(guess)) {
    toasts.submitInvalidWord->OnConfusedInputEvent({.textOverride = InvalidWordText(languageLoaded)});
    return false;
  }
  toasts.hint->OnCorrectInputForStuckConsideration();
  for (const auto& toast : {toasts.submitNoLetters, toasts.submitNotFiveLetters, toasts.submitInvalidWord}) {
    toast->OnCorrectEvent();
  }
  return true;
}

// The row is passed in because State().rowIndex already points to the next one when the tiles
// turn.
Routine Wordle::ColorRowCo(int row, GuessResult result) {
  co_await Seconds(initialShowIfCorrectDelay);
  for (int i = 0; i < LETTERS; i++) {
    Match match = result.tiles[i];
    char letter = State().rows[row][i];
    Tile& tile = *rows[row]->tiles[i];
    tile.TurnTo(LookOf(match));
    // If the guess contains a letter twice, the better match colours the key.
    if (result.keys.at(letter) == match) KeyOf(letter)->SetState(LookOf(match));
    matchEffectPools[int(match)].PlayEffect(tile.Object().Position(), SECONDS_OF_EFFECT);
    PlayAudio(turnSound, {.pitch = TURN_PITCHES[int(match)]});
    match == Match::WrongSpot ? Haptic::LightFeedback() : Haptic::MediumFeedback();
    co_await Seconds(showIfCorrectStaggering);
  }
}

void Wordle::FinishWord(bool isSolved) {
  StateForDiff& record = State();
  keyboard->SetRaycastingEnabled(false);
  if (record.FinishWord(isSolved, GetSettings())) hintButton->SetNumber(HintsInHand(), PowerButton::Change::Celebrated);
  // Needs the totals that record.FinishWord has just updated.
  ReportStats();

  DoForWord(isSolved ? WIN_SOUND : LOSE_SOUND, [sound = isSolved ? winSound : loseSound] {
    Utils::PlayAudio(sound);
    Haptic::HeavyFeedback();
  });
  if (!isSolved) return GameOverFail(LOSE_END, record.word);
  // The record has already moved past the solved row, hence the 1.
  DoForWord(WIN_BULGE, [row = rows[record.rowIndex - 1]] {
    for (const Ref<Tile>& tile : row->tiles) tile->Bulge({.bulgeAmount = 1.15f, .pauseTimeMultiplier = 0.8f});
  });
  GameOverSuccess(WIN_END);
}

const LetterState& Wordle::LookOf(Match match) const {
  if (match == Match::Correct) return correctState;
  return match == Match::WrongSpot ? wrongSpotState : incorrectState;
}

// ---- Help ----

bool Wordle::CanHaveHint() {
  // Hints reveal letters that the player doesn't know to be in the word. Without such a letter the
  // request is refused, however many hints are in hand.
  if (!State().UnknownLetters().empty()) return true;
  Log::Warning("CanHaveHint() - Not doing anything, as no letters free!?");
  toasts.alreadyKnowAllLetters->OnConfusedInputEvent(ConfusedInput::WithoutLimit());
  return false;
}

// Needs an unknown letter, which CanHaveHint makes sure of.
void Wordle::GiveHint() {
  char letter = State().UseHint();
  SaveState();
  // A hint tells only that the letter is in the word, not where, so its key looks like that of a
  // misplaced letter.
  KeyOf(letter)->SetState(wrongSpotState);
  KeyOf(letter)->Bulge();
  PlayAudio(hintSound);
  Haptic::MediumFeedback();
  hintButton->SetNumber(HintsInHand());
}

void Wordle::RemindToSubmit() {
  if (State().columnIndex < LETTERS) return timeWaitingToSubmit.Reset();
  if (timeWaitingToSubmit.Ms() <= MS_BEFORE_REMINDER_TO_SUBMIT) return;
  SuggestSubmitting();
  timeWaitingToSubmit.Reset();
}

// If the letters aren't a valid word, they can't be submitted, and the player is told so instead.
void Wordle::SuggestSubmitting() {
  bool isWord = words.IsValidWord(State().Typed());
  toasts.shouldSubmit->OnConfusedInputEvent({.textOverride = isWord ? "" : InvalidWordText(languageLoaded)});
}

// Estimates how stuck the player is: increases with every guess, and decreases with every letter that was found.
float Wordle::Stuckness() {
  int guesses = State().rowIndex;
  // Two guesses give 0.3 and three give 0.65. With the deductions below, no guess gives -1.4 and
  // one gives -0.35, so the value stays negative until the second guess.
  float stuckness = 0.35f * float(guesses) - 0.4f;
  if (guesses == 0) stuckness -= 1;
  if (guesses == 1) stuckness -= 0.3f;
  // Goes by the looks of the keys, so letters from hints count as found too. After three guesses,
  // one correct and two misplaced letters lower 0.65 to 0.25.
  for (const Ref<KeyBase>& key : keyboard->Keys()) {
    const std::optional<LetterState>& look = static_cast<Key&>(*key).State();
    if (look == correctState) stuckness -= 0.2f;
    if (look == wrongSpotState) stuckness -= 0.1f;
  }
  bool needsNoHint = State().hintsUsed > 0 || State().UnknownLetters().empty();
  // The 5 outweighs what guesses add, as five of them come to only 1.35.
  return needsNoHint ? stuckness - 5 : stuckness;
}

// ---- What is kept and told ----

void Wordle::SaveState() {
  if (!state) return;
  // Takes only the time since the last save, so that frequent saves count no stretch twice.
  State().timeSoFarOnThisPuzzleMs += puzzleTimer.GetMsAndReset();
  state->SaveState();
}

void Wordle::ReportStats() {
  const StateForDiff& record = State();
  // Negative values are shown as 0, so a record without an ended word reads 0, 0%, 0.00 and 0.
  ReportStatistics({{"Words solved", record.totalSuccesses},
                    {"Percentage success", record.ShownPercentage()},
                    {"Average guesses", std::max(record.AverageGuesses(), 0.f)},
                    {"Best guesses", std::max(record.bestGuesses, 0)}});
}

void Wordle::FillTrackingInf(TrackingExtraInfo& inf) {
  if (!state) return;
  inf.Set("word", State().word);
  // Includes the time that hasn't been saved yet, but leaves the timer running, as the next save
  // must still add it.
  inf.Set("play_time_total", float(State().timeSoFarOnThisPuzzleMs + puzzleTimer.Ms()) / 1000);
  inf.Set("num_hints_used", State().hintsUsed);
}

}  // namespace Wordle
