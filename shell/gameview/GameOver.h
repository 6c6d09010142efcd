#pragma once

#include <functional>

#include "engine/ui/Graphic.h"
#include "foundation/TemporalHighscores.h"
#include "shell/match/GameInfo.h"

// A tile with one letter of a word.
class Letter : public Component {
 public:
  Ref<Label> text;

  void SetLetter(char32_t letter);
};

// The end of a game for one: how it went, and whether the player wants to play again.
class GameOver : public Component {
 public:
  // Those that a screen does not have stay empty.
  Ref<Label> scoreText, highTodayText, highThisWeekText, highAllTimeText;
  Ref<SceneObject> newBest;
  // The titles above a score: of a game that ran out, and of one that was won.
  Ref<SceneObject> overTitle, wonTitle;
  // For a win or a new best, and for all else.
  Ref<SceneObject> cheerfulPicture, calmPicture;
  Ref<SceneObject> easy, medium, hard;
  // The word that was missed; its row holds at least one letter.
  Ref<SceneObject> correctWord, letterRow;
  // Seen when there is no word.
  Ref<SceneObject> consolation;
  Ref<SceneObject> statsButton;
  // Takes the game's colour.
  Ref<Image> head;

  // `onCompletion` gets whether to play again, once.
  void Show(const GameInfo& gameInfo, Difficulty difficulty, std::function<void(bool)> onCompletion);
  void FillScores(double score, TemporalHighscores& bests, Difficulty difficulty);
  // For the screen with scores.
  void SetResult(bool isWon, bool isNewBest);
  void SetCorrectWord(std::string_view word);
  void HideCorrectWord();

  void OnPlayAgainClick() { Answer(true); }
  void OnCloseClick() { Answer(false); }
  void OnStatisticsButtonClicked();

  // A popup over it takes its place, as a rim of it would stay in sight.
  void OnFrame() override;
  // The word was that of one game.
  void OnDisable() override { HideCorrectWord(); }

 private:
  void Answer(bool playAgain);

  GameInfo gameInfo;
  Difficulty difficulty = Difficulty::Medium;
  Transient<std::function<void(bool)>> onCompletionCallback;
};

// Offers another life for watching an ad.
class GameOverExtraLife : public Component {
 public:
  Ref<SceneObject> scoreBasedGamesText, scoreBasedGamesDescription;
  Ref<SceneObject> nonScoreBasedGamesText, nonScoreBasedGamesDescription;
  Ref<Image> head;

  // `completionCallback` gets whether the player wants to be saved, once.
  void Show(bool gameIsScoreBased, std::function<void(bool)> completionCallback);

  void OnSaveMeClick() { Answer(true); }
  void OnHomeClick() { Answer(false); }

  // The advert takes its place.
  void OnFrame() override;

 private:
  void SetDescription(bool gameIsScoreBased);
  void Answer(bool saveMe);

  Transient<std::function<void(bool)>> onCompletionCallback;
};
