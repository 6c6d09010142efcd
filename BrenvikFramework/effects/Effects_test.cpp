/*
 * Runs the camera canvas, the film player, the motion blur and the frame counter in a test world
 * and checks what ends up in pixels, pictures and labels. Time moves by calls of Frame and Frames
 * with a chosen step, so a film's position can be worked out by hand. The film tests share a
 * fixture that joins a VideoPlayer to a VideoStreaming and a temporary file, which a test fills
 * before playing. For films from the web, a scripted client takes the place of the network and is
 * given its answers by the test.
 */
#include "BrenvikFramework/effects/Effects.h"

#include <webp/encode.h>
#include <webp/mux.h>

#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/effects/CameraDrawTexture.h"
#include "BrenvikFramework/effects/VideoPlayer.h"
#include "engine/base/Files.h"
#include "engine/base/HttpClient.h"
#include "engine/draw/Line.h"

using EffectsTest = WorldTest;

TEST_F(EffectsTest, CameraPaintsOnACanvasThatKeepsIt) {
  Window window({.size = {200, 200}, .headless = true});
  window.ReadSize();
  SceneObject& eye = AddObject("eye");
  eye.SetPosition({0, 0, -10});
  auto& canvas = eye.Add<CameraDrawTexture>();
  canvas.dimensione = {64, 64};
  canvas.telecameraCheDisegna = eye.Add<Camera>();
  canvas.telecameraCheDisegna->background = {0, 0, 0, 0};
  canvas.onStart = false;
  canvas.Resetta();
  Frame();
  canvas.Inizializza();
  SceneObject& brush = AddObject("brush");
  brush.SetPosition({-2.5f, 0});
  brush.Add<Line>().color = Hex(0xFF0000);
  // The stroke is 5 wide around x = -2.5, so it covers x from -5 to 0, which is expected to be
  // half of the view.
  brush.Get<Line>()->thickness = brush.Get<Line>()->endThickness = 5;
  brush.Get<Line>()->points = {{-2.5f, -9}, {-2.5f, 9}};
  auto draw = [&] {
    Frame();
    window.Capture();
    Frame();
  };
  draw();
  EXPECT_NEAR(canvas.PercentualeColore(Hex(0xFF0000)), 0.5f, 0.05f);
  // Red fills one of three colour channels, so the painted half counts a third: 0.5 / 3 is about
  // 0.17.
  EXPECT_NEAR(canvas.PercentualeNero(), 0.5f / 3, 0.02f);
  // The line leaves its first place, yet the red share must grow from 0.5 to about 0.8, because
  // the canvas keeps the old stroke.
  brush.Get<Line>()->points = {{2.5f, 0}, {2.5f, 9}};
  draw();
  EXPECT_NEAR(canvas.PercentualeColore(Hex(0xFF0000)), 0.8f, 0.08f);
  EXPECT_NEAR(canvas.PercentualeCanaleRGBA().r, 0.8f, 0.08f);
  brush.SetActive(false);
  draw();
  canvas.Resetta();
  EXPECT_EQ(canvas.PercentualeColore({0, 0, 0, 0}, 0, true), 1);
  // Taken before the canvas goes, since the camera lives on and must no longer hold the canvas as
  // its target.
  Ref<Camera> camera = canvas.telecameraCheDisegna;
  canvas.Destroy();
  Frame();
  EXPECT_FALSE(camera->target);
}

TEST_F(EffectsTest, CanvasTakesTheShapeOfTheViewAndFitsTheScreen) {
  Window window({.size = {100, 200}, .headless = true});
  window.ReadSize();
  auto& canvas = AddObject("eye").Add<CameraDrawTexture>();
  canvas.telecameraCheDisegna = canvas.Object().Add<Camera>();
  canvas.dimensioneMassima = 1024;
  canvas.quadTela = AddObject("canvas");
  Frame();
  EXPECT_EQ(canvas.dimensione, (Vec2Int{100, 200}));
  // The width follows the shape of the view: 100 / 200 = 0.5.
  EXPECT_FLOAT_EQ(canvas.quadTela->LocalScale().x, 0.5f);

  // With creaAtRuntime off, a target that the camera already has is kept, and dimensione takes its
  // size instead of the window's.
  Picture own = MakeCameraTarget({30, 20});
  canvas.telecameraCheDisegna->target = own;
  canvas.creaAtRuntime = false;
  canvas.Inizializza();
  EXPECT_EQ(canvas.dimensione, (Vec2Int{30, 20}));
  EXPECT_EQ(canvas.telecameraCheDisegna->target, own);
}

