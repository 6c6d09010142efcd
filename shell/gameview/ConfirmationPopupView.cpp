#include "shell/gameview/ConfirmationPopupView.h"

#include "BrenvikFramework/BButton.h"
#include "foundation/Enforce.h"

namespace {

// The panel leaves no gap for an empty text.
void SetText(Label& label, std::string_view text) {
  label.SetText(text);
  label.Object().SetActive(!text.empty());
}

}  // namespace

void ConfirmationPopupView::Adjust(const Ref<Label>& label, Original& original, std::string_view text) {
  if (!Enforce::NotNull(label)) return;
  if (!original) original = label->Text();
  SetText(*label, text);
}

void ConfirmationPopupView::Reset(const Ref<Label>& label, const Original& original) {
  if (label && original) SetText(*label, *original);
}

void ConfirmationPopupView::ResetTexts() {
  Reset(title, origTitle);
  Reset(description, origDescription);
  Reset(yesText, origYesText);
  Reset(noText, origNoText);
}

void ConfirmationPopupView::Show() {
  Object().SetActive(true);
  for (BButton* button : Object().GetAllInChildren<BButton>()) button->ActivateInteraction();
  if (Enforce::NotNull(popup)) popup->Appari();
}

void ConfirmationPopupView::Hide() {
  // Only one answer counts, even if a second finger is on the other button.
  for (BButton* button : Object().GetAllInChildren<BButton>()) {
    button->PointerExit();
    button->DeactivateInteraction();
  }
  if (Enforce::NotNull(popup)) popup->Scompari();
}
