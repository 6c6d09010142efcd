#pragma once

#include "Games/Separate/MemoryPairs/MemoryBot.h"
#include "Games/Separate/MemoryPairs/MemoryCard.h"
#include "engine/sound/AudioClip.h"
#include "shell/match/LevelController.h"

namespace Memory {

// Plays a game against the computer, in a single routine from the deal to the last pair. Nothing is saved.
class MemoryController : public LevelController {
 public:
  // ---- Set in the scene ----

  // The rows and columns of the cards for a difficulty.
  struct Layout {
    int columns = 0, rows = 0;
    // The distance between two cards, in world units.
    float distance = 1;
  };
  std::array<Layout, 3> layouts;
  // The parent of the cards. It is scaled so that one of its units is the distance between two cards.
  Ref<SceneObject> table;
  // By ID; as many as in the largest layout.
  std::vector<Ref<MemoryCard>> cards;
  std::vector<Icon> pictures;
  float maxCardAngle = 0;
  // If false, the cards fly in from all sides of the screen.
  bool cardsStartInMiddle = false;

  // In seconds.
  float timeBetweenCards = 0;
  float timeLookingFlippedCards = 0, timeBetweenFlipAndFly = 0;
  float timeToAllowTapAfterYourTurn = 0, delayForBotToFlipCards = 0;
  Clip cardFlyAudio, cardFlyAfterScoreAudio, cardFlipAudio, scoreAudio;

  const Cards& CardsOnTable() const { return onTable; }

  bool GameHasDoneSomething() override { return hasBegun; }
  void OnFirstFrame() override;
  void OnFrame() override;
  // Doesn't allow taps yet, as the game does that when it is ready.
  void Initialize() override { inited = true; }

 private:
  Routine StartGameRoutine();
  Routine DealRoutine();
  Routine ChooseCardsRoutine(const MemoryBot& bot);
  void TurnUp(int id);
  void PlayCardFlipAudio() const;
  void Score(Pair pair);
  void PassTurn(Pair pair);
  // A distance beyond the corners of the screen, in the table's units.
  float OffScreenDistance() const;

  Cards onTable;
  Player turn = Player::RED;
  std::vector<int> chosenCards;
  bool hasBegun = false;
};

}  // namespace Memory
