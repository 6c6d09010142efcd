/*
 * Opens pages in a headless app and checks what a user would see and tap. The fake platform
 * supplies the locale and records opened addresses. After opening a page, the tests let the driver
 * run briefly before they read the label.
 */
#include "foundation/views/WebViewHelper.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/app/Driver.h"
#include "engine/base/Platform.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

using testing::ElementsAre;

namespace {

class WebView : public testing::Test {
 protected:
  WebView() {
    // Centred at (375, -667) with half sizes 325 and 600, the rectangle begins 50 from the left
    // and 67 below the top.
    content = PlaceOf(AddElement(AddCanvas(World::Get().AddObject("root"), "canvas").Object(), "content",
                                 At(TOP_LEFT, {375, -667}, {650, 1200})));
  }

  FakePlatform platform;
  App app{{.headless = true}};
  Driver driver{app};
  Ref<RectPlace> content;
  WebViewHelper view;
};

}  // namespace

TEST_F(WebView, LinksLeadOutOfTheApp) {
  view.OpenWebView(*content, "app:terms");
  driver.Wait(0.1);
  // The address is in the last line of the page.
  auto* page = content->Object().GetInChildren<Label>();
  Rect box = page->Place().Box();
  // Lines are 38 high, so 20 above the lower edge is inside the last one.
  Vec2 pixel = WorldToPixel(page->Object(), page->Object().ToWorld({box.x + 200, box.y + 20}));
  EXPECT_EQ(page->LinkAt(pixel), "mailto:hello@example.com");
  // Taps count y from the top, hence the 1334 minus y. The second tap is 80 higher and misses the
  // link, so just one address is recorded.
  driver.Tap(Vec2{pixel.x, 1334 - pixel.y});
  driver.Tap(Vec2{pixel.x, 1334 - pixel.y - 80});
  EXPECT_THAT(platform.opened, ElementsAre("mailto:hello@example.com"));

  view.OpenWebView(*content, "https://example.com/terms");
  EXPECT_EQ(platform.opened.back(), "https://example.com/terms");
  view.Close();
  driver.Wait(0.1);
  EXPECT_EQ(content->Object().ChildCount(), 0);
}

TEST_F(WebView, ElementsHaveBoundsOnTheScreen) {
  World::Get().AddObject("camera").Add<Camera>();
  driver.Wait(0.1);
  Vec2 screen = Screen::Get().Size();
  float pixels = screen.x / 750;
  Rect bounds = WebViewHelper::GetRectTransformBounds(Camera::Main(), *content);
  EXPECT_NEAR(bounds.x, 50 * pixels, 0.1f);
  EXPECT_NEAR(bounds.Max().y, screen.y - 67 * pixels, 0.1f);
  EXPECT_EQ(WebViewHelper::GetPosition(nullptr, {3, 4, 5}), (Vec2{3, 4}));
}

TEST_F(WebView, PagesComeInTheLanguageOfTheDevice) {
  for (std::string page : {"app:terms", "app:privacy"}) {
    std::set<std::string> texts;
    for (const char* locale : {"en-US", "nl-NL", "", "de-AT", "fr-CA", "it", "es-MX", "pt-BR"}) {
      platform.locale = locale;
      view.OpenWebView(*content, page);
      driver.Wait(0.1);
      texts.insert(content->Object().GetInChildren<Label>()->PlainText());
    }
    // The eight locales give only six texts: the empty one falls back to the English that en-US
    // shows, and one more language has no text of its own.
    EXPECT_EQ(texts.size(), 6u);
  }
}
