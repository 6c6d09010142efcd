// Makes the levels of the letter-wheel crossword.
//
//   crosswords SOURCES GAMES [LANGUAGE...]
//
// SOURCES is the folder that tools/Words/fetch-sources.sh filled, GAMES the folder with all games. LANGUAGE is a code
// such as "en"; without one, all languages are made.

#include <fmt/format.h>

#include <algorithm>

#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"
#include "tools/Words/CrosswordLevels.h"

namespace {

void Save(const std::filesystem::path& games, const std::string& resource,
          const std::vector<Wordfinder::Crossword>& levels) {
  std::filesystem::path name = resource, file = games / name.parent_path() / "data" / name.filename();
  std::filesystem::create_directories(file.parent_path());
  Utils::SaveToBrotliFile(file, ToJson(levels));
  fmt::print("{:<35} {:4} levels\n", resource, levels.size());
  std::fflush(stdout);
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
    for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
      auto crosswords = MakeCrosswords(vocabulary, CrosswordKind::Of(difficulty));
      // Only English has more than one set; its first is what new players get.
      constexpr LevelCurve CURVES[] = {{0.6, 1.3}, {0.7, 1}, {0.8, 0.8}, {0.9, 0.6}};
      for (int set = 0; set < (language == Language::English ? 4 : 1); set++) {
        int curve = language == Language::English ? set : 1;
        std::string name = Wordfinder::LevelFileChoice().FileName(language, difficulty, set);
        Save(argv[2], name, InPlayingOrder(crosswords, CURVES[curve]));
      }
    }
  }
}
