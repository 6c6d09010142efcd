#include "shell/popups/LoadingCover.h"

#include "toolkit/look/Look.h"
#include "toolkit/look/Motion.h"
#include "toolkit/look/PaperSheet.h"

namespace {

constexpr float RISE_SECONDS = 0.4f, SHEET_DELAY = 0.05f;

// Vello juggles: each ball flies in an arc from one hand to the other, and is then passed back.
constexpr float THROW_SECONDS = 1.5f, LONGEST_STEP = 0.04f;
constexpr Vec2 HANDS{140, 186};
constexpr float THROW_HEIGHT = 130;

constexpr std::array<Color, 3> BALL_COLORS{Look::SUCCESS, Look::PRIMARY, Hex(0xA385E5)};

// The sheets in front of Vello, with the height of their edges above the lower side of the screen.
struct Front {
  float height;
  Color color;
};
constexpr std::array FRONTS{Front{574, Look::SUN_DEEP}, Front{404, Hex(0xFFB652)}, Front{244, Hex(0xF98E5A)},
                            Front{124, Look::RED.piece}};

}  // namespace

Routine LoadingCover::RiseCo() { return MoveCo(1, 0); }

Routine LoadingCover::FallCo() { return MoveCo(0, 1); }

Routine LoadingCover::MoveCo(float from, float to) {
  // While the cover falls, everything that it no longer hides can be touched.
  Object().Get<TouchArea>()->SetEnabled(to < from);
  double start = Clock::Get().FrameRealTime();
  float length = RISE_SECONDS + SHEET_DELAY * float(sheets.size() - 1);
  Place(0, from, to);
  for (float seconds = 0; seconds < length;) {
    co_await NextFrame();
    seconds = float(Clock::Get().FrameRealTime() - start);
    Place(seconds, from, to);
  }
}

// 0 is up, 1 is down. When the cover falls, the foremost sheet falls first.
void LoadingCover::Place(float seconds, float from, float to) {
  int count = int(sheets.size());
  for (int i = 0; i < count; ++i) {
    float delay = SHEET_DELAY * float(to > from ? count - 1 - i : i);
    float t = std::clamp((seconds - delay) / RISE_SECONDS, 0.f, 1.f);
    float down = std::lerp(from, to, Look::InOut().Evaluate(t));
    sheets[i]->SetAnchoredPosition({0, -down * sheets[i]->Size().y});
  }
}

void LoadingCover::OnFrame() {
  // The balls must not jump ahead after a long frame.
  juggled += std::min(Clock::Get().UnscaledDeltaTime(), LONGEST_STEP) / THROW_SECONDS;
  for (int i = 0; i < int(balls.size()); ++i) {
    double turns = juggled + double(i) / double(balls.size());
    // Converted only here, as a float would be too imprecise after several days of juggling.
    auto turn = float(turns - std::floor(turns));
    // A ball is in the air for two thirds of the time, and between the hands for the rest.
    float flight = std::min(turn * 1.5f, 1.f), way = std::max(turn * 3 - 2, 0.f);
    float x = std::lerp(-HANDS.x, HANDS.x, flight) - 2 * HANDS.x * way;
    float y = HANDS.y + THROW_HEIGHT * (4 * flight * (1 - flight)) - 20 * std::sin(way * std::numbers::pi_v<float>);
    balls[i]->SetLocalPosition({x, y});
  }
}

void FillWithPattern(SceneObject& sheet) {
  Picture pattern = FindPicture("kit/cover-pattern");
  for (int row = 0; row < 6; ++row) {
    for (int column = -2; column < 2; ++column) {
      Vec2 place = {float(column) * 360, -float(row) * 360};
      Placement tile{.anchorMin = TOP, .anchorMax = TOP, .pivot = TOP_LEFT, .position = place, .size = pattern.size};
      AddImage(sheet, "Pattern", tile, "kit/cover-pattern", Look::CARD.WithAlpha(0.3f)).catchesTouches = false;
    }
  }
}

LoadingCover& AddLoadingCover(SceneObject& canvas) {
  SceneObject& object = AddElement(canvas, "LoadingCover", Filling());
  object.Add<TouchArea>();
  auto& cover = object.Add<LoadingCover>();

  // By how much the rearmost sheet is higher than the screen, so that its edge is not visible while it is up.
  constexpr float EDGE = 80;
  auto addSheet = [&](const char* name, const Placement& place, Color color, PaperSheet::Edge edge) -> SceneObject& {
    PaperSheet& sheet = AddSheet(object, name, place, color, edge);
    sheet.catchesTouches = true;
    cover.sheets.push_back(sheet.Place());
    return sheet.Object();
  };
  Placement whole{.anchorMin = BOTTOM_LEFT, .anchorMax = TOP_RIGHT, .pivot = BOTTOM, .size = {0, EDGE}};
  SceneObject& back = addSheet("Back", whole, Look::SUN, PaperSheet::Edge::Wave);
  FillWithPattern(AddElement(back, "BelowEdge", Filling({.top = EDGE})));

  SceneObject& vello = AddElement(back, "Vello", At(CENTER, {0, 110}, {0, 0}));
  for (int i = 0; i < int(cover.balls.size()); ++i) {
    Image& ball = AddImage(vello, "Ball", At(CENTER, {}, {56, 56}), "kit/disc-flat", BALL_COLORS[i]);
    ball.catchesTouches = false;
    cover.balls[i] = ball.Object();
  }
  AddImage(vello, "Mark", At(CENTER, {0, -2}, {329, 367}), "kit/mark").catchesTouches = false;

  for (const Front& front : FRONTS) {
    bool isMirrored = cover.sheets.size() % 2 == 0;
    Placement placement{
        .anchorMin = BOTTOM_LEFT, .anchorMax = BOTTOM_RIGHT, .pivot = BOTTOM, .size = {0, front.height}};
    addSheet("Front", placement, front.color, isMirrored ? PaperSheet::Edge::Mirrored : PaperSheet::Edge::Wave);
  }
  SceneObject& first = cover.sheets[1]->Object();
  AddImage(first, "Name", At(TOP, {7, -124}, {468, 100}), "kit/wordmark").catchesTouches = false;
  return cover;
}
