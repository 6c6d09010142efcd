#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine/core/Routine.h"

// Puts JSON texts on a web server, one after the other. What can't be sent is lost: the app never waits for it, and
// never hears of it.
class JsonSender {
 public:
  // When too many wait, the oldest one makes room.
  void Send(std::string url, std::string json);

 private:
  static constexpr std::size_t MAX_QUEUE_SIZE = 10;

  struct Item {
    std::string url, json;
  };
  struct Queue {
    std::deque<Item> items;
    bool sending = false;
  };
  static Routine SendAll(std::shared_ptr<Queue> queue);

  std::shared_ptr<Queue> queue = std::make_shared<Queue>();
};
