#pragma once

#include "BrenvikFramework/BTransition.h"
#include "BrenvikFramework/input/BTouchable.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"

enum class ButtonChange { Press, Release, Cancel, Activate, Deactivate };

// How one property of a button's part is animated: its values, and the timing of each change.
// Not nested in the button: Clang 14 fails to compile its default values there.
template <class Value>
struct ButtonAnimation {
  Value pressedValue{};
  Value deactivatedValue{};
  // The value at rest. Unless the scene sets it, it is read from the object, normally when the button is created.
  std::optional<Value> initialValue{};

  AnimationParameters onPress{.curve = CurvaAnimazione::BackOut()};
  AnimationParameters onRelease{.curve = CurvaAnimazione::BackOut()};
  AnimationParameters onCancel{.duration = 0.5f, .curve = CurvaAnimazione::Logaritmica()};
  AnimationParameters onActivate{.curve = CurvaAnimazione::BackOut()};
  AnimationParameters onDeactivate{.curve = CurvaAnimazione::Logaritmica()};

  const AnimationParameters& GetParametersInBaseAnimationType(ButtonChange type) const;
  const AnimationParameters& PrendiParametriInBaseAlTipoAnimazione(ButtonChange tipo) const {
    return GetParametersInBaseAnimationType(tipo);
  }
  Value Target(ButtonChange type) const;
};

// The framework's button: turns what a finger does into taps, long presses and drags, and moves its parts between a
// rest look, a pressed look and a deactivated look.
//
// In a scroll view it hands drags on, so that a list scrolls under a finger that starts on a button.
class BButton : public Component,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerExitHandler,
                public DragHandler,
                public Selectable {
 public:
  using AnimationType = ButtonChange;
  template <class Value>
  using Animation = ButtonAnimation<Value>;
  template <class Value>
  using Animazione = Animation<Value>;

  // A part of the button that is animated.
  struct Element {
    Ref<SceneObject> object;
    std::optional<Animation<Vec3>> scale{};
    // The width and height of an interface element.
    std::optional<Animation<Vec2>> size{};
    // `pressedValue` and `deactivatedValue` are offsets from the position at rest.
    std::optional<Animation<Vec3>> movement{};
    std::optional<Animation<Vec3>> rotation{};
    std::optional<Animation<Color>> color{};
    // The drawable that changes its colour; without one, the object's own.
    Ref<Drawable> graphic{};

    // The usual animations. Scale grows while pressed and shrinks while inactive; Colore turns white while pressed and
    // grey while inactive.
    static Animation<Vec3> Scale() {
      return {.pressedValue = {1.2f, 1.2f, 1.2f}, .deactivatedValue = {0.8f, 0.8f, 0.8f}};
    }
    static Animation<Vec3> Scala() { return Scale(); }
    static Animation<Color> Colore() { return {.deactivatedValue = {0.5f, 0.5f, 0.5f}}; }

    void InitializeValues();
    void PrendiValoriIniziali() { InitializeValues(); }
    std::string Nome() const { return object ? object->name : ""; }
    Drawable* Graphic() const { return graphic ? graphic.Get() : object->Get<Drawable>(); }
  };

  struct Sound {
    SoundParameters onPress{}, onTap{}, onLongPress{}, onCancel{}, onActivate{}, onDeactivate{};
  };

  struct Callback {
    WrappedEvent<> onTap, onLongPress, onPress, onKeep, onRelease, onExit, onBeginDrag, onDrag, onEndDrag, onActivate,
        onDeactivate;
  };

  using TipoAnimazione = AnimationType;
  using Elemento = Element;
  using Suono = Sound;
  using ParametriSuono = SoundParameters;

  bool active = true;
  bool interactable = true;
  // After a press, further presses are ignored for `lockButtonDuration` seconds. The same applies to taps.
  bool lockButtonAfterInteraction = false;
  float lockButtonDuration = 1;
  // Writes every event to the log.
  bool debug = false;
  // A press that stops a scrolling list does not count as a tap.
  bool avoidTapsWhenScrolling = false;
  float avoidTapsWhenScrollingVelocityThreshold = 0.1f;
  // Shown while the button is inactive.
  Ref<SceneObject> inactiveButtonState;
  // When off, the button is silent.
  bool SOUND = true;
  Sound sound;
  float longPressThreshold = 0.5f;
  Callback callback;
  std::vector<Element> elements;

  void Activate(bool instant = false);
  void Deactivate(bool instant = false);
  void SetActive(bool on, bool instant = false) { on ? Activate(instant) : Deactivate(instant); }
  // These two do not change the look of the button.
  void ActivateInteraction() { interactable = true; }
  void DeactivateInteraction() { interactable = false; }
  bool IsActive() const { return active; }
  bool IsInteractable() const { return interactable; }
  bool HasDragged() const { return hasDragged; }
  bool HasLongPress() const { return callback.onLongPress.GetEventCount() > 0; }
  // Takes the present state of its parts as their state at rest.
  void SaveInitialValues();
  void AddElementRuntime(Element element);
  void DoAnimation(AnimationType type, bool instant = false);
  void Play(const SoundParameters& parameters) const;

  // For a button in the world: the touchable whose events the scene has bound to it.
  bool HasTouchable() const { return bool(touchable); }
  void SetTouchable(BTouchable& source) { touchable = source; }
  void RemoveTouchable() { touchable = nullptr; }

  void Attiva(bool animazioneIstantantea = false) { Activate(animazioneIstantantea); }
  void Disattiva(bool animazioneIstantantea = false) { Deactivate(animazioneIstantantea); }
  void AttivaInterazione() { ActivateInteraction(); }
  void DisattivaInterazione() { DeactivateInteraction(); }
  bool IsAttivo() const { return IsActive(); }
  void SalvaValoriIniziali() { SaveInitialValues(); }
  void AggiungiElementoRuntime(Element elemento) { AddElementRuntime(std::move(elemento)); }
  void Anima(AnimationType tipoAnimazione, bool istantaneo = false) { DoAnimation(tipoAnimazione, istantaneo); }
  void Suona(const SoundParameters& parametri) const { Play(parametri); }
  void RimuoviTouchable() { RemoveTouchable(); }

  // These do the same as a finger, for presses that come from a touchable or from code.
  void PointerDown();
  void PointerUp();
  void PointerExit();
  void BeginDrag();
  void Drag();
  void EndDrag();
  // A whole tap at once, as from a key.
  void Tap();

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override { PointerUp(); }
  void OnPointerExit(PointerEvent&) override { PointerExit(); }
  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  bool CanBeSelected() const override { return interactable; }

  void OnCreate() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void Press();
  void RaiseTap();
  void Cancel();
  bool Lock(Transient<bool> BButton::*flag);
  void Raise(const char* name, const WrappedEvent<>& event);
  void Log(const char* name) const;

  // Not copied: no finger and no timer would ever release a copy that starts pressed or locked.
  Transient<bool> pressed, hasPressed, hasTapped;
  float timerPressed = 0;
  bool hasLongPressed = false, hasExit = false, hasDragged = false, hasCanceled = false;
  bool ignoringThisTap = false;
  Ref<ScrollView> scrollRect;
  Ref<BTouchable> touchable;
};

using Bottone = BButton;
