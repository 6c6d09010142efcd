#pragma once

#include <string_view>

#include "engine/draw/WorldText.h"
#include "engine/ui/Graphic.h"

// One way to write and size the text of an object, whether it is an interface element or stands in the world.
class Scritta {
 public:
  Scritta() = default;
  explicit Scritta(SceneObject& object) : gameObject(object) { AggiornaComponenti(); }
  explicit Scritta(Label& label) : gameObject(label.Object()), label(label) {}
  explicit Scritta(WorldText& worldText) : gameObject(worldText.Object()), worldText(worldText) {}

  // Looks again for the texts of the object.
  void AggiornaComponenti();
  bool HasGameObject() const { return bool(gameObject); }
  bool IsInizializzata() const { return label || worldText; }
  std::string GetText() const;
  void SetText(std::string_view testo) const;
  void SetSize(float fontSize) const;

 private:
  Ref<SceneObject> gameObject;
  Ref<Label> label;
  Ref<WorldText> worldText;
};
