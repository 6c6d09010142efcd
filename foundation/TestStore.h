#pragma once

#include <string>
#include <vector>

#include "engine/base/Store.h"
#include "foundation/Log.h"

// For tests: begins with an empty store, and hears what is logged meanwhile.
class TestStore {
 public:
  TestStore() { Store::Get().DeleteAll(); }
  ~TestStore() {
    Store::Get().DeleteAll();
    Log::MessageAppender.Remove(subscription);
  }

  // The lines of this level and worse, with a letter for the level: "W Too slow".
  std::vector<std::string> lines;

 private:
  int subscription = Log::MessageAppender.Add([this](Log::Type type, const std::string& line) {
    if (type >= Log::Type::Warning) lines.push_back("DIWE"[int(type)] + (" " + line));
  });
};
