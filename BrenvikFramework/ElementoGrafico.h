#pragma once

#include "engine/draw/Drawable.h"

// One way to colour and fade whatever draws an object: a group's opacity, or the colour of a picture, sprite or text.
class ElementoGrafico {
 public:
  ElementoGrafico() = default;
  // A group goes before what is drawn by the object itself.
  explicit ElementoGrafico(SceneObject& object, bool sopprimiLog = false);
  explicit ElementoGrafico(DrawGroup& group) : group(group) {}
  explicit ElementoGrafico(Drawable& drawable) : drawable(drawable) {}

  bool IsInizializzata() const { return group || drawable; }
  // White with the group's opacity for a group.
  Color GetColore() const;
  void SetColore(Color colore) const;
  float GetAlpha() const { return GetColore().a; }
  void SetAlpha(float alfa) const;

 private:
  Ref<DrawGroup> group;
  Ref<Drawable> drawable;
};
