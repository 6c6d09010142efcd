#pragma once

#include "Games/Separate/MemoryPairs/MemoryBot.h"
#include "Games/Separate/MemoryPairs/MemoryCard.h"
#include "engine/sound/AudioClip.h"
#include "shell/match/LevelController.h"

namespace Memory {

// Plays one game against the computer, as one routine from the deal to the last pair. Nothing is saved.
class MemoryController : public LevelController {
 public:
  // ---- Set in the scene ----

  // The cards of one difficulty stand in rows and columns.
  struct Layout {
    int columns = 0, rows = 0;
    // From card to card, in units of the world.
    float distance = 1;
  };
  std::array<Layout, 3> layouts;
  // Holds the cards, and is scaled so that they are one unit apart.
  Ref<SceneObject> table;
  // By ID; as many as the largest layout has.
  std::vector<Ref<MemoryCard>> cards;
  std::vector<Icon> pictures;
  float maxCardAngle = 0;
  // Otherwise they fly in from all around the screen.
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
  // The game lets the player tap when it is ready itself.
  void Initialize() override { inited = true; }

 private:
  Routine StartGameRoutine();
  Routine DealRoutine();
  Routine ChooseCardsRoutine(const MemoryBot& bot);
  void TurnUp(int id);
  void PlayCardFlipAudio() const;
  void Score(Pair pair);
  void PassTurn(Pair pair);
  // Beyond the corners of the screen, in the table's units.
  float OffScreenDistance() const;

  Cards onTable;
  Player turn = Player::RED;
  std::vector<int> chosenCards;
  bool hasBegun = false;
};

}  // namespace Memory
