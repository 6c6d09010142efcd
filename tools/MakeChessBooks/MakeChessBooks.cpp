#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>
#include <optional>
#include <queue>
#include <set>
#include <sstream>

#include "Games/Separate/66_CHESS2/Engine/OpeningDatabase.h"
#include "foundation/ResourceLoading.h"
#include "tools/ChessJudge/Judge.h"

// Creates the three opening books of the computer, which always plays Black:
//   make_chess_books JUDGE lines.txt DATA
// A book contains answers for the positions that are most likely to occur. White may play anything, but good moves are
// more frequent. Black plays the lines of lines.txt and, where there are none, good moves according to the judge. The
// lines of the file are included to their end, however rarely it is reached, unless the judge finds a move of Black too
// bad.

using namespace Chess;

namespace {

struct Style {
  const char* name;
  int positions;   // the number of positions in the book
  int tolerance;   // how much worse than the best a reply may be, in centipawns; twice as much on a known line
  double offbeat;  // from 0, only well-known lines where there are any, to 1, any sound reply
};

constexpr Style STYLES[]{{"Easy", 2500, 60, 0.6}, {"Medium", 2500, 40, 0.25}, {"Hard", 2500, 25, 0}};

// The probability of each move. Their sum is 1.
using Replies = std::map<MoveCode, double>;

void Normalize(Replies& replies) {
  double total = 0;
  for (const auto& [move, weight] : replies) total += weight;
  for (auto& [move, weight] : replies) weight /= total;
}

// Reads a move like "Nbd7", "exd5" or "O-O".
MoveCode FindMove(const Board& board, std::string text) {
  std::erase_if(text, [](char c) { return c == '+' || c == '#' || c == 'x'; });
  std::string_view kinds = "KQRBN";
  std::size_t kind = kinds.find(text[0]);
  std::optional<MoveCode> found;
  for (MoveCode move : board.GenerateMoves()) {
    if (!Board(board).MakeMove(move)) continue;
    std::string squares = ConvertMoveToAlgebraicNotation(GetFromSquare(move), GetToSquare(move));
    bool fits;
    if (text == "O-O" || text == "O-O-O") {
      fits = text == "O-O" ? IsKingSideCastle(move) : IsQueenSideCastle(move);
    } else {
      int number = kind == kinds.npos ? Piece::WhitePawn.number : int(kind) + 1;
      std::string hint = text.substr(kind == kinds.npos ? 0 : 1);
      fits = board.squareToPiece[GetFromSquare(move)].Kind().number == number && hint.ends_with(squares.substr(2)) &&
             std::ranges::all_of(hint.substr(0, hint.size() - 2),
                                 [&](char c) { return c == squares[0] || c == squares[1]; });
    }
    if (!fits) continue;
    if (found) throw std::runtime_error(text + " could be two moves in " + board.ToString());
    found = move;
  }
  if (!found) throw std::runtime_error(text + " is no move in " + board.ToString());
  return *found;
}

class BookMaker {
 public:
  BookMaker(const std::string& judgeProgram, const std::string& linesFile) : judge(judgeProgram) {
    std::ifstream file(linesFile);
    for (std::string line; std::getline(file, line);) {
      if (line.empty() || line[0] == '#') continue;
      std::istringstream words(line);
      double popularity;
      words >> popularity;
      Board board;
      for (std::string word; words >> word;) {
        MoveCode move = FindMove(board, word);
        lines[board.zobristHash][move] += popularity;
        board.MakeMove(move);
      }
    }
    for (auto& [hash, replies] : lines) Normalize(replies);
  }

  OpeningDatabase Make(const Style& style) {
    struct Candidate {
      bool isOnALine;
      double chance;
      Board board;
      bool operator<(const Candidate& other) const {
        return std::pair(isOnALine, chance) < std::pair(other.isOnALine, other.chance);
      }
    };
    OpeningDatabase book;
    std::set<std::uint64_t> seen;
    std::priority_queue<Candidate> open;
    open.push({true, 1, Board()});
    while (!open.empty() && int(book.allPositions.size()) < style.positions) {
      auto [isOnALine, chance, board] = open.top();
      open.pop();
      if (!seen.insert(board.zobristHash).second) continue;
      Replies moves = board.sideToMove == WHITE ? WhiteMoves(board) : BlackMoves(board, style);
      if (board.sideToMove == BLACK && !moves.empty()) {
        auto& known = book.allPositions[board.zobristHash].moves;
        for (auto [move, share] : moves)
          known.push_back(
              {std::uint8_t(GetFromSquare(move)), std::uint8_t(GetToSquare(move)), int(std::ceil(100 * share))});
        std::ranges::sort(known, std::greater(), &MoveCompact::pop);
      }
      for (auto [move, share] : moves) {
        Board next = board;
        next.MakeMove(move);
        open.push({lines.contains(next.zobristHash), chance * share, next});
      }
    }
    return book;
  }

