#include "BrenvikFramework/network/AppCounters.h"

#include <charconv>

#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/helpers/PlatformHelpers.h"
#include "BrenvikFramework/helpers/TextHelpers.h"
#include "engine/base/Store.h"
#include "foundation/ApplicationUtil.h"

// ---- ScaricaValoreInternet ----

void ScaricaValoreInternet::OnEnable() {
  if (onEnable) ScaricaValore();
}

void ScaricaValoreInternet::ScaricaValore() {
  auto raise = [self = Ref<ScaricaValoreInternet>(this)](Event<std::string> ScaricaValoreInternet::*event) {
    return [self, event](const std::string& text) {
      if (self) (self.Get()->*event).Raise(text);
    };
  };
  Object().GetOrAdd<NetworkManager>().ScaricaValore(urlValoreDaScaricare,
                                                    raise(&ScaricaValoreInternet::callbackSuccesso),
                                                    raise(&ScaricaValoreInternet::callbackFallimento));
}

// ---- DownloadCounter ----

namespace {
constexpr std::string_view REPORTED = "DownloadCounter_Registrato";
}

void DownloadCounter::OnFirstFrame() {
  if (!urlFilePHP.empty() && Store::Get().GetInt(REPORTED, 0) == 0) Start(Report());
}

Routine DownloadCounter::Report() {
  co_await RealSeconds(delay);
  auto report = [network = Ref(Object().GetOrAdd<NetworkManager>()), url = urlFilePHP](bool isConnected) {
    if (!isConnected) return;
    network->ScaricaValore(url, [](const std::string&) {
      Store::Get().SetInt(REPORTED, 1);
      Store::Get().Flush();
    });
  };
  urlDaTestare.empty() ? report(true) : Object().Get<NetworkManager>()->CheckConnection(urlDaTestare, report);
}

// ---- ValutaApp ----

namespace {

constexpr std::string_view STARTS = "ValutaApp_accensioni";
constexpr std::string_view FIRST_USE = "ValutaApp_dataPrimoAccesso";
constexpr std::string_view ANSWERED = "ValutaApp_promptValutaMostrato";

// Times are stored in steps of 100 ns since year 1.
constexpr std::int64_t TICKS_PER_SECOND = 10'000'000;

}  // namespace

void ValutaApp::OnFirstFrame() {
  Store& store = Store::Get();
  if (store.GetInt(ANSWERED, 0)) return;
  accensioni = store.GetInt(STARTS, 0) + 1;
  store.SetInt(STARTS, accensioni);

  std::string stored = store.GetString(FIRST_USE, "");
  std::int64_t ticks = 0;
  if (std::from_chars(stored.data(), stored.data() + stored.size(), ticks).ec == std::errc() && ticks > 0) {
    primoAccesso = NEVER_LOCAL + std::chrono::seconds(ticks / TICKS_PER_SECOND);
  } else {
    auto now = Clock::Get().LocalNow() - NEVER_LOCAL;
    store.SetString(FIRST_USE, std::to_string(now.count() * TICKS_PER_SECOND));
  }
  store.Flush();
}

bool ValutaApp::ShouldAsk() const {
  return !rimandato && !Store::Get().GetInt(ANSWERED, 0) && accensioni >= accensioniNecessarie && primoAccesso &&
         Clock::Get().LocalNow() - *primoAccesso >= std::chrono::days(giorniNecessari);
}

bool ValutaApp::ChiediValutazione() {
  if (!ShouldAsk()) return false;
  Appear(*finestraValutazione);
  return true;
}

void ValutaApp::ValutaNo() {
  Store::Get().SetInt(ANSWERED, 1);
  Store::Get().Flush();
  Disappear(*finestraValutazione, [window = finestraValutazione] { window->Destroy(); });
}

void ValutaApp::ValutaYes() {
  ValutaNo();
  ApriMarket();
}

void ValutaApp::ApriMarket() { ApplicationUtil::OpenURL(linkPlayStoreAndroid); }

void ValutaApp::ValutaDopo() {
  rimandato = true;
  Disappear(*finestraValutazione);
}

void ValutaApp::SpedisciMail() {
  using BrenvikFramework::PercentEncode;
  ValutaNo();
  ApplicationUtil::OpenURL("mailto:" + parametriMail.mail + "?subject=" + PercentEncode(parametriMail.oggetto) +
                           "&body=" + PercentEncode(parametriMail.messaggio));
}

// ---- ApriLinkUrl ----

void ApriLinkUrl::ApriLink() {
  const std::string& own = BrenvikFramework::IsAndroid() ? urlAndroid : urlIOS;
  ApplicationUtil::OpenURL(diversificaUrl ? own : url);
}
