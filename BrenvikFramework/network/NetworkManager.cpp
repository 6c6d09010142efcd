#include "BrenvikFramework/network/NetworkManager.h"

#include <fmt/format.h>

#include "BrenvikFramework/helpers/TextHelpers.h"

void NetworkManager::CheckConnection(std::string urlDaTestare, std::function<void(bool)> callback, float tempoTimeOut) {
  auto answer = [self = Ref<NetworkManager>(this), callback = std::move(callback)](bool isConnected) {
    self->connesso = isConnected;
    if (callback) callback(isConnected);
  };
  Begin(
      &NetworkManager::check, {.url = std::move(urlDaTestare), .timeoutSeconds = tempoTimeOut},
      [answer](const std::string&) { answer(true); }, [answer](const std::string&) { answer(false); });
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
  if (!(this->*kind).IsRunning()) {
    this->*kind = Start(Send(kind, std::move(request), std::move(success), std::move(failure)));
  }
}

Routine NetworkManager::Send(Kind kind, HttpRequest request, Testo success, Testo failure) {
  auto exchange = HttpClient::Get().Send(std::move(request));
  co_await Until([&] { return exchange->IsDone(); });
  // The callbacks may already ask for more.
  this->*kind = {};
  bool isGood = exchange->isAnswered && exchange->status >= 200 && exchange->status < 300;
  if (isGood && success) success(exchange->body);
  if (!isGood && failure) failure(exchange->isAnswered ? fmt::format("HTTP {}", exchange->status) : "No answer");
}
