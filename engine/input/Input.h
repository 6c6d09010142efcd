#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Math.h"
#include "engine/core/World.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

// A finger, or the pressed mouse, as it is in this frame. Positions are pixels of the play area from its lower left.
struct Touch {
  int finger = 0;  // the lowest number that was free when it went down
  TouchPhase phase = TouchPhase::Began;
  Vec2 position{};
  Vec2 movement{};  // since the frame before
  // Every place on that way, up to its position.
  std::vector<Vec2> path{};
  std::int64_t source = 0;

  // Where it went down, and when: in real seconds.
  Vec2 start{};
  double startTime = 0;
  // It has moved since, or somebody holds on to it.
  bool isUsed = false;
  // It was held back until it moved: it may drag and swipe, but it taps nothing.
  bool isSwipe = false;

  bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled; }
};

// The mouse, or the first finger where there is none. In the frame in which it goes up it keeps its last position.
struct PrimaryPointer {
  Vec2 position;
  int finger = -1;
  bool isHeld = false;
  bool wentDown = false;
  bool wentUp = false;
};

// Letters and digits are their own lower-case characters: Key('a').
enum class Key : int { Backspace = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32, Left = 256, Right, Up, Down };

// Says which fingers and keys the player can't have meant for what is there now. Nobody hears of those.
class InputFilter {
 public:
  virtual ~InputFilter() = default;
  enum class Answer { Yes, OnceItMoves, No };
  // Asked once, when it goes down.
  virtual Answer Accepts(Vec2 touch) = 0;
  virtual bool Accepts(Key key) = 0;
};

// What fingers, mouse and keys do, frozen for the length of a frame so that all readers see the same.
//
// Nothing is lost between two frames: a press and its release follow each other in two frames, however quick they were,
// and what is typed between two taps stays between them.
//
// A finger that has only rested since it went down may be the thumb that holds the device, so it gives way to the next
// one: it is cancelled, and means nothing until it is lifted. Who has something in that finger says so with Hold.
class Input final : public FrameSystem {
 public:
  static Input& Get();

  // In the order in which they went down. One that is over stays for exactly one frame.
  std::span<const Touch> Touches() const { return touches; }
  const PrimaryPointer& Primary() const { return primary; }

  // This finger presses, aims or carries something, and gives way to no other. At the sides of the screen it must also
  // have moved, as thumbs lie there on whatever there is.
  void Hold(int finger);

  // The right and the middle mouse button, for who asks for them: to all others a mouse has one button.
  std::span<const Touch> SideButtons() const { return sideButtons; }
  // Whether one was ever moved or pressed.
  bool HasMouse() const { return hasMouse; }

  // In this frame the system or the next finger has taken one away: that is no move of the player.
  bool TouchesWereCancelled() const;

  bool IsHeld(Key key) const;
  bool WentDown(Key key) const;
  // All keys that went down in this frame, in their order.
  std::span<const Key> KeysDown() const { return keysDown; }
  // Whoever has used a key keeps it from those whose turn comes later in the frame.
  void Take(Key key);
  // Notches of the mouse wheel in this frame; up and right are positive.
  Vec2 Wheel() const { return wheel; }

  InputFilter* filter = nullptr;

  // ---- Fed by the window, by scripts and by tests; seen from the next frame on ----

  static constexpr std::int64_t MOUSE = -1, RIGHT_BUTTON = -2, MIDDLE_BUTTON = -3;
  void Press(std::int64_t source, Vec2 position) { events.push_back({source, Event::Press, position}); }
  // The mouse also moves without being pressed.
  void Move(std::int64_t source, Vec2 position);
  void Release(std::int64_t source, Vec2 position) { events.push_back({source, Event::Release, position}); }
  // The system took all touches away: they neither tap nor drop anything.
  void CancelTouches();
  void KeyDown(Key key) { events.push_back({KEYBOARD, Event::Press, {}, key}); }
  void KeyUp(Key key) { events.push_back({KEYBOARD, Event::Release, {}, key}); }
  void TurnWheel(Vec2 notches) { wheelEvents += notches; }

  void ReadInput() override;
  // Forgets everything, for the next test.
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
  // False when the event must wait for the next frame.
  bool Apply(const Event& event);
  void ApplyKey(const Event& event);
  // Of a finger or button that nobody hears of yet.
  bool ApplyToNew(const Event& event);
  void Begin(const Event& press);
  // Whether any finger had to go.
  bool MakeWay();
  int FreeFinger() const;
  void UpdatePrimary();

  std::vector<Touch> touches, sideButtons;
  bool hasMouse = false;
  PrimaryPointer primary;
  std::vector<Event> events;
  // Presses that mean nothing unless their finger moves.
  std::vector<Event> heldBack;

  std::vector<Key> keysHeld, keysDown;
  Vec2 wheel, wheelEvents;
};
