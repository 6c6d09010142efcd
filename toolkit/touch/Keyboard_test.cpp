/*
 * Checks the layouts, callbacks and hints of a Keyboard that is built from bare scene objects. The
 * fixture makes three rows of blank keys, and each test calls Init first, which gives them their
 * letters. The clock stands still until a test advances it, so hints come at exact moments.
 */
#include "toolkit/touch/Keyboard.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/base/Platform.h"
#include "engine/core/World.h"
#include "foundation/Container.h"
#include "foundation/TestStore.h"
#include "foundation/User.h"

namespace {

class KeyboardTest : public testing::Test {
 protected:
  KeyboardTest() {
    Clock::Get().DriveByHand(NEVER);
    Container::instance().RegisterSingleton<User, VellumoUser>();
    SceneObject& object = World::Get().AddObject("keyboard");
    object.Add<RectPlace>();
    // The last row has 8 keys: 7 for letters, then the backspace, which must be the last key.
    for (int size : {10, 9, 8}) {
      SceneObject& row = AddElement(object, "row", {});
      for (int i = 0; i < size; ++i) {
        SceneObject& key = AddElement(row, "key", {});
        key.Add<BButton>();
        key.Add<KeyBase>();
        AddLabel(key, "letter", Filling(), "", {});
      }
    }
    keyboard = object.Add<Keyboard>();
  }
  // All tests share the world and the container, so anything left there would reach the next test.
  void TearDown() override {
    World::Get().Clear();
    Container::instance().Clear();
  }

  // Reads the scene and not `keys`, so it shows whether a key has really changed its row. The
  // backspace has no text and adds nothing.
  std::string Row(int row) const {
    std::string letters;
    for (const auto& key : keyboard->Object().Child(row).Children()) letters += key->Get<KeyBase>()->Text();
    return letters;
  }
  void Tap(char32_t letter) { keyboard->GetKey(letter)->Object().Get<BButton>()->Tap(); }

  TestStore store;
  FakePlatform platform;
  Ref<Keyboard> keyboard;
};

}  // namespace

TEST_F(KeyboardTest, KeysStandAsEachCountryKnowsThem) {
  keyboard->Init(Language::French, true, {});
  EXPECT_EQ(Row(0) + " " + Row(1) + " " + Row(2), "AZERTYUIOP QSDFGHJKLM WXCVBN");
  // M is already in the second row and must not be moved again. The German layout then has to
  // bring it back.
  keyboard->Reset(Language::French, true);
  EXPECT_EQ(Row(1), "QSDFGHJKLM");
  keyboard->Reset(Language::German, true);
  EXPECT_EQ(Row(0) + " " + Row(1) + " " + Row(2), "QWERTZUIOP ASDFGHJKL YXCVBNM");
  keyboard->Reset(Language::German, false);
  EXPECT_EQ(Row(2), "ZXCVBNM");
  EXPECT_EQ(keyboard->GetKey('1'), nullptr);
}

TEST_F(KeyboardTest, TellsOfEachTapOnceAlsoAfterRestarts) {
  std::string typed;
  keyboard->Init(Language::English, false,
                 {.onKeyTapped = [&](KeyBase& key) { typed += key.Text().empty() ? "<" : key.Text(); },
                  .onDisabledKeyTapped = [&](KeyBase&) { typed += "!"; }});
  // If this bound the callbacks a second time, a tap could be logged twice.
  keyboard->Reset(Language::English, false);
  Tap('h');
  Tap('I');
  keyboard->Keys().back()->Object().Get<BButton>()->Tap();
  EXPECT_EQ(typed, "HI<");
  EXPECT_EQ(platform.pulses, (std::vector{Pulse::KeyTap, Pulse::KeyTap, Pulse::Medium}));

  KeyBase& key = *keyboard->GetKey('h');
  key.SetBBInteractable(false);
  Tap('h');
  key.OnButtonClick();
  EXPECT_EQ(typed, "HI<!");
}

TEST_F(KeyboardTest, HintsLettersThatAreNotInTheWord) {
  keyboard->Init(Language::English, false, {});
  std::string hinted;
  auto hint = [&](KeyBase& key) { hinted += key.Text(); };
  SceneObject& parent = keyboard->Object();
  // A delay of 0.3 seconds and 3 times 0.5 make 1.8. With four letters it is 2.3.
  EXPECT_FLOAT_EQ(keyboard->GiveHints("Sphinx of black quartz judge", 3, hint, parent), 1.8f);
  auto pass = [](double seconds) {
    Clock::Get().Advance(seconds);
    World::Get().Frame();
  };
  pass(0);
  pass(0.25);
  EXPECT_EQ(hinted, "");
  pass(0.1);
  EXPECT_EQ(hinted.size(), 1);
  // The three hints are due at 0.3, 0.8 and 1.3 seconds, and this loop ends at 1.35.
  for (int i = 0; i < 10; ++i) pass(0.1);
  EXPECT_EQ(std::set(hinted.begin(), hinted.end()).size(), 3);
  EXPECT_EQ(hinted.find_first_not_of("MVWY"), hinted.npos) << hinted;

  // Only four letters are left, and hints of another language are not shown.
  EXPECT_FLOAT_EQ(keyboard->GiveHints("sphinx of black quartz judge", 9, hint, parent), 2.3f);
  keyboard->Reset(Language::German, false);
  hinted.clear();
  for (int i = 0; i < 30; ++i) pass(0.1);
  EXPECT_EQ(hinted, "");
}
