#pragma once

#include <string>

#include "engine/draw/Camera.h"
#include "engine/ui/RectPlace.h"

// Shows a longer text, such as the privacy policy, in a rectangle of the interface. Its links open outside the app.
class WebViewHelper {
 public:
  // "app:privacy" is the app's own text with that name, in the language of the device or else in English. Web pages
  // open in the browser, and the rectangle shows a link to them.
  void OpenWebView(const RectPlace& content, const std::string& url);
  void Close();

  // The space to the right of the text, for a scroll bar.
  static constexpr float BESIDE_TEXT = 28;

  // The bounding box of an element, in pixels of the screen. Without a camera, world coordinates are screen
  // coordinates.
  static Rect GetRectTransformBounds(const Camera* camera, const RectPlace& transform);
  static Vec2 GetPosition(const Camera* camera, Vec3 position) {
    return camera ? camera->WorldToPixel(position).XY() : position.XY();
  }

 private:
  Ref<SceneObject> webView;
};
