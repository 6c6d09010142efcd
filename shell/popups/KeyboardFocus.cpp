/*
 * Lets the keyboard move a ring over the buttons, sliders and links on the screen and use the one
 * it is on. Each frame, OnFrame first drops a focus that can no longer be used, then chooses a new
 * one if the keys are in use, and finally passes the pressed keys to OnKey. Nothing registers
 * itself: FindStops searches the scene anew for every move, and stops are matched by object and
 * link. `focus` is the state that the moves, Press and Draw share, and Focus is where it is set.
 */
#include "shell/popups/KeyboardFocus.h"

#include <map>
#include <numbers>

#include "engine/base/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/Slider.h"
#include "toolkit/look/PaperButton.h"
#include "toolkit/scene/AbstractHyperlinkHandler.h"

namespace {

using Stop = KeyboardFocus::Stop;

// In canvas units.
constexpr float RING = 5, RING_DISTANCE = 7.5f, CORNER = 32, KEY_CORNER = 12;
// How far the ring reaches below the box of a PaperButton.
constexpr float CARDBOARD = 8;
// Buttons that are wider than this are backdrops, which close something when they are tapped.
constexpr float LARGEST_BUTTON = 700;
// The distance between the points at which a text is searched for links. It must be smaller than
// the links, or one could lie between two points.
constexpr float LINK_PROBE = 8;
// How much of a list stays visible above and below the ring.
constexpr float LIST_MARGIN = 150;
constexpr float WHEEL_NOTCHES = 2;
// Enter only presses a DeliberateAnswer if the ring has been on it for SECONDS_TO_MEAN_IT, and no letter has been typed
// for SECONDS_AFTER_TYPING, as the player may be typing something that is meant for another window.
constexpr double SECONDS_TO_MEAN_IT = 0.4, SECONDS_AFTER_TYPING = 5;

// Pixels are the common space in which objects with different parents and scales are compared.
Vec2 PixelOf(const SceneObject& object, Vec2 local) { return WorldToPixel(object, object.ToWorld({local.x, local.y})); }

Vec2 MiddleOf(const Stop& stop) { return PixelOf(*stop.object, stop.box.Center()); }

SceneObject* TopmostAt(Vec2 pixel) {
  std::vector<SceneObject*> objects = EventSystem::Get().ObjectsUnder(pixel);
  return objects.empty() ? nullptr : objects.front();
}

// Whether nothing covers the object. If it is in a list, only the list must be uncovered, as the object can be scrolled
// into view.
bool IsUncovered(const SceneObject& object) {
  if (!object.IsActive() || !object.Get<RectPlace>()) return false;
  const auto* list = object.GetInParents<ScrollView>();
  const SceneObject& seen = list ? list->Object() : object;
  // Only the middle is tested, so something that overlaps just an edge does not count as a cover.
  const SceneObject* top = TopmostAt(PixelOf(seen, PlaceOf(seen).Box().Center()));
  // The topmost object may be a child, such as the label of a button.
  return top && top->IsWithin(seen);
}

bool CanBeUsed(const SceneObject& object) {
  const auto* button = object.Get<BButton>();
  return IsUncovered(object) && (!button || button->IsInteractable());
}

bool IsGameInFront() { return KeyboardFocus::seenWhilePlaying && IsUncovered(*KeyboardFocus::seenWhilePlaying); }

// A label only tells which link is at a point, so its whole box is probed in a grid. Hits at x 16,
// 24 and 32 in the rows 8 and 16 give a box at (16, 8) that is 16 wide and 8 high. A link that is
// broken over two lines gets one box around both parts.
std::map<std::string, Rect> FindLinks(const Label& label) {
  std::map<std::string, Rect> links;
  Rect box = label.LocalBox();
  for (float y = box.y; y < box.Max().y; y += LINK_PROBE) {
    for (float x = box.x; x < box.Max().x; x += LINK_PROBE) {
      std::string link = label.LinkAt(PixelOf(label.Object(), {x, y}));
      if (link.empty()) continue;
      Rect& found = links.try_emplace(link, Rect{x, y, 0, 0}).first->second;
      float left = std::min(found.x, x), right = std::max(found.Max().x, x);
      // The rows are probed with rising y, so found.y is already the lowest and only the height
      // grows.
      found = {left, found.y, right - left, y - found.y};
    }
  }
  return links;
}

// In reading order.
std::vector<Stop> FindStops() {
  std::vector<Stop> stops;
  auto add = [&](SceneObject& object) {
    if (!CanBeUsed(object) || PlaceOf(object).Size().x > LARGEST_BUTTON) return;
    stops.push_back({object, PlaceOf(object).Box()});
  };
  for (BButton* button : World::Get().FindAll<BButton>()) add(button->Object());
  for (Slider* slider : World::Get().FindAll<Slider>()) add(slider->Object());
  for (auto* handler : World::Get().FindAll<AbstractHyperlinkHandler>()) {
    SceneObject& text = handler->Object();
    if (!CanBeUsed(text)) continue;
    for (const auto& [link, box] : FindLinks(*text.Get<Label>())) stops.push_back({text, box, link});
  }
  std::ranges::stable_sort(stops, {}, [](const Stop& stop) {
    Vec2 middle = MiddleOf(stop);
    // y grows upwards, hence the minus. Rounding keeps a row together: middles at 400.3 and 399.8
    // both become 400, and x decides.
    return std::pair(-std::lround(middle.y), middle.x);
  });
  return stops;
}

// Whether it is not scrolled out of view.
bool IsInView(const Stop& stop) {
  const auto* list = stop.object->GetInParents<ScrollView>();
  return !list || PlaceOf(list->Object()).Box().Contains(PixelToLocal(list->Object(), MiddleOf(stop)));
}

// The main button is the most important, followed by the widest cardboard button.
std::pair<bool, float> Importance(const Stop& stop) {
  const auto* look = stop.object->Get<PaperButton>();
  if (!look || !look->label) return {look && look->face->color == Look::PRIMARY, 0.f};
  // The colour is compared before the width, so a main button 300 wide beats another that is 506
  // wide.
  return {look->face->color == Look::PRIMARY, stop.box.width};
}

// Whether it is the main button of a popup.
bool IsMainButton(const Stop& stop) {
  const auto* look = stop.object->Get<PaperButton>();
  // Less strict than Importance: any labelled button counts unless its face is SAND.
  return look && look->label && look->face->color != Look::SAND;
}

std::optional<Vec2> DirectionOf(Key key) {
  if (key == Key::Left || key == Key::Right) return Vec2{key == Key::Left ? -1.f : 1.f, 0};
  if (key == Key::Up || key == Key::Down) return Vec2{0, key == Key::Down ? -1.f : 1.f};
  return std::nullopt;
}

// For long texts, which contain nothing to focus.
void ScrollWhatIsInFront(Vec2 direction) {
  SceneObject* top = TopmostInTheMiddle();
  if (auto* list = top ? top->GetInParents<ScrollView>() : nullptr) list->OnWheel(direction * WHEEL_NOTCHES);
}

}  // namespace

