/*
 * Runs a memory game in rounds: AddToSequence lengthens the tune, PlaySequence plays all of it,
 * and ButtonPressed passes the player's presses to the tune until it is complete or one is wrong.
 * A complete tune starts the next round, and a mistake leads through DoLose to HandleGameEnd.
 * playingSequence shuts out presses during playback and after a mistake, while owesPlayback
 * remembers an interrupted playback until OnFrame can repeat it. Delayed steps are queued on scene
 * objects, so StopAll must end them before a new game.
 */
#include "Games/Separate/EchoTones/EchoGame.h"

#include <fmt/format.h>

#include <limits>

#include "Games/Separate/EchoTones/EchoTonesTexts.h"
#include "engine/input/Input.h"
#include "foundation/DebugOptions.h"
#include "foundation/ForDifficulty.h"
#include "toolkit/look/Look.h"
#include "toolkit/scene/Haptic.h"

namespace EchoTones {
namespace {

constexpr float SECONDS_BEFORE_TUNE = 1, SECONDS_AFTER_EXTRA_LIFE = 0.2f;
constexpr float STEP_SECONDS = 0.75f, TONE_SECONDS = 0.4f;
constexpr float FLASH_SPEED_MUL = 0.72f;
// In hertz. They are half an octave apart.
constexpr double FIRST_LOSING_TONE = 100, SECOND_LOSING_TONE = 70.72135785007073;
constexpr float HEADING_SECONDS = 0.3f;

// A mouse or a keyboard can't hold two tiles at once, so the player may press one after the other, without a time
// limit.
constexpr double ENDLESS_PATIENCE = std::numeric_limits<double>::infinity();

bool FingerIsDown() {
  return std::ranges::any_of(Input::Get().Touches(), [](const Touch& touch) { return touch.source != Input::MOUSE; });
}

}  // namespace

void EchoGame::OnFirstFrame() {
  LevelControllerExt::OnFirstFrame();
  Restart();
}

void EchoGame::OnFrame() {
  if (didShutdown()) return;
  if (CheckForDifficultyChange()) {
    Log::Warning("Restarting, as difficulty was changed!");
    Restart();
  }
  if (isInterrupted()) {
    Interrupt();
  } else if (owesPlayback) {
    PlaySequence(SECONDS_BEFORE_TUNE);
  }
}

const EchoGame::Settings& EchoGame::GetSettings() const {
  return ForDifficulty(difficultySetting, easySettings, mediumSettings, hardSettings);
}

void EchoGame::Restart() {
  // Must come first: a queued step of the old tune could otherwise light tiles or change the state
  // of the new game.
  StopAll();
  for (const Settings* settings : {&easySettings, &mediumSettings, &hardSettings}) {
    settings->layout->SetActive(settings == &GetSettings());
  }
  tune = {};
  SetScore(0);
  Say(EchoTonesTexts::LISTEN);
  AddToSequence(SECONDS_BEFORE_TUNE);
}

void EchoGame::StopAll() {
  Sequence::KillAllWithin(Object());
  StopRoutines();
  StopLosingTone();
  for (Tile* tile : Object().GetAllInChildren<Tile>()) tile->Rest();
  // An exclamation may have been stopped halfway, with the heading still enlarged and coloured.
  scoreTextHeading->color = Look::INK;
  scoreTextHeading->Object().SetLocalScale(1);
}

// ---- The game plays ----

void EchoGame::AddToSequence(float delayBeforeStart) {
  tune.AddToSequence(int(GetSettings().tiles.size()), GetSettings().probOfSecondTile, Random::Get());
  PlaySequence(delayBeforeStart);
}

void EchoGame::PlaySequence(float delayBeforeStart) {
  playingSequence = true;
  owesPlayback = false;
  Ref self = this;
  float speedMul = SpeedMul();
  queuedPlays = Sequence(Object()).Wait(delayBeforeStart).Call([self] { self->Say(EchoTonesTexts::LISTEN); });
  for (int i = 0; i < tune.Length(); ++i) {
    // With the default factor, steps are 0.85 * 0.75 = 0.64 s apart in tunes of up to four steps.
    // No wait follows the last step, so presses count as soon as it sounds.
    if (i > 0) queuedPlays.Wait(playbackSpeedMul * STEP_SECONDS * speedMul);
    queuedPlays.Call([self, step = tune.currentSequence[i], speedMul] {
      for (int tile : step) self->AnimateTile(tile, speedMul, Sound::On);
    });
  }
  queuedPlays.OnComplete([self] {
    self->playingSequence = false;
    // Quick players may already have answered, and are praised instead.
    Sequence(self->scoreTextHeading->Object()).Wait(TONE_SECONDS).Call([self] { self->Say(EchoTonesTexts::REPEAT); });
  });
}

float EchoGame::SpeedMul() const {
  // By default, a tune of eight steps has four beyond the threshold: 1 + 4 * 0.025 = 1.1, so its
  // times shrink to 0.91. From ten steps on, the limit of 1.15 holds them at 0.87.
  auto beyond = float(std::max(tune.Length() - playbackSpeedIncreaseAfter, 0));
  return 1 / std::min(playbackSpeedIncreaseLimit, playbackSpeedIncreaseStep * beyond + 1);
}

// An interrupted tune is played again from the beginning.
void EchoGame::Interrupt() {
  // A finger lifted during the interruption would otherwise count as letting go of half a pair,
  // and lose the game.
  if (pressedByFinger) tune.ForgetFirstTile();
  // OnFrame calls this in each interrupted frame. A plain assignment would clear the debt in the
  // second one, when nothing is running any more.
  owesPlayback |= queuedPlays.IsRunning();
  queuedPlays.Kill();
}

void EchoGame::AnimateTile(int tileN, float speedMul, Sound sound) {
  GetSettings().tiles[tileN]->Light(playbackSpeedMul * speedMul, buttonBulgeAmount,
                                    sound == Sound::On ? StartTone(freqs.at(tileN), tileN) : nullptr);
}

std::shared_ptr<DualOscillator> EchoGame::StartTone(double freq, int id) {
  return oscillators->GetOscillatorWithLowerHarmonic(freq, volume, volume * 10, 2, id);
}

void EchoGame::FlashTiles() {
  for (int i = 0; i < int(GetSettings().tiles.size()); ++i) AnimateTile(i, FLASH_SPEED_MUL, Sound::Off);
}

void EchoGame::UpdateScore(int newScore) {
  SetScore(newScore);
  Exclaim(EchoTonesTexts::RIGHT_TUNE, Look::SUCCESS_TEXT, 0.45f);
}

void EchoGame::Say(const StringaTradotta& text) { scoreTextHeading->SetText(text.GetStringaTradotta()); }

// The text swells and changes its colour, and returns to normal after this time.
void EchoGame::Exclaim(const StringaTradotta& text, Color color, float seconds) {
  Say(text);
  auto show = [heading = scoreTextHeading, color](float part) {
    heading->color = Lerp(Look::INK, color, part);
    heading->Object().SetLocalScale(Lerp(1, 1.2f, part));
  };
  // Also drops the queued request to repeat the tune, which would replace this text.
  Sequence::KillAllWithin(scoreTextHeading->Object());
  Sequence(scoreTextHeading->Object())
      .Value(0, 1, HEADING_SECONDS, show, Ease::OutQuad)
      .At(seconds)
      .Value(1, 0, HEADING_SECONDS, show, Ease::OutQuad);
}

// ---- The player answers ----

bool EchoGame::TakesPresses() const {
  return !DebugOptions::IsDebugPanelVisible && !playingSequence && canTap() && !didShutdown();
}

void EchoGame::ButtonPressed(int n) {
  if (!TakesPresses()) return;
  Haptic::LightFeedback();
  AnimateTile(n, 1, Sound::On);
  // Must be known before Press, as it sets the time allowed for the second tile. ButtonReleased
  // uses it later.
  pressedByFinger = FingerIsDown();
  Tune::Answer answer =
      tune.Press(n, Clock::Get().RealTime(), pressedByFinger ? dualTapTimeThreshold : ENDLESS_PATIENCE);
  if (answer == Tune::Answer::Wrong) return DoLose();
  if (answer == Tune::Answer::HalfOfPair) return;

  bool isWhole = answer == Tune::Answer::AllCorrect;
  Log::Info(
      fmt::format("Correct! - now at position {} / {}", isWhole ? tune.Length() : tune.userSequencePos, tune.Length()));
  if (!isWhole) return;
  Log::Info("All Correct! - adding to sequence ....");
  // The score is taken before the tune grows by another step.
  UpdateScore(tune.Length());
  AddToSequence(SECONDS_BEFORE_TUNE);
}

// Fingers must hold both tiles of a pair at the same time.
void EchoGame::ButtonReleased(int n) {
  // Only the first tile of an unfinished pair matters here. A mouse has to let go of it to press
  // the second.
  if (n != tune.FirstTilePressed() || !pressedByFinger) return;
  tune.ForgetFirstTile();
  // If the system took the touches away, the half pair is forgotten but the game goes on.
  if (!Input::Get().TouchesWereCancelled()) DoLose();
}

// ---- The end ----

void EchoGame::DoLose() {
  Log::Info("Game over - you lose");
  playingSequence = true;
  Exclaim(EchoTonesTexts::WRONG_TUNE, Look::ERROR_TEXT, 0.9f);
  Ref self = this;
  auto sound = [self](double freq) {
    self->StopLosingTone();
    self->gameOverOscillator = self->StartTone(freq, -1);
  };
  Sequence losing(Object());
  // The times count from the start, so the calls aren't listed in the order of events: tones start
  // at 0.25 s and 0.65 s, haptic pulses come at 0.4 s and 0.8 s, and flashes at 0.63 s and 1.3 s.
  losing.At(0.25f).Call([sound] { sound(FIRST_LOSING_TONE); });
  losing.At(0.65f).Call([sound] { sound(SECOND_LOSING_TONE); });
  losing.At(1.05f).Call([self] { self->StopLosingTone(); });
  losing.Wait(playbackSpeedMul * 0.2f).Call([self] { self->Start(self->HandleGameEnd()); });
  for (float at : {0.4f, 0.8f}) losing.At(at).Call(Haptic::HeavyFeedback);
  for (float at : {0.63f, 1.3f}) losing.At(at).Call([self] { self->FlashTiles(); });
}

void EchoGame::StopLosingTone() {
  // The member is emptied at the same time, so a further call finds no tone and does nothing.
  if (auto tone = std::exchange(gameOverOscillator, nullptr)) tone->Stop();
}

Routine EchoGame::HandleGameEnd() {
  co_await Until([] { return !isInterrupted(); });
  auto goOnOrEnd = [self = Ref(this)](bool hasExtraLife) {
    if (!hasExtraLife) return self->GameFinishedSingle(GameFinishedState::SINGLE_GAME_OVER);
    // The same tune is to be repeated from its first step, without a new one. When PlaySequence is
    // done, it also lets in the presses that DoLose has shut out.
    self->tune.userSequencePos = 0;
    ++self->extraLivesUsed;
    self->PlaySequence(SECONDS_AFTER_EXTRA_LIFE);
  };
  GetScore() == 0 ? goOnOrEnd(false) : ShowExtraLifePopup(goOnOrEnd);
}

}  // namespace EchoTones
