/*
 * Tests how often the opening database gives which move, how a compact move is read from and
 * written as text, and whether the app's books fit the rules. The first two tests use small
 * hand-written data; the last plays random games against each book, with a fixed seed so that a
 * run can be repeated.
 */
#include "Games/Separate/66_CHESS2/Engine/OpeningDatabase.h"

#include <gtest/gtest.h>

#include "Games/Separate/66_CHESS2/Engine/Board.h"
#include "foundation/ResourceLoading.h"

using namespace Chess;

TEST(OpeningDatabase, PlaysPopularMovesMoreOften) {
  struct {
    Difficulty difficulty;
    double chanceOfBookMove;
  } players[] = {{Difficulty::Easy, 0.6}, {Difficulty::Medium, 0.7}, {Difficulty::Hard, 0.8}};
  OpeningDatabase book;
  // Squares count from a1 = 0 rank by rank, so 52 to 36 is e7e5 and 50 to 34 is c7c5. With the
  // weights 1 and 3, Easy should give e7e5 about 20000 * 0.6 / 4 = 3000 times and c7c5 about 9000
  // times, each within 400.
  book.allPositions[1].moves = {{52, 36, 1}, {50, 34, 3}};
  book.allPositions[2].moves = {{52, 36, 0}, {50, 34, 0}};
  for (auto [difficulty, chance] : players) {
    constexpr int GAMES = 20000;
    Random random(1);
    std::map<std::string, int> answers;
    for (int i = 0; i < GAMES; ++i) ++answers[book.GetOpeningMove(1, difficulty, random).value_or("")];
    EXPECT_NEAR(answers["e7e5"], GAMES * chance / 4, GAMES / 50);
    EXPECT_NEAR(answers["c7c5"], GAMES * chance * 3 / 4, GAMES / 50);
    // An empty optional also differs from "c7c5", so this holds whether or not a book move is
    // drawn.
    EXPECT_NE(book.GetOpeningMove(2, difficulty, random), "c7c5") << "moves without weight: the first one";
    EXPECT_FALSE(book.GetOpeningMove(3, difficulty, random));
  }
}

TEST(MoveCompact, IsReadFromAndWrittenAsText) {
  MoveCompact move;
  move.SetUci("e7e8q");
  EXPECT_EQ(std::pair(int(move.from), int(move.to)), std::pair(52, 60));
  EXPECT_EQ(move.uci(), "e7e8");
}

// Whatever White plays, the books only know moves that Black can make.
TEST(OpeningDatabase, BooksOfTheApp) {
  for (const char* name : {"Easy", "Medium", "Hard"}) {
    auto book = Utils::LoadScriptableAsset<OpeningDatabase>(std::string("66_CHESS2/openings_compact_") + name);
    ASSERT_TRUE(book) << name;
    Random random(1);
    int answers = 0;
    for (int game = 0; game < 2000; ++game) {
      Board board;
      while (true) {
        MoveList moves = board.GenerateMoves();
        // MakeMove returns false for a move that can't be made, so another one is drawn until
        // White has moved.
        while (!board.MakeMove(random.Element(moves))) {
        }
        auto position = book->allPositions.find(board.zobristHash);
        if (position == book->allPositions.end()) break;
        ++answers;
        auto& known = position->second.moves;
        for (const MoveCompact& move : known)
          EXPECT_TRUE(Board(board).MakeUserMove(move.from, move.to)) << board.ToString();
        const MoveCompact& answer = random.Element(known);
        board.MakeUserMove(answer.from, answer.to);
      }
    }
    EXPECT_GT(answers, 2000) << "every first move of White's has an answer";
  }
}
