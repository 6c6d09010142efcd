#pragma once

#include "foundation/Difficulty.h"
#include "toolkit/touch/KeyBase.h"

// The keyboard on the screen. It can arrange the letters as the speakers of a language expect them, and hint at letters
// that are not in a word.
class Keyboard : public Component {
 public:
  struct Callbacks {
    KeyBase::Callback onKeyTapped{}, onKeyPressed{}, onDisabledKeyTapped{};
  };

  // 26 letters in three rows of 10, 9 and 7, then the backspace. If the scene doesn't set this, all active keys
  // below the object are used.
  std::vector<Ref<KeyBase>> keys;
  bool hasBackspace = true;

  // Shown over a hinted key for a while.
  Ref<SceneObject> hintEffect;
  float initialHintDelay = 0.3f;
  float hintStaggering = 0.5f;

  // Init must be called once. For a restart, call Reset, which keeps the callbacks. Native keyboards are AZERTY and
  // QWERTZ.
  void Init(Language lang, bool useLanguageNativeKeyboard, const Callbacks& callbacks);
  void Reset(Language lang, bool useLanguageNativeKeyboard);

  const std::vector<Ref<KeyBase>>& Keys() const { return keys; }
  // The letter can be upper or lower case. Null if no key has it.
  KeyBase* GetKey(char32_t letter) const;

  void SetInteractable(bool interactable);
  void SetRaycastingEnabled(bool on);
  // Taps the keys that went down on a real keyboard in this frame, as a finger would.
  void TapTypedKeys();

  // Calls `showIncorrectHint` for up to `nHints` keys whose letters are not in the word, one after the other, and shows
  // the hint effect over each as a child of `parent`. Returns the seconds until all have been shown.
  float GiveHints(std::string_view word, int nHints, KeyBase::Callback showIncorrectHint, SceneObject& parent);
  void CancelHints() { StopRoutines(); }

 private:
  void SetupKeys(Language lang, bool useLanguageNativeKeyboard, const Callbacks& callbacks);
  void MoveKeyBetweenRows(bool toSecondRow);
  void ShowHint(KeyBase& key, Language plannedFor, const KeyBase::Callback& showIncorrectHint, SceneObject& parent);

  Language language = Language::English;
};
