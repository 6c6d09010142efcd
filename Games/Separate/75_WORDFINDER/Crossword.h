#pragma once

#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "foundation/Difficulty.h"
#include "toolkit/Grid2D.h"

namespace Wordfinder {

struct LetterAndPos {
  char32_t c;
  Vec2Int pos;

  bool operator==(const LetterAndPos&) const = default;
  // "LetterAndPos { c = C, pos = (0, 2) }"
  std::string ToString() const;
};

// A word on the grid of a crossword.
struct WordPlacement {
  std::string word;
  Vec2Int pos;  // of the first letter
  Vec2Int dir;  // from one letter to the next

  std::vector<LetterAndPos> AllLetters() const;
  // "[CAT,pos:[0,2],dir:[1,0]]"
  std::string ToString() const;

  // These names are used in the level files and in saved games.
  void VisitMembers(auto&& visit) { visit("word,Pos,Dir", word, pos, dir); }
  void VisitMembers(auto&& visit) const { visit("word,Pos,Dir", word, pos, dir); }
};

// A few crossing words, all spelled from the letters of the longest one.
class Crossword {
 public:
  // Levels are built on a grid of this many columns and rows, then cropped.
  static constexpr int BUILDING_SIZE = 29;

  std::int32_t difficulty = 0;
  double awesomeness = 0;
  std::vector<WordPlacement> words;
  JSON_MEMBERS(difficulty, awesomeness, words)

  // The letter in each cell, or 0 if no word passes through it. Empty until the crossword is set up.
  const Grid2D<char32_t>& Grid() const { return grid; }
  std::vector<std::string> Words() const;
  // The number of letters in the longest word.
  int NumLetters() const;
  std::vector<Grid2D<char32_t>::CellInf> AllNonEmptyCells() const;
  std::string AsString() const;

  // Creates the grid, as small as the words allow, and adjusts their positions. Must be called after each load; further
  // calls do no harm. Throws if a word leaves the grid, as in a damaged saved game.
  void SetupFollowingLoad();
  // The letters for the wheel.
  std::u32string GetLetters(Random& random = Random::Get()) const;

  // ---- For the program that makes levels ----

  void AddWord(WordPlacement placement);
  // Whether the word fits the words that it crosses, and touches no others. `crossDir` is the direction of the crossed
  // words.
  bool CheckFits(const std::string& word, Vec2Int startPos, Vec2Int dir, Vec2Int crossDir) const;
  // Adds the word at a random place where it crosses another one. Returns false if there is none.
  bool TryToPlace(const std::string& word, Random& random);
  // Swaps rows and columns.
  void FlipXY();
  Crossword WithFlippedXY() const;

 private:
  void PlaceWord(const WordPlacement& placement);
  void Crop();

  Grid2D<char32_t> grid;
};

// Chooses the file with the levels of a language and difficulty.
class LevelFileChoice {
 public:
  // There are four sets of English levels. `setting` is the set that an early version of the app has stored. New
  // installations have none, and get set 1.
  std::string FileName(Language language, Difficulty difficulty, std::optional<int> setting);

 private:
  bool reportedBadAbValue = false;
};

// The levels of a file. Each is only parsed when it is needed, as a file has hundreds of them and a game needs one.
class CrosswordLevels {
 public:
  CrosswordLevels() = default;
  // Takes a JSON array.
  explicit CrosswordLevels(std::string text);
  static CrosswordLevels Load(const std::string& filename);

  std::size_t size() const { return places.size(); }
  // Throws if the index is out of range.
  Crossword at(std::size_t index) const;

 private:
  struct Place {
    std::size_t start, length;
  };

  std::string text;
  std::vector<Place> places;
};

}  // namespace Wordfinder

template <>
struct std::hash<Wordfinder::LetterAndPos> {
  std::size_t operator()(const Wordfinder::LetterAndPos& letter) const {
    return std::size_t(letter.c) * 31 * 31 + letter.pos.x * 31 + letter.pos.y;
  }
};
