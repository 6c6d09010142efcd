/*
 * Tests the deal and the bot on their own, and then whole games on the screen, played by tapping
 * cards through the driver. The screen tests read the cards on the table from the controller and
 * let Choose pick a pair or a miss, so they work with whatever was dealt. Taps count only while
 * the controller accepts them, which is why the tests wait or ask canTap between turns.
 */
#include "Games/Separate/MemoryPairs/Game.h"
#include "Games/Separate/MemoryPairs/MemoryController.h"
#include "shell/playtest/GameTest.h"

namespace Memory {
namespace {

using testing::UnorderedElementsAre;

// One range holds every fraction from 0 to 1, the other none of them.
constexpr Vec2 ALWAYS{0, 1}, NEVER_AT_ALL{2, 2};

TEST(MemoryDeal, HasEachOfItsPicturesTwice) {
  Random random(1);
  std::map<int, int> counts;
  for (auto [id, picture] : DealCards(30, 44, random)) ++counts[picture];
  EXPECT_EQ(counts.size(), 15u);
  EXPECT_THAT(counts, testing::Each(testing::Pair(testing::Lt(44), 2)));
}

TEST(MemoryBot, UsesWhatAnybodyTurnedUpOnlyWhenItPaysAttention) {
  // Card n matches card n + 3. Both bots are shown only cards 0 and 1 at first.
  Cards table{{0, 7}, {1, 8}, {2, 9}, {3, 7}, {4, 8}, {5, 9}};
  Random random(1);
  MemoryBot sharp(ALWAYS), dreamy(NEVER_AT_ALL);
  for (MemoryBot* bot : {&sharp, &dreamy}) bot->AddAllCards({0, 1}, table);
  int dreamyPairs = 0;
  for (int turn = 0; turn < 200; ++turn) {
    Pair pair = sharp.GetBotCards(table, random);
    EXPECT_NE(pair[0], pair[1]);
    // Cards 3 and 4 match the two cards already seen. If one of them comes first, an attentive bot
    // must answer with its partner, whose id is smaller by 3.
    bool knowsPartner = pair[0] == 3 || pair[0] == 4;
    EXPECT_TRUE(!knowsPartner || pair[1] == pair[0] - 3);
    pair = dreamy.GetBotCards(table, random);
    dreamyPairs += table[pair[0]] == table[pair[1]];
  }
  // A blind guess finds the partner among five other cards, so 200 turns give about 200 / 5 = 40
  // pairs.
  EXPECT_NEAR(dreamyPairs, 40, 20);

  // Now both cards with picture 8 have been seen, so the bot must take exactly this pair.
  sharp.AddAllCards({2, 4}, table);
  EXPECT_THAT(sharp.GetBotCards(table, random), UnorderedElementsAre(1, 4));
  sharp.RemoveAll({1, 4});
  EXPECT_THAT(sharp.GetBotCards({{2, 9}, {5, 9}}, random), UnorderedElementsAre(2, 5));
}

class MemoryScreen : public GameTest {
 protected:
  MemoryScreen() { StartToMenu({Describe()}); }

  static MemoryController& Controller() { return Find<MemoryController>(); }
  static const Cards& OnTable() { return Controller().CardsOnTable(); }
  void Tap(int id) { driver.Tap(Seen(Controller().cards[id]->Object().Position())); }

