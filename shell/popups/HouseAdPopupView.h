#pragma once

#include <vector>

#include "BrenvikFramework/BButton.h"
#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"
#include "toolkit/scene/Animator.h"

// A ring around the remaining seconds, which shrinks as they pass.
class CountdownRing : public Graphic {
 public:
  // The part of the time that is left, from 1 to 0.
  float part = 1;

  void Draw(Painter& painter) const override;
};

// The app's own advert, for when there is no other. It shows one of the app's games being played, and can be closed
// after several seconds. Each time it shows another game.
class HouseAdPopupView : public TalquinPopupView {
 public:
  Ref<SceneObject> secondsTextWrapper;
  Ref<Label> secondsText;
  Ref<CountdownRing> secondsRing;
  Ref<BButton> closeButton;
  // The background of the film, in the game's colour.
  Ref<Image> stage;
  // The parent of the film.
  Ref<SceneObject> content;
  Ref<Image> iconGround, icon;
  Ref<Label> gameTitle, gameDescription;

  using TalquinPopupView::Open;
  // `onSeen` is called when its time is over, `callback` when the player closes it; both immediately if there is
  // nothing to show.
  static void Open(int counter, std::function<void()> callback, std::function<void()> onSeen = nullptr);

  void OpenStorePage();

  void Open() override;
  // Does nothing until its time is over.
  void ClosePressed() override;
  // Turns to the film's next page before the current one starts again, as that must not be visible.
  void OnAfterFrame() override;

 private:
  static std::vector<const GameInfo*> crossPromoteGames();
  Routine CountDownCo();
  void ShowCounter();

  int counter = 0, counterAtStart = 0;
  Transient<std::function<void()>> callback, onSeen;
  int currentIndex = 0;
  // The tutorial of the game, whose pages are played one after the other like a film.
  Ref<Animator> film;
  int filmPage = 0, filmPageCount = 1;
  // The position of the film when the player closed it. If there is no other game to show, it continues there.
  float filmTimeOnClose = 0;
};

void AddHouseAdPopup(SceneObject& canvas);
