#pragma once

#include <gmock/gmock.h>

#include <mutex>

#include "engine/base/EngineLog.h"

// For tests: hears every error that is logged and every exception that the engine catches, and in the end fails the
// test for those that it did not expect.
class HeardErrors {
 public:
  HeardErrors() = default;
  HeardErrors(const HeardErrors&) = delete;
  ~HeardErrors() {
    EngineLog::Unsubscribe(subscription);
    EXPECT_THAT(errors, testing::IsEmpty());
  }

  // One error with this text has been heard, as it should.
  void Expect(std::string_view text) {
    std::lock_guard lock(mutex);
    auto found = std::ranges::find_if(errors, [&](const std::string& error) { return error.find(text) != error.npos; });
    if (found == errors.end()) {
      ADD_FAILURE() << "No error: " << text;
    } else {
      errors.erase(found);
    }
  }
  // For tests that damage something, and look at what the player gets instead of the error.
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
