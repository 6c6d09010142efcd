#pragma once

#include <string>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/Color.h"
#include "engine/core/Templates.h"
#include "engine/draw/Picture.h"

// The sections of the menu.
enum class GameSection { Cards, Board, Puzzles, Words, Arcade };

// The background of a game: paper, a table in the game's colour, or the colour of the player whose turn it is.
enum class GroundKind { Paper, CardTable, Turns };

// Everything that the app knows about a game. Each game provides its own.
struct GameInfo {
  // Identifies the game's template and everything that is stored for it, so it must never change.
  std::string id{};
  // The name of its pictures, such as "chess" for "icons/chess".
  std::string picture{};
  GameSection section = GameSection::Cards;
  StringaTradotta title = InEveryLanguage(""), description = InEveryLanguage("");
  Color gameColor{};

  // ---- What the frame shows ----

  GroundKind ground = GroundKind::Paper;
  // The player can choose the language of the words.
  bool hasLanguage = false;
  // A score, with the best of the day, of the week and of all time.
  bool hasSinglePlayerScoreWithHighScore = false;
  // The distance of the ribbon for a new best from the upper edge, in canvas units. It must not hide any of the game.
  float newBestY = 160;
  // The score before the player has done anything, which is never celebrated as a best.
  double startingScore = 0;
  // The player's score and the computer's.
  bool hasPlayerVsEngineScore = false;
  // The score is the number of games won in a row.
  bool hasStreakAsScore = false;
  // If there is a caption, the score is a plain count, such as of moves, without bests.
  StringaTradotta countCaption = InEveryLanguage("");
  bool isLevelBased = false;
  bool hasStatistics = false;
  // Asks for confirmation before a game in progress is left, as it would be lost. Not for games that save it.
  bool closeNeedsConfirmation = false;
  // Starts in its first frame, and not half a second later.
  bool instantInit = false;

  // ---- The game's own texts for questions; if empty, the frame's are used ----

  StringaTradotta restartTitle = InEveryLanguage(""), restartDescription = InEveryLanguage(""),
                  restartDescriptionWhenWillEndStreak = InEveryLanguage(""), restartYesText = InEveryLanguage("");
  StringaTradotta resumeTitle = InEveryLanguage("");

  // ---- What it is made of ----

  // Builds the game's template on an empty object. It is copied each time the game is played.
  Templates::Builder build{};
  // Builds the pages of the tutorial, each with AddTutorialPage(). Optional.
  Templates::Builder buildTutorial{};

  bool hasCount() const { return !countCaption.english.empty(); }
  Picture gameIcon() const { return picture.empty() ? Picture() : FindPicture("icons/" + picture); }
  // The icon for a tile of double width, which only some games have.
  bool hasWideIcon() const { return HasPicture("icons/wide/" + picture); }
  Picture wideIcon() const { return FindPicture("icons/wide/" + picture); }
  bool hasTutorial() const { return Templates::Has(TutorialName()); }
  // The pages of the tutorial; null if there is none.
  SceneObject* instructions() const { return Templates::Find(TutorialName()); }
  int tutorialNumPages() const { return hasTutorial() ? instructions()->ChildCount() : 0; }
  // The name of the template that contains the pages.
  std::string TutorialName() const { return "Tutorial/" + id; }
};