namespace {

// A film of plain colours, each for a tenth of a second.
std::string MakeFilm(std::initializer_list<std::uint32_t> colors) {
  WebPAnimEncoderOptions options;
  WebPAnimEncoderOptionsInit(&options);
  WebPConfig config;
  WebPConfigInit(&config);
  // Lossless, because the tests compare colours bit for bit.
  config.lossless = 1;
  WebPAnimEncoder* encoder = WebPAnimEncoderNew(8, 8, &options);
  int milliseconds = 0;
  for (std::uint32_t color : colors) {
    WebPPicture picture;
    WebPPictureInit(&picture);
    picture.use_argb = 1;
    picture.width = picture.height = 8;
    WebPPictureAlloc(&picture);
    std::fill_n(picture.argb, picture.argb_stride * 8, 0xFF000000 | color);
    WebPAnimEncoderAdd(encoder, &picture, milliseconds, &config);
    WebPPictureFree(&picture);
    milliseconds += 100;
  }
  // Frames are added with the time at which they begin, so the last one gets its length from this
  // closing call: three colours begin at 0, 100 and 200 and end at 300.
  WebPAnimEncoderAdd(encoder, nullptr, milliseconds, nullptr);
  WebPData data;
  WebPDataInit(&data);
  WebPAnimEncoderAssemble(encoder, &data);
  std::string bytes(reinterpret_cast<const char*>(data.bytes), data.size);
  WebPDataClear(&data);
  WebPAnimEncoderDelete(encoder);
  return bytes;
}

class FilmTest : public WorldTest {
 protected:
  FilmTest() {
    streaming.videoPlayer = film;
    streaming.rawImage = AddImage();
    streaming.thumbnailRawImage = AddImage();
    streaming.eventoOnPlay.Add([this] { ++begins; });
    streaming.onStart = false;
    film.url = path;
  }
  ~FilmTest() override { std::filesystem::remove(path); }

  static Image& AddImage() {
    SceneObject& object = AddObject();
    object.Add<RectPlace>();
    return object.Add<Image>();
  }

  std::string path = testing::TempDir() + "film.webp";
  VideoPlayer& film = AddObject().Add<VideoPlayer>();
  VideoStreaming& streaming = AddObject().Add<VideoStreaming>();
  int begins = 0;
};

}  // namespace

TEST_F(FilmTest, RunsFromAFileAndEnds) {
  Window window({.size = {100, 100}, .headless = true});
  window.ReadSize();
  SceneObject& eye = AddObject();
  eye.SetPosition({0, 0, -10});
  eye.Add<Camera>();
  auto& screen = AddObject().Add<Sprite>();
  screen.size = {20, 20};
  // The byte order is the reverse of MakeFilm's, so a film's 0xFF0000 is seen as 0x0000FF.
  auto seen = [&] {
    screen.picture = film.Texture();
    return window.Capture().At(50, 50) & 0xFFFFFF;  // blue, green, red
  };
  WriteFile(path, MakeFilm({0xFF0000, 0x00FF00, 0x0000FF}));
  film.isLooping = false;
  bool isShown = false;
  streaming.Play([&] { isShown = true; });
  // The first Play still waits for its delay of 0.15 seconds, so this one is dropped together with
  // its callback.
  streaming.Play([&] { ADD_FAILURE() << "it is beginning already"; });
  EXPECT_EQ(begins, 1);
  EXPECT_TRUE(streaming.thumbnailRawImage->IsEnabled());
  Frame(0.05);
  EXPECT_EQ(seen(), 0x0000FFu);
  // The position is now 0.16, past the first frame's end at 0.1 and past the delay, so the film
  // has replaced the still picture.
  Frame(0.11);
  EXPECT_EQ(seen(), 0x00FF00u);
  EXPECT_TRUE(isShown);
  EXPECT_FALSE(streaming.thumbnailRawImage->IsEnabled());
  EXPECT_EQ(streaming.rawImage->picture, film.Texture());
  Frames(2);
  EXPECT_EQ(seen(), 0xFF0000u);
  EXPECT_FALSE(film.IsPlaying());
  film.Play();
  EXPECT_EQ(seen(), 0x0000FFu);
  film.isLooping = true;
  // The steps reach 0.09, 0.18, 0.27 and 0.36; the last one passes the end at 0.3 and rewinds to
  // red.
  Frames(4, 0.09);
  EXPECT_TRUE(film.IsPlaying());
  EXPECT_EQ(seen(), 0x0000FFu);
}

