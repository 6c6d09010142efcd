/*
 * Plays Memory Pairs with a simulated person whose memory is limited. Each frame is followed by
 * Watch, which notes the cards that show their front, and the two Choose methods pick cards from
 * these notes. The picks become presses and releases at the card's place on the screen, so they
 * reach the game through Input.
 */
#include <algorithm>
#include <deque>

#include "Games/Separate/MemoryPairs/Game.h"
#include "Games/Separate/MemoryPairs/MemoryController.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "tools/MeasureOpponents/Match.h"
#include "tools/MeasureOpponents/RunningGame.h"

namespace {

// Remembers the last cards that were turned over. Beginners only use their memory every other time.
class MemoryPlayer {
 public:
  MemoryPlayer(const Memory::MemoryController& game, Strength strength) : game(game), strength(strength) {}

  void Watch() {
    for (auto [id, picture] : game.CardsOnTable()) {
      if (!game.cards[id]->front->IsActive()) continue;
      // A card seen again moves to the back, so the one not seen for longest is forgotten first.
      std::erase(remembered, id);
      remembered.push_back(id);
    }
    // PartnerOf looks up remembered cards with table.at, so cards that have left the table must
    // go.
    std::erase_if(remembered, [&](int id) { return !game.CardsOnTable().contains(id); });
    while (remembered.size() > Span()) remembered.pop_front();
  }
  int ChooseFirst() const {
    if (!IsAbsent()) {
      for (int id : remembered) {
        if (PartnerOf(id)) return id;
      }
    }
    return AnyUnknown({});
  }
  int ChooseSecond(int first) const {
    // Absence is drawn anew for each card, so a beginner may use memory for the first and not for
    // the second. AnyUnknown runs even when a partner is known, because value_or takes a finished
    // value.
    return IsAbsent() ? AnyUnknown(first) : PartnerOf(first).value_or(AnyUnknown(first));
  }

 private:
  std::size_t Span() const { return strength == Strength::Beginner ? 4 : strength == Strength::Average ? 5 : 8; }
  bool IsAbsent() const { return strength == Strength::Beginner && Random::Get().Below(2) == 0; }
  std::optional<int> PartnerOf(int id) const {
    const Memory::Cards& table = game.CardsOnTable();
    for (int other : remembered) {
      if (other != id && table.at(other) == table.at(id)) return other;
    }
    return {};
  }
  // Returns a card other than `first`, and one that is not remembered if there is any.
  int AnyUnknown(std::optional<int> first) const {
    std::vector<int> unknown, others;
    for (auto [id, picture] : game.CardsOnTable()) {
      if (id == first) continue;
      others.push_back(id);
      if (std::ranges::find(remembered, id) == remembered.end()) unknown.push_back(id);
    }
    return Random::Get().Element(unknown.empty() ? others : unknown);
  }

  const Memory::MemoryController& game;
  Strength strength;
  std::deque<int> remembered;
};

}  // namespace

Tally PlayMemoryPairs(Difficulty difficulty, Strength strength, int games) {
  Tally tally;
  World::Get().AddSystem(Input::Get());
  for (int i = 0; i < games; ++i) {
    RunningGame<Memory::MemoryController> running(Memory::Describe(), difficulty);
    MemoryPlayer player(*running, strength);
    auto frame = [&] {
      running.Frame(0.1);
      player.Watch();
    };
    // The press and the release each get a frame of their own, so that the game sees one after the
    // other.
    auto tap = [&](int id) {
      Vec2 place = Camera::Main()->WorldToPixel(running->cards[id]->Object().Position()).XY();
      Input::Get().Press(Input::MOUSE, place);
      frame();
      Input::Get().Release(Input::MOUSE, place);
      frame();
    };
    while (!running->gameWon()) {
      frame();
      if (!running->canTap()) continue;
      int first = player.ChooseFirst();
      tap(first);
      tap(player.ChooseSecond(first));
    }
    auto lead = LevelController::GetDifferenceInScores();
    ++(lead > 0 ? tally.player : lead < 0 ? tally.computer : tally.draws);
  }
  // Without this, the next call would add Input a second time.
  World::Get().RemoveSystem(Input::Get());
  return tally;
}
