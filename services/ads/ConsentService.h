#pragma once

#include <functional>
#include <string>

// Asks users how their data may be used. It calls back on the main thread, with an error or an empty text.
class ConsentService {
 public:
  enum class Status { Unknown, NotRequired, Required, Obtained };
  using Done = std::function<void(std::string error)>;

  virtual ~ConsentService() = default;

  static ConsentService& Get() { return *current; }
  // For phones and tests. The service must live until another one is set.
  static void Use(ConsentService& service) { current = &service; }
  // The app's own form, which is the default.
  static ConsentService& Local();

  // What the service needs to know about the user.
  struct Parameters {
    // Whether the user is too young to give consent, which depends on the country.
    bool underAgeOfConsent = false;
  };
  virtual void Update(const Parameters& parameters, Done done) = 0;
  virtual Status GetStatus() const = 0;
  virtual bool IsFormAvailable() const = 0;
  virtual void LoadForm(Done done) = 0;
  // These call back when the user has closed the form.
  virtual void ShowForm(Done done) = 0;
  virtual void ShowPrivacyOptions(Done done) = 0;
  virtual bool CanRequestAds() const = 0;

 private:
  static ConsentService* current;
};
