#pragma once

#include "engine/base/HttpClient.h"
#include "engine/core/Component.h"

// Asks web servers for texts and sends them some, one request of each kind at a time: another one of its kind is
// dropped without a call. Requests end with the activity of its object.
class NetworkManager : public Component {
 public:
  // Gets the text of the answer, or what went wrong.
  using Testo = std::function<void(const std::string&)>;

  void CheckConnection(std::string urlDaTestare, std::function<void(bool)> callback, float tempoTimeOut = 20);
  void ScaricaValore(std::string urlFileTXT, Testo callbackSuccesso, Testo callbackFallimento = nullptr,
                     float tempoTimeOut = 20);
  // As the field "ValoreCaricato" of a form.
  void CaricaValore(std::string urlDoveCaricare, std::string_view valoreDaCaricare, Testo callbackSuccesso = nullptr,
                    Testo callbackFallimento = nullptr, float tempoTimeOut = 20);
  using Form = std::vector<std::pair<std::string, std::string>>;
  void CaricaValore(std::string urlDoveCaricare, const Form& formDaCaricare, Testo callbackSuccesso = nullptr,
                    Testo callbackFallimento = nullptr, float tempoTimeOut = 20);
  // What the last check has found.
  bool IsConnesso() const { return connesso; }

 private:
  using Kind = RoutineHandle NetworkManager::*;
  void Begin(Kind kind, HttpRequest request, Testo success, Testo failure);
  Routine Send(Kind kind, HttpRequest request, Testo success, Testo failure);

  bool connesso = false;
  RoutineHandle check, download, upload;
};
