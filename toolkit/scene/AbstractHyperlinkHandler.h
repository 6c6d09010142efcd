#pragma once

#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

// Stands on a Label and hears which of its links is touched.
class AbstractHyperlinkHandler : public Component, public ClickHandler {
 public:
  virtual void OnLinkIDClick(const std::string& linkId) = 0;

  void OnClick(PointerEvent& event) override {
    auto* label = Object().Get<Label>();
    std::string linkId = label ? label->LinkAt(event.position) : "";
    if (!linkId.empty()) OnLinkIDClick(linkId);
  }
};
