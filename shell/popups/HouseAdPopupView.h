#pragma once

#include <vector>

#include "BrenvikFramework/BButton.h"
#include "shell/match/GameInfo.h"
#include "shell/popups/PopupView.h"
#include "toolkit/scene/Animator.h"

// Runs out around the seconds that are left.
class CountdownRing : public Graphic {
 public:
  // From 1 to 0.
  float part = 1;

  void Draw(Painter& painter) const override;
};

// The app's own advert, for when there is no other: shows one of its games being played, and can be closed after some
// seconds. Each time it is another game's turn.
class HouseAdPopupView : public TalquinPopupView {
 public:
  Ref<SceneObject> secondsTextWrapper;
  Ref<Label> secondsText;
  Ref<CountdownRing> secondsRing;
  Ref<BButton> closeButton;
  // Takes the game's colour; what is played stands on it.
  Ref<Image> stage;
  // Holds the film.
  Ref<SceneObject> content;
  Ref<Image> iconGround, icon;
  Ref<Label> gameTitle, gameDescription;

  using TalquinPopupView::Open;
  // `onSeen` runs when its time is over, `callback` when the player closes it; both at once when there is nothing to
  // show.
  static void Open(int counter, std::function<void()> callback, std::function<void()> onSeen = nullptr);

  void OpenStorePage();

  void Open() override;
  // Not before its time is over.
  void ClosePressed() override;
  // A page is turned before its scene begins anew, of which nothing may be seen.
  void OnAfterFrame() override;

 private:
  static std::vector<const GameInfo*> crossPromoteGames();
  Routine CountDownCo();
  void ShowCounter();

  int counter = 0, counterAtStart = 0;
  Transient<std::function<void()>> callback, onSeen;
  int currentIndex = 0;
  // The shown game's tutorial, whose pages follow each other like a film.
  Ref<Animator> film;
  int filmPage = 0, filmPageCount = 1;
  // Where it was when the player closed it; there it goes on, if there is no other game to show.
  float filmTimeOnClose = 0;
};

void AddHouseAdPopup(SceneObject& canvas);
