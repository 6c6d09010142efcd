/*
 * Brings the tiles, the wheel's keys and the guess to life: what they show, where they lie and how
 * they pop in, pulse, shake or change places. Loading a crossword or a set of letters first kills
 * the animations below that object, then resets its pieces and gives them a staggered entry.
 * Sequences that a later call may replace are kept in members, so that two of them don't drive the
 * same value at once.
 */
#include "Games/Separate/75_WORDFINDER/View/WordfinderPieces.h"

#include <fmt/format.h>

#include <cmath>
#include <numbers>

#include "engine/base/Text.h"
#include "toolkit/scene/ScaleToFit.h"

namespace Wordfinder {
namespace {

constexpr float LETTER_OF_KEY = 0.63f;

constexpr float GUESS_LEAST_WIDTH = 84;
constexpr float SHAKE_DISTANCE = 12, SHAKE_STROKE = 0.05f;
constexpr int NUM_SHAKES = 2;

// In seconds. Tiles pop in diagonal by diagonal, from the upper left corner.
constexpr float ENTRY_STAGGER = 0.02f, ENTRY_SECONDS = 0.28f;

// Moves the object to and fro around the centre of its parent.
Sequence Shaken(SceneObject& object, Vec2 direction) {
  Vec3 out{direction * SHAKE_DISTANCE, 0}, back{direction * -SHAKE_DISTANCE, 0};
  Sequence shake(object);
  // Half a stroke covers the 12 units from the centre, a whole one the 24 units from side to side,
  // so the pace stays even. In total this takes 0.025 + 4 * 0.05 + 0.025 = 0.25 seconds, slightly
  // less than SHAKE_SECONDS.
  shake.MoveLocallyTo(object, back, SHAKE_STROKE / 2);
  for (int i = 0; i < NUM_SHAKES; ++i) {
    shake.MoveLocallyTo(object, out, SHAKE_STROKE).MoveLocallyTo(object, back, SHAKE_STROKE);
  }
  return shake.MoveLocallyTo(object, {}, SHAKE_STROKE / 2);
}

// The angle is measured clockwise from the top.
Vec2 CalculateCirclePointPosition(float degrees, float radius, Vec2 centerPosition) {
  // Sine goes to x and cosine to y, so that 0 degrees gives (0, radius) and 90 degrees gives
  // (radius, 0).
  float angle = degrees * std::numbers::pi_v<float> / 180;
  return centerPosition + Vec2{std::sin(angle), std::cos(angle)} * radius;
}

Sequence PopIn(SceneObject& object, float delay) {
  // Set at once, not after the wait, or the object would be seen at its old size until its turn
  // comes.
  object.SetLocalScale(0);
  return Sequence(object).Wait(delay).ScaleTo(object, {1, 1}, ENTRY_SECONDS, Ease::OutBack);
}

}  // namespace

// ---- The crossword ----

void Tile::Reset(bool belongsToWord, float delay) {
  face->SetActive(belongsToWord);
  // A shake that was killed halfway may have left the face off centre.
  face->SetLocalPosition({});
  notFilled->SetActive(true);
  filled->SetActive(false);
  growing = PopIn(*face, delay);
}

void Tile::SetLetter(char32_t letter) {
  notFilled->SetActive(false);
  filled->SetActive(true);
  text->SetText(ToUtf8({&letter, 1}));
}

void Tile::Bulge(const BulgeOptions& options) {
  // The entry and the pulse both drive the scale of the face, so the older one must stop. A shake
  // changes the position and may go on.
  growing->Kill();
  growing = AnimUtils::Bulge(*face, options);
}

void Tile::Shake() {
  lastShakeSeq->Kill();
  lastShakeSeq = Shaken(*face, {0, 1});
}

void CrosswordGrid::LoadCrossword(const Crossword& crossword) {
  // Must come before the loop, as it would also kill the entries that are started there.
  Sequence::KillAllWithin(Object());
  SetNumTiles(crossword.Grid().Width(), crossword.Grid().Height());
  Object().Get<ScaleToFit>()->Fit();
  for (auto [letter, x, y] : crossword.Grid()) {
    // A letter of 0 marks a cell outside the words. The tile at (3, 2) waits 5 * 0.02 = 0.1
    // seconds.
    GetTile(x, y).Reset(letter != 0, float(x + y) * ENTRY_STAGGER);
  }
}

// ---- The wheel ----

void Key::SetHighlighted(bool on) {
  SceneObject& disc = fill->Object();
  // Without this, a repeated call with the same value would restart the growth.
  if (disc.IsActiveSelf() == on) return;
  disc.SetActive(on);
  growing->Kill();
  if (!on) return;
  disc.SetLocalScale(0.6f);
  growing = Sequence(disc).ScaleTo(disc, {1, 1}, 0.18f, Ease::OutBack);
}

void LetterWheel::SetLetters(const std::u32string& letters) {
  Sequence::KillAllWithin(Object());
  int count = int(letters.size());
  keys = Utils::SetNumChildren<Key>(Object(), count);
  // LetterSize() counts the keys, so they must be set by now. Seven letters get radius 211 and
  // size 120; from 13 letters on, the size stays at 60.
  float radius = circleRadius + float(2 * count - 3), size = LetterSize();
  for (int i = 0; i < count; ++i) {
    Key& key = *keys[i];
    Vec2 place = CalculateCirclePointPosition(360 * float(i) / float(count), radius, {});
    PlaceOf(key.Object()).SetPlacement(At(CENTER, place, {size, size}));
    key.letter = ToUpperSafe(letters[i]);
    key.text->SetText(ToUtf8({&key.letter, 1}));
    key.text->SetStyle({.size = size * LETTER_OF_KEY, .weight = FontWeight::Bold, .wraps = false});
    key.SetHighlighted(false);
    PopIn(key.Object(), float(i) * 2 * ENTRY_STAGGER);
  }
}

float LetterWheel::LetterSize() const { return float(std::max(190 - 10 * int(keys.size()), 60)); }

bool LetterWheel::IsTouching(const Key& key, Vec2 point) const {
  // Measured in the wheel's own units, so its scale in the scene doesn't matter. With seven
  // letters and a leniency of 1, a key reaches (120 / 1.7 + 20) * 0.77, about 70 units.
  Vec2 finger = Object().ToLocal({point, Object().Position().z}).XY();
  return (finger - key.Object().LocalPosition().XY()).Length() <
         touchDistanceLeniency * (LetterSize() / 1.7f + 20) * 0.77f;
}

std::string LetterWheel::DumpKeys() const {
  std::string text;
  for (const Ref<Key>& key : keys) {
    Vec3 center = key->Object().Position();
    text += fmt::format("({}: {:.2f}, {:.2f})", key->text->Text(), center.x, center.y);
  }
  return text;
}

void LetterWheel::Shuffle() {
  auto letterOf = [](const Ref<Key>& key) { return key->letter; };
  // With equal letters the loop below would never end. The wheel must have at least one key.
  if (std::ranges::count(keys, keys.at(0)->letter, letterOf) == std::ssize(keys)) return;
  // Each key moves to the position of its partner.
  std::vector<Ref<Key>> partners = keys;
  while (std::ranges::equal(keys, partners, {}, letterOf, letterOf)) Random::Get().Shuffle(partners);
  // The targets are read right here, so the keys must be at rest: during another shuffle they
  // would be places in between. The order of the vector doesn't change, just the positions.
  moving = Sequence(Object());
  for (std::size_t i = 0; i < keys.size(); ++i) {
    moving->At(0).MoveLocallyTo(keys[i]->Object(), partners[i]->Object().LocalPosition(), letterShuffleTime,
                                Ease::InOutCubic);
  }
}

// ---- The guess ----

void GuessText::Show(const std::string& guess) {
  background->Object().SetActive(!guess.empty());
  // The label keeps its last text while the pill is hidden, so the same guess can reappear without
  // a new layout.
  if (guess.empty() || guess == label->Text()) return;
  label->SetText(guess);
  background->Place().SetWidth(std::max(label->ContentSize(0).x + guessTextExtraWidth, GUESS_LEAST_WIDTH));
}

void GuessText::Shake() {
  lastShakeSeq->Kill();
  lastShakeSeq = Shaken(background->Object(), {1, 0});
}

}  // namespace Wordfinder
