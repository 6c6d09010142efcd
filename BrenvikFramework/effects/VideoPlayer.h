#pragma once

#include "engine/core/Event.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Graphic.h"

// Plays a film in real time into a picture that anything may show. A film is an animated WebP.
class VideoPlayer : public Component {
 public:
  // The path of a file, absolute or relative to Resources::Folder(), or an address that begins with "http://"
  // or "https://".
  std::string url;
  bool isLooping = true;

  // Loads the film at `url`. Does nothing if it is already loaded, or while any film is being loaded.
  void Prepare();
  bool IsPreparing() const { return preparation.IsRunning(); }
  bool IsPrepared() const { return *film && loadedUrl == url; }
  // What is wrong with the film, even if that is found only in its middle; "" while all is well.
  const std::string& Error() const { return error; }

  // Plays on from the present frame, or from the start when the film has ended. Ignored until the film is prepared.
  void Play();
  void Pause() { isPlaying = false; }
  bool IsPlaying() const { return isPlaying; }
  // The picture of a prepared film. Its pixels change while the film plays.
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
  // Seconds since the start of the film.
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
  // The still picture. Without `thumbnailRawImage` it is shown where the film will be.
  Picture thumbnail;
  Ref<Image> thumbnailRawImage;
  // Plays whenever it is enabled.
  bool onStart = true;
  // Real seconds from the start of the film until it is shown.
  float delay = 0.15f;
  Event<> eventoOnPlay;

  // Does nothing while the film is already starting. The callback is called when the film is shown. A film that can't
  // be played is logged, and the still picture stays.
  void Play(std::function<void()> callback = nullptr);
  void ApplicaThumbnail() { ApplicaThumbnail(thumbnail); }
  void ApplicaThumbnail(const Picture& picture);

  void OnEnable() override;

 private:
  Routine Begin(std::function<void()> callback);
  void ShowFilm(bool on);

  RoutineHandle beginning;
};
