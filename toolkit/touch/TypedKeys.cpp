#include "toolkit/touch/TypedKeys.h"

#include "engine/ui/Button.h"

void TapTypedKeys(const std::function<BButton*(Key typed)>& find) {
  for (Key typed : Input::Get().KeysDown()) {
    Ref<BButton> button = find(typed);
    if (!button) continue;
    button->Tap();
    PointerEvent click;
    if (auto* plain = button ? button->Object().Get<Button>() : nullptr) plain->OnClick(click);
  }
}
