/*
 * Collects the plain letters of all keys that went down, then taps the button of each one that
 * `find` knows.
 */
#include "toolkit/touch/TypedKeys.h"

#include "engine/base/Text.h"
#include "engine/ui/Button.h"

void TapTypedKeys(const std::function<BButton*(Key typed)>& find) {
  std::u32string letters;
  for (Key typed : Input::Get().KeysDown()) letters += WithoutAccent(char32_t(typed));
  for (char32_t letter : letters) {
    Ref<BButton> button = find(Key(letter));
    if (!button) continue;
    button->Tap();
    PointerEvent click;
    // The button is checked again, as its own Tap may have removed it.
    if (auto* plain = button ? button->Object().Get<Button>() : nullptr) plain->OnClick(click);
  }
}
