#include "shell/menu/GamesPage.h"

#include "foundation/BuildSettings.h"
#include "shell/match/GameCatalogue.h"
#include "shell/menu/GamesListPopupView.h"
#include "shell/menu/MenuTexts.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PaperSheet.h"
#include "toolkit/look/ScrollViewAutoHide.h"

namespace {

// In canvas units. HEAD is the space above the first section.
constexpr float HEAD = 206;
constexpr Vec2 HILL{620, 210};
constexpr float HEADING = 74, TILES = 98;  // below a sheet's edge
constexpr float SECTION_GAP = 66;
constexpr float WAVE = 46;  // from the top of a sheet's rectangle to the centre line of its wavy edge

constexpr Vec2 TILE{216, 232};
constexpr float GAP = 21, WIDE_TILE = 453;
constexpr float ICON = 166, ICON_TOP = 4, TITLE_HEIGHT = 64;
constexpr Vec2 WIDE_ICON{453, 166};
// The smallest width for four columns.
constexpr float FOUR_COLUMNS = 940;
// In canvas units per second. If the list is faster, a tap only stops it.
constexpr float LOOKS_STILL = 300;
// The height of every section's sheet. It is more than the tiles need, so that there is no gap below the last section
// if the list is pulled up at its end.
constexpr float BELOW = 1400;

}  // namespace

struct MenuSection {
  GameSection section;
  StringaTradotta title;
  Color color;
};
namespace {

constexpr std::array SECTIONS{
    MenuSection{GameSection::Cards, MenuTexts::CARDS, Hex(0xF8EFDF)},
    MenuSection{GameSection::Board, MenuTexts::BOARD, Hex(0xFBE0CB)},
    MenuSection{GameSection::Puzzles, MenuTexts::PUZZLES, Hex(0xE4EDD7)},
    MenuSection{GameSection::Words, MenuTexts::WORDS, Hex(0xDCE8EF)},
    MenuSection{GameSection::Arcade, MenuTexts::ARCADE, Hex(0xF3DFE8)},
};

// To fill all rows, the first tiles of a section that have a wide icon get double width. Returns for each game of the
// section whether it is one of them.
std::vector<bool> ChooseWideTiles(const std::vector<const GameInfo*>& games, int columns) {
  int missing = (columns - int(games.size()) % columns) % columns, column = 0;
  std::vector<bool> wide;
  for (const GameInfo* game : games) {
    bool isWide = missing > 0 && column + 1 < columns && game->hasWideIcon();
    missing -= isWide;
    column = (column + (isWide ? 2 : 1)) % columns;
    wide.push_back(isWide);
  }
  return wide;
}

float PageWidth(int columns) { return TILE.x * float(columns) + GAP * float(columns - 1); }

// Places the top of an element `y` below that of its parent, and its centre `x` to the right of the parent's.
Placement FromTop(float x, float y, Vec2 size) { return At(TOP, {x, -y - size.y / 2}, size); }

// Two lines only fit into the lower part of a tile with smaller letters.
TextStyle TitleStyle(const std::string& title, float width) {
  TextStyle oneLine = Look::LABEL;
  oneLine.wraps = false;
  bool isOneWord = title.find(' ') == std::string::npos;
  if (isOneWord || TextBlock(title, oneLine).Fits({width, TITLE_HEIGHT})) return oneLine;
  return {.size = 22, .weight = FontWeight::Bold, .lineHeight = 24};
}

}  // namespace

void GamesPage::OnFrame() {
  int fitting = PlaceOf(Object()).Size().x >= FOUR_COLUMNS ? 4 : 3;
  if (std::exchange(*columns, fitting) != fitting) Build();
}

void GamesPage::Build() {
  // Keeps roughly the same games visible.
  float position = list ? std::clamp(list->VerticalPosition(), 0.f, 1.f) : 1;
  if (list) list->Object().DestroyNow();
  list = AddScrollView(Object(), "Games", Filling());
  SceneObject& page = list->content->Object();
  BuildHead(page);
  float bottom = HEAD;
  for (const MenuSection& section : SECTIONS) bottom = BuildSection(page, section, bottom);
  list->content->SetHeight(bottom);
  list->SetVerticalPosition(position);
  AddScrollBar(*list);
}

