#pragma once

#include "Games/Separate/92_FLOW/FlowPackChoice.h"
#include "Games/Separate/92_FLOW/FlowState.h"
#include "Games/Separate/92_FLOW/View/FlowGrid.h"
#include "foundation/StateLoader.h"
#include "shell/match/LevelSeries.h"
#include "toolkit/scene/ParticleSystemPool.h"
#include "toolkit/tones/SoundAscender.h"
#include "toolkit/touch/LineSequencer.h"

namespace Flow {

using FlowSequencer = LineSequencer<Tile>;

// Plays the line puzzle: a finger draws lines between dots of the same colour, level after level.
class Flow : public LevelSeries {
 public:
  // ---- Set in the scene ----

  Ref<FlowGrid> grid;
  Ref<FlowSequencer> sequencer;
  Ref<Image> fingerCircle;
  // Rings around the dots of a line that has just been completed.
  Ref<Particles> scoreEffect;
  Ref<SceneObject> effects;
  Clip pianoSound;
  Settings easySettings, mediumSettings, hardSettings;
  // How long dots that react to the player grow and then shrink, and how long they stay large in between. In seconds.
  float lineCompleteBulgeTime = 0.15f, lineCompleteBulgePauseTime = 0.03f;

  const StateForDiff& State() const { return state; }
  void OnReportIssueClick() override;
  // Forgets the progress in this difficulty, and starts again at the first level.
  void ResetProgress();
  void OnFirstFrame() override;

 private:
  LevelProgress* Progress() override { return stateLoader ? &state : nullptr; }
  void StoreProgress() override;
  int StartNumHints() const override { return GetSettings().startNumHints; }
  bool CountSolvedLevel() override { return state.CountSolvedLevel(GetSettings()); }
  void LoadLevel(Level which) override;
  void DescribeLevel(TrackingExtraInfo& inf) override;
  void Play() override;
  void BreakOffDrag() override;
  bool IsSolved() const override { return state.board.IsSolved(); }
  bool PlaceARandomHint() override;
  void Celebrate() override;
  void ClearBoard(float seconds) override { grid->FadeTo(0, seconds); }

  const Settings& GetSettings() const;
  int DifficultyCurve();
  void LoadLevelSet();
  void LoadState();
  void OpenDifficulty();

  Board::Drag GetDrag() const;
  void SetDrag(const Board::Drag& drag);
  // Whether the finger has reached this tile and may go there. If so, this first adds the tiles that a fast finger has
  // skipped.
  bool IsTouching(const Tile& tile, Vec2 point);
  void OnWrongColour(Vec2Int start);
  void OnSelected();
  void OnDeselected(bool isTouchEnd);
  void OnTouchEnded();
  void FinishDrag();
  void UpdateFingerCircle();

  void AnimateLineComplete(const Line& line);
  void BulgeOther(Vec2Int dot);
  // A dot may still be growing or shrinking. The new pulse starts from its current size.
  void Bulge(Image& circle) {
    Sequence::KillAllWithin(circle.Object());
    AnimUtils::Bulge(circle, Pulse(lineCompleteBulgeTime, lineCompleteBulgePauseTime));
  }
  void PlayPianoSound(float pitch) { PlayAudio(pianoSound, {.pitch = pitch, .volume = 0.5f}); }
  void PlayNote(int step) { PlayPianoSound(SoundAscender::GetPitch(step)); }
  void PlayChord();

  std::vector<FlowLevel> levels;
  FlowPackChoice packChoice;
  StateForDiff state;
  std::optional<StateLoader> stateLoader;
  ParticleSystemPool scoreEffectPool;
  std::shared_ptr<SmartToast> hintToast, dotDifferentColorToast;
  std::optional<Timer> touchingWrongColorDotTimer, lastBulgeOtherTimer;
  CountdownTimer<TimerExcludingAppPauses> stuckCheckTimer{250};
};

}  // namespace Flow
