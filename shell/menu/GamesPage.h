#pragma once

#include "engine/ui/ScrollView.h"
#include "shell/match/GameInfo.h"

class GamesListPopupView;

// The page with all games: a sheet of paper for each section, with a tile for each game. It remains visible behind the
// menu's popups, and updates its layout when the screen becomes wider or narrower.
class GamesPage : public Component {
 public:
  // Gets the taps.
  Ref<GamesListPopupView> popup;

  void OnFirstFrame() override { OnFrame(); }
  void OnFrame() override;

 private:
  void Build();
  void BuildHead(SceneObject& page) const;
  // Returns where the next section starts, in canvas units below the top of the page.
  float BuildSection(SceneObject& page, const struct MenuSection& section, float top) const;
  void AddTile(SceneObject& sheet, const GameInfo& game, Vec2 place, Vec2 size) const;

  Transient<int> columns;
  Ref<ScrollView> list;
};

// Adds the page, which fills the canvas.
GamesPage& AddGamesPage(SceneObject& canvas);
