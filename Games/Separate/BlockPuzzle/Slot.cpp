/*
 * Shows one cell of the board as a ground sprite with a block sprite on it. The other methods set
 * the state or start a motion, and OnFrame fades both sprites towards the colours that follow from
 * that state. All motions share `motion`, so the running one is killed before the block is
 * changed.
 */
#include "Games/Separate/BlockPuzzle/Slot.h"

#include "Games/Separate/BlockPuzzle/BlockColors.h"

namespace BlockPuzzle {
namespace {

constexpr Color LANDING_COLOR = Hex(0xE2D1B2), BLOCKED_COLOR = Hex(0xB5A78E);
// How strongly the cells where the held piece would land are tinted with its colour.
constexpr float LANDING_TINT = 0.45f;
constexpr float FADE_SECONDS = 0.05f;
constexpr float GLIDE_SECONDS = 0.09f;
constexpr float SWELL = 1.15f, SWELL_SECONDS = 0.06f, SHRINK_SECONDS = 0.2f;

}  // namespace

void Slot::Reset(bool blocked) {
  isBlocked = blocked;
  preview = Preview::None;
  motion->Kill();
  block->Object().SetActive(false);
}

void Slot::Put(int blockColor, Vec3 from) {
  color = blockColor;
  motion->Kill();
  SceneObject& object = block->Object();
  object.SetActive(true);
  // PopRoutine leaves the block at scale 0, so without this a later block in the same cell would
  // be invisible.
  object.SetLocalScale(1);
  object.SetPosition(from);
  block->color = preview == Preview::Completes ? COMPLETING_COLOR : BLOCK_COLORS[color];
  *motion = Sequence(object).MoveLocallyTo(object, {}, GLIDE_SECONDS);
}

void Slot::PopRoutine() {
  SceneObject& object = block->Object();
  motion->Kill();
  *motion = Sequence(object)
                .ScaleTo(object, {SWELL, SWELL}, SWELL_SECONDS)
                .ScaleTo(object, {0, 0}, SHRINK_SECONDS, Ease::InQuad)
                .Call([self = Ref(this)] {
                  // Cleared only at the end, so that the block keeps its completing colour while
                  // it shrinks.
                  self->preview = Preview::None;
                  self->block->Object().SetActive(false);
                });
}

void Slot::OnFrame() {
  Color groundNow = isBlocked                       ? BLOCKED_COLOR
                    : preview == Preview::Lands     ? Lerp(LANDING_COLOR, BLOCK_COLORS[landingColor], LANDING_TINT)
                    : preview == Preview::Completes ? COMPLETING_COLOR
                                                    : groundColor;
  // A frame of 0.02 s covers 40% of the remaining difference; the cap keeps a long frame from
  // overshooting.
  float part = std::min(1.0f, Clock::Get().DeltaTime() / FADE_SECONDS);
  ground->color = Lerp(ground->color, groundNow, part);
  block->color = Lerp(block->color, preview == Preview::Completes ? COMPLETING_COLOR : BLOCK_COLORS[color], part);
}

}  // namespace BlockPuzzle
