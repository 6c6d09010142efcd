/*
 * Runs a chess engine as a child process and talks to it in lines of text over two pipes. The
 * constructor starts the program and waits until it answers; after that, requests go out through
 * Send, and answers come in through Receive, which blocks until a full line is there. BestMoves
 * reads until "bestmove", so nothing of one search is left in the pipe for the next.
 */
#include "tools/ChessJudge/Judge.h"

#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <sstream>
#include <stdexcept>

Judge::Judge(const std::string& program) {
  int there[2], back[2];
  if (pipe(there) || pipe(back)) throw std::runtime_error("no pipe to the judge");
  process = fork();
  if (process == 0) {
    dup2(there[0], STDIN_FILENO);
    dup2(back[1], STDOUT_FILENO);
    for (int end : {there[0], there[1], back[0], back[1]}) close(end);
    execl(program.c_str(), program.c_str(), nullptr);
    _exit(127);
  }
  close(there[0]);
  close(back[1]);
  toJudge = fdopen(there[1], "w");
  fromJudge = fdopen(back[0], "r");
  WaitUntilReady();
}

Judge::~Judge() {
  Send("quit");
  fclose(toJudge);
  fclose(fromJudge);
  waitpid(process, nullptr, 0);
}

void Judge::Send(const std::string& line) {
  std::fputs((line + "\n").c_str(), toJudge);
  // Without the flush, the line could stay in the buffer while both sides wait for each other.
  std::fflush(toJudge);
}

std::string Judge::Receive() {
  std::string line;
  for (int c; (c = std::fgetc(fromJudge)) != '\n'; line += char(c))
    if (c == EOF) throw std::runtime_error("the judge has gone");
  return line;
}

void Judge::WaitUntilReady() {
  Send("isready");
  while (Receive() != "readyok") {
  }
}

void Judge::StartAfresh() {
  Send("ucinewgame");
  WaitUntilReady();
}

std::vector<Judge::Verdict> Judge::BestMoves(const Chess::Board& board, int howMany, int nodes) {
  if (howMany != movesAsked) Send(fmt::format("setoption name MultiPV value {}", movesAsked = howMany));
  Send("position fen " + board.ToFenString());
  Send(fmt::format("go nodes {}", nodes));

  std::vector<Verdict> verdicts;
  for (std::string line = Receive(); !line.starts_with("bestmove"); line = Receive()) {
    std::istringstream words(line);
    std::size_t place = 1;
    int nodesSoFar = 0;
    Verdict verdict;
    for (std::string word; words >> word;) {
      if (word == "multipv") words >> place;
      if (word == "nodes") words >> nodesSoFar;
      if (word == "cp") words >> verdict.score;
      if (word == "mate") {
        int moves;
        words >> moves;
        // A mate in 3 becomes 99997 and being mated in 2 becomes -99998, so faster mates lie
        // further from zero.
        verdict.score = moves > 0 ? MATE - moves : -MATE - moves;
      }
      if (word == "pv") {
        words >> verdict.move >> verdict.reply;
        break;
      }
    }
    // Lines without a "pv" carry no move and must not overwrite a verdict.
    if (verdict.move.empty()) continue;
    if (verdicts.size() < place) verdicts.resize(place);
    Verdict& known = verdicts[place - 1];
    // The node count only changes when another move takes this place.
    verdict.decidedAt = known.move == verdict.move ? known.decidedAt : nodesSoFar;
    known = verdict;
  }
  return verdicts;
}
