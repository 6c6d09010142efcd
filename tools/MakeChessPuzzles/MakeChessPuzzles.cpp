#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <string>
#include <vector>

#include "tools/MakeChessPuzzles/Mine.h"
#include "tools/MakeChessPuzzles/Pack.h"
#include "tools/MakeChessPuzzles/Solver.h"

// Creates the chess puzzles in three steps:
//   make_chess_puzzles mine JUDGE FOLDER FIRST LAST   plays the games with these seeds and saves the mistakes in FOLDER
//   make_chess_puzzles solve JUDGE NODES FILE...      analyses the mistakes in each file, with NODES nodes per move,
//                                                     and saves the valid puzzles next to it, in "solved_<FILE>"
//   make_chess_puzzles pack FOLDER DATA               rates all solved puzzles and writes the puzzle files
// JUDGE is any strong engine with the universal chess interface. The first two steps can be stopped at any time. They
// continue with the first missing file, and several processes can work on different files. With 500000 nodes, a hundred
// mistakes take two minutes:
//   ls games_*.txt | xargs -P8 -n1 make_chess_puzzles solve JUDGE 500000
// The puzzles of the app are kept in the folder "found", so that packing needs no judge. They come from the seeds up to
// 560 and from 20001 to 22970, with 500000 nodes for each of the player's moves.

namespace fs = std::filesystem;

constexpr int GAMES_A_PIECE = 10;

// Does nothing if the file already exists.
static void WritePiece(const fs::path& piece, const std::function<std::string()>& makeText) {
  if (fs::exists(piece)) return;
  fs::path unfinished = piece;
  unfinished += ".part";
  std::ofstream(unfinished) << makeText();
  fs::rename(unfinished, piece);
}

static void Mine(const std::string& judge, const fs::path& folder, int first, int last) {
  fs::create_directories(folder);
  for (int seed = first; seed <= last; seed += GAMES_A_PIECE)
    WritePiece(folder / ("games_" + std::to_string(seed) + ".txt"),
               [&] { return MinePuzzles(judge, seed, GAMES_A_PIECE); });
}

static void Solve(const std::string& judge, int nodes, const fs::path& mistakes) {
  WritePiece(mistakes.parent_path() / ("solved_" + mistakes.filename().string()), [&] {
    Solver solver(judge, nodes);
    std::ifstream file(mistakes);
    std::string solved;
    for (std::string line; std::getline(file, line);)
      if (auto found = MinedPuzzle::Parse(line))
        if (auto puzzle = solver.Solve(*found)) solved += puzzle->ToText() + "\n";
    return solved;
  });
}

int main(int argumentCount, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + argumentCount);
  if (words.size() == 5 && words[0] == "mine") {
    Mine(words[1], words[2], std::stoi(words[3]), std::stoi(words[4]));
    return 0;
  }
  if (words.size() > 3 && words[0] == "solve") {
    for (std::size_t i = 3; i < words.size(); ++i) Solve(words[1], std::stoi(words[2]), words[i]);
    return 0;
  }
  if (words.size() == 3 && words[0] == "pack") {
    PackPuzzles(words[1], words[2]);
    return 0;
  }
  std::fprintf(
      stderr,
      "usage: make_chess_puzzles mine JUDGE FOLDER FIRST LAST | solve JUDGE NODES FILE... | pack FOLDER DATA\n");
  return 2;
}
