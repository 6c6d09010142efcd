/*
 * Runs three kinds of request, a connection check, a download and an upload, through one path. The
 * public methods shape a request and its callbacks, Begin starts Send as a routine on scriptPadre,
 * and Send reports to one of the two callbacks. The members check, download and upload hold the
 * running routine of their kind, so different kinds may overlap while a second request of the same
 * kind is dropped.
 */
#include "BrenvikFramework/network/NetworkManager.h"

#include <fmt/format.h>

#include "BrenvikFramework/helpers/TextHelpers.h"

std::string NetworkManager::IndirizzoSulServer(std::string_view percorso) {
  // An empty result makes Send report that there is no address.
  if (server.empty()) return "";
  return server + (server.ends_with('/') ? "" : "/") + std::string(percorso);
}

NetworkManager::~NetworkManager() {
  // Send uses this object after its waits, so the routines must not outlive it.
  for (const RoutineHandle& request : {check, download, upload}) request.Stop();
}

void NetworkManager::CheckConnection(Azione callbackSuccesso, Azione callbackFallimento, float tempoTimeOut,
                                     std::string urlDaTestare) {
  auto answer = [this](bool isConnected, Azione callback) {
    return [=, this](const std::string&) {
      // Set first, so the callback already sees the new state.
      connesso = isConnected;
      if (callback) callback();
    };
  };
  Begin(&NetworkManager::check, {.url = std::move(urlDaTestare), .timeoutSeconds = tempoTimeOut},
        answer(true, std::move(callbackSuccesso)), answer(false, std::move(callbackFallimento)));
}

void NetworkManager::ScaricaValore(std::string urlFileTXT, Testo callbackSuccesso, Testo callbackFallimento,
                                   float tempoTimeOut) {
  Begin(&NetworkManager::download, {.url = std::move(urlFileTXT), .timeoutSeconds = tempoTimeOut},
        std::move(callbackSuccesso), std::move(callbackFallimento));
}

void NetworkManager::CaricaValore(std::string urlDoveCaricare, std::string_view valoreDaCaricare,
                                  Testo callbackSuccesso, Testo callbackFallimento, float tempoTimeOut) {
  CaricaValore(std::move(urlDoveCaricare), Form{{"ValoreCaricato", std::string(valoreDaCaricare)}},
               std::move(callbackSuccesso), std::move(callbackFallimento), tempoTimeOut);
}

void NetworkManager::CaricaValore(std::string urlDoveCaricare, const Form& formDaCaricare, Testo callbackSuccesso,
                                  Testo callbackFallimento, float tempoTimeOut) {
  using BrenvikFramework::PercentEncode;
  std::string body;
  // Encoded names and values are joined as in a=1&b=2; the first pair gets no separator.
  for (const auto& [name, value] : formDaCaricare) {
    body += (body.empty() ? "" : "&") + PercentEncode(name) + "=" + PercentEncode(value);
  }
  Begin(&NetworkManager::upload,
        {.url = std::move(urlDoveCaricare),
         .method = "POST",
         .body = std::move(body),
         .contentType = "application/x-www-form-urlencoded",
         .timeoutSeconds = tempoTimeOut},
        std::move(callbackSuccesso), std::move(callbackFallimento));
}

void NetworkManager::Begin(Kind kind, HttpRequest request, Testo success, Testo failure) {
  // A dropped request calls neither callback.
  if ((this->*kind).IsRunning() || !scriptPadre) return;
  this->*kind = scriptPadre->Start(Send(kind, std::move(request), std::move(success), std::move(failure)));
}

Routine NetworkManager::Send(Kind kind, HttpRequest request, Testo success, Testo failure) {
  if (request.url.empty()) {
    // Waiting a frame keeps the failure from being reported inside the caller's own call.
    co_await NextFrame();
    this->*kind = {};
    if (failure) failure("There is no address");
    co_return;
  }
  auto exchange = HttpClient::Get().Send(std::move(request));
  co_await Until([&] { return exchange->IsDone(); });
  // The callbacks may already ask for more.
  this->*kind = {};
  // 204 counts as success and 404 fails as "HTTP 404"; without an answer the exchange's own error
  // text is passed on.
  bool isGood = exchange->isAnswered && exchange->status >= 200 && exchange->status < 300;
  if (isGood && success) success(exchange->body);
  if (!isGood && failure) failure(exchange->isAnswered ? fmt::format("HTTP {}", exchange->status) : exchange->error);
}
