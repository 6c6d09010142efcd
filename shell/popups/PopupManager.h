#pragma once

#include <deque>
#include <map>
#include <typeindex>

#include "foundation/Waiting.h"
#include "shell/popups/PopupView.h"

// Keeps one popup of each class, opens and closes them, and holds back those that wait for a free screen.
//
// Who is open changes at once; what is seen follows in order, one opening or closing after the other.
class PopupManager : public Component {
 public:
  static inline Ref<PopupManager> instance;

  PopupManager() = default;
  PopupManager(const PopupManager&) = delete;

  Event<PopupView&> OnBeforeOpenPopup, OnOpenPopup, OnOpenPopupFinished;
  Event<PopupView&> OnBeforeClosePopup, OnClosePopup, OnClosePopupFinished;

  // Takes in the popups below its own object. Throws on a second call.
  void Initialize();
  bool initialized() const { return isInitialized; }
  // Takes in the popups of another scene. Wrong ones are logged and left out.
  void AddPopupsContainer(SceneObject& container);

  // Throws when it is open already.
  void OpenPopup(PopupView& popup);
  // `preOpenCallback` fills the popup before it is seen.
  template <class T>
  T& OpenPopup(const std::function<void(T&)>& preOpenCallback = nullptr) {
    T& popup = *GetPopupView<T>();
    if (preOpenCallback) preOpenCallback(popup);
    OpenPopup(static_cast<PopupView&>(popup));
    return popup;
  }
  // Throws when it is not open.
  void ClosePopup(PopupView& popup);
  template <class T>
  T& ClosePopup() {
    T& popup = *GetPopupView<T>();
    ClosePopup(static_cast<PopupView&>(popup));
    return popup;
  }
  // The one that an object belongs to.
  void ClosePopup(const SceneObject& partOfPopup);
  // Opens it when no other is open.
  template <class T>
  T& QueuePopup() {
    T& popup = *GetPopupView<T>();
    Queue(popup);
    return popup;
  }
  // Forgets those that wait, and closes all that are open, from the top.
  void CloseAllPopups();

  // Throws when there is none, unless `allowNull`.
  template <class T>
  T* GetPopupView(bool allowNull = false) const {
    return static_cast<T*>(Find(typeid(T), allowNull));
  }
  bool IsPopupOpen(const PopupView& popup) const;
  template <class T>
  bool IsPopupOpen() const {
    return IsPopupOpen(*GetPopupView<T>());
  }
  // Until it is no longer seen.
  bool IsPopupClosing(const PopupView& popup) const;

  // Ends when the popup is no longer open, or no longer seen.
  enum class WaitFor { Dismissed, Gone };
  template <class T>
  Routine OpenAndWaitForPopupCo(WaitFor end, std::function<void(T&)> onOpenCallback = nullptr) {
    PopupView& popup = OpenPopup<T>(onOpenCallback);
    co_await Until([&] { return !IsPopupOpen(popup); });
    if (end == WaitFor::Gone) co_await Until([&] { return !IsPopupClosing(popup); });
  }
  Routine WaitForNoPopupsOpenCo();
  // Runs when the next popup closes and leaves the screen free.
  void QueueCoroutineAfterAllClosed(Routine routine) { coroutinesAfterAllClosed.push_back(std::move(routine)); }

  int openPopupsCount() const { return int(openPopupViews.size()); }
  // One that only tells something leaves the screen free.
  bool hasOpenPopups() const { return !openPopupViews.empty() && !openPopupViews.back()->onlyTells(); }
  bool hasClosingPopups() const { return !closingPopupViews.empty(); }
  bool hasQueuedPopups() const { return !queuedPopupViews.empty(); }
  // None when none is open.
  PopupView* topmostPopupView() const { return openPopupViews.empty() ? nullptr : openPopupViews.back().Get(); }
  // The names of the classes, the topmost last.
  std::vector<std::string> openPopupNames() const;

  void OnCreate() override;
  // The key that leads back closes the topmost popup.
  void OnFrame() override;

 private:
  PopupView* Find(const std::type_info& type, bool allowNull) const;
  void Register(PopupView& popup, SceneObject& container);
  void Queue(PopupView& popup);
  Routine OpenCo(Ref<PopupView> popup);
  Routine CloseCo(Ref<PopupView> popup);
  void CheckInitialized() const;
  // Popups darken what lies behind them. Of several only the topmost does, or the screen would turn black.
  void DarkenOnce() const;

  bool isInitialized = false;
  Ref<CoroutineQueueComponent> coroutineQueueComponent;
  std::map<std::type_index, Ref<PopupView>> popupViewsByType;
  // The topmost is the last. Those that only tell something come first, though they are seen above the others.
  std::vector<Ref<PopupView>> openPopupViews;
  std::vector<Ref<PopupView>> closingPopupViews;
  std::deque<Ref<PopupView>> queuedPopupViews;
  std::deque<Routine> coroutinesAfterAllClosed;
};

// Hands the popups below its object to the popup manager, as soon as that is ready.
class PopupsContainer : public Component {
 public:
  void OnFirstFrame() override;

 private:
  Routine HandOver();
};
