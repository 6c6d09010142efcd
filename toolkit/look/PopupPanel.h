#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Overlay.h"

// The look of the app's popups: a cardboard panel on the dimmed screen.
struct PopupPanel {
  // Fills the screen, and is shown and hidden as a whole.
  SceneObject& popup;
  // 654 wide, in the middle of the screen.
  SceneObject& panel;
};

enum class PopupHead { High, Low };
constexpr float PANEL_WIDTH = 654, PANEL_MARGIN = 48;

// If a PopupView is added to `popup`, its class must be named after the popup: RateAppPopupView for "RateApp".
PopupPanel AddPopupPanel(SceneObject& canvas, std::string name, float height,
                         Overlay::Comes comes = Overlay::Comes::WhenCalled);
// Adds a coloured head to a popup, which ends at the cut edge of the paper below. Returns the coloured image.
Image& AddPopupHead(SceneObject& panel, PopupHead head, Color color);
// Places an element in a panel: its top is `y` below the panel's top, and its middle `x` to the right of the panel's.
Placement InPanel(float x, float y, Vec2 size);
