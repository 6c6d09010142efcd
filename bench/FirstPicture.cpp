// Compares how long programs take to show their first picture:
//
//   xvfb-run -a -s "-screen 0 1280x1080x24" ./tool bench_firstpicture build/release/vellumo /usr/games/gnome-mines
//
// They are started alternately, several times, and the quickest start of each counts. Also shows the processor time of
// all threads until then, which hardly depends on other programs.

#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <set>
#include <sstream>
#include <string>
#include <vector>

namespace {

constexpr int ROUNDS = 7;

struct Times {
  double seconds = 1e9, work = 1e9;
};

// The processor time in seconds.
double WorkOf(pid_t process) {
  std::ifstream file("/proc/" + std::to_string(process) + "/stat");
  std::string text;
  std::getline(file, text);
  std::istringstream fields(text.substr(text.rfind(')') + 1));
  std::string skipped;
  for (int i = 0; i < 11; ++i) fields >> skipped;
  double user = 0, system = 0;
  fields >> user >> system;
  return (user + system) / double(sysconf(_SC_CLK_TCK));
}

// Whether the screen shows more than a few colours: a window that is there but empty has one or two.
bool ShowsPicture(Display* display) {
  constexpr int STEP = 24, ENOUGH = 6;
  Window root = DefaultRootWindow(display);
  int width = DisplayWidth(display, 0), height = DisplayHeight(display, 0);
  std::set<unsigned long> colors;
  for (int y = STEP; y < height; y += STEP * 4) {
    XImage* row = XGetImage(display, root, 0, y, unsigned(width), 1, AllPlanes, ZPixmap);
    if (!row) return false;
    for (int x = 0; x < width; ++x) colors.insert(XGetPixel(row, x, 0));
    XDestroyImage(row);
  }
  return int(colors.size()) >= ENOUGH;
}

Times Start(Display* display, const char* program) {
  auto start = std::chrono::steady_clock::now();
  pid_t process = fork();
  if (process == 0) {
    int nowhere = open("/dev/null", O_WRONLY);
    dup2(nowhere, 1);
    dup2(nowhere, 2);
    execl(program, program, nullptr);
    _exit(127);
  }
  while (!ShowsPicture(display)) {
    if (waitpid(process, nullptr, WNOHANG) != 0) {
      std::fprintf(stderr, "%s ended before it showed a picture\n", program);
      std::exit(1);
    }
    usleep(2000);
  }
  std::chrono::duration<double> seconds = std::chrono::steady_clock::now() - start;
  Times times{seconds.count(), WorkOf(process)};
  kill(process, SIGKILL);
  waitpid(process, nullptr, 0);
  // Waits until the program's window has disappeared.
  while (ShowsPicture(display)) usleep(10'000);
  return times;
}

}  // namespace

int main(int count, char** programs) {
  Display* display = XOpenDisplay(nullptr);
  if (!display) {
    std::fputs("There is no display; xvfb-run lends one\n", stderr);
    return 2;
  }
  std::vector<Times> best(count);
  for (int round = 0; round < ROUNDS; ++round) {
    for (int i = 1; i < count; ++i) {
      Times times = Start(display, programs[i]);
      best[i] = {std::min(best[i].seconds, times.seconds), std::min(best[i].work, times.work)};
    }
  }
  for (int i = 1; i < count; ++i) {
    std::printf("%-32s %5.2f s, %5.2f s of work\n", programs[i], best[i].seconds, best[i].work);
  }
}
