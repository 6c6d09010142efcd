/*
 * Loads the word list of a language and drops the words that the keyboard can't spell.
 */
#include "Games/Separate/76_HANGMAN/HangmanWords.h"

#include <algorithm>

#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"

namespace Hangman {

std::vector<std::string> LoadWords(Language language) {
  std::vector<std::string> words = Utils::LoadFile(WordsFileName(language));
  // Damaged words may contain letters that have no key.
  std::erase_if(words, [](const std::string& word) {
    // One capital or accented letter is enough to drop a word. The others keep their order,
    // easiest first.
    return !std::ranges::all_of(word, [](char c) { return c >= 'a' && c <= 'z'; });
  });
  return words;
}

std::string WordsFileName(Language language) { return "76_HANGMAN/" + LanguageCode(language) + "_common"; }

}  // namespace Hangman
