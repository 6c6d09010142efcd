/*
 * Checks the rules of the game without a scene. The first tests look at the catalogue of pieces
 * and at single boards, most of which are drawn as text or filled by hand. The later ones play
 * whole games by always taking the first move that fits, and compare the game's counters before
 * and after each move. The random generators have fixed seeds, so a failure can be repeated.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "Games/Separate/BlockPuzzle/BlockGame.h"

namespace BlockPuzzle {
namespace {

using testing::UnorderedElementsAre;

const Shape DOT{{0, 0}};

// Fills the cells that are drawn as '#', the top row first.
Board Drawn(const std::vector<std::string>& rows) {
  Board board;
  for (int y = 0; y < int(rows.size()); ++y) {
    for (int x = 0; x < Board::SIZE; ++x) {
      // Turns the drawing over, as y = 0 is the lowest row: rows[0] becomes y = 8. Each row needs
      // nine characters, but rows at the end may be left out and stay free.
      if (rows[y][x] == '#') board.SetOccupied({x, Board::SIZE - 1 - y}, true);
    }
  }
  return board;
}

TEST(BlockPuzzlePieces, CanBeSavedHoweverTheyAreMirrored) {
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    for (const PieceInfo& piece : Catalogue(difficulty)) {
      EXPECT_EQ(piece.difficulty, difficulty);
      EXPECT_EQ(int(piece.shape.size()), std::ranges::count(piece.format, '#'));
      // Exactly one cell has to be at the origin, because Piece::PivotPosition looks for it.
      EXPECT_EQ(std::ranges::count(piece.shape, Vec2Int{}), 1) << piece.format;
      // The limit is the same on both sides of the origin, since mirroring turns 4 into -4.
      for (Vec2Int cell : piece.shape) EXPECT_TRUE(std::abs(cell.x) <= 4 && std::abs(cell.y) <= 4) << piece.format;
    }
  }
  EXPECT_EQ(Catalogue(Difficulty::Easy)[0].shape, DOT);
  EXPECT_THAT(Mirrored({{0, 0}, {1, 0}, {0, 1}}, {-1, 1}),
              UnorderedElementsAre(Vec2Int{0, 0}, Vec2Int{-1, 0}, Vec2Int{0, 1}));
}

TEST(BlockPuzzleBoard, PiecesFitOnFreeCellsInside) {
  Board board;
  Shape line{{0, 0}, {1, 0}, {2, 0}};
  EXPECT_TRUE(board.CanPlace({6, 0}, line));
  // The third cell would be at x = 9, just outside.
  EXPECT_FALSE(board.CanPlace({7, 0}, line));
  EXPECT_FALSE(board.CanPlace({0, -1}, line));
  board.SetOccupied({7, 0}, true);
  EXPECT_FALSE(board.CanPlace({6, 0}, line));
  // This sets isFree back to true, so the piece is now refused because of isBlocked alone.
  board.Set(7, 0, {.isBlocked = true});
  EXPECT_FALSE(board.CanPlace({6, 0}, line));

  Random random(1);
  for (int i = 0; i < 50; ++i) {
    Board blocked = Board::WithRandomLayout(random);
    auto count = std::ranges::count_if(blocked, [](const auto& slot) { return slot.cell.isBlocked; });
    EXPECT_TRUE(count >= 3 && count <= 9);
    EXPECT_TRUE(blocked.CanPlaceAnywhere(line));
  }
}

TEST(BlockPuzzleBoard, LinesAndBoxesAreCompletedTogether) {
  struct Case {
    const char* what;
    std::vector<std::string> rows;
    int cells, bonus;
  };
  // The last cell is always the centre.
  for (const Case& c : {
           // Shared cells count once. A row and a column have 9 + 9 - 1 = 17 cells, and a box
           // around their crossing adds only its four corners, which makes 21. The expected bonus
           // grows faster than the number of cells.
           Case{"nothing", {}, 0, 0},
           Case{"a row", {"", "", "", "", "####.####"}, 9, 29},
           Case{"a row and a column",
                {"....#....", "....#....", "....#....", "....#....", "####.####", "....#....", "....#....", "....#....",
                 "....#...."},
                17,
                89},
           Case{"a row and a box", {"", "", "", "...###...", "####.####", "...###..."}, 15, 71},
           Case{"a row, a column and a box",
                {"....#....", "....#....", "....#....", "...###...", "####.####", "...###...", "....#....", "....#....",
                 "....#...."},
                21,
                131},
       }) {
    std::vector<std::string> rows = c.rows;
    // Drawn reads nine characters from each row, so the shortened rows are filled up with free
    // cells.
    for (std::string& row : rows) row.resize(Board::SIZE, '.');
    Board board = Drawn(rows);
    EXPECT_EQ(int(board.CheckScore({4, 4}, DOT).size()), c.cells) << c.what;
    EXPECT_EQ(ClearingBonus(c.cells), c.bonus) << c.what;
  }
}

TEST(BlockPuzzleBoard, BlockedCellsCountInALine) {
  Board board = Drawn({"########."});
  // The cell counts as filled although isFree is true again.
  board.Set(3, 8, {.isBlocked = true});
  EXPECT_EQ(board.CheckScore({8, 8}, DOT).size(), 9u);
}

// Plays the first possible move.
std::optional<Placement> PlaySomewhere(BlockGame& game, Random& random) {
  for (int place = 0; place < BlockGame::TRAY; ++place) {
    for (const auto& slot : game.GetBoard()) {
      if (auto placement = game.Place(place, {slot.x, slot.y}, random)) return placement;
    }
  }
  return {};
}

TEST(BlockPuzzleGame, KeepsItsRulesThroughWholeGames) {
  Random random(4);
  for (Difficulty difficulty : {Difficulty::Easy, Difficulty::Medium, Difficulty::Hard}) {
    std::set<std::size_t> ringCounts;
    for (int round = 0; round < 40; ++round) {
      BlockGame game(difficulty, {}, random);
      for (int moves = 1; game.CanGoOn(); ++moves) {
        int occupied = 0, streak = game.streak;
        std::int64_t score = game.score;
        auto placement = PlaySomewhere(game, random);
        ASSERT_TRUE(placement);
        EXPECT_EQ(game.score, score + placement->points);
        EXPECT_EQ(game.streak, placement->clearedCells > 0 ? streak + 1 : 0);
        // An easy game refills the tray after each move. The others wait until it is empty, so
        // moves 1, 2 and 3 leave 2, 1 and 3 pieces.
        EXPECT_EQ(game.PiecesLeft(), difficulty == Difficulty::Easy ? 3 : 3 - moves % 3);
        for (const auto& ring : placement->rings) {
          EXPECT_FALSE(ring.empty());
          for (Vec2Int cell : ring) {
            ++occupied;
            EXPECT_TRUE(game.GetBoard().Get(cell).isFree);
          }
        }
        EXPECT_EQ(occupied, placement->clearedCells);
        ringCounts.insert(placement->rings.size());
      }
      // CanGoOn has to agree with trying every piece on every cell.
      EXPECT_FALSE(PlaySomewhere(game, random));
      game.GrantExtraLife(random);
      for (int place = 0; place < BlockGame::TRAY; ++place) {
        EXPECT_TRUE(game.GetBoard().CanPlaceAnywhere(*game.Piece(place)));
      }
    }
    // Guards against games that are too uniform to test much: at least three different numbers of
    // rings must have occurred.
    EXPECT_GT(ringCounts.size(), 2u);
  }
}

TEST(BlockPuzzleGame, ComesBackAsItWasSaved) {
  Random random(9);
  BlockGame game(Difficulty::Hard, {}, random);
  for (int i = 0; i < 20; ++i) PlaySomewhere(game, random);
  game.streak = 300;
  game.numClearingMoves = 12;
  game.extraLivesUsed = 1;
  // Twenty moves use up six trays and two pieces of the seventh. The last piece is left at place
  // 2, and loading moves it to place 0.
  ASSERT_EQ(game.PiecesLeft(), 1);
  std::string text = game.SerializeState();
  BlockGame loaded = BlockGame::DeserializeState(text, Difficulty::Hard, {});
  EXPECT_EQ(loaded.GetBoard(), game.GetBoard());
  EXPECT_EQ(loaded.Piece(0), game.Piece(2));
  EXPECT_EQ(loaded.score, game.score);
  EXPECT_EQ(loaded.streak, 255);
  EXPECT_EQ(loaded.SerializeState(), text);

  // Without its last five characters the text lacks the extra lives, which then count as 0. A text
  // that breaks off much earlier must throw.
  BlockGame older = BlockGame::DeserializeState(text.substr(0, text.size() - 5), Difficulty::Hard, {});
  EXPECT_EQ(older.numClearingMoves, 12);
  EXPECT_EQ(older.extraLivesUsed, 0);
  EXPECT_ANY_THROW(BlockGame::DeserializeState(text.substr(0, 30), Difficulty::Hard, {}));
}

}  // namespace
}  // namespace BlockPuzzle
