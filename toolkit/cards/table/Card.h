#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/cards/CardInfo.h"

// One playing card on the table. It is told where it belongs and which side is up, and gets there by itself, from
// wherever it is at that moment. Places are those of its table.
class Card : public Component {
 public:
  // Where a card lies when it is left alone.
  struct Rest {
    Vec2 place;
    // Higher ones lie on top.
    int order = 0;
  };

  CardInfo info;
  // Of every slide and turn, in seconds.
  float moveDuration = 0.2f;

  // Each dealt card is seen from when the one before it sets off, so that the place they come from is never empty.
  static constexpr float SECONDS_BETWEEN_DEALT = 1 / 60.f;
  // Off the table until it is sent somewhere; then it sets off from here, after so many seconds.
  void Enter(Vec2 from, float delay);
  // To another pile, or out of the hand: it flies over all that lies, at this order.
  void FlyTo(Rest newRest, int flightOrder);
  void FlyBack(int flightOrder) { FlyTo(rest, flightOrder); }
  // Moves within its pile.
  void ShiftTo(Rest newRest);
  void Turn(bool faceUp) { revealed = faceUp; }

  // Lifted, until it flies somewhere.
  void Hold(Vec2 place, int order);
  // It has nowhere to go.
  void Shake() { shaken = 0; }

  Vec2 Place() const;
  int Order() const { return group->order; }
  bool IsRevealed() const { return revealed; }
  bool IsHeld() const { return state == State::Held; }
  bool IsLanding() const { return state == State::Flying; }
  // Whether its way is worth hearing.
  bool HasFarToGo() const { return (rest.place - Place()).Length() > 0.5f; }
  // Whether it hides all of another card in this frame, lying or flying.
  bool Covers(const Card& other) const;
  void SetCovered(bool on);

  // Marks it as what the held cards would land on.
  void Highlight(bool on);
  // Makes it glow, while a hint speaks of it.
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
  // All that is seen. It lifts, turns and shakes while the card stays in its place.
  Ref<SceneObject> body, front;
  Ref<Sprite> shadow, aura, back, frontSprite;

  State state = State::OffTable;
  Rest rest;
  Vec2 start;
  float secondsToStart = 0;
  bool revealed = false;
  // Each goes from 0 to 1.
  float slid = 1, turned = 0, lifted = 0, shaken = 1;
};

Card& AddCard(SceneObject& table, CardInfo info, float width);

// Fades the aura of a card or a pile in or out.
void Glow(Sprite& aura, bool on);
