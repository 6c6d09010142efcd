#pragma once

#include <array>
#include <cstdint>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/draw/Particles.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Graphic.h"
#include "foundation/TemporalHighscores.h"

namespace BlockPuzzle {

// A panel with the best score that the player is chasing: that of today, of the week, of the month, of all time. The
// frame's bar tells the same, so the panel stays hidden unless a scene calls Initialize and AddScore.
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
  // One is seen; the other waits folded below it for the next target.
  std::array<Box, 2> boxes;
  Ref<CanvasGroup> group;
  Ref<Image> backgroundImage;
  Ref<Particles> scoreParticle;
  // See ClearingBonus.
  Vec3 comboEquation{0.25f, 1, 0};

  // Shows the panel: first the difficulty, then the nearest best.
  void Initialize();
  void AddScore(int streak, int destroyedBlocks, int placedBlocks);
  // The longest time whose best this game has beaten; none when it has beaten none.
  const ScoreSettings* HasNewRecord() const;

  // Of a difficulty's name.
  static Color ColorOf(Difficulty difficulty);

  const ScoreSettings& currentSettings() const { return settings[target]; }
  const Box& CurrentBox() const { return boxes[scoreIndex]; }

  void OnFirstFrame() override;

 private:
  static constexpr int NEW_RECORD = int(ScoreType::NEWRECORD);

  // Of the bests that are at least so high the nearest, and of equal ones that of the longest time.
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
  bool blocked = false;  // the box still tells the difficulty
  bool isFlipping = false;
};

}  // namespace BlockPuzzle
