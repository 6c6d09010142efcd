#pragma once

#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"

// A text or a number in the table of statistics.
class StatisticsTile : public Component {
 public:
  Ref<Label> text;

  void SetText(std::string_view newText) { text->SetText(newText); }
};

// Shows the player's statistics for a game at one difficulty.
class StatisticsPopupView : public TalquinPopupView {
 public:
  Ref<Image> head, bannerImage;
  Ref<Image> difficultyPill;
  Ref<Label> difficultyName;
  // The panel and the table grow with the number of lines, up to a limit. Beyond it, the content scrolls.
  Ref<RectPlace> panel, table, content;
  // The columns for the names and the values. Each must contain at least one StatisticsTile.
  Ref<SceneObject> leftColumn, rightColumn;

  using TalquinPopupView::Open;
  static void Open(const GameInfo& gameInfo, Difficulty difficulty, std::function<void()> onCloseCallback);

  void Open() override;
  void OkPressed() { ClosePressed(); }
  void DoClose() { ClosePressed(); }
  void ClosePressed() override;

 private:
  GameInfo gameInfo;
  Difficulty difficulty = Difficulty::Medium;
  Transient<std::function<void()>> onCloseCallback;
};

void AddStatisticsPopup(SceneObject& canvas);