TEST_F(FilmTest, WhatIsNoFilmEndsTheWait) {
  std::string whole = MakeFilm({0xFF0000, 0x00FF00});
  std::string damaged = whole;
  damaged.replace(damaged.size() / 2, 20, 20, 'x');
  for (const std::string& bytes : {std::string(), std::string("no film"), whole.substr(0, whole.size() / 2), damaged}) {
    WriteFile(path, bytes);
    // A failed load clears the film, so the next Play reads the same url again instead of taking
    // it for prepared.
    streaming.Play([&] { ADD_FAILURE() << "there is nothing to show"; });
    Frames(4);
    EXPECT_FALSE(film.IsPlaying());
    EXPECT_NE(film.Error(), "") << bytes.size();
  }
  std::filesystem::remove(path);
  streaming.Play();
  EXPECT_NE(film.Error(), "");
  EXPECT_TRUE(streaming.thumbnailRawImage->IsEnabled());
  // The event is raised after the check for a prepared film, so none of these failures may have
  // reached it.
  EXPECT_EQ(begins, 0);

  WriteFile(path, whole);
  streaming.Play();
  EXPECT_EQ(begins, 1);
  EXPECT_EQ(film.Error(), "");
  film.url = "nowhere";
  EXPECT_FALSE(film.IsPrepared()) << "that is another film";
}

TEST_F(FilmTest, ComesFromTheWeb) {
  ScriptedHttpClient client;
  film.url = "https://example.com/film.webp";
  // The failure comes first, to show that a 404 does not keep the next Play from sending a new
  // request.
  for (bool isThere : {false, true}) {
    streaming.Play();
    Frames(3);
    EXPECT_TRUE(film.IsPreparing());
    isThere ? client.exchanges.back()->Answer(200, MakeFilm({0xFF0000})) : client.exchanges.back()->Answer(404, "no");
    Frames(2);
    EXPECT_EQ(film.IsPlaying(), isThere);
  }
}

TEST_F(FilmTest, TheNextFilmTakesThePlaceOfTheLast) {
  ScriptedHttpClient client;
  WriteFile(path, MakeFilm({0xFF0000}));
  film.Prepare();
  ASSERT_TRUE(film.IsPrepared());
  film.url = "https://example.com/film.webp";
  film.Prepare();
  EXPECT_FALSE(film.IsPrepared());
  // Deactivating the object ends the loading.
  film.Object().SetActive(false);
  film.Object().SetActive(true);
  film.Prepare();
  // The second request proves that the first routine is gone: while it ran, Prepare would have
  // returned early because of IsPreparing.
  ASSERT_EQ(client.exchanges.size(), 2u);
  client.exchanges.back()->Answer(200, MakeFilm({0x0000FF}));
  Frame();
  EXPECT_TRUE(film.IsPrepared());
}

TEST_F(EffectsTest, OnlyWhatMovesIsBlurred) {
  SceneObject& ball = AddObject("ball");
  const Vec2 pivot = ball.Add<Sprite>().pivot = {0, 1};
  auto& blur = ball.Add<SpriteMotionBlur>();
  auto copies = [pivot] {
    std::vector<float> places;
    for (Sprite* sprite : World::Get().FindAll<Sprite>()) {
      if (sprite->IsActiveAndEnabled() && sprite->Object().name == "ball_MotionBlur") {
        EXPECT_EQ(sprite->pivot, pivot);
        places.push_back(sprite->Object().Position().x);
      }
    }
    return places;
  };
  Frames(2);
  EXPECT_TRUE(copies().empty());
  ball.SetPosition({5, 0});
  Frame();
  // Five samples, the default, divide the way from 0 to 5 evenly, and the last one lies on the
  // sprite.
  EXPECT_THAT(copies(), testing::ElementsAre(1, 2, 3, 4, 5));
  ball.SetPosition({50, 0});
  blur.ImpostaPosizioneSamples({50, 0});
  Frame();
  EXPECT_THAT(copies(), testing::ElementsAre(50, 50, 50, 50, 50)) << "a jump leaves no trail";
  ball.SetPosition({55, 0});
  Frame();
  EXPECT_THAT(copies(), testing::ElementsAre(51, 52, 53, 54, 55));
  blur.SetEnabled(false);
  EXPECT_TRUE(copies().empty());
  ball.Destroy();
  Frames(2);
  // The copies must go with the ball, not merely be hidden.
  EXPECT_EQ(World::Get().FindAll<Sprite>(Search::All).size(), 0u);
}

TEST_F(EffectsTest, CounterWritesRateAndFrameTime) {
  auto& counter = AddObject().Add<FpsCounter>();
  Frames(40, 1 / 60.0);
  auto texts = [] {
    std::vector<std::string> all;
    for (Label* label : World::Get().FindAll<Label>()) all.push_back(label->Text());
    return all;
  };
  // 1000 / 60 is 16.67, which is cut to 16 and not rounded to 17.
  EXPECT_THAT(texts(), testing::ElementsAre("60", "60", "16 ms", "16 ms"));
  Frames(60, 1 / 61.0);
  // normalizzaFPS changes what is shown, not what is measured.
  EXPECT_EQ(counter.Fps(), 61);
  EXPECT_EQ(texts()[0], "60");
  counter.SetEnabled(false);
  Frame();
  EXPECT_THAT(texts(), testing::IsEmpty());
}
