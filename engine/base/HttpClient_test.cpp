/*
 * Runs the network client against small servers, each given the raw text of its reply and later
 * asked what request it received. Finished() drives one exchange to its end by polling, and the
 * tests then compare its fields. The getaddrinfo below stands in for the system's in the whole
 * test program, so the lookups of other tests pass through it as well. The last test needs no
 * server: it checks which addresses a FakePlatform agrees to open.
 */
#include "engine/base/HttpClient.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <chrono>
#include <thread>

#include "engine/base/OneAnswer.h"
#include "engine/base/Platform.h"

using testing::HasSubstr;

namespace {

// Polls because IsDone() also does the work; sleeping alone would get nowhere. The loop gives up
// after 5000 sleeps of a millisecond, roughly five seconds, which is less than the default
// time-out of ten. A test that expects a time-out must therefore set a shorter one.
std::shared_ptr<HttpExchange> Finished(HttpRequest request) {
  auto exchange = HttpClient::Network().Send(std::move(request));
  for (int i = 0; i < 5000 && !exchange->IsDone(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(exchange->IsDone());
  return exchange;
}

}  // namespace

// Replaces the function with which the library looks up addresses, to imitate a slow name server.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** result) {
  // RTLD_NEXT finds the definition that follows this one in the search order. Calling getaddrinfo
  // by name here would recurse without end.
  static const auto original = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // The name may be null when only a service is looked up. Four seconds exceed the three that
  // NobodyWaitsForASlowNameServer allows, so a single blocking lookup makes it fail.
  if (name && std::string_view(name) == "slow.example") std::this_thread::sleep_for(std::chrono::seconds(4));
  return original(name, service, hints, result);
}

TEST(HttpClient, SendsAndReceives) {
  OneAnswer server("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\nnone");
  auto exchange =
      Finished({.url = server.url, .method = "PUT", .body = "{\"a\":1}", .contentType = "application/json"});
  EXPECT_TRUE(exchange->isAnswered);
  EXPECT_EQ(exchange->status, 404);
  EXPECT_EQ(exchange->body, "none");
  EXPECT_THAT(server.request, testing::StartsWith("PUT /page "));
  EXPECT_THAT(server.request, HasSubstr("Content-Type: application/json"));
  EXPECT_THAT(server.request, HasSubstr("\r\n\r\n{\"a\":1}"));
}

TEST(HttpClient, HeadHasNoBody) {
  // Announces 40 bytes that never come. A client that waited for them after HEAD would end without
  // an answer.
  OneAnswer server("HTTP/1.1 200 OK\r\nContent-Length: 40\r\n\r\n");
  auto exchange = Finished({.url = server.url, .method = "HEAD"});
  EXPECT_EQ(exchange->status, 200);
}

TEST(HttpClient, NothingButWebAddresses) {
  EXPECT_FALSE(Finished({.url = "file:///etc/hostname"})->isAnswered);
  EXPECT_FALSE(Finished({.url = ""})->isAnswered);
  // Here the first address is acceptable and only the target of the redirect is not.
  OneAnswer server("HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n");
  auto exchange = Finished({.url = server.url});
  EXPECT_FALSE(exchange->isAnswered);
  EXPECT_EQ(exchange->body, "");
}

TEST(HttpClient, IsSentOnOnlyToWhatMayBeAsked) {
  OneAnswer last("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhere");
  // Status 307 keeps the method and the body, so the text sent to the first server has to reach
  // the last one.
  OneAnswer first("HTTP/1.1 307 Moved\r\nLocation: " + last.url + "\r\nContent-Length: 0\r\n\r\n");
  auto exchange = Finished({.url = first.url, .method = "PUT", .body = "secret"});
  EXPECT_EQ(exchange->body, "here");
  EXPECT_THAT(last.request, HasSubstr("secret"));

  // Static because isAllowed is a plain function pointer: its lambda can't capture a local
  // variable.
  static std::string forbidden;
  OneAnswer other("HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nhere");
  forbidden = other.url;
  OneAnswer wrong("HTTP/1.1 307 Moved\r\nLocation: " + other.url + "\r\nContent-Length: 0\r\n\r\n");
  exchange = Finished({.url = wrong.url, .method = "PUT", .body = "secret", .isAllowed = [](std::string_view url) {
                         return url != forbidden;
                       }});
  EXPECT_FALSE(exchange->isAnswered);
  // A missing answer alone wouldn't prove that the body stayed here; the second server must not
  // have been contacted at all.
  EXPECT_FALSE(other.wasAsked);
}

TEST(HttpClient, AnswersHaveALimit) {
  const std::string TOO_MUCH = "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\nmuch";
  OneAnswer server(TOO_MUCH), same(TOO_MUCH);
  // The limit is inclusive: four bytes fail with a limit of 3 and pass with 4.
  EXPECT_FALSE(Finished({.url = server.url, .largestAnswer = 3})->isAnswered);
  EXPECT_TRUE(Finished({.url = same.url, .largestAnswer = 4})->isAnswered);
  OneAnswer busy("HTTP/1.1 429 Busy\r\nRetry-After: 600\r\nContent-Length: 0\r\n\r\n");
  EXPECT_EQ(Finished({.url = busy.url})->retryAfterSeconds, 600);
}

TEST(HttpClient, ASilentServerEndsInATimeOut) {
  OneAnswer server("");
  EXPECT_FALSE(Finished({.url = server.url, .timeoutSeconds = 0.2f})->isAnswered);
  // A request that nobody waits for any more is cancelled.
  OneAnswer other("");
  HttpClient::Network().Send({.url = other.url})->IsDone();
}

TEST(HttpClient, NobodyWaitsForASlowNameServer) {
  // A proxy would look up the host name itself and bypass the slow getaddrinfo above. The setting
  // stays in force for the rest of the process.
  setenv("no_proxy", "*", 1);
  auto before = std::chrono::steady_clock::now();
  EXPECT_FALSE(Finished({.url = "http://slow.example", .timeoutSeconds = 0.2f})->isAnswered);
  HttpClient::Network().Send({.url = "http://slow.example"})->IsDone();
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(3));
}

TEST(Platform, OpensOnlyAddresses) {
  FakePlatform platform;
  for (const char* url :
       {"https://example.com/a?b=c", "HTTP://example.com", "mailto:a@example.com", "market://details?id=a.b"}) {
    EXPECT_TRUE(platform.OpenUrl(url)) << url;
  }
  // The last two begin like valid addresses, so checking the scheme alone isn't enough: a space or
  // a line break has to be refused too.
  for (const char* url : {"", "file:///etc/passwd", "/bin/sh", "--help", "javascript:alert(1)",
                          "https://example.com/ -x", "https://example.com\n"}) {
    EXPECT_FALSE(platform.OpenUrl(url)) << url;
  }
  EXPECT_EQ(platform.opened.size(), 4u);
  EXPECT_GT(Platform::Desktop().FreeMemoryBytes(), 1 << 20);
}
