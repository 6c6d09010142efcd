#pragma once

#include <optional>

#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Graphic.h"

// A question during a game. Its texts can be changed for one game, and restored for the next.
class ConfirmationPopupView : public Component {
 public:
  Ref<Label> title, description, yesText, noText;
  Ref<BTransition> popup;
  // Shown in the game's colour.
  Ref<Image> disc;

  void AdjustTitle(std::string_view text) { Adjust(title, origTitle, text); }
  void AdjustDescription(std::string_view text) { Adjust(description, origDescription, text); }
  void AdjustYesText(std::string_view text) { Adjust(yesText, origYesText, text); }
  void AdjustNoText(std::string_view text) { Adjust(noText, origNoText, text); }
  void ResetTexts();
  void ResetDescription() { Reset(description, origDescription); }

  void Show();
  void Hide();

 private:
  using Original = std::optional<std::string>;

  static void Adjust(const Ref<Label>& label, Original& original, std::string_view text);
  static void Reset(const Ref<Label>& label, const Original& original);

  Original origTitle, origDescription, origYesText, origNoText;
};
