#pragma once

#include "Games/Separate/64_TAPMATCH/View/LevelView.h"
#include "toolkit/scene/GameObjectUtil.h"

namespace TapMatch {

// The tray on the screen.
class LevelStackView : public Component {
 public:
  // Holds a tile's view from the start of its flight until it is solved or taken back.
  Ref<SceneObject> itemHolderChild;
  std::vector<Ref<SceneObject>> slots;

  // None for a tile that is not here.
  TileView* GetTileView(const Tile& tile) const;
  void Clear() { GameObjectUtil::DeleteAllChildren(*itemHolderChild); }
  // In the world.
  Vec3 GetSlotPosition(int index) const { return Lerp(slots[0]->Position(), slots[1]->Position(), float(index)); }
};

// Moves tiles into the tray. The level changes at once; flights, triples and sliding follow, many at a time.
class LevelStackController : public Component {
 public:
  // Seconds of flight for each tile's width.
  static constexpr float DISTANCE_DURATION_FACTOR = 0.035f;

  Ref<LevelView> levelView;
  Ref<LevelStackView> stackView;
  // Where the tile lay that completes a triple, and where each of the three vanishes.
  Ref<SceneObject> tilesSolvedAnimationPrefab, tileVanishPrefab;
  SoundParameters solveTileAudioClip;
  // A triple has left the tray.
  Event<> TilesSolved;
  // The level is won, though its last tiles are still to fly.
  Event<> LastTileTaken;

  // A power may fill the tray beyond its size, and its tiles arrive together.
  enum class Sender { Player, Power };
  void PerformStacked(Tile& stackedTile, Sender sender);
  // Those that have landed slide to their slots.
  void UpdateTilePositions();

 private:
  // While the tray holds more tiles than slots, they move closer together.
  Vec3 PlaceInTray(int index) const;
  Routine StackCo(Tile* tile, Sender sender, std::vector<Tile*> solved);
  Routine FlyCo(Tile* tile, Sender sender);
  Routine SolveCo(Tile* tile);
  void ShowEffect(const SceneObject& effect, Vec3 position) const;
  LevelStack& Stack() const { return levelView->level->stack; }
};

}  // namespace TapMatch
