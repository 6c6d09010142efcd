// Compresses word lists and other files for the app, and decompresses them again to read or change them:
//   ./tool pack words.txt      makes words.br
//   ./tool pack words.br       makes words.txt

#include <iostream>

#include "engine/base/Files.h"

int main(int argumentCount, char** arguments) {
  if (argumentCount < 2) std::cerr << "Which files?\n";
  int exitCode = argumentCount < 2;
  for (int i = 1; i < argumentCount; ++i) {
    std::filesystem::path file = arguments[i];
    try {
      std::optional<std::string> bytes = ReadFile(file);
      if (!bytes) throw std::runtime_error("There is no file " + file.string());
      if (file.extension() == ".br") {
        WriteFile(file.replace_extension(".txt"), DecompressBrotli(*bytes));
      } else {
        WriteFile(file.replace_extension(".br"), CompressBrotli(*bytes));
      }
      std::cout << file.string() << "\n";
    } catch (const std::exception& error) {
      std::cerr << error.what() << "\n";
      exitCode = 1;
    }
  }
  return exitCode;
}
