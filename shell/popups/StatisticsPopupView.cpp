/*
 * Shows a game's statistics as a table with a column of names and a column of values. The static
 * Open hands the game, the difficulty and the callback to the popup, and the member Open reads
 * them to fill the table and to fit the panel's height to the number of lines. AddStatisticsPopup
 * builds the popup with one tile per column, and Open brings both columns to the number of lines
 * needed. Closing runs the callback once and then closes the popup.
 */
#include "shell/popups/StatisticsPopupView.h"

#include "foundation/Enforce.h"
#include "foundation/Statistics.h"
#include "shell/match/DifficultyName.h"
#include "shell/popups/PopupManager.h"
#include "shell/popups/PopupTexts.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/look/PopupPanel.h"
#include "toolkit/scene/Children.h"

namespace {

// The parts of the panel's height that don't depend on the table. With a single row the panel is
// 378 + 62 + 201 = 641 high.
constexpr float ABOVE_TABLE = 378, BELOW_TABLE = 201;
constexpr float ROW = 62, GAP = 10;
constexpr int MOST_ROWS_SEEN = 8;
constexpr float TABLE = PANEL_WIDTH - 2 * PANEL_MARGIN, LEFT_WIDTH = 396, RIGHT_WIDTH = 152;

// Looks for the key among the English texts of the known names. A key that isn't there is shown as
// it is, untranslated.
std::string NameOf(const Statistic& line) {
  auto known = std::ranges::find(PopupTexts::LINE_NAMES, std::string_view(line.key), &StringaTradotta::english);
  return known == PopupTexts::LINE_NAMES.end() ? line.key : known->GetStringaTradotta();
}

// There is one gap fewer than there are rows: 1 row gives 62, 8 rows give 8 * 72 - 10 = 566. Zero
// rows would give -10, so callers must pass at least 1.
constexpr float HeightOf(int rows) { return float(rows) * (ROW + GAP) - GAP; }

// Any value other than Easy and Hard gets the colour for medium.
Color ColorOf(Difficulty difficulty) {
  if (difficulty == Difficulty::Easy) return Look::EASY;
  return difficulty == Difficulty::Hard ? Look::HARD : Look::MEDIUM;
}

// Makes a column with a single empty tile, the minimum that Open needs to set the number of tiles.
// The tile's Image and its StatisticsTile are on the same object, and Open relies on this when it
// colours the values.
SceneObject& AddColumn(SceneObject& content, const char* name, float left, float width, const TextStyle& style) {
  SceneObject& column = AddElement(
      content, name,
      {.anchorMin = BOTTOM_LEFT, .anchorMax = TOP_LEFT, .pivot = TOP_LEFT, .position = {left, 0}, .size = {width, 0}});
  column.Add<ColumnLayout>(LineSettings{.spacing = GAP, .align = TOP});
  Image& paper = AddImage(column, "Tile", At(CENTER, {}, {width, ROW}), "kit/round-24", Look::SAND);
  paper.picture = paper.picture.Scaled(20.f / 24);
  auto& tile = paper.Object().Add<StatisticsTile>();
  tile.text = AddLabel(paper.Object(), "Text", Filling({.left = 26, .right = 12}), "", style);
  return column;
}

}  // namespace

void StatisticsPopupView::Open(const GameInfo& gameInfo, Difficulty difficulty, std::function<void()> onCloseCallback) {
  // The lambda refers to the parameters of this call, so it must run before OpenPopup returns. The
  // popup keeps its own copy of the game's data.
  PopupManager::instance->OpenPopup<StatisticsPopupView>([&](StatisticsPopupView& popup) {
    popup.gameInfo = gameInfo;
    popup.difficulty = difficulty;
    *popup.onCloseCallback = std::move(onCloseCallback);
  });
}

