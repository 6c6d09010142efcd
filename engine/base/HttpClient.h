#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct HttpRequest {
  std::string url;
  std::string method = "GET";
  std::string body{};
  std::string contentType{};
  float timeoutSeconds = 10;
  // Which addresses may be requested, redirects included; null allows any web address.
  bool (*isAllowed)(std::string_view url) = nullptr;
  // In bytes. If the server sends more, the request fails.
  std::size_t largestAnswer = 16 << 20;
};

// A request and, once it has arrived, its answer. Destroying it cancels the request.
class HttpExchange {
 public:
  virtual ~HttpExchange() = default;

  // Call this in every frame, as it also does the work.
  virtual bool IsDone() = 0;

  // Whether an answer has arrived, whatever its status. There is none after a broken connection or a time-out.
  bool isAnswered = false;
  int status = 0;
  // How long the server asks to wait before the next request; 0 if it doesn't say.
  float retryAfterSeconds = 0;
  std::string body;
  // Why there is no answer.
  std::string error;
};

// Talks to web servers without ever blocking a frame:
//
//   auto exchange = HttpClient::Get().Send({.url = address});
//   co_await Until([&] { return exchange->IsDone(); });
//   if (exchange->status == 200) ...
//
// Only http and https addresses are requested, redirects included. Unknown host names and servers that don't answer
// delay neither a frame nor the end of the app.
class HttpClient {
 public:
  virtual ~HttpClient() = default;
  virtual std::shared_ptr<HttpExchange> Send(HttpRequest request) = 0;

  static HttpClient& Get() { return *current; }
  // For tests. The client must live until another one is set.
  static void Use(HttpClient& client) { current = &client; }
  static HttpClient& Network();

 private:
  static HttpClient* current;
};

// Sends nothing: a test answers the requests itself.
class ScriptedHttpClient : public HttpClient {
 public:
  struct Exchange : HttpExchange {
    explicit Exchange(HttpRequest request) : request(std::move(request)) {}
    bool IsDone() override { return isDone; }
    void Answer(int newStatus, std::string newBody = "") {
      isDone = isAnswered = true;
      status = newStatus;
      body = std::move(newBody);
    }
    void Fail() {
      isDone = true;
      error = "No answer";
    }

    HttpRequest request;
    bool isDone = false;
  };

  ScriptedHttpClient() { Use(*this); }
  ~ScriptedHttpClient() override { Use(Network()); }

  std::shared_ptr<HttpExchange> Send(HttpRequest request) override {
    exchanges.push_back(std::make_shared<Exchange>(std::move(request)));
    return exchanges.back();
  }

  std::vector<std::shared_ptr<Exchange>> exchanges;
};
