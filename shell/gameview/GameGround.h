#pragma once

#include "shell/match/GameInfo.h"
#include "shell/match/Player.h"
#include "toolkit/look/PaperSheet.h"

// The background of all games: paper, with the game's colour behind the buttons. In matches it can show whose turn it
// is.
class GameGround : public Component {
 public:
  Ref<Image> back;
  // Starts below the buttons.
  Ref<PaperSheet> sheet;
  Ref<SceneObject> hills;

  void Show(const GameInfo& gameInfo);
  void ShowTurn(Player player);

 private:
  bool showsTurns = false;
};

// Adds it on a canvas of its own, behind everything else.
GameGround& AddGameGround(SceneObject& parent);
