#pragma once

#include "engine/core/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Graphic.h"

// Plays a film in real time into a picture that anything may show. A film is an animated WebP.
class VideoPlayer : public Component {
 public:
  // A file, below the app's data when the path is relative; or an address that begins with "http".
  std::string url;
  bool isLooping = true;

  // Loads the film, unless it is there or on its way. After a change of the address it is another one.
  void Prepare();
  bool IsPreparing() const { return preparation.IsRunning(); }
  bool IsPrepared() const { return *film && loadedUrl == url; }
  // What was wrong with the film, also when that shows only in its middle; "" while all is well.
  const std::string& Error() const { return error; }

  // From the present frame on; a film that has ended begins again. One that is not prepared stays still.
  void Play();
  void Pause() { isPlaying = false; }
  bool IsPlaying() const { return isPlaying; }
  // Of a prepared film. Its pixels change while the film plays.
  const Picture& Texture() const { return *texture; }

  void OnFrame() override;

 private:
  class Film;

  Routine Load();
  void Open(std::string bytes);
  void Fail(std::string_view what);
  void Decode(const std::function<void()>& step);
  void Rewind();

  Transient<std::shared_ptr<Film>> film;
  Transient<Picture> texture;
  RoutineHandle preparation;
  std::string loadedUrl, error;
  // Seconds since the film's begin.
  double position = 0;
  bool isPlaying = false;
};

// Begins a film with its sound, and shows a still picture until it runs.
class VideoStreaming : public Component {
 public:
  Ref<VideoPlayer> videoPlayer;
  Ref<AudioSource> audioSource;
  // Shows the film.
  Ref<Image> rawImage;
  // The still picture. Without an image of its own it is shown where the film will be.
  Picture thumbnail;
  Ref<Image> thumbnailRawImage;
  // Plays whenever it is enabled.
  bool onStart = true;
  // Real seconds from the film's begin until it is shown.
  float delay = 0.15f;
  Event<> eventoOnPlay;

  // Nothing happens while it is just beginning. The callback comes when the film is shown; a film that can't be played
  // is logged, and leaves the still picture.
  void Play(std::function<void()> callback = nullptr);
  void ApplicaThumbnail() { ApplicaThumbnail(thumbnail); }
  void ApplicaThumbnail(const Picture& picture);

  void OnEnable() override;

 private:
  Routine Begin(std::function<void()> callback);
  void ShowFilm(bool on);

  RoutineHandle beginning;
};
