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

  // Null for a tile that isn't in the tray.
  TileView* GetTileView(const Tile& tile) const;
  void Clear() { GameObjectUtil::DeleteAllChildren(*itemHolderChild); }
  // In world coordinates.
  Vec3 GetSlotPosition(int index) const { return Lerp(slots[0]->Position(), slots[1]->Position(), float(index)); }
};

// Moves tiles into the tray. The level changes at once; the animations follow, many at a time.
class LevelStackController : public Component {
 public:
  // How many seconds a tile needs to fly as far as it is wide.
  static constexpr float DISTANCE_DURATION_FACTOR = 0.035f;

  Ref<LevelView> levelView;
  Ref<LevelStackView> stackView;
  // The effects for a completed triple: one where the player tapped its last tile, and one where each of its tiles
  // vanishes.
  Ref<SceneObject> tilesSolvedAnimationPrefab, tileVanishPrefab;
  SoundParameters solveTileAudioClip;
  // A triple has left the tray.
  Event<> TilesSolved;
  // The level is won, although its last tiles haven't flown to the tray yet.
  Event<> LastTileTaken;

  // A power may fill the tray beyond its size, and its tiles arrive together.
  enum class Sender { Player, Power };
  void PerformStacked(Tile& stackedTile, Sender sender);
  // Makes the tiles that have landed slide to their slots.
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