 private:
  static constexpr int WHITES_CARE = 40;  // a difference in centipawns that White hardly notices

  const std::vector<Judge::Verdict>& Verdicts(const Board& board) {
    auto [known, isNew] = verdicts.try_emplace(board.zobristHash);
    if (isNew) known->second = judge.BestMoves(board, 8, 15000);
    return known->second;
  }

  // Where there are known lines, White follows them in a third of all cases, and plays any move at all in a sixth.
  Replies WhiteMoves(const Board& board) {
    Replies moves, any;
    for (const auto& verdict : Verdicts(board))
      moves[board.EncodeMove(verdict.move)] =
          std::exp((verdict.score - Verdicts(board)[0].score) / double(WHITES_CARE));
    Normalize(moves);
    for (MoveCode move : board.GenerateMoves())
      if (Board(board).MakeMove(move)) any[move] = 1;
    Normalize(any);
    for (auto [move, share] : any) moves[move] += share / 3;
    if (auto known = lines.find(board.zobristHash); known != lines.end())
      for (auto [move, share] : known->second) moves[move] += share * 2 / 3;
    Normalize(moves);
    return moves;
  }

  Replies BlackMoves(const Board& board, const Style& style) {
    const auto& judged = Verdicts(board);
    if (judged.empty()) return {};
    // Moves that the judge doesn't list may be as good as the last one in its list.
    auto isSound = [&](MoveCode move) {
      auto verdict = std::ranges::find(judged, move, [&](const auto& listed) { return board.EncodeMove(listed.move); });
      int score = verdict != judged.end() ? verdict->score : judged.back().score;
      return score >= judged[0].score - 2 * style.tolerance;
    };
    Replies known;
    if (auto line = lines.find(board.zobristHash); line != lines.end())
      for (auto [move, share] : line->second) {
        if (isSound(move))
          known[move] = share;
        else if (reported.insert({board.zobristHash, move}).second)
          std::fprintf(stderr, "left out: %s in %s\n", ConvertMoveToAlgebraicNotation(move).c_str(),
                       board.ToString().c_str());
      }
    Replies sound;
    for (const auto& verdict : judged)
      if (verdict.score >= judged[0].score - style.tolerance && sound.size() < 4)
        sound[board.EncodeMove(verdict.move)] = std::exp((verdict.score - judged[0].score) / double(style.tolerance));
    Normalize(sound);
    if (known.empty()) return sound;
    Normalize(known);
    for (auto& [move, share] : known) share *= 1 - style.offbeat;
    if (style.offbeat > 0)
      for (auto [move, share] : sound) known[move] += style.offbeat * share;
    return known;
  }

  Judge judge;
  std::map<std::uint64_t, Replies> lines;
  std::map<std::uint64_t, std::vector<Judge::Verdict>> verdicts;
  std::set<std::pair<std::uint64_t, MoveCode>> reported;
};

}  // namespace

int main(int argumentCount, char** arguments) {
  if (argumentCount != 4) {
    std::fprintf(stderr, "usage: make_chess_books JUDGE LINES DATA\n");
    return 2;
  }
  try {
    BookMaker maker(arguments[1], arguments[2]);
    for (const Style& style : STYLES) {
      OpeningDatabase book = maker.Make(style);
      BinaryWriter writer;
      book.Write(writer);
      Utils::SaveScriptableAsset(fmt::format("{}/openings_compact_{}", arguments[3], style.name), writer);
      std::printf("%s: %zu positions\n", style.name, book.allPositions.size());
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "make_chess_books: %s\n", error.what());
    return 1;
  }
}
