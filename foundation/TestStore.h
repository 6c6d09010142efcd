#pragma once

#include <string>
#include <vector>

#include "engine/base/Store.h"
#include "foundation/Log.h"

// For tests: starts with an empty store, and records the log.
class TestStore {
 public:
  TestStore() { Store::Get().DeleteAll(); }
  ~TestStore() {
    Store::Get().DeleteAll();
    Log::MessageAppender.Remove(subscription);
  }

  // The recorded warnings and errors, each with a letter for its level: "W Too slow".
  std::vector<std::string> lines;

 private:
  int subscription = Log::MessageAppender.Add([this](Log::Type type, const std::string& line) {
    if (type >= Log::Type::Warning) lines.push_back("DIWE"[int(type)] + (" " + line));
  });
};
