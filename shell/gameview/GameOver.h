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

// The end screen of a single-player game, which shows the result and asks whether to play again.
class GameOver : public Component {
 public:
  // Each screen only has some of the following parts.
  Ref<Label> scoreText, highTodayText, highThisWeekText, highAllTimeText;
  Ref<SceneObject> newBest;
  // The titles above the score, for a game that has ended and for one that was won.
  Ref<SceneObject> overTitle, wonTitle;
  // The pictures for a win or a new best, and for all other results.
  Ref<SceneObject> cheerfulPicture, calmPicture;
  Ref<SceneObject> easy, medium, hard;
  // The word that the player didn't find. Its row must contain at least one letter.
  Ref<SceneObject> correctWord, letterRow;
  // The text that is shown unless there is a word that the player didn't find.
  Ref<SceneObject> consolation;
  Ref<SceneObject> statsButton;
  // Shown in the game's colour.
  Ref<Image> head;

  // `onCompletion` is called once, with whether to play again.
  void Show(const GameInfo& gameInfo, Difficulty difficulty, std::function<void(bool)> onCompletion);
  void FillScores(double score, TemporalHighscores& bests, Difficulty difficulty);
  // For the screen with scores.
  void SetResult(bool isWon, bool isNewBest);
  void SetCorrectWord(std::string_view word);
  void HideCorrectWord();

  void OnPlayAgainClick() { Answer(true); }
  void OnCloseClick() { Answer(false); }
  void OnStatisticsButtonClicked();

  // Hides while a popup is over it, as its edges would remain visible.
  void OnFrame() override;
  // The word only belongs to one game.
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

  // `completionCallback` is called once, with whether the player accepts.
  void Show(bool gameIsScoreBased, std::function<void(bool)> completionCallback);

  void OnSaveMeClick() { Answer(true); }
  void OnHomeClick() { Answer(false); }

  // Hides while the advert is over it.
  void OnFrame() override;

 private:
  void SetDescription(bool gameIsScoreBased);
  void Answer(bool saveMe);

  Transient<std::function<void(bool)>> onCompletionCallback;
};
