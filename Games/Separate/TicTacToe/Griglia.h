#pragma once

#include <array>
#include <optional>

#include "engine/base/Random.h"

// Tic-tac-toe: two players take turns to put marks into three by three cells. The first with three in a line wins. The
// user plays X, and the computer O.
namespace Tris {

enum class TipoTris { VUOTO, X, O };

// The cells of a row, a column or a diagonal. Cells are numbered row by row from the upper left.
using Tripletta = std::array<int, 3>;
constexpr std::array<Tripletta, 8> TRIPLETTE{
    {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}}};

// The marks on the grid. If several lines meet a condition, the first one in TRIPLETTE is used.
struct Griglia {
  static constexpr int CELLS = 9, MIDDLE = 4;

  std::array<TipoTris, CELLS> celle{};

  // The line that contains three of these marks.
  std::optional<Tripletta> ControllaSeVinto(TipoTris mark) const;
  bool IsGrigliaPiena() const;
  // The cell in which another of these marks would win.
  std::optional<int> PuoVincere(TipoTris mark) const;

  // ---- The computer. The grid must not be full. ----

  std::optional<int> ControllaSePuoiVincereCPU() const { return PuoVincere(TipoTris::O); }
  std::optional<int> ControllaSePuoiBloccare() const { return PuoVincere(TipoTris::X); }
  bool BotCanPlayOnCenterAtTheStart() const;
  // A random free cell.
  int MettilaDoveVuoi(Random& random) const;
  // `botDifficulty` is the chance that the computer notices where it can win or must block.
  int ChooseComputerCell(float botDifficulty, Random& random) const;
};

}  // namespace Tris
