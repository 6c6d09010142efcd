#pragma once

#include <deque>
#include <map>
#include <typeindex>

#include "foundation/Waiting.h"
#include "shell/popups/PopupView.h"

// Contains one popup of each class, opens and closes them, and queues those that wait for a free screen.
//
// The list of open popups changes at once. The animations follow in order, one after the other.
class PopupManager : public Component {
 public:
  static inline Ref<PopupManager> instance;

  PopupManager() = default;
  PopupManager(const PopupManager&) = delete;

  Event<PopupView&> OnBeforeOpenPopup, OnOpenPopup, OnOpenPopupFinished;
  Event<PopupView&> OnBeforeClosePopup, OnClosePopup, OnClosePopupFinished;

  // Adds the popups below its own object. Throws if it is called twice.
  void Initialize();
  bool initialized() const { return isInitialized; }
  // Adds the popups of another scene. Invalid ones are logged and skipped.
  void AddPopupsContainer(SceneObject& container);

  // Throws if it is already open.
  void OpenPopup(PopupView& popup);
  // `preOpenCallback` can fill the popup before it is visible.
  template <class T>
  T& OpenPopup(const std::function<void(T&)>& preOpenCallback = nullptr) {
    T& popup = *GetPopupView<T>();
    if (preOpenCallback) preOpenCallback(popup);
    OpenPopup(static_cast<PopupView&>(popup));
    return popup;
  }
  // Throws if it is not open.
  void ClosePopup(PopupView& popup);
  template <class T>
  T& ClosePopup() {
    T& popup = *GetPopupView<T>();
    ClosePopup(static_cast<PopupView&>(popup));
    return popup;
  }
  // Closes the popup to which the object belongs.
  void ClosePopup(const SceneObject& partOfPopup);
  // Opens it as soon as no other popup is open.
  template <class T>
  T& QueuePopup() {
    T& popup = *GetPopupView<T>();
    Queue(popup);
    return popup;
  }
  // Clears the queue, and closes all open popups, starting with the topmost.
  void CloseAllPopups();

  // Throws if there is none, unless `allowNull` is set.
  template <class T>
  T* GetPopupView(bool allowNull = false) const {
    return static_cast<T*>(Find(typeid(T), allowNull));
  }
  bool IsPopupOpen(const PopupView& popup) const;
  template <class T>
  bool IsPopupOpen() const {
    return IsPopupOpen(*GetPopupView<T>());
  }
  // Whether it has been closed, but is still visible.
  bool IsPopupClosing(const PopupView& popup) const;

  // Whether to wait until the popup is no longer open, or until it is no longer visible.
  enum class WaitFor { Dismissed, Gone };
  template <class T>
  Routine OpenAndWaitForPopupCo(WaitFor end, std::function<void(T&)> onOpenCallback = nullptr) {
    PopupView& popup = OpenPopup<T>(onOpenCallback);
    co_await Until([&] { return !IsPopupOpen(popup); });
    if (end == WaitFor::Gone) co_await Until([&] { return !IsPopupClosing(popup); });
  }
  Routine WaitForNoPopupsOpenCo();
  // Starts the routine when the next popup closes and leaves the screen free.
  void QueueCoroutineAfterAllClosed(Routine routine) { coroutinesAfterAllClosed.push_back(std::move(routine)); }

  int openPopupsCount() const { return int(openPopupViews.size()); }
  // Popups that only show a message don't count.
  bool hasOpenPopups() const { return !openPopupViews.empty() && !openPopupViews.back()->onlyTells(); }
  bool hasClosingPopups() const { return !closingPopupViews.empty(); }
  bool hasQueuedPopups() const { return !queuedPopupViews.empty(); }
  // Null if none is open.
  PopupView* topmostPopupView() const { return openPopupViews.empty() ? nullptr : openPopupViews.back().Get(); }
  // The names of their classes, with the topmost popup last.
  std::vector<std::string> openPopupNames() const;

  void OnCreate() override;
  // The Escape key closes the topmost popup.
  void OnFrame() override;

 private:
  PopupView* Find(const std::type_info& type, bool allowNull) const;
  void Register(PopupView& popup, SceneObject& container);
  void Queue(PopupView& popup);
  Routine OpenCo(Ref<PopupView> popup);
  Routine CloseCo(Ref<PopupView> popup);
  void CheckInitialized() const;
  // Popups darken everything behind them. If there are several, only the topmost does, or the screen would turn black.
  void DarkenOnce() const;

  bool isInitialized = false;
  Ref<CoroutineQueueComponent> coroutineQueueComponent;
  std::map<std::type_index, Ref<PopupView>> popupViewsByType;
  // The last one is the topmost. Popups that only show a message come first, even if they are drawn above others.
  std::vector<Ref<PopupView>> openPopupViews;
  std::vector<Ref<PopupView>> closingPopupViews;
  std::deque<Ref<PopupView>> queuedPopupViews;
  std::deque<Routine> coroutinesAfterAllClosed;
};

// Passes the popups below its object to the popup manager as soon as that is ready.
class PopupsContainer : public Component {
 public:
  void OnFirstFrame() override;

 private:
  Routine HandOver();
};