void GamesPage::BuildHead(SceneObject& page) const {
  AddImage(page, "Hill", At(TOP_RIGHT, {-HILL.x / 2, -30 - HILL.y / 2}, HILL), "kit/menu-hill", Look::SUN_DEEP)
      .catchesTouches = false;
  float half = PageWidth(*columns) / 2;
  AddImage(page, "Logo", FromTop(229 - half, 62, {474, 119}), "kit/logo").catchesTouches = false;
  auto addButton = [&](const char* name, float x, const char* icon, auto method) {
    BButton& button = AddRoundButton(page, name, FromTop(x, 72, {84, 84}), icon);
    button.lockButtonAfterInteraction = true;
    button.callback.onTap.Bind(popup.Get(), method);
  };
  if (!BuildSettings::WEB_PAGE.empty()) addButton("Share", half - 140, "share", &GamesListPopupView::Share);
  addButton("Settings", half - 42, "settings", &GamesListPopupView::OpenSettings);
}

float GamesPage::BuildSection(SceneObject& page, const MenuSection& section, float top) const {
  Placement place{
      .anchorMin = TOP_LEFT, .anchorMax = TOP_RIGHT, .pivot = TOP, .position = {0, WAVE - top}, .size = {0, BELOW}};
  auto edge = int(section.section) % 2 == 0 ? PaperSheet::Edge::Wave : PaperSheet::Edge::Mirrored;
  SceneObject& sheet = AddSheet(page, std::string(section.title.english), place, section.color, edge).Object();

  float width = PageWidth(*columns);
  AddLabel(sheet, "Heading", FromTop(0, WAVE + HEADING - 36, {width - 12, 46}), section.title.GetStringaTradotta(),
           Look::Left(Look::HEADING));
  Vec2 next{-width / 2, WAVE + TILES};
  std::vector<const GameInfo*> games;
  for (const GameInfo& game : GameCatalogue()) {
    if (game.section == section.section) games.push_back(&game);
  }
  std::vector<bool> isWide = ChooseWideTiles(games, *columns);
  for (std::size_t i = 0; i < games.size(); ++i) {
    Vec2 size{isWide[i] ? WIDE_TILE : TILE.x, TILE.y};
    if (next.x + size.x > width / 2 + 1) next = {-width / 2, next.y + TILE.y + GAP};
    AddTile(sheet, *games[i], next + Vec2{size.x / 2, 0}, size);
    next.x += size.x + GAP;
  }
  return top - WAVE + next.y + TILE.y + SECTION_GAP;
}

void GamesPage::AddTile(SceneObject& sheet, const GameInfo& game, Vec2 place, Vec2 size) const {
  bool isWide = size.x > TILE.x;
  std::string title = game.title.GetStringaTradotta();
  SceneObject& tile = AddElement(sheet, game.id, FromTop(place.x, place.y, size));
  tile.Add<TouchArea>();
  SceneObject& card = AddElement(tile, "Card", Filling());
  AddImage(card, "Paper", Filling(), isWide ? "kit/tile-wide" : "kit/tile", game.gameColor);
  AddImage(card, "Label", Filling(), isWide ? "kit/tile-label-wide" : "kit/tile-label");
  Image& icon = AddElement(card, "Icon", {}).Add<Image>(isWide ? game.wideIcon() : game.gameIcon());
  icon.Place().SetPlacement(FromTop(0, ICON_TOP, isWide ? WIDE_ICON : Vec2{ICON, ICON}));
  Placement foot{.anchorMin = BOTTOM_LEFT, .anchorMax = BOTTOM_RIGHT, .pivot = BOTTOM, .size = {-16, TITLE_HEIGHT}};
  AddLabel(card, "Title", foot, title, TitleStyle(title, size.x - 16), Look::INK);
  for (Graphic* part : card.GetAllInChildren<Graphic>()) part->catchesTouches = false;
  auto& button = tile.Add<BButton>();
  button.avoidTapsWhenScrolling = true;
  button.avoidTapsWhenScrollingVelocityThreshold = LOOKS_STILL;
  button.lockButtonAfterInteraction = true;
  button.elements.push_back({.object = card, .scale = BButton::Animation<Vec3>{.pressedValue = {0.96f, 0.96f, 1}}});
  button.sound.onTap = {.sound = {FindClip("sounds/click")}, .randomPitch = 0.03f};
  button.callback.onTap.Bind(popup.Get(), &GamesListPopupView::StartGame, game);
}

GamesPage& AddGamesPage(SceneObject& canvas) {
  AddBox(canvas, "Sun", Filling(), Look::SUN);
  return AddElement(canvas, "GamesPage", Filling()).Add<GamesPage>();
}
