#pragma once

#include <functional>
#include <set>
#include <string>
#include <typeindex>

#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Graphic.h"

// The base of every popup. The popup manager opens and closes it; while it is closed its object is inactive.
//
// Its object N and its class NPopupView belong together: SettingsPopupView stands on the object "Settings".
class PopupView : public Component {
 public:
  // Whether its own opening has begun and not yet ended.
  bool opening = false;
  // Movements of the Animator on the part that moves; with one of them the popup does not fade by itself.
  std::string openAnimationStateName, closeAnimationStateName;
  bool moveOnOpenAndClose = true;
  // Runs once, when it has fully opened.
  std::function<void()> performButtonActionWhenOpen;

  const std::string& popupName() const { return Object().name; }
  // One that only tells something leaves keys and buttons to the popup that was there before.
  virtual bool onlyTells() const { return false; }
  bool isOpen() const;
  bool isClosing() const;
  void SetVisible(bool visible) { Object().SetActive(visible); }

  // Whether the player's currencies are seen beside it; which of them, by the classes of their views; and which of
  // these have a button to get more.
  virtual bool hasCurrencyPanel() const { return false; }
  std::set<std::type_index> visibleCurrencyViewTypes, currencyViewTypesWithAddButton;
  void SetVisibleCurrencyViewTypes(std::set<std::type_index> types) { visibleCurrencyViewTypes = std::move(types); }
  void SetCurrencyViewTypesWithAddButton(std::set<std::type_index> types) {
    currencyViewTypesWithAddButton = std::move(types);
  }

  static void AddPopupButtonListener(BButton& button, std::function<void()> action);
  static void AddPopupButtonListener(const SceneObject& object, std::function<void()> action);

  virtual Routine AnimateOpenCo();
  virtual Routine AnimateCloseCo();
  virtual void Open();
  virtual void OpenFinished();
  virtual void Close();
  virtual void CloseFinished() {}
  // The player has tapped the close button, or the key that stands for it.
  virtual void ClosePressed() { Close(); }

 protected:
  // The part that moves: the child "Wrapper", or the whole popup.
  SceneObject& Wrapper() const;
  CanvasGroup& Group() const { return Wrapper().GetOrAdd<CanvasGroup>(); }
  // Who has to close the popup must see it: if something has hidden it, this is reported, with the name of what was
  // under way, and it is shown all the same.
  enum class Attempt { First, Second };
  void EnableIfInactive(const std::string& caller, Attempt attempt);

 private:
  bool hasCustomOpenOrCloseAnimation() const {
    return !openAnimationStateName.empty() || !closeAnimationStateName.empty();
  }
  Routine PlayStateCo(const std::string& state) const;
  Routine Fade(float from, float to, float seconds);
};

// A popup that comes and goes as the transition on its object says.
class TalquinPopupView : public PopupView {
 public:
  void OnCreate() override;
  Routine AnimateOpenCo() override;
  Routine AnimateCloseCo() override;

 private:
  BTransition& Transition() const { return Object().GetOrAdd<BTransition>(); }
  // Starts an animation that calls back at its end, and waits for that.
  Routine Play(std::function<void(std::function<void()>)> start);
};

// On the upper right corner of the popup's panel.
BButton& AddCloseButton(SceneObject& panel, PopupView& popup);
