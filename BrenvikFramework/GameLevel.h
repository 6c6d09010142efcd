#pragma once

#include "engine/ui/Graphic.h"

// The caption with the number of the level.
class GameLevel : public Component {
 public:
  Ref<Label> levelText;

  void SetLevel(int level);
  void ClearLevelText();
};
