#pragma once

#include <functional>
#include <string>

// Asks the users of some countries what may be done with their data. It answers on the main thread, with what went
// wrong or an empty text.
class ConsentService {
 public:
  enum class Status { Unknown, NotRequired, Required, Obtained };
  using Done = std::function<void(std::string error)>;

  virtual ~ConsentService() = default;

  static ConsentService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(ConsentService& service) { current = &service; }
  // The app's own form, which is in use from the start.
  static ConsentService& Local();

  // What the service should know of the user.
  struct Parameters {
    // Too young to agree to anything in his country.
    bool underAgeOfConsent = false;
  };
  virtual void Update(const Parameters& parameters, Done done) = 0;
  virtual Status GetStatus() const = 0;
  virtual bool IsFormAvailable() const = 0;
  virtual void LoadForm(Done done) = 0;
  // Answer when the user has closed it.
  virtual void ShowForm(Done done) = 0;
  virtual void ShowPrivacyOptions(Done done) = 0;
  virtual bool CanRequestAds() const = 0;

 private:
  static ConsentService* current;
};
