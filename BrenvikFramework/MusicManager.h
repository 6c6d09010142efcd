#pragma once

#include <future>

#include "BrenvikFramework/BrenvikTween.h"

// The player of the background music: one looping track that comes and goes with fades. All times are real seconds, so
// that music also fades while the game stands still.
//
// A new request takes the place of the one that is under way, whose callback is then never called.
class MusicManager : public SingletonIstanziabile<MusicManager> {
 public:
  using Action = std::function<void()>;

  float volumeMassimo = 1;

  // From its start. A track that does not exist is logged, and what was playing goes on.
  void Play(std::string nomeTraccia, float durataFadeIn = 0, Action callbackCompletata = nullptr);
  void Stop(float durataFadeOut = 0, Action callbackCompletata = nullptr);
  void Pausa(float durataFade = 0, Action callbackCompletata = nullptr);
  // Without a fade the volume stays what the pause has left.
  void Riprendi(float durataFade = 0, Action callbackCompletata = nullptr);
  void TogglePausa(float durataFade = 0, Action callbackCompletata = nullptr);
  void CambiaTraccia(std::string nomeTraccia, float durataFadeOut = 0, float durataFadeIn = 0,
                     Action callbackCompletata = nullptr);
  // While a request is under way or nothing plays, this only holds for the next fade.
  void ImpostaVolumeMassimo(float volume, float durataTransizione = 0, Action callbackCompletata = nullptr);

  // Leaves the track as it is at this moment; the callback of what was under way is never called.
  void InterrompiAzione();
  bool IsAzioneInCorso() const { return request.IsRunning(); }

  bool IsPlaying() const { return isPlaying; }
  // Also after a stop.
  bool IsPaused() const { return isPaused; }
  // What the player takes for true; each also sets the other, to its opposite.
  void SetIsPlaying(bool valore);
  void SetIsPaused(bool valore) { SetIsPlaying(!valore); }

  void OnCreate() override;

 private:
  void Begin(Routine request);
  void CancelFade();

  Routine PlayTrack(std::string track, float fadeIn, Action callback);
  Routine StopTrack(float fadeOut, Action callback);
  Routine PauseTrack(float fadeOut, Action callback);
  Routine ResumeTrack(float fadeIn, Action callback);
  Routine ChangeTrack(std::string track, float fadeOut, float fadeIn, Action callback);
  Routine ChangeVolume(float seconds, Action callback);
  Routine FadeTo(float volume, float seconds);

  Ref<AudioSource> audioSource;
  bool isPlaying = false, isPaused = false;
  RoutineHandle request, volumeChange;
  int requestCount = 0;
  Transient<TweenPtr> fade;
  // The track that another thread is reading. Whoever asks for the same one again waits with the first.
  struct LoadingTrack {
    std::string name;
    std::shared_future<Clip> clip;
  };
  Transient<LoadingTrack> richiestaCaricamentoRisorsa;
};
