#include "engine/base/HttpClient.h"

#include <curl/curl.h>

#include "engine/base/EngineLog.h"

namespace {

constexpr int MOST_REDIRECTS = 5;

class CurlExchange;

// Used by all transfers, so that they share connections.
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
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_NOSIGNAL, 1L);
    // Without this, cancelling a request waits until its host name has been looked up.
    Set(CURLOPT_QUICK_EXIT, 1L);
    // Certificates are cached only if they come from a single file. Otherwise each connection reads all of them again,
    // which can take longer than a frame, and adds up to seconds when the app sends much at its end.
    Set(CURLOPT_CAPATH, static_cast<const char*>(nullptr));
    Set(CURLOPT_TIMEOUT_MS, long(request.timeoutSeconds * 1000));
    Set(CURLOPT_ACCEPT_ENCODING, "");
    Set(CURLOPT_WRITEDATA, this);
    Set(
        CURLOPT_WRITEFUNCTION, +[](const char* data, std::size_t, std::size_t size, CurlExchange* exchange) {
          if (exchange->body.size() + size > exchange->request.largestAnswer) return std::size_t(0);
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
    Ask(request.url);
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
    if (result != CURLE_OK) return Fail(curl_easy_strerror(result));
    // Redirects are followed here, so that every address is checked like the first one.
    if (const char* location = Info<const char*>(CURLINFO_REDIRECT_URL)) {
      std::string next = location;
      body.clear();
      curl_multi_remove_handle(multi->handle, easy);
      return ++redirects > MOST_REDIRECTS ? Fail("Sent on too often") : Ask(next);
    }
    isDone = isAnswered = true;
    status = int(Info<long>(CURLINFO_RESPONSE_CODE));
    retryAfterSeconds = float(Info<curl_off_t>(CURLINFO_RETRY_AFTER));
  }

 private:
  void Ask(const std::string& url) {
    if (request.isAllowed && !request.isAllowed(url)) return Fail("May not be asked");
    Set(CURLOPT_URL, url.c_str());
    curl_multi_add_handle(multi->handle, easy);
  }
  void Fail(const char* reason) {
    isDone = true;
    body.clear();
    error = reason;
    EngineLog::Info("No answer from " + request.url + ": " + error);
  }

  template <class Value>
  Value Info(CURLINFO info) const {
    Value value{};
    curl_easy_getinfo(easy, info, &value);
    return value;
  }
  template <class Value>
  void Set(CURLoption option, Value value) {
    curl_easy_setopt(easy, option, value);
  }

  std::shared_ptr<CurlMulti> multi;
  HttpRequest request;
  CURL* easy;
  curl_slist* headers = nullptr;
  int redirects = 0;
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
    // Created when it is first needed, as initialising the library takes a while.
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
