/*
 * Reads the word lists and puts them in order. The reviewed list decides which words exist; the
 * downloaded sources only add how common a word is and whether it is a headword. A missing file
 * throws instead of passing for an empty list.
 */
#include "tools/Words/Vocabulary.h"

#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "toolkit/LanguageCode.h"

std::vector<std::string> ReadLines(const std::filesystem::path& file) {
  auto text = ReadFile(file);
  if (!text) throw std::runtime_error("Can't read " + file.string());
  std::vector<std::string> lines;
  for (const std::string& line : Split(*text, '\n')) {
    std::string_view trimmed = Trim(line);
    if (!trimmed.empty() && trimmed[0] != '#') lines.emplace_back(trimmed);
  }
  return lines;
}

static std::vector<Word> ReadWords(const std::string& list) {
  // Marks nouns: "house n" is read as the noun "house", while a line without the ending is kept
  // whole.
  static constexpr std::string_view NOUN = " n";
  std::vector<Word> words;
  for (const std::string& line : ReadLines(std::filesystem::path(WORD_LISTS) / (list + ".txt"))) {
    bool isNoun = line.ends_with(NOUN);
    words.push_back({line.substr(0, line.size() - (isNoun ? NOUN.size() : 0)), isNoun});
  }
  return words;
}

std::vector<Word> ReviewedWords(Language language) { return ReadWords(LanguageCode(language)); }

std::vector<Word> RegionalWords(Language language) {
  bool isSpokenOnTwoContinents =
      language == Language::English || language == Language::Spanish || language == Language::Portuguese;
  return isSpokenOnTwoContinents ? ReadWords(LanguageCode(language) + "-regional") : std::vector<Word>();
}

std::vector<Word> RankedWords(const std::filesystem::path& sources, Language language) {
  auto folder = sources / LanguageCode(language);
  std::unordered_map<std::string, std::size_t> places;
  // The first word gets place 0. If a word comes twice, emplace keeps its first and better place.
  for (const std::string& word : ReadLines(folder / "common.txt")) places.emplace(word, places.size());
  auto placeOf = [&places](const Word& word) {
    auto found = places.find(ToLowerSafe(word.spelling));
    // Words that aren't in the list share the place after the last one. The stable sort below
    // leaves them in the order of the reviewed list.
    return found == places.end() ? places.size() : found->second;
  };
  std::vector<std::string> headwords = ReadLines(folder / "headwords.txt");

  std::vector<Word> words = ReviewedWords(language);
  // The binary search needs headwords.txt to be sorted by bytes, and finds only the exact
  // spelling, including capitals.
  for (Word& word : words) word.isHeadword = word.isForHangman || std::ranges::binary_search(headwords, word.spelling);
  std::ranges::stable_sort(words, {}, placeOf);
  return words;
}
