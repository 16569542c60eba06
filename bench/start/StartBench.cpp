// Measures the time from the start of the process to the game's first frame (game), which should be at most 3 times
// that of a bare program that opens and clears the same window (bareWindow). Then the time until the login screen takes
// a tap (login), which should be at most 1.5 times that of the work that every start needs (neededWork).

#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace {

void start(benchmark::State& state, const char* program)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::string path = folder / program;
    std::string assets = folder.parent_path() / "assets";
    char* arguments[] { path.data(), assets.data(), nullptr };
    for (auto _ : state) {
        pid_t process = 0;
        int status = 0;
        if (posix_spawn(&process, path.c_str(), nullptr, nullptr, arguments, environ) != 0 || waitpid(process, &status, 0) != process
            || status != 0) {
            state.SkipWithError("the program showed no frame");
            break;
        }
    }
}

BENCHMARK_CAPTURE(start, bareWindow, "bareWindow")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(start, game, "firstFrame")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(start, neededWork, "neededWork")->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(start, login, "firstLogin")->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
