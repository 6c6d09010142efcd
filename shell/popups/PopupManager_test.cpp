/*
 * Drives the popup manager in a headless app with three registered popups, and reads the outcome
 * from the names of the open popups, the exceptions and the logged errors. Calls change the list
 * of open popups at once, so the driver lets time pass where an animation or the queue has to
 * advance. Further cases cover badly built popups, a popup with its own Animator state, and the
 * loading covers.
 */
#include "shell/popups/PopupManager.h"

#include "engine/app/Driver.h"
#include "engine/ui/Canvas.h"
#include "shell/playtest/HeardErrors.h"
#include "shell/popups/LoaderView.h"
#include "toolkit/scene/Animator.h"

using testing::ElementsAre;
using testing::IsEmpty;

// Not in an anonymous namespace, as the manager uses the names of the classes.
struct FirstPopupView : PopupView {};
struct SecondPopupView : PopupView {};
struct ThirdPopupView : PopupView {};
struct StrangePopupView : PopupView {};
// Throws when Register activates it for the first time, so FailedToStart keeps it out of the
// manager.
struct BrokenPopupView : PopupView {
  void OnCreate() override { throw std::runtime_error("It has lost its text"); }
};

namespace {

class PopupManagerTest : public testing::Test {
 protected:
  // The popups have to be on the canvas before Initialize, which searches it just once.
  PopupManagerTest() {
    Add<FirstPopupView>("First", canvas);
    Add<SecondPopupView>("Second", canvas);
    Add<ThirdPopupView>("Third", canvas);
    manager.Initialize();
  }

  template <class T>
  static T& Add(const char* name, SceneObject& parent) {
    return AddElement(parent, name, Filling()).Add<T>();
  }
  std::vector<std::string> Open() const { return manager.openPopupNames(); }
  // Turns the exception into its message, so one comparison checks both that the call throws and
  // what it says.
  template <class Action>
  static std::string Complaint(Action action) {
    try {
      action();
    } catch (const std::exception& exception) {
      return exception.what();
    }
    return "";
  }

  // The order of these members matters: they are created from top to bottom, each from those above
  // it where needed, and destroyed in reverse, so `errors` outlives the app.
  HeardErrors errors;
  App app{{.headless = true}};
  Driver driver{app};
  SceneObject& canvas = AddCanvas(World::Get().AddObject("Root"), "Popups").Object();
  PopupManager& manager = canvas.Add<PopupManager>();
};

}  // namespace

TEST_F(PopupManagerTest, AQueuedPopupWaitsForAFreeScreen) {
  // Nothing is open yet, so this one opens at once. Only the third popup has to wait.
  manager.QueuePopup<FirstPopupView>();
  manager.OpenPopup<SecondPopupView>();
  manager.QueuePopup<ThirdPopupView>();
  bool isFree = false;
  // The flag is a parameter, not a capture: the lambda is gone after this statement, but the
  // coroutine keeps its parameters until it runs.
  manager.QueueCoroutineAfterAllClosed([](bool& reached) -> Routine {
    reached = true;
    co_return;
  }(isFree));
  EXPECT_THAT(Open(), ElementsAre("FirstPopupView", "SecondPopupView"));
  driver.Wait(2);
  // The second popup is still open, so the end of this animation starts neither the third popup
  // nor the routine.
  manager.ClosePopup<FirstPopupView>();
  driver.Wait(1);
  EXPECT_THAT(Open(), ElementsAre("SecondPopupView"));
  manager.ClosePopup(manager.GetPopupView<SecondPopupView>()->Object());
  driver.Wait(1);
  EXPECT_THAT(Open(), ElementsAre("ThirdPopupView"));
  // The queued popup took the free screen, so the routine has to wait for a later close.
  EXPECT_FALSE(isFree);

  manager.QueuePopup<FirstPopupView>();
  // Drops the first popup, which was queued behind the third, so that closing the third leaves the
  // screen free for the routine.
  manager.CloseAllPopups();
  EXPECT_TRUE(manager.hasClosingPopups());
  driver.Wait(2);
  EXPECT_THAT(Open(), IsEmpty());
  EXPECT_FALSE(manager.hasClosingPopups());
  EXPECT_TRUE(isFree);
}

TEST_F(PopupManagerTest, APopupThatIsStillClosingCanOpenAgain) {
  auto& popup = manager.OpenPopup<FirstPopupView>();
  driver.Wait(1);
  popup.Close();
  // The closing animation hasn't ended, so the popup is in both lists. CloseCo deactivates it,
  // then OpenCo activates it again.
  manager.OpenPopup(popup);
  EXPECT_TRUE(popup.isOpen() && popup.isClosing());
  driver.Wait(2);
  EXPECT_TRUE(popup.isOpen() && !popup.isClosing() && popup.Object().IsActive());
}

