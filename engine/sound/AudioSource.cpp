/*
 * Controls one voice of the mixer at a time. Play builds it from the source's settings and adds it
 * to the mixer's list, the setters pass later changes on to it, and Stop lets it fade out. The
 * source keeps pitch and volume as they were given and limits them only for the voice.
 */
#include "engine/sound/AudioSource.h"

namespace {

// At a pitch beyond these limits, there is only silence or a click. NaN becomes the lowest pitch or volume.
float PlayablePitch(float factor) { return factor > 0 ? std::clamp(factor, 0.005f, 200.f) : 0.005f; }
float PlayableVolume(float factor) { return factor > 0 ? std::min(factor, 10.f) : 0; }

}  // namespace

void AudioSource::SetPitch(float factor) {
  pitch = factor;
  if (!*voice) return;
  auto lock = Mixer::Get().Lock();
  (*voice)->pitch = PlayablePitch(factor);
}

void AudioSource::SetVolume(float factor) {
  volume = factor;
  if (!*voice) return;
  auto lock = Mixer::Get().Lock();
  (*voice)->volume = PlayableVolume(factor);
}

void AudioSource::SetFilter(AudioFilter newFilter) {
  *filter = std::move(newFilter);
  if (!*voice) return;
  auto lock = Mixer::Get().Lock();
  (*voice)->filter = *filter;
}

void AudioSource::Play() {
  Stop();
  bool hasClip = clip && clip->FrameCount() > 0;
  if ((!hasClip && !*filter) || !Object().IsActive() || !IsEnabled()) return;
  *voice = std::make_shared<Mixer::Voice>();
  Mixer::Voice& v = **voice;
  if (hasClip) v.clip = clip;
  v.filter = *filter;
  v.pitch = PlayablePitch(pitch);
  v.volume = v.gain = PlayableVolume(volume);
  v.loop = loop;
  // The lock is taken this late because Stop takes the same mutex, which a thread can't lock
  // twice. Until the voice is in the list, the audio thread can't see it.
  auto lock = Mixer::Get().Lock();
  Mixer::Get().voices.push_back(*voice);
}

void AudioSource::Stop() {
  if (!*voice) return;
  Mixer::Get().FadeOut(**voice);
  // The mixer's list still shares the voice, so it lives on until its fade is over.
  voice->reset();
}

void AudioSource::Pause() {
  // The flag is atomic, so no lock is needed.
  if (*voice) (*voice)->paused = true;
}

void AudioSource::Resume() {
  if (*voice) (*voice)->paused = false;
}

bool AudioSource::IsPlaying() const { return *voice && !(*voice)->ended && !(*voice)->paused; }

void AudioSource::OnEnable() {
  if (playOnEnable) Play();
}
void AudioSource::OnDisable() { Stop(); }
