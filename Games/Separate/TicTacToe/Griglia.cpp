/*
 * Judges the grid and picks the computer's cell by counting marks along the lines in TRIPLETTE.
 * The methods only read `celle`; the caller places the mark.
 */
#include "Games/Separate/TicTacToe/Griglia.h"

#include <algorithm>

namespace Tris {
namespace {

int Count(const Griglia& griglia, const Tripletta& line, TipoTris mark) {
  return int(std::ranges::count_if(line, [&](int cell) { return griglia.celle[cell] == mark; }));
}

}  // namespace

std::optional<Tripletta> Griglia::ControllaSeVinto(TipoTris mark) const {
  for (const Tripletta& line : TRIPLETTE) {
    if (Count(*this, line, mark) == 3) return line;
  }
  return std::nullopt;
}

bool Griglia::IsGrigliaPiena() const { return std::ranges::count(celle, TipoTris::VUOTO) == 0; }

std::optional<int> Griglia::PuoVincere(TipoTris mark) const {
  for (const Tripletta& line : TRIPLETTE) {
    // Two marks aren't enough: if the other player holds the third cell, no free one is found and
    // the search goes on.
    if (Count(*this, line, mark) != 2) continue;
    for (int cell : line) {
      if (celle[cell] == TipoTris::VUOTO) return cell;
    }
  }
  return std::nullopt;
}

bool Griglia::BotCanPlayOnCenterAtTheStart() const {
  // At least eight free cells mean at most one mark so far.
  return celle[MIDDLE] == TipoTris::VUOTO && std::ranges::count(celle, TipoTris::VUOTO) >= CELLS - 1;
}

int Griglia::MettilaDoveVuoi(Random& random) const {
  // Draws until a free cell comes up, so it would never end on a full grid.
  int cell = random.Below(CELLS);
  while (celle[cell] != TipoTris::VUOTO) cell = random.Below(CELLS);
  return cell;
}

int Griglia::ChooseComputerCell(float botDifficulty, Random& random) const {
  if (BotCanPlayOnCenterAtTheStart()) return MIDDLE;
  // One draw covers both checks, and winning comes before blocking.
  if (random.Value() < botDifficulty) {
    if (std::optional<int> win = ControllaSePuoiVincereCPU()) return *win;
    if (std::optional<int> block = ControllaSePuoiBloccare()) return *block;
  }
  return MettilaDoveVuoi(random);
}

}  // namespace Tris
