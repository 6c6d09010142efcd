#pragma once

#include "BrenvikFramework/Singleton.h"
#include "BrenvikFramework/network/NetworkManager.h"
#include "engine/base/Clock.h"

// Components that a scene may use to fetch a text, to count installations, to ask for a rating and to open a page.

class ScaricaValoreInternet : public Component {
 public:
  // If empty, the text of the connection test on the framework's server is downloaded.
  std::string urlValoreDaScaricare;
  // Downloads automatically: on its first frame, or whenever it is enabled.
  bool onStart = false, onEnable = false;
  Event<std::string> callbackSuccesso, callbackFallimento;

  // Does nothing while a download is under way.
  void ScaricaValore();
  void OnStart();
  void OnFirstFrame() override { OnStart(); }
  void OnEnable() override;

 private:
  Transient<std::shared_ptr<NetworkManager>> networkManager;
};

// Tells a server once that the app has been installed, and tries again at every start until that has worked.
class DownloadCounter : public Component {
 public:
  // If empty, the script on the framework's server.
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

  // When it is time to ask, shows the window and returns true.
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
  // Opens `urlAndroid` or `urlIOS` instead of `url`.
  bool diversificaUrl = false;
  std::string urlAndroid, urlIOS;

  void ApriLink();
  void OpenUrl(const std::string& indirizzo);
};
