// Creates the levels of the letter-wheel crossword. No level occurs in two difficulties, so that players don't see it
// again. If there are levels already, it only changes those with a word that was removed from the lists, and those that
// also occur in a harder difficulty.
//
//   crosswords SOURCES GAMES [LANGUAGE...]
//
// SOURCES is the folder created by tools/Words/fetch-sources.sh, GAMES the folder with all games. LANGUAGE is a code
// such as "en"; without one, the levels of all languages are created.

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>

#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"
#include "tools/Words/CrosswordLevels.h"

namespace {

using Wordfinder::Crossword;
using Levels = std::vector<Crossword>;

// A crossword that suits two difficulties is used for the harder one.
constexpr std::array HARDEST_FIRST{Difficulty::Hard, Difficulty::Medium, Difficulty::Easy};

// The file of a resource among the games' data.
std::filesystem::path FileOf(const std::filesystem::path& games, const std::filesystem::path& resource) {
  return games / resource.parent_path() / "data" / resource.filename();
}

// Returns no levels if the file doesn't exist yet.
Levels Load(std::filesystem::path file) {
  auto stream = ReadFile(file += ".br");
  return stream ? FromJson<Levels>(DecompressBrotli(*stream)) : Levels();
}

// All possible crosswords for each difficulty.
std::map<Difficulty, Levels> CrosswordsOf(const CrosswordVocabulary& vocabulary, const CrosswordVocabulary& regional) {
  std::map<Difficulty, Levels> crosswords;
  for (Difficulty difficulty : HARDEST_FIRST) {
    crosswords[difficulty] = MakeCrosswords(vocabulary, CrosswordKind::Of(difficulty));
    // A player who finds a word that is only used in some countries must not be told that it is wrong.
    std::erase_if(crosswords[difficulty], [&regional](const Crossword& crossword) {
      return !regional.SpelledBy(ToCodePoints(crossword.words[0].word)).empty();
    });
  }
  return crosswords;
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
    auto crosswords = CrosswordsOf(vocabulary, {RegionalWords(language), language});
    // Only English has several sets. New players get the second one, and other languages have one like it.
    constexpr LevelCurve CURVES[] = {{0.6, 1.3}, {0.7, 1}, {0.8, 0.8}, {0.9, 0.6}};
    for (int set = 0; set < (language == Language::English ? 4 : 1); set++) {
      const LevelCurve& curve = CURVES[language == Language::English ? set : 1];
      auto nameOf = [&](Difficulty difficulty) {
        return Wordfinder::LevelFileChoice().FileName(language, difficulty, set);
      };
      std::map<Difficulty, Levels> levels;
      for (Difficulty difficulty : HARDEST_FIRST) levels[difficulty] = Load(FileOf(argv[2], nameOf(difficulty)));
      Levels harder;
      for (Difficulty difficulty : HARDEST_FIRST) {
        Levels unused = crosswords[difficulty];
        for (const auto& [other, itsLevels] : levels) unused = Without(itsLevels, std::move(unused));
        Levels& made = levels[difficulty];
        made = made.empty() ? InPlayingOrder(unused, curve) : Renewed(made, vocabulary, harder, unused);
        harder = made;

        std::filesystem::path file = FileOf(argv[2], nameOf(difficulty));
        std::filesystem::create_directories(file.parent_path());
        Utils::SaveToBrotliFile(file, ToJson(made));
        fmt::print("{:<35} {:4} levels\n", nameOf(difficulty), made.size());
        std::fflush(stdout);
      }
    }
  }
}
