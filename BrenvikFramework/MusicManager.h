#pragma once

#include <future>

#include "BrenvikFramework/BrenvikTween.h"

// The player of the background music: one looping track that fades in and out. All times are real seconds, so that
// music also fades while the game is paused.
//
// A new request takes the place of the one that is under way, whose callback is then never called.
class MusicManager : public SingletonIstanziabile<MusicManager> {
 public:
  using Action = std::function<void()>;

  float volumeMassimo = 1;

  // Plays the track from its start. If it doesn't exist, this is logged, and the current track continues.
  void Play(std::string nomeTraccia, float durataFadeIn = 0, Action callbackCompletata = nullptr);
  void Stop(float durataFadeOut = 0, Action callbackCompletata = nullptr);
  void Pausa(float durataFade = 0, Action callbackCompletata = nullptr);
  // Without a fade the volume stays as the pause has left it.
  void Riprendi(float durataFade = 0, Action callbackCompletata = nullptr);
  void TogglePausa(float durataFade = 0, Action callbackCompletata = nullptr);
  void CambiaTraccia(std::string nomeTraccia, float durataFadeOut = 0, float durataFadeIn = 0,
                     Action callbackCompletata = nullptr);
  // While a request is under way or nothing plays, this only takes effect with the next track or fade-in.
  void ImpostaVolumeMassimo(float volume, float durataTransizione = 0, Action callbackCompletata = nullptr);

  // Stops the request that is under way, whose callback is then never called, and leaves the track as it is.
  void InterrompiAzione();
  bool IsAzioneInCorso() const { return request.IsRunning(); }

  bool IsPlaying() const { return isPlaying; }
  // Also true after a stop.
  bool IsPaused() const { return isPaused; }
  // These two start and stop no sound. They tell the manager which state to assume: playing, or else paused.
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
  // The track that a thread is loading. A second request for the same track waits for the same clip.
  struct LoadingTrack {
    std::string name;
    std::shared_future<Clip> clip;
  };
  Transient<LoadingTrack> richiestaCaricamentoRisorsa;
};
