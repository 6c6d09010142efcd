/*
 * Tests the undo allowance, the engine without an opening book, and whole games played through the
 * screen. ChessTest opens the game from the menu, often with a position saved beforehand, sends
 * taps and drags, and compares the core's board with the pieces on screen. Timing matters:
 * WaitUntilBlackMoves returns once the computer's move is in the position, while its piece still
 * slides, and WaitForAnswer lets the slide end as well. ChessStrengthTest plays up to 70 turns per
 * opponent to check how strong each difficulty is.
 */
#include <gmock/gmock.h>

#include "Games/Separate/66_CHESS2/ControllerChess2.h"
#include "Games/Separate/66_CHESS2/Engine/AlphaBeta2.h"
#include "Games/Separate/66_CHESS2/Engine/Evaluation2.h"
#include "Games/Separate/66_CHESS2/Game.h"
#include "shell/playtest/BoardTest.h"

namespace Chess {
namespace {

TEST(ChessUndos, OneIsEarnedByPlayingWhenNoneIsLeft) {
  OverallProgressStateInf undos{.numUndosRemaining = 0, .numMovesSinceLastUndoGranted = 70};
  // A refused request itself adds 7 to the counter, so 70 becomes 77, and the next request is
  // granted. Granting sets the counter back to 0.
  EXPECT_FALSE(undos.ConsiderGrantingUndo());
  EXPECT_EQ(undos.numMovesSinceLastUndoGranted, 77);
  EXPECT_TRUE(undos.ConsiderGrantingUndo());
  EXPECT_EQ(ToJson(undos), R"({"numUndosRemaining":1,"numMovesSinceLastUndoGranted":0})");
  // With one undo still in hand, even a high counter earns no second one.
  undos.numMovesSinceLastUndoGranted = 200;
  EXPECT_FALSE(undos.ConsiderGrantingUndo());
}

TEST(ChessEngine, ThinksWhenItHasNoBook) {
  struct Nobody : ChessControllerI {
    void CapturePiece(Square) override {}
    void MakeMove(Square, Square) override {}
    void PromotePiece(Square) override {}
  } screen;
  TestStore store;
  // Without a book the engine must say so in the log and find its move by searching.
  ChessEngine engine(screen, std::nullopt);
  ASSERT_TRUE(engine.MakeUserMove(12, 28));
  EXPECT_TRUE(engine.MakeCPUMove(0, Difficulty::Hard));
  EXPECT_THAT(store.lines, testing::Contains("W No opening database available so won't be using for picking moves"));
}

class ChessTest : public BoardTest {
 protected:
  ChessTest() { StartToMenu({Describe()}); }

  void Open(Difficulty difficulty = Difficulty::Hard) { BoardTest::Open("66_CHESS2", difficulty); }
  static void Save(const std::string& text) {
    // The key has to match the one the controller builds from "chess2_" and the difficulty, so a
    // position saved here is found only by a game opened on Hard.
    StateLoader("chess2_Hard").SaveState([&] { return text; }, false);
  }
  // The position is given without its last two fields, the move counters, which are added here.
  void OpenWith(const std::string& fen, int numMoves = 0) {
    Save(ToJson(StateInf{.fenString = fen + " 0 1", .numMoves = numMoves}));
    Open();
  }

