#pragma once

#include "engine/ui/ScrollView.h"
#include "shell/match/GameInfo.h"

class GamesListPopupView;

// The page with all games: one sheet of paper for each section, with a tile for each game. It stays to be seen behind
// the menu's popups, and lays itself out anew when the screen becomes wider or narrower.
class GamesPage : public Component {
 public:
  // Hears of the taps.
  Ref<GamesListPopupView> popup;

  void OnFirstFrame() override { OnFrame(); }
  void OnFrame() override;

 private:
  void Build();
  void BuildHead(SceneObject& page) const;
  // Gives how far down the section reaches.
  float BuildSection(SceneObject& page, const struct MenuSection& section, float top) const;
  void AddTile(SceneObject& sheet, const GameInfo& game, Vec2 place, Vec2 size) const;

  Transient<int> columns;
  Ref<ScrollView> list;
};

// Fills the canvas.
GamesPage& AddGamesPage(SceneObject& canvas);
