#pragma once

#include "BrenvikFramework/BButton.h"
#include "engine/ui/Layout.h"
#include "toolkit/look/Look.h"

// The look of a button of cardboard: pressed, its face drops almost onto the ground and darkens, and text and glyph go
// along; let go, it springs back. Disabled it lies flat.
class PaperButton : public Component {
 public:
  enum class Shape { Pill, Disc, Key };

  PaperButton(Shape shape, Color color) : shape(shape), color(color) {}

  Ref<Image> face, light;
  // Text and glyph, moving together.
  Ref<SceneObject> content;
  // Each may be missing.
  Ref<Label> label;
  Ref<Image> icon;

  Color GetColor() const { return color; }
  void SetColor(Color newColor);
  // Lies flat without being disabled, as a letter that is used up.
  void SetFlat(bool flat, Color ink = Look::INK.WithAlpha(0.6f));

  void Press();
  void Release();
  void Refresh() { Show(); }

  void OnCreate() override { Show(); }

 private:
  void Show();

  Shape shape;
  Color color;
  bool isFlat = false;
  // Of its text and glyph then.
  Color flatInk;
  bool isDown = false;
};

// Its rectangle is the face, 104 or 80 high; the thickness below and the shadow hang over. `icon` is one of kit/icon-*.
BButton& AddPaperButton(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                        Color color = Look::PRIMARY, std::string_view icon = {});
// 92 or 84 across.
BButton& AddRoundButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon,
                        Color color = Look::CARD);
// A letter tile or a key, of any size.
BButton& AddPaperKey(SceneObject& parent, std::string name, const Placement& placement, std::string text = "",
                     Color color = Look::CARD);
