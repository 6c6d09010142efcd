/*
 * Turns lists of placed words into letter grids, and finds such lists in the level files. A
 * crossword is stored as its words alone: SetupFollowingLoad draws them on a large empty grid,
 * then Crop cuts the grid down and shifts the words with it. To make levels, TryToPlace looks for
 * crossings with the words so far, lets CheckFits judge them and adds a word through AddWord.
 * LevelFileChoice names the resource, and CrosswordLevels notes where its objects lie and parses
 * one when asked.
 */
#include "Games/Separate/75_WORDFINDER/Crossword.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/EnumNames.h"
#include "engine/base/Text.h"
#include "foundation/Enforce.h"
#include "foundation/Log.h"
#include "foundation/ResourceLoading.h"
#include "foundation/TextForm.h"
#include "toolkit/LanguageCode.h"

namespace Wordfinder {
namespace {

Vec2Int Along(Vec2Int dir, int steps) { return {dir.x * steps, dir.y * steps}; }
// Also turns a direction into the crossing one: {1, 0}, to the right, becomes {0, 1}, down.
Vec2Int Flipped(Vec2Int v) { return {v.y, v.x}; }
bool IsLetter(char32_t cell) { return cell > U' '; }

}  // namespace

std::string LetterAndPos::ToString() const {
  return "LetterAndPos { c = " + TextForm(c) + ", pos = " + TextForm(pos) + " }";
}

std::vector<LetterAndPos> WordPlacement::AllLetters() const {
  std::vector<LetterAndPos> letters;
  Vec2Int at = pos;
  // Steps by code points, not bytes, as Ü takes two bytes in UTF-8 but one cell on the grid.
  for (char32_t c : ToCodePoints(word)) {
    letters.push_back({c, at});
    at += dir;
  }
  return letters;
}

std::string WordPlacement::ToString() const {
  return fmt::format("[{},pos:[{},{}],dir:[{},{}]]", word, pos.x, pos.y, dir.x, dir.y);
}

std::vector<std::string> Crossword::Words() const {
  std::vector<std::string> texts;
  for (const WordPlacement& placement : words) texts.push_back(placement.word);
  return texts;
}

int Crossword::NumLetters() const {
  std::size_t longest = 0;
  for (const WordPlacement& placement : words) longest = std::max(longest, ToCodePoints(placement.word).size());
  return int(longest);
}

std::vector<Grid2D<char32_t>::CellInf> Crossword::AllNonEmptyCells() const {
  std::vector<Grid2D<char32_t>::CellInf> cells;
  std::ranges::copy_if(grid, std::back_inserter(cells), [](const auto& cell) { return IsLetter(cell.cell); });
  return cells;
}

std::string Crossword::AsString() const {
  std::string text;
  for (auto [cell, x, y] : grid) {
    if (x == 0) text += "   ";
    AppendUtf8(text, cell ? cell : U'.');
    if (x == grid.Width() - 1) text += '\n';
  }
  return text;
}

void Crossword::PlaceWord(const WordPlacement& placement) {
  // An existing grid is kept. So a second setup draws the words over themselves on the cropped
  // grid, where their shifted positions belong.
  if (grid.Width() == 0) grid = Grid2D<char32_t>(BUILDING_SIZE, BUILDING_SIZE);
  for (const LetterAndPos& letter : placement.AllLetters()) grid.Set(letter.pos, letter.c);
}

void Crossword::Crop() {
  // CAT at {3, 5} to the right and TEN at {5, 5} down have the bounds {3, 5} and {5, 7}. The new
  // grid is 3 by 3, and TEN moves to {2, 0}.
  auto [min, max] = grid.GetBounds([](char32_t cell) { return cell != 0; });
  Grid2D<char32_t> cropped(std::max(0, max.x - min.x + 1), std::max(0, max.y - min.y + 1));
  for (auto [cell, x, y] : grid) {
    if (cell) cropped.Set(Vec2Int{x, y} - min, cell);
  }
  grid = std::move(cropped);
  // Without this shift, the words would no longer lie on their letters, and the next setup would
  // draw them in the wrong cells.
  for (WordPlacement& placement : words) placement.pos = placement.pos - min;
}

void Crossword::SetupFollowingLoad() {
  for (const WordPlacement& placement : words) PlaceWord(placement);
  Crop();
  Log::Info("Crossword now setup following load:\n" + AsString());
}

std::u32string Crossword::GetLetters(Random& random) const {
  // Of several longest words, max_element returns the first.
  auto longest = std::ranges::max_element(
      words, {}, [](const WordPlacement& placement) { return ToCodePoints(placement.word).size(); });
  // With no words there is nothing to dereference, and the wheel gets no letters.
  if (longest == words.end()) return {};
  std::u32string letters = ToCodePoints(longest->word);
  random.Shuffle(letters);
  return letters;
}

void Crossword::AddWord(WordPlacement placement) {
  // Comes before the move, which takes the text out of the placement. If a letter lies outside the
  // grid, the exception also keeps the word out of the list.
  PlaceWord(placement);
  words.push_back(std::move(placement));
}

bool Crossword::CheckFits(const std::string& word, Vec2Int startPos, Vec2Int dir, Vec2Int crossDir) const {
  std::u32string letters = ToCodePoints(word);
  for (int i = 0; i < int(letters.size()); i++) {
    Vec2Int at = startPos + Along(dir, i);
    // Cells outside the grid count as empty, so words at the edge need no special case.
    char32_t present = grid.GetOrDefault(at);
    bool touchesAcross = grid.GetOrDefault(at + crossDir) || grid.GetOrDefault(at - crossDir);
    if (present && present != letters[i]) return false;
    // An empty cell must have no letters beside it, as the new word would touch them. A filled cell must have some, as
    // it has to belong to a word that is crossed.
    if (bool(present) != touchesAcross) return false;
  }
  // The cells just before and after the word must be empty too, or the word would run on into
  // other letters. SEA right behind CAT fails here, as its start follows the T.
  return !grid.GetOrDefault(startPos - dir) && !grid.GetOrDefault(startPos + Along(dir, int(letters.size())));
}

// Pairs each letter of the word with each equal letter on the grid, and lays the word across the
// crossed one so that the two letters coincide. For NET and the N of TEN at {5, 7}, j is 0, so NET
// starts at {5, 7} and runs to the right.
bool Crossword::TryToPlace(const std::string& word, Random& random) {
  std::u32string letters = ToCodePoints(word);
  std::vector<WordPlacement> candidates;
  for (int j = 0; j < int(letters.size()); j++) {
    for (const WordPlacement& crossed : words) {
      for (const LetterAndPos& crossing : crossed.AllLetters()) {
        if (crossing.c != letters[j]) continue;
        Vec2Int dir = Flipped(crossed.dir);
        Vec2Int start = crossing.pos - Along(dir, j);
        // Tests the cell after the last letter, not the last letter itself. On 29 columns, a word
        // of three letters can thus start at column 25 at the latest.
        if (!grid.IsValid(start) || !grid.IsValid(start + Along(dir, int(letters.size())))) {
          Log::Warning(fmt::format("TryToPlace - running out of room!?: startPos:[{},{}], word:{}, crosswordSoFar:\n{}",
                                   start.x, start.y, word, AsString()));
        } else if (CheckFits(word, start, dir, crossed.dir)) {
          candidates.push_back({word, start, dir});
        }
      }
    }
  }
  if (candidates.empty()) return false;
  // A place that crosses two words has been found once for each of them, so it is in the list
  // twice.
  AddWord(random.Element(candidates));
  return true;
}

void Crossword::FlipXY() {
  // Grid and words have to be flipped together, as the positions refer to cells of the grid.
  grid = grid.CloneWithFlippedXY();
  for (WordPlacement& placement : words) {
    placement.pos = Flipped(placement.pos);
    placement.dir = Flipped(placement.dir);
  }
}

Crossword Crossword::WithFlippedXY() const {
  Crossword flipped = *this;
  flipped.FlipXY();
  return flipped;
}

std::string LevelFileChoice::FileName(Language language, Difficulty difficulty, std::optional<int> setting) {
  std::string code = LanguageCode(language), suffix;
  if (code == "en") {
    // Without a stored setting, set 1 is used. Set 0 gives a name without a suffix, and so does a
    // set above 3, which is also reported.
    int set = setting.value_or(1);
    if (set >= 1 && set <= 3) suffix = fmt::format("_{}", set);
    // Reports once per object, since the name is asked for again after changes of language or
    // difficulty.
    if (set > 3 && !reportedBadAbValue) {
      reportedBadAbValue = true;
      Enforce::Fail(fmt::format("Unexpected abValue: {}", set));
    }
  }
  return "75_WORDFINDER/" + code + "_levels_" + ToLowerSafe(EnumName(difficulty)) + suffix;
}

// The parameter is empty after the move, so the loop has to read the member.
CrosswordLevels::CrosswordLevels(std::string json) : text(std::move(json)) {
  // Words contain neither braces nor quotes, so the braces alone are enough to separate the objects.
  int depth = 0;
  std::size_t start = 0;
  // The placements inside a level have braces of their own. The depth goes from 0 to 1 for the
  // level and to 2 for a placement, and a level ends only when it is back at 0.
  for (std::size_t at = text.find_first_of("{}"); at != text.npos; at = text.find_first_of("{}", at + 1)) {
    if (text[at] == '{') {
      if (depth++ == 0) start = at;
    } else if (--depth == 0) {
      places.push_back({start, at + 1 - start});
    }
  }
}

CrosswordLevels CrosswordLevels::Load(const std::string& filename) {
  return CrosswordLevels(Utils::LoadResource(filename));
}

Crossword CrosswordLevels::at(std::size_t index) const {
  Place place = places.at(index);
  // The view avoids a copy of the file's text. Only this one object is parsed.
  return FromJson<Crossword>(std::string_view(text).substr(place.start, place.length));
}

}  // namespace Wordfinder
