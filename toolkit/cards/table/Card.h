#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/cards/CardInfo.h"

// One playing card on the table. It is told where it belongs and which side is up, and moves there from wherever it is
// at that moment. Places are in the table's space.
class Card : public Component {
 public:
  // Where a card lies when it is neither held nor moving.
  struct Rest {
    Vec2 place;
    // Cards with a higher order lie on top.
    int order = 0;
  };

  CardInfo info;
  // The length of every slide and turn, in seconds.
  float moveDuration = 0.2f;

  // The time between the starts of two dealt cards. Each becomes visible as soon as the previous one starts to move, so
  // that the place they come from is never empty.
  static constexpr float SECONDS_BETWEEN_DEALT = 1 / 60.f;
  // Takes the card off the table. When it is sent somewhere, it starts at `from`, after `delay` seconds.
  void Enter(Vec2 from, float delay);
  // Moves to another pile, or from the hand to its place. Meanwhile it is drawn with `flightOrder`, above all cards
  // that lie on the table.
  void FlyTo(Rest newRest, int flightOrder);
  void FlyBack(int flightOrder) { FlyTo(rest, flightOrder); }
  // Moves within its pile.
  void ShiftTo(Rest newRest);
  void Turn(bool faceUp) { revealed = faceUp; }

  // Lifts the card until it is told to fly somewhere.
  void Hold(Vec2 place, int order);
  // Shows that the card can't be moved.
  void Shake() { shaken = 0; }

  Vec2 Place() const;
  int Order() const { return group->order; }
  bool IsRevealed() const { return revealed; }
  bool IsHeld() const { return state == State::Held; }
  bool IsLanding() const { return state == State::Flying; }
  // Whether it will move far enough for a sound.
  bool HasFarToGo() const { return (rest.place - Place()).Length() > 0.5f; }
  // Whether it hides another card completely in this frame, lying or flying.
  bool Covers(const Card& other) const;
  void SetCovered(bool on);

  // Marks it as the card on which the held cards would land.
  void Highlight(bool on);
  // Makes it glow while a hint refers to it.
  void HighlightBorder(bool on);

  void OnFrame() override;

 private:
  enum class State { OffTable, Lying, Held, Flying };

  friend Card& AddCard(SceneObject& table, CardInfo info, float width);
  bool HasEntered() const { return state != State::OffTable && secondsToStart <= SECONDS_BETWEEN_DEALT; }
  void SetOff(Rest newRest);
  void Slide(float seconds);
  void Pose(float seconds);

  Ref<SortingGroup> group;
  // The body contains everything visible. It is lifted, turned and shaken, while the card's own object stays in its
  // place.
  Ref<SceneObject> body, front;
  Ref<Sprite> shadow, aura, back, frontSprite;

  State state = State::OffTable;
  Rest rest;
  Vec2 start;
  float secondsToStart = 0;
  bool revealed = false;
  // The progress of each animation, from 0 to 1.
  float slid = 1, turned = 0, lifted = 0, shaken = 1;
};

Card& AddCard(SceneObject& table, CardInfo info, float width);

// Fades the aura of a card or a pile in or out.
void Glow(Sprite& aura, bool on);
