#include "Games/Separate/DotsAndBoxes/DotsBoxesScene.h"

#include "Games/Separate/DotsAndBoxes/DotsBoxesController.h"
#include "engine/core/Templates.h"
#include "toolkit/board/GameTable.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace DotsBoxes {
namespace {

// In canvas units: the frame's bar lies above the board, the turn strip below it.
constexpr Borders AROUND_BOARD{.left = 16, .top = 190, .right = 16, .bottom = 170};
// From the outer dots to the edge of the card, in the board's own space.
constexpr float MARGIN = 62;
constexpr Color STATIC_LINE = Lerp(Look::CARD, Look::INK_SOFT, 0.75f);
// The computer's sounds lie a fourth below the player's.
constexpr float COMPUTER_PITCH = 0.75f;

constexpr DifficultyValue FINDS_THREE_LINER{.easy = 0.75f, .medium = 0.9f, .hard = 1};
constexpr DifficultyValue AVOIDS_TWO_LINER{.easy = 0.75f, .medium = 0.9f, .hard = 1};
constexpr DifficultyValue COMPUTER_WAITS{.easy = 0.7f, .medium = 0.6f, .hard = 0.5f};

// A card with dots around so many boxes. Places on it count in pitches from the upper left dot, to the right and down.
class BoardBuilder {
 public:
  BoardBuilder(SceneObject& board, Vec2Int boxCount)
      : size{float(boxCount.x), float(boxCount.y)},
        card(AddImage(board, "Card", At(CENTER, {}, CardSize(boxCount)), "kit/card", Look::CARD).Object()),
        boxes(AddElement(card, "Boxes", {})),
        lines(AddElement(card, "Lines", {})) {
    for (int y = 0; y <= boxCount.y; ++y) {
      for (int x = 0; x <= boxCount.x; ++x) Add(card, "dot", {float(x), float(y)}, {});
    }
  }

  static Vec2 CardSize(Vec2Int boxCount) {
    return Vec2{float(boxCount.x), float(boxCount.y)} * PITCH + Vec2{MARGIN, MARGIN} * 2;
  }
  Vec2 PlaceOf(Vec2 place) const { return (place - size / 2) * Vec2{PITCH, -PITCH}; }

  // Both by their middle.
  Image& AddBox(Vec2 middle, Color color = {}) const { return Add(boxes, "box", middle, color); }
  Image& AddLine(Vec2 middle, Color color = STATIC_LINE) const {
    Image& line = Add(lines, "line", middle, color);
    if (middle.x == std::floor(middle.x)) line.Object().SetLocalAngle(90);
    return line;
  }

 private:
  Image& Add(SceneObject& parent, const std::string& piece, Vec2 place, Color color) const {
    return AddImage(parent, piece, At(CENTER, PlaceOf(place), {}), "art/dots-and-boxes/" + piece, color);
  }