void StatisticsPopupView::Open() {
  TalquinPopupView::Open();
  EnableIfInactive("StatisticsPopupView.Open - ", Attempt::First);
  head->color = gameInfo.gameColor;
  bannerImage->picture = gameInfo.gameIcon();
  EnableIfInactive("StatisticsPopupView.Open - ", Attempt::Second);
  difficultyPill->color = ColorOf(difficulty);
  difficultyName->SetText(DifficultyName(difficulty));

  std::vector<Statistic> rows = Statistics::GetStatistics(gameInfo.id, difficulty);
  int count = int(rows.size());
  // A game must have at least one line here. The heights below are kept to one row or more on
  // their own, too.
  Enforce::GreaterThan(count, 0);
  // Both columns get the same number of tiles, and their rows have the same height and gap, so
  // tile i on the left is level with tile i on the right.
  auto keys = Utils::SetNumChildren<StatisticsTile>(*leftColumn, count);
  auto values = Utils::SetNumChildren<StatisticsTile>(*rightColumn, count);
  for (int i = 0; i < count; ++i) {
    keys[i]->SetText(NameOf(rows[i]));
    values[i]->SetText(rows[i].value);
    values[i]->Object().Get<Image>()->color = Look::Tint(gameInfo.gameColor);
  }
  // With 12 lines, 8 are seen: the table is 566 high, the panel 378 + 566 + 201 = 1145, and the
  // content 12 * 72 - 10 = 854, which leaves 288 to scroll. With 3 lines, table and content are
  // both 206 high.
  float seen = HeightOf(std::clamp(count, 1, MOST_ROWS_SEEN));
  panel->SetHeight(ABOVE_TABLE + seen + BELOW_TABLE);
  table->SetPlacement(InPanel(0, ABOVE_TABLE, {TABLE, seen}));
  content->SetHeight(HeightOf(std::max(count, 1)));
  // Set after the heights, so that it applies to the new table and not to the one shown last time.
  table->Object().Get<ScrollView>()->SetVerticalPosition(1);
}

void StatisticsPopupView::ClosePressed() {
  // A second finger may tap after it was closed.
  if (!isOpen()) return;
  // The callback is taken out before it is called, so it can't run again for the same opening. An
  // empty one is skipped.
  if (auto callback = std::exchange(*onCloseCallback, nullptr)) callback();
  TalquinPopupView::ClosePressed();
}

void AddStatisticsPopup(SceneObject& canvas) {
  auto [object, panel] = AddPopupPanel(canvas, "Statistics", ABOVE_TABLE + HeightOf(1) + BELOW_TABLE);
  auto& popup = object.Add<StatisticsPopupView>();
  popup.panel = PlaceOf(panel);
  popup.head = AddPopupHead(panel, PopupHead::Low, Look::SUN);
  // The picture, and below it the pill's colour and text, are only initial values, which Open
  // replaces.
  popup.bannerImage = AddImage(panel, "Picture", InPanel(0, 12, {170, 170}), "icons/chess");
  AddLabel(panel, "Title", InPanel(0, 220, {TABLE, 64}), PopupTexts::STATISTICS.GetStringaTradotta(), Look::TITLE);
  popup.difficultyPill = AddImage(panel, "Difficulty", InPanel(0, 298, {168, 48}), "kit/round-24", Look::MEDIUM);
  popup.difficultyName =
      AddLabel(popup.difficultyPill->Object(), "Text", Filling({.left = 12, .right = 12}), "", Look::LABEL);

  ScrollView& table = AddScrollView(panel, "Table", InPanel(0, ABOVE_TABLE, {TABLE, ROW}));
  popup.table = PlaceOf(table.Object());
  popup.content = table.content;
  SceneObject& content = table.content->Object();
  popup.leftColumn = AddColumn(content, "Left", 0, LEFT_WIDTH, Look::Left({.size = 28, .smallest = 0.7f}));
  popup.rightColumn = AddColumn(content, "Right", TABLE - RIGHT_WIDTH, RIGHT_WIDTH,
                                {.size = 34, .weight = FontWeight::Bold, .wraps = false, .smallest = 0.6f});
  // Values get narrower margins than the 26 and 12 from AddColumn, which leaves 152 - 16 = 136 for
  // a number. Child(0) is the one tile that AddColumn has just made.
  popup.rightColumn->Child(0).Get<StatisticsTile>()->text->Place().SetPlacement(Filling({.left = 8, .right = 8}));

  BButton& ok = AddPaperButton(panel, "Ok", At(BOTTOM, {0, 109}, {322, 104}), PopupTexts::OK.GetStringaTradotta());
  ok.callback.onTap.Bind(&popup, &StatisticsPopupView::OkPressed);
  AddCloseButton(panel, popup);
}
