#include "Games/Separate/76_HANGMAN/HangmanWords.h"

#include "foundation/ResourceLoading.h"
#include "toolkit/LanguageCode.h"

namespace Hangman {

std::vector<std::string> LoadWords(Language language) { return Utils::LoadFile(WordsFileName(language)); }

std::string WordsFileName(Language language) { return "76_HANGMAN/" + LanguageCode(language) + "_common"; }

}  // namespace Hangman
