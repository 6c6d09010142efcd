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
  // What may be asked, also when a server sends the request on; null for any address of the web.
  bool (*isAllowed)(std::string_view url) = nullptr;
  // In bytes. A server that sends more is not the right one.
  std::size_t largestAnswer = 16 << 20;
};

// A request on its way, and its answer once that is there. Letting go of it cancels the request.
class HttpExchange {
 public:
  virtual ~HttpExchange() = default;

  // To be asked in every frame: the work is done here.
  virtual bool IsDone() = 0;

  // Whether an answer arrived, of whatever status. A broken connection or a time-out gives none.
  bool isAnswered = false;
  int status = 0;
  // How long the server wants to be left alone; 0 when it doesn't say.
  float retryAfterSeconds = 0;
  std::string body;
  // Why there is no answer.
  std::string error;
};

// Talks to web servers without ever making a frame wait:
//
//   auto exchange = HttpClient::Get().Send({.url = address});
//   co_await Until([&] { return exchange->IsDone(); });
//   if (exchange->status == 200) ...
//
// Only http and https addresses are asked, also when a server sends the request on. No name that can't be found and no
// silent server holds up a frame or the end of the app.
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
