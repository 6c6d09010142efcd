#pragma once

#include "BrenvikFramework/BButton.h"
#include "engine/ui/Layout.h"
#include "toolkit/look/Look.h"

// The look of a cardboard button. When it is pressed, its face darkens and moves down, with the text and the icon. When
// it is released, it springs back. Disabled buttons are flat.
class PaperButton : public Component {
 public:
  enum class Shape { Pill, Disc, Key };

  PaperButton(Shape shape, Color color) : shape(shape), color(color) {}

  Ref<Image> face, light;
  // Contains the text and the icon, which move together.
  Ref<SceneObject> content;
  // Both are optional.
  Ref<Label> label;
  Ref<Image> icon;

  Shape GetShape() const { return shape; }
  Color GetColor() const { return color; }
  void SetColor(Color newColor);
  // Makes it flat without disabling it, as for a letter that is used up.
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
  // The colour of the text and the icon when it is flat.
  Color flatInk;
  bool isDown = false;
};

// The rectangle is that of the face, usually 104 or 80 high; the thickness and the shadow extend below it. `icon` is
// "hint" for the picture kit/icon-hint.
BButton& AddPaperButton(SceneObject& parent, std::string name, const Placement& placement, std::string text,
                        Color color = Look::PRIMARY, std::string_view icon = {});
// Its diameter is usually 92 or 84.
BButton& AddRoundButton(SceneObject& parent, std::string name, const Placement& placement, std::string_view icon,
                        Color color = Look::CARD);
// A letter tile or a key, of any size.
BButton& AddPaperKey(SceneObject& parent, std::string name, const Placement& placement, std::string text = "",
                     Color color = Look::CARD);
