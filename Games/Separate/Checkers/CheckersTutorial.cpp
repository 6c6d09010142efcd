/*
 * Builds the three animated tutorial pages: a step, a jump and a crowning. Each page places its
 * pieces on a small board, and schedules their moves on a timeline that begins anew after the
 * length given to the lesson.
 */
#include "Games/Separate/Checkers/CheckersTexts.h"
#include "Games/Separate/Checkers/Game.h"
#include "toolkit/board/BoardLesson.h"

namespace Dama {
namespace {

constexpr auto MAN = "art/checkers/piece", KING = "art/checkers/piece-crowned";
// In seconds: when the first and the second move begin, and when the scene begins anew.
constexpr float FIRST = 0.7f, SECOND = FIRST + BoardLesson::MOVE_SECONDS + 0.6f;
constexpr float END = SECOND + BoardLesson::MOVE_SECONDS + 1.2f;

void AddStepPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, CheckersTexts::STEP, END);
  Actor& answer = lesson.Add(MAN, {5, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {3, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {0, 0}, Look::RED.piece);
  lesson.Add(MAN, {4, 0}, Look::RED.piece);
  lesson.Play(FIRST, lesson.Add(MAN, {2, 0}, Look::RED.piece), {2, 0}, {{1, 1}, {3, 1}});
  answer.Move(SECOND, lesson.PlaceOf({4, 2}));
}

void AddJumpPage(SceneObject& tutorial) {
  // There is only one move here, so the page ends one second after SECOND instead of at END.
  BoardLesson lesson(tutorial, CheckersTexts::JUMP, SECOND + 1);
  lesson.Add(MAN, {5, 3}, Look::BLUE.piece);
  lesson.Add(MAN, {4, 0}, Look::RED.piece);
  // The blue piece is taken shortly before the jump ends, when the red one has already passed over
  // it.
  BoardLesson::Take(FIRST + BoardLesson::MOVE_SECONDS - 0.15f, lesson.Add(MAN, {1, 1}, Look::BLUE.piece));
  lesson.Play(FIRST, lesson.Add(MAN, {0, 0}, Look::RED.piece), {0, 0}, {{2, 2}});
}

void AddCrownPage(SceneObject& tutorial) {
  BoardLesson lesson(tutorial, CheckersTexts::CROWN, END);
  lesson.Add(MAN, {1, 1}, Look::BLUE.piece);
  Actor& man = lesson.Add(MAN, {2, 2}, Look::RED.piece);
  // The king waits on {3, 3}, the man's target, and appears when the man arrives. The man fades
  // slightly later, so the square never looks empty.
  Actor& king = lesson.Add(KING, {3, 3}, Look::RED.piece).Appear(FIRST + BoardLesson::MOVE_SECONDS);
  lesson.Play(FIRST, man, {2, 2}, {{3, 3}, {1, 3}});
  man.Fade(FIRST + BoardLesson::MOVE_SECONDS + 0.1f, 0, 0.1f);
  lesson.Play(SECOND, king, {3, 3}, {{4, 2}, {2, 2}});
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  AddStepPage(tutorial);
  AddJumpPage(tutorial);
  AddCrownPage(tutorial);
}

}  // namespace Dama
