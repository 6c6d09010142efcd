#include <charconv>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "tools/MakeChessPuzzles/Mine.h"
#include "tools/MakeChessPuzzles/Pack.h"

// Makes the chess puzzles, in two steps:
//   make_chess_puzzles mine JUDGE FOLDER FIRST LAST   plays the games with these seeds and keeps the mistakes in FOLDER
//   make_chess_puzzles pack FOLDER DATA               checks and rates what was found and writes the puzzle files
// JUDGE is any strong engine with the universal chess interface. Mining goes in pieces of ten games: it can be stopped
// at any time, goes on where it was, and several can work on different seeds. What was found for the app is kept in the
// folder "found", from the seeds up to 560 and from 20001 to 22280; mine into it with others to have more puzzles.

namespace fs = std::filesystem;

constexpr int GAMES_A_PIECE = 10;

static void Mine(const std::string& judge, const fs::path& folder, int first, int last) {
  fs::create_directories(folder);
  for (int seed = first; seed <= last; seed += GAMES_A_PIECE) {
    fs::path piece = folder / ("games_" + std::to_string(seed) + ".txt"), unfinished = piece;
    if (fs::exists(piece)) continue;
    unfinished += ".part";
    std::ofstream(unfinished) << MinePuzzles(judge, seed, GAMES_A_PIECE);
    fs::rename(unfinished, piece);
  }
}

int main(int argumentCount, char** arguments) {
  std::vector<std::string> words(arguments + 1, arguments + argumentCount);
  if (words.size() == 5 && words[0] == "mine") {
    Mine(words[1], words[2], std::stoi(words[3]), std::stoi(words[4]));
    return 0;
  }
  if (words.size() == 3 && words[0] == "pack") {
    PackPuzzles(words[1], words[2]);
    return 0;
  }
  std::fprintf(stderr, "usage: make_chess_puzzles mine JUDGE FOLDER FIRST LAST | pack FOLDER DATA\n");
  return 2;
}
