#include "shell/match/KeyboardGame.h"

#include "toolkit/look/Look.h"
#include "toolkit/scene/SceneBuilding.h"
#include "toolkit/touch/PaperKeyboard.h"

namespace {

// The last of the numbers that games can use as reasons to block taps.
constexpr int WORDS_ARE_MISSING = 19;
// After this time the loading cover no longer hides the keyboard, so that the player can see which letters are ruled
// out.
constexpr float SECONDS_BEFORE_START_HINTS = 0.7f;
constexpr float SECONDS_AFTER_START_HINTS = 0.2f;

constexpr Placement KEYBOARD = At(BOTTOM, {0, 194}, {723, 316});
constexpr Placement HINT = At(BOTTOM, {296, ABOVE_KEYBOARD}, {84, 84});
// The scale of effects on the canvas, as their sizes are in world units.
constexpr float EFFECT_SCALE = 100;

}  // namespace

void KeyboardGame::OnFirstFrame() {
  HintedGame::OnFirstFrame();
  languageLoaded = language;
  // Unless words are loaded, the player can only leave the game.
  SetCanTapForIndex(WORDS_ARE_MISSING, false);
  LoadWords(language);
  SetCanTapForIndex(WORDS_ARE_MISSING, true);
}

void KeyboardGame::OnFrame() {
  if (!canTap() || didShutdown()) return;
  if (!showingStartHints.IsRunning()) FollowLanguageAndDifficulty();
  keyboard->TapTypedKeys();
}

void KeyboardGame::Restart() {
  if (!FollowLanguageAndDifficulty()) NextWord();
}

bool KeyboardGame::FollowLanguageAndDifficulty() {
  LoadChosenLanguage([this] { LoadWords(language); });
  if (!CheckForDifficultyOrLanguageChange()) return false;
  languageLoaded = language;
  OnSwitched();
  return true;
}

void KeyboardGame::OnHintClick() {
  if (canTap() && CanHaveHint()) GiveOrEarnHint();
}

void KeyboardGame::PutWordAway() {
  for (const RoutineHandle& routine : std::exchange(routinesOfWord, {})) routine.Stop();
  keyboard->CancelHints();
  keyboard->Reset(languageLoaded, useLanguageNativeKeyboard);
}

RoutineHandle KeyboardGame::StartForWord(Routine routine) {
  RoutineHandle started = Start(std::move(routine));
  return routinesOfWord.emplace_back(started);
}

RoutineHandle KeyboardGame::DoForWord(float delay, std::function<void()> callback) {
  return routinesOfWord.emplace_back(DoAfterDelay(delay, std::move(callback)));
}

void KeyboardGame::ShowStartHintsFor(float seconds) {
  showingStartHints = DoForWord(seconds + SECONDS_AFTER_START_HINTS, [] {});
}

void AddKeyboardAndHint(SceneObject& area, KeyboardGame& game, KeyBase& (*addKey)(SceneObject&)) {
  game.keyboard = AddPaperKeyboard(area, KEYBOARD, addKey);
  game.keyboard->initialHintDelay = SECONDS_BEFORE_START_HINTS;
  game.hintButton = AddPowerButton(area, "Hint", HINT, "hint");
  game.hintButton->SetInactive(false);
  game.hintButton->button->callback.onTap.Bind(&game, &KeyboardGame::OnHintClick);

  game.effects = area.AddChild("Effects");
  game.effects->SetLocalScale(EFFECT_SCALE);
  AddTemplates(*game.effects);
  game.keyboard->hintEffect = AddWordEffect(game, Effects::Puff(Look::CARD)).Object();
}

Particles& AddWordEffect(KeyboardGame& game, const ParticleStyle& style) {
  constexpr int OVER_A_PRESSED_KEY = 2;
  return AddParticles(*game.effects->Find("Templates"), "Effect", style, OVER_A_PRESSED_KEY);
}
