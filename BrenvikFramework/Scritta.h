#pragma once

#include <string_view>

#include "engine/draw/WorldText.h"
#include "engine/ui/Graphic.h"

// One way to write and size the text of an object, whether it is an interface element or stands in the world.
class Scritta {
 public:
  Scritta() = default;
  explicit Scritta(SceneObject& object);

  bool IsInizializzata() const { return label || worldText; }
  std::string GetText() const;
  void SetText(std::string_view testo) const;
  void SetSize(float fontSize) const;

 private:
  Ref<Label> label;
  Ref<WorldText> worldText;
};
