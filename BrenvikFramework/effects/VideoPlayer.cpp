/*
 * Plays animated WebP films and shows them in an image. Prepare reads the bytes from a file or the
 * web and ends in Open or Fail; after Play, OnFrame moves the position on by real time and decodes
 * the frames that it has passed. Decoding goes through Decode, which uploads the frame reached or,
 * on an exception, drops the film with an error. VideoStreaming waits for the preparation, starts
 * film and sound together and swaps the still picture for the film after a delay.
 */
#include "BrenvikFramework/effects/VideoPlayer.h"

#include <webp/decode.h>
#include <webp/demux.h>

#include <cstring>
#include <stdexcept>

#include "BrenvikFramework/helpers/SceneHelpers.h"
#include "engine/base/Files.h"
#include "engine/base/HttpClient.h"
#include "engine/base/Resources.h"
#include "engine/draw/Texture.h"

// A film in memory, of which one frame at a time is decoded.
class VideoPlayer::Film {
 public:
  // Throws when the data is no film, or when the film is too large.
  explicit Film(std::string newBytes) : bytes(std::move(newBytes)) {
    constexpr int LARGEST_SIDE = 4096;
    auto data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    WebPBitstreamFeatures features;
    if (WebPGetFeatures(data, bytes.size(), &features) != VP8_STATUS_OK) throw std::runtime_error("it is no film");
    // Checked from the header before memory is taken: 4096 by 4096 pixels already need 64 MiB for
    // one frame.
    if (features.width > LARGEST_SIDE || features.height > LARGEST_SIDE) throw std::runtime_error("it is too large");
    WebPAnimDecoderOptions options;
    WebPAnimDecoderOptionsInit(&options);
    options.color_mode = MODE_rgbA;
    WebPData whole{data, bytes.size()};
    decoder.reset(WebPAnimDecoderNew(&whole, &options));
    if (!decoder) throw std::runtime_error("it is damaged");
    frame = {features.width, features.height, {}};
    frame.pixels.resize(std::size_t(frame.width) * frame.height);
    DecodeNext();
  }

  const Bitmap& Frame() const { return frame; }
  // When the present frame is over, in seconds since the start of the film.
  double FrameEnd() const { return frameEnd; }
  bool HasMore() const { return WebPAnimDecoderHasMoreFrames(decoder.get()); }
  void DecodeNext() {
    std::uint8_t* pixels = nullptr;
    int milliseconds = 0;
    if (!WebPAnimDecoderGetNext(decoder.get(), &pixels, &milliseconds)) throw std::runtime_error("it is damaged");
    // The pixels belong to the decoder and last until its next call, so they are copied.
    std::memcpy(frame.pixels.data(), pixels, frame.pixels.size() * sizeof(frame.pixels[0]));
    // The decoder gives the frame's end counted from the start of the film: the second of two
    // frames of 100 ms gives 0.2.
    frameEnd = milliseconds / 1000.0;
  }
  void Rewind() {
    WebPAnimDecoderReset(decoder.get());
    DecodeNext();
  }

 private:
  struct Delete {
    void operator()(WebPAnimDecoder* old) const { WebPAnimDecoderDelete(old); }
  };

  // The decoder reads from these bytes without copying them, so they are declared before it and
  // destroyed after it.
  std::string bytes;
  std::unique_ptr<WebPAnimDecoder, Delete> decoder;
  Bitmap frame;
  double frameEnd = 0;
};

// ---- VideoPlayer ----

void VideoPlayer::Prepare() {
  if (IsPrepared() || IsPreparing()) return;
  isPlaying = false;
  *film = nullptr;
  loadedUrl = url;
  error.clear();
  preparation = Start(Load());
}

Routine VideoPlayer::Load() {
  if (!url.starts_with("http://") && !url.starts_with("https://")) {
    std::optional<std::string> bytes = ReadFile(Resources::Folder() / url);
    bytes ? Open(std::move(*bytes)) : Fail("it can't be opened");
    co_return;
  }
  auto exchange = HttpClient::Get().Send({.url = url, .timeoutSeconds = 60});
  co_await Until([&] { return exchange->IsDone(); });
  exchange->status == 200 ? Open(std::move(exchange->body)) : Fail("the server does not give it");
}

