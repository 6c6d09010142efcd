#pragma once

#include "engine/sound/AudioSource.h"
#include "engine/ui/Graphic.h"

// Shows pictures one after the other on the image of its object, in real time.
class VideoPlayer : public Component {
 public:
  std::vector<Picture> frames;
  float frameRate = 12;
  bool loops = true;

  // From the present frame on; a film that has ended begins again.
  void Play();
  void Pause() { isPlaying = false; }
  bool IsPlaying() const { return isPlaying; }
  int Frame() const { return int(position); }
  void SetFrame(int frame);

  void OnFrame() override;

 private:
  void Show();

  float position = 0;  // in frames
  bool isPlaying = false;
};

// Begins a film with its sound, and keeps a still picture before it until it runs.
class VideoStreaming : public Component {
 public:
  Ref<VideoPlayer> videoPlayer;
  Ref<AudioSource> audioSource;
  // What covers the film meanwhile.
  Ref<SceneObject> thumbnail;
  // Plays whenever it is enabled.
  bool onStart = true;
  // Real seconds.
  float delay = 0.15f;
  Event<> eventoOnPlay;

  // Nothing happens while it is just beginning.
  void Play(std::function<void()> callback = nullptr);

  void OnEnable() override;

 private:
  Routine Begin(std::function<void()> callback);
  RoutineHandle beginning;
};