SceneObject* TopmostInTheMiddle() { return TopmostAt(Screen::Get().Size() / 2); }

void KeyboardFocus::OnFrame() {
  if (!Input::Get().Touches().empty()) keysLead = false;
  // Checked in every frame, as a popup may have closed or covered the object since the last one.
  if (!keysLead || !Focused() || !CanBeUsed(*Focused())) focus.reset();
  if (keysLead && !focus && !IsGameInFront()) FocusFirstChoice();
  auto keys = Input::Get().KeysDown();
  // Loops over a copy, because OnKey takes keys out of the input.
  for (Key key : std::vector(keys.begin(), keys.end())) OnKey(key);
}

void KeyboardFocus::OnKey(Key key) {
  std::optional<Vec2> direction = DirectionOf(key);
  bool presses = key == Key::Enter || key == Key::Space;
  // Left to whoever closes popups. It returns before typeTime is set, so Escape does not count as
  // typing.
  if (key == Key::Escape) return;
  if (key != Key::Tab && !direction && !presses) {
    typeTime = Clock::Get().FrameRealTime();
    // The letter is for the game, and so is the Enter that follows.
    if (IsGameInFront()) focus.reset();
    return;
  }
  // The key is not taken, so the game still receives it.
  if (!Focused() && key != Key::Tab && IsGameInFront()) return;
  Input::Get().Take(key);
  if (!Focused()) {
    keysLead = true;
    FocusFirstChoice();
    // While the ring is hidden, a key only brings it up. Enter and Space go on to press, but only
    // if the ring has landed on a main button. After this line there is a focus.
    if (!presses || !focus || !IsMainButton(*focus)) return;
  }
  if (presses) return Press();
  if (!direction) return FocusNext();
  auto* slider = Focused()->Get<Slider>();
  // Up and down are not used by a slider, so they move on from it.
  if (slider && direction->x != 0) return slider->SetValue(slider->Value() + direction->x * slider->keyStep);
  FocusTowards(*direction);
}

void KeyboardFocus::FocusFirstChoice() {
  std::vector<Stop> stops = FindStops();
  // A DeliberateAnswer does not get the ring by itself; the player has to move there.
  std::erase_if(stops, [](const Stop& stop) { return !IsInView(stop) || stop.object->Get<DeliberateAnswer>(); });
  if (stops.empty()) return;
  auto known = lastInList ? std::ranges::find(stops, *lastInList) : stops.end();
  // Of equally important stops, the first in reading order is taken.
  Focus(known != stops.end() ? *known : *std::ranges::max_element(stops, {}, Importance));
}

