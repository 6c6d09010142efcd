#include "shell/gameview/ConfirmationPopupView.h"

#include "foundation/Enforce.h"

void ConfirmationPopupView::Adjust(const Ref<Label>& label, Original& original, std::string_view text) {
  if (!Enforce::NotNull(label)) return;
  if (!original) original = label->Text();
  label->SetText(text);
}

void ConfirmationPopupView::Reset(const Ref<Label>& label, const Original& original) {
  if (label && original) label->SetText(*original);
}

void ConfirmationPopupView::ResetTexts() {
  Reset(title, origTitle);
  Reset(description, origDescription);
  Reset(yesText, origYesText);
  Reset(noText, origNoText);
}

void ConfirmationPopupView::Show() {
  Object().SetActive(true);
  if (Enforce::NotNull(popup)) popup->Appari();
}

void ConfirmationPopupView::Hide() {
  if (Enforce::NotNull(popup)) popup->Scompari();
}
