#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>

#include "engine/base/HttpClient.h"
#include "engine/core/Routine.h"

// Sends JSON texts to a web server, one after the other. Texts that can't be sent are lost, and the app doesn't notice.
class Sender {
 public:
  // If too many texts are waiting, the oldest one is dropped.
  void Send(std::string url, std::string json);

  // For the end of the program: takes a moment to send the texts that are still waiting in all queues.
  static void SendRest();

 private:
  static constexpr std::size_t MAX_QUEUE_SIZE = 10;

  struct Queue {
    std::deque<HttpRequest> items;
    std::shared_ptr<HttpExchange> present;
    RoutineHandle sending;
  };
  static Routine SendAll(std::shared_ptr<Queue> queue);
  // The queues with something to send.
  static std::set<std::shared_ptr<Queue>>& Busy();

  std::shared_ptr<Queue> queue = std::make_shared<Queue>();
};

// Removes the name of the user's account, which is part of file paths, from a text.
std::string WithoutAccount(std::string text);
