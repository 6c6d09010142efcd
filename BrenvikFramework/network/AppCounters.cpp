/*
 * Connects scene components to NetworkManager, the persistent Store and the system's way of
 * opening a URL. The two downloading components each own a NetworkManager, and the counter
 * remembers in the Store that its report got through. The rating component loads its starts and
 * first use on the first frame, decides from them in ShouldAsk, and stores the answer so that
 * later starts stay silent.
 */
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

void ScaricaValoreInternet::OnStart() {
  if (onStart) ScaricaValore();
}

void ScaricaValoreInternet::ScaricaValore() {
  // Kept between calls: its running download is what makes a repeated call do nothing.
  if (!*networkManager) *networkManager = std::make_shared<NetworkManager>(*this);
  std::string url = urlValoreDaScaricare;
  if (url.empty()) url = NetworkManager::IndirizzoTestConnessione();
  (*networkManager)->ScaricaValore(url, std::ref(callbackSuccesso), std::ref(callbackFallimento));
}

// ---- DownloadCounter ----

namespace {
constexpr std::string_view REPORTED = "DownloadCounter_Registrato";
constexpr std::string_view COUNTER = "Games/BrenvikFramework/DownloadCounter/DownloadCounter.php";
}  // namespace

void DownloadCounter::OnFirstFrame() {
  if (Store::Get().GetInt(REPORTED, 0) == 0) Start(Report());
}

// The report is the download itself, made after the delay and a passed connection check. If either
// request fails nothing is stored, so the next start tries again.
Routine DownloadCounter::Report() {
  co_await RealSeconds(delay);
  *networkManager = std::make_shared<NetworkManager>(*this);
  (*networkManager)->CheckConnection([self = Ref(this)] {
    std::string url = self->urlFilePHP;
    if (url.empty()) url = NetworkManager::IndirizzoSulServer(COUNTER);
    (*self->networkManager)->ScaricaValore(url, [](const std::string&) {
      Store::Get().SetInt(REPORTED, 1);
      Store::Get().Flush();
    });
  });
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
  accensioni = store.GetInt(STARTS, 0);
  store.SetInt(STARTS, CountUp(accensioni));

  std::string stored = store.GetString(FIRST_USE, "");
  std::int64_t ticks = 0;
  // Text that does not begin with a positive number is treated as a first start.
  if (std::from_chars(stored.data(), stored.data() + stored.size(), ticks).ec == std::errc() && ticks > 0) {
    // Whole seconds only: 25,000,000 ticks become 2 s after NEVER_LOCAL.
    primoAccesso = NEVER_LOCAL + std::chrono::seconds(ticks / TICKS_PER_SECOND);
  } else {
    // primoAccesso stays empty here, so this run does not ask.
    auto now = Clock::Get().LocalNow() - NEVER_LOCAL;
    store.SetString(FIRST_USE, std::to_string(now.count() * TICKS_PER_SECOND));
  }
  store.Flush();
}

bool ValutaApp::ShouldAsk() const {
  // With the defaults it takes 15 starts and 120 hours since the first use.
  return !rimandato && !Store::Get().GetInt(ANSWERED, 0) && accensioni >= accensioniNecessarie && primoAccesso &&
         Clock::Get().LocalNow() - *primoAccesso >= std::chrono::days(giorniNecessari);
}

bool ValutaApp::HasFinestra() const {
  if (!finestraValutazione) EngineLog::Warning("ValutaApp: there is no window to ask in");
  return bool(finestraValutazione);
}

bool ValutaApp::ChiediValutazione() {
  if (!ShouldAsk() || !HasFinestra()) return false;
  Appear(*finestraValutazione);
  return true;
}

// ValutaYes and SpedisciMail come through here too, so all three end the asking for good. The
// answer is flushed before the window closes, and the window is destroyed once it has disappeared.
void ValutaApp::ValutaNo() {
  Store::Get().SetInt(ANSWERED, 1);
  Store::Get().Flush();
  if (HasFinestra()) Disappear(*finestraValutazione, [window = finestraValutazione] { window->Destroy(); });
}

void ValutaApp::ValutaYes() {
  ValutaNo();
  ApriMarket();
}

void ValutaApp::ApriMarket() { ApplicationUtil::OpenURL(linkPlayStoreAndroid); }

void ValutaApp::ValutaDopo() {
  // Kept in memory only, so the question can return at the next start.
  rimandato = true;
  if (HasFinestra()) Disappear(*finestraValutazione);
}

void ValutaApp::SpedisciMail() {
  using BrenvikFramework::PercentEncode;
  ValutaNo();
  ApplicationUtil::OpenURL("mailto:" + parametriMail.mail + "?subject=" + PercentEncode(parametriMail.oggetto) +
                           "&body=" + PercentEncode(parametriMail.messaggio));
}

// ---- ApriLinkUrl ----

void ApriLinkUrl::ApriLink() {
  // Anything but Android takes urlIOS.
  const std::string& own = BrenvikFramework::IsAndroid() ? urlAndroid : urlIOS;
  OpenUrl(diversificaUrl ? own : url);
}

void ApriLinkUrl::OpenUrl(const std::string& indirizzo) { ApplicationUtil::OpenURL(indirizzo); }
