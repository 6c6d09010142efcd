#pragma once

#include "shell/match/GameInfo.h"
#include "shell/match/Player.h"
#include "toolkit/look/PaperSheet.h"

// The paper that lies under every game, and behind the buttons in the game's colour. Where two play, it tells whose
// turn it is.
class GameGround : public Component {
 public:
  Ref<Image> back;
  // Begins below the buttons.
  Ref<PaperSheet> sheet;
  Ref<SceneObject> hills;

  void Show(const GameInfo& gameInfo);
  void ShowTurn(Player player);

 private:
  bool showsTurns = false;
};

// A canvas of its own, which lies under everything else.
GameGround& AddGameGround(SceneObject& parent);
