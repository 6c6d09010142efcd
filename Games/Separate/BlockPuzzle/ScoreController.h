#pragma once

#include <array>
#include <cstdint>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/draw/Particles.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"
#include "foundation/TemporalHighscores.h"

namespace BlockPuzzle {

// A panel with the next best score to beat: of the day, of the week, of the month or of all time. The frame's bar also
// shows a best to beat, so the panel stays hidden unless Initialize is called, which only a test does.
class ScoreController : public Component {
 public:
  enum class ScoreType { DAILY, WEEKLY, MONTHLY, ALLTIME, NEWRECORD };
  struct ScoreSettings {
    ScoreType scoreType{};
    StringaTradotta title = InEveryLanguage("");
    Color backgroundColor{};
    Clip enterStateAudio{};
    std::int64_t highscore = 0;
  };
  struct Box {
    Ref<SceneObject> object;
    Ref<Label> titleText, scoreText;
  };

  // ---- Set in the scene ----

  std::array<ScoreSettings, 5> settings;  // in the order of their types
  // One box is visible; the other is folded below it until the next target.
  std::array<Box, 2> boxes;
  Ref<CanvasGroup> group;
  Ref<Image> backgroundImage;
  Ref<Particles> scoreParticle;
  // See ClearingBonus.
  Vec3 comboEquation{0.25f, 1, 0};

  // Shows the panel, first with the difficulty and then with the next best to beat.
  void Initialize();
  void AddScore(int streak, int destroyedBlocks, int placedBlocks);
  // The longest period whose best this game has beaten; null if there is none.
  const ScoreSettings* HasNewRecord() const;

  // The colour for the name of a difficulty.
  static Color ColorOf(Difficulty difficulty);

  const ScoreSettings& currentSettings() const { return settings[target]; }
  const Box& CurrentBox() const { return boxes[scoreIndex]; }

  void OnFirstFrame() override;

 private:
  static constexpr int NEW_RECORD = int(ScoreType::NEWRECORD);

  // The index of the lowest best that is at least this high, or NEW_RECORD if there is none. If several are equal, the
  // longest period counts.
  int FindTarget(std::int64_t least) const;
  void SaveScore() { temporalHighscores->TrackScore(double(score)); }
  void ChangeHighscore();
  Routine BeginAnimationRoutine();
  Routine AnimateScore(std::int64_t oldScore, std::int64_t newScore, std::int64_t oldText, std::int64_t newText);
  Routine ChangeHighscoreRoutine();

  TemporalHighscores* temporalHighscores = nullptr;
  std::int64_t score = 0;
  int target = 0;
  int scoreIndex = 1;
  bool blocked = false;  // while the box still shows the difficulty
  bool isFlipping = false;
};

}  // namespace BlockPuzzle
