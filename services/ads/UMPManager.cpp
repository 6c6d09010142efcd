#include "services/ads/UMPManager.h"

#include "foundation/Log.h"
#include "services/Answer.h"
#include "services/RemoteConfigBase.h"
#include "services/ads/ConsentService.h"

namespace {

// For the answers of the service itself; the user gets all the time he wants.
constexpr float LONGEST_WAIT = 10;

// Awaits an answer that may never come. Gives whether all went well.
Routine Ask(void (ConsentService::*question)(ConsentService::Done), std::string what, bool* success) {
  Answer<std::string> error;
  (ConsentService::Get().*question)(error.Callback());
  bool hasAnswered = co_await error.ArrivesWithin(LONGEST_WAIT);
  *success = hasAnswered && error->empty();
  if (!*success) Log::Error("UMPManager: " + what + " did not return or failed: " + (hasAnswered ? *error : ""));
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
    return false;
  }
}

Routine UMPManager::ShowOnStartCo() {
  ConsentService& service = ConsentService::Get();
  bool success = false;
  co_await Ask(&ConsentService::Update, "The update of the consent information", &success);
  if (!success) co_return;
  if (!service.IsFormAvailable()) {
    Log::Info("UMPManager: No consent form available");
    co_return;
  }
  co_await Ask(&ConsentService::LoadForm, "The consent form", &success);
  if (!success) co_return;
  if (service.GetStatus() != ConsentService::Status::Required) {
    Log::Info("UMPManager: Consent not required");
    co_return;
  }
  Answer<std::string> dismissed;
  service.ShowForm(dismissed.Callback());
  co_await dismissed.Arrives();
  if (dismissed->empty()) {
    Log::Info("UMPManager: The consent information was shown");
  } else {
    Log::Error("UMPManager: " + *dismissed);
  }
}

void UMPManager::ChangePrivacyOptions() {
  Log::Info("UMPManager: Showing privacy options form");
  ConsentService::Get().ShowPrivacyOptions([](const std::string& error) {
    if (!error.empty()) Log::Error("UMPManager: Error showing privacy options form with error: " + error);
  });
}
