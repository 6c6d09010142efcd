#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"

// Reports taps on the links of the Label in the same object.
class AbstractHyperlinkHandler : public Component, public ClickHandler {
 public:
  virtual void OnLinkIDClick(const std::string& linkId) = 0;

  void OnClick(PointerEvent& event) override {
    auto* label = Object().Get<Label>();
    if (!label) return;
    // Fingers are thicker than a line of text, so a touch that hits no link counts for one just above or below.
    float reach = REACH * Canvas::RootOf(Object())->PixelsPerUnit();
    for (float away : {0.f, reach, -reach}) {
      std::string linkId = label->LinkAt(event.position + Vec2{0, away});
      if (!linkId.empty()) return OnLinkIDClick(linkId);
    }
  }

 private:
  static constexpr float REACH = 18;  // in canvas units
};
