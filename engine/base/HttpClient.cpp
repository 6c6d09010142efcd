#include "engine/base/HttpClient.h"

#include <curl/curl.h>

#include "engine/base/EngineLog.h"

namespace {

// Nothing that the app asks for is larger; a server that sends more is not the right one.
constexpr std::size_t LARGEST_BODY = 16 << 20;

class CurlExchange;

// Shared by all transfers, which therefore also share connections.
class CurlMulti {
 public:
  CurlMulti() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    handle = curl_multi_init();
  }
  ~CurlMulti() { curl_multi_cleanup(handle); }

  void Work();

  CURLM* handle;
};

class CurlExchange : public HttpExchange {
 public:
  CurlExchange(std::shared_ptr<CurlMulti> multi, HttpRequest newRequest)
      : multi(std::move(multi)), request(std::move(newRequest)), easy(curl_easy_init()) {
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_URL, request.url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 5L);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_TIMEOUT_MS, long(request.timeoutSeconds * 1000));
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](const char* data, std::size_t, std::size_t size, CurlExchange* exchange) {
          if (exchange->body.size() + size > LARGEST_BODY) return std::size_t(0);
          exchange->body.append(data, size);
          return size;
        });
    if (request.method == "HEAD") {
      Set(CURLOPT_NOBODY, 1L);
    } else if (request.method != "GET") {
      Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
      Set(CURLOPT_POSTFIELDS, request.body.data());
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
      headers = curl_slist_append(headers, ("Content-Type: " + request.contentType).c_str());
      Set(CURLOPT_HTTPHEADER, headers);
    }
    curl_multi_add_handle(this->multi->handle, easy);
  }
  CurlExchange(const CurlExchange&) = delete;
  ~CurlExchange() override {
    curl_multi_remove_handle(multi->handle, easy);
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }

  bool IsDone() override {
    if (!isDone) multi->Work();
    return isDone;
  }

  void Finish(CURLcode result) {
    isDone = true;
    isAnswered = result == CURLE_OK;
    if (!isAnswered) {
      body.clear();
      error = curl_easy_strerror(result);
      EngineLog::Info("No answer from " + request.url + ": " + error);
      return;
    }
    long code = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
    status = int(code);
  }

 private:
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(easy, option, value);
  }

  std::shared_ptr<CurlMulti> multi;
  HttpRequest request;
  CURL* easy;
  curl_slist* headers = nullptr;
  bool isDone = false;
};

void CurlMulti::Work() {
  int running = 0;
  curl_multi_perform(handle, &running);
  int left = 0;
  while (CURLMsg* message = curl_multi_info_read(handle, &left)) {
    if (message->msg != CURLMSG_DONE) continue;
    CurlExchange* exchange = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
    exchange->Finish(message->data.result);
  }
}

class CurlClient : public HttpClient {
 public:
  std::shared_ptr<HttpExchange> Send(HttpRequest request) override {
    // Made when it is first needed, as loading the certificates takes a while.
    if (!multi) multi = std::make_shared<CurlMulti>();
    return std::make_shared<CurlExchange>(multi, std::move(request));
  }

 private:
  std::shared_ptr<CurlMulti> multi;
};

CurlClient network;

}  // namespace

HttpClient* HttpClient::current = &network;

HttpClient& HttpClient::Network() { return network; }
