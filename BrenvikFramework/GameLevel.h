#pragma once

#include "engine/ui/Graphic.h"

// The caption with the number of the level.
class GameLevel : public Component {
 public:
  Ref<Label> levelText;
  // Holds the text, and is hidden while there is none.
  Ref<SceneObject> caption;

  void SetLevel(int level);
  void ClearLevelText();

 private:
  void SetText(std::string_view text) const;
};