  Vec2 size;
  SceneObject &card, &boxes, &lines;
};

void AddPieces(SceneObject& area, DotsBoxesController& game) {
  constexpr Vec2Int BOXES{DotsBoard::SIDE, DotsBoard::SIDE};
  constexpr std::array<Vec2, 4> TO_SIDES{{{0, -0.5f}, {0, 0.5f}, {-0.5f, 0}, {0.5f, 0}}};
  auto hidden = [](Image& image) {
    image.Object().SetActive(false);
    return Ref(image);
  };
  BoardBuilder builder(AddFittedBoard(area, BoardBuilder::CardSize(BOXES)), BOXES);
  for (int box = 0; box < DotsBoard::BOXES; ++box) {
    Vec2 middle{float(box % BOXES.x) + 0.5f, float(box / BOXES.x) + 0.5f};
    game._boxes[box] = hidden(builder.AddBox(middle));
    for (int side = 0; side < 4; ++side) {
      Ref<Image>& line = game._lines[DotsBoard::SidesOf(box)[side]];
      if (!line) line = hidden(builder.AddLine(middle + TO_SIDES[side]));
    }
  }
}

void Build(SceneObject& root) {
  auto& game = root.Add<DotsBoxesController>();
  game.red = {Look::RED.piece};
  game.blue = {Look::BLUE.piece, COMPUTER_PITCH};
  game._lineStaticColor = STATIC_LINE;
  game._lineCompletedSFX = FindClip("DotsAndBoxes/sounds/line");
  game._boxCompletedSFX = FindClip("DotsAndBoxes/sounds/box");
  game._findThreeLinerPercentage = FINDS_THREE_LINER;
  game._avoidTwoLinerPercentage = AVOIDS_TWO_LINER;
  game._delayToStartTurn = COMPUTER_WAITS;
  game._findThreeLinerPercentageOnOnline = {FINDS_THREE_LINER.easy, FINDS_THREE_LINER.hard};
  game._avoidTwoLinerPercentageOnOnline = {AVOIDS_TWO_LINER.easy, AVOIDS_TWO_LINER.hard};
  game._delayToStartTurnOnOnline = {1, 3};

  auto [area, touchable] = AddGameTable(root, AROUND_BOARD);
  touchable.touchEvents.onKeep.Bind(&game, &DotsBoxesController::OnHold);
  touchable.touchEvents.onRelease.Bind(&game, &DotsBoxesController::OnRelease);
  AddPieces(area, game);
}

// ---- The tutorial ----

constexpr StringaTradotta DRAW{.english = "Take turns: tap between two dots to draw a line.",
                               .german = "Abwechselnd: Tippe zwischen zwei Punkte, um eine Linie zu ziehen.",
                               .french = "Chacun son tour : touche entre deux points pour tracer un trait.",
                               .italian = "A turno: tocca tra due punti per tracciare una linea.",
                               .spanish = "Por turnos: toca entre dos puntos para trazar una línea.",
                               .portuguese = "À vez: toca entre dois pontos para traçar uma linha."};
constexpr StringaTradotta CLOSE{
    .english = "The fourth side wins the box, and you go again. Most boxes win!",
    .german = "Die vierte Seite holt das Kästchen, und du bleibst dran. Wer mehr hat, siegt!",
    .french = "Le quatrième côté gagne le carré et tu rejoues. Gagnes-en le plus !",
    .italian = "Il quarto lato conquista il quadrato e giochi ancora. Vince chi ne ha di più!",
    .spanish = "El cuarto lado gana la caja y repites. ¡Gana quien tenga más!",
    .portuguese = "O quarto lado ganha a caixa e jogas outra vez. Ganha quem tiver mais!"};

constexpr float LESSON_SCALE = 0.88f;
constexpr Vec2 HAND_RESTS{205, -95};

// A page with three by two boxes, and a hand.
struct Lesson {
  Lesson(SceneObject& tutorial, const StringaTradotta& text, float seconds)
      : stage(AddTutorialPage(tutorial, text, seconds)),
        board(AddElement(stage, "Board", {}), {3, 2}),
        hand(AddHand(stage, HAND_RESTS)) {
    stage.Find("Board")->SetLocalScale(LESSON_SCALE);
  }

  void Draw(float at, Vec2 line, Color color) const { Act(board.AddLine(line, color)).Appear(at); }
  void Tap(float at, Vec2 line) {
    hand.Move(at - 0.6f, board.PlaceOf(line) * LESSON_SCALE).Tap(at - 0.2f).Move(at + 0.15f, HAND_RESTS);
    Draw(at, line, Look::RED.piece);
  }
  void Close(float at, Vec2 box) const { Act(board.AddBox(box, Look::RED.piece)).Appear(at); }

  SceneObject& stage;
  BoardBuilder board;
  Actor& hand;
};

void BuildTutorial(SceneObject& tutorial) {
  Lesson draw(tutorial, DRAW, 5);
  draw.Tap(1, {0.5f, 0});
  draw.Draw(1.9f, {2, 0.5f}, Look::BLUE.piece);
  draw.Tap(3, {1, 1.5f});
  draw.Draw(3.9f, {0, 1.5f}, Look::BLUE.piece);

  Lesson close(tutorial, CLOSE, 4.6f);
  for (Vec2 line : {Vec2{0, 0.5f}, {0.5f, 0}, {0.5f, 1}, {1.5f, 0}, {1.5f, 1}}) close.board.AddLine(line);
  close.Tap(1, {1, 0.5f});
  close.Close(1.1f, {0.5f, 0.5f});
  close.Draw(1.7f, {2, 0.5f}, Look::RED.piece);
  close.Close(1.8f, {1.5f, 0.5f});
  close.Tap(3.1f, {0.5f, 2});
}

}  // namespace

void RegisterScene() {
  Templates::Register("DotsAndBoxes", Build);
  Templates::Register("Tutorial/DotsAndBoxes", BuildTutorial);
}

}  // namespace DotsBoxes
