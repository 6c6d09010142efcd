/*
 * Plays, stops, pauses and changes the music with coroutines that fade the one audio source. The
 * public requests hand their routine to Begin, which stops the previous request and its fade
 * before it starts the next one. A change of the maximum volume runs under its own handle instead,
 * so a pause without a fade doesn't end it. Both kinds share the single tween in `fade`, which
 * FadeTo cancels before it sets a volume or starts another.
 */
#include "BrenvikFramework/MusicManager.h"

#include <fmt/format.h>

void MusicManager::OnCreate() {
  Singleton::OnCreate();
  audioSource = Object().GetOrAdd<AudioSource>();
  audioSource->loop = true;
  audioSource->SetVolume(0);
}

void MusicManager::Play(std::string nomeTraccia, float durataFadeIn, Action callbackCompletata) {
  Begin(PlayTrack(std::move(nomeTraccia), durataFadeIn, std::move(callbackCompletata)));
}
void MusicManager::Stop(float durataFadeOut, Action callbackCompletata) {
  Begin(StopTrack(durataFadeOut, std::move(callbackCompletata)));
}
void MusicManager::Pausa(float durataFade, Action callbackCompletata) {
  Begin(PauseTrack(durataFade, std::move(callbackCompletata)));
}
void MusicManager::Riprendi(float durataFade, Action callbackCompletata) {
  Begin(ResumeTrack(durataFade, std::move(callbackCompletata)));
}
void MusicManager::TogglePausa(float durataFade, Action callbackCompletata) {
  isPaused ? Riprendi(durataFade, std::move(callbackCompletata)) : Pausa(durataFade, std::move(callbackCompletata));
}
void MusicManager::CambiaTraccia(std::string nomeTraccia, float durataFadeOut, float durataFadeIn,
                                 Action callbackCompletata) {
  Begin(ChangeTrack(std::move(nomeTraccia), durataFadeOut, durataFadeIn, std::move(callbackCompletata)));
}
void MusicManager::ImpostaVolumeMassimo(float volume, float durataTransizione, Action callbackCompletata) {
  volumeMassimo = volume;
  volumeChange.Stop();
  volumeChange = Start(ChangeVolume(durataTransizione, std::move(callbackCompletata)));
}

void MusicManager::InterrompiAzione() {
  // Without a request, a fade that is running belongs to a change of the volume, which goes on.
  if (request.IsRunning()) CancelFade();
  request.Stop();
}

void MusicManager::Begin(Routine next) {
  InterrompiAzione();
  // If a Stop is number 1 and its callback calls Play, that Play becomes number 2 and stores its
  // own handle; back here 1 differs from 2, and the newer handle stays.
  int number = ++requestCount;
  RoutineHandle started = Start(std::move(next));
  // Its callback may have made the next request already.
  if (number == requestCount) request = started;
}

void MusicManager::CancelFade() { BrenvikTween::Cancella(*fade); }

// Until the first call both flags are false, so TogglePausa then pauses; afterwards they are
// opposites.
void MusicManager::SetIsPlaying(bool valore) {
  isPlaying = valore;
  isPaused = !valore;
}

Routine MusicManager::PlayTrack(std::string track, float fadeIn, Action callback) {
  LoadingTrack& loading = *richiestaCaricamentoRisorsa;
  // A request stopped while it waited leaves its load here, so asking for the same track again
  // starts no second thread.
  if (!loading.clip.valid() || loading.name != track) {
    loading = {track, std::async(std::launch::async, [track] { return FindClip(track); })};
  }
  // From here on `request` is this future and hides the member of that name.
  std::shared_future<Clip> request = loading.clip;
  co_await NextFrame();
  // With a clock that is driven by hand, get() blocks instead, so that the same happens in the same frame each time.
  co_await Until([&] {
    return Clock::Get().IsDrivenByHand() || request.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  Clip clip = request.get();
  *richiestaCaricamentoRisorsa = {};
  if (clip) {
    SetIsPlaying(true);
    audioSource->clip = clip;
    audioSource->Play();
    // Runs for a time of 0 too, as a first track would otherwise stay at the volume 0 that
    // OnCreate has set.
    co_await FadeTo(volumeMassimo, fadeIn);
  } else {
    EngineLog::Warning(fmt::format("MUSIC MANAGER: Traccia non trovata: {}", track));
  }
  if (callback) callback();
}

Routine MusicManager::StopTrack(float fadeOut, Action callback) {
  if (fadeOut > 0) co_await FadeTo(0, fadeOut);
  audioSource->Stop();
  audioSource->clip = nullptr;
  SetIsPlaying(false);
  if (callback) callback();
}

Routine MusicManager::PauseTrack(float fadeOut, Action callback) {
  // Only a fade lowers the volume, so a pause without one can resume at the same level.
  if (fadeOut > 0) co_await FadeTo(0, fadeOut);
  audioSource->Pause();
  SetIsPlaying(false);
  if (callback) callback();
}

Routine MusicManager::ResumeTrack(float fadeIn, Action callback) {
  audioSource->Resume();
  SetIsPlaying(true);
  if (fadeIn > 0) co_await FadeTo(volumeMassimo, fadeIn);
  if (callback) callback();
}

Routine MusicManager::ChangeTrack(std::string track, float fadeOut, float fadeIn, Action callback) {
  Routine stop = StopTrack(fadeOut, nullptr), play = PlayTrack(std::move(track), fadeIn, std::move(callback));
  if (audioSource->clip) co_await std::move(stop);
  co_await std::move(play);
}

Routine MusicManager::ChangeVolume(float seconds, Action callback) {
  if (isPlaying && !request.IsRunning()) co_await FadeTo(volumeMassimo, seconds);
  if (callback) callback();
}

Routine MusicManager::FadeTo(float volume, float seconds) {
  CancelFade();
  if (seconds <= 0) {
    audioSource->SetVolume(volume);
    co_return;
  }
  *fade = BrenvikTween::Audio(*audioSource, volume, seconds)->SetIgnoreTimeScale();
  // Counts real time like the tween, so both end together even at a time scale of 0.
  co_await RealSeconds(seconds);
}
