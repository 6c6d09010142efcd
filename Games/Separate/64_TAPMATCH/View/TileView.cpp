/*
 * Keeps the picture of a tile in step with the tile's state, and finds the icon set from which a
 * level's tiles are made. A change of the tile sets off one delayed update, which reads the
 * covered and accessible states and then shows, hides or tints the view. Once TakeOff has run,
 * these updates are ignored and MoveToSlotPosition steers the view instead. Tile sets are child
 * objects found by name, so the names used for adding and for looking up must have the same
 * format.
 */
#include "Games/Separate/64_TAPMATCH/View/TileView.h"

#include <fmt/format.h>

#include <regex>

#include "BrenvikFramework/BrenvikTween.h"
#include "Games/Separate/64_TAPMATCH/LevelLoader.h"
#include "Games/Separate/64_TAPMATCH/View/LevelView.h"
#include "foundation/Waiting.h"
#include "toolkit/look/Motion.h"
#include "toolkit/scene/GameObjectUtil.h"

namespace TapMatch {
namespace {

constexpr Color INACCESSIBLE_COLOR{0.67f, 0.67f, 0.67f, 1};
constexpr float COLOR_SECONDS = 0.2f;
constexpr float SECONDS_BEFORE_HIDING = 2;
constexpr float SLIDE_SECONDS_PER_UNIT = 0.1f;

}  // namespace

void TileView::Initialize(LevelView& board, Tile& shownTile) {
  levelView = board;
  tile = &shownTile;
  Object().name = tile->name;
  // The callback can outlive the view, so it holds a Ref and checks it first.
  tile->OnUpdated = [self = Ref(this)] {
    if (self) self->OnTileUpdated();
  };
  UpdatePosition();
}

void TileView::UpdatePosition() {
  Object().SetLocalPosition(levelView->CalculateTileViewPosition(tile->X(), tile->Y(), tile->GetLayer()->index));
}

// Clearing performUpdate also drops an update that is still waiting for its frame. Forgetting the
// slot position lets the next MoveToSlotPosition start even if it names the same slot as before.
void TileView::TakeOff() {
  performUpdate = false;
  wasFullyCovered = false;
  hiding.Stop();
  movingToSlotPosition.reset();
  BrenvikTween::Cancella(&Object());
  Object().SetActive(true);
  SetAccessibleState(true);
}

void TileView::MoveToSlotPosition(Vec3 slotPosition) {
  // Repeated calls with an unchanged target leave the running slide alone instead of restarting
  // it.
  if (std::exchange(movingToSlotPosition, slotPosition) == slotPosition) return;
  BrenvikTween::Cancella(&Object());
  float distance = (slotPosition - Object().Position()).XY().Length();
  if (distance < 1e-4f) return;
  // In local coordinates, as the tray moves when the window is resized.
  BrenvikTween::Muovi(Object(), Object().Parent()->ToLocal(slotPosition), distance * SLIDE_SECONDS_PER_UNIT)
      ->SetLocalCoordinate()
      ->SetCurvaAnimazione(Look::InOut());
}

// Called while the level is still changing, so the view waits until the next frame before it reads the tile's state.
void TileView::OnTileUpdated() {
  // Several changes within a frame lead to a single update, as the flag stays set until UpdateCo
  // clears it.
  if (!std::exchange(triggerUpdateOnUpdated, true)) levelView->StartFinishableCoroutine(UpdateCo(this));
}

Routine TileView::UpdateCo(Ref<TileView> view) {
  co_await NextFrame();
  if (!view) co_return;
  // Cleared before the update, so that a change from here on schedules a new one.
  view->triggerUpdateOnUpdated = false;
  if (view->performUpdate) view->PerformUpdate();
}

void TileView::PerformUpdate() {
  if (tile->IsFullyCovered() != wasFullyCovered) {
    wasFullyCovered = !wasFullyCovered;
    hiding.Stop();
    Object().SetActive(true);
    if (wasFullyCovered) {
      // A tile that is uncovered within the two seconds stays visible, because the next change of
      // state stops this timer.
      hiding =
          Utils::DoAfterDelay(*this, SECONDS_BEFORE_HIDING, [self = Ref(this)] { self->Object().SetActive(false); });
    }
  }
  SetAccessibleState(tile->IsAccessible());
}

void TileView::SetAccessibleState(bool accessible) {
  if (std::exchange(wasAccessible, accessible) == accessible) return;
  for (Drawable* part : {body.Get(), icon.Get()}) {
    BrenvikTween::Colore(*part, accessible ? Color{} : INACCESSIBLE_COLOR, COLOR_SECONDS)->SetCancellaTweenSimili();
  }
}

void TileSetView::AddIcon(const Picture& picture, Use use) {
  // The size is taken after the picture was added, so the first icon gets number 1. Mandatory and
  // other icons share one numbering.
  icons.push_back(picture);
  (use == Use::Mandatory ? tileSet.mandatoryIconNumbers : tileSet.otherIconNumbers).push_back(int(icons.size()));
}

TileView& TileSetView::InstantiateTileView(int iconNumber, SceneObject& parent) const {
  if (iconNumber < 1 || iconNumber > int(icons.size())) {
    throw std::out_of_range(fmt::format("{0}: Cannot find TileView for icon {1} in {2}", Object().name, iconNumber,
                                        GameObjectUtil::GetPath(&Object())));
  }
  TileView& view = Instantiate(*tileTemplate, &parent);
  view.icon->picture = icons[iconNumber - 1];
  return view;
}

TileSetView& TileSetsView::AddTileSetView(const std::string& name) {
  static const std::regex names(R"(Chapter\d\d(-Level\d\d)?)");
  if (!std::regex_match(name, names) || Object().Find(name)) throw std::invalid_argument("Invalid name: " + name);
  return Object().AddChild(name).Add<TileSetView>();
}

TileSetView& TileSetsView::GetTileSetView(const std::string& levelPath) const {
  if (const LevelConfig* config = LevelLoader::Configs().FindByPath(levelPath)) {
    std::string chapter = ChapterName(config->chapterNumber);
    // The more specific name wins: level 7 of chapter 3 tries "Chapter03-Level07" and then falls
    // back to "Chapter03".
    for (const std::string& name : {fmt::format("{}-Level{:02}", chapter, config->position), chapter}) {
      if (SceneObject* set = Object().Find(name)) return *set->Get<TileSetView>();
    }
  }
  throw std::out_of_range("No tile set for " + levelPath);
}

TileSetView& TileSetsView::GetLastChapterTileSetView() const {
  return *Object().Find(ChapterName(Chapter::CHAPTERS_COUNT))->Get<TileSetView>();
}

// Two digits are the minimum width: 100 would give "Chapter100", which AddTileSetView refuses.
std::string ChapterName(int chapterNumber) { return fmt::format("Chapter{:02}", chapterNumber); }

}  // namespace TapMatch
