#pragma once

#include <string>

#include "BrenvikFramework/StringaTradotta.h"
#include "engine/base/Color.h"
#include "engine/core/Templates.h"
#include "engine/draw/Picture.h"

// The parts of the menu's list.
enum class GameSection { Cards, Board, Puzzles, Words, Arcade };

// What lies under a game: paper, a table in the game's colour, or the colour of the player whose turn it is.
enum class GroundKind { Paper, CardTable, Turns };

// All that the app knows of a game. The game's room fills it in, and the app's list of games holds it.
struct GameInfo {
  // Names the game's template and everything that is stored for it, so it never changes.
  std::string id{};
  // Names its pictures: "icons/chess".
  std::string picture{};
  GameSection section = GameSection::Cards;
  StringaTradotta title = InEveryLanguage(""), description = InEveryLanguage("");
  Color gameColor{};

  // ---- What the frame shows ----

  GroundKind ground = GroundKind::Paper;
  // The player chooses the language of the words.
  bool hasLanguage = false;
  // A score with bests of the day, the week and of all time.
  bool hasSinglePlayerScoreWithHighScore = false;
  // The ribbon of a new best hangs so far below the upper edge, in canvas units, and must hide nothing of the game.
  float newBestY = 160;
  // What the game counts before the player has done anything, and so is never cheered as a best.
  double startingScore = 0;
  // The player's score and the computer's.
  bool hasPlayerVsEngineScore = false;
  // The score is how many games were won in a row.
  bool hasStreakAsScore = false;
  // With a caption the score is a plain count, such as of moves, that keeps no bests.
  StringaTradotta countCaption = InEveryLanguage("");
  bool isLevelBased = false;
  bool hasStatistics = false;
  // Asks before a game that has begun is left, as it would be lost. Not for games that keep it.
  bool closeNeedsConfirmation = false;
  // Begins at once, not half a second after it is seen.
  bool instantInit = false;

  // ---- Own words in the questions to the player; empty ones are the frame's ----

  StringaTradotta restartTitle = InEveryLanguage(""), restartDescription = InEveryLanguage(""),
                  restartDescriptionWhenWillEndStreak = InEveryLanguage(""), restartYesText = InEveryLanguage("");
  StringaTradotta resumeTitle = InEveryLanguage("");

  // ---- What it is made of ----

  // Puts the game on an empty object; each time it is played, that object is copied.
  Templates::Builder build{};
  // The pages that explain it, each with AddTutorialPage(); none for a game without a tutorial.
  Templates::Builder buildTutorial{};

  bool hasCount() const { return !countCaption.english.empty(); }
  Picture gameIcon() const { return picture.empty() ? Picture() : FindPicture("icons/" + picture); }
  // For tiles of double width, which only some games have.
  bool hasWideIcon() const { return HasPicture("icons/wide/" + picture); }
  Picture wideIcon() const { return FindPicture("icons/wide/" + picture); }
  bool hasTutorial() const { return Templates::Has(TutorialName()); }
  // The tutorial's pages; none when it has no tutorial.
  SceneObject* instructions() const { return Templates::Find(TutorialName()); }
  int tutorialNumPages() const { return hasTutorial() ? instructions()->ChildCount() : 0; }
  // Of the template that holds its pages.
  std::string TutorialName() const { return "Tutorial/" + id; }
};
