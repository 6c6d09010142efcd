#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/core/World.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// The state of a finger or the pressed mouse in this frame. Positions are in pixels from the lower left of the play
// area.
struct Touch {
  int finger = 0;  // the lowest number that was free when it went down
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{};
  Vec2 movement{};  // since the previous frame
  // All positions since the previous frame, ending with the current one.
  std::vector<Vec2> path{};
  std::int64_t source = 0;

  // Where and when it went down, in real seconds.
  Vec2 start{};
  double startTime = 0;
  // It has moved farther than a resting finger would, or Hold has marked it.
  bool isUsed = false;
  // The filter accepted it only once it moved: it can drag and swipe, but not tap.
  bool isSwipe = false;

  bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

// The mouse or the first finger. In the frame in which it goes up, it still has its last position.
struct PrimaryPointer {
  Vec2 position;
  int finger = -1;
  bool isHeld = false;
  bool wentDown = false;
  bool wentUp = false;
};

// Letters and digits are represented by their lower-case characters: Key('a').
enum class Key : int { Backspace = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32, Left = 256, Right, Up, Down };

// Decides which touches and keys the player can't have meant for what is on the screen now. Those are ignored.
class InputFilter {
 public:
  virtual ~InputFilter() = default;
  enum class Answer { Yes, OnceItMoves, No };
  // Called once, when a finger or key goes down.
  virtual Answer Accepts(Vec2 touch) = 0;
  virtual bool Accepts(Key key) = 0;
};

// The state of fingers, mouse and keys, fixed for the length of a frame so that all readers see the same.
//
// Nothing is lost between two frames: a press and its release arrive in separate frames, however quick they were, and a
// key typed between two taps arrives after the end of the first tap and before the end of the second.
//
// A finger that has been down for a while without moving may be the thumb that holds the device, so it gives way to the
// next one: it is cancelled, and ignored until it is lifted. Code that lets a finger hold something prevents this with
// Hold.
class Input final : public FrameSystem {
 public:
  static Input& Get();

  // In the order in which they went down. A touch that is over is listed in exactly one frame.
  std::span<const Touch> Touches() const { return touches; }
  const PrimaryPointer& Primary() const { return primary; }

  // This finger presses, aims or carries something, so it doesn't give way to others. At the sides of the screen it
  // must also have moved, as resting thumbs lie there on whatever is below them.
  void Hold(int finger);

  // The right and the middle mouse button. They appear only here; all other code sees a mouse with one button.
  std::span<const Touch> SideButtons() const { return sideButtons; }
  // Whether a mouse was ever moved or pressed.
  bool HasMouse() const { return hasMouse; }

  // Whether the system or another finger has cancelled a touch in this frame. Don't treat that as a move of the player.
  bool TouchesWereCancelled() const;

  bool IsHeld(Key key) const;
  bool WentDown(Key key) const;
  // All keys that went down in this frame, in order.
  std::span<const Key> KeysDown() const { return keysDown; }
  // Call this after handling a key, so that code that runs later in the frame doesn't see it.
  void Take(Key key);
  // Notches of the mouse wheel in this frame; up and right are positive.
  Vec2 Wheel() const { return wheel; }

  InputFilter* filter = nullptr;

  // ---- Called for the system's events, by scripts and by tests; takes effect in the next frame ----

  static constexpr std::int64_t MOUSE = -1, RIGHT_BUTTON = -2, MIDDLE_BUTTON = -3;
  void Press(std::int64_t source, Vec2 position) { events.push_back({source, Event::Press, position}); }
  // The mouse can also move without being pressed.
  void Move(std::int64_t source, Vec2 position);
  void Release(std::int64_t source, Vec2 position) { events.push_back({source, Event::Release, position}); }
  // The system cancelled all touches. They neither tap nor drop anything.
  void CancelTouches();
  void KeyDown(Key key) { events.push_back({KEYBOARD, Event::Press, {}, key}); }
  void KeyUp(Key key) { events.push_back({KEYBOARD, Event::Release, {}, key}); }
  void TurnWheel(Vec2 notches) { wheelEvents += notches; }

  void ReadInput() override;
  // Resets everything for the next test.
  void Clear() { *this = {}; }

 private:
  static constexpr std::int64_t KEYBOARD = -4;
  struct Event {
    std::int64_t source;
    enum Kind { Press, Move, Release, Cancel } kind;
    Vec2 position;
    Key key{};
  };
  static bool IsSideButton(std::int64_t source) { return source == RIGHT_BUTTON || source == MIDDLE_BUTTON; }
  std::vector<Touch>& PressedLike(std::int64_t source) { return IsSideButton(source) ? sideButtons : touches; }
  // Returns false if the event must wait for the next frame.
  bool Apply(const Event& event);
  void ApplyKey(const Event& event);
  // Applies an event of a finger or button that is not in `touches` or `sideButtons` yet.
  bool ApplyToNew(const Event& event);
  void Begin(const Event& press);
  // Cancels resting fingers. Returns whether there were any.
  bool MakeWay();
  int FreeFinger() const;
  void UpdatePrimary();

  std::vector<Touch> touches, sideButtons;
  bool hasMouse = false;
  PrimaryPointer primary;
  std::vector<Event> events;
  // Presses that are ignored unless their finger moves.
  std::vector<Event> heldBack;

  std::vector<Key> keysHeld, keysDown;
  Vec2 wheel, wheelEvents;
};
