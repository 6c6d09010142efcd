#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Overlay.h"

// How the app's popups look: a panel of card on the dimmed screen, with a coloured head or without, and a close button
// on its corner.
struct PopupPanel {
  // Fills the screen; shows and hides the rest.
  SceneObject& popup;
  // 654 wide, in the middle of the screen.
  SceneObject& panel;
};

enum class PopupHead { High, Low };
constexpr float PANEL_WIDTH = 654, PANEL_MARGIN = 48;

// Its name and the class of the component that is added to `popup` belong together.
PopupPanel AddPopupPanel(SceneObject& canvas, std::string name, float height,
                         Overlay::Comes comes = Overlay::Comes::WhenCalled);
// Colour for a popup's head, cut off by the paper below. Gives the layer for the picture on it, which may reach over
// the edge.
Image& AddPopupHead(SceneObject& panel, PopupHead head, Color color);
// So far below the panel's upper side, `x` right of its middle.
Placement InPanel(float x, float y, Vec2 size);
