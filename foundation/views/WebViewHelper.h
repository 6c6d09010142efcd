#pragma once

#include <string>

#include "engine/draw/Camera.h"
#include "engine/ui/RectPlace.h"

// Shows a longer text, such as the privacy policy, over a rectangle of the interface. Links in it lead out of the app.
class WebViewHelper {
 public:
  // "app:privacy" is the app's own text of that name, in the language of the device. A page of the web opens in the
  // browser, and the rectangle says so.
  void OpenWebView(const RectPlace& content, const std::string& url);
  void Close();

  // Stays free to the right of the text, for a scroll bar.
  static constexpr float BESIDE_TEXT = 28;

  // The upright box around an element, in pixels of the screen. Without a camera the element's world is the screen.
  static Rect GetRectTransformBounds(const Camera* camera, const RectPlace& transform);
  static Vec2 GetPosition(const Camera* camera, Vec3 position) {
    return camera ? camera->WorldToPixel(position).XY() : position.XY();
  }

 private:
  Ref<SceneObject> webView;
};
