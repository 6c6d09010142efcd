#pragma once

#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"

// A text or a number in the table of statistics.
class StatisticsTile : public Component {
 public:
  Ref<Label> text;

  void SetText(std::string_view newText) { text->SetText(newText); }
};

// Tells how a player has fared in a game at one difficulty.
class StatisticsPopupView : public TalquinPopupView {
 public:
  Ref<Image> head, bannerImage;
  Ref<Image> difficultyPill;
  Ref<Label> difficultyName;
  // Grows with the number of lines, up to a point; then they scroll.
  Ref<RectPlace> panel, table, content;
  // What is counted, and how much it is. Each holds at least one StatisticsTile.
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
