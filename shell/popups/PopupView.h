#pragma once

#include <functional>
#include <set>
#include <string>
#include <typeindex>

#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/BTransition.h"
#include "engine/ui/Graphic.h"

// The base class of all popups. The popup manager opens and closes them. While a popup is closed, its object is
// inactive.
//
// The name of a popup's object must match its class: SettingsPopupView belongs to the object "Settings".
class PopupView : public Component {
 public:
  // Whether it is just being opened.
  bool opening = false;
  // States of the Animator on the wrapper. If either is set, the popup is never faded.
  std::string openAnimationStateName, closeAnimationStateName;
  bool moveOnOpenAndClose = true;
  // Called once, when it is fully open.
  std::function<void()> performButtonActionWhenOpen;

  const std::string& popupName() const { return Object().name; }
  // Whether it only shows a message. If so, keys and buttons still belong to the popup below.
  virtual bool onlyTells() const { return false; }
  bool isOpen() const;
  bool isClosing() const;
  void SetVisible(bool visible) { Object().SetActive(visible); }

  // Whether the player's currencies are shown next to the popup.
  virtual bool hasCurrencyPanel() const { return false; }
  // The classes of the views for the currencies that are shown, and for those that have a button to get more.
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
  // Called when the player taps the close button or presses Escape.
  virtual void ClosePressed() { Close(); }

 protected:
  // The part that is animated: the child "Wrapper" or, if there is none, the whole popup.
  SceneObject& Wrapper() const;
  CanvasGroup& Group() const { return Wrapper().GetOrAdd<CanvasGroup>(); }
  // A popup that the player has to close must be visible. If something has hidden it, this logs the error with the
  // current operation, and shows it again.
  enum class Attempt { First, Second };
  void EnableIfInactive(const std::string& caller, Attempt attempt);

 private:
  bool hasCustomOpenOrCloseAnimation() const {
    return !openAnimationStateName.empty() || !closeAnimationStateName.empty();
  }
  Routine PlayStateCo(const std::string& state) const;
  Routine Fade(float from, float to, float seconds);
};

// A popup that appears and disappears with the transition on its object.
class TalquinPopupView : public PopupView {
 public:
  void OnCreate() override;
  Routine AnimateOpenCo() override;
  Routine AnimateCloseCo() override;

 private:
  BTransition& Transition() const { return Object().GetOrAdd<BTransition>(); }
  // Starts an animation with a callback for its end, and waits for that.
  Routine Play(std::function<void(std::function<void()>)> start);
};

// Adds it at the upper right corner of the popup's panel.
BButton& AddCloseButton(SceneObject& panel, PopupView& popup);
