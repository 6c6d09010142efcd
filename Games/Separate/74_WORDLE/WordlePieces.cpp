/*
 * Turns a LetterState into what the player sees on tiles and keys, and runs the short animations
 * of tiles, rows, keys and the submit button. A tile keeps its current animation in `moving` and a
 * row in `shaking`, so that a later call can end it before both write the same scale or position.
 * SetState changes a tile's look at once, while TurnTo delays the change until the tile is seen
 * edge-on.
 */
#include "Games/Separate/74_WORDLE/WordlePieces.h"

#include <cmath>
#include <numbers>

#include "BrenvikFramework/StringaTradotta.h"
#include "Games/Separate/74_WORDLE/WordleTexts.h"

namespace Wordle {
namespace {

// In canvas units: the cardboard below a tile's face, and the line around an empty one.
constexpr float THICKNESS = 7, OUTLINE = 3;
constexpr float TURN_AWAY_SECONDS = 0.09f, TURN_BACK_SECONDS = 0.2f;
constexpr float HOP_FROM = 0.84f, HOP_SECONDS = 0.18f, HOP_OVERSHOOT = 3;
constexpr float SHAKES = 3, SHAKE_REACH = 10, SHAKE_SECONDS = 0.28f;

}  // namespace

void Tile::SetLetter(char letter) { text->SetText(letter ? std::string(1, letter) : ""); }

void Tile::SetState(const LetterState& state) {
  Rest();
  Show(state);
}

void Tile::TurnTo(const LetterState& state) {
  Rest();
  *moving = Sequence(Object())
                .ScaleTo(Object(), {1, 0}, TURN_AWAY_SECONDS, Ease::InQuad)
                .Call([self = Ref(this), state] { self->Show(state); })
                .ScaleTo(Object(), {1, 1}, TURN_BACK_SECONDS, Ease::OutBack);
}

void Tile::Hop() {
  Rest();
  Object().SetLocalScale(HOP_FROM);
  *moving = Sequence(Object()).ScaleTo(Object(), {1, 1}, HOP_SECONDS, Ease::OutBack, HOP_OVERSHOOT);
}

void Tile::Bulge(const BulgeOptions& options) { *moving = AnimUtils::Bulge(*this, options); }

void Tile::Show(const LetterState& state) {
  outline->color = state.outlineColor.value_or(state.fillColor);
  outline->Object().SetActive(state.isFlat);
  fill->color = state.fillColor;
  fill->picture = state.isFlat ? FindPicture("kit/round-12") : FindPicture("kit/key");
  // A flat tile's fill leaves 3 units free on each side for the outline. The negative border lets
  // a raised one reach 7 units below the tile's area.
  fill->Place().SetPlacement(
      Filling(state.isFlat ? Borders{OUTLINE, OUTLINE, OUTLINE, OUTLINE} : Borders{.bottom = -THICKNESS}));
  dot->SetActive(state.hasDot);
}

void Tile::Rest() {
  // An animation may be ended at any scale, even at width 0 in the middle of a turn, so the full
  // size has to be restored afterwards.
  moving->Kill();
  Object().SetLocalScale(1);
}

void Row::Write(const std::string& letters, const LetterState& state) {
  for (std::size_t i = 0; i < letters.size(); i++) {
    // `at` throws if there are more than five letters, which also covers the unchecked access in
    // the next line.
    tiles.at(i)->SetLetter(letters[i]);
    tiles[i]->SetState(state);
  }
}

void Row::Shake() {
  auto move = [self = Ref(this)](float part) {
    // Three full swings, starting and ending at 0, so the row comes to rest where it was. At part
    // 1/12 the sine is 1 and the row is 10 units to the right.
    float x = SHAKE_REACH * std::sin(2 * std::numbers::pi_v<float> * SHAKES * part);
    PlaceOf(self->Object()).SetAnchoredPosition({x, 0});
  };
  shaking->Kill();
  *shaking = Sequence(Object()).Play(SHAKE_SECONDS, move, Ease::Linear);
}

void Key::SetState(const LetterState& newState) {
  state = newState;
  auto& look = *Object().Get<PaperButton>();
  look.SetColor(newState.fillColor);
  look.SetFlat(newState.isFlat);
  dot->SetActive(newState.hasDot);
}

void Key::ResetState() {
  SetState({.fillColor = Look::CARD});
  // SetState has just stored the plain look as if it were known, so `state` must be emptied after
  // it, not before.
  state.reset();
}

void Key::Bulge() {
  AdjustMovedForwards(true);
  AnimUtils::Bulge(*this).OnComplete([self = Ref(this)] { self->AdjustMovedForwards(false); });
}

void SubmitButton::SetCanSubmit(std::optional<bool> canSubmit) {
  auto& look = *Object().Get<PaperButton>();
  look.label->SetText((canSubmit.value_or(true) ? WordleTexts::SUBMIT : WordleTexts::NOT_A_WORD).GetStringaTradotta());
  // `!canSubmit` tests for a missing value, not for false. A word that is refused therefore stays
  // raised, with its own colour and label.
  look.SetFlat(!canSubmit, Look::INK_FAINT);
  look.SetColor(!canSubmit ? needMoreLettersColor : *canSubmit ? canSubmitColor : invalidWordColor);
}

}  // namespace Wordle