  static const Board& Position() { return Find<ChessSharedCore>().Position(); }
  static Piece On(std::string_view square) { return Position().squareToPiece[ConvertAlgebraicToSquare(square)]; }
  // GenerateMoves also yields moves that leave the own king in check, so these are filtered out.
  static std::vector<MoveCode> LegalMoves() {
    std::vector<MoveCode> moves;
    for (MoveCode move : Position().GenerateMoves()) {
      if (Position().LeavesKingSafe(move)) moves.push_back(move);
    }
    return moves;
  }
  // Waits as long as the search takes on this machine. The computer's piece is still moving when this returns.
  void WaitUntilBlackMoves() {
    while (Position().sideToMove == BLACK && Position().HaveAnyMoves()) driver.Wait(0.02);
  }
  void WaitForAnswer() {
    WaitUntilBlackMoves();
    driver.Wait(1);
    ExpectPiecesAsInPosition();
  }
  // Reads the board back from where the pictures stand. The exchange catches two pieces on one
  // square, and the final comparison catches pieces that are absent, misplaced or of the wrong
  // kind. A piece outside the board makes value() throw.
  static void ExpectPiecesAsInPosition() {
    std::array<Piece, 64> seen{};
    for (const Chess2Piece* piece : Find<CheckeredBoard>().Object().GetAllInChildren<Chess2Piece>()) {
      Vec2Int square = Find<CheckeredBoard>().SquareAt(piece->Object().Position()).value();
      EXPECT_EQ(std::exchange(seen[SquareAt(square.x, square.y)], piece->GetPiece()), Piece::None);
    }
    EXPECT_EQ(seen, Position().squareToPiece) << Position().ToString();
  }
};

// Random moves lose to the computer on Hard well within 200 turns. The finished game is removed
// from the store, so opening the game again must show the starting position.
TEST_F(ChessTest, AWholeGameIsLostAndNotOfferedAgain) {
  Open();
  Random random(2);
  for (int turn = 0; turn < 200 && Position().HaveAnyMoves(); ++turn) {
    std::vector<MoveCode> moves = LegalMoves();
    MoveCode move = random.Element(moves);
    Drag(ConvertSquareToAlgebraic(GetFromSquare(move)), ConvertSquareToAlgebraic(GetToSquare(move)));
    WaitForAnswer();
  }
  driver.Tap("Finish");
  driver.Expect("You lose");
  driver.Expect("Cards");
  driver.Wait(1);
  Open();
  EXPECT_EQ(Position(), Board());
}

struct Opponent {
  Difficulty difficulty;
  // If false, the player makes random moves.
  bool playerLooksAhead;
  // The expected outcome, not a setting of the game.
  bool computerIsStronger;
};
class ChessStrengthTest : public ChessTest, public testing::WithParamInterface<Opponent> {};

TEST_P(ChessStrengthTest, TheComputerIsStrongerOrWeakerThanASimplePlayer) {
  constexpr int TURNS = 70, FAR = 1'000'000;
  Random random(1);
  // The value of a move for the player, after all captures that pay off.
  auto worthOf = [](MoveCode move) {
    // After the player's move it is Black's turn, so the score is negated to count for the player.
    // If Black has no reply, the game is won, and FAR is at least as high as any score the search
    // can return within its window.
    Board next(Position().GetBoardState());
    next.MakeMove(move);
    return next.HaveAnyMoves() ? -AlphaBeta2::Quiescence(next, -FAR, FAR) : FAR;
  };
  Open(GetParam().difficulty);
  for (int turn = 0; turn < TURNS && Position().HaveAnyMoves(); ++turn) {
    std::vector<MoveCode> moves = LegalMoves();
    MoveCode move = GetParam().playerLooksAhead ? std::ranges::max(moves, {}, worthOf) : random.Element(moves);
    // Moves go straight to the controller, without touches, and the loop then waits until the
    // player may tap again or the game is over.
    Find<ControllerChess2>().MoveSelectedPieceTo(GetFromSquare(move), GetToSquare(move));
    while (!Find<ControllerChess2>().canTap() && Position().HaveAnyMoves()) driver.Wait(0.1);
  }
  // In a finished game the side to move has lost, so White to move means that the computer won.
  // Otherwise the evaluation decides, where a value above 0 favours Black.
  bool isComputerAhead = Position().HaveAnyMoves() ? EvaluateForBlack(Position()) > 0 : Position().sideToMove == WHITE;
  EXPECT_EQ(isComputerAhead, GetParam().computerIsStronger) << Position().ToString();
}

INSTANTIATE_TEST_SUITE_P(All, ChessStrengthTest,
                         testing::Values(Opponent{Difficulty::Easy, false, true},
                                         Opponent{Difficulty::Easy, true, false},
                                         Opponent{Difficulty::Medium, false, true},
                                         Opponent{Difficulty::Hard, true, true}));

TEST_F(ChessTest, APieceInTheHandGoesBackWhenTheAppIsPutAside) {
  Open();
  DragAndPutAside("e2", "e4");
  EXPECT_EQ(Position(), Board());
  Tap("e2");
  // With e2 already chosen, a touch on e4 would play the move. Being put aside during that touch
  // must cancel it.
  DragAndPutAside("e4", "e4");
  EXPECT_EQ(Position(), Board()) << "nor was it a tap";
  ExpectPiecesAsInPosition();
}

TEST_F(ChessTest, SpecialMovesAreShownAndCanBeTakenBack) {
  for (auto [taps, square, piece] : {std::tuple("e5 d6", "d6", Piece::WhitePawn),
                                     {"b7 b8", "b8", Piece::WhiteQueen},
                                     {"e1 g1", "f1", Piece::WhiteRook}}) {
    // Each pass spends an undo, and the count is kept under its own key. Clearing it gives every
    // pass the same allowance.
    StateLoader("chess2_op_Hard").ClearState();
    // One position allows all three moves: e5 takes d6 en passant, b7 promotes on b8, and the king
    // can castle with the rook on h1.
    OpenWith("8/1P4pp/6k1/3pP3/8/8/8/4K2R w K d6");
    Board before = Position();
    Tap(taps);
    EXPECT_EQ(On(square), piece);
    WaitForAnswer();
    driver.Tap("Undo");
    WaitForAnswer();
    EXPECT_EQ(Position(), before);
    Close();
  }
}

TEST_F(ChessTest, WhoIsSorryAtOnceNeedNotWaitForTheAnswer) {
  // Three undos cover the three passes of the loop, so the fourth attempt below has to lead to the
  // advert.
  StateLoader("chess2_op_Hard")
      .SaveState([] { return ToJson(OverallProgressStateInf{.numUndosRemaining = 3}); }, false);
  Open();
  // While the player's piece slides, while the computer thinks, and while its piece slides.
  for (double seconds : {0.1, 0.6, 1.1}) {
    Tap("e2 e4");
    driver.Wait(seconds);
    driver.Tap("Undo");
    driver.Wait(2);
    EXPECT_EQ(Position(), Board()) << seconds;
    ExpectPiecesAsInPosition();
  }
  Tap("e2 e4");
  driver.Wait(0.6);
  driver.Tap("Undo");
  driver.Expect("Advert");
  driver.Skip(17);
  EXPECT_EQ(Position().sideToMove, BLACK) << "it went on behind the advert";
  driver.Tap("Close");
  driver.Wait(2);
  EXPECT_EQ(Position(), Board());
  Tap("d2 d4");
  EXPECT_EQ(On("d4"), Piece::WhitePawn);
}

TEST_F(ChessTest, WithoutUndosAnAdvertEarnsOne) {
  StateLoader("chess2_op_Hard")
      .SaveState([] { return ToJson(OverallProgressStateInf{.numUndosRemaining = 0}); }, false);
  Open();
  Tap("e2 e4");
  WaitForAnswer();
  driver.Tap("Undo");
  driver.Expect("Advert");
  // The move stays on the board until the advert has been watched.
  EXPECT_EQ(On("e4"), Piece::WhitePawn);
  driver.Skip(17);
  driver.Tap("Close");
  driver.Wait(2);
  EXPECT_EQ(Position(), Board());
  // The undo that was earned has been spent on e2-e4 at once. With no earlier state stored, the
  // button does nothing and must not offer another advert.
  driver.Tap("Undo");
  driver.Wait(1);
  EXPECT_FALSE(driver.Sees("Advert")) << "there is nothing more to take back";
}

TEST_F(ChessTest, APawnThatIsTakenBackDoesNotFlyToWhereAnotherOneFell) {
  OpenWith("4k3/8/p7/3P4/8/8/8/4K3 w - -");
  auto pieceOn = [](std::string_view name) {
    const auto& board = Find<CheckeredBoard>();
    auto all = board.Object().GetAllInChildren<Chess2Piece>();
    auto found = std::ranges::find_if(
        all, [&](const Chess2Piece* piece) { return board.SquareAt(piece->Object().Position()) == Named(name); });
    return found == all.end() ? nullptr : *found;
  };
  const Chess2Piece* pawn = pieceOn("a6");
  // This takes back e4xd5 and a7-a6. Black now needs pawns on a7 and d5 where there was only one
  // on a6, and that very piece must go to a7 instead of sliding across to d5.
  Find<ChessSharedCore>().SetBoardPieces(Board("4k3/p7/8/3p4/4P3/8/8/4K3 w - - 0 1"));
  WaitForAnswer();
  EXPECT_EQ(pieceOn("a7"), pawn);
}

TEST_F(ChessTest, TheRingAroundAKingInCheckTurnsAsSmoothlyAfterAMonth) {
  OpenWith("4k3/8/8/8/8/8/4r3/4K3 w - -");
  SceneObject& ring = *Find<ChessSharedCore>().avvertimentoScacco;
  ASSERT_TRUE(ring.IsActive());
  // Thirty days are 2,592,000 seconds. A float of that size changes in steps of a quarter of a
  // second, so an angle computed from such a time would stand still for many frames.
  Clock::Get().Advance(30 * 24 * 3600);
  for (int frame = 0; frame < 30; ++frame) {
    Quaternion before = ring.Rotation();
    driver.Wait(0);
    EXPECT_NE(before.z, ring.Rotation().z) << frame;
  }
}

TEST_F(ChessTest, ADoubleClickMeansWhatASingleOneDoes) {
  Open();
  // The second tap comes 0.3 seconds after the first and must be ignored. On a2 it must not put
  // the pawn down again, and on a3 it must not choose the pawn for its next move.
  for (const char* square : {"a2", "a3"}) {
    Tap(square);
    driver.Wait(0.3);
    Tap(square);
  }
  EXPECT_EQ(On("a3"), Piece::WhitePawn);
  WaitUntilBlackMoves();
  Tap("a4");
  WaitForAnswer();
  EXPECT_EQ(On("a3"), Piece::WhitePawn) << "it was not to go on";
  Tap("a3 a4");
  EXPECT_EQ(On("a4"), Piece::WhitePawn) << "it was not chosen yet";
  WaitForAnswer();
  Tap("a4");
  driver.Wait(0.5);
  // After 0.5 seconds the second tap on a4 counts by itself and puts the pawn down, so the tap on
  // a5 finds nothing chosen.
  Tap("a4 a5");
  EXPECT_EQ(On("a5"), Piece::None) << "a later tap puts it down";
}

TEST_F(ChessTest, APieceThatWasDraggedHasArrivedWhenItIsPutDown) {
  OpenWith("4k3/8/8/8/8/8/8/4K2R w K -");
  Drag("h1", "h5");
  driver.Wait(0.15);
  // The hand has already carried the rook to h5, so no slide may follow.
  EXPECT_FALSE(Find<ChessSharedCore>().IsMoving());
  WaitForAnswer();
  driver.Tap("Undo");
  driver.Wait(0.5);
  Drag("e1", "g1");
  driver.Wait(0.15);
  EXPECT_TRUE(Find<ChessSharedCore>().IsMoving()) << "the rook comes after the king";
  WaitForAnswer();
}

TEST_F(ChessTest, ADoubleClickSpoilsNoTouchThatComesInTime) {
  // Black's pawn is blocked and g7 is covered by the pawn on h6, so after the rook's move the
  // king's only reply is to g8. The outcome therefore doesn't depend on the search.
  OpenWith("7k/7p/7P/8/8/8/2P5/R3K3 w - -");
  Tap("a1 a4 a4");
  WaitUntilBlackMoves();
  Tap("c2 c3");
  WaitForAnswer();
  EXPECT_EQ(On("c3"), Piece::WhitePawn);
}

// Neither c2-c3, tapped right after the player's own move, nor e1-e2, tapped once the computer's
// move stands in the position, may be played.
TEST_F(ChessTest, WhoPointsAtMovesWhileTheComputerThinksMakesNone) {
  OpenWith("7k/7p/7P/8/8/8/2P5/R3K3 w - -");
  Tap("a1 a4 c2 c3");
  WaitUntilBlackMoves();
  Board before = Position();
  Tap("e1 e2");
  WaitForAnswer();
  EXPECT_EQ(Position(), before);
}

TEST_F(ChessTest, WhatIsNotAllowedMovesNothing) {
  OpenWith("4r1k1/8/8/8/8/8/4B3/4K3 w - -");
  Board before = Position();
  // The bishop is pinned: leaving e2 would open the file from the rook on e8 to the king. The next
  // attempts are a king's move that is too long, a drop off the board, and a move with the
  // computer's own piece.
  Tap("e2 d3");
  Drag("e1", "e5");
  driver.Drag(PlaceOf(Named("e1")), {30, 1100});
  Tap("e8 e7");
  WaitForAnswer();
  EXPECT_EQ(Position(), before);
}

TEST_F(ChessTest, TheComputerLetsThePlayerFollowEvenWhenItKnowsTheAnswer) {
  Open();
  Tap("e2 e4");
  driver.Wait(0.9);
  // The answer must not come within 0.9 seconds, even if no search is needed.
  EXPECT_EQ(Position().sideToMove, BLACK);
  WaitForAnswer();
  EXPECT_EQ(Position().sideToMove, WHITE);
}

TEST_F(ChessTest, TapsDuringTheComputersMoveCountAfterIt) {
  Open();
  Tap("a2 a3");
  WaitUntilBlackMoves();
  // The computer's piece is still sliding here. The knight must stay where it is for now and go to
  // f3 once the slide has ended.
  Tap("g1 f3");
  EXPECT_EQ(On("g1"), Piece::WhiteKnight);
  driver.Wait(0.4);
  EXPECT_EQ(On("f3"), Piece::WhiteKnight);
}

TEST_F(ChessTest, AComputerWithoutAMoveHasLost) {
  OpenWith("7k/8/6K1/8/8/8/8/5Q2 w - -");
  // From f7 the queen takes every square from the king on h8 without giving check, which in this
  // game is a win.
  Tap("f1 f7");
  driver.Expect("No move left!");
  driver.Tap("Finish");
  driver.Expect("You win!");
}

TEST_F(ChessTest, NobodyLeavesAWonGameWithoutTheWin) {
  OpenWith("7k/8/6K1/8/8/8/8/Q7 w - -");
  Tap("a1 a8");
  // After 0.8 seconds the popup has not come up yet, as the controller waits a full second. Escape
  // must not leave the game in this gap, while a later press must bring the win.
  driver.Wait(0.8);
  driver.PressKey(Key::Escape);
  driver.Expect("Checkmate!");
  EXPECT_FALSE(VellumoGameView::instance()->closeButton->IsActive());
  EXPECT_FALSE(VellumoGameView::instance()->restartButton->IsActive());
  driver.Wait(1);
  driver.PressKey(Key::Escape);
  driver.Expect("You win!");
}

TEST_F(ChessTest, LeftWhileTheComputerThinksItAnswersNextTime) {
  OpenWith("r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R w KQkq -");
  Tap("e2 a6");
  // Even if it is quick, the computer doesn't answer a player who is about to leave.
  VellumoGameView::instance()->closingAlready = true;
  driver.Wait(1.5);
  ASSERT_EQ(Position().sideToMove, BLACK);
  // This is what the frame does when an ad unloads the game.
  Camera::Main()->Object().Root().DestroyNow();
  VellumoGameView::instance()->NoteEndReason("ad_break");
  VellumoGameView::instance()->Exit();
  driver.Expect("Cards");
  driver.Wait(1);
  Open();
  driver.Tap("Continue");
  // The game was saved with Black to move, so loading it has to start the computer's search again.
  WaitForAnswer();
  EXPECT_EQ(On("e2"), Piece::None);
}

TEST_F(ChessTest, AGameIsKeptAfterEachMove) {
  Open();
  Tap("e2 e4");
  WaitForAnswer();
  StateInf saved;
  StateLoader("chess2_Hard").LoadState([&](const std::string& text) {
    saved = FromJson<StateInf>(text);
    return true;
  });
  EXPECT_EQ(Board(saved.fenString), Position());
  // Only the player's move is counted, although the computer has answered as well.
  EXPECT_EQ(saved.numMoves, 1);
}

TEST_F(ChessTest, ANewGameGetsNoAnswerThatWasMeantForTheOldOne) {
  Save(ToJson(
      StateInf{.fenString = "r3k2r/p1ppqpb1/bn2pnp1/3PN3/1p2P3/2N2Q1p/PPPBBPPP/R3K2R b KQkq - 0 1", .numMoves = 1}));
  Start("66_CHESS2", Difficulty::Hard);
  driver.Expect("Continue your game?");
  // The old game is already on the board behind the question, with the computer to move. Declining
  // it must also drop that answer, or it would reach the new board.
  ASSERT_EQ(Position().sideToMove, BLACK);
  VellumoGameView::instance()->OnResumeNo();
  WaitForAnswer();
  EXPECT_EQ(Position(), Board());
  Tap("d2 d4");
  EXPECT_EQ(On("d4"), Piece::WhitePawn);
}

TEST_F(ChessTest, TwoPeopleMoveInTurnAndTakeBackOneMove) {
  Open();
  // Switched after opening, so the rest of the test runs with two people on one device.
  Find<ControllerChess2>().isVsComputer = false;
  auto isUpsideDown = [] {
    // The picture's upper edge, brought into world coordinates, lies below its centre when the
    // piece is turned round.
    const SceneObject& picture = Find<CheckeredBoard>().Object().GetInChildren<Chess2Piece>()->sprite->Object();
    return picture.ToWorld({0, 1, 0}).y < picture.Position().y;
  };
  Tap("e2 e4");
  driver.Wait(1);
  EXPECT_TRUE(isUpsideDown());
  Tap("e7 e5");
  driver.Wait(1);
  EXPECT_EQ(On("e5"), Piece::BlackPawn);
  EXPECT_FALSE(isUpsideDown());
  // With two people each move stores its own earlier state, so only Black's e7-e5 is taken back
  // and it is Black's turn again.
  driver.Tap("Undo");
  driver.Wait(1);
  EXPECT_EQ(On("e7"), Piece::BlackPawn);
  Tap("d7 d5");
  driver.Wait(1);
  EXPECT_EQ(On("d5"), Piece::BlackPawn);
}

// Games already on a device are read by these field names, so renaming one would lose its value.
TEST_F(ChessTest, TheSavedGameKeepsItsForm) {
  EXPECT_EQ(ToJson(StateInf{"8/8/8/8/8/8/8/8 w - - 0 1", 16, 15, 3, {4, 6}, {4, 4}}),
            R"({"fenString":"8/8/8/8/8/8/8/8 w - - 0 1","redPieces":16,"bluePieces":15,"numMoves":3,)"
            R"("lastMoveFrom":{"x":4,"y":6},"lastMoveTo":{"x":4,"y":4}})");
}

TEST_F(ChessTest, ADamagedGameGivesWayToANewOne) {
  // Ten pieces in one row can't be read as a position. The error has to be logged and a new game
  // has to begin.
  OpenWith("rnbqkbnrrr");
  EXPECT_EQ(Position(), Board());
  WaitForAnswer();
  errors.Expect("FEN");
  errors.Expect("Error deserializing state");
}

}  // namespace
}  // namespace Chess
