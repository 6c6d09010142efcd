/*
 * Assigns letters to the key objects of an on-screen keyboard and shows hints on them. SetupKeys
 * does the work for both Init and Reset: it finds the keys once, moves one between rows if the
 * layout asks for it, and labels each by its index. That index links a key to its letter, so the
 * order of the keys in the scene must match the layout strings. GetKey, typed keys and hints then
 * rely on the key codes set there.
 */
#include "toolkit/touch/Keyboard.h"

#include <fmt/format.h>

#include "engine/base/EnumNames.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "foundation/Waiting.h"
#include "toolkit/scene/Children.h"
#include "toolkit/touch/TypedKeys.h"

namespace {

// The letters stand row by row. This layout and QWERTZ have rows of 10, 9 and 7 letters, AZERTY
// has 10, 10 and 6.
constexpr std::string_view QWERTY = "QWERTYUIOPASDFGHJKLZXCVBNM";
constexpr std::string_view AZERTY = "AZERTYUIOPQSDFGHJKLMWXCVBN";
constexpr std::string_view QWERTZ = "QWERTZUIOPASDFGHJKLYXCVBNM";

// The first key of the third row, which AZERTY has at the end of the second.
constexpr int WANDERING_KEY = 19;

constexpr float HINT_EFFECT_SECONDS = 10;

std::string_view LettersFor(Language language, bool native) {
  if (native && language == Language::French) return AZERTY;
  if (native && language == Language::German) return QWERTZ;
  return QWERTY;
}

}  // namespace

void Keyboard::Init(Language lang, bool useLanguageNativeKeyboard, const Callbacks& callbacks) {
  SetupKeys(lang, useLanguageNativeKeyboard, callbacks);
}

void Keyboard::Reset(Language lang, bool useLanguageNativeKeyboard) {
  for (const Ref<KeyBase>& key : keys) key->ResetState();
  // Passes no callbacks, as those from Init are still attached and would otherwise be called
  // twice.
  SetupKeys(lang, useLanguageNativeKeyboard, {});
}

void Keyboard::SetupKeys(Language lang, bool useLanguageNativeKeyboard, const Callbacks& callbacks) {
  // The keys are fetched only once. Moving a key between rows doesn't upset their order, since the
  // end of the second row and the start of the third are both index 19.
  if (keys.empty()) keys = Utils::GetChildrenOfType<KeyBase>(Object(), false);
  std::string_view letters = LettersFor(lang, useLanguageNativeKeyboard);
  MoveKeyBetweenRows(letters == AZERTY);
  // With 27 keys and 26 letters, the last key is the unneeded backspace. Once it is removed the
  // sizes match, so a later Reset removes nothing more.
  if (!hasBackspace && keys.size() > letters.size()) {
    keys.back()->Object().Destroy();
    keys.pop_back();
  }

  auto add = [](Event<KeyBase&>& event, const KeyBase::Callback& callback) {
    if (callback) event.Add(callback);
  };
  for (std::size_t i = 0; i < keys.size(); ++i) {
    KeyBase& key = *keys[i];
    key.SetInteractable(true);
    bool isLetter = i < letters.size();
    if (!isLetter && !hasBackspace) continue;
    add(key.Pressed, callbacks.onKeyPressed);
    add(key.Tapped, callbacks.onKeyTapped);
    add(key.TappedWhenDisabled, callbacks.onDisabledKeyTapped);
    if (isLetter) {
      // The code is the lower-case letter and the text the capital: 'Q' gives Key('q') and "Q".
      // GetKey lowers its letter too, so it accepts both.
      key.SetKey(Key(ToLowerSafe(char32_t(letters[i]))), std::string(1, letters[i]));
    } else {
      key.SetKey(Key::Backspace, "");
    }
  }
  language = lang;
}

// For AZERTY, key 19 goes behind key 18, the L; otherwise it goes before key 20, the X. If it is
// already there, it stays in its place.
void Keyboard::MoveKeyBetweenRows(bool toSecondRow) {
  if (keys.size() <= WANDERING_KEY + 1) return;
  SceneObject& key = keys[WANDERING_KEY]->Object();
  const KeyBase& neighbour = *keys[toSecondRow ? WANDERING_KEY - 1 : WANDERING_KEY + 1];
  key.SetParent(neighbour.Object().Parent(), Keep::LocalPlace);
  toSecondRow ? key.SetAsLastSibling() : key.SetAsFirstSibling();
}

KeyBase* Keyboard::GetKey(char32_t letter) const {
  auto found =
      std::ranges::find(keys, Key(ToLowerSafe(letter)), [](const Ref<KeyBase>& key) { return key->KeyCode(); });
  return found == keys.end() ? nullptr : found->Get();
}

void Keyboard::SetInteractable(bool interactable) {
  for (const Ref<KeyBase>& key : keys) key->SetInteractable(interactable);
}

void Keyboard::SetRaycastingEnabled(bool on) {
  for (const Ref<KeyBase>& key : keys) key->SetRaycastingEnabled(on);
}

void Keyboard::TapTypedKeys() {
  ::TapTypedKeys([this](Key typed) {
    KeyBase* key = GetKey(char32_t(typed));
    return key ? key->Object().Get<BButton>() : nullptr;
  });
}

// Picks random keys whose letters are not in the word and plans a hint for each. The result is one
// `hintStaggering` after the last hint: with an initial delay of 1, a staggering of 0.5 and three
// hints, they come at 1, 1.5 and 2, and 2.5 is returned.
float Keyboard::GiveHints(std::string_view word, int nHints, KeyBase::Callback showIncorrectHint, SceneObject& parent) {
  std::string lowerWord = ToLowerSafe(word);
  std::vector<Ref<KeyBase>> candidates;
  // Leaves out the last key: the backspace or, on a keyboard without one, the last letter.
  for (std::size_t i = 0; i + 1 < keys.size(); ++i) {
    if (lowerWord.find(char(keys[i]->KeyCode())) == lowerWord.npos) candidates.push_back(keys[i]);
  }
  Random::Get().Shuffle(candidates);
  // A negative number counts as 0, and if there are fewer candidates than hints, all are used.
  if (std::size_t(std::max(nHints, 0)) < candidates.size()) candidates.resize(std::max(nHints, 0));

  float delay = initialHintDelay;
  for (const Ref<KeyBase>& key : candidates) {
    // Key and parent may be destroyed during the delay, so they are held as Refs and checked when
    // the hint is due.
    Utils::DoAfterDelay(*this, delay, [=, self = Ref(this), parent = Ref(parent), plannedFor = language] {
      if (key && parent) self->ShowHint(*key, plannedFor, showIncorrectHint, *parent);
    });
    delay += hintStaggering;
  }
  return delay;
}

void Keyboard::ShowHint(KeyBase& key, Language plannedFor, const KeyBase::Callback& showIncorrectHint,
                        SceneObject& parent) {
  PrefixedLog log("GiveHints");
  // In another language the same key may bear another letter, such as A instead of Q on the first
  // one, and that letter may well be in the word.
  if (language != plannedFor) {
    log.Warning(
        fmt::format("Language changed since queued this hint showing, so not showing hint, as presumably the "
                    "user very quickly changed language back+forth - newLang:{}, oldLang:{}",
                    EnumName(language), EnumName(plannedFor)));
    return;
  }
  // Comes before the check of the effect, so that the key is marked even without one.
  showIncorrectHint(key);
  if (!hintEffect) return log.Warning("No hintEffect set, so no hint effect shown!");
  hintEffect->CopyTo(&parent, key.Object().Position()).DestroyAfter(HINT_EFFECT_SECONDS);
}
