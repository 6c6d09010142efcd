#pragma once

#include <algorithm>
#include <vector>

#include "engine/base/Random.h"
#include "tools/MeasureOpponents/Match.h"

// How people choose a move in a board game: they look several moves ahead, and choose what seems best then. Each game
// provides a Position with
//
//   std::vector<Move> Moves() const;   of whoever is to move; none when the game is over
//   Position After(Move) const;
//   bool IsPlayersTurn() const;
//   int Value() const;                 how good it is for the player

constexpr int WON = 1'000'000;

template <class Position>
int LookAhead(const Position& position, int moves, int lowest = -WON, int highest = WON) {
  auto choices = position.Moves();
  if (moves == 0 || choices.empty()) return position.Value();
  for (auto move : choices) {
    int value = LookAhead(position.After(move), moves - 1, lowest, highest);
    int& limit = position.IsPlayersTurn() ? lowest : highest;
    limit = position.IsPlayersTurn() ? std::max(limit, value) : std::min(limit, value);
    if (lowest >= highest) break;
  }
  return position.IsPlayersTurn() ? lowest : highest;
}

// How often a player doesn't pay attention, and makes a random move.
constexpr float ChanceOfSlip(Strength strength) {
  return strength == Strength::Beginner ? 0.5f : strength == Strength::Average ? 0.1f : 0;
}

// The position must have at least one move.
template <class Position>
auto ChooseMove(const Position& position, Strength strength) {
  auto moves = position.Moves();
  Random::Get().Shuffle(moves);
  if (Random::Get().NextDouble() < ChanceOfSlip(strength)) return moves[0];
  int answers = strength == Strength::Good ? 2 : 1;
  auto best = moves[0];
  int highest = -WON;
  for (auto move : moves) {
    int value = LookAhead(position.After(move), answers, highest);
    if (value > highest) best = move;
    highest = std::max(highest, value);
  }
  return best;
}
