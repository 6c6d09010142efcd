/*
 * Leads the user through the consent at the start of the app and answers later questions about it.
 * The start is a coroutine that updates the service, loads its form and shows it if consent is
 * required, and it ends early at the first step that fails. Waiting for the service is limited,
 * waiting for the user is not. Exceptions from the service are logged and count as a no when the
 * app asks for a status.
 */
#include "services/ads/UMPManager.h"

#include "foundation/Log.h"
#include "foundation/Waiting.h"
#include "services/Answer.h"
#include "services/RemoteConfigBase.h"
#include "services/ads/ConsentService.h"

namespace {

// In seconds, for the answers of the service itself. The user can take any time to answer.
constexpr float LONGEST_WAIT = 10;

// Treats a missing answer like a failed one. The text is read only if it has arrived, so a timeout
// is logged without details.
bool HasSucceeded(const Answer<std::string>& error, const std::string& what) {
  if (error.HasArrived() && error->empty()) return true;
  Log::Error("UMPManager: " + what + " did not return or failed: " + (error.HasArrived() ? *error : ""));
  return false;
}

Routine AskForConsent() {
  ConsentService& service = ConsentService::Get();
  Answer<std::string> updated;
  service.Update({.underAgeOfConsent = false}, updated.Callback());
  // Goes on after 10 seconds at the latest, with or without an answer, so the check that follows
  // is needed.
  co_await updated.ArrivesWithin(LONGEST_WAIT);
  if (!HasSucceeded(updated, "The update of the consent information")) co_return;
  if (!service.IsFormAvailable()) {
    Log::Info("UMPManager: No consent form available");
    co_return;
  }
  Answer<std::string> loaded;
  service.LoadForm(loaded.Callback());
  co_await loaded.ArrivesWithin(LONGEST_WAIT);
  if (!HasSucceeded(loaded, "The consent form")) co_return;
  // Only Required leads to the form. A user who has answered has the status Obtained in the app's
  // own service and isn't asked again.
  if (service.GetStatus() != ConsentService::Status::Required) {
    Log::Info("UMPManager: Consent not required");
    co_return;
  }
  Answer<std::string> dismissed;
  service.ShowForm(dismissed.Callback());
  // Without a limit, so whoever waits for this routine waits until the form is closed.
  co_await dismissed.Arrives();
  if (HasSucceeded(dismissed, "The consent form")) Log::Info("UMPManager: The consent information was shown");
}

}  // namespace

UMPManager& UMPManager::instance() {
  static UMPManager manager;
  return manager;
}

bool UMPManager::showUMP() const { return RemoteConfigBase::instance().showUMP; }

bool UMPManager::privacyOptionsConfigureable() const {
  try {
    auto status = ConsentService::Get().GetStatus();
    // Obtained counts too, as those who have answered must be able to change their mind.
    return status == ConsentService::Status::Required || status == ConsentService::Status::Obtained;
  } catch (...) {
    Log::CurrentException();
    return false;
  }
}

bool UMPManager::CanRequestAds() const {
  try {
    return ConsentService::Get().CanRequestAds();
  } catch (...) {
    Log::CurrentException();
    Log::Info("Consent canRequestAds because of exception!");
    return false;
  }
}

// Exceptions are caught, as the app must start in any case.
Routine UMPManager::ShowOnStartCo() { return CoroutineUtil::Try(AskForConsent()); }

void UMPManager::ChangePrivacyOptions() {
  Log::Info("UMPManager: Showing privacy options form");
  ConsentService::Get().ShowPrivacyOptions([](const std::string& error) {
    if (!error.empty()) Log::Error("UMPManager: Error showing privacy options form with error: " + error);
  });
}
