#include "BrenvikFramework/effects/Effects.h"

#include "BrenvikFramework/TestWorld.h"
#include "BrenvikFramework/effects/CameraDrawTexture.h"
#include "BrenvikFramework/effects/VideoPlayer.h"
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
  SceneObject& brush = AddObject("brush");
  brush.SetPosition({-2.5f, 0});
  brush.Add<Line>().color = Hex(0xFF0000);
  brush.Get<Line>()->thickness = brush.Get<Line>()->endThickness = 5;
  brush.Get<Line>()->points = {{-2.5f, -9}, {-2.5f, 9}};
  auto draw = [&] {
    Frame();
    window.Capture();
    Frame();
  };
  draw();
  EXPECT_NEAR(canvas.PercentualeColore(Hex(0xFF0000)), 0.5f, 0.05f);
  brush.Get<Line>()->points = {{2.5f, 0}, {2.5f, 9}};
  draw();
  EXPECT_NEAR(canvas.PercentualeColore(Hex(0xFF0000)), 0.8f, 0.08f);
  EXPECT_NEAR(canvas.PercentualeCanaleRGBA().r, 0.8f, 0.08f);
  brush.SetActive(false);
  draw();
  canvas.Resetta();
  EXPECT_EQ(canvas.PercentualeColore({0, 0, 0, 0}, 0, true), 1);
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
  EXPECT_FLOAT_EQ(canvas.quadTela->LocalScale().x, 0.5f);
}

TEST_F(EffectsTest, FilmRunsEndsAndGoesOnWhereItWas) {
  SceneObject& object = AddObject();
  object.Add<RectPlace>();
  auto& image = object.Add<Image>();
  auto& film = object.Add<VideoPlayer>();
  film.frames.resize(4);
  for (int i = 0; i < 4; ++i) film.frames[i].size.x = float(i);
  film.frameRate = 10;
  film.loops = false;
  auto& streaming = AddObject().Add<VideoStreaming>();
  streaming.videoPlayer = film;
  streaming.thumbnail = AddObject();
  Frame();
  EXPECT_TRUE(streaming.thumbnail->IsActive());
  film.SetFrame(1);
  Frames(2, 0.101);
  EXPECT_EQ(image.picture.size.x, 3);
  EXPECT_FALSE(streaming.thumbnail->IsActive());
  Frames(3);
  EXPECT_FALSE(film.IsPlaying());
  film.Play();
  EXPECT_EQ(film.Frame(), 0);
}

TEST_F(EffectsTest, OnlyWhatMovesIsBlurred) {
  SceneObject& ball = AddObject("ball");
  ball.Add<Sprite>();
  auto& blur = ball.Add<SpriteMotionBlur>();
  auto copies = [] {
    std::vector<float> places;
    for (Sprite* sprite : World::Get().FindAll<Sprite>()) {
      if (sprite->IsActiveAndEnabled() && sprite->Object().name == "ball_MotionBlur") {
        places.push_back(sprite->Object().Position().x);
      }
    }
    return places;
  };
  Frames(2);
  EXPECT_TRUE(copies().empty());
  ball.SetPosition({5, 0});
  Frame();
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
  EXPECT_EQ(World::Get().FindAll<Sprite>(Search::All).size(), 0u);
}

TEST_F(EffectsTest, CounterWritesRateAndFrameTime) {
  AddObject().Add<FpsCounter>();
  Frames(40, 1 / 60.0);
  std::vector<std::string> texts;
  for (Label* label : World::Get().FindAll<Label>()) texts.push_back(label->Text());
  EXPECT_THAT(texts, testing::ElementsAre("60", "60", "16 ms", "16 ms"));
}
