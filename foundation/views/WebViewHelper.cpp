/*
 * Shows a page as one label in a scroll view. Text for "app:" addresses is loaded from the
 * resources, while other addresses go to the browser and leave only a link to show. Both kinds
 * pass through ToMarks, which turns the page's notation into the label's marks, and a click on a
 * link then travels from the label's object through Page to ApplicationUtil.
 */
#include "foundation/views/WebViewHelper.h"

#include "engine/base/Platform.h"
#include "engine/base/Resources.h"
#include "engine/base/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "foundation/ApplicationUtil.h"
#include "foundation/Log.h"

namespace {

constexpr TextStyle TEXT{.size = 28, .lineHeight = 38, .align = TextAlign::Left, .anchor = TextAnchor::Top};
constexpr std::string_view HEADING_BEGIN = "<size=125%><b>", HEADING_END = "</b></size>";
constexpr std::string_view LINK_BEGIN = "<color=#1B66AE><link=", LINK_END = "</link></color>";
constexpr std::string_view APP_SCHEME = "app:";

class Page : public Component, public ClickHandler {
 public:
  void OnClick(PointerEvent& event) override {
    // Page sits on the same object as the label. Beside a link, the result is empty and the click
    // does nothing.
    std::string link = Object().Get<Label>()->LinkAt(event.position);
    if (!link.empty()) ApplicationUtil::OpenURL(link);
  }
};

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // The search goes on behind the inserted text. LINK_BEGIN itself contains "<link=", which would
  // otherwise be found again forever.
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

// Each line of the files is a paragraph. "# " starts a heading, and <link=address>words</link> is a link.
std::string ToMarks(std::string_view page) {
  std::string marked;
  for (std::string_view line : Split(Trim(page), '\n')) {
    if (!marked.empty()) marked += '\n';
    if (line.starts_with("# ")) {
      marked.append(HEADING_BEGIN).append(line.substr(2)).append(HEADING_END);
    } else {
      marked.append(line);
    }
  }
  // Done on the joined text, so links inside headings are converted as well.
  ReplaceAll(marked, "<link=", LINK_BEGIN);
  ReplaceAll(marked, "</link>", LINK_END);
  return marked;
}

std::string LoadPage(const std::string& name) {
  // "de-AT" looks for the page ending in ".de" first, then for the English one.
  for (const std::string& language : {Platform::Get().Locale().substr(0, 2), std::string("en")}) {
    if (auto page = Resources::Load("texts/" + name + "." + language)) return ToMarks(*page);
  }
  Log::Error("There is no page " + name);
  return "";
}

}  // namespace

void WebViewHelper::OpenWebView(const RectPlace& content, const std::string& url) {
  // At most one view exists at a time; Close does nothing if there is none.
  Close();
  Log::Info("WebView opening");
  std::string text;
  if (url.starts_with(APP_SCHEME)) {
    text = LoadPage(url.substr(APP_SCHEME.size()));
  } else {
    ApplicationUtil::OpenURL(url);
    text = ToMarks("<link=" + url + ">" + url + "</link>");
  }

  ScrollView& view = AddScrollView(content.Object(), "WebView", Filling());
  webView = view.Object();
  view.content->Object().Add<ColumnLayout>(LineSettings{.padding = {.right = BESIDE_TEXT}, .width = Share::Equal});
  view.content->FitToContent(false, true);
  Label& page = AddLabel(view.content->Object(), "Page", {}, std::move(text), TEXT);
  page.Place().FitToContent(false, true);
  page.catchesTouches = true;
  page.Object().Add<Page>();
  Log::Info("WebView LoadURL started");
}

void WebViewHelper::Close() {
  if (!webView) return;
  webView->Destroy();
  webView = nullptr;
  Log::Info("WebView destroyed");
}

Rect WebViewHelper::GetRectTransformBounds(const Camera* camera, const RectPlace& transform) {
  auto corners = transform.WorldCorners();
  Vec2 first = GetPosition(camera, corners[0]);
  // Starts at a corner, as a box starting at zero would always include the origin. Any corner can
  // be an extreme if the element is rotated.
  Bounds bounds{first, first};
  for (Vec3 corner : corners) bounds.Include(GetPosition(camera, corner));
  return Rect::Between(bounds.min.XY(), bounds.max.XY());
}
