#pragma once

#include <stdexcept>
#include <string>

// Reads a text from start to end, a character or a part at a time.
class MyStringReader {
 public:
  explicit MyStringReader(std::string s) : s(std::move(s)) {}

  // Throws at the end of the text.
  char Read() {
    char character = Peek();
    ++pos;
    return character;
  }
  char ReadChar() { return Read(); }
  char Peek() const {
    if (Finished()) throw std::out_of_range("The text ends after " + std::to_string(pos) + " characters");
    return s[pos];
  }
  char PeekChar() const { return Peek(); }
  bool Finished() const { return pos >= s.size(); }

  // Reads up to the next separator, or to the end if there is none.
  std::string ReadToSeparator(char separator, bool consumeSeparator) {
    std::size_t end = s.find(separator, pos);
    if (end == s.npos) return ReadToEnd();
    std::string piece = s.substr(pos, end - pos);
    pos = end + consumeSeparator;
    return piece;
  }
  // The same, but returns false if there is no separator.
  bool TryReadToSeparator(std::string& result, char separator, bool consumeSeparator) {
    bool follows = s.find(separator, pos) != s.npos;
    result = ReadToSeparator(separator, consumeSeparator);
    return follows;
  }
  std::string ReadToEnd() {
    std::string rest = Finished() ? "" : s.substr(pos);
    pos = s.size();
    return rest;
  }

 private:
  std::size_t pos = 0;
  std::string s;
};