TEST_F(PopupManagerTest, MisuseIsToldToTheCaller) {
  auto& popup = manager.OpenPopup<FirstPopupView>();
  EXPECT_EQ(Complaint([&] { manager.OpenPopup(popup); }), "FirstPopupView already open!");
  EXPECT_EQ(Complaint([&] { manager.ClosePopup<SecondPopupView>(); }), "Second (SecondPopupView) not open!");
  EXPECT_EQ(Complaint([&] { manager.ClosePopup(canvas); }), "PopupView not found!");
  EXPECT_EQ(Complaint([&] { manager.OpenPopup<StrangePopupView>(); }), "Missing PopupView: StrangePopupView");
  EXPECT_EQ(Complaint([&] { manager.Initialize(); }), "Already initialized");
  EXPECT_EQ(manager.GetPopupView<StrangePopupView>(true), nullptr);
  // The new manager takes over PopupManager::instance in its OnCreate. It throws because its own
  // Initialize was never called.
  EXPECT_EQ(Complaint([&] { World::Get().AddObject("Other").Add<PopupManager>().GetPopupView<FirstPopupView>(); }),
            "Not initialized!");
}

TEST_F(PopupManagerTest, WronglyBuiltPopupsAreLeftOut) {
  SceneObject& scene = canvas.AddChild("Scene");
  Add<StrangePopupView>("Options", scene);
  Add<FirstPopupView>("First", scene);
  // The misnamed popup above was refused before it was stored, so its class is still free for this
  // one.
  auto& right = Add<StrangePopupView>("Strange", scene);
  Add<BrokenPopupView>("Broken", scene);
  manager.AddPopupsContainer(scene);
  errors.Expect("It has lost its text");
  EXPECT_EQ(manager.GetPopupView<BrokenPopupView>(true), nullptr);
  errors.Expect("Options is the wrong name for StrangePopupView");
  errors.Expect("Scene contains script FirstPopupView which is already registered by Popups");
  EXPECT_EQ(manager.GetPopupView<StrangePopupView>(), &right);
  EXPECT_EQ(right.Object().Parent(), &canvas);
}

TEST_F(PopupManagerTest, APopupMayBringItsOwnMovement) {
  auto& popup = *manager.GetPopupView<FirstPopupView>();
  // The usual opening would be over after about 0.5 s. This state takes 2 s instead, so the popup
  // is still opening after 1.5 s, but no longer after 2.5 s.
  popup.Object().Add<Animator>().AddState("Base Layer", "Unfold", {.seconds = 2, .apply = [](SceneObject&, float) {}});
  popup.openAnimationStateName = "Unfold";
  int taps = 0;
  auto& button = popup.Object().AddChild("Button").Add<BButton>();
  PopupView::AddPopupButtonListener(button.Object(), [&] { ++taps; });
  manager.OpenPopup(popup);
  driver.Wait(1.5);
  EXPECT_TRUE(popup.opening);
  driver.Wait(1);
  EXPECT_FALSE(popup.opening);
  button.Tap();
  EXPECT_EQ(taps, 1);
}

TEST_F(PopupManagerTest, TheJugglerIsAsQuickAfterAMonth) {
  LoadingCover& cover = AddLoadingCover(canvas);
  // This is 2,592,000 s, where neighbouring float values are 0.25 apart. Balls placed by such a
  // float would stand still for several frames at a time.
  Clock::Get().Advance(30 * 24 * 3600);
  driver.Wait(0.1);
  for (int frame = 0; frame < 60; ++frame) {
    Vec3 before = cover.balls[0]->LocalPosition();
    driver.Wait(0);
    EXPECT_FALSE(cover.balls[0]->LocalPosition() == before) << frame;
  }
}

TEST_F(PopupManagerTest, AnyObjectCanBeTheLoadingCover) {
  auto& loader = World::Get().AddObject("Loader").Add<LoaderView>();
  loader.loaderCover = AddElement(canvas, "Cover", Filling());
  loader.fadeDuration = 0.5f;
  loader.ShowCover(false);
  // Two calls in the same frame are executed one after the other.
  loader.FadeInCover();
  loader.FadeOutCover();
  // Each fade takes 0.5 s: 0.25 s is the middle of the fade in, 0.75 s the middle of the fade out,
  // and at 1.25 s both are over.
  driver.Wait(0.25);
  auto& group = *loader.loaderCover->Get<CanvasGroup>();
  EXPECT_NEAR(group.opacity, 0.5f, 0.1f);
  EXPECT_TRUE(group.catchesTouches);
  driver.Wait(0.5);
  EXPECT_NEAR(group.opacity, 0.5f, 0.15f);
  // Touches already pass through while the cover is still half visible.
  EXPECT_FALSE(group.catchesTouches);
  driver.Wait(0.5);
  EXPECT_FALSE(loader.loaderCover->IsActive());
  EXPECT_FALSE(loader.IsFading());
}
