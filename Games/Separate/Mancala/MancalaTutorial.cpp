/*
 * Builds the three animated tutorial pages, each of which shows one move on a small board.
 * BuildTutorial gives AddPage a text, a position and a pit. AddPage lays out the stones, then
 * schedules the flights, the ring around the last hole, a possible capture and the tapping hand on
 * one timeline that starts with the page. The list of stones in each hole provides the next free
 * place, so moves must be scheduled in the order in which they are seen.
 */
#include "Games/Separate/Mancala/Bot.h"
#include "Games/Separate/Mancala/Game.h"
#include "Games/Separate/Mancala/MancalaScene.h"
#include "Games/Separate/Mancala/MancalaTexts.h"
#include "toolkit/look/Look.h"
#include "toolkit/tutorial/TutorialPages.h"

namespace Mancala {
namespace {

// The stage shows the lower half of the board.
constexpr float BOARD_SCALE = 0.66f;
constexpr Vec2 BOARD_PLACE{0, 186};
constexpr Vec2 STONE{42, 42};
// In seconds.
constexpr float TAP = 0.6f, SOW = 1, STEP = 0.3f, FLIGHT = 0.4f, LOOK = 1.6f;

// The position of a stone in its hole. `number` is 0 for the first stone.
Vec2 PlaceOfStone(int hole, int number) {
  // Six places are enough for the pages below, whose fullest pit holds 5 stones. A seventh stone
  // would make at() throw.
  constexpr std::array<Vec2, 6> IN_PIT{{{-17, 12}, {16, 17}, {-8, -21}, {25, -15}, {-40, -12}, {-6, 43}}};
  if (!IsStore(hole)) return PlaceOfHole(hole) + IN_PIT.at(number);
  // Two staggered rows: stone 0 is at x = -100 and stone 7, the last one on the capture page, at
  // 96.
  return PlaceOfHole(hole) + Vec2{-100 + 28 * float(number), number % 2 ? -13.f : 13.f};
}

// Adds a page on which a hand plays a pit.
void AddPage(SceneObject& tutorial, const StringaTradotta& text, Bot::Board counts, int pit) {
  // A capture empties the hole of the last stone. The sum finds that hole only if the move doesn't
  // pass the other player's store or the end of the board.
  bool captures = Bot::Move(pit, Player::RED, counts).board[pit + counts[pit]] == 0;
  // One STEP after the last stone lands. With 4 stones, the last one starts at 1.9 s and lands at
  // 2.3 s, and `sown` is 2.6 s.
  float sown = SOW + float(counts[pit]) * STEP + FLIGHT;
  SceneObject& stage = AddTutorialPage(tutorial, text, sown + LOOK + (captures ? 2 * FLIGHT : 0));
  SceneObject& board = AddImage(stage, "Board", At(CENTER, BOARD_PLACE, {}), "art/mancala/board").Object();
  board.SetLocalScale(BOARD_SCALE);

  std::array<std::vector<Actor*>, HOLE_COUNT> stones;
  for (int hole = 0; hole < HOLE_COUNT; ++hole) {
    for (int i = 0; i < counts[hole]; ++i) {
      std::string picture = StonePicture(board.ChildCount());
      stones[hole].push_back(&Act(AddImage(board, "Stone", At(CENTER, PlaceOfStone(hole, i), STONE), picture)));
    }
  }
  auto move = [&](Actor* stone, int hole, float at) {
    // The size of the list is the number of the next free place, so it is read before the stone is
    // added.
    stone->Move(at, PlaceOfStone(hole, int(stones[hole].size())), FLIGHT).Object().SetAsLastSibling();
    stones[hole].push_back(stone);
  };

  int last = pit;
  for (int i = 0; i < counts[pit]; ++i) {
    last = NextHole(last, Player::RED);
    move(stones[pit][i], last, SOW + float(i) * STEP);
  }
  const char* ring = IsStore(last) ? "art/mancala/ring-store" : "art/mancala/ring-hollow";
  Act(AddImage(board, "Ring", At(CENTER, PlaceOfHole(last), {}), ring, Look::RED.piece))
      .Fade(0, 0, 0)
      .Fade(sown - STEP, 1)
      .Fade(sown + FLIGHT, 0, FLIGHT);
  if (captures) {
    for (int hole : {last, GetOpposite(last)}) {
      // The stones are added to the store's list, never to the one being iterated. On the capture
      // page, 1 + 5 stones join the 2 in the store.
      for (Actor* stone : stones[hole]) move(stone, StoreOf(Player::RED), sown + FLIGHT);
    }
  }
  // The hand belongs to the stage, not to the scaled board, so the position of the pit is
  // converted here.
  AddHand(stage, BOARD_PLACE + PlaceOfHole(pit) * BOARD_SCALE).Tap(TAP).Fade(SOW, 0);
}

}  // namespace

void BuildTutorial(SceneObject& tutorial) {
  // The holes not listed are empty. The stones from hole 4 pass the store and end in hole 8, on
  // the other side.
  AddPage(tutorial, MancalaTexts::SOW_TEXT, {{0, 0, 0, 3, 4, 2, 1, 3, 2, 4}}, 4);
  AddPage(tutorial, MancalaTexts::AGAIN_TEXT, {{0, 0, 0, 3, 1, 2, 2, 4, 2, 3}}, 3);
  AddPage(tutorial, MancalaTexts::CAPTURE_TEXT, {{0, 0, 0, 2, 3, 0, 2, 5, 1, 3}}, 3);
}

}  // namespace Mancala
