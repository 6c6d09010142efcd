/*
 * Sends texts with PUT requests, one at a time per queue while the app runs, and several at once
 * at its end. Send enters its queue in Busy and starts SendAll if it isn't running; SendAll
 * removes the queue once it is empty. SendRest takes over whatever the queues in Busy still hold.
 */
#include "services/Sender.h"

#include <pwd.h>
#include <unistd.h>

#include <cctype>
#include <chrono>
#include <cstdlib>
#include <deque>
#include <thread>
#include <vector>

#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"

namespace {

constexpr float TIMEOUT_SECONDS = 30;
constexpr std::chrono::seconds TIME_AT_THE_END{1};
// The number of simultaneous requests, as there is no time to send one after the other, nor to start them all.
constexpr std::size_t MOST_AT_THE_END = 8;

}  // namespace

// The set shares ownership, so a queue with unsent texts outlives its Sender and can still be
// found by SendRest.
std::set<std::shared_ptr<Sender::Queue>>& Sender::Busy() {
  static std::set<std::shared_ptr<Queue>> queues;
  return queues;
}

void Sender::Send(std::string url, std::string json) {
  if (queue->items.size() > MAX_QUEUE_SIZE) queue->items.pop_front();
  // The texts contain data about the user, so they may only be sent to private addresses.
  queue->items.push_back({.url = std::move(url),
                          .method = "PUT",
                          .body = WithoutAccount(std::move(json)),
                          .contentType = "application/json",
                          .timeoutSeconds = TIMEOUT_SECONDS,
                          .isAllowed = IsPrivateAddress});
  Busy().insert(queue);
  if (!queue->sending.IsRunning()) queue->sending = ThreadUtil::StartCoroutine(SendAll(queue));
}

Routine Sender::SendAll(std::shared_ptr<Queue> queue) {
  while (!queue->items.empty()) {
    queue->present = HttpClient::Get().Send(std::move(queue->items.front()));
    queue->items.pop_front();
    co_await Until([&] { return queue->present->IsDone(); });
  }
  queue->present = nullptr;
  Busy().erase(queue);
}

void Sender::SendRest() {
  std::deque<HttpRequest> waiting;
  std::vector<std::shared_ptr<HttpExchange>> exchanges;
  for (const std::shared_ptr<Queue>& queue : std::exchange(Busy(), {})) {
    if (queue->present) exchanges.push_back(std::exchange(queue->present, nullptr));
    std::ranges::move(std::exchange(queue->items, {}), std::back_inserter(waiting));
  }
  auto end = std::chrono::steady_clock::now() + TIME_AT_THE_END;
  // Finished requests free their places in each round. With 20 texts waiting and none under way, 8
  // start at once and the ninth waits for a free place. What hasn't been sent after a second is
  // lost.
  while (!(waiting.empty() && exchanges.empty()) && std::chrono::steady_clock::now() < end) {
    std::erase_if(exchanges, [](const auto& exchange) { return exchange->IsDone(); });
    if (!waiting.empty() && exchanges.size() < MOST_AT_THE_END) {
      exchanges.push_back(HttpClient::Get().Send(std::move(waiting.front())));
      waiting.pop_front();
    } else {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  }
}

std::string WithoutAccount(std::string text) {
  auto replace = [&text](const std::string& path) {
    for (std::size_t at = 0; (at = text.find(path, at)) != text.npos; ++at) {
      // A letter or digit after the path means a longer name: with /home/dev, "/home/dev/x"
      // becomes "/~/x", but "/home/devel" stays. The end of the text counts like a slash.
      char next = at + path.size() < text.size() ? text[at + path.size()] : '/';
      if (!std::isalnum(static_cast<unsigned char>(next))) text.replace(at, path.size(), "/~");
    }
  };
  const char* home = std::getenv("HOME");
  // A home of "/" would match every slash in the text.
  if (home && std::string_view(home).size() > 1) replace(home);
  // Must come after the home directory: replacing the name first would turn /home/dev into
  // /home/~, which the search for the home no longer finds.
  if (const passwd* account = getpwuid(getuid())) replace("/" + std::string(account->pw_name));
  return text;
}