void VideoPlayer::Open(std::string bytes) {
  // The film is built inside the step, so that what its constructor throws ends in Fail.
  Decode([&] {
    *film = std::make_shared<Film>(std::move(bytes));
    const Bitmap& first = (*film)->Frame();
    *texture = MakePicture({first.width, first.height, std::vector<std::uint32_t>(first.pixels.size())});
    position = 0;
  });
}

void VideoPlayer::Fail(std::string_view what) {
  error = what;
  isPlaying = false;
  *film = nullptr;
  EngineLog::Warning("The film " + url + " can't be played: " + error);
}

// Runs a step of decoding, then shows the frame that the film has reached.
void VideoPlayer::Decode(const std::function<void()>& step) {
  try {
    step();
    // The picture may be a part of a larger texture, so the frame goes to the corner of its area.
    const Picture& shown = *texture;
    shown.texture->Update({int(shown.area.x), int(shown.area.y)}, (*film)->Frame());
  } catch (const std::exception& problem) {
    Fail(problem.what());
  }
}

void VideoPlayer::Rewind() {
  position = 0;
  (*film)->Rewind();
}

void VideoPlayer::Play() {
  if (!IsPrepared()) return;
  isPlaying = true;
  // OnFrame leaves the position past the frame's end when a film that does not loop is over.
  if (position >= (*film)->FrameEnd()) Decode([&] { Rewind(); });
}

void VideoPlayer::OnFrame() {
  if (!isPlaying) return;
  position += Clock::Get().UnscaledDeltaTime();
  if (position < (*film)->FrameEnd()) return;
  // A slow app skips pictures: with 0.1 seconds each, a step from 0.05 to 0.25 decodes two and
  // uploads the second alone.
  Decode([&] {
    while (position >= (*film)->FrameEnd() && (*film)->HasMore()) (*film)->DecodeNext();
    // Leaves the step, not Decode, which still uploads the frame reached.
    if (position < (*film)->FrameEnd()) return;
    isPlaying = isLooping;
    if (isLooping) Rewind();
  });
}

// ---- VideoStreaming ----

void VideoStreaming::OnEnable() {
  if (!onStart) return;
  ApplicaThumbnail();
  BrenvikFramework::InvokeNextFrame(*this, [self = Ref(this)] { self->Play(); });
}

void VideoStreaming::ShowFilm(bool on) {
  if (!thumbnailRawImage) return;
  thumbnailRawImage->SetEnabled(!on);
  if (rawImage) rawImage->SetEnabled(on);
}

void VideoStreaming::ApplicaThumbnail(const Picture& picture) {
  const Ref<Image>& image = thumbnailRawImage ? thumbnailRawImage : rawImage;
  if (!image) return;
  image->SetEnabled(true);
  image->picture = picture;
  ShowFilm(false);
}

void VideoStreaming::Play(std::function<void()> callback) {
  if (!beginning.IsRunning()) beginning = Start(Begin(std::move(callback)));
}

Routine VideoStreaming::Begin(std::function<void()> callback) {
  ShowFilm(false);
  if (videoPlayer) videoPlayer->Prepare();
  // The player may be destroyed during a wait, so it is checked again afterwards.
  co_await Until([&] { return !videoPlayer || !videoPlayer->IsPreparing(); });
  if (!videoPlayer || !videoPlayer->IsPrepared()) {
    EngineLog::Warning("VideoStreaming: there is no film to play");
    co_return;
  }
  videoPlayer->Play();
  if (audioSource) audioSource->Play();
  eventoOnPlay.Raise();
  // Film and sound already run during the delay, so the film appears a little after its beginning.
  if (delay > 0) co_await RealSeconds(delay);
  if (callback) callback();
  ShowFilm(true);
  // Where one image serves for both, this assignment is what ends the still picture.
  if (rawImage && videoPlayer) rawImage->picture = videoPlayer->Texture();
}
