#include "tools/Words/Vocabulary.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "toolkit/LanguageCode.h"

namespace {

// As common as words get that are well known but seldom written, such as "puddle".
constexpr double KNOWN = 2.8;
// And as common as what children know.
constexpr double EVERYDAY = 4.3;

// People who look for words think of the dictionary forms first. In English every form is short enough to come to mind.
constexpr double INFLECTION = 0.5;

// How often each word comes among a billion, spelled as it was found.
using Counts = std::unordered_map<std::string, double>;

Counts PerBillion(Counts counts) {
  double total = 0;
  for (const auto& [word, count] : counts) total += count;
  for (auto& [word, count] : counts) count *= 1e9 / total;
  return counts;
}

Counts ReadCounts(const std::filesystem::path& file) {
  Counts counts;
  for (const std::string& line : ReadLines(file)) {
    std::istringstream in(line);
    std::string word;
    double count;
    if (in >> word >> count) counts[word] += count;
  }
  return PerBillion(std::move(counts));
}

// Of a list that has only an order: in every language the tenth word comes about a tenth as often as the first.
Counts ReadRanking(const std::filesystem::path& file) {
  Counts counts;
  double rank = 1;
  for (const std::string& word : ReadLines(file)) counts[word] += 1 / (rank++ + 2.7);
  return PerBillion(std::move(counts));
}

double Of(const Counts& counts, const std::string& word) {
  auto found = counts.find(word);
  return found == counts.end() ? 0 : found->second;
}

std::string Capitalised(const std::string& word) {
  std::u32string letters = ToCodePoints(word);
  if (!letters.empty()) letters[0] = ToUpperSafe(letters[0]);
  return ToUtf8(letters);
}

// Judges how common words are by what people say and by what they write.
class Judge {
 public:
  explicit Judge(const std::filesystem::path& folder) : written(ReadCounts(folder / "counts.txt")) {
    bool hasSpoken = std::filesystem::exists(folder / "spoken.txt");
    everyday = hasSpoken ? ReadCounts(folder / "spoken.txt") : ReadRanking(folder / "everyday.txt");
  }

  // Games want the words that people say. Encyclopedias know more words, but love rivers and battles.
  double Commonness(const std::string& spelling) const {
    std::string lower = ToLowerSafe(spelling), upper = Capitalised(lower);
    double inText = Of(written, lower) + Of(written, upper), said = Of(everyday, lower) + Of(everyday, upper);
    // Of "mark" and "Mark" only the part is counted that is no name, as far as the texts tell.
    double share = (Of(written, spelling) + 20) / (inText + 20);
    return 0.65 * Logarithm(said * share) + 0.35 * Logarithm(inText * share);
  }

 private:
  static double Logarithm(double count) { return std::max(Word::UNKNOWN, std::log10(std::max(1.0, count))); }

  Counts everyday, written;
};

// German puts endings on nouns and adjectives that nobody thinks of when looking for words: "Kindern", "Weges",
// "grünem". Only very common ones count, such as "waren".
bool IsMereEndingInGerman(const Word& word, const std::unordered_map<std::string, Word>& words) {
  constexpr double VERY_COMMON = 4.6;
  if (word.isHeadword || word.commonness > VERY_COMMON) return false;
  const std::string& spelling = word.spelling;
  if (spelling == ToLowerSafe(spelling)) {
    return spelling.ends_with("em") || spelling.ends_with("en") || spelling.ends_with("er") || spelling.ends_with("es");
  }
  if (spelling.ends_with('s'))
    return std::string_view("aeiouy").find(spelling[spelling.size() - 2]) == std::string::npos ||
           spelling.ends_with("es");
  if (!spelling.ends_with('n')) return false;
  auto withoutEnding = words.find(ToLowerSafe(spelling.substr(0, spelling.size() - 1)));
  return withoutEnding != words.end() && !withoutEnding->second.isHeadword;
}

// Spell checkers for English list some plurals and past forms by themselves.
bool IsDerivedInEnglish(const std::string& word, const std::unordered_map<std::string, Word>& words) {
  auto isHeadword = [&words](const std::string& stem) {
    auto found = words.find(stem);
    return stem.size() > 2 && found != words.end() && found->second.isHeadword;
  };
  std::string shorter = word.substr(0, word.size() - 1);
  if (word.ends_with("ed")) return isHeadword(shorter) || isHeadword(word.substr(0, word.size() - 2));
  return word.ends_with('s') && !word.ends_with("ss") && isHeadword(shorter);
}

}  // namespace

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

std::set<std::string> ReadWords(const std::filesystem::path& file) {
  std::set<std::string> words;
  for (const std::string& line : ReadLines(file)) {
    std::istringstream in(line);
    for (std::string word; in >> word;) words.insert(ToLowerSafe(word));
  }
  return words;
}

std::vector<Word> LoadVocabulary(const std::filesystem::path& sources, Language language) {
  auto folder = sources / LanguageCode(language);
  Judge judge(folder);
  std::unordered_map<std::string, Word> words;
  for (const std::string& spelling : ReadLines(folder / "valid.txt")) {
    std::string lower = ToLowerSafe(spelling);
    // Names of people and places begin with a capital; in German so do all nouns.
    if (language != Language::German && spelling != lower) continue;
    double commonness = judge.Commonness(spelling);
    Word& word = words[lower];
    if (word.spelling.empty() || commonness > word.commonness) word = {spelling, commonness};
  }
  auto mark = [&](const char* file, bool Word::*flag) {
    for (const std::string& spelling : ReadLines(folder / file)) {
      auto found = words.find(ToLowerSafe(spelling));
      if (found != words.end() && found->second.spelling == spelling) found->second.*flag = true;
    }
  };
  mark("headwords.txt", &Word::isHeadword);
  mark("nouns.txt", &Word::isNoun);
  auto raise = [&](const std::filesystem::path& file, double least) {
    if (!std::filesystem::exists(file)) return;
    for (const std::string& known : ReadWords(file)) {
      Word& word = words[known];
      std::string spelling = language == Language::German ? Capitalised(known) : known;
      if (word.spelling.empty()) word = {known, judge.Commonness(spelling)};
      word.isHeadword = true;
      word.commonness = std::max(word.commonness, least);
    }
  };
  auto lists = std::filesystem::path(WORD_LISTS);
  raise(folder / "memorable.txt", KNOWN);
  raise(lists / (LanguageCode(language) + "-known.txt"), KNOWN);
  raise(lists / (LanguageCode(language) + "-everyday.txt"), EVERYDAY);

  if (language == Language::English) {
    for (auto& [lower, word] : words) word.isHeadword = word.isHeadword && !IsDerivedInEnglish(lower, words);
  }
  std::vector<Word> sorted;
  for (const auto& [lower, word] : words) {
    if (language == Language::German && IsMereEndingInGerman(word, words)) continue;
    sorted.push_back(word);
    if (!word.isHeadword && language != Language::English) sorted.back().commonness -= INFLECTION;
  }
  std::ranges::sort(sorted, [](const Word& a, const Word& b) {
    return a.commonness != b.commonness ? a.commonness > b.commonness : a.spelling < b.spelling;
  });
  return sorted;
}
