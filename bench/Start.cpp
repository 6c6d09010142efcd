// How long a player waits for the first picture. Each measurement starts a program that draws a frame without a display
// and ends.

#include <benchmark/benchmark.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

namespace {

void Start(benchmark::State& state, const char* program) {
  std::string path = BUILD_FOLDER "/" + std::string(program);
  if (!std::filesystem::exists(path)) {
    state.SkipWithError((path + " is not built").c_str());
    return;
  }
  double work = 0;
  for (auto _ : state) {
    pid_t process = fork();
    if (process == 0) {
      execl(path.c_str(), program, "--headless", "--stats", "--script", "/dev/null", nullptr);
      _exit(127);
    }
    int status = 0;
    rusage used{};
    wait4(process, &status, 0, &used);
    if (status != 0) state.SkipWithError("It failed");
    for (timeval time : {used.ru_utime, used.ru_stime})
      work += double(time.tv_sec) * 1000 + double(time.tv_usec) / 1000;
  }
  // Unlike the elapsed time, this hardly depends on other programs.
  state.counters["ms of work"] = benchmark::Counter(work, benchmark::Counter::kAvgIterations);
}
BENCHMARK_CAPTURE(Start, vellumo, "vellumo")->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(Start, showcase, "bin/showcase")->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
