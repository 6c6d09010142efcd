/*
 * Shows keys, tiles and the drawing, and leaves the rules to others. Callers only give Drawing a
 * target, a number of balloons or a mood, and OnFrame moves inflation, height and face towards it
 * bit by bit. Each new target also restarts secondsSinceEvent, which wakes the swaying until it
 * calms down again.
 */
#include "Games/Separate/76_HANGMAN/HangmanPieces.h"

#include <fmt/format.h>

#include <cmath>

#include "toolkit/scene/Children.h"

namespace Hangman {
namespace {

constexpr float HOP_FROM = 0.3f, HOP_SECONDS = 0.25f, HOP_OVERSHOOT = 2.5f;

constexpr float FILL_SECONDS = 0.4f;
// How far the balloons sway to each side, in degrees, and the speed of this sine wave in radians per second.
constexpr float SWAY = 1.6f, SWAY_SPEED = 1.3f;
constexpr float SECONDS_LIVELY = 5, ROUSING_SECONDS = 0.3f, CALMING_SECONDS = 2;
// With this many tries left, Vello's feet leave the ground. Each further balloon lifts him a little more.
constexpr int TRIES_WHEN_LIFTED = 2;
constexpr float LIFT = 12, BOBBING = 4;
constexpr float JUMP = 44, JUMP_SPEED = 7;
constexpr float WITHOUT_SHADOW = 300, OUT_OF_SIGHT = 640, LEAVING_SPEED = 1.8f;
// How quickly Vello approaches the height that he should have. A higher value is quicker.
constexpr float FOLLOWING = 12;

}  // namespace

void Key::SetState(const LetterState& state) {
  Show(state.fillColor, false);
  SetBBInteractable(false);
}

void Key::CrossOut() {
  Show(Look::LINE, true);
  SetBBInteractable(false);
}

void Key::ResetState() { Show(Look::CARD, false); }

void Key::Show(Color color, bool isCrossedOut) {
  auto& look = *Object().Get<PaperButton>();
  look.SetColor(color);
  look.SetFlat(isCrossedOut);
  strike->SetActive(isCrossedOut);
}

void Tile::Clear() {
  moving->Kill();
  text->SetText("");
}

void Tile::SetLetter(char letter) {
  // RevealCo and ShowWord can both reach the same tile, and the first one wins. Only Clear makes
  // room for another letter.
  if (!text->Text().empty()) return;
  text->SetText(std::string(1, letter));
  text->Object().SetLocalScale(HOP_FROM);
  *moving = Sequence(Object()).ScaleTo(text->Object(), {1, 1}, HOP_SECONDS, Ease::OutBack, HOP_OVERSHOOT);
}

void Tile::Bulge(const BulgeOptions& options) {
  moving->Kill();
  *moving = AnimUtils::Bulge(*text, options);
}

void Row::SetNumTiles(int n) {
  int previousTilesN = int(Utils::GetChildrenOfType<Tile>(Object(), true).size());
  Log::Info(
      fmt::format("SetNumTiles() called - n:{}, previousTilesN:{}, diff:{}", n, previousTilesN, n - previousTilesN));
  tiles = Utils::SetNumChildren<Tile>(Object(), n);
  for (const Ref<Tile>& tile : tiles) tile->Clear();
}

void Drawing::Reset(int newStage) {
  GoTo(newStage);
  Enter(Mood::Waiting);
  height = 0;
  // The list now ends after the balloons that are present. OnFrame extends it with zeros, so the
  // others begin deflated.
  filled.assign(stage, 1);
}

void Drawing::GoTo(int newStage) {
  stage = newStage;
  secondsSinceEvent = 0;
}

void Drawing::Enter(Mood newMood) {
  mood = newMood;
  secondsSinceEvent = 0;
}

void Drawing::OnFrame() {
  float seconds = Clock::Get().DeltaTime();
  time += seconds;
  secondsSinceEvent += seconds;
  // After an event he is fully lively within 0.3 seconds. This lasts until 5 seconds have passed
  // and then fades over 2, so all is still after 7.
  float change = secondsSinceEvent < SECONDS_LIVELY ? seconds / ROUSING_SECONDS : -seconds / CALMING_SECONDS;
  liveliness = std::clamp(liveliness + change, 0.0f, 1.0f);
  filled.resize(stages.size());
  for (int i = 0; i < int(stages.size()); ++i) {
    // When the stage goes from 7 to 6, only the balloon with index 6 shrinks, in 0.4 seconds.
    filled[i] = std::clamp(filled[i] + (i < stage ? seconds : -seconds) / FILL_SECONDS, 0.0f, 1.0f);
    stages[i]->SetActive(filled[i] > 0);
    stages[i]->SetLocalScale(Evaluate(Ease::OutBack, filled[i]));
    stages[i]->SetLocalAngle(liveliness * SWAY * std::sin(time * SWAY_SPEED + float(i)));
  }

  // JUMP gets him off the ground, as a height of 0 would otherwise never grow. He starts with 44 *
  // 1.8, about 79 units per second, and gets faster with height.
  if (mood == Mood::Leaving) {
    // Slowly at first.
    height = std::min(OUT_OF_SIGHT, height + (height + JUMP) * LEAVING_SPEED * seconds);
  } else {
    // The exponential makes the speed independent of the frame rate. At 60 frames per second,
    // about 82% of the distance remains after each frame.
    height = Lerp(WantedHeight(), height, std::exp(-FOLLOWING * seconds));
  }
  PlaceOf(*figure).SetAnchoredPosition({0, height});
  if (shadow) shadow->Object().SetLocalScale(std::max(0.0f, 1 - height / WITHOUT_SHADOW));
  // The picture is only looked up when the face changes. Face returns literals, so the stored view
  // stays valid.
  if (std::exchange(shownFace, Face()) != Face()) head->picture = FindPicture(shownFace);
}

float Drawing::WantedHeight() const {
  if (mood == Mood::Cheering) return liveliness * JUMP * std::abs(std::sin(time * JUMP_SPEED));
  // With seven balloons, stage 4 gives 0 and he stands. Stages 5, 6 and 7 give 1, 2 and 3, which
  // lifts him by 12, 24 and 36.
  int lifting = stage - (int(stages.size()) - TRIES_WHEN_LIFTED) + 1;
  if (lifting <= 0) return 0;
  return LIFT * float(lifting) + liveliness * BOBBING * std::sin(time * 2 * SWAY_SPEED);
}

std::string_view Drawing::Face() const {
  if (mood == Mood::Cheering) return "art/hangman/head-glad";
  return int(stages.size()) - stage <= TRIES_WHEN_LIFTED ? "art/hangman/head-amazed" : "art/hangman/head";
}

}  // namespace Hangman
