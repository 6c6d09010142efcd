#pragma once

#include <gmock/gmock.h>

#include <mutex>

#include "engine/base/EngineLog.h"

// For tests: collects all logged errors and all exceptions that the engine catches. At the end, the test fails if any
// of them was not expected.
class HeardErrors {
 public:
  HeardErrors() = default;
  HeardErrors(const HeardErrors&) = delete;
  ~HeardErrors() {
    EngineLog::Unsubscribe(subscription);
    EXPECT_THAT(errors, testing::IsEmpty());
  }

  // Expects that an error with this text was logged.
  void Expect(std::string_view text) {
    std::lock_guard lock(mutex);
    auto found = std::ranges::find_if(errors, [&](const std::string& error) { return error.find(text) != error.npos; });
    if (found == errors.end()) {
      ADD_FAILURE() << "No error: " << text;
    } else {
      errors.erase(found);
    }
  }
  // Ignores all errors so far, for tests that damage something and check what the player sees instead.
  void Forgive() {
    std::lock_guard lock(mutex);
    errors.clear();
  }

 private:
  void Hear(const EngineLog::Entry& entry) {
    if (!entry.IsFault()) return;
    std::lock_guard lock(mutex);
    errors.push_back(entry.text);
  }

  std::mutex mutex;
  std::vector<std::string> errors;
  int subscription = EngineLog::Subscribe([this](const EngineLog::Entry& entry) { Hear(entry); });
};
