// Makes the levels of the letter-wheel crossword. Where there are some already, it changes only those with a word that
// was taken off the lists.
//
//   crosswords SOURCES GAMES [LANGUAGE...]
//
// SOURCES is the folder that tools/Words/fetch-sources.sh filled, GAMES the folder with all games. LANGUAGE is a code
// such as "en"; without one, all languages are made.

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"
#include "tools/Words/CrosswordLevels.h"

namespace {

using Wordfinder::Crossword;

// Where the programs of the games' data put a resource.
std::filesystem::path FileOf(const std::filesystem::path& games, const std::filesystem::path& resource) {
  return games / resource.parent_path() / "data" / resource.filename();
}

std::optional<std::vector<Crossword>> Load(std::filesystem::path file) {
  auto stream = ReadFile(file += ".br");
  if (!stream) return std::nullopt;
  return FromJson<std::vector<Crossword>>(DecompressBrotli(*stream));
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    fmt::print("Usage: crosswords SOURCES GAMES [LANGUAGE...]\n");
    return 1;
  }
  std::vector<std::string> codes(argv + 3, argv + argc);
  for (Language language : ALL_LANGUAGES) {
    if (!codes.empty() && !std::ranges::count(codes, LanguageCode(language))) continue;
    CrosswordVocabulary vocabulary(RankedWords(argv[1], language), language);
    CrosswordVocabulary regional(RegionalWords(language), language);
    for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
      auto crosswords = MakeCrosswords(vocabulary, CrosswordKind::Of(difficulty));
      // Who finds a word of their own country is not to be told that it's wrong.
      std::erase_if(crosswords, [&regional](const Crossword& crossword) {
        return !regional.SpelledBy(ToCodePoints(crossword.words[0].word)).empty();
      });
      // Only English has more than one set; its first is what new players get.
      constexpr LevelCurve CURVES[] = {{0.6, 1.3}, {0.7, 1}, {0.8, 0.8}, {0.9, 0.6}};
      for (int set = 0; set < (language == Language::English ? 4 : 1); set++) {
        int curve = language == Language::English ? set : 1;
        std::string name = Wordfinder::LevelFileChoice().FileName(language, difficulty, set);
        std::filesystem::path file = FileOf(argv[2], name);
        auto old = Load(file);
        auto levels = old ? WithWordsOf(vocabulary, *old, crosswords) : InPlayingOrder(crosswords, CURVES[curve]);
        std::filesystem::create_directories(file.parent_path());
        Utils::SaveToBrotliFile(file, ToJson(levels));
        fmt::print("{:<35} {:4} levels\n", name, levels.size());
        std::fflush(stdout);
      }
    }
  }
}
