#pragma once

#include <string>
#include <vector>

#include "Games/Separate/64_TAPMATCH/LevelInitializer.h"
#include "engine/draw/Sprite.h"
#include "toolkit/scene/Animator.h"

namespace TapMatch {

class LevelView;

// The layer that all animators of the game use, and the states of a tile's animator.
constexpr const char* BASE_LAYER = "Base Layer";
constexpr const char *TILE_ACTIVE = "Tile_Active", *TILE_INACTIVE = "Tile_Inactive";
constexpr const char *TILE_FLY = "Tile_Fly", *TILE_SOLVE = "Tile_Solve";

// Shows one tile, on the board and in the tray: grey while it is covered, and not at all while it is hidden.
//
// The object itself travels; presses and the like move only its child, which has the animator.
class TileView : public Component {
 public:
  Ref<Animator> animator;
  Ref<Sprite> body, icon;
  // Whether the view follows changes of the tile. It only does so while the tile lies on the board.
  bool performUpdate = true;

  void Initialize(LevelView& board, Tile& shownTile);
  // Moves the view to the tile's place on the board at once.
  void UpdatePosition();
  // Stops all movements of the view, and makes the tile look free.
  void TakeOff();
  void MoveToSlotPosition(Vec3 slotPosition);
  void Play(const char* state) const { AnimatorUtil::Play(*animator, BASE_LAYER, state); }

 private:
  void OnTileUpdated();
  static Routine UpdateCo(Ref<TileView> view);
  void PerformUpdate();
  void SetAccessibleState(bool accessible);

  Tile* tile = nullptr;
  Ref<LevelView> levelView;
  bool triggerUpdateOnUpdated = false;
  bool wasAccessible = true, wasFullyCovered = false;
  RoutineHandle hiding;
  std::optional<Vec3> movingToSlotPosition;
};

// The icons of a chapter, to which its levels refer by numbers from 1 up.
class TileSetView : public Component {
 public:
  Ref<TileView> tileTemplate;
  TileSet tileSet;

  enum class Use { Mandatory, Optional };
  void AddIcon(const Picture& picture, Use use);
  TileView& InstantiateTileView(int iconNumber, SceneObject& parent) const;

 private:
  std::vector<Picture> icons;
};

// Holds the tile sets: "Chapter03", or "Chapter03-Level07" for a level with pictures of its own.
class TileSetsView : public Component {
 public:
  // Throws if no level would look for this name, or if it is taken.
  TileSetView& AddTileSetView(const std::string& name);
  TileSetView& GetTileSetView(const std::string& levelPath) const;
  TileSetView& GetLastChapterTileSetView() const;
};

// "Chapter03"
std::string ChapterName(int chapterNumber);

}  // namespace TapMatch
