#pragma once

#include <deque>
#include <memory>
#include <set>
#include <string>

#include "engine/base/HttpClient.h"
#include "engine/core/Routine.h"

// Puts JSON texts on a web server, one after the other. What can't be sent is lost: the app never waits for it, and
// never hears of it.
class Sender {
 public:
  // When too many wait, the oldest one makes room.
  void Send(std::string url, std::string json);

  // For the end of the program: gives what still waits in all queues a moment to get away.
  static void SendRest();

 private:
  static constexpr std::size_t MAX_QUEUE_SIZE = 10;

  struct Queue {
    std::deque<HttpRequest> items;
    std::shared_ptr<HttpExchange> present;
    RoutineHandle sending;
  };
  static Routine SendAll(std::shared_ptr<Queue> queue);
  // Those with something to send.
  static std::set<std::shared_ptr<Queue>>& Busy();

  std::shared_ptr<Queue> queue = std::make_shared<Queue>();
};

// The text without the name that the user has on this computer, which stands in the paths of files.
std::string WithoutAccount(std::string text);
