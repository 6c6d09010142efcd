/*
 * Animates a card with four separate progress values for sliding, turning, lifting and shaking,
 * which OnFrame advances toward their targets. The commands mostly set the state and those
 * targets, so a new one can take over in the middle of a movement. Slide moves the card's own
 * object, and Pose changes the body inside it.
 */
#include "toolkit/cards/table/Card.h"

#include "BrenvikFramework/BrenvikTween.h"
#include "toolkit/cards/table/CardArt.h"
#include "toolkit/look/Motion.h"

namespace {

constexpr float LIFT_SECONDS = 0.1f, LIFTED_SCALE = 1.06f;
constexpr float SHAKE_SECONDS = 0.28f, SHAKES = 3;
// In the card's own units, in which it is 2.5 wide.
constexpr float SHAKE_REACH = 0.2f;
constexpr Vec2 LIFTED_SHADOW{0, -0.24f};

constexpr Color HIGHLIGHT = Hex(0xFFE7AE);
constexpr float GLOW_IN_SECONDS = 0.5f, GLOW_OUT_DELAY = 0.15f, GLOW_OUT_SECONDS = 0.65f;

constexpr float PI = std::numbers::pi_v<float>;

// Never overshoots but ends exactly on the target, which the comparisons with 0 and 1 elsewhere
// rely on: from 0.9 toward 1 with a step of 0.25 gives 1.
float Approach(float value, float target, float step) { return std::clamp(target, value - step, value + step); }

}  // namespace

void Card::Enter(Vec2 from, float delay) {
  Object().SetLocalPosition(from);
  body->SetActive(false);
  state = State::OffTable;
  // OnFrame ignores cards that are off the table, so this delay only starts to run once FlyTo or
  // Hold has changed the state.
  secondsToStart = delay;
  revealed = false;
  turned = 0;
  front->SetActive(false);
  back->Object().SetActive(true);
}

void Card::FlyTo(Rest newRest, int flightOrder) {
  state = State::Flying;
  group->order = flightOrder;
  SetOff(newRest);
}

// A card that is held or flying keeps its drawing order, and takes the new one when it lands. The
// rest is stored even if only the order differs, because Slide and FlyBack read it later.
void Card::ShiftTo(Rest newRest) {
  if (state == State::Lying) group->order = newRest.order;
  if (newRest.place != rest.place) SetOff(newRest);
  rest = newRest;
}

void Card::SetOff(Rest newRest) {
  rest = newRest;
  start = Place();
  slid = 0;
}

void Card::Hold(Vec2 place, int order) {
  state = State::Held;
  group->order = order;
  Object().SetLocalPosition(place);
}

Vec2 Card::Place() const { return Object().LocalPosition().XY(); }

bool Card::Covers(const Card& other) const {
  // A card in the middle of a turn is narrower, so it hides the other one only if both have turned
  // equally far.
  bool isAsWide = turned == float(revealed) || turned == other.turned;
  return HasEntered() && lifted == 0 && shaken == 1 && isAsWide && other.Place() == Place() && Order() > other.Order();
}

// Must also be called for cards that cover nothing: Enter hides the body, and this is what shows
// it again.
void Card::SetCovered(bool on) { body->SetActive(!on && HasEntered()); }

void Card::Highlight(bool on) { frontSprite->color = on ? HIGHLIGHT : Color(); }

void Card::HighlightBorder(bool on) { Glow(*aura, on); }

void Card::OnFrame() {
  float seconds = Clock::Get().DeltaTime();
  if (state == State::OffTable) return;
  if (secondsToStart > 0) {
    secondsToStart -= seconds;
    return;
  }
  if (!IsHeld() && slid < 1) Slide(seconds);
  if (turned != float(revealed) || IsHeld() || lifted > 0 || shaken < 1) Pose(seconds);
}

void Card::Slide(float seconds) {
  slid = Approach(slid, 1, seconds / moveDuration);
  // The last step uses the exact place, not an interpolated one, because Covers compares places
  // for equality.
  Object().SetLocalPosition(slid < 1 ? Lerp(start, rest.place, Look::Out().Evaluate(slid)) : rest.place);
  if (slid < 1) return;
  state = State::Lying;
  group->order = rest.order;
}

void Card::Pose(float seconds) {
  turned = Approach(turned, float(revealed), seconds / moveDuration);
  lifted = Approach(lifted, float(IsHeld()), seconds / (IsHeld() ? LIFT_SECONDS : moveDuration));
  shaken = Approach(shaken, 1, seconds / SHAKE_SECONDS);

  // A turning card rises as well, highest when it is edge-on: turned 0.25 gives a height of 0.5,
  // turned 0.5 gives 1.
  float height = std::max(lifted, 1 - std::abs(2 * turned - 1));
  float scale = Lerp(1, LIFTED_SCALE, height);
  body->SetLocalScale({scale * std::abs(std::cos(turned * PI)), scale, 1});
  body->SetLocalPosition({SHAKE_REACH * (1 - shaken) * std::sin(shaken * SHAKES * 2 * PI), 0});
  shadow->Object().SetLocalPosition(LIFTED_SHADOW * height);
  front->SetActive(turned > 0.5f);
  back->Object().SetActive(turned <= 0.5f);
}

Card& AddCard(SceneObject& table, CardInfo info, float width) {
  using namespace CardArt;
  SceneObject& object = table.AddChild(info.ToString());
  // The body is 2.5 units wide, so a width of 0.6 needs a scale of 0.24.
  object.SetLocalScale(width / SIZE.x * Sprite::UNITS_PER_WORLD_UNIT);
  auto& card = object.Add<Card>();
  card.info = info;
  card.group = object.Add<SortingGroup>();
  card.body = object.AddChild("Body");
  card.shadow = AddPart(*card.body, Shadow());
  card.aura = AddPart(*card.body, Aura());
  AddPart(*card.body, Border());
  card.back = AddPart(*card.body, Back());
  card.front = card.body->AddChild("Front");
  for (const Part& part : Face(info)) AddPart(*card.front, part);
  card.frontSprite = card.front->GetInChildren<Sprite>();
  card.Enter({}, 0);
  return card;
}

void Glow(Sprite& aura, bool on) {
  BrenvikTween::Cancella(&aura.Object());
  BrenvikTween::Colore(aura, aura.color.WithAlpha(on ? 1 : 0), on ? GLOW_IN_SECONDS : GLOW_OUT_SECONDS)
      ->SetDelay(on ? 0 : GLOW_OUT_DELAY);
}