  // Returns the first card, and another one with or without the same picture. The last two cards are always a pair.
  static Pair Choose(bool isPair) {
    auto first = OnTable().begin();
    // The search stops before the last card, so if nothing fits, it returns the last card and not
    // end(). That is right in both cases: a partner not found earlier must be the last card, and
    // when only two cards are left, a miss is impossible. At least two cards must be on the table.
    auto second = std::find_if(std::next(first), std::prev(OnTable().end()),
                               [&](auto card) { return (card.second == first->second) == isPair; });
    return {first->first, second->first};
  }
  void PlayToTheEnd(bool findsPairs) {
    // The limit of 5000 steps, or 1000 seconds of waiting, ends the loop if a game gets stuck.
    for (int step = 0; step < 5000 && !OnTable().empty(); ++step) {
      driver.Wait(0.2);
      if (!Controller().canTap()) continue;
      for (int id : Choose(findsPairs)) Tap(id);
    }
  }
};

TEST_F(MemoryScreen, WhoFindsEveryPairKeepsTheTurnAndWins) {
  for (auto [difficulty, pairs] : {std::pair{Difficulty::Easy, 6}, {Difficulty::Medium, 10}, {Difficulty::Hard, 15}}) {
    Open("MemoryPairs", difficulty);
    PlayToTheEnd(true);
    EXPECT_EQ(LevelController::GetPlayerScore(Player::RED), pairs);
    driver.Expect("You win!");
    driver.Wait(4);
    if (driver.Sees("Later")) driver.Tap("Later");
    driver.Wait(1);
  }
}

TEST_F(MemoryScreen, TheComputerWinsAgainstAPlayerWhoAlwaysMisses) {
  Open("MemoryPairs", Difficulty::Easy);
  PlayToTheEnd(false);
  // The player misses until only two cards are left, and so can win at most one of the six pairs.
  EXPECT_GE(LevelController::GetPlayerScore(Player::BLUE), 5);
  driver.Expect("You lose");
}

TEST_F(MemoryScreen, AsManyPairsAsTheComputerAreADraw) {
  Open("MemoryPairs", Difficulty::Easy);
  // The player takes three of the six pairs, and then misses on purpose to leave the rest to the
  // computer.
  while (OnTable().size() > 6) {
    for (int id : Choose(true)) Tap(id);
    driver.Wait(3);
  }
  PlayToTheEnd(false);
  driver.Expect("It's a draw!");
  driver.Expect("Cards");
  EXPECT_FALSE(driver.Sees("It's a draw!"));
}

TEST_F(MemoryScreen, NoCardIsTurnedTwiceAsAThirdOrInTheComputersTurn) {
  Open("MemoryPairs", Difficulty::Hard);
  driver.Wait(1.2);
  Pair miss = Choose(false);
  // On a full table, Choose(false) returns card 0 with card 1 or 2, so the last of the 30 cards is
  // not among them.
  int other = 29;
  // The second tap on the same card must not count as the second card of the turn, and the tap on
  // the third card must do nothing.
  for (int id : {miss[0], miss[0], miss[1], other}) Tap(id);
  EXPECT_FALSE(Controller().cards[miss[1]]->CanBeTurned());
  EXPECT_TRUE(Controller().cards[other]->CanBeTurned());
  driver.Wait(2.1);
  // The miss has been turned back and it is the computer's turn, so this tap must be ignored.
  Tap(other);
  EXPECT_TRUE(Controller().cards[other]->CanBeTurned());
  EXPECT_TRUE(Controller().cards[miss[0]]->CanBeTurned());
}

TEST_F(MemoryScreen, TwoPeopleTurnCardsOneAfterTheOther) {
  Open("MemoryPairs", Difficulty::Easy);
  Controller().isVsComputer = false;
  driver.Wait(1.2);
  for (int id : Choose(false)) Tap(id);
  driver.Wait(3);
  EXPECT_TRUE(Controller().canTap());
  for (int id : Choose(true)) Tap(id);
  driver.Wait(1);
  // The first player missed, so the pair found next belongs to the second one.
  EXPECT_EQ(LevelController::GetPlayerScore(Player::BLUE), 1);
  EXPECT_EQ(OnTable().size(), 10u);
}

TEST_F(MemoryScreen, CanBeLeftWhileTheLastPairFlies) {
  Open("MemoryPairs", Difficulty::Easy);
  PlayToTheEnd(true);
  driver.Tap("Close");
  driver.Tap("Leave");
  // Leaves enough time for anything still scheduled for the flying pair to run after the scene is
  // gone.
  driver.Wait(5);
  EXPECT_FALSE(World::Get().FindFirst<MemoryController>());
  Open("MemoryPairs", Difficulty::Easy);
  EXPECT_EQ(OnTable().size(), 12u);
  driver.Wait(1.2);
  EXPECT_TRUE(Controller().canTap());
}

}  // namespace
}  // namespace Memory