void KeyboardFocus::FocusNext() {
  std::vector<Stop> stops = FindStops();
  auto next = std::ranges::find(stops, *focus);
  // If the focused stop has vanished, this fails just as it does after the last one.
  if (next != stops.end() && ++next != stops.end()) return Focus(*next);
  // After the last stop, a game gets the keys back.
  focus.reset();
  if (!stops.empty() && !IsGameInFront()) Focus(stops.front());
}

void KeyboardFocus::FocusTowards(Vec2 direction) {
  std::optional<Stop> nearest;
  float shortest = 0;
  for (const Stop& stop : FindStops()) {
    Vec2 way = MiddleOf(stop) - MiddleOf(*focus);
    // Splits the way into the part along the direction and the part across it.
    float ahead = way.Dot(direction), aside = (way - direction * ahead).Length();
    // The minimum of one pixel leaves out the focused stop itself. Left and right accept only what
    // is less than 45 degrees off; up and down accept any sideways distance, so that rows of
    // different layout can be reached.
    bool isThatWay = ahead > 1 && (direction.x == 0 || aside < ahead);
    // Sideways distance counts half: 100 ahead and 40 aside make 120, so a stop 110 straight ahead
    // is nearer.
    float length = ahead + aside / 2;
    if (!isThatWay || (nearest && length >= shortest)) continue;
    nearest = stop;
    shortest = length;
  }
  nearest ? Focus(*nearest) : ScrollWhatIsInFront(direction);
}

void KeyboardFocus::Focus(const Stop& stop) {
  focus = stop;
  // Starts the waiting time of a DeliberateAnswer again with every move.
  focusTime = Clock::Get().FrameRealTime();
  auto* list = stop.object->GetInParents<ScrollView>();
  if (!list) return;
  lastInList = stop;
  // Negative insets make this helper larger than the stop by LIST_MARGIN above and below, so the
  // list reveals some of its surroundings too. It is needed only for that call.
  SceneObject& around = AddElement(*stop.object, "Around", Filling({.top = -LIST_MARGIN, .bottom = -LIST_MARGIN}));
  list->Reveal(PlaceOf(around));
  around.DestroyNow();
}

void KeyboardFocus::Press() const {
  double now = Clock::Get().FrameRealTime();
  bool isMeant = now - focusTime > SECONDS_TO_MEAN_IT && now - typeTime > SECONDS_AFTER_TYPING;
  // After 0.3 seconds on such an answer Enter does nothing; other buttons react at once.
  if (Focused()->Get<DeliberateAnswer>() && !isMeant) return;
  if (auto* button = Focused()->Get<BButton>()) return button->Tap();
  if (auto* links = Focused()->Get<AbstractHyperlinkHandler>()) links->OnLinkIDClick(focus->link);
}

void KeyboardFocus::Draw(Painter& painter) const {
  if (!Focused() || !Focused()->IsActive()) return;
  const auto* paper = Focused()->Get<PaperButton>();
  const auto* slider = Focused()->Get<Slider>();
  // On a slider the ring surrounds only the handle, and so moves with the value.
  const SceneObject& ringed = slider ? slider->handle->Object() : *Focused();
  Rect box = slider ? slider->handle->Box() : focus->box;
  auto own = [&](Vec2 corner) { return PixelToLocal(Object(), PixelOf(ringed, corner)); };
  Vec2 min = own({box.x, box.y - (paper ? CARDBOARD : 0)}), max = own(box.Max());
  float half = std::min(max.x - min.x, max.y - min.y) / 2;
  bool isKey = paper && paper->GetShape() == PaperButton::Shape::Key;
  // A corner may not exceed half the shorter side, or the arcs would overlap. For a box of 200 by
  // 100, a key gets 12, other paper buttons 50 and a plain button 32.
  float corner = isKey ? KEY_CORNER : paper || slider ? half : std::min(half, CORNER);

  constexpr int STEPS = 10;
  std::vector<Vec2> points;
  for (int quarter = 0; quarter < 4; ++quarter) {
    // The corners follow each other counterclockwise from the top right: 0 and 3 are on the right,
    // 0 and 1 at the top.
    Vec2 middle{quarter % 3 == 0 ? max.x - corner : min.x + corner, quarter < 2 ? max.y - corner : min.y + corner};
    for (int step = 0; step <= STEPS; ++step) {
      float angle = (float(quarter) + float(step) / STEPS) * std::numbers::pi_v<float> / 2;
      // The arcs keep the centres of the corners and only get a larger radius, so the gap is the
      // same all around.
      points.push_back(middle + Vec2{std::cos(angle), std::sin(angle)} * (corner + RING_DISTANCE));
    }
  }
  // Closes the outline by returning to its first point.
  points.push_back(points.front());
  painter.DrawLine(points, RING, Look::SELECTED);
}
