#include "BrenvikFramework/effects/VideoPlayer.h"

void VideoPlayer::Play() {
  if (position >= float(frames.size())) position = 0;
  isPlaying = true;
  Show();
}

void VideoPlayer::SetFrame(int frame) {
  position = float(std::clamp(frame, 0, std::max(int(frames.size()) - 1, 0)));
  Show();
}

void VideoPlayer::OnFrame() {
  if (!isPlaying || frames.empty()) return;
  position += Clock::Get().UnscaledDeltaTime() * frameRate;
  auto length = float(frames.size());
  if (loops) position = std::fmod(position, length);
  isPlaying = position < length;
  Show();
}

void VideoPlayer::Show() {
  auto* image = Object().Get<Image>();
  if (image && !frames.empty()) image->picture = frames[std::min(std::size_t(position), frames.size() - 1)];
}

void VideoStreaming::OnEnable() {
  if (onStart) Play();
}

void VideoStreaming::Play(std::function<void()> callback) {
  if (!beginning.IsRunning()) beginning = Start(Begin(std::move(callback)));
}

Routine VideoStreaming::Begin(std::function<void()> callback) {
  if (thumbnail) thumbnail->SetActive(true);
  co_await NextFrame();
  videoPlayer->Play();
  if (audioSource) audioSource->Play();
  eventoOnPlay.Raise();
  if (delay > 0) co_await RealSeconds(delay);
  if (thumbnail) thumbnail->SetActive(false);
  if (callback) callback();
}
