/*
 * Asks for consent to targeted ads with a form of the app itself, and serves as the consent
 * service unless another one is set. Whether there has been an answer is kept in a stored model,
 * apart from the answer itself, which belongs to the user. The status, the right to request ads
 * and the way the form can be closed all follow from that one flag. The form reports back when its
 * object is destroyed, so the flag must be saved before that.
 */
#include "BrenvikFramework/BButton.h"
#include "BrenvikFramework/StringaTradotta.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Overlay.h"
#include "foundation/Model.h"
#include "foundation/User.h"
#include "services/FirebaseWrapper.h"
#include "services/ads/AdsTexts.h"
#include "services/ads/ConsentService.h"
#include "toolkit/look/Look.h"

namespace {

// Below the app's own full-screen ads, which use the same layer with an order of 30001.
constexpr int ORDER = 20000;
constexpr float BUTTON_HEIGHT = 104;

// Read from the model on each call, so an answer has effect at once for the form and the service.
bool HasAnswered() { return Model("consent").GetBool("answered"); }

void RememberAnswer() {
  Model consent("consent");
  consent.SetBool("answered", true);
  consent.Save();
}

// The question on the screen, until it is answered.
class ConsentForm : public Component {
 public:
  std::function<void(std::string)> done;

  void Answer(bool allowed) {
    User::instance().targetedAds = allowed;
    User::instance().Save();
    // Must come before the object is destroyed, as OnDestroy reads the flag and would otherwise
    // report an error.
    RememberAnswer();
    Object().Destroy();
  }
  // A player who has answered before can close the form without a new answer.
  void OnFrame() override {
    if (HasAnswered() && Input::Get().WentDown(Key::Escape)) Object().Destroy();
  }
  // Closing the form with Escape after an earlier answer also counts as success, and the earlier
  // choice stays.
  void OnDestroy() override { done(HasAnswered() ? "" : "The form was closed without an answer"); }
};

// Both answers get a button of the same size and differ in color, text and height on the panel.
// Only the one that allows is marked as a DeliberateAnswer.
void AddAnswer(SceneObject& panel, ConsentForm& form, const StringaTradotta& text, float y, Color color, bool allowed) {
  Image& face = AddImage(panel, "Answer", At(BOTTOM, {0, y}, {420, BUTTON_HEIGHT}), "kit/button", color);
  AddLabel(face.Object(), "Text", Filling(), text.GetStringaTradotta(), Look::BUTTON);
  face.Object().Add<BButton>().callback.onTap.Bind(&form, &ConsentForm::Answer, allowed);
  if (allowed) face.Object().Add<DeliberateAnswer>();
}

void BuildForm(ConsentService::Done done, Overlay::Comes comes) {
  SceneObject& object = World::Get().AddObject("ConsentForm");
  World::Get().KeepWhenUnloaded(object);
  auto& form = object.Add<ConsentForm>();
  // Set right after the component is added, as OnDestroy calls it without checking whether it is
  // empty.
  form.done = std::move(done);
  object.Add<Overlay>(comes);
  Canvas& canvas = AddCanvas(object, "Canvas");
  canvas.sortingLayer = SortingLayer::Popups;
  canvas.order = ORDER;
  AddDim(canvas.Object(), Look::DIM);
  SceneObject& panel = AddImage(canvas.Object(), "Panel", At(CENTER, {}, {654, 680}), "kit/panel").Object();
  AddLabel(panel, "Title", At(TOP, {0, -92}, {558, 64}), AdsTexts::PRIVACY.GetStringaTradotta(), Look::TITLE);
  AddLabel(panel, "Question", At(TOP, {0, -250}, {558, 210}), AdsTexts::MAY_WE_CHOOSE.GetStringaTradotta(), Look::BODY,
           Look::INK_SOFT);
  // The centers are 230 - 102 = 128 apart and the buttons 104 high, which leaves a gap of 24.
  AddAnswer(panel, form, AdsTexts::ALLOW, 230, Look::PRIMARY, true);
  AddAnswer(panel, form, AdsTexts::REFUSE, 102, Look::SAND, false);
}

// The app's own form. It asks every user once.
class LocalConsent : public ConsentService {
 public:
  void Update(const Parameters&, Done done) override {
    // The welcome screen of the first start has just asked the same question.
    if (FirebaseWrapper::instance().initializeCount == 1 && User::instance().startConsentGiven()) RememberAnswer();
    // Called after the flag may have been set, so the caller then finds the status Obtained and
    // shows no form.
    done("");
  }
  Status GetStatus() const override { return HasAnswered() ? Status::Obtained : Status::Required; }
  bool IsFormAvailable() const override { return true; }
  void LoadForm(Done done) override { done(""); }
  void ShowForm(Done done) override { BuildForm(std::move(done), Overlay::Comes::Unasked); }
  void ShowPrivacyOptions(Done done) override { BuildForm(std::move(done), Overlay::Comes::WhenCalled); }
  // Either answer is enough, as ads that use no data about the user need no consent.
  bool CanRequestAds() const override { return HasAnswered(); }
};

LocalConsent local;

}  // namespace

// The address of a static object is a constant, so this is set before any constructor of a global
// object could ask for the service.
ConsentService* ConsentService::current = &local;

ConsentService& ConsentService::Local() { return local; }
