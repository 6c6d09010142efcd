#include "services/ads/ConsentService.h"

namespace {

// Nobody must be asked on a computer that shows no ads but the app's own.
class LocalConsent : public ConsentService {
 public:
  void Update(Done done) override { done(""); }
  Status GetStatus() const override { return Status::NotRequired; }
  bool IsFormAvailable() const override { return false; }
  void LoadForm(Done done) override { done("There is no form"); }
  void ShowForm(Done done) override { done("There is no form"); }
  void ShowPrivacyOptions(Done done) override { done("There is no form"); }
  bool CanRequestAds() const override { return true; }
};

LocalConsent local;

}  // namespace

ConsentService* ConsentService::current = &local;

ConsentService& ConsentService::Local() { return local; }
