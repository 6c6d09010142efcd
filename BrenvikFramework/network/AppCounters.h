#pragma once

#include "BrenvikFramework/Singleton.h"
#include "BrenvikFramework/network/NetworkManager.h"
#include "engine/base/Clock.h"

// Components that a scene may use to fetch a text, to count installations, to ask for a rating and to open a page.

class ScaricaValoreInternet : public Component {
 public:
  // Unless set, the text with which the framework's server answers a test.
  std::string urlValoreDaScaricare;
  // By itself: on its first frame, or whenever it is enabled.
  bool onStart = false, onEnable = false;
  Event<std::string> callbackSuccesso, callbackFallimento;

  // Nothing happens while one is on its way.
  void ScaricaValore();
  void OnStart();
  void OnFirstFrame() override { OnStart(); }
  void OnEnable() override;

 private:
  Transient<std::shared_ptr<NetworkManager>> networkManager;
};

// Tells a server once that the app has been installed, and tries again at the next start until that has worked.
class DownloadCounter : public Component {
 public:
  // Unless set, the script on the framework's server.
  std::string urlFilePHP;
  float delay = 4;

  void OnFirstFrame() override;

 private:
  Routine Report();

  Transient<std::shared_ptr<NetworkManager>> networkManager;
};

// Asks for a rating after enough starts and days, until the player has answered.
class ValutaApp : public Singleton<ValutaApp> {
 public:
  std::string linkPlayStoreAndroid;
  struct ParametriMail {
    std::string mail, oggetto = "What I don't like", messaggio;
  } parametriMail;
  int accensioniNecessarie = 15;
  int giorniNecessari = 5;
  Ref<SceneObject> finestraValutazione;

  // True when it is time, and the window is shown.
  bool ChiediValutazione();
  // The answers.
  void ValutaYes();
  void ValutaNo();
  void ValutaDopo();
  void SpedisciMail();
  void ApriMarket();

  void OnFirstFrame() override;

 private:
  bool ShouldAsk() const;
  bool HasFinestra() const;

  int accensioni = 0;
  std::optional<LocalTime> primoAccesso;
  bool rimandato = false;
};

class ApriLinkUrl : public Component {
 public:
  std::string url;
  // Each kind of phone has its own.
  bool diversificaUrl = false;
  std::string urlAndroid, urlIOS;

  void ApriLink();
  void OpenUrl(const std::string& indirizzo);
};
