// Creates the word lists of the five-letter game and of hangman.
//
//   word_lists SOURCES GAMES
//
// SOURCES is the folder created by tools/Words/fetch-sources.sh, GAMES the folder with all games.

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <cstdio>

#include "Games/Separate/74_WORDLE/WordleWords.h"
#include "Games/Separate/76_HANGMAN/HangmanWords.h"
#include "foundation/ResourceLoading.h"
#include "tools/Words/WordLists.h"

int main(int argc, char** argv) {
  if (argc != 3) {
    std::puts("Usage: word_lists SOURCES GAMES");
    return 1;
  }
  std::filesystem::path sources = argv[1], games = argv[2];
  auto save = [&games](const std::string& resource, const std::vector<std::string>& words) {
    // The resource "74_WORDLE/words" is in the folder 74_WORDLE/data.
    std::filesystem::path name = resource, file = games / name.parent_path() / "data" / name.filename();
    std::filesystem::create_directories(file.parent_path());
    Utils::SaveToBrotliFile(file, fmt::format("{}", fmt::join(words, "\n")));
    fmt::print("{:<35} {:6} words\n", resource, words.size());
  };
  for (Language language : ALL_LANGUAGES) {
    auto vocabulary = RankedWords(sources, language);
    save(Wordle::WordleWords::FileName(language, "common"), FiveLetterAnswers(vocabulary, language));
    save(Wordle::WordleWords::FileName(language, "all"), FiveLetterGuesses(sources, language));
    save(Hangman::WordsFileName(language), HangmanWords(vocabulary, language));
  }
}
