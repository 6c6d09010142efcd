#pragma once

#include "engine/base/HttpClient.h"
#include "engine/core/Component.h"

// Checks the connection, downloads texts and uploads values, one request of each kind at a time: a second one is
// dropped without a callback. Requests end with the manager, or when its component's object is deactivated.
class NetworkManager {
 public:
  using Azione = std::function<void()>;
  // Receives the text of the answer, or of the error. To pass an event of a component: std::ref(event).
  using Testo = std::function<void(const std::string&)>;

  // The server for the default addresses, such as "https://example.com/". Without one, nothing is sent to them.
  static inline std::string server;
  static std::string IndirizzoSulServer(std::string_view percorso);
  static std::string IndirizzoTestConnessione() { return IndirizzoSulServer("Games/ConnectionTest.txt"); }

  explicit NetworkManager(Component& scriptPadre) : scriptPadre(scriptPadre) {}
  ~NetworkManager();
  NetworkManager(const NetworkManager&) = delete;

  void CheckConnection(Azione callbackSuccesso = nullptr, Azione callbackFallimento = nullptr, float tempoTimeOut = 20,
                       std::string urlDaTestare = IndirizzoTestConnessione());
  void ScaricaValore(std::string urlFileTXT, Testo callbackSuccesso = nullptr, Testo callbackFallimento = nullptr,
                     float tempoTimeOut = 20);
  // Sends the value as the field "ValoreCaricato" of a form.
  void CaricaValore(std::string urlDoveCaricare, std::string_view valoreDaCaricare, Testo callbackSuccesso = nullptr,
                    Testo callbackFallimento = nullptr, float tempoTimeOut = 20);
  using Form = std::vector<std::pair<std::string, std::string>>;
  void CaricaValore(std::string urlDoveCaricare, const Form& formDaCaricare, Testo callbackSuccesso = nullptr,
                    Testo callbackFallimento = nullptr, float tempoTimeOut = 20);

  // The result of the last check of the connection.
  bool IsConnesso() const { return connesso; }
  bool IsCheckingConnection() const { return check.IsRunning(); }
  bool IsScaricandoValore() const { return download.IsRunning(); }
  bool IsCaricandoValore() const { return upload.IsRunning(); }

 private:
  using Kind = RoutineHandle NetworkManager::*;
  void Begin(Kind kind, HttpRequest request, Testo success, Testo failure);
  Routine Send(Kind kind, HttpRequest request, Testo success, Testo failure);

  Ref<Component> scriptPadre;
  bool connesso = false;
  RoutineHandle check, download, upload;
};
