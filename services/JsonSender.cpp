/*
 * Each JSON text goes out in its own PUT request, one at a time per sender. Send appends to the
 * queue and starts SendAll only if `sending` is false; SendAll empties the queue and then clears
 * the flag, so that a later Send starts it again.
 */
#include "services/JsonSender.h"

#include "engine/base/HttpClient.h"
#include "foundation/ThreadUtil.h"
#include "services/ServiceSettings.h"

namespace {

constexpr float TIMEOUT_SECONDS = 30;

}  // namespace

void JsonSender::Send(std::string url, std::string json) {
  // What is sent tells something about the user.
  if (!IsPrivateAddress(url)) return;
  if (queue->items.size() > MAX_QUEUE_SIZE) queue->items.pop_front();
  queue->items.push_back({std::move(url), std::move(json)});
  if (queue->sending) return;
  queue->sending = true;
  // The coroutine shares ownership of the queue, so waiting texts still go out if this sender is
  // destroyed.
  ThreadUtil::StartCoroutine(SendAll(queue));
}

Routine JsonSender::SendAll(std::shared_ptr<Queue> queue) {
  while (!queue->items.empty()) {
    Item item = std::move(queue->items.front());
    queue->items.pop_front();
    HttpRequest request{.url = std::move(item.url),
                        .method = "PUT",
                        .body = std::move(item.json),
                        .contentType = "application/json",
                        .timeoutSeconds = TIMEOUT_SECONDS};
    auto exchange = HttpClient::Get().Send(std::move(request));
    co_await Until([&] { return exchange->IsDone(); });
  }
  queue->sending = false;
}
